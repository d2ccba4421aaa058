import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { isSame, type Id } from '@/core/learning/courses/course-record';
import { EnrollCourseService } from '@/core/learning/courses/enroll-course-service';
import { onPageEnter } from '@/core/navigation/page-entry';
import { ListsModule, ListView } from '@/pages/shared/lists/lists.module';
import { mustEnrol } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';
import {
  assessCatalogueFilters,
  assessFilters,
  storedAssessChoices,
} from '../lists/assess-filters';
import { AssessPage, topicOf } from '../lists/assess-page';
import { AssessCardComponent } from './assess-card.component';

/** The assessments of one topic. */
@Component({
  selector: 'app-assesslist',
  imports: [AssessCardComponent, ListsModule],
  templateUrl: './assess-list.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessListComponent extends AssessPage {
  private readonly enrolment = inject(EnrollCourseService);
  private readonly translate = inject(TranslateService);

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSLIST,
      view: 'evt_vpv_tracking_assessmentlist',
      failure: ['Assessment', 'assesslist', 'getAssessmentList'],
    },
    () => this.lists.load(),
  );
  protected readonly list = new ListView(
    () => this.now().assessmentList.filter((row) => isSame(topicOf(row), this.topicId)),
    () => (this.isCatalogue ? assessCatalogueFilters : assessFilters),
    storedAssessChoices(),
  );
  protected readonly idOf = ({ id }: AssessmentRow) => id;
  /** The assessment that the learner is being enrolled in. */
  protected readonly enrolling = signal<Id | null>(null);

  constructor() {
    super();
    this.list.restore();
  }

  protected canEnrol(assessment: AssessmentRow): boolean {
    return this.isCatalogue && mustEnrol(assessment);
  }

  protected async enrollassess(assessmentId: Id): Promise<void> {
    this.enrolling.set(assessmentId);
    try {
      const domainId = await this._base._commonService.isAppInitialized();
      const problem = await this.enrolment.enrollassess(domainId, assessmentId);
      if (problem) this._base._modalService.error(this.translate.instant(problem));
      else await this.data.again();
    } finally {
      this.enrolling.set(null);
    }
  }

  protected override entered(): void {
    this.log.record('ASSESSLIST', 'ASSESSLISTCLICKED', 'USERCLICKEDONASSESSLIST');
  }

  protected override shown(): void {
    const topic = this.path().at(-1);
    if (!topic) return;
    const url = this.route.snapshot.url.join('/');
    this.trail.show(this.path().slice(0, -1), { label: topic.Topic_Name, url });
  }
}
