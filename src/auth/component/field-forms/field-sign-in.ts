/*
 * Adapts the password sign-in to accounts whose user and password fields an organisation has
 * defined itself. The base class brings the state, the refusals and the closing steps; the
 * override sends the typed pair under the field codes found in `FieldForm`, which must therefore
 * be loaded by then. An accepted answer passes through `prove` before a session is opened.
 */
import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { answerOf } from '@/core/server/answer-of';
import { PasswordSignIn } from '../login/password-sign-in';
import { FieldForm } from './field-form';
import { isGuest, signInResultOf } from './login-result';
import { SignupService } from './signup-service';

/** Signs people in by the fields that their organisation has made for its accounts. */
@Injectable()
export class FieldSignIn extends PasswordSignIn {
  private readonly form = inject(FieldForm);
  private readonly _signupService = inject(SignupService);

  override readonly forgottenPage = 'forgotpassword';
  override readonly userMissing = _('EMAILIDREQUIRED');
  /** The server alone judges a password that somebody has. */
  protected override readonly isRefused = () => false;

  protected override async proceedLoginValidation(domainID: string): Promise<void> {
    const { email: user, domainurl } = this.state.model;
    const password = this.state.plainpwd;
    // A mobile number goes with its country code.
    if (user.length > 8 && !user.includes('+') && !isNaN(Number(user))) {
      // "987654321" is refused here without a request, as nine characters that read as a number;
      // "+49987654321" goes on to the server.
      this.refuse(_('LOGINFIELDNUMBERVALIDATION'));
      return;
    }
    // A field that the form doesn't have yields an empty code rather than an error.
    const codeOf = (controlName: string) => this.form.field(controlName)?.id.toUpperCase() ?? '';
    const answer = await answerOf(
      this._signupService.loginProcess({
        domainID,
        userFieldCode: codeOf('EmailID'),
        userFieldValue: user,
        PasswordFieldCode: codeOf('Password'),
        Password: password,
        IsAdvancedLogin: false,
        Flag: 'LOGIN',
        ...(domainurl && { domainurl }),
      }),
    );
    // No answer and an answer without a message are treated alike, as a technical failure; only a
    // real refusal renews the captcha.
    if (!answer?.Message) {
      this.refuse(_('TECHNICALISSUE'));
    } else if (answer.Message !== 'LOGIN') {
      this.refuse(_('LOGINFAILEDPLEASECHECKUSERNAMEANDPASSWORD'));
      this.renewCaptcha();
    } else {
      const result = signInResultOf(answer);
      // The rest is a callback, so no session opens unless `prove` runs it. Guests skip the
      // question to the own service; for others a no ends it here.
      await this.prove(result, async () => {
        if (!isGuest(answer) && !(await this.completion.ownServiceAgrees(password))) return;
        await this.completion.open(result, password, result.Email ?? '');
      });
    }
  }
}
