import { inject, Injectable, signal } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { ApiService, AppSessionObject, CommonService } from '@/appservices';
import { Events } from '@/core/events';
import type { Id } from '@/core/learning/courses/course-record';
import { Outbox } from '@/core/learning/outbox';
import { answerOf } from '@/core/server/answer-of';
import { inTime } from '../in-time';
import { QrCodeScannerService } from '../qr-attendance';
import { LocalStore } from '../store/local-store';
import { isOf, isTrackingOf, isUnsent, type Owner, ownerNow } from '../store/owner';
import type { GameDataRow } from '../store/records';
import { Turns } from '@/core/files/turns';
import { reportRuns, sendCourses } from './courses';
import { renewGame, sendGames, sendPoints, sendTimes } from './further';
import { isStatusOf, sendPathStatuses, sendSteps } from './paths';
import { postRuns, type Runs, sendScorm } from './scorm';
import type { Outcome, Trip } from './trip';

const steps = {
  /** Runs of interactive courses. */
  scorm: sendScorm,
  /** Films and files. */
  courses: sendCourses,
  /** Learning paths of courses that have run. */
  pathReport: reportRuns,
  /** Films and files in learning paths. */
  steps: sendSteps,
  /** Learning paths as the learner has left them: one that has ended takes what the server knows of its steps. */
  pathStatuses: sendPathStatuses,
  times: sendTimes,
  games: sendGames,
  points: sendPoints,
} satisfies Record<string, (trip: Trip) => Promise<Outcome>>;

export type Step = keyof typeof steps;
const allSteps = Object.keys(steps) as Step[];

/**
 * Brings to the server what learners did on this phone without a network. Whatever fails stays on the phone
 * and goes with the next round.
 */
@Injectable({ providedIn: 'root' })
export class Sender {
  private readonly api = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly events = inject(Events);
  private readonly outbox = inject(Outbox);
  private readonly scans = inject(QrCodeScannerService);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly turns = new Turns();
  /** How much of what was sent has reached the server. */
  private arrived = 0;
  private isWatching = false;
  private readonly waiting = new Map<string, Promise<Record<Step, Outcome>>>();
  /** Grows with each round that has ended: less may wait by then. */
  readonly rounds = signal(0);

  /** From now on all that waits goes out with whatever else the browser keeps, first after each start or sign-in. */
  watch(): void {
    if (this.isWatching) return;
    this.isWatching = true;
    this.outbox.join({ deliver: () => this.send(), waiting: () => this.unsent().catch(() => []) });
    this.events.subscribe('signIn', () => void this.outbox.send());
  }

  /**
   * Sends all that waits, or the steps that are named. Never rejects. Rounds run one after the other; who
   * asks while the same round has still to begin gets its outcome.
   */
  send(only: readonly Step[] = allSteps, isFrame = false): Promise<Record<Step, Outcome>> {
    const key = `${only.join()} ${isFrame}`;
    const round =
      this.waiting.get(key) ??
      this.turns.take(() => {
        this.waiting.delete(key);
        return this.run(only, isFrame);
      });
    this.waiting.set(key, round);
    return round;
  }

  /**
   * The same for a page that then asks how the learner stands. A server that takes its time with results holds up
   * no page: they go on in the background.
   */
  async sendSoon(only: readonly Step[]): Promise<void> {
    if (this.common.isOnLine()) await inTime(this.send(only), 2000).catch(() => undefined);
  }

  /**
   * Asks the server for something that the phone then keeps. An answer during which a result has arrived knows
   * less than the phone, and would undo it: the server is asked again. Rejects when the owner has signed out
   * meanwhile: the answer would be another's. Who has waited for something before names the owner from before
   * that.
   */
  async fetch<T, Kept>(
    ask: () => Observable<T> | Promise<T>,
    keep: (answer: T) => Promise<Kept>,
    { userId, domainId }: Owner = this.session,
  ): Promise<Kept> {
    const check = () => {
      const { session } = this;
      const isStill = session.userId === userId && session.domainId === domainId;
      if (!isStill || !session.isSignedIn()) throw new Error('The learner has signed out.');
    };
    for (let tries = 1; ; tries++) {
      check();
      const before = this.arrived;
      const answer = await this.ask(defer(ask));
      check();
      if (before === this.arrived || tries === 5) return keep(answer);
    }
  }

  /** Sends runs that the phone has no room for. False when the server didn't take them. */
  deliver(runs: Runs): Promise<boolean> {
    const trip = this.trip(false);
    return this.turns.take(async () => {
      try {
        await postRuns(trip, runs);
        return true;
      } catch (error) {
        console.warn(error);
        return false;
      }
    });
  }

  /** Takes over where the server says that a game stands. */
  async renewGame(courseId: Id): Promise<GameDataRow[]> {
    if (!this.session.isSignedIn()) throw new Error('The learner has signed out.');
    const trip = this.trip(false);
    return this.turns.take(() => renewGame(trip, courseId));
  }

  /** Which courses, steps and the like of the learner the server lacks. */
  async unsent(): Promise<string[]> {
    const { session, store } = this;
    const isOwn = isOf(session);
    const [tracking, { courses }, paths, statuses] = await Promise.all([
      store.read('scormTable.json'),
      store.read('courseList.json'),
      store.read('LPWithCourseDetails.json'),
      store.read('OffileStoreLearningpathIDStatus.json'),
    ]);
    const ids = [
      ...tracking
        .filter(isTrackingOf(session))
        .filter(isUnsent)
        .map(({ courseID }) => courseID),
      ...courses
        .filter(isOwn)
        .filter(isUnsent)
        .map(({ id }) => id),
      ...paths
        .filter(isOwn)
        .flatMap(({ StepDetails }) => StepDetails.filter(isUnsent).map(({ ModuleID }) => ModuleID)),
      ...statuses.filter(isStatusOf(session)).map((row) => `path ${row.LearningPathID}`),
    ];
    return [...new Set(ids.map(String))];
  }

  private async run(only: readonly Step[], isFrame: boolean): Promise<Record<Step, Outcome>> {
    const outcome = Object.fromEntries(allSteps.map((step) => [step, 'none']));
    if (this.common.isMobile() && this.session.isSignedIn()) {
      const trip = this.trip(isFrame);
      const scans = only === allSteps && this.scans.sysncqrcodedatawithserver();
      for (const step of only) {
        outcome[step] = await steps[step](trip).catch((error: unknown) => {
          console.warn(error);
          return 'failed';
        });
      }
      await scans;
      this.rounds.update((count) => count + 1);
    }
    return outcome as Record<Step, Outcome>;
  }

  private trip(isFrame: boolean): Trip {
    const signer = this.api.signer();
    return {
      owner: ownerNow(this.session),
      store: this.store,
      isFrame,
      post: async (path, body) => {
        const answer = await this.ask(this.api.postAs(signer, path, body));
        this.arrived++;
        return answer;
      },
      get: (path) => this.ask(this.api.getAs(signer, path)),
    };
  }

  private async ask<T>(call: Observable<T>): Promise<T> {
    if (!this.common.isOnLine()) throw new Error('There is no network.');
    return answerOf(call, 60_000);
  }
}
