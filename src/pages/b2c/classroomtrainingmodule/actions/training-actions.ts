import { computed, inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type Observable, Subject } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { MultiTenancy } from '@/core/domain/multi-tenancy';
import { Switches } from '@/core/domain/switches';
import type { Id } from '@/core/learning/courses/course-record';
import { answerOf } from '@/core/server/answer-of';
import { LeftWords } from '@/core/session/left-words';
import { type Activity, activityLog } from '@/logging/activity-log';
import { rowsOf } from '@/wire/answers';
import type { Training } from '../training';
import { TrainingCalenderService } from '../training-calender-service';
import type {
  AttendanceSessionRow,
  TrainingActionAnswer,
  TrainingActionBody,
  TrainingRole,
  TrainingSessionRow,
  TrainingUserRow,
} from '../training-records';
import { outcomeOf, type Operation, type Outcome } from './answers';
import type { Control } from './controls';

export interface OpenAction {
  control: Control;
  training: Training;
  role: TrainingRole;
  /** What was ticked or typed in it when a session ended by itself, as the pop-up has left it. */
  unsent?: readonly unknown[];
}

/** Where an open pop-up waits for whoever left the page over it. */
export const openPlace = (): string => `class action ${location.pathname}`;

/** "taken" by the server, "refused" with a reason, or "failed": nobody knows, so ask again. */
export type Result = 'taken' | 'refused' | 'failed';

/**
 * What learners, managers and trainers do with a class, for the calendar's list and for the agenda.
 * A page provides it, puts `app-training-controls` beside each class and `app-training-dialogs`
 * once at its end, and loads again on `answered`.
 */
@Injectable()
export class TrainingActions {
  private readonly _base = inject(BaseComponentHelper);
  private readonly _trainingCalender = inject(TrainingCalenderService);
  private readonly log = activityLog({});
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly translate = inject(TranslateService);

  /** The pop-up that is open. */
  readonly opened = signal(inject(LeftWords).find<OpenAction>(openPlace()) ?? null);
  /** An action has gone out, and the classes may stand differently now. */
  readonly answered = new Subject<void>();
  /** Trainers can show codes where the organisation scans them, and always in the layout "template6". */
  readonly hasQrCodes = computed(
    () =>
      this.tenancy.currentDomainTemplate === 'template6' ||
      this.switches.checked('chkModules').some((name) => name.toLowerCase() === 'qr code scanner'),
  );

  /** A learner's or a trainer's own answer. */
  acceptRejectCancelTrainingBatchbyUserManagerTrainer(
    action: 'ACCEPT' | 'REJECT' | 'CANCEL' | 'SELFNOMINATE',
    { training, role }: OpenAction,
    reason = '',
  ): Promise<Result> {
    const isTrainer = role === 'TRAINER';
    const onList = isTrainer && training.page === 'list';
    return this.act(isTrainer ? 'trainer' : 'user', training, {
      actionBy: role,
      action: action === 'SELFNOMINATE' ? 'ACCEPT' : action,
      nominationType: action === 'SELFNOMINATE' ? action : '',
      nominatedUsers_ID: isTrainer ? '' : this._base._appSessionObject.userId,
      reason,
      ...(onList && { timing_ID: '', participants: '' }),
    });
  }

  /** The manager sends people. */
  sendNominations({ training }: OpenAction, userIds: readonly Id[]): Promise<Result> {
    if (userIds.length === 0) return this.refuse('SELECTCHECKBOXFORSENDNOMINATION');
    return this.act('nomination', training, {
      actionBy: 'MANAGER',
      action: 'ACCEPT',
      nominationType: 'SENDNOMINATION',
      nominatedUsers_ID: listed(userIds),
    });
  }

