/*
 * Drives the page that opens an account in two steps. The first submit sends for the code and
 * password; once enableSignUpBtn is on, the next one goes through loginProcessData. FieldForm and
 * FieldSignUp are provided here, so each page has its own pair, while LoginState comes from
 * outside and is shared. The component itself passes typed values on, shows mistakes and moves the
 * focus.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, effect, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@/appservices';
import { DialogComponent } from '@/ui/dialog.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { LoginState } from '../login/login-state';
import { FieldForm } from './field-form';
import { FieldSignUp } from './field-sign-up';
import type { FormFieldDescriptor } from './registration-field';
import { type FieldMistake, mistakeIn } from './sign-up-rules';

/** What browsers fill in for fields that most organisations ask for. */
const purposes: Record<string, string> = {
  fullname: 'name',
  firstname: 'given-name',
  lastname: 'family-name',
  emailid: 'email',
  mobilenumber: 'tel-national',
  emailotp: 'one-time-code',
  password: 'current-password',
};

/** Opens an account with the fields that the organisation asks for. */
@Component({
  selector: 'app-signup',
  imports: [DialogComponent, KeyboardDirective, NgTemplateOutlet, TranslatePipe],
  providers: [FieldForm, FieldSignUp],
  templateUrl: './signup.component.html',
  styles: `
    :host {
      display: grid;
      gap: var(--gap);
    }
    .behind {
      filter: blur(3px);
    }
    .again {
      min-height: 0;
      font-size: var(--text-s);
    }
    .parts {
      flex-wrap: nowrap;
      gap: var(--gap-s);
    }
    .field .code {
      width: auto;
    }
    .quiet,
    .tick span {
      font-weight: 400;
    }
    .tick {
      flex-wrap: nowrap;
      align-items: start;
    }
    .field :disabled {
      background: var(--page);
      color: var(--ink-2);
    }
    .star {
      color: var(--bad);
    }
  `,
})
export class SignupComponent {
  protected readonly state = inject(LoginState);
  protected readonly form = inject(FieldForm);
  protected readonly signUp = inject(FieldSignUp);
  private readonly _alertService = inject(AlertService);
  private readonly focus = focusNext();
  /**
   * Templates see just the members of the class, so the constant is repeated here.
   */
  protected readonly purposes = purposes;

  constructor() {
    this._alertService.hide();
    // The heading takes the focus when start is through; during construction there is no template
    // to focus in yet.
    void this.signUp.start().then(() => this.focus('h1'));
    // The field of the accepted code closes, and the next one opens.
    effect(() => this.signUp.isOTPValidate() && this.focus('#signUp_Password'));
  }

  /**
   * Undefined for a field without a control. A taken value is reported at once, other mistakes
   * once the control was touched.
   */
  protected mistakeIn(field: FormFieldDescriptor): FieldMistake | undefined {
    const control = this.form.control(field.controlName);
    return control && mistakeIn(field, control, this.signUp.takenBy(field.controlName));
  }

  /**
   * Corrects the input as well as the control, so that both agree: 12a3 in a numeric field leaves
   * 123 in each.
   */
  protected type({ controlName, isNumeric }: FormFieldDescriptor, field: HTMLInputElement): void {
    if (isNumeric && /\D/.test(field.value)) field.value = field.value.replace(/\D/g, '');
    // Phones put a blank behind an address that they fill in.
    const isAddress = controlName === 'EmailID';
    // Trimming affects the stored value; the text in the input isn't rewritten for it.
    this.form.control(controlName)?.setValue(isAddress ? field.value.trim() : field.value);
  }

  /**
   * Which step runs depends on enableSignUpBtn alone, so one button serves both. The first step
   * also needs its required fields filled.
   */
  protected async submit(event: Event): Promise<void> {
    // Otherwise the browser would send the form itself and load the page anew.
    event.preventDefault();
    // Loading is tested first, so a second press in the meantime neither marks fields nor moves
    // the focus.
    if (this.state.loading || this.showMistakes()) return;
    if (this.signUp.enableSignUpBtn()) {
      await this.signUp.loginProcessData();
    } else if (this.form.validateFormRequired()) {
      await this.signUp.sendOtpAndPassword();
      // Asked again after the wait, because sending may have opened the second step; if it didn't,
      // the focus stays.
      if (this.signUp.enableSignUpBtn()) this.focus('#signUp_EmailOTP');
    }
  }

  protected leave(): void {
    this._alertService.hide();
    this.state.view = 'password';
  }

  protected changeDetails(): void {
    this._alertService.hide();
    this.signUp.changeDetails();
    this.focus('h1');
  }

  /**
   * The answer is taken out of the signal before it goes on, so a second call finds null and signs
   * nobody in twice.
   */
  protected disableModalBox(): void {
    const answer = this.signUp.finalLogingData();
    this.signUp.finalLogingData.set(null);
    if (answer) void this.signUp.isLogin(answer);
  }

  /**
   * True stops the submit. A taken value is enough for that, even where the form is valid.
   */
  private showMistakes(): boolean {
    if (this.form.formBuilder.valid && !this.signUp.isTaken()) return false;
    // Untouched controls report no mistake, so they are marked before the first one is looked for.
    this.form.formBuilder.markAllAsTouched();
    this.focus(firstMistake);
    return true;
  }
}
