import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { readableAddress } from '@/core/navigation/page-address';

export interface LeftRow {
  id: unknown;
  scrollY: number;
}

/** What a page shows, such as "courses/12": the trail leads to it by another way. */
const pageAt = (address: string): string => readableAddress(address).split('/').slice(-2).join('/');

/** Which row the learner left on each list page, for when they come back from where it led. */
@Injectable({ providedIn: 'root' })
export class LeftRows {
  /** The row to go on from, on the list that the learner has just come back to. */
  readonly backTo = signal<LeftRow | null>(null);
  private readonly rows = new Map<string, LeftRow & { to: string }>();
  private pressed: LeftRow | null = null;
  private page: string;

  constructor() {
    const router = inject(Router);
    this.page = pageAt(router.url);
    router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationEnd) this.arrive(pageAt(event.urlAfterRedirects));
    });
  }

  /** Something in a row was pressed. If that leads away, the row is where to come back to. */
  press(row: LeftRow): void {
    this.pressed = row;
    this.backTo.set(null);
  }

  private arrive(page: string): void {
    // The trail has an empty page come in between.
    if (page === this.page || page.endsWith('/clearhistory')) return;
    if (this.pressed) this.rows.set(this.page, { ...this.pressed, to: page });
    this.pressed = null;
    const row = this.rows.get(page);
    const back = row?.to === this.page ? row : null;
    // The frame shows the page in a moment. Before that nothing on it can take the focus.
    setTimeout(() => this.backTo.set(back));
    this.page = page;
  }
}
