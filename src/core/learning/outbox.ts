import { inject, Injectable } from '@angular/core';
import { Device } from '@/device/device';
import { isVisiting } from '@/wire/open-visits';
import { Turns } from '../files/turns';
import { AppSessionObject, enAppSession } from '../session/app-session';
import { Arrivals } from './arrivals';
import { StepNews } from './paths/step-news';
import { PendingAttempts } from './pending-attempts';
import { PendingResults } from './pending-results';

/** The first rest after a round that has left something, and the longest one. */
const [shortest, longest] = [250, 5 * 60_000];

/** Keeps what learners have done until the server has it. */
export interface Keeper {
  /** Sends once what waits of the learner. Never fails. */
  deliver(): Promise<unknown>;
  /** What of the learner's another try may bring to the server, each thing by a text of its own. */
  waiting(): Promise<string[]> | string[];
}

/**
 * Sends what waits in this browser: when somebody asks for it, when the network is back, and by itself at growing
 * distances as long as something is left.
 */
@Injectable({ providedIn: 'root' })
export class Outbox {
  private readonly arrivals = inject(Arrivals);
  private readonly keepers: Keeper[] = [inject(PendingAttempts), inject(PendingResults)];
  private readonly news = inject(StepNews);
  private readonly session = inject(AppSessionObject);
  private readonly turns = new Turns();
  private next?: Promise<void>;
  private again?: ReturnType<typeof setTimeout>;
  private rest = shortest;
  private left: string[] = [];

  constructor() {
    inject(Device).network.regained.subscribe(() => {
      this.rest = shortest;
      void this.send();
    });
  }

  /** For what waits on some devices alone. */
  join(keeper: Keeper): void {
    this.keepers.push(keeper);
  }

  /** Settles once all that waits has had a try that begins now or later. Never fails. */
  send(): Promise<void> {
    return (this.next ??= this.turns.take(() => {
      this.next = undefined;
      return this.round();
    }));
  }

  private async round(): Promise<void> {
    clearTimeout(this.again);
    const earlier = this.left;
    // Another page may have sent what was left.
    const before = [...earlier, ...(await this.waiting())];
    await Promise.all(this.keepers.map((keeper) => keeper.deliver()));
    const left = (this.left = await this.waiting());
    if (before.some((one) => !left.includes(one))) this.arrivals.next();
    void this.tellPaths();
    if (left.length === 0) return;
    const isNew = left.some((one) => !earlier.includes(one));
    this.rest = isNew ? shortest : Math.min(2 * this.rest, longest);
    this.again = setTimeout(() => void this.send(), this.rest);
  }

  /** A course that is still open may bring more, and no page of the app may follow its window any more. */
  private async tellPaths(): Promise<void> {
    if (!(await isVisiting(this.session.text(enAppSession.UserCode)))) await this.news.deliver();
  }

  /** What the server lacks of the learner, each thing by a text of its own. */
  async waiting(): Promise<string[]> {
    return (await Promise.all(this.keepers.map((keeper) => keeper.waiting()))).flat();
  }
}
