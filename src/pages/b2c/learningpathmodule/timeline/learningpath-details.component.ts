/*
 * Loads the flat rows of one learning path on entering the page and derives all else from them:
 * the timeline, the head with its counts, the step to do next and whether the learner may enrol.
 * Events of the step cards come back here and either open the step's own page or show a
 * certificate. Enrolling, and news that paths were counted again, load the rows anew instead of
 * patching them, so what is shown follows from one set of rows.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { LearningOpener } from '@/core/learning/learning-opener';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { onPathsCounted } from '@/core/learning/paths/step-news';
import { onPageEnter } from '@/core/navigation/page-entry';
import { pageNames } from '@/core/navigation/page-names';
import { routeId } from '@/core/navigation/route-id';
import { counts } from '@/core/learning/paths/step-completion';
import { AreaTrail } from '@/pages/shared/lists/lists.module';
import {
  pageOfStep,
  PathReport,
  type StepKind,
} from '@/pages/shared/path-steps/path-steps.exports';
import { readFlag, readText } from '@/wire/answers';
import { StepCardComponent } from '../step-card/step-card.component';
import type { StepEvent } from '../step-card/step-event';
import { isDone } from '../step-card/step-words';
import { PathCertificates } from '../path-certificates';
import { type NoPath, type PathHead, PathPageComponent } from '../path-page.component';
import { PathReader } from '../path-reader';
import { getColsureString, opensPage, timelineOf, type TimelineStep } from './timeline-rules';

/** A learning path whose steps open on their own pages, which lead back here. */
@Component({
  selector: 'app-learningpathdetails',
  imports: [PathPageComponent, StepCardComponent, TranslatePipe],
  templateUrl: './learningpath-details.component.html',
  styleUrl: '../step-list.css',
})
export class LearningPathDetailsComponent extends BaseComponent {
  private readonly certificates = inject(PathCertificates);
  private readonly opener = inject(LearningOpener);
  private readonly reader = inject(PathReader);
  private readonly reports = inject(PathReport);
  private readonly route = inject(ActivatedRoute);
  private readonly server = inject(LearningPathService);
  private readonly trail = new AreaTrail(pageNames.learningPaths);
  /**
   * A plain field, so no computed value notices it change. The loader sets it before it returns
   * rows, and the head reads it again when those rows arrive.
   */
  private pathId = '';

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_LEARNINGPATH_LEARNINGPATHDETAILS,
      view: 'evt_vpv_tracking_learningpathdetails',
      failure: ['Learning Path', 'Learning Path Details', 'getLearrningPathDetails'],
    },
    async (params) => {
      this.pathId = routeId(params, 'learningPathId');
      // Without an id in the route nothing is requested, and the empty list leaves the head null.
      const rows = this.pathId ? await this.reader.flatRows(this.pathId) : [];
      const label = rows[0]?.LearningPath_Name;
      // The name comes from the first row; where it has none, the trail is left as it was.
      if (label) this.trail.show([], { label, url: this.route.snapshot.url.join('/') });
      return rows;
    },
  );
  private readonly first = computed(() => this.data.value()?.[0]);
  private readonly timeline = computed(() => timelineOf(this.data.value() ?? []));
  protected readonly head = computed((): PathHead | null => {
    const record = this.first();
    const { steps, ...timeline } = this.timeline();
    // Steps that don't count, such as milestones, are left out of both numbers: two courses done
    // out of three, with a milestone between them, give 2 of 3.
    const counted = steps.filter(counts);
    return record
      ? {
          ...timeline,
          id: this.pathId,
          name: readText(record.LearningPath_Name),
          done: counted.filter(isDone).length,
          all: counted.length,
          record,
        }
      : null;
  });
  /**
   * Replaces the mark that the timeline derived from the percentage: next is now the first step
   * that opens a page and isn't done. When there is none, no step is marked. The steps are copied,
   * so the computed timeline stays unchanged, and stepActive still tells which ones lie open.
   */
  protected readonly steps = computed(() => {
    const { steps } = this.timeline();
    const next = steps.find((step) => opensPage(step) && !isDone(step));
    return steps.map((step) => ({ ...step, linearActive: step === next }));
  });
  /**
   * Failure is asked first. Without one, an absent path is either still loading or missing; with
   * one, being offline tells a path that this phone doesn't hold from a failed request.
   */
  protected readonly noPath = computed((): NoPath => {
    if (!this.data.failed()) return this.data.waiting() ? 'loading' : 'missing';
    return this._base._commonService.isOnLine() ? 'failed' : 'not on this phone';
  });
  protected readonly isEnrolled = computed(() => readFlag(this.first()?.IsEnrolled));
  /**
   * Needs a head, so enrolling isn't offered before a path has arrived, nor once it has ended.
   */
  protected readonly canEnrol = computed(
    () => !!this.head() && !this.isEnrolled() && !this.head()!.isExpired,
  );
  protected readonly isEnrolling = signal(false);
  protected readonly opensPage = opensPage;
  protected readonly getColsureString = getColsureString;

  constructor() {
    super();
    onPathsCounted(() => this.data.again());
  }

  /**
   * Takes the step as a second argument because launching needs its topicId, which the event's
   * StepDetails type lacks. Other events, such as 'released', do nothing here.
   */
  protected eventEmitted({ launchWhat }: StepEvent, step: TimelineStep): void {
    if (launchWhat === 'module') this.launch(step);
    if (launchWhat === 'certificate') void this.certificates.showCourseCertificate(step);
  }

  protected async enrollForLP(): Promise<void> {
    const { _alertService, _appSessionObject } = this._base;
    this.isEnrolling.set(true);
    const problem = await this.server.enrollLP(_appSessionObject.domainId, this.pathId);
    // A non-empty answer is the problem to show. Otherwise the rows are loaded again, and the
    // enrolment is read from them.
    if (problem) _alertService.error(problem);
    else await this.data.again();
    this.isEnrolling.set(false);
  }

  /** Hands the step over to the page of its kind, which tells the path what the learner does there. */
  private launch({ Step, ModuleID, topicId }: TimelineStep): void {
    const { _commonService, _encryptedStorage, _navigation } = this._base;
    // Sent before the step opens, for the phone's courses as well as for pages.
    this.reports.send(this.pathId, 'LastAccessedDate', Step as StepKind, ModuleID, 'updateStatus');
    // Whoever isn't in the path joins it with the first step that they begin.
    const way = { path: this.pathId, ...(!this.isEnrolled() && { join: true }) };
    // A phone opens what it holds, and asks for the rest first.
    if (Step === 'ELEARNING' && _commonService.isMobile()) {
      // An answer of false and a rejected promise get different messages. As both handlers stand
      // in one call, the second doesn't catch what the first might throw.
      this.opener.openCourse(topicId, ModuleID, way).then(
        (isThere) => isThere || this._base._alertService.error('CONTENT_MISSING'),
        () => this._base._alertService.error('Please check Internet'),
      );
      // Keeps a phone from also navigating to the course's page.
      return;
    }
    const page = pageOfStep(Step, topicId, ModuleID, (one) => _encryptedStorage.encrypt(one));
    _commonService.isContinueLoading = true;
    _navigation.route = this.route;
    // A class gets null here, so neither the path's id nor the wish to join is passed along with
    // it.
    _navigation.navigate(page!, Step === 'TMS' ? null : way, null, false);
  }
}
