/*
 * Runs a registration in stages over one `FieldForm`. `start` loads the form and sets up the
 * watchers, `sendOtpAndPassword` saves the account and requests the code, a typed code is checked
 * without a button, `loginProcessData` tries the password, and `isLogin` opens the session.
 * `enableSignUpBtn` and `isOTPValidate` tell how far things have come. The watchers record who
 * holds the typed address and number, which decides whether a value is taken and whether an
 * unfinished account is continued.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { filter, firstValueFrom, merge, Subscription, switchMap, timeout } from 'rxjs';
import { getRandom } from '@/wire/random';
import { type CodeRequestOutcome, requestMistake, verdictMistake } from '../../codes/code-rules';
import { CodeNotice } from '../../codes/code-notice';
import { CodeService } from '../../codes/code-service';
import type { FieldRows } from '../../session/field-rows';
import { LoginTopic } from '../login/login-topic';
import { SignInCompletion } from '../login/sign-in-completion';
import { FieldForm } from './field-form';
import { signInResultOf } from './login-result';
import { countryCodeOf, maskEmail, maskNumber, userRecordOf } from './sign-up-rules';
import { SignupService, type UserFieldCheckRow } from './signup-service';

/** Fields by which people sign in, and so of one person alone. */
const loginFields = ['EmailID', 'MobileNumber'] as const;
type LoginField = (typeof loginFields)[number];

/** Registers people through the organisation's own fields: account, code, password, session. */
@Injectable()
export class FieldSignUp extends LoginTopic {
  private readonly form = inject(FieldForm);
  private readonly _signupService = inject(SignupService);
  private readonly codes = inject(CodeService);
  private readonly notice = inject(CodeNotice);
  private readonly completion = inject(SignInCompletion);
  private handlers = new Subscription();

  /** Who already holds the typed address or number. */
  private readonly holders = signal<Partial<Record<LoginField, UserFieldCheckRow>>>({});
  /** The questions after them that are on their way. */
  private readonly asked = new Map<LoginField, Promise<unknown>>();
  /** The account is made; what is left is its code and its password. */
  readonly enableSignUpBtn = signal(false);
  /**
   * The server's answer once it has accepted the password; null until then.
   */
  readonly finalLogingData = signal<FieldRows | null>(null);
  /**
   * The code has been accepted. From then on changes in its field set off no further check.
   */
  readonly isOTPValidate = signal(false);

  /**
   * Follows `holders`, which `takenBy` reads. An unfinished registration doesn't count as taken,
   * so its owner can go on with it.
   */
  readonly isTaken = computed(() => loginFields.some((name) => this.takenBy(name)));

  async start(): Promise<void> {
    this.handlers.unsubscribe();
    // A closed Subscription ends at once whatever is added to it, so a restart needs a new one.
    this.handlers = new Subscription();
    this.enableSignUpBtn.set(false);
    this.isOTPValidate.set(false);
    await this.form.getRegistrationFields(true);
    // The form's own state already tells of the failure or of the missing fields.
    if (this.form.state() !== 'ready') return;
    // Nobody could finish without these.
    if (['EmailID', 'EmailOTP', 'Password'].some((name) => !this.form.field(name))) {
      this.form.state.set('empty');
      return;
    }
    // The password waits for the code; `validateOTP` lifts this again.
    this.form.change({ afterSendOTPDisableField: true }, 'Password');
    // The first country code is preset. The watchers aren't listening yet, so this sets off no
    // look-up.
    const [code] = this.form.field('MobileNumber')?.data ?? [];
    if (code) this.form.control('CountryCode')?.setValue(String(code.Id));
    // The changes above have already had the form judged; the flag starts from false until the
    // next change.
    this.form.validateFormRequired.set(false);
    this.initControlForChangeEvent();
  }

  /** The value belongs to somebody who has registered already. */
  takenBy(controlName: string): boolean {
    return !!this.holders()[controlName as LoginField]?.isRegistrationDone;
  }

  async sendOtpAndPassword(): Promise<void> {
    const number = maskNumber(this.form.valueOf('MobileNumber'), 9);
    const address = maskEmail(this.form.valueOf('EmailID'));
    await this.busy(async () => {
      // Without the account that was begun there would be a second one.
      await Promise.all(this.asked.values());
      // A row without `isRegistrationDone` is an account that was begun. Its id goes into the
      // record, so that this account is changed; without such a row the id is 0.
      const unfinished = Object.values(this.holders()).find(
        (row) => row && !row.isRegistrationDone,
      );
      // The password is capped at 999,998: 123456 stays as it is, 999999 becomes 999998.
      const record = userRecordOf(this.form.formData(), this.form.formBuilder, {
        domainID: this.form.domainID,
        userID: unfinished?.Ref_User_ID ?? 0,
        password: String(Math.min(getRandom(6), 999_998)),
      });
      const answer = await firstValueFrom(this._signupService.postFormDataForAddAndModify(record));
      // Any other answer is thrown, so that `busy` reports it and the second stage stays closed.
      if (!['USERADDED', 'EMAILEXISTS', 'USERMODIFIED'].includes(answer)) throw new Error(answer);
      // Saving has outdated these findings. `changeDetails` makes the controls announce their
      // unchanged values again, which has the watchers ask anew.
      this.holders.set({});
      // An outcome that names a mistake still opens the second stage, where `resendEvent` can ask
      // again; an exception doesn't. The message comes last, when the form has been switched over.
      const outcome = await this.generateOTP();
      // Without names this reaches all fields, so those below a parent become compulsory too.
      this.form.change({ enableRequired: true, hideBtn: true });
      this.form.change({ fieldDescription: address }, 'EmailOTP');
      this.form.change({ fieldDescription: number }, 'Password');
      this.enableSignUpBtn.set(true);
      this.tell(outcome, `${this.notice.named(address)} ${this.translate('PWDSENDTO')} ${number}`);
    });
  }

