/*
 * Plays downloaded steps inside the learning path page and reports their completion. A step put
 * into the shared download signal starts the offline player; when its content is completed, the
 * result is saved and then announced, and the path is read again when the player ends or asks for
 * it. The template also shows results that have not been sent yet.
 */
import { Component, effect, inject, untracked, viewChild } from '@angular/core';
import { StepNews } from '@/core/learning/paths/step-news';
import { activityLog } from '@/logging/activity-log';
import { OfflineLaunch } from '@/offline/run/offline-launch';
import { OfflineRunComponent } from '@/offline/run/offline-run.component';
import { onceSent } from '@/offline/sync/once-sent';
import { OfflineModule } from '@/pages/shared/offline/offline.module';
import { SharedKeys } from '@/wire/storage-keys';
import type { StepDetails } from '../../rules/path-records';
import { pathOfStep } from '../launch/step-content';
import { StepProgress } from '../launch/step-progress';
import { MasterState } from '../master-state';
import { PathLoading } from '../path-loading';
import { PATH_PLAYER } from '../path-player';

/** What the player of a learning path has on a phone alone: it plays downloaded steps, and says what waits. */
@Component({
  selector: 'app-path-on-phone',
  imports: [OfflineModule],
  template: `
    <app-unsent-results [rows]="state.masterLPDetails()" />
    <app-offline-run (ended)="loading.readAll()" />
  `,
  styles: `
    :host {
      display: contents;
    }
    /* It covers the page when it plays, and has no place in it otherwise. */
    app-offline-run {
      position: absolute;
    }
  `,
})
export class PathOnPhoneComponent {
  protected readonly loading = inject(PathLoading);
  protected readonly state = inject(MasterState);
  private readonly host = inject(PATH_PLAYER).host;
  private readonly log = activityLog({ type: 'ELEARN', section: 'LAUNCHOFFLINESCORM' });
  private readonly news = inject(StepNews);
  private readonly offline = inject(OfflineLaunch);
  /**
   * A required view query throws when read before the view exists, so it is read only at launch.
   */
  private readonly player = viewChild.required(OfflineRunComponent);
  private readonly progress = inject(StepProgress);

  constructor() {
    effect(() => {
      const step = this.state.download();
      if (!step) return;
      // Emptying the signal makes it a one-time request: the effect runs again and stops at the
      // check above, and the same step can be launched a second time.
      this.state.download.set(null);
      // The launch reads signals before its first await, such as the percentage in begin().
      // Tracked, they would become dependencies of this effect.
      untracked(() => void this.OfflinelaunchCourse(step));
    });
    onceSent(() => this.loading.readAll());
  }

  private async OfflinelaunchCourse(step: StepDetails): Promise<void> {
    const { ModuleID, Ref_LearningPath_ID: learningPathId = this.state.mainLPId } = step;
    this.log({
      action: 'LAUNCHOFFLINESCORMCLICKED',
      message: 'USERCLICKEDONOFFLINELAUNCHSCORM',
      object: step.ModuleName,
    });
    localStorage.setItem(SharedKeys.learningPathId, pathOfStep(step));
    // Tells the server 0 percent if the path has not been begun, and does nothing otherwise.
    this.loading.begin();
    await this.offline.OfflinelaunchStep(
      this.host,
      { ModuleID, learningPathId },
      {
        player: this.player(),
        // The promise is handed back, so a result that was not taken reaches the caller as a
        // rejection.
        setCompletion: () => this.complete(step),
        reload: () => void this.loading.readAll(),
      },
    );
  }

  private async complete(step: StepDetails): Promise<void> {
    // The content may open in another app, and this page be closed before it has counted the path.
    const done = { kind: 'ELEARNING', id: step.ModuleID } as const;
    // This has to stand before the first await, since nothing after one is certain to run if the
    // page closes.
    this.news.keep(done);
    // The lesson location that comes back here is saved again unchanged, together with the new
    // status.
    const { LessonLocation } = await this.progress.begin(step);
    const isTaken = await this.progress.save(step, 'Completed', LessonLocation);
    // Throwing skips the announcement below, so a completion is told only after the server has
    // taken it.
    if (!isTaken) throw new Error('The server did not take the result.');
    void this.news.tell(done);
  }
}
