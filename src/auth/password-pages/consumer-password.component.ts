import { ChangeDetectionStrategy, Component, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import type { CodeOwner } from '../codes/codes.module';
import { OwnPasswordService } from '../password/password.module';
import { PasswordFrameComponent } from './password-frame.component';
import { PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';
import { PasswordRecovery } from './recovery/password-recovery';

/** Consumers' passwords lie in the LMS alone. */
const lmsAlone: Pick<OwnPasswordService, 'exists' | 'forgot' | 'change'> = {
  exists: () => Promise.resolve(false),
  forgot: () => Promise.resolve(false),
  change: (_user, _old, _password, changeInLms) => changeInLms(),
};

/** The same for consumers, who have an address, a password and no M-PIN here. */
@Injectable()
class ConsumerPassword extends PasswordRecovery {
  override leave(): void {
    this._base._navigation.navigate(['index']);
  }

  protected override async dress(): Promise<void> {
    await super.dress();
    const policy = await this.switches.value('txtPasswordPolicy');
    const isForgotten = this.road.reason === 'forgotten';
    this.look.update((look) => ({
      ...look,
      title: isForgotten ? _('FORGOTTENPASSWORD') : look.title,
      pin: false,
      policy,
      resendWait: 0,
    }));
  }

  protected override ownerOf(user: string): CodeOwner {
    return { ...super.ownerOf(user), UserCode: '' };
  }
}

@Component({
  selector: 'app-auth-forgot-pass-component',
  imports: [PasswordFrameComponent],
  providers: [
    { provide: OwnPasswordService, useValue: lmsAlone },
    { provide: PasswordPage, useClass: ConsumerPassword },
    PasswordSteps,
  ],
  template: `<app-password-frame />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ThirdPartyForgotPasswordComponent {
  constructor() {
    const logging = inject(LoggingService);
    onPageEnter(() => logging.savePageSession(PageKeys.PG_B2C_USER_THIRDPARTY_FORGOTPASSWORD));
  }
}
