import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closesOnBack } from './layers';

/** Takes the one-time code that somebody was sent, and lets them ask for another. */
@Component({
  selector: 'app-code-entry',
  imports: [TranslatePipe],
  template: `
    <form class="stack" novalidate (submit)="submit($event)">
      <div>
        @if (titled()) {
          <h1>{{ 'CODEENTRY' | translate }}</h1>
        }
        @if (hint()) {
          <p class="quiet">{{ hint() | translate }}</p>
        }
      </div>
      <label class="field" [class.wrong]="missing()">
        {{ 'CODE' | translate }}
        <input
          #typed
          cdkFocusInitial
          name="code"
          autocomplete="one-time-code"
          inputmode="numeric"
          spellcheck="false"
          [attr.aria-invalid]="missing()"
          [value]="code()"
          (input)="code.set(typed.value.trim())"
        />
        @if (missing()) {
          <span class="why">{{ 'ENTERCODE' | translate }}</span>
        }
      </label>
      <button class="btn main" [disabled]="busy()">{{ 'VERIFYCODE' | translate }}</button>
      <button
        type="button"
        class="btn"
        [disabled]="waits() || seconds() > 0 || busy()"
        (click)="resend.emit()"
      >
        {{ 'RESENDCODE' | translate }}
        @if (seconds() > 0) {
          <span>({{ 'SECONDSLEFT' | translate: { seconds: seconds() } }})</span>
        }
      </button>
      <button type="button" class="btn plain" (click)="leave.emit()">
        {{ back() | translate }}
      </button>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CodeEntryComponent {
  readonly code = model.required<string>();
  readonly busy = input(false);
  /** Another code can't be asked for, or not for so many seconds. */
  readonly waits = input(false);
  readonly seconds = input(0);
  /** Translation key, or a text that says where the code went; empty when none did. */
  readonly hint = input('CODEENTRYHINT');
  /** False in a dialog, which has a heading of its own. */
  readonly titled = input(true);
  /** Translation key of the way back. */
  readonly back = input('BACKTOSIGNIN');
  readonly check = output();
  readonly resend = output();
  readonly leave = output();

  protected readonly missing = signal(false);

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('typed');

  constructor() {
    // "Back" leads to the step before.
    closesOnBack(() => true, { close: () => this.leave.emit(), isStep: true });
    afterNextRender(() => this.field().nativeElement.focus());
  }

  protected submit(event: Event): void {
    event.preventDefault();
    this.missing.set(!this.code());
    if (this.code()) this.check.emit();
  }
}
