/*
 * Launches steps through the shared StepLaunch, but with an address chosen here and shorter launch
 * data. After a launch, or when a quiz closes, PathStatus tells the server; offline a launch is
 * not reported.
 */
import { inject, Injectable } from '@angular/core';
import { plannedTime } from '@/core/learning/launch/launch-rules';
import { courseType, isInteractive } from '@/wire/launch-data';
import { StepLaunch, whenReady } from '../master/launch/step-launch';
import type { ResumePoint } from '../master/launch/step-progress';
import type { StepDetails } from '../rules/path-records';
import { PathStatus } from './path-status';

/** Opens steps as the other player does, and reports them in the older way. */
@Injectable()
export class OlderLaunch extends StepLaunch {
  private readonly status = inject(PathStatus);

  override launch(step: StepDetails, ready = Promise.resolve(step)): void {
    // Only the copy carries the other address. The promise still gives the step as the caller
    // passed it, and the report below reads Step and ModuleID from there.
    super.launch({ ...step, ModuleLaunchUrl: this.addressOf(step) }, ready);
    if (!this._base._commonService.isOnLine()) return;
    whenReady(
      ready,
      ({ Step, ModuleID }) => void this.status.updateStatus('LastAccessedDate', Step, ModuleID),
    );
  }

  override async quizClosed(): Promise<void> {
    const step = this.state.quiz();
    // The quiz is cleared before anything is awaited, so a second call finds null and returns
    // without a second report.
    this.state.quiz.set(null);
    if (!step) return;
    // This report carries the id of the whole path, not of the quiz step. It is awaited so that
    // the list is read after it.
    await this.status.updateStatus('Percentage', 'ASSESSMENT', this.state.mainLPId);
    await this.loading.readListOf(step);
  }

  /**
   * The resume point goes unused: this player's launch data has no field for it.
   */
  protected override launchPage(step: StepDetails, _point: ResumePoint, url: string): string {
    return this.window.launchPage(
      {
        course_id: step.ModuleID,
        url,
        coursetype: courseType(step.ModuleType),
        SessionTimeSendByCourse: plannedTime(step.ModuleDuration),
      },
      'course page',
    );
  }

  /** Films and files lie where they are downloaded from; that address has no scheme. */
  private addressOf({ ModuleType, ModuleDownloadUrl, ModuleLaunchUrl }: StepDetails) {
    const type = courseType(ModuleType);
    if (isInteractive(type) || type === 'DIRECTLINKEDCOURSE' || !ModuleDownloadUrl) {
      return ModuleLaunchUrl;
    }
    // An address that starts with http or two slashes stays as it is; anything else gets
    // domainProtoCol in front.
    const isWhole = /^(http|\/\/)/i.test(ModuleDownloadUrl);
    return isWhole
      ? ModuleDownloadUrl
      : this._base._commonService.domainProtoCol + ModuleDownloadUrl;
  }
}
