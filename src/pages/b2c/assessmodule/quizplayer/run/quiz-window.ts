import { inject, Injectable, type OnDestroy } from '@angular/core';
import { Device } from '@/device/device';
import { QuizRun } from './quiz-run';
import { QuizSubmission } from './quiz-submission';

/** Marks the history entry that catches the browser's back button. */
const trap = { quiz: true };
const isTrapped = (): boolean => !!(history.state as typeof trap | null)?.quiz;

/** Keeps the learner in a running quiz: asks before a reload, and holds the back button. */
@Injectable()
export class QuizWindow implements OnDestroy {
  private readonly run = inject(QuizRun);
  private readonly submission = inject(QuizSubmission);
  private readonly freeBackButton = inject(Device).person.onBackButton(9999, () => this.goBack());
  /** Nobody stays signed in because of a question. */
  private isSigningOut = false;

  constructor() {
    addEventListener('beforeunload', this.ask);
    addEventListener('popstate', this.stay);
    // Not every browser has it; the others ask once too often.
    globalThis.navigation?.addEventListener('navigate', this.noticeSignOut);
    history.pushState(trap, '');
  }

  ngOnDestroy(): void {
    removeEventListener('beforeunload', this.ask);
    removeEventListener('popstate', this.stay);
    globalThis.navigation?.removeEventListener('navigate', this.noticeSignOut);
    this.freeBackButton();
    if (isTrapped()) history.back();
  }

  private readonly ask = (event: Event): void => {
    const isAtStake = ['quiz', 'submitting'].includes(this.run.stage());
    if (isAtStake && !this.isSigningOut) event.preventDefault();
  };

  private readonly noticeSignOut = ({ destination }: NavigateEvent): void => {
    this.isSigningOut = /\/(?:logout|login|proxy)\b/.test(destination.url);
  };

  private readonly stay = (): void => {
    if (isTrapped()) return;
    history.pushState(trap, '');
    this.goBack();
  };

  /** Closes the player where that costs nothing. */
  private goBack(): void {
    if (!['quiz', 'submitting', 'unsent'].includes(this.run.stage())) {
      void this.submission.submitOnClose();
    }
  }
}