  /** Back to the first step, for somebody who mistyped the address or the number. */
  changeDetails(): void {
    // Fields with a parent belong to the second stage: they stop being compulsory and lose their
    // values. The others keep what was typed. `change` builds a new array each time, so the loop
    // runs undisturbed over the old one.
    for (const { controlName, parentID } of this.form.formData()) {
      this.form.change({ enableRequired: !parentID, hideBtn: false }, controlName);
      if (parentID) this.form.control(controlName)?.reset();
    }
    // Turns round what `validateOTP` did: the code field opens again and the password closes.
    this.form.change({ afterSendOTPDisableField: false }, 'EmailOTP');
    this.form.change({ afterSendOTPDisableField: true }, 'Password');
    this.enableSignUpBtn.set(false);
    this.isOTPValidate.set(false);
    // The account that was begun is found again, and changed.
    for (const name of loginFields) this.form.control(name)?.updateValueAndValidity();
  }

  async resendEvent(controlName: string): Promise<void> {
    await this.busy(async () => {
      // Any control but the password's asks for a new code.
      if (controlName.toLowerCase() !== 'password') {
        const address = maskEmail(this.form.valueOf('EmailID'));
        this.tell(await this.generateOTP(), this.notice.named(address));
        return;
      }
      const answer = await firstValueFrom(
        this._signupService.resendPassword({
          UserFieldCode: this.codeOf('EmailID'),
          UserFieldValue: this.form.valueOf('EmailID'),
          Ref_domain_Id: this.form.domainID,
        }),
      );
      // An empty answer counts as a failure. This text isn't shown, because `busy` reports every
      // exception as TECHNICALISSUE.
      if (!answer?.length) throw new Error('The password was not sent.');
      const number = maskNumber(this.form.valueOf('MobileNumber'), 10);
      this._base._alertService.success(`${this.translate('PWDSENDTO')} ${number}`);
    });
  }

  async loginProcessData(): Promise<void> {
    // Asked before `busy`, so that being offline gets a message of its own.
    if (!this._base._commonService.isOnLine()) {
      this._base._alertService.error('Please_check_internet_connectivity');
      return;
    }
    await this.busy(async () => {
      // The codes go out in upper case here, as in `FieldSignIn`; the other calls take the lower
      // case that `codeOf` gives.
      const answer = await firstValueFrom(
        this._signupService.loginProcess({
          domainID: this.form.domainID,
          userFieldCode: this.codeOf('EmailID').toUpperCase(),
          userFieldValue: this.form.valueOf('EmailID'),
          PasswordFieldCode: this.codeOf('Password').toUpperCase(),
          Password: this.form.valueOf('Password').trim(),
          IsAdvancedLogin: false,
          Flag: 'SIGNUP',
          domainurl: '',
          isRegistrationDone: true,
        }),
      );
      // Only the answer is kept; the session waits for `isLogin`.
      if (answer?.Message === 'LOGIN') this.finalLogingData.set(answer);
      else this._base._alertService.error('INCORRECTPWD');
    });
  }

  /** Opens the session of the new account, once its owner has read that it is ready. */
  async isLogin(answer: FieldRows): Promise<void> {
    const result = signInResultOf(answer);
    const { Email = '' } = result;
    // They haven't asked for it, whoever has before them.
    this.state.model.remember = false;
    // Whatever the answer held, the user type is blanked and the address serves as user code.
    await this.completion.open(
      { ...result, UserType: '', UserCode: Email },
      this.form.valueOf('Password').trim(),
      Email,
    );
  }

  private initControlForChangeEvent(): void {
    const { form } = this;
    // All watchers land in `handlers`, so that a restart drops them together. For a field that
    // isn't there `add` gets undefined, which it ignores.
    for (const name of loginFields) this.handlers.add(this.watchHolder(name));
    this.handlers.add(
      form.control('State')?.valueChanges.subscribe((state) => void this.loadCities(state)),
    );
    const code = form.control('EmailOTP');
    // "12345" sets off nothing; "123456" is checked as soon as it stands there, if the control is
    // valid and no code has been accepted yet.
    this.handlers.add(
      code?.valueChanges
        .pipe(
          filter((typed) => code.valid && typed.length >= 6 && !this.isOTPValidate()),
          switchMap((typed) => this.validateOTP(typed)),
        )
        .subscribe(),
    );
  }

