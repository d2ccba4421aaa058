import { DestroyRef, Injectable, type Signal, computed, inject, signal } from '@angular/core';

/** The pages on show that have a header of their own. A page frame draws none beside it. */
@Injectable({ providedIn: 'root' })
export class OwnHeader {
  private readonly pages = signal<readonly (() => boolean)[]>([]);
  readonly isShown = computed(() => this.pages().some((isShown) => isShown()));

  add(isShown: Signal<boolean>): () => void {
    const added = () => isShown();
    this.pages.update((pages) => [...pages, added]);
    return () => this.pages.update((pages) => pages.filter((page) => page !== added));
  }
}

/** Says, while a page is built, that it has a header of its own: as long as it lives, or while `isShown` holds. */
export function withOwnHeader(isShown: Signal<boolean> = signal(true)): void {
  inject(DestroyRef).onDestroy(inject(OwnHeader).add(isShown));
}