  /** The manager answers requests: by user id, whether they may go. */
  acceptRejectTrainingBatchbyManager(
    { training }: OpenAction,
    answers: ReadonlyMap<Id, boolean>,
  ): Promise<Result> {
    if (answers.size === 0) return this.refuse('ACCEPTREJECTRADIOSELECTALERT');
    return this.act('request', training, {
      actionBy: 'MANAGER',
      action: 'ACCEPT',
      nominationType: 'ACCEPTREJECTBYMANAGER',
      nominatedUsers_ID: marked(answers),
    });
  }

  /** By session and user code, who was there. */
  listofUsersForMarkingAttendance(
    { training }: OpenAction,
    marks: ReadonlyMap<Id, ReadonlyMap<string, boolean>>,
  ): Promise<Result> {
    if (marks.size === 0) return this.refuse('SELECTCHECKBOXFORMARKATTENDENCE');
    const posts = [...marks].map(
      ([timing_ID, ofSession]) =>
        (domainID: Id) =>
          this._trainingCalender.postListofUsersForMarkingAttendance({
            ...emptyBody,
            domainID,
            trainingBatch_ID: training.TrainingBatch_ID,
            timing_ID,
            participants: marked(ofSession),
          }),
    );
    return this.send('attendance', training, ...posts);
  }

  initiateFeedback({ training }: OpenAction): Promise<Result> {
    return this.send('feedback', training, (domainID) =>
      this._trainingCalender.initiateFeedback(training.TrainingBatch_ID, domainID),
    );
  }

  getUserListforAcceptorSendNomination(
    { training }: OpenAction,
    nominationType: 'USERNOMINATION' | 'USERREQUESTS',
  ): Promise<TrainingUserRow[]> {
    return this.list(
      `getUserListforAcceptorSendNomination ${nominationType}`,
      this._trainingCalender.getListofUsersForSendNominationManagerView(
        ...this.ids(training),
        nominationType,
      ),
      {
        section: sectionOf(training),
        type: 'ACTIONBYMANAGER',
        action: nominationType === 'USERREQUESTS' ? 'VIEWNOMINATIONREQUEST' : nominationType,
        message: 'ACTIONBYMANAGER',
      },
    );
  }

  getUserListDataforTrainerViewParticipants({ training }: OpenAction): Promise<TrainingUserRow[]> {
    const message = training.page === 'list' ? 'CLASSROOMTRAINING' : 'TRAINER';
    return this.list(
      'getUserListDataforTrainerViewParticipants',
      this._trainingCalender.getListofParticipantsForManagerView(...this.ids(training)),
      { section: sectionOf(training), type: 'TRAINER', action: 'LISTOFPARTICIPANTS', message },
    );
  }

  /** All sessions of the class, with who is expected and who was there. */
  getUserListForMarkingAttendance(
    { training }: OpenAction,
    timingId: Id,
  ): Promise<AttendanceSessionRow[]> {
    return this.list(
      'getUserListForMarkingAttendance',
      this._trainingCalender.getListofUsersForMarkingAttendance(...this.ids(training), timingId),
      { ...trainers, type: 'MARKATTENDANCE', action: 'LISTOFPARTICIPANTS' },
    );
  }

  getTrainningSessionData({ training }: OpenAction): Promise<TrainingSessionRow[]> {
    return this.list(
      'getTrainningSessionData',
      this._trainingCalender.getTrainningSessionDetails(...this.ids(training)),
      { ...trainers, type: 'TRAINER', action: 'SESSIONQRCODE' },
    );
  }

  private ids({ TrainingBatch_ID }: Training): [domainId: Id, trainingBatchId: Id] {
    return [this._base._appSessionObject.domainId, TrainingBatch_ID];
  }

  private act(
    operation: Operation,
    training: Training,
    body: Partial<TrainingActionBody>,
  ): Promise<Result> {
    return this.send(operation, training, (domainID) =>
      this._trainingCalender.postAcceptRejectCancelbyUserManagerTrainer({
        ...emptyBody,
        domainID,
        trainingBatch_ID: training.TrainingBatch_ID,
        ...body,
      }),
    );
  }

