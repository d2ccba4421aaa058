/*
 * Asks for a new e-mail address or mobile number and acts on the server's answer. What is typed
 * goes into two signals, from which the cleaned number and the mistakes are computed; those
 * mistakes show only after a first attempt to send. A send passes its checks, saves pending
 * profile changes if the address is to change, and then ends in one of three ways: the session
 * ends, the dialog closes, or it stays open with a message. The busy flag in ProfileState is
 * shared with the rest of the profile and keeps two requests from overlapping.
 */
import { Component, computed, effect, inject, model, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, race, timer } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { answerOf } from '@/core/server/answer-of';
import { DialogComponent } from '@/ui/dialog.component';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { type ContactOutcome, numberOf, outcomeOf, wishMistakes } from './contact-rules';
import { ProfileSaving } from './profile-saving';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** How long people get to read that they have to sign in again. */
const readingTime = 4000;

/** Asks the server for a new e-mail address, a new mobile number or both. */
@Component({
  selector: 'app-contact-dialog',
  imports: [ControlDirective, DialogComponent, FieldComponent, KeyboardDirective, TranslatePipe],
  template: `
    <app-dialog [heading]="'CHANGE_CONTACT' | translate" [(open)]="open">
      <form id="contact-change" class="stack" novalidate (submit)="sendRequest($event)">
        <p class="quiet">{{ 'CHANGE_CONTACT_HINT' | translate }}</p>
        @if (outcome(); as outcome) {
          <p class="alert" [class]="looks[outcome.tone]" role="alert">
            {{ outcome.text | translate }}
          </p>
        }
        <app-field label="NEW_EMAIL" [hint]="state.email()" [mistake]="mistakes().email">
          <input
            appControl
            #email
            cdkFocusInitial
            appKeyboard="email"
            autocomplete="email"
            [value]="srEmail()"
            (input)="srEmail.set(email.value.trim())"
          />
        </app-field>
        <app-field
          label="NEW_MOBILE"
          [hint]="state.saved().MobileNumber"
          [mistake]="mistakes().mobile"
        >
          <input
            appControl
            #mobile
            type="tel"
            autocomplete="tel"
            [value]="srMobileNumber()"
            (input)="srMobileNumber.set(mobile.value)"
          />
        </app-field>
      </form>
      <button dialogAction type="button" class="btn" [disabled]="state.isBusy()" (click)="clear()">
        {{ 'CLEAR_FIELDS' | translate }}
      </button>
      <button
        dialogAction
        type="submit"
        form="contact-change"
        class="btn main"
        [attr.aria-disabled]="state.isBusy()"
      >
        {{ 'SEND_REQUEST' | translate }}
      </button>
    </app-dialog>
  `,
})
export class ContactDialogComponent extends BaseComponent {
  private readonly focus = focusNext();
  private readonly service = inject(ProfileService);
  private readonly saving = inject(ProfileSaving);
  protected readonly state = inject(ProfileState);
  readonly open = model(false);

  /**
   * The template picks the alert's class by the outcome's tone, so a new tone in ContactOutcome
   * needs an entry here.
   */
  protected readonly looks = { good: 'alert-success', wait: 'alert-warning', bad: 'alert-danger' };
  protected readonly srEmail = signal('');
  protected readonly srMobileNumber = signal('');
  protected readonly submitted = signal(false);
  protected readonly outcome = signal<ContactOutcome | null>(null);
  /**
   * The checks, the request and the confirmed number use this form, not the text in the field: a
   * consumer's "+91 98765 43210" counts as "9876543210".
   */
  private readonly number = computed(() => numberOf(this.srMobileNumber(), this.state.isConsumer));
  /**
   * Mistakes in what is typed right now, whether shown or not. New values are compared with the
   * saved number, not with one that is being edited elsewhere in the profile.
   */
  private readonly found = computed(() => {
    const old = { email: this.state.email(), mobile: this.state.saved().MobileNumber };
    const { patternEmail } = this._base._commonService;
    return wishMistakes(this.srEmail(), this.number(), old, patternEmail, this.state.isConsumer);
  });
  /**
   * Keeps the fields quiet while somebody is still typing for the first time; sendRequest
   * therefore asks found, which doesn't wait for submitted.
   */
  protected readonly mistakes = computed(() =>
    this.submitted() ? this.found() : { email: '', mobile: '' },
  );

  constructor() {
    super();
    // Runs once at the start and again whenever open changes, so a closed dialog forgets its input
    // however it was closed.
    effect(() => {
      if (!this.open()) this.clear();
    });
  }

  protected clear(): void {
    this.srEmail.set('');
    this.srMobileNumber.set('');
    this.outcome.set(null);
    this.submitted.set(false);
  }

  protected async sendRequest(event: Event): Promise<void> {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    // The submit button is only marked as disabled for assistive technology and can still be
    // pressed, so a second request has to be stopped here.
    if (this.state.isBusy()) return;
    this.outcome.set(null);
    // Comes before the check, so that the mistakes are on show by the time the focus moves to the
    // first of them.
    this.submitted.set(true);
    if (this.found().email || this.found().mobile) return this.focus(firstMistake);
    // With the old address the session ends, and what isn't saved by then is lost.
    if (this.srEmail() && this.state.hasChanges() && !(await this.saving.submit())) {
      // When the save fails no request goes out, and the typed values stay in the dialog for
      // another try.
      this.outcome.set({ text: _('NOTUPDATED'), tone: 'bad' });
      return;
    }
    this.state.isBusy.set(true);
    // The field can still be edited during the request, so the number that was sent is kept for
    // confirmMobile.
    const mobile = this.number();
    const { domainId, userId } = this._base._appSessionObject;
    const answer = this.service.sendRequest({
      srEmail: this.srEmail(),
      srOldEmail: this.state.email(),
      srMobileNumber: mobile,
      srOldMobileNumber: this.state.saved().MobileNumber,
      Ref_Domain_ID: domainId,
      Ref_User_ID: userId,
    });
    // A failed request becomes null, which outcomeOf turns into SOMETHING_WENT_WRONG; nothing is
    // thrown, and the busy flag is released on the next line.
    const outcome = outcomeOf(await answerOf(answer).catch(() => null));
    this.state.isBusy.set(false);
    // Applies to a full and to a half success: "USERALREADYEXIST MOBILESUCCESS" confirms the
    // number although the address was refused and the dialog stays open.
    if (outcome.takesMobile) this.state.confirmMobile(mobile);
    // Must be asked before the tone, since a changed address is a good outcome too and would
    // otherwise just close the dialog without signing out.
    if (outcome.endsSession) {
      this.state.rememberEmail(this.srEmail());
      return this.signInAgain(outcome.text);
    }
    if (outcome.tone === 'good') {
      this.open.set(false);
      this._base._alertService.success(outcome.text);
      return;
    }
    // The number went through, and need not be sent again with another address.
    if (outcome.takesMobile) this.srMobileNumber.set('');
    // The outcome's text now explains what happened; mistakes beside the fields wait for the next
    // attempt.
    this.submitted.set(false);
    this.outcome.set(outcome);
  }

  /** Whoever has a new address signs in with it. */
  private async signInAgain(text: string): Promise<void> {
    // The message stays until it is closed or 4000 ms have passed, whichever is first, and then
    // the logout page follows. The timer sees to it that the session ends even if nobody closes
    // the message.
    const { _modalService, _navigation } = this._base;
    this.open.set(false);
    _modalService.success(text, true);
    await firstValueFrom(race(_modalService.closed, timer(readingTime)));
    _navigation.navigate(['/logout']);
  }
}
