import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { readRefusal } from '@/wire/answers';
import { heldNames, inTurn } from '@/wire/page-locks';
import { md5Hex } from '@/wire/signing';
import { ApiService, type Signer } from '../server/api-service';
import { answerOf } from '../server/answer-of';
import { LateAnswer } from '../server/late-answer';
import { assessModule } from '../server/tables/api-constant';
import { AppSessionObject, enAppSession, ownerOf } from '../session/app-session';
import { StoredList } from '../session/stored-list';
import { StepNews } from './paths/step-news';

/** An assessment that a learner has handed in, as the server wants it. */
export interface HandedIn {
  assessmentId: number;
  assignmentId?: number | string;
}

interface Waiting {
  domainID: string;
  userCode: string;
  attempt: HandedIn;
  /** The run that this comes from still goes on while a page holds this name. */
  run?: string;
}

const isSame = (one: unknown, other: unknown): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

/**
 * Brings assessments that were handed in to the server. Each stays in the browser until the server
 * has it, and goes again at its learner's next visit. The server counts the same one only once.
 */
@Injectable({ providedIn: 'root' })
export class PendingAttempts {
  private readonly api = inject(ApiService);
  private readonly list = new StoredList<Waiting>('pendingAttempts');
  private readonly session = inject(AppSessionObject);
  private readonly news = inject(StepNews);
  private readonly kept = new WeakMap<HandedIn, Waiting>();
  private running?: Promise<void>;
  /** What the server didn't want goes once more with the next visit, not with every page. */
  private readonly refused = new Set<string>();

  keep(attempt: HandedIn): void {
    const own = this.ownedBy(attempt);
    this.kept.set(attempt, own);
    if (!this.isWaiting(own)) this.list.write([...this.list.read(), own]);
  }

  /**
   * How a running test stands that can't go on later: when its page is gone before it was handed in, it
   * goes as it is.
   */
  keepRunning(attempt: HandedIn, run: string): void {
    this.list.write([...this.withoutRun(run), { ...this.ownedBy(attempt), run }]);
  }

  /** The learner has handed in the same attempt elsewhere. */
  forget(attempt: HandedIn): void {
    this.remove(this.kept.get(attempt) ?? this.ownedBy(attempt));
  }

  /** The run has come to an end of its own. */
  endRun(run: string): void {
    this.list.write(this.withoutRun(run));
  }

  /** The server still lacks it. */
  has(attempt: HandedIn): boolean {
    return this.own().some((one) => isSame(one.attempt, attempt));
  }

  /** Fails when the server doesn't take it, and the attempt then waits, or when its learner has left. */
  async handIn(attempt: HandedIn): Promise<void> {
    const own = this.kept.get(attempt) ?? this.ownedBy(attempt);
    if (this.isOwn(own)) {
      this.keep(attempt);
      await this.send(own, this.api.signer());
    }
    if (!this.isOwn(own)) throw new LateAnswer();
  }

  /** Sends what waits of the learner, each once, the oldest first. Never fails. */
  deliver(): Promise<void> {
    return (this.running ??= this.sendAll().finally(() => (this.running = undefined)));
  }

  async waiting(): Promise<string[]> {
    return (await this.due()).map((one) => JSON.stringify(one));
  }

  /** The server has said that it doesn't take the attempt. It stays all the same, but stops nothing. */
  isRefused(attempt: HandedIn): boolean {
    return this.refused.has(JSON.stringify(this.ownedBy(attempt)));
  }

  /** What the learner has handed in of that assessment, under any assignment, and nobody has taken yet. */
  unsent(assessmentId: number | string): HandedIn | undefined {
    const own = this.own().filter(({ attempt }) => attempt.assessmentId === Number(assessmentId));
    return own.find(({ run }) => !run)?.attempt;
  }

  /** The learner's attempt at that assessment that the server still lacks, whatever has led there. */
  waitingFor(assessmentId: number | string): HandedIn | undefined {
    return this.own().find(({ attempt }) => attempt.assessmentId === Number(assessmentId))?.attempt;
  }

  /** What has ended, and the server hasn't refused. */
  private async due(): Promise<Waiting[]> {
    const running = await heldNames();
    return this.own().filter(
      ({ run, attempt }) => (!run || !running.has(run)) && !this.isRefused(attempt),
    );
  }

  private async sendAll(): Promise<void> {
    const due = await this.due();
    const signer = this.api.signer();
    for (const one of due) {
      await this.send(one, signer).catch(() => undefined);
      // What is left waits for its owner, and the next learner may have something, too.
      if (!this.isOwn(one)) return this.sendAll();
    }
  }

  private async send(one: Waiting, signer: Signer): Promise<void> {
    // A full store keeps nothing.
    const isKept = this.isWaiting(one);
    await inTurn(`handed in ${md5Hex(JSON.stringify(one))}`, async () => {
      // Another page may have brought it meanwhile.
      if (!isKept || this.isWaiting(one)) await this.post(one, signer);
    });
  }

  private async post(one: Waiting, signer: Signer): Promise<void> {
    const { assignmentId } = one.attempt;
    const path = Number(assignmentId) > 0 ? assessModule.V2status : assessModule.status;
    const call = this.api.postAs(signer, path, one.attempt);
    const answer = await answerOf(call).catch((error: unknown) => {
      // The server can't read it, and never will: it must not keep its learner from a new attempt.
      if (error instanceof HttpErrorResponse && error.status === 400) return false;
      throw error;
    });
    if (readRefusal(answer)) {
      const { domainID, userCode, attempt } = one;
      this.refused.add(JSON.stringify({ domainID, userCode, attempt }));
      throw new Error('The server has not taken the attempt.');
    }
    this.remove(one);
  }

  private isWaiting(one: Waiting): boolean {
    return this.list.read().some((other) => isSame(one, other));
  }

  private remove(one: Waiting): void {
    this.list.write(this.list.read().filter((other) => !isSame(one, other)));
    const { domainID, userCode, attempt } = one;
    // The learner may have left meanwhile.
    const owner = ownerOf(domainID, userCode);
    void this.news.tell({ kind: 'ASSESSMENT', id: attempt.assessmentId }, owner);
  }

  private ownedBy(attempt: HandedIn): Waiting {
    const userCode = this.session.text(enAppSession.UserCode);
    return { domainID: this.session.domainId, userCode, attempt };
  }

  /** Somebody else's wait for their owner. */
  private own(): Waiting[] {
    return this.list.read().filter((one) => this.isOwn(one));
  }

  private isOwn({ domainID, userCode, attempt }: Waiting): boolean {
    return isSame({ domainID, userCode, attempt }, this.ownedBy(attempt));
  }

  private withoutRun(run: string): Waiting[] {
    return this.list.read().filter((one) => one.run !== run);
  }
}
