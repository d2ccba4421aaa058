/*
 * Shows the tour card while the walkthrough status for this user, organisation and platform says
 * 'start'. The constructor begins the request; its answer sets one signal, which the template
 * reads. The button clears that signal and saves the tour as done. Errors on both paths end in the
 * error log, so a failed request leaves the page without the card but otherwise undisturbed.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, CommonService, enAppSession, GlobalErrorHandler } from '@/appservices';
import { WalkthroughService } from '@/core/learning/walkthrough-service';
import { tourState } from '@/core/learning/walkthrough-service';

/**
 * Used for asking, for reading the answer and for saving; the three must agree, or a saved status
 * would not be found again.
 */
const stage = 'ElernHomeTutorialUser';

/** Tells learners who come for the first time how to find a course, until they have read it. */
@Component({
  selector: 'app-topic-tour',
  imports: [TranslatePipe],
  template: `
    @if (elernHomeWalkthrough()) {
      <section class="card">
        <h2>{{ 'TOUR_TITLE' | translate }}</h2>
        <ol>
          <li>{{ 'TOUR_TOPIC' | translate }}</li>
          <li>{{ 'TOUR_FILTER' | translate }}</li>
          <li>{{ 'TOUR_CONTINUE' | translate }}</li>
        </ol>
        <button type="button" class="btn" (click)="updateUserWalkthrough()">
          {{ 'TOUR_DONE' | translate }}
        </button>
      </section>
    }
  `,
  styles: `
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 4px var(--gap);
      align-items: center;
      padding: 20px var(--gap-l);
      border-color: transparent;
      background: var(--brand-soft);
    }
    ol {
      margin: 0;
      padding-inline-start: 1.3em;
    }
    button {
      grid-area: 1 / 2 / 3;
    }
    @media (max-width: 639px) {
      section {
        grid-template-columns: minmax(0, 1fr);
      }
      button {
        grid-area: auto;
        margin-block-start: 8px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopicTourComponent {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly session = inject(AppSessionObject);
  private readonly service = inject(WalkthroughService);
  /**
   * Fixed when the component is made. It is part of both the look-up and the save.
   */
  private readonly platform = inject(CommonService).isMobile() ? 'MOB' : 'WEB';
  /**
   * Starts as false, so the card does not flash up before the answer is there.
   */
  protected readonly elernHomeWalkthrough = signal(false);

  /**
   * A constructor cannot await, so the promise gets its own catch; without it a failure would be
   * an unhandled rejection.
   */
  constructor() {
    this.walkthrough().catch((error: unknown) => this.log(error, 'walkthrough'));
  }

  /**
   * Hides the card before saving, so the learner does not wait for the network. If saving fails,
   * the card stays hidden here and the error is logged.
   */
  protected async updateUserWalkthrough(): Promise<void> {
    this.elernHomeWalkthrough.set(false);
    await this.save(true).catch((error: unknown) => this.log(error, 'updateUserWalkthrough'));
  }

  private async walkthrough(): Promise<void> {
    const [domainId, userId] = await this.ids();
    // An answer of null or undefined counts as an empty list.
    const look = async () =>
      tourState(
        (await firstValueFrom(this.service.walkthroughStatus(domainId, userId, stage))) ?? [],
        stage,
        this.platform,
      );
    let state = await look();
    // Saves the tour as not done and asks once more. If the state is then still something other
    // than 'start', the card stays hidden; there is no third try.
    if (state === 'unknown') {
      await this.save(false);
      state = await look();
    }
    this.elernHomeWalkthrough.set(state === 'start');
  }

  /**
   * Mind the order: the user comes first here, but the organisation comes first in
   * walkthroughStatus. Both are strings, so the types do not reveal a swap.
   */
  private async save(isDone: boolean): Promise<void> {
    const [domainId, userId] = await this.ids();
    await firstValueFrom(
      this.service.updateWalkthroughStatus(userId, domainId, stage, isDone, this.platform),
    );
  }

  private async ids(): Promise<[domain: string, user: string]> {
    const { domainID, id } = enAppSession;
    return [String(await this.session.get(domainID)), String(await this.session.get(id))];
  }

  private log(error: unknown, method: string): void {
    this.errors.logError(error, 'Elearn', 'elearntopic', method);
  }
}
