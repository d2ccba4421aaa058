/*
 * Frames a registration form with what surrounds it: heading, terms, consent, the button and the
 * way on to the code. It holds little state of its own and takes the registration as an input, so
 * the page that provides the state decides what sending means. Submitting goes through `submit` to
 * the state's `register`, and the focus follows the outcome. Somebody who is signed in already can
 * sign out and start afresh.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { enAppSession, Switches } from '@/appservices';
import { AskAgainComponent } from '@/auth/codes/codes.exports';
import { SignOut } from '@/auth/session/session.exports';
import { BaseComponent } from '@/core/base';
import type { PageData } from '@/core/navigation/page-entry';
import { AlertComponent } from '@/ui/alert.component';
import { DialogComponent } from '@/ui/dialog.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TickComponent } from '@/ui/tick.component';
import { PinRoadComponent } from '../../consumerservices/pin-road.exports';
import { SpeakUpComponent } from '../contact/speak-up.component';
import { NoRegistrationComponent } from './no-registration.component';
import type { RegistrationState } from './registration-state';

/** What both registrations have around their fields, which stand inside. */
@Component({
  selector: 'app-registration',
  imports: [
    AlertComponent,
    AskAgainComponent,
    DialogComponent,
    MarkupComponent,
    NoRegistrationComponent,
    NoticeComponent,
    PinRoadComponent,
    RouterLink,
    SpeakUpComponent,
    TickComponent,
    TranslatePipe,
  ],
  templateUrl: './registration.component.html',
  styleUrl: './registration.component.css',
})
export class RegistrationComponent extends BaseComponent {
  protected readonly focus = focusNext();
  private readonly signOut = inject(SignOut);
  private readonly switches = inject(Switches);

  /**
   * An input and not injected, so the component knows only the abstract RegistrationState and
   * works with whichever one its page hands over.
   */
  readonly state = input.required<RegistrationState>();
  readonly page = input.required<PageData<unknown>>();
  /** Translation keys. */
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  readonly declaration = input.required<string>();
  /** By which organisations' style sheets know the terms. */
  readonly termsId = input.required<string>();
  /** The address of the organisation's own picture; '' for none. */
  readonly picture = input('');

  protected readonly terms = computed(() => this.switches.value('tfTermsandconditions'));
  protected readonly showsTerms = signal(false);
  /** An invitation is for whom it names, and not for whoever is signed in here. */
  protected readonly learner = this._base._appSessionObject.isSignedIn()
    ? this._base._appSessionObject.text(enAppSession.full_name)
    : null;
  /**
   * Set once and not taken back, as the reload that follows starts the page anew.
   */
  protected readonly leaves = signal(false);
  /**
   * Being busy goes first. In maintenance no code follows, so the button signs up at once;
   * otherwise it only continues to the step with the code.
   */
  protected readonly action = computed(() => {
    if (this.state().busy()) return 'SIGNINGUP';
    return this.state().isInMaintenance() ? 'SIGNUPNOW' : 'CONTINUE';
  });
  /** The usual form also names the organisation's mailbox. */
  protected readonly mailbox = computed(() =>
    this.state().isClientForm() ? '' : this.switches.value('txtEmailTo'),
  );

  protected async submit(event: Event): Promise<void> {
    // Without this the browser would send the form itself and load the page again.
    event.preventDefault();
    const state = this.state();
    // The Enter key can submit too, so a second try while one is under way, or one without
    // consent, ends here.
    if (state.busy() || !state.hasAgreed()) return;
    await state.register();
    // Has to wait for `register`: only its check, or an objection of the server, makes the
    // mistakes show that the focus looks for.
    this.focus(firstMistake);
  }

  protected async startAsStranger(): Promise<void> {
    this.leaves.set(true);
    // The session has to end before the reload, or the new page could find the same person signed
    // in.
    await this.signOut.end();
    // `learner` is read once, when the component is made, so signing out alone wouldn't change it.
    // The reload keeps the address and with it the invitation.
    location.reload();
  }
}
