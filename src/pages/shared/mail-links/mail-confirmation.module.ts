import { ChangeDetectionStrategy, Component, inject, NgModule } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { readWord } from '@/wire/answers';
import { MailConfirmationService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

const readingTime = 3000;

/** Opens the account of somebody who has registered, and leads them to the sign-in. */
@Component({
  selector: 'app-mailconfirmation',
  imports: [MailLinkComponent, TranslatePipe],
  template: `
    <app-mail-link
      heading="MAILCONFIRMATION"
      [text]="isOthers ? 'ACTIVATEDBESIDEOTHER' : 'YOUAREACTIVATED'"
      [of]="activation"
    >
      @if (isOthers) {
        <a class="btn main" href="/logout">{{ 'SIGNIN' | translate }}</a>
      }
    </app-mail-link>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailConfirmationComponent extends BaseComponent {
  private readonly service = inject(MailConfirmationService);
  protected readonly activation = new Latest((id: string) => this.activate(id));
  /** Whoever is signed in already isn't the one who has just registered. */
  protected readonly isOthers = this._base._appSessionObject.isSignedIn();

  constructor() {
    super();
    localStorage.setItem(StoredKeys.version, environment.version);
    this._base._commonService.showMainUI(true);
    inject(ActivatedRoute)
      .params.pipe(takeUntilDestroyed())
      .subscribe(({ userid }) => void this.activation.load(String(userid)));
  }

  private async activate(id: string): Promise<boolean> {
    const { _appSessionObject, _commonService, _globalErrorHandler } = this._base;
    try {
      await _commonService.isAppInitialized();
      // The server says "false" of an id that it hasn't given out.
      if (readWord(String(await this.service.activeUser(id))) === 'false') return false;
    } catch (error) {
      _globalErrorHandler.logError(error, 'MailConfirmation', 'mailconfirmation', 'activeUser');
      throw error;
    }
    if (this.isOthers) return true;
    const start = _appSessionObject.text(enAppSession.domainUrl) || location.origin;
    setTimeout(() => location.assign(start), readingTime);
    return true;
  }
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: MailConfirmationComponent }])],
  providers: [MailConfirmationService],
})
export class MailConfirmationModule {}
