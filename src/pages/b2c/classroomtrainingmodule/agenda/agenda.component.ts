/*
 * Shows one class for the batch and the role that the route names. Entering the page sets `tab`,
 * asks the server for the details and lets agendasOf turn the answer into the agendas held in
 * `data`; `views` then adds to each agenda its state, next session, facts and texts. The role in
 * `tab` feeds the request as well as those rules, so it has to be set before the request goes out.
 * Whenever TrainingActions reports an answer, `data` is loaded again and `views` follows.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Certificates } from '@/core/learning/certificates';
import { OwedFeedback } from '@/core/learning/feedback/owed-feedback';
import { answerOf } from '@/core/learning/standing';
import { onPageEnter } from '@/core/navigation/page-entry';
import { WayBack } from '@/core/navigation/way-back';
import { routeId } from '@/core/navigation/route-id';
import { FoldComponent } from '@/ui/fold.component';
import { IconComponent } from '@/ui/icon.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NotRenewedComponent } from '@/ui/not-renewed.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TrainingActions } from '../actions/training-actions';
import { TrainingControlsComponent } from '../actions/training-controls.component';
import { TrainingDialogsComponent } from '../actions/training-dialogs.component';
import { stateOf } from '../training';
import { localDay, ServerDatePipe, ServerTimePipe } from '@/core/language/server-date';
import { pageNames } from '@/core/navigation/page-names';
import { activityLog } from '@/logging/activity-log';
import type { BatchDetailRecord, LinkedAssessmentRow, TrainingRole } from '../training-records';
import { agendasOf, factsOf, isGiven, nextSession, textsOf } from './agenda-rules';
import { AgendaService } from './agenda-service';
import { AssessmentListComponent } from './assessment-list.component';
import { FactListComponent } from './fact-list.component';

/** One class: when, where and with whom it is, and what the reader answers. */
@Component({
  selector: 'app-agenda',
  imports: [
    AssessmentListComponent,
    FactListComponent,
    FoldComponent,
    IconComponent,
    MarkupComponent,
    NotRenewedComponent,
    NoticeComponent,
    TrainingControlsComponent,
    ServerDatePipe,
    ServerTimePipe,
    TrainingDialogsComponent,
    TranslatePipe,
  ],
  providers: [AgendaService, TrainingActions],
  templateUrl: './agenda.component.html',
  styleUrl: './agenda.component.css',
})
export class AgendaComponent extends BaseComponent {
  private readonly service = inject(AgendaService);
  private readonly log = activityLog({ section: 'AGENDA' });
  /** What learners have put off they find on the page of its class, too. */
  protected readonly feedback = inject(OwedFeedback);
  private readonly wayBack = inject(WayBack);
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly certificates = inject(Certificates);

  protected readonly tab = signal<TrainingRole>('USER');
  protected readonly data = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_CLASSROOMTRAINING_AGENDA,
      view: 'evt_vpv_tracking_trainingagenda',
      name: pageNames.class,
      failure: ['agenda', 'agenda.component', 'getTrainingAgendaDetails()'],
    },
    async (params) => {
      // A route without a role, or with an empty one, counts as 'USER'. This has to come first,
      // since the lines below read `tab`.
      this.tab.set((routeId(params, 'userType') || 'USER') as TrainingRole);
      // Only the learner's role loads owed feedback. It isn't awaited, so a failure ends as a
      // warning in the console and doesn't keep the class from showing.
      if (this.tab() === 'USER') void this.feedback.load().catch(console.warn);
      // firstValueFrom rejects when the request fails or ends without a value; the log entry below
      // is then not written.
      const answer = await firstValueFrom(
        this.service.getTrainingAgendaDetails(
          this._base._appSessionObject.domainId,
          routeId(params, 'trainingBatchID'),
          this.tab(),
        ),
      );
      this.log({ type: 'GETAGENDA', action: 'GETAGENDADETAILS' });
      return agendasOf(answer, this.tab(), localDay());
    },
  );

  /**
   * Undefined until `data` has a value, which the template must allow for. The added fields stand
   * after the spread, so they win over fields of the same name in the agenda.
   */
  protected readonly views = computed(() =>
    this.data.value()?.map((agenda) => ({
      ...agenda,
      state: stateOf(this.tab(), agenda.training, localDay()),
      next: nextSession(agenda.sessions),
      facts: factsOf(agenda, this.tab()),
      texts: textsOf(agenda.batch, this.tab()),
    })),
  );
  /**
   * A template reaches only members of its class, so the imported functions are held as fields.
   */
  protected readonly isGiven = isGiven;
  protected readonly answerOf = answerOf;

  constructor() {
    super();
    // The instance comes from this component's own providers. takeUntilDestroyed takes no argument
    // here, which works only in an injection context such as this constructor; it ends the
    // subscription with the page.
    inject(TrainingActions)
      .answered.pipe(takeUntilDestroyed())
      .subscribe(() => void this.data.again());
  }

  /**
   * Both ids are made text and encrypted, each after its own fixed word: topic 4 with assessment 9
   * gives /assess/assesslist/, the encrypted "4", /assessdetails/ and the encrypted "9".
   */
  protected redirectToAssessment({ TopicID, ID }: LinkedAssessmentRow): void {
    const { _encryptedStorage, _navigation } = this._base;
    this.log({ type: 'REDIRECTTOASSESS', action: 'REDIRECTTOASSESS' });
    _navigation.navigate([
      '/assess',
      'assesslist',
      _encryptedStorage.encrypt(String(TopicID)),
      'assessdetails',
      _encryptedStorage.encrypt(String(ID)),
    ]);
  }

  /**
   * The certificate takes the day without the time: "2027-03-07T10:00:00" is cut at the "T" to
   * "2027-03-07", and text without a "T" stays whole.
   */
  protected getCertificateUrl(batch: BatchDetailRecord): void {
    void this.certificates.show({
      ModuleType: 'TMS',
      ModuleName: batch.TrainingName,
      ModuleDate: batch.TrainingClosureDate.split('T', 1)[0],
      ModuleScore: 0,
    });
  }

  protected goBack(): void {
    this.log({ type: 'BACK', action: 'BACK' });
    void this.wayBack.goBack();
  }
}
