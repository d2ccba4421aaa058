import { Component, computed, input, output } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { LoadAgainComponent } from './load-again.component';

/** Why something shows nothing: it is on its way, did not come, has no match, or there is none. */
export type NoticeKind = 'waiting' | 'failed' | 'no match' | 'empty';

export interface NoticeTexts {
  heading: string;
  text?: string;
  action?: string;
}

const usual: Record<NoticeKind, NoticeTexts> = {
  waiting: { heading: _('Please wait') },
  failed: { heading: _('NOT_LOADED'), text: _('NOT_LOADED_TEXT'), action: _('TRY_AGAIN') },
  'no match': {
    heading: _('NOTHING_MATCHES'),
    text: _('NOTHING_MATCHES_TEXT'),
    action: _('SHOW_ALL'),
  },
  empty: { heading: _('NORECORDFOUND') },
};

/**
 * Stands in the place of what a page would show, and offers what helps:
 * `<app-notice kind="empty" heading="NO_COURSES" text="NO_COURSES_TEXT"><a>Find one</a></app-notice>`
 * For data that isn't there yet, or did not come: `<app-notice [of]="data" />`
 */
@Component({
  selector: 'app-notice',
  imports: [LoadAgainComponent, TranslatePipe],
  template: `
    @if (shown() === 'waiting') {
      <div class="places" role="status" [attr.aria-label]="texts().heading | translate">
        @for (place of places(); track place) {
          <div class="card"></div>
        }
      </div>
      <app-load-again />
    } @else {
      <div
        class="card none"
        [class.norecord]="shown() !== 'failed'"
        [attr.role]="shown() === 'failed' ? 'alert' : null"
      >
        <h2>{{ texts().heading | translate }}</h2>
        @if (texts().text; as text) {
          <p class="quiet">{{ text | translate }}</p>
        }
        @if (texts().action; as action) {
          <button type="button" class="btn" (click)="press()">{{ action | translate }}</button>
        }
        <ng-content />
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      max-width: 34rem;
      text-wrap: balance;
    }
    .places {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(var(--place-width, 260px), 100%), 1fr));
      gap: var(--gap);
    }
    .places .card {
      min-height: var(--place-height, 200px);
      animation: breathe 1.2s ease-in-out infinite alternate;
    }
  `,
})
export class NoticeComponent {
  readonly kind = input<NoticeKind>();
  /** What a page waits for, in place of a kind. "Try again" asks for it once more. */
  readonly of = input<{ failed(): boolean; again(): unknown }>();
  /** These three are translation keys or finished texts; each kind has its usual ones. */
  readonly heading = input<string>();
  readonly text = input<string>();
  /** What the button says; '' for no button. */
  readonly action = input<string>();
  /** How many cards are on their way. Their size is the page's: `--place-width`, `--place-height`. */
  readonly expected = input(4);
  /** The button was pressed: "Try again", "Show all". */
  readonly act = output();

  protected press(): void {
    this.act.emit();
    this.of()?.again();
  }

  protected readonly places = computed(() => Array.from({ length: this.expected() }, (_, i) => i));
  protected readonly shown = computed(
    () => this.kind() ?? (this.of()?.failed() ? 'failed' : 'waiting'),
  );
  protected readonly texts = computed((): NoticeTexts => {
    const { heading, text, action } = usual[this.shown()];
    return {
      heading: this.heading() ?? heading,
      text: this.text() ?? text,
      action: this.action() ?? action,
    };
  });
}
