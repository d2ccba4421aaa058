/*
 * Shows the form for a one-time code and passes on what people do with it. What is typed goes
 * straight into the `CodeStep`, whose signals come back as hint, mistake, remaining wait and busy
 * state. Checking, resending and leaving are emitted as outputs, and it is for the parent to act
 * on the step.
 */
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  type ElementRef,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closesOnBack } from '@/ui/layers';
import { AskAgainComponent } from './ask-again.component';
import type { CodeStep } from './code-step';

/**
 * Shared by all instances, so that the label and the mistake's `aria-describedby` point at the
 * right input when two forms are on one page.
 */
let count = 0;

/** Takes the one-time code that somebody was sent, and lets them ask for another. */
@Component({
  selector: 'app-code-step',
  imports: [AskAgainComponent, TranslatePipe],
  template: `
    @let step = this.step();
    @let mistake = this.mistake();
    @let seconds = step.wait.left();
    <form class="stack" novalidate (submit)="submit($event)">
      <div>
        @if (titled()) {
          <h1>{{ 'CODEENTRY' | translate }}</h1>
        }
        @if (step.hint(); as hint) {
          <p class="quiet">{{ hint | translate }}</p>
        }
      </div>
      <div class="field" [class.wrong]="mistake">
        <label [for]="id">{{ 'CODE' | translate }}</label>
        <input
          #typed
          cdkFocusInitial
          [id]="id"
          name="code"
          autocomplete="one-time-code"
          inputmode="numeric"
          spellcheck="false"
          [attr.aria-invalid]="!!mistake"
          [attr.aria-describedby]="mistake ? id + '-why' : null"
          [value]="step.code()"
          (input)="step.code.set(typed.value)"
        />
        @if (mistake) {
          <span class="why" [id]="id + '-why'" role="alert">{{ mistake | translate }}</span>
        }
      </div>
      <button class="btn main" [attr.aria-disabled]="isChecking()">
        {{ 'VERIFYCODE' | translate }}
      </button>
      <app-ask-again [of]="step.questions" />
      <button
        type="button"
        class="btn"
        [disabled]="step.isForNobody() || seconds > 0 || step.questions.busy()"
        (click)="askAnother()"
      >
        {{ 'RESENDCODE' | translate }}
        @if (seconds > 90) {
          <span>({{ 'MINUTESLEFT' | translate: { minutes: minutes() } }})</span>
        } @else if (seconds > 0) {
          <span>({{ 'SECONDSLEFT' | translate: { seconds } }})</span>
        }
      </button>
      <button type="button" class="btn plain" (click)="leave.emit()">
        {{ back() | translate }}
      </button>
    </form>
  `,
})
export class CodeStepComponent {
  readonly step = input.required<CodeStep>();
  /** False in a dialog, which has a heading of its own. */
  readonly titled = input(true);
  /** Translation key of the way back. */
  readonly back = input('BACKTOSIGNIN');
  readonly check = output();
  readonly resend = output();
  readonly leave = output();

  protected readonly id = `one-time-code-${++count}`;
  private readonly isMissing = signal(false);
  /**
   * The step's own mistake goes first. "ENTERCODE" depends on the field being empty as well, so it
   * goes with the first character typed, without a reset of `isMissing`.
   */
  protected readonly mistake = computed(
    () => this.step().mistake() || (this.isMissing() && !this.step().code() ? 'ENTERCODE' : ''),
  );
  /**
   * A request for a code makes `questions` busy too, but doesn't count here: a code typed by then
   * may be submitted, and `CodeStep.check` waits for the request to end.
   */
  protected readonly isChecking = computed(
    () => this.step().questions.busy() && !this.step().asking(),
  );
  /**
   * Rounded up: 91 seconds show as 2 minutes. From 90 down the template counts in seconds.
   */
  protected readonly minutes = computed(() => Math.ceil(this.step().wait.left() / 60));
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('typed');

  constructor() {
    // "Back" leads to the step before.
    closesOnBack(() => true, { close: () => this.leave.emit(), isStep: true });
    // The input doesn't exist yet in the constructor, and a required `viewChild` throws when it is
    // read too early.
    afterNextRender(() => this.field().nativeElement.focus());
    // Whoever has mistyped it types it again.
    afterRenderEffect(() => {
      // Runs again when the mistake changes. `CodeStep.check` empties it before it asks the
      // server, so the same mistake made twice counts as a change.
      if (this.mistake()) this.field().nativeElement.focus();
    });
  }

  /** The button goes to rest, and the focus with it: to where the new code belongs. */
  protected askAnother(): void {
    this.field().nativeElement.focus();
    this.resend.emit();
  }

  protected submit(event: Event): void {
    // Otherwise the browser would send the form itself and load the page anew.
    event.preventDefault();
    const code = this.step().code().trim();
    this.isMissing.set(!code);
    // `aria-disabled` only tells of the state: a click or the Enter key still submits, so a second
    // check has to be stopped here.
    if (code && !this.isChecking()) this.check.emit();
  }
}
