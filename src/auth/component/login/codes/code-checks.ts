/*
 * Has typed codes judged by the server and takes the step that a right one allows: finishing a
 * waiting sign-in, asking for a password or signing in at once. The public checks all pass through
 * check(), which raises the loading flag, shows the mistake and returns a boolean, so a caller
 * only has to stop on false. Their input comes from the shared LoginState and is read before the
 * first await, because the screen can change while a request runs.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { verdictMistake } from '../../../codes/code-rules';
import { type CodeDesk, type CodeOwner, CodeService } from '../../../codes/code-service';
import { RegisterService } from '../../../register-service';
import { LoginTopic } from '../login-topic';
import { PasswordSignIn } from '../password-sign-in';
import { ProvenIdentity } from '../identity/proven-identity';
import { SignInCompletion } from '../sign-in-completion';
import { SignUpForm } from '../../registration/sign-up-form';

/** Checks typed one-time codes, and goes on with what they open. */
@Injectable()
export class CodeChecks extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private readonly service = inject(CodeService);
  private readonly completion = inject(SignInCompletion);
  private readonly passwordSignIn = inject(PasswordSignIn);
  private readonly provenIdentity = inject(ProvenIdentity);

  /** The second factor: a right code finishes the sign-in that was accepted before it. */
  async ValidateTwofactorsAuhantication(): Promise<void> {
    // `authdata` is kept from before the request to be compared afterwards. If
    // cancelAuthantication() sets it to null meanwhile, the two differ and even a right code signs
    // nobody in.
    const { model, reservemail, userPlainpassword, authdata } = this.state;
    const isRight = await this.check('b2b', model.PlainOTP, {
      RequestedID: reservemail,
      RequestedBy: 'USEREMAIL',
      Flag: 'TWOFACTOR',
      Type: 'TWOFACTOR',
    });
    // Another one, or none, when the learner has left meanwhile.
    const isSame = authdata === this.state.authdata;
    // The last condition is needed as well: with no accepted sign-in both sides are null, which
    // counts as the same.
    if (isRight && isSame && authdata) {
      await this.completion.isloginvalidate(authdata, userPlainpassword);
    }
  }

  /** The first code of an account that waited for it. */
  async validateRegistrationOTP(fromLandingPage = false): Promise<void> {
    const { model, plainpwd, signuptemplate } = this.state;
    const person = model.email + plainpwd;
    const by = fromLandingPage ? 'USEREMAIL' : 'USERCODE';
    if (!(await this.checkNewAccount(model.PlainOTP, person, by))) return;
    // For these two templates the server must also confirm the account. Of them, only "QZXBeacon"
    // goes on to askForPassword(), and without the success message, since `asksServer` is true;
    // other templates skip the confirmation and get the message.
    const asksServer = ['QZXBeacon', 'PendrelWorld - Sequenced'].includes(signuptemplate);
    if (asksServer && !(await this.isRegistered(person))) return;
    if (signuptemplate === 'PendrelWorld - Sequenced') await this.passwordSignIn.isLoginSuccess();
    else this.askForPassword('first password', !asksServer);
  }

  /** The code that a self-registration sent. */
  async validateOTP(): Promise<void> {
    const { modelRegister, signuptemplate } = this.state;
    const { PlainOTP, UserCode } = modelRegister;
    if (!(await this.checkNewAccount(PlainOTP, UserCode, 'USERCODE'))) return;
    // Only this one template goes on to the server's confirmation below; for the others a right
    // code leads straight to choosing a password.
    if (signuptemplate !== 'PendrelWorld - Sequenced') {
      this.askForPassword('sign-up password', true);
      return;
    }
    const registered = await this.isRegistered(modelRegister.UserCode);
    void this._base._loggingService.setEventslog('event_register_registered', 'Success', 'Success');
    if (!registered) return;
    if (this.state.isLoginAfterSignup === 'Yes') {
      await this.passwordSignIn.isLoginSuccess();
      return;
    }
    this.state.view = 'password';
    // A new form drops the entries of the finished registration, so that the next sign-up starts
    // empty.
    this.state.modelRegister = new SignUpForm();
    this._base._alertService.success('SIGNUPSUCCESSFULLY');
  }

  /** Signs in whom the code was sent to. */
  async loginWithOTP(): Promise<void> {
    const { email: identity, PlainOTP } = this.state.model;
    // Both are needed for the request, so an empty one is refused before anything is sent.
    if (!identity || !PlainOTP) {
      this.refuse('OTPWITHLOGIN');
      return;
    }
    const isRight = await this.check('user', PlainOTP, {
      UserCode: identity,
      UserEmail: identity,
      Flag: 'LOGINWITHOTP',
      Ref_User_ID: 0,
    });
    if (!isRight) return;
    this._base._alertService.success('VALID_OTP');
    // check() has already gone idle again, so the flag is raised anew for the sign-in that
    // follows.
    this.state.loading = true;
    await this.provenIdentity.signInLMS(identity);
  }

  /** Gives the attempt up. */
  cancelAuthantication(): void {
    // This also stops a second-factor check that is still running from completing the sign-in.
    this.state.authdata = null;
    this._base._navigation.navigate(['/logout']);
  }

  private checkNewAccount(
    code: string,
    person: string,
    by: CodeOwner['RequestedBy'],
  ): Promise<boolean> {
    const owner = { RequestedID: person, RequestedBy: by, Flag: 'SIGNUP', Type: 'SIGNUP' };
    return this.check('b2b', code, owner);
  }

  private async isRegistered(person: string): Promise<boolean> {
    const domainID = this.session(enAppSession.domainID);
    // A failed request becomes an empty text, which is neither "VALIDATE" nor "RESENDOTP" and so
    // ends as "TECHNICALISSUE" instead of an exception.
    const answer = await firstValueFrom(
      this._registerService.validateB2BRegisterationOTP(domainID, person, 'VALIDATE'),
    ).catch(() => '');
    const state = String(answer).trim().toUpperCase();
    if (state === 'VALIDATE') return true;
    this.refuse(state === 'RESENDOTP' ? 'INVALIDOTPOREXPIRED' : 'TECHNICALISSUE');
    return false;
  }

  /**
   * `tells` decides only about the message; the view changes either way.
   */
  private askForPassword(view: 'first password' | 'sign-up password', tells: boolean): void {
    const { state } = this;
    if (tells) {
      this._base._alertService.success(
        state.IsMPIN === 'Yes' ? 'OTPVALIDATED' : 'OTPVALIDATEDENTERPASSWORD',
      );
    }
    state.view = view;
  }

  /** Says what is wrong with a code that isn't right. */
  private async check(desk: CodeDesk, code: string, owner: CodeOwner): Promise<boolean> {
    this.state.loading = true;
    // An empty mistake means that the code is right, hence the negated result below.
    const mistake = verdictMistake(await this.service.check(desk, code, owner));
    this.idle();
    if (mistake) this._base._alertService.error(mistake);
    return !mistake;
  }
}
