import { ChangeDetectionStrategy, Component, inject, Injectable, NgModule } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseComponent, BaseService } from '@/core/base';
import { Latest } from '@/core/latest';
import { mailconfirmation } from '@/core/server/tables/api-constant';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { readWord } from '@/wire/answers';
import { MailLinkComponent, stateOf } from './mail-link.component';

@Injectable()
export class MailConfirmationService extends BaseService {
  activeUser(RowGUID: string): Promise<unknown> {
    const { _apiService } = this._baseServiceHelper;
    return firstValueFrom(_apiService.get(mailconfirmation.userid, { RowGUID }));
  }
}

const readingTime = 3000;

/** Opens the account of somebody who has registered, and leads them to the sign-in. */
@Component({
  selector: 'app-mailconfirmation',
  imports: [MailLinkComponent, TranslatePipe],
  template: `
    <app-mail-link
      heading="MAILCONFIRMATION"
      [text]="text()"
      [state]="state()"
      (again)="activation.again()"
    >
      @if (state() === 'done' && isOthers) {
        <a class="btn main" href="/logout">{{ 'SIGNIN' | translate }}</a>
      }
    </app-mail-link>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailConfirmationComponent extends BaseComponent {
  private readonly service = inject(MailConfirmationService);
  protected readonly activation = new Latest((id: string) => this.activate(id));
  protected readonly state = () =>
    stateOf(this.activation, (isActive) => (isActive ? 'done' : 'refused'));
  /** Whoever is signed in already isn't the one who has just registered. */
  protected readonly isOthers = this._base._appSessionObject.isSignedIn();
  protected readonly text = () => {
    if (this.state() === 'refused') return 'INVALIDLINK';
    return this.isOthers ? 'ACTIVATEDBESIDEOTHER' : 'YOUAREACTIVATED';
  };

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
