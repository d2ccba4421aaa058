import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, type ElementRef, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { readyToType } from '@/ui/ready-to-type';
import { CaptchaValidationComponent } from '../../captcha/captchavalidation.component';
import { CodeSignIn } from './codes/code-sign-in';
import { OneTimeCodes } from './codes/one-time-codes';
import { LoginState } from './login-state';
import { PasswordSignIn } from './password-sign-in';

/**
 * Where people say who they are: with their password, or to be sent a code. Whoever places it says by
 * `PasswordSignIn` how the server is asked. What is marked `besideUser` stands beside the first field.
 */
@Component({
  selector: 'app-sign-in-form',
  imports: [CaptchaValidationComponent, NgTemplateOutlet, PasswordFieldComponent, TranslatePipe],
  templateUrl: './sign-in-form.component.html',
  styleUrl: './sign-in-form.component.css',
  host: { class: 'stack' },
})
export class SignInFormComponent {
  protected readonly state = inject(LoginState);
  protected readonly password = inject(PasswordSignIn);
  protected readonly byCode = inject(CodeSignIn);
  private readonly codes = inject(OneTimeCodes);
  private readonly focus = focusNext();
  private readonly userField = viewChild<ElementRef<HTMLInputElement>>('user');

  protected readonly userMistake = computed(() =>
    this.state.getSwitch === 'E' ? 'ENTEREMAIL' : this.password.userMissing,
  );

  constructor() {
    readyToType(this.userField);
  }

  protected signInBy(way: 'password' | 'code'): void {
    this.codes.step.leave();
    if (way === 'code') this.state.signinwithOTP();
    else this.state.signinWithUsername();
    this.focus('input[name=username]');
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (!this.state.loading) void this.password.signin().then(() => this.focus(firstMistake));
  }

  protected sendCode(event: Event): void {
    event.preventDefault();
    if (!this.byCode.busy()) void this.byCode.RequestNewOTP().then(() => this.focus(firstMistake));
  }

  /** A sign-in that nobody answers is given up as a whole, so that no late answer opens a session. */
  protected reload(): void {
    location.reload();
  }

  protected redirectToManagePassword(event: Event): void {
    event.preventDefault();
    this.password.redirectToManagePassword();
  }
}
