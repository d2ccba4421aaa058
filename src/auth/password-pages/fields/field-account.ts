/*
 * Turns what somebody types as their name into one account, by asking the server which users hold
 * that value in the email or mobile field. `load` has to finish first, because it fills the domain
 * and the map from control names to field ids that `find` builds its question from. `find` gives
 * back either a row or a `mistake`, and `codeFor` turns such a row into the answer that sends the
 * person on to a code. It keeps the domain and the ids, but not the person who was found.
 */
import { inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, Switches } from '@/appservices';
import { toFieldDescriptors } from '../../component/field-forms/registration-field';
import { SignupService, type UserFieldCheckRow } from '../../component/field-forms/signup-service';
import type { Answer, Look } from '../password-page';

/** Digits of a mobile number that lack the country's code. */
export const lacksCountryCode = (user: string): boolean =>
  user.trim().length > 8 && !user.includes('+') && !isNaN(Number(user));

/** Finds people by the organisation's own fields, and has them prove who they are. */
@Injectable()
export class FieldAccount {
  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly signupService = inject(SignupService);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);
  private idOf = new Map<string, string>();
  domainID = '';

  /** Learns by which codes the server knows the fields. */
  async load(): Promise<void> {
    this.domainID = await this.common.isAppInitialized();
    const fields = await firstValueFrom(this.signupService.getRegistrationFields(this.domainID));
    const descriptors = toFieldDescriptors(fields);
    // `PasswordSteps.begin` catches this and shows the step 'failed'.
    if (!descriptors) throw new Error('This organisation has no fields of its own.');
    this.idOf = new Map(descriptors.map(({ controlName, id }) => [controlName, id]));
  }

  /** What the organisation calls the names by which people sign in. */
  nameTexts(): Pick<Look, 'userLabel' | 'userHint'> {
    const userLabel = this.switches.value('txtLoginUsernameText');
    const userHint = this.switches.value('txtLoginUsernameWatermarkText');
    return { userLabel: userLabel || _('USERNAMEEMAILID'), userHint };
  }

  /**
   * Empty until `load` has run, and also when no field has the control name 'Password'.
   */
  get passwordField(): string {
    return this.idOf.get('Password')?.toLowerCase() ?? '';
  }

  /** The one account that the name stands for, or why there is none. */
  async find(user: string): Promise<UserFieldCheckRow | { mistake: string }> {
    // Ten bare digits such as 9876543210 stop here without a question to the server; eight digits,
    // or a number with a plus sign, go on.
    if (lacksCountryCode(user)) return { mistake: _('LOGINFIELDNUMBERVALIDATION') };
    // Both fields are searched at once. With the ids 12 and 15 the server gets '12,15,', comma at
    // the end included.
    const codes = [...this.idOf].filter(([name]) => ['EmailID', 'MobileNumber'].includes(name));
    const rows = await firstValueFrom(
      this.signupService.checkUserFieldValue({
        DomainID: this.domainID,
        UserFieldCode: codes.map(([, id]) => `${id},`).join(''),
        UserFieldValue: user,
        IsLoginField: true,
      }),
    );
    const [first] = rows ?? [];
    if (!first) return { mistake: _('EMAILDOESNOTEXIST') };
    // Two rows may well be the same person, found by both fields. Rows for the users 7 and 7 pass,
    // rows for 7 and 9 are refused, since a code must not go to one of several people.
    if (rows.some((row) => row.Ref_User_ID !== first.Ref_User_ID)) {
      const keys = [_('PLEASEUSESERNAMECHANGEPWD'), _('MOBILENUMBERWORKSTOO')];
      return { mistake: keys.map((key) => this.translate.instant(key) as string).join(' ') };
    }
    // Whoever is signed in changes their own password alone.
    const isOther = String(first.Ref_User_ID) !== this.session.userId;
    if (this.session.isSignedIn() && isOther) return { mistake: _('INVALID_USER') };
    return first;
  }

  codeFor(
    { userFieldCode, userFieldStartValue }: UserFieldCheckRow,
    Flag: 'ChangePassword' | 'FORGOTPASSWORD',
  ): Answer {
    const desk = 'user';
    const owner = { UserFieldCode: userFieldCode, UserFieldValue: userFieldStartValue };
    const asJudged = {
      Flag: 'Login',
      UserEmai: userFieldStartValue,
      RequestedID: 'USEREMAIL',
      RequestedBy: '',
    } as const;
    // The account is described twice: `owner` carries the caller's flag, while `judge` repeats the
    // field and its value with the flag 'Login'.
    return {
      code: {
        desk,
        owner: { ...owner, Flag },
        judge: { desk, owner: { ...owner, ...asJudged } },
        hint: _('OTP_TO_EMAIL'),
      },
    };
  }
}
