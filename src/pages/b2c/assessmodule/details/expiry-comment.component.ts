/*
 * Shows the reason already given for a missed test, or a form to give one. The typed text lives in
 * `typed` and is handed to `keepsWords`, from which `ngOnInit` fetches what was left before.
 * `send` passes it to the server, shows the outcome for five seconds and emits `sent`. The given
 * comment appears once the host passes it back in through `comment`.
 */
import { Component, inject, input, type OnInit, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { keepsWords } from '@/core/session/left-words';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import type { AssessmentRow } from '../assessment-record';
import { AssessmentSharedDataService } from '../assessment-shared-data-service';

/** Somebody who has missed the last day of a test can say why, once. */
@Component({
  selector: 'app-expiry-comment',
  imports: [ControlDirective, FieldComponent, TranslatePipe],
  template: `
    @if (comment() && comment() !== '-') {
      <h2>{{ 'EXPIRY_COMMENT_GIVEN' | translate }}</h2>
      <p>
        <bdi>{{ comment() }}</bdi>
      </p>
    } @else {
      <form class="stack" (submit)="$event.preventDefault(); send(text)">
        <app-field label="EXPIRY_COMMENT" hint="EXPIRY_COMMENT_TEXT" [mistake]="mistake()">
          <textarea
            #text
            appControl
            rows="3"
            name="expiryComments"
            [value]="typed()"
            (input)="typed.set(text.value)"
          ></textarea>
        </app-field>
        <button type="submit" class="btn" [disabled]="isBusy()">
          {{ 'SUBMIT' | translate }}
        </button>
      </form>
    }
    <div role="status">
      @if (outcome(); as outcome) {
        <p class="alert" [class]="outcome.look">{{ outcome.text | translate }}</p>
      }
    </div>
  `,
  styles: `
    button {
      justify-self: start;
    }
    div:empty {
      display: none;
    }
  `,
  host: { class: 'stack' },
})
export class ExpiryCommentComponent implements OnInit {
  readonly assessmentId = input.required<AssessmentRow['id']>();
  /** "-" for none. */
  readonly comment = input.required<AssessmentRow['expiry_Comment']>();
  /** The server has it. */
  readonly sent = output<string>();

  private readonly server = inject(AssessmentSharedDataService);
  private readonly session = inject(AppSessionObject);
  protected readonly isBusy = signal(false);
  protected readonly mistake = signal('');
  protected readonly outcome = signal<{ text: string; look: string } | null>(null);
  protected readonly typed = signal('');
  /**
   * Both are functions because a required input can't be read while fields are being initialised.
   * Text of blanks alone counts as nothing to keep.
   */
  private readonly writing = keepsWords(
    () => `missed test ${this.assessmentId()}`,
    () => this.typed().trim() || undefined,
  );
  private telling?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    // Done here and not in a constructor, since the key needs `assessmentId`, which is set by now.
    this.typed.set(this.writing.found() ?? '');
  }

  protected async send(field: HTMLTextAreaElement): Promise<void> {
    const text = field.value.trim();
    // Also clears the mistake of an earlier try once there is text.
    this.mistake.set(text ? '' : 'EXPIRY_COMMENT_EMPTY');
    if (!text) return field.focus();
    if (this.isBusy()) return;
    this.isBusy.set(true);
    try {
      const answer = await answerOf(
        this.server.setAssessmentExpiryComments(this.session.domainId, this.assessmentId(), text),
      );
      // Any other message, or no answer, takes the same way as a failed request.
      if (answer?.message !== 'Success') throw new Error('The server has not taken the comment.');
      this.tell('EXPIRY_COMMENT_SENT', 'alert-success');
      // Reached only after success, so a failed send leaves the typed text in the field.
      this.writing.forget();
      this.typed.set('');
      this.sent.emit(text);
    } catch (error) {
      if (!this.writing.sentInVain(error)) this.tell('EXPIRY_COMMENT_FAILED', 'alert-danger');
    } finally {
      this.isBusy.set(false);
    }
  }

  private tell(text: string, look: string): void {
    this.outcome.set({ text, look });
    // Without this, a message shown 3 seconds after another would vanish after 2 seconds, when the
    // first one's timer runs out.
    clearTimeout(this.telling);
    this.telling = setTimeout(() => this.outcome.set(null), 5000);
  }
}