  /** Sends an action and tells its outcome, whether the pop-up that ordered it is still open or not. */
  private async send(
    operation: Operation,
    training: Training,
    ...posts: ((domainId: Id) => Observable<TrainingActionAnswer>)[]
  ): Promise<Result> {
    const { _appSessionObject, _globalErrorHandler, _modalService } = this._base;
    const outcomes: Outcome[] = [];
    try {
      for (const post of posts) {
        const answer = await answerOf(post(_appSessionObject.domainId));
        outcomes.push(outcomeOf(operation, answer, (key) => this.translate.instant(key)));
      }
    } catch (error) {
      _globalErrorHandler.logError(error, ...place, failures[operation]);
      _modalService.error('ACTION_NOT_SENT');
      // It can have arrived although the answer got lost.
      this.answered.next();
      return 'failed';
    }
    const isTaken = outcomes.every((outcome) => outcome.isTaken);
    const text = [...new Set(outcomes.map((outcome) => outcome.text))].join('\n');
    this.log({ section: sectionOf(training), ...logged[operation], alert: text });
    if (isTaken) _modalService.success(text);
    else _modalService.error(text);
    this.answered.next();
    return isTaken ? 'taken' : 'refused';
  }

  private async list<T>(
    method: string,
    answer: Observable<T[] | null>,
    activity: Activity,
  ): Promise<T[]> {
    const asked = answerOf(answer).then((list) => rowsOf<T>(list));
    const rows = await this._base._globalErrorHandler.watched(asked, ...place, method);
    this.log({ ...activity, alert: activity.action });
    return rows;
  }

  /** Tells what is missing before anything can be sent. */
  async refuse(key: string): Promise<'refused'> {
    this._base._modalService.error(key);
    return 'refused';
  }
}

const place = ['classroomtrainingmodule', 'trainingcalender'] as const;
const trainers = { section: 'CLASSROOMTRAINING', message: 'TRAINER' };

const emptyBody: TrainingActionBody = {
  trainingBatch_ID: null,
  domainID: null,
  actionBy: null,
  action: null,
  nominationType: null,
  nominatedUsers_ID: null,
  reservation: null,
  reason: null,
  timing_ID: null,
  participants: null,
};

const listed = (items: readonly Id[]): string => items.map((item) => `${item},`).join('');
const marked = (marks: ReadonlyMap<Id, boolean>): string =>
  listed([...marks].map(([id, isYes]) => `${id}|${isYes ? 1 : 0}`));

const sectionOf = ({ page }: Training) => (page === 'list' ? 'CLASSROOMTRAINING' : 'AGENDA');

const logged: Record<Operation, Omit<Activity, 'section'>> = {
  user: { type: 'ACTIONBYUSER', action: 'ACTIONBYUSER' },
  trainer: { type: 'ACTIONBYTRAINER', action: 'ACTIONBYTRAINER' },
  nomination: { type: 'ACTIONBYMANAGER', action: 'ACTIONBYMANAGER' },
  request: { type: 'ACTIONBYMANAGER', action: 'ACCREJBYMANAGER', message: 'ACTIONBYMANAGER' },
  attendance: { type: 'MARKATTENDANCE', action: 'CLASSROOMTRAININGATTENDANCE', message: 'TRAINER' },
  feedback: { type: 'INITIATE_FEEDBACK', action: 'INITIATE_FEEDBACK', message: 'TRAINER' },
};

const action = 'acceptRejectCancelTrainingBatchbyUserManagerTrainer';
/** Under which names failures stand in the event log. */
const failures: Record<Operation, string> = {
  user: `${action} User`,
  trainer: `${action} Trainer`,
  nomination: `${action} Manager`,
  request: 'acceptRejectTrainingBatchbyManager',
  attendance: 'listofUsersForMarkingAttendance Trainer',
  feedback: 'initiateFeedback',
};
