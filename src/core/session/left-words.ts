import { DestroyRef, inject, Injectable, type WritableSignal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { ModalService } from '@/ui/modal-service';
import { pageLeft } from '../navigation/page-left';
import { LateAnswer } from '../server/late-answer';
import { AppSessionObject } from './app-session';
import { StoredList } from './stored-list';

interface Left {
  owner: string;
  place: string;
  words: unknown;
}

/** Some never come back. */
const keptAtMost = 20;

/** What somebody was writing or ticking when their session or page ended, or sent in vain. It waits for them alone. */
@Injectable({ providedIn: 'root' })
export class LeftWords {
  private readonly session = inject(AppSessionObject);
  private readonly kept = new StoredList<Left>('leftWords');

  isThere(place: string): boolean {
    return this.find(place) !== undefined;
  }

  /** Gives them back once; undefined for none. */
  take<Words>(place: string): Words | undefined {
    const found = this.find(place);
    if (found) this.kept.write(this.kept.read().filter((one) => !isSamePlace(one, found)));
    return found?.words as Words | undefined;
  }

  keep(left: Left): void {
    const others = this.kept.read().filter((one) => !isSamePlace(one, left));
    this.kept.write([...others, left].slice(-keptAtMost));
  }

  private find(place: string): Left | undefined {
    return this.kept.read().find((one) => isSamePlace(one, { place, owner: this.session.owner }));
  }
}

const isSamePlace = (one: Left, other: Omit<Left, 'words'>): boolean =>
  one.owner === other.owner && one.place === other.place;

/** Whether people had left the place by the time that sending failed, and were told where they are now. */
export type SentInVain = (failure: unknown) => boolean;

/**
 * Has what somebody does in a place outlive a session that ends by itself. `unsent` gives it, undefined for
 * nothing. Call it while the component is built; whoever builds the place again takes it from `LeftWords`.
 */
export function outlivesSession(
  place: () => string,
  unsent: () => unknown,
  outlives: (event: PageTransitionEvent) => boolean = () => false,
): SentInVain {
  const words = inject(LeftWords);
  const modal = inject(ModalService);
  const isLeft = pageLeft();
  // It may be over by the time the component goes.
  const { owner } = inject(AppSessionObject);
  const keep = () => {
    const left = unsent();
    if (left !== undefined) words.keep({ owner, place: place(), words: left });
  };
  const leave = (event: PageTransitionEvent) => {
    if (outlives(event)) keep();
  };
  addEventListener('sessionends', keep);
  addEventListener('pagehide', leave);
  inject(DestroyRef).onDestroy(() => {
    removeEventListener('sessionends', keep);
    removeEventListener('pagehide', leave);
  });
  return (failure) => {
    // Who has signed out meanwhile can't be told, and it may have arrived.
    if (isLeft() && !(failure instanceof LateAnswer)) {
      keep();
      modal.error(_('SENT_IN_VAIN'));
    }
    return isLeft();
  };
}

/**
 * The same for what is typed or ticked, which outlives a reload, too: an update of the app brings one by itself. The
 * answer is for whoever sends it.
 */
export const outlivesPage = (place: () => string, unsent: () => unknown): SentInVain =>
  // A page that persists comes back as it is.
  outlivesSession(place, unsent, ({ persisted }) => !persisted);

/** The same for the fields of a form, which it fills again at once. */
export function fieldsOutlivePage(
  place: string,
  fields: Record<string, WritableSignal<string>>,
  isUnsent: () => boolean,
): SentInVain {
  const all = Object.entries(fields);
  const left = inject(LeftWords).take<Record<string, string>>(place);
  for (const [name, field] of all) if (left?.[name]) field.set(left[name]);
  return outlivesPage(
    () => place,
    () => {
      const isWritten = isUnsent() && all.some(([, field]) => field().trim());
      return isWritten
        ? Object.fromEntries(all.map(([name, field]) => [name, field()]))
        : undefined;
    },
  );
}
