import { effect, inject, Injectable, type OnDestroy } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { endsSession } from '@/core/navigation/leave-guard';
import { Device } from '@/device/device';
import { holdName } from '@/wire/page-locks';
import { share, SharedKeys } from '@/wire/storage-keys';
import { QuizClock } from './quiz-clock';
import { QuizRun } from './quiz-run';
import { QuizSaver } from './quiz-saver';
import { QuizSubmission } from './quiz-submission';

/**
 * Keeps the learner in a running quiz: asks before a reload, holds a phone's back button, and lets
 * them answer in one tab at a time.
 */
@Injectable()
export class QuizWindow implements OnDestroy {
  private readonly clock = inject(QuizClock);
  private readonly run = inject(QuizRun);
  private readonly saver = inject(QuizSaver);
  private readonly submission = inject(QuizSubmission);
  private readonly freeBackButton = inject(Device).person.onBackButton(9999, () => this.goBack());
  /** Nobody stays signed in because of a question. */
  private isSigningOut = false;

  constructor() {
    addEventListener('beforeunload', this.ask);
    // Not every browser has it; the others ask once too often.
    globalThis.navigation?.addEventListener('navigate', this.noticeSignOut);
    addEventListener('storage', this.giveWay);
    effect((onCleanup) => {
      if (this.run.stage() !== 'quiz') return;
      share('runningQuiz', `${this.run.name()} ${Date.now()}`);
      if (!this.run.canResume()) onCleanup(holdName(this.run.lock));
    });
  }

  ngOnDestroy(): void {
    removeEventListener('beforeunload', this.ask);
    removeEventListener('storage', this.giveWay);
    globalThis.navigation?.removeEventListener('navigate', this.noticeSignOut);
    this.freeBackButton();
  }

  private readonly ask = (event: Event): void => {
    const isAtStake = ['quiz', 'submitting'].includes(this.run.stage());
    if (isAtStake && !this.isSigningOut && this.run.isOwnerSignedIn) event.preventDefault();
  };

  private readonly noticeSignOut = ({ destination }: NavigateEvent): void => {
    this.isSigningOut = endsSession(new URL(destination.url).pathname);
  };

  /** The quiz goes on where it was opened last: two tabs would overwrite each other's answers. */
  private readonly giveWay = ({ key, newValue }: StorageEvent): void => {
    const { run } = this;
    if (key !== SharedKeys.runningQuiz || run.stage() !== 'quiz') return;
    if (!newValue?.startsWith(`${run.name()} `)) return;
    // Answers that nobody saved on the way would be lost.
    if (!run.canResume()) this.saver.saveLast();
    this.clock.stop();
    run.goTo('refused', _('QUIZ_ELSEWHERE'));
  };

  /** A phone's back button closes the player where that costs nothing. */
  private goBack(): void {
    if (!['quiz', 'submitting', 'unsent'].includes(this.run.stage())) {
      void this.submission.submitOnClose();
    }
  }
}
