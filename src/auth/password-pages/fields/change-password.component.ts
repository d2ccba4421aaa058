/*
 * Lets signed-in people change their password within the shared frame and steps. `begin` must run
 * first: it loads the account and the user type, and later steps depend on both. Guests start by
 * saying who they are and get a code through `request`; the others go straight to the password.
 * `save` changes it in the LMS, for all but guests by way of `OwnPasswordService`.
 */
import { Component, inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { SignupService } from '../../component/field-forms/signup-service';
import { OwnAccounts, OwnPasswordService, PasswordChange } from '../../password/password.exports';
import { PasswordFrameComponent } from '../password-frame.component';
import { type Answer, type Beginning, PasswordPage } from '../password-page';
import { PasswordSteps } from '../password-steps';
import { FieldAccount } from './field-account';

/** Signed-in people change their password; guests also prove by a code that it is theirs. */
@Injectable()
class ChangeByFields extends PasswordPage {
  private readonly _base = inject(BaseComponentHelper);
  private readonly account = inject(FieldAccount);
  private readonly accounts = inject(OwnAccounts);
  private readonly ownService = inject(OwnPasswordService);
  private readonly passwords = inject(PasswordChange);
  private readonly signupService = inject(SignupService);
  /**
   * Empty until `begin` has read it. `isKnown` treats empty like a guest, so a type that is
   * missing leads to more proof, not less.
   */
  private userType = '';

  async begin(): Promise<Beginning> {
    await this.account.load();
    this._base._commonService.showMainUI(true);
    const texts = this.account.nameTexts();
    const title = _('CHANGEPASSWORD');
    this.look.update((look) => ({ ...look, ...texts, title, asksCurrent: true }));
    const user = this.accounts.current()?.email ?? '';
    // Ends here before the user type is asked for, as there is no session to ask about. The page
    // then offers only the way to `/login`.
    if (!this._base._appSessionObject.isSignedIn()) {
      return { step: 'stuck', text: _('SIGNINFIRST'), action: _('SIGNIN'), address: '/login' };
    }
    const [type] = await this._base._appSessionObject.getUserMasterData('UserType');
    // Without a row for `UserType` the type stays empty, and the page starts at `who`.
    this.userType = type?.UserMasterData_Name ?? '';
    return { step: this.isKnown() ? 'password' : 'who', user };
  }

  async request(user: string): Promise<Answer> {
    const found = await this.account.find(user);
    // `find` gives either a mistake, which goes back to the page as it is, or an account, for
    // which a code is requested.
    return 'mistake' in found ? found : this.account.codeFor(found, 'ChangePassword');
  }

  async save(password: string, current: string): Promise<string> {
    // A function, not a call, because guests run it directly while for others it is handed to
    // `ownService.change`. It resolves to a translation key on refusal and to an empty text on
    // success.
    const changeInLms = async () => {
      const answer = await firstValueFrom(
        this.signupService.managePassword({
          domainID: this.account.domainID,
          userConfirmValue: password,
          userCurrentPasswordValue: current,
          userCodeFieldValue: null,
          userFieldCode: this.account.passwordField,
          userFieldValue: password,
          ref_User_ID: this.session(enAppSession.id),
          UserEmail: this.session(enAppSession.Email),
          IsEventTrigger: !this.isKnown(),
        }),
      );
      // Any other answer counts as a refusal. If `known` has a password, the old one isn't blamed
      // and the message stays general.
      if (answer !== 'USERPASSWORDUPDATED') {
        // Where only the server knows the present password, that is what it mostly refuses.
        return this.known() ? _('SOMETHING_WENT_WRONG') : _('OLDPASSWORDINCORRECT');
      }
      // Comes after the check, so that a password the LMS has refused never gets to `signWith`.
      this.passwords.signWith(password);
      return '';
    };
    // Letter case doesn't matter: "Guest" and "GUEST" both stay in the LMS. An empty type isn't a
    // guest here and takes the way below, although `isKnown` puts the two together.
    if (this.userType.toLowerCase() === 'guest') return changeInLms();
    return this.ownService.change(this.session(enAppSession.Email), current, password, changeInLms);
  }

  override known(): string {
    // Empty when no current account or no password is at hand; `save` words its refusal by this.
    return this.accounts.current()?.password ?? '';
  }

  leave(): void {
    this._base._navigation.navigate(['user/profile']);
  }

  finish(): void {
    // A finished change ends the session, while `leave` keeps it and returns to the profile.
    this._base._navigation.navigate(['/logout']);
  }

  /** The organisation's own people, whose sign-in was proof enough. */
  private isKnown(): boolean {
    // "Employee" gives true, "Guest" and an empty type give false. The result picks the first step
    // and, reversed, goes to the server as `IsEventTrigger`.
    return !['', 'guest'].includes(this.userType.toLowerCase());
  }

  private session(key: enAppSession): string {
    return this._base._appSessionObject.text(key);
  }
}

@Component({
  selector: 'app-changepassword',
  imports: [PasswordFrameComponent],
  providers: [FieldAccount, { provide: PasswordPage, useClass: ChangeByFields }, PasswordSteps],
  template: `<app-password-frame [inside]="inside" />`,
})
export class ChangePasswordComponent {
  /**
   * Read once when the page is built, so the frame doesn't change if the session ends meanwhile.
   */
  protected readonly inside = inject(AppSessionObject).isSignedIn();

  constructor() {
    onPageEnter({ name: pageNames.profile }, () => Promise.resolve());
  }
}
