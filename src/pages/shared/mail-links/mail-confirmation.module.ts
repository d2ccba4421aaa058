import { ChangeDetectionStrategy, Component, inject, Injectable, NgModule } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { BaseComponent, BaseService } from '@/core/base';
import { Latest } from '@/core/latest';
import { mailconfirmation } from '@/core/server/tables/api-constant';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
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
  imports: [MailLinkComponent],
  template: `
    <app-mail-link
      heading="MAILCONFIRMATION"
      text="YOUAREACTIVATED"
      [state]="state()"
      (again)="activation.again()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailConfirmationComponent extends BaseComponent {
  private readonly service = inject(MailConfirmationService);
  protected readonly activation = new Latest((id: string) => this.activate(id));
  protected readonly state = () => stateOf(this.activation, () => 'done');

  constructor() {
    super();
    localStorage.setItem(StoredKeys.version, environment.version);
    this._base._commonService.showMainUI(true);
    inject(ActivatedRoute)
      .params.pipe(takeUntilDestroyed())
      .subscribe(({ userid }) => void this.activation.load(String(userid)));
  }

  private async activate(id: string): Promise<true> {
    const { _appSessionObject, _commonService, _globalErrorHandler } = this._base;
    try {
      await _commonService.isAppInitialized();
      await this.service.activeUser(id);
    } catch (error) {
      _globalErrorHandler.logError(error, 'MailConfirmation', 'mailconfirmation', 'activeUser');
      throw error;
    }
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