  /** Looks after each change whether somebody holds the value; a later answer replaces an earlier one. */
  private watchHolder(name: LoginField): Subscription {
    const control = this.form.control(name);
    // Another country code makes it another number, so its changes count as well.
    const code = this.form.control(this.form.field(name)?.extraControlName ?? undefined);
    if (!control) return Subscription.EMPTY;
    return merge(control.valueChanges, ...(code ? [code.valueChanges] : []))
      .pipe(
        switchMap(() => {
          const holder = this.findHolder(name);
          // Kept so that `sendOtpAndPassword` can wait for it. A later look-up takes the place of
          // an earlier one under the same name.
          this.asked.set(name, holder);
          return holder;
        }),
      )
      .subscribe((holder) => this.holders.update((all) => ({ ...all, [name]: holder })));
  }

  private async findHolder(name: LoginField): Promise<UserFieldCheckRow | undefined> {
    // Cleared at once, or the former holder would count for the new value until the answer is
    // there.
    this.holders.update((all) => ({ ...all, [name]: undefined }));
    const control = this.form.control(name)!;
    // An invalid or empty value has no holder and costs no request.
    if (!control.valid || !control.value) return undefined;
    // An error, or five seconds without an answer, leaves `holder` undefined, and the value passes
    // as free.
    const found = this._signupService.checkUserFieldValue({
      DomainID: this.form.domainID,
      UserFieldCode: this.codeOf(name),
      UserFieldValue: countryCodeOf(this.form.field(name)!, this.form.formBuilder) + control.value,
      IsLoginField: true,
    });
    // The registration itself finds out too.
    const [holder] = await firstValueFrom(found.pipe(timeout(5000))).catch(() => []);
    return holder;
  }

  /** The cities of a state; the list stays closed without one. */
  private async loadCities(state: string): Promise<void> {
    const fields = this.form.formData();
    // The city is the field right after the state, the same neighbourhood by which `withMasters`
    // makes it wait. Changes of the State control lead here, so the index is never -1.
    const city = fields[fields.findIndex(({ controlName }) => /^state$/i.test(controlName)) + 1];
    if (city?.type !== 'ListView') return;
    // The chosen city goes first and the list closes, so that no city of the former state remains
    // while the new ones are on their way.
    this.form.control(city.controlName)?.setValue('');
    this.form.change({ disable: true, data: [] }, city.controlName);
    if (!state) return;
    try {
      const data = await this.form.masterManagement(city.fieldName, state);
      // The state may have changed during the request. That change has its own call, and this
      // answer would fill the list with the wrong cities.
      if (this.form.valueOf('State') !== state) return;
      this.form.change({ disable: false, data }, city.controlName);
    } catch {
      this._base._alertService.error('CITIESNOTLOADED');
    }
  }

  private generateOTP(): Promise<CodeRequestOutcome> {
    return this.codes.request('user', { ...this.whose(), Flag: 'SIGNUP' });
  }

  private async validateOTP(code: string): Promise<void> {
    await this.busy(async () => {
      const owner = {
        ...this.whose(),
        Flag: 'Login',
        RequestedID: 'USEREMAIL',
        RequestedBy: '',
      } as const;
      // A mistake leaves `isOTPValidate` false, so further typing is checked again.
      const mistake = verdictMistake(await this.codes.check('user', code, owner));
      if (mistake) {
        this._base._alertService.error(mistake, true);
        return;
      }
      this.isOTPValidate.set(true);
      // The two fields change places: the accepted code can't be altered any more, and the
      // password opens.
      this.form.change({ afterSendOTPDisableField: true }, 'EmailOTP');
      this.form.change({ afterSendOTPDisableField: false }, 'Password');
      this._base._alertService.success('OTPVALIDATESIGNUP', true);
    });
  }

  private whose() {
    return {
      UserFieldCode: this.codeOf('EmailID'),
      UserFieldValue: this.form.valueOf('EmailID'),
    };
  }

  /**
   * A missing field gives an empty code. Lower case is the default here, and who needs upper case
   * converts it.
   */
  private codeOf(controlName: string): string {
    return this.form.field(controlName)?.id.toLowerCase() ?? '';
  }

  /**
   * `sent` is shown only if the outcome names no mistake, so callers can build it beforehand.
   */
  private tell(outcome: CodeRequestOutcome, sent: string): void {
    const error = requestMistake(outcome);
    if (error) this._base._alertService.error(error, true);
    else this._base._alertService.success(sent, true);
  }

  private async busy(work: () => Promise<void>): Promise<void> {
    // The catch lets nothing through, so the line after it resets the flag on failure too. Work
    // that has a more exact message shows it itself and returns instead of throwing.
    this.state.loading = true;
    try {
      await work();
    } catch {
      this._base._alertService.error('TECHNICALISSUE');
    }
    this.state.loading = false;
  }
}
