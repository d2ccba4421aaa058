/*
 * Shows a notice, picked by the message in the route's data, in place of a page that can't be
 * shown. Each exported list holds one catch-all route, so any address left over where it is
 * mounted ends here. Title and text are translation keys.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute, RouterLink, type Routes } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService } from '@/appservices';

/** Says in a sentence why there is nothing to see at an address, and leads back to the start. */
@Component({
  selector: 'app-message-page',
  imports: [RouterLink, TranslatePipe],
  template: `
    <section class="none mainScreen parent">
      <svg viewBox="0 0 96 72" width="96" height="72" aria-hidden="true">
        <rect x="6" y="6" width="84" height="60" rx="8" />
        <path d="M6 20h84M16 13h0M23 13h0M30 13h0M34 38h28M40 48h16" />
      </svg>
      <h1>{{ title | translate }}</h1>
      <p class="quiet">{{ text | translate }}</p>
      <a class="btn main" routerLink="/proxy">{{ 'GO_TO_START_PAGE' | translate }}</a>
    </section>
  `,
  styles: `
    section {
      max-inline-size: 34rem;
      margin-inline: auto;
      padding-block-start: 12vh;
    }

    svg {
      fill: var(--card);
      stroke: var(--brand);
      stroke-width: 2.5;
      stroke-linecap: round;
      margin-block-end: var(--gap-s);
    }

    .btn {
      margin-block-start: var(--gap);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessagePage {
  /**
   * A snapshot is enough: each list has a route object of its own, and by default Angular's router
   * builds the component anew when the route object changes.
   */
  private readonly data = inject(ActivatedRoute).snapshot.data;
  readonly title = String(this.data['message']);
  /**
   * PAGE_COACHING leads to PAGE_COACHING_TEXT, so a new message needs both keys in the
   * translations.
   */
  readonly text = `${this.title}_TEXT`;

  constructor() {
    inject(CommonService).showMainUI(true);
  }
}

const messageRoutes = (message: string): Routes => [
  { path: '**', component: MessagePage, data: { message } },
];

export const unavailableRoutes = messageRoutes('PAGE_NOT_AVAILABLE');
export const administrationRoutes = messageRoutes('PAGE_ADMINISTRATION');
export const coachingRoutes = messageRoutes('PAGE_COACHING');
export const notFoundRoutes = messageRoutes('PAGE_NOT_FOUND');
