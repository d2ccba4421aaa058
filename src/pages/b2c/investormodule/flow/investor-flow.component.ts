import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  type OnInit,
  output,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';
import { AskAgainComponent } from '@/auth/codes/codes.exports';
import { SocialLoginService } from '@/auth/social/social-login.module';
import type { UserStatus } from '@/pages/b2c/consumerservices/consumer-services.exports';
import { PinRoadComponent } from '@/pages/b2c/consumerservices/pin-road.exports';
import { AlertComponent } from '@/ui/alert.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { NewPasswordComponent } from '@/ui/new-password.component';
import { TickComponent } from '@/ui/tick.component';
import type { ChosenPath } from '../joining/joining';
import { inDialog, onPage } from './flow-settings';
import { InvestorFlow } from './investor-flow';

/** All that lies between an e-mail address and the portal. */
@Component({
  selector: 'app-investor-flow',
  imports: [
    AlertComponent,
    AskAgainComponent,
    ControlDirective,
    FieldComponent,
    NewPasswordComponent,
    NgTemplateOutlet,
    PinRoadComponent,
    TickComponent,
    TranslatePipe,
  ],
  providers: [InvestorFlow, SocialLoginService],
  templateUrl: './investor-flow.component.html',
  host: { class: 'stack' },
})
export class InvestorFlowComponent implements OnInit {
  protected readonly flow = inject(InvestorFlow);
  private readonly common = inject(CommonService);
  private readonly destroyed = inject(DestroyRef);
  private readonly focus = focusNext();

  readonly email = input.required<string>();
  readonly place = input.required<'page' | 'dialog'>();
  /** What opens as soon as they are signed in. */
  readonly path = input<ChosenPath | null>(null);
  /** What the server has said of the address already. */
  readonly person = input<UserStatus | null>(null);
  readonly checked = output<UserStatus>();
  /** Back to the question for the address. */
  readonly left = output();

  /** The investor home's own step waits until the dialog over it is closed. */
  protected readonly isBelowDialog = computed(
    () => this.place() === 'page' && this.common.isSignupPoupDisplay,
  );

  constructor() {
    effect(() => {
      if (this.flow.step() !== 'sign up' || this.isBelowDialog()) return;
      this.flow.tried.set(false);
      this.focus('input:not([hidden])');
    });
  }

  ngOnInit(): void {
    const settings = this.place() === 'page' ? onPage : inDialog;
    const person = this.person();
    void this.flow.begin(this.email(), settings, this.path(), person);
    if (!person) void this.check();
  }

  protected async check(): Promise<void> {
    const status = await this.flow.checkUserStatus();
    if (status && !this.destroyed.destroyed) this.checked.emit(status);
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    this.flow.tried.set(true);
    if (Object.values(this.flow.formMistakes()).every((mistake) => !mistake)) {
      await this.flow.signup();
    }
    this.focus(firstMistake);
  }
}
