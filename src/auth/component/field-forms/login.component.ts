import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { DialogComponent } from '@/ui/dialog.component';
import { focusFirstMistake } from '@/ui/first-mistake';
import { LoginState } from '../login/login-state';
import { SignInCompletion } from '../login/sign-in-completion';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { readyToType } from '@/ui/ready-to-type';
import { FieldForm } from './field-form';
import { isGuest, signInResultOf } from './login-result';
import type { FieldRows } from '../../session/field-rows';
import { SignupService } from './signup-service';

/** Signs in people who registered through the organisation's own form fields. */
@Component({
  selector: 'app-login',
  imports: [DialogComponent, PasswordFieldComponent, TranslatePipe],
  providers: [FieldForm],
  templateUrl: './login.component.html',
  styles: `
    .behind {
      filter: blur(3px);
    }
    .ask {
      min-height: 0;
      font-size: var(--text-s);
    }
    .help {
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginComponent extends BaseComponent {
  protected readonly state = inject(LoginState);
  protected readonly form = inject(FieldForm);
  private readonly _signupService = inject(SignupService);
  private readonly completion = inject(SignInCompletion);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly injector = inject(Injector);

  private readonly userField = viewChild<ElementRef<HTMLElement>>('typed');

  protected readonly submitted = signal(false);
  protected readonly asking = signal(false);
  protected readonly emailTo = signal('');

  constructor() {
    super();
    readyToType(this.userField);
    void this.form.getRegistrationFields();
    void this._base._appSessionObject
      .getDomainSetting('txtEmailTo')
      .then(([first]) => this.emailTo.set(first.SwitchValue));
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.state.loading) return;
    void this.loginProcessData();
    focusFirstMistake(this.host.nativeElement, this.injector);
  }

  protected forgot(event: Event): void {
    event.preventDefault();
    this._base._navigation.navigate(['/forgotpassword']);
  }

  private async loginProcessData(): Promise<void> {
    const { model } = this.state;
    const user = (model.email = model.email.trim());
    const password = model.password.trim();
    this.submitted.set(true);
    if (!user || !password) return;
    // A mobile number goes with its country code.
    if (user.length > 8 && !user.includes('+') && !isNaN(Number(user))) {
      this._base._alertService.error('LOGINFIELDNUMBERVALIDATION');
      return;
    }
    if (!this._base._commonService.isOnLine()) {
      this._base._alertService.error('Please_check_internet_connectivity');
      return;
    }
    this.state.loading = true;
    try {
      await this.answer(await this.ask(user, password), password);
    } catch {
      this._base._alertService.error('TECHNICALISSUE');
    }
    this.state.loading = false;
  }

  private async ask(user: string, password: string): Promise<FieldRows> {
    const codeOf = (controlName: string) => this.form.field(controlName)?.id.toUpperCase() ?? '';
    const answer = await firstValueFrom(
      this._signupService.loginProcess({
        domainID: this.form.domainID,
        userFieldCode: codeOf('EmailID'),
        userFieldValue: user,
        PasswordFieldCode: codeOf('Password'),
        Password: password,
        IsAdvancedLogin: false,
        Flag: 'LOGIN',
        ...(this.state.model.domainurl && { domainurl: this.state.model.domainurl }),
      }),
    );
    return answer ?? {};
  }

  private async answer(answer: FieldRows, password: string): Promise<void> {
    if (answer.Message !== 'LOGIN') {
      this._base._alertService.error('LOGINFAILEDPLEASECHECKUSERNAMEANDPASSWORD');
      return;
    }
    if (!isGuest(answer) && !(await this.completion.ownServiceAgrees(password))) return;
    const result = signInResultOf(answer);
    await this.completion.open(result, password, result.Email ?? '');
  }
}
