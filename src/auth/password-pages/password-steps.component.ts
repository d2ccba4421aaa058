/*
 * Shows the state held by `PasswordSteps` and passes the forms on to it. A name is checked here
 * before the steps ask for a code, whereas new passwords are checked by the steps, which report
 * back whether an entry needs mending. The look comes from the page that the surrounding component
 * provides. Whenever a step appears, the cursor or the reading position moves to it.
 */
import { Location } from '@angular/common';
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '@/ui/alert.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { NewPasswordComponent } from '@/ui/new-password.component';
import { NoticeComponent } from '@/ui/notice.component';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import { AskAgainComponent, CodeStepComponent } from '../codes/codes.exports';
import { isEmail } from '../door/email';
import { PasswordPage } from './password-page';
import { PasswordSteps } from './password-steps';

/** Shows one step at a time, with the cursor where it goes on. */
@Component({
  selector: 'app-password-steps',
  imports: [
    AlertComponent,
    AskAgainComponent,
    CodeStepComponent,
    ControlDirective,
    FieldComponent,
    NewPasswordComponent,
    NoticeComponent,
    PasswordFieldComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './password-steps.component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--gap);
    }
    output {
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
})
export class PasswordStepsComponent {
  protected readonly steps = inject(PasswordSteps);
  private readonly page = inject(PasswordPage);
  protected readonly look = this.page.look;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly focus = focusNext();
  private readonly start = viewChild<ElementRef<HTMLElement>>('start');
  /** Why somebody was sent here, as a translation key. */
  protected readonly why = (inject(Location).getState() as { why?: string } | null)?.why;
  protected readonly userMistake = signal('');
  /**
   * A page without a code gets the general hint, even for an M-PIN; `pin` counts only where a code
   * is needed.
   */
  protected readonly intro = computed(() => {
    const { needsCode, pin } = this.look();
    if (!needsCode) return 'PASSWORDPAGEHINT';
    return pin ? 'MPINCODEHINT' : 'PASSWORDCODEHINT';
  });

  constructor() {
    // Needs no handler for failures, since `begin` catches them and sets the step 'failed'.
    void this.steps.begin();
    // Where a step has nothing to type in, its heading is read out.
    effect(() => {
      // Reading `start` makes the effect run again when another step has put its heading on the
      // page.
      const start = this.start()?.nativeElement;
      // Untracked, so that a change of step alone doesn't move the focus while the old heading
      // still stands there.
      const step = untracked(this.steps.step);
      const field = this.host.nativeElement.querySelector<HTMLElement>('input:not([hidden])');
      if (start) (step === 'who' || step === 'password' ? (field ?? start) : start).focus();
    });
  }

  protected askForCode(event: Event): void {
    event.preventDefault();
    // Recorded before the check, so a click with an empty name counts too.
    this.page.record?.('request');
    const user = this.steps.user().trim();
    const { wantsEmail } = this.look();
    // Without `wantsEmail` any name will do, 'ann' for example, but blanks alone are trimmed to
    // nothing and refused.
    const isFine = wantsEmail ? isEmail(user) : !!user;
    this.userMistake.set(isFine ? '' : wantsEmail ? _('ENTEREMAIL') : _('ENTERUSERNAME'));
    if (!isFine) this.focus(firstMistake);
    else void this.steps.request();
  }

  protected async save(event: Event): Promise<void> {
    event.preventDefault();
    // False stands for a mistake in the entries. A refusal by the server comes back as true and is
    // shown as an alert, so the focus stays where it is.
    if (!(await this.steps.save())) this.focus(firstMistake);
  }
}
