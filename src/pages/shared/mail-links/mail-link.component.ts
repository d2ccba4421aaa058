import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { OwnerComponent } from '@/core/domain/owner.component';
import type { PageData } from '@/core/navigation/page-entry';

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
          <button type="button" class="btn main" (click)="of().again()">
            {{ 'TRY_AGAIN' | translate }}
          </button>
        } @else if (state() === 'refused') {
          <p class="bad" role="status">{{ refusal() | translate }}</p>
          <a class="btn main" routerLink="/proxy">{{ 'GO_TO_START_PAGE' | translate }}</a>
        } @else {
          <p [attr.role]="state() === 'done' ? 'status' : null">{{ text() | translate }}</p>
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
})
export class MailLinkComponent {
  /** What the link brings. Nothing, or no: the server doesn't know the link, or no more. */
  readonly of = input.required<PageData<string | boolean>>();
  /** These three are translation keys. */
  readonly heading = input.required<string>();
  readonly text = input.required<string>();
  readonly refusal = input('INVALIDLINK');
  /** The link is good, but the page has to know something first. */
  readonly asks = input(false);

  protected readonly state = computed(() => {
    const answer = this.of().value();
    if (this.of().failed()) return 'failed';
    if (answer === undefined) return 'waiting';
    if (!answer) return 'refused';
    return this.asks() ? 'asks' : 'done';
  });
}
