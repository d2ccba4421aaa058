/*
 * Lets people who sign in by the organisation's own fields replace a forgotten password.
 * `PasswordSteps` drives it: `begin` loads the fields and dresses the page, `request` finds the
 * account, and `save` stores the new password after a code. Where the organisation has a password
 * service of its own, the path ends at `request` with the step 'mailed'. Otherwise `request` keeps
 * the user's id, which `save` needs later.
 */
import { Component, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { SignupService } from '../../component/field-forms/signup-service';
import {
  OwnPasswordService,
  passwordRule,
  sixAtMost,
  tooLate,
} from '../../password/password.exports';
import { PasswordFrameComponent } from '../password-frame.component';
import { type Answer, type Beginning, PasswordPage } from '../password-page';
import { PasswordSteps } from '../password-steps';
import { FieldAccount } from './field-account';

/** A forgotten password comes by mail from the organisation's own service, or is replaced here. */
@Injectable()
class ForgotByFields extends PasswordPage {
  private readonly _base = inject(BaseComponentHelper);
  private readonly account = inject(FieldAccount);
  private readonly ownService = inject(OwnPasswordService);
  private readonly signupService = inject(SignupService);
  private readonly switches = inject(Switches);
  private userID = 0;

  async begin(): Promise<Beginning> {
    // Has to come before anything else, as `find` and `save` use the domain that is learned here.
    // If it fails, the rest of the page isn't dressed.
    await this.account.load();
    this._base._commonService.showMainUI(true);
    const title = this.switches.value('txtForgotPasswordTitle') || _('Forgot Password');
    const texts = this.account.nameTexts();
    const rule = this.switches.value('txtPasswordValidator');
    this.look.update((look) => ({
      ...look,
      ...texts,
      title,
      // Without a rule of the organisation's own, the server takes no more.
      rule: rule ? passwordRule(rule) : sixAtMost,
      policy: rule ? '' : _('SIXCHARACTERSATMOST'),
    }));
    return { step: 'who', user: '' };
  }

  /**
   * A mistake from `find` is passed on as it is, so the person stays at the step 'who' and can
   * type another name.
   */
  async request(user: string): Promise<Answer> {
    const found = await this.account.find(user);
    if ('mistake' in found) return found;
    if (!this.ownService.exists()) {
      // Kept only on the way that leads to a code; `save` sends this id, because the steps hand it
      // nothing but the passwords.
      this.userID = found.Ref_User_ID;
      return this.account.codeFor(found, 'FORGOTPASSWORD');
    }
    // A false answer means that the service has sent nothing itself, so the LMS is asked to write.
    // Either way the person is told to look at their mail.
    if (!(await this.ownService.forgot(found.userFieldStartValue))) {
      await this.haveMailed(found.Ref_User_ID);
    }
    return { step: 'mailed' };
  }

  async save(password: string): Promise<string> {
    const answer = await firstValueFrom(
      this.signupService.managePassword({
        userFieldValue: password,
        userConfirmValue: password,
        ref_User_ID: this.userID,
        domainID: this.account.domainID,
      }),
    );
    // 'USERPASSWORDUPDATED' becomes the empty text that means success. A positive number such as
    // '3' becomes `tooLate`, which sends the person back for another code; other answers end in a
    // general message.
    if (answer === 'USERPASSWORDUPDATED') return '';
    return Number(answer) > 0 ? tooLate : _('SOMETHING_WENT_WRONG');
  }

  leave(): void {
    this._base._navigation.navigate(['/login']);
  }

  finish(): void {
    this._base._navigation.navigate(['/login']);
  }

  /** The LMS writes to people whom the service doesn't. */
  private haveMailed(user: number): Promise<unknown> {
    const event = {
      EventStatus: 'success',
      Event_Identifier: 'EVT_USER_FORGOT_PASSWORD',
      TriggerBy_User: user,
      TriggerFor_User: user,
      TriggerOn_Object: null,
    };
    return firstValueFrom(
      this.signupService.triggerPassword(event, this.account.domainID, false, true),
    );
  }
}

/**
 * The providers belong to the component, so a newly opened page starts with new steps and without
 * the user id of an earlier visit.
 */
@Component({
  selector: 'app-forgotpassword',
  imports: [PasswordFrameComponent],
  providers: [FieldAccount, { provide: PasswordPage, useClass: ForgotByFields }, PasswordSteps],
  template: `<app-password-frame />`,
})
export class ForgotPasswordComponent {}
