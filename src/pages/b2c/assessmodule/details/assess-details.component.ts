import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import type { AssessmentRow } from '../assessment-record';
import { AssessmentSharedDataService } from '../assessment-shared-data-service';
import { QuizPlayerComponent } from '../quizplayer/quiz-player.component';
import type { QuizEnd } from '../quizplayer/run/quiz-submission';

/** One assessment: what awaits the learner, how they stand, and the way in. */
@Component({
  selector: 'app-assessdetails',
  imports: [MarkupComponent, NoticeComponent, QuizPlayerComponent, TranslatePipe],
  templateUrl: './assess-details.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessDetailsComponent extends BaseComponent {
  private readonly server = inject(AssessmentSharedDataService);
  private readonly player = viewChild.required(QuizPlayerComponent);

  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ASSESS_ASSESSDETAILS,
      view: 'evt_vpv_tracking_assessmentdetails',
    },
    async (params): Promise<AssessmentRow | null> => {
      const [topic, id] = [routeId(params, 'topicID'), routeId(params, 'assessID')];
      if (!id) return null;
      const { domainId } = this._base._appSessionObject;
      const rows = await this.server.getAssessmentDetails(domainId, id);
      return rows.find(({ Topic_ID }) => String(Topic_ID) === topic) ?? null;
    },
  );
  protected readonly canLaunch = computed(() => this.data.value()?.availability === 'Launch');
  canDeactivate(): boolean {
    return !this.player().isOpen();
  }

  protected launchAssessment({ id, type }: AssessmentRow): void {
    const player = this.player();
    player.assessmentID = id;
    player.type = type;
    player.loadAssessmentDataAndInitialize();
  }

  protected onAssessFormSubmit(how: QuizEnd): void {
    if (how === 'finalclose') void this.data.again();
  }
}
