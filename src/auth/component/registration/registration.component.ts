import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@/appservices';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { CodeStepComponent } from '../../codes/code-step.component';
import { LoginState } from '../login/login-state';
import { OneTimeCodes } from '../login/codes/one-time-codes';
import { MasterLists } from './master-lists';
import { Registration } from './registration';
import { SetPasswordComponent } from './set-password.component';
import type { SignUpField } from './templates';

/** Where newcomers open an account: the form, the code that they are sent, and their password. */
@Component({
  selector: 'app-registration',
  imports: [
    CodeStepComponent,
    ControlDirective,
    DialogComponent,
    FieldComponent,
    KeyboardDirective,
    SetPasswordComponent,
    TranslatePipe,
  ],
  providers: [Registration, MasterLists],
  templateUrl: './registration.component.html',
  styles: `
    .fields {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--gap);
    }
    app-field:not(.half) {
      grid-column: 1 / -1;
    }
    dd {
      margin: 0 0 var(--gap-s);
      font-weight: 600;
    }
  `,
})
export class RegistrationComponent {
  protected readonly state = inject(LoginState);
  protected readonly registration = inject(Registration);
  protected readonly lists = inject(MasterLists);
  protected readonly codes = inject(OneTimeCodes);
  private readonly _alertService = inject(AlertService);
  private readonly focus = focusNext();

  constructor() {
    if (this.state.view !== 'sign-up') return;
    this._alertService.hide();
    this.registration.IsSignupClick();
    this.focus('h1');
  }

  protected leave(): void {
    this._alertService.hide();
    this.registration.isLogin();
  }

  protected leaveCode(): void {
    this.codes.leave();
    this.focus('h1');
  }

  protected valueOf({ text, master }: SignUpField): string {
    const { modelRegister } = this.state;
    return text ? modelRegister[text] : (modelRegister.masters[master!]?.Name ?? '');
  }

  protected type({ text, master, type }: SignUpField, value: string): void {
    const plain = type === 'tel' ? value.replace(/\D/g, '') : value;
    if (text) this.state.modelRegister[text] = plain;
    else this.lists.choose(this.registration.fields(), master!, { Id: 0, Name: plain });
  }

  protected choose(master: string, id: string): void {
    const entries = this.lists.list(master)?.entries ?? [];
    const entry = entries.find(({ Id }) => String(Id) === id);
    this.lists.choose(this.registration.fields(), master, entry);
  }

  protected goBack(): void {
    this.registration.nextScreenQZX(this.registration.isScreenOne() - 1);
    this.focus('h1');
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.state.loading) return;
    const screen = this.registration.isScreenOne();
    void this.registration.userRegister();
    if (this.registration.isScreenOne() !== screen) this.focus('h1');
    else this.focus(firstMistake);
  }
}
