import { DestroyRef, inject, Injectable, type WritableSignal } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';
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

/** What people have written or ticked and not sent. It waits in the browser, and only its writer gets it back. */
@Injectable({ providedIn: 'root' })
export class LeftWords {
  private readonly person = inject(Device).person;
  private readonly session = inject(AppSessionObject);
  private readonly translate = inject(TranslateService);
  private readonly kept = new StoredList<Left>('leftWords');

  find<Words>(place: string): Words | undefined {
    return this.own().find((one) => one.place === place)?.words as Words | undefined;
  }

  /** Undefined words are none: they were sent, or given up. */
  keep(owner: string, place: string, words: unknown): void {
    const rows = this.kept.read();
    const others = rows.filter((one) => one.owner !== owner || one.place !== place);
    if (words === undefined && others.length === rows.length) return;
    const left = words === undefined ? [] : [{ owner, place, words }];
    this.kept.write([...others, ...left].slice(-keptAtMost));
  }

  /** Asks whoever signs out by hand, which takes along what they haven't sent. */
  async mayGo(): Promise<boolean> {
    if (this.own().length === 0) return true;
    return this.person.confirm(this.translate.instant(_('SIGN_OUT_UNSENT')) as string);
  }

  /** The learner has signed out by hand. */
  forgetOwn(): void {
    const own = this.own();
    if (own.length > 0)
      this.kept.write(this.kept.read().filter(({ owner }) => owner !== own[0]!.owner));
  }

  private own(): Left[] {
    return this.kept.read().filter(({ owner }) => owner === this.session.owner);
  }
}

/** What somebody writes in one place. */
export interface Writing<Words> {
  /** What waits there for them. */
  found(): Words | undefined;
  /** It was sent, or given up. */
  forget(): void;
  /** Sending has failed. Whoever had gone on is told where their words are; false for whoever is still there. */
  sentInVain(failure: unknown): boolean;
}

/**
 * Keeps what somebody writes or ticks in a place as they do it, so that it waits for them whatever ends the page.
 * `unsent` gives it, undefined for nothing. Call it while the component is built.
 */
export function keepsWords<Words>(
  place: () => string,
  unsent: () => Words | undefined,
): Writing<Words> {
  const words = inject(LeftWords);
  const modal = inject(ModalService);
  const session = inject(AppSessionObject);
  const isLeft = pageLeft();
  const { owner } = session;
  let last: string | undefined;
  const keep = () => {
    const left = unsent();
    const text = JSON.stringify(left);
    // In another tab somebody may have signed out, and taken it along.
    if (text === last || session.owner !== owner) return;
    last = text;
    words.keep(owner, place(), left);
  };
  // By the time they have come up to the window, the component knows.
  const changes = ['input', 'change', 'click'];
  for (const one of changes) addEventListener(one, keep);
  inject(DestroyRef).onDestroy(() => {
    for (const one of changes) removeEventListener(one, keep);
  });
  return {
    found: () => {
      const found = words.find<Words>(place());
      last = JSON.stringify(found);
      return found;
    },
    forget: () => words.keep(owner, place(), undefined),
    sentInVain: (failure) => {
      // Who has signed out meanwhile can't be told, and it may have arrived.
      if (isLeft() && !(failure instanceof LateAnswer)) modal.error(_('SENT_IN_VAIN'));
      return isLeft();
    },
  };
}

/** The same for the fields of a form, which it fills again at once. */
export function keepsFields(
  place: string,
  fields: Record<string, WritableSignal<string>>,
): Writing<Record<string, string>> {
  const all = Object.entries(fields);
  const writing = keepsWords(
    () => place,
    () =>
      all.some(([, field]) => field().trim())
        ? Object.fromEntries(all.map(([name, field]) => [name, field()]))
        : undefined,
  );
  const left = writing.found();
  for (const [name, field] of all) if (left?.[name]) field.set(left[name]);
  return writing;
}
