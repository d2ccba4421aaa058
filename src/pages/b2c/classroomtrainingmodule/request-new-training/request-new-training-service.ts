/*
 * Posts a learner's request for a new class to the server. The property names of the body go out
 * as they are, so renaming one changes the request.
 */
import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { classroomTrainingModuleKeys as paths } from '@/core/server/tables/api-constant';

export interface NewTrainingRequest {
  /** Where the server keeps the attachment; empty without one. */
  RequestFilePath: string;
  RequestMessage: string;
  DescriptionMessage: string;
  DomainID: string;
  Ref_User_ID: string;
}

@Injectable()
export class RequestNewTrainingService extends BaseService {
  postRequestNewTrainingDetails(body: NewTrainingRequest): Observable<unknown> {
    return this.api.post(paths.requestNewTraining, body);
  }
}
