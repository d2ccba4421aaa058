import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { OwnerComponent } from '@/core/domain/owner.component';

/** How the matter of a mail stands: asked in the page, on its way, settled, refused, or not answered. */
export type MailLinkState = 'asks' | 'waiting' | 'done' | 'refused' | 'failed';

/**
 * The page behind a link in a mail: whose it is, what it is about, and the outcome in one sentence.
 * What stands inside it follows the sentence.
 */
@Component({
  selector: 'app-mail-link',
  imports: [OwnerComponent, RouterLink, TranslatePipe],
  template: `
    <main class="stack" [attr.aria-busy]="state() === 'waiting'">
      <app-owner />
      <section class="card stack">
        @if (state() === 'done' || state() === 'refused') {
          <img
            width="56"
            height="56"
            alt=""
            src="assets/app/media/img/{{ state() === 'done' ? 'success' : 'error' }}_tick.svg"
          />
        }
        <h1>{{ heading() | translate }}</h1>
        @if (state() === 'waiting') {
          <p class="spinner" role="status" [attr.aria-label]="'Please wait' | translate"></p>
        } @else if (state() === 'failed') {
          <p role="alert">{{ 'SOMETHING_WENT_WRONG' | translate }}</p>
          <button type="button" class="btn main" (click)="again.emit()">
            {{ 'TRY_AGAIN' | translate }}
          </button>
        } @else if (text(); as text) {
          <p [class.bad]="state() === 'refused'" [attr.role]="state() === 'asks' ? null : 'status'">
            {{ text | translate }}
          </p>
        }
        @if (state() === 'refused') {
          <a class="btn main" routerLink="/proxy">{{ 'GO_TO_START_PAGE' | translate }}</a>
        } @else if (state() !== 'failed') {
          <ng-content />
        }
      </section>
    </main>
  `,
  styles: `
    main {
      min-height: 100dvh;
      max-width: 480px;
      margin: auto;
      padding: var(--gap);
      align-content: center;
      justify-items: center;
      gap: var(--gap-l);
    }
    .card {
      width: 100%;
      padding: var(--gap-xl) var(--gap-l);
      justify-items: center;
      text-align: center;
    }
    h1 {
      font-size: var(--text-l);
    }
    p {
      text-wrap: balance;
    }
    .bad {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailLinkComponent {
  /** Both are translation keys. */
  readonly heading = input.required<string>();
  readonly text = input('');
  readonly state = input.required<MailLinkState>();
  /** "Try again" was pressed. */
  readonly again = output();
}

/** The state of a page that asks the server once: `outcome` of the answer that is there. */
export function stateOf<Answer>(
  question: { value(): Answer | undefined; failed(): boolean },
  outcome: (answer: Answer) => MailLinkState,
): MailLinkState {
  if (question.failed()) return 'failed';
  const answer = question.value();
  return answer === undefined ? 'waiting' : outcome(answer);
}
