/*
 * Asks the server for one class with its sessions, trainers and assessments, all in a single
 * answer.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import type { Id } from '@/core/learning/courses/course-record';
import { classroomTrainingModuleKeys as paths } from '@/core/server/tables/api-constant';
import type { AgendaDetails } from '../training-records';

/** What the page of one class asks for. */
@Injectable()
export class AgendaService extends BaseService {
  /**
   * The answer may be null, which `agendasOf` turns into an empty list. `userType` travels with
   * the request, so another role means asking again.
   */
  getTrainingAgendaDetails(
    domainId: Id,
    trainingBatchId: Id,
    userType: string,
  ): Observable<AgendaDetails | null> {
    return this.api.get(paths.agendaDetails, {
      DomainID: domainId,
      TrainingBatch_ID: trainingBatchId,
      UserType: userType,
    });
  }
}
