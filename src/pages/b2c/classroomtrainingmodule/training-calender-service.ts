/*
 * Gathers the server calls about classes: calendar, list, participants, sessions, attendance,
 * answers and feedback. The methods turn their arguments into a query or body and return the
 * observable, keeping nothing between calls. Reads about a single batch go through ofBatch, which
 * names the domain and the batch in one way for all of them.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { withQuery } from '@/core/server/query';
import { classroomTrainingModuleKeys as paths } from '@/core/server/tables/api-constant';
import type {
  AgendaType,
  AttendanceSessionRow,
  TrainingActionAnswer,
  TrainingActionBody,
  TrainingCalendarAnswer,
  TrainingListViewAnswer,
  TrainingRole,
  TrainingSessionRow,
  TrainingUserRow,
} from './training-records';

/** The classes of the LMS. Days are "DD-MM-YYYY". */
@Injectable()
export class TrainingCalenderService extends BaseService {
  getFullCalenderEventDetails(
    domainId: Id,
    userType: TrainingRole,
    agendaType: AgendaType,
    fromDate: string,
    toDate: string,
  ): Observable<TrainingCalendarAnswer> {
    return this.api.get(paths.calenderData, {
      DomainID: domainId,
      UserType: userType,
      AgendaType: agendaType,
      FromDate: fromDate,
      ToDate: toDate,
    });
  }

  /**
   * Sessions and courses from today or `fromDate` on (1), or those before today (-1), the nearest
   * first.
   */
  getListViewCalenderEventDetails(
    domainId: Id,
    userType: TrainingRole,
    agendaType: AgendaType,
    forwardBackward: 1 | -1,
    startIndex: number,
    count: number,
    fromDate = '',
  ): Observable<TrainingListViewAnswer> {
    // An empty `fromDate` spreads to nothing, so the query then has no FromDate at all instead of
    // an empty one.
    return this.api.get(paths.listViewData, {
      DomainID: domainId,
      UserType: userType,
      AgendaType: agendaType,
      ForwardBackward: forwardBackward,
      StartIndex: startIndex,
      Count: count,
      ...(fromDate && { FromDate: fromDate }),
    });
  }

  getListofParticipantsForManagerView(
    domainId: Id,
    batchId: Id,
  ): Observable<TrainingUserRow[] | null> {
    // The type allows null for the list, so callers have to handle it apart from an empty one.
    return this.ofBatch(paths.listUserParticipants, domainId, batchId);
  }

  /** The manager's people: all of them, or those who wait for the manager. */
  getListofUsersForSendNominationManagerView(
    domainId: Id,
    batchId: Id,
    nominationType: 'USERNOMINATION' | 'USERREQUESTS',
  ): Observable<TrainingUserRow[] | null> {
    // Travels as the extra part of the query, next to the domain and the batch.
    const which = { NominationType: nominationType };
    return this.ofBatch(paths.listUserForSendNomination, domainId, batchId, which);
  }

  postAcceptRejectCancelbyUserManagerTrainer(
    body: TrainingActionBody,
  ): Observable<TrainingActionAnswer> {
    // The three optional fields stand after the spread, so a missing or null one goes out as empty
    // text: a body without a reason is sent with `reason` set to ''.
    return this.api.post(paths.acceptRejectCancelAll, {
      ...body,
      nominationType: body.nominationType || '',
      reservation: body.reservation || '',
      reason: body.reason || '',
    });
  }

  getTrainningSessionDetails(domainId: Id, batchId: Id): Observable<TrainingSessionRow[] | null> {
    return this.ofBatch(paths.sessionDetails, domainId, batchId);
  }

  getListofUsersForMarkingAttendance(
    domainId: Id,
    batchId: Id,
    timingId: Id,
  ): Observable<AttendanceSessionRow[] | null> {
    // Narrows the batch to one session, as attendance is asked for by session.
    const session = { Timing_ID: timingId };
    return this.ofBatch(paths.listUserForAttendanceGet, domainId, batchId, session);
  }

  postListofUsersForMarkingAttendance(body: TrainingActionBody): Observable<TrainingActionAnswer> {
    // Sends the body as it is; unlike the answers above, missing fields are not filled in.
    return this.api.post(paths.listUserForAttendancePost, body);
  }

  /** The server takes the batch before the domain here. */
  initiateFeedback(trainingBatchId: Id, domainId: Id): Observable<TrainingActionAnswer> {
    const query = { TrainingBatch_ID: trainingBatchId, DomainID: domainId };
    // The ids travel in the address, and the body is empty text.
    return this.api.post(withQuery(paths.initiateFeedback, query), '');
  }

  /**
   * `more` is spread last, so a key of the same name would replace the domain or the batch. T is
   * what the caller expects; nothing here checks the answer against it.
   */
  private ofBatch<T>(path: string, domainId: Id, batchId: Id, more = {}): Observable<T> {
    const query = { DomainID: domainId, TrainingBatch_ID: batchId, ...more };
    return this.api.get(path, query);
  }
}
