/*
 * Puts the download control, the unsent results and the offline player of one course on the page
 * and ties them to the page's services. The `course` input feeds the computed values, which decide
 * what the download control gets. Play runs from that control through OfflinelaunchCourse() to
 * OfflineLaunch, which receives the player and the callbacks for completion and reload. When the
 * player ends, reload() raises the pop-up flag and has the loader fetch the details again.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { isFutureDate } from '@/core/learning/courses/course-rules';
import { activityLog } from '@/logging/activity-log';
import { courseDownload } from '@/offline/downloads/download';
import { OfflineLaunch } from '@/offline/run/offline-launch';
import { OfflineRunComponent } from '@/offline/run/offline-run.component';
import { onceSent } from '@/offline/sync/once-sent';
import { OfflineModule } from '@/pages/shared/offline/offline.module';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.exports';
import { isOnPhone, isStored } from '../../lists/on-phone';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { Enrolment } from '../enrolment';
import { CourseLaunch } from '../launch/course-launch';

/** What the course page adds on a phone: the course's download, and its play without a network. */
@Component({
  selector: 'app-course-on-phone',
  imports: [OfflineModule],
  template: `
    @if (download(); as download) {
      <app-take-along
        [download]="download"
        [isHere]="isHere()"
        [isOlder]="isOlder()"
        [before]="downloadCourse"
        (ended)="loader.getCourseDetails()"
        (play)="OfflinelaunchCourse()"
      />
    }
    <app-unsent-results [rows]="course()" />
    <app-offline-run (ended)="reload()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
    /* It covers the screen or takes no room. */
    app-offline-run {
      position: absolute;
    }
  `,
})
export class CourseOnPhoneComponent {
  readonly course = input.required<CourseRecord>();

  protected readonly loader = inject(CourseLoader);
  private readonly enrolment = inject(Enrolment);
  private readonly launch = inject(CourseLaunch);
  private readonly log = activityLog({ type: 'ELEARN' });
  private readonly offline = inject(OfflineLaunch);
  private readonly state = inject(CourseDetailsState);
  private readonly steps = inject(PathSteps);

  private readonly player = viewChild.required(OfflineRunComponent);
  /** Nothing for a course that is not in the learner's own list. */
  protected readonly download = computed(() => {
    const course = this.course();
    // Null takes only the download control off the page; the unsent results and the player are
    // rendered either way.
    return isStored(course) ? courseDownload(course) : null;
  });
  protected readonly isHere = computed(() => isOnPhone(this.course()));
  protected readonly isOlder = computed(() => {
    const course = this.course();
    // Only the string '1' counts as up to date, so a stored course without the field is older too.
    // A course that isn't stored is never older.
    return isStored(course) && course.IsDownloaded !== '1';
  });

  constructor() {
    // This goes to the loader directly and not through reload(), so the pop-up flag stays as it
    // is.
    onceSent(() => this.loader.getCourseDetails());
  }

  /** A course that a learning path has led to wants the learner in that path first. */
  protected readonly downloadCourse = async (): Promise<boolean> => {
    // The template hands this function over as a value, and the arrow form keeps `this` bound to
    // the component. On false nothing is logged.
    if (!(await this.enrolment.enterPath())) return false;
    this.log({
      section: 'DOWNLOADCOURSEFOROFFLINE',
      action: 'DOWNLOADOFFLINECOURSECLICKED',
      message: 'USERCLICKEDONDOWNLOADOFFLINECOURSE',
      object: this.course().name,
    });
    return true;
  };

  protected async OfflinelaunchCourse(): Promise<void> {
    const course = this.course();
    // A course with a future date ends here: no report, no log entry and no player.
    if (isFutureDate(course)) return this.launch.futurelaunchCourse(course);
    // Reported before the launch is awaited, so a launch that fails afterwards has still been
    // reported.
    this.steps.report('LastAccessedDate', 'launchCourse');
    this.log({
      section: 'LAUNCHOFFLINESCORM',
      action: 'LAUNCHOFFLINESCORMCLICKED',
      message: 'USERCLICKEDONOFFLINELAUNCHSCORM',
      object: course.name,
    });
    // A required view child throws when it is read before the view exists. Here it is read on a
    // click, when the template has been rendered.
    await this.offline.OfflinelaunchCourse(course.id, {
      player: this.player(),
      // Bound to the course that was launched, even if the input changes while it plays.
      setCompletion: () => this.launch.setCompletion(course),
      reload: () => this.reload(),
      p_LastAccessedDate: this.state.p_LastAccessedDate,
    });
  }

  /** The course may be done now, and its learning path go on. */
  protected reload(): void {
    // The flag has to be up before the load starts, as the load isn't awaited here.
    this.steps.showLPPopup_onReload = true;
    void this.loader.getCourseDetails();
  }
}
