import { Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { learningpath } from '@/core/server/tables/api-constant';
import type { Id } from '../courses/course-record';
import { LearningClient } from '../learning-client';
import { mergeLearningPath, type PathRecord, type UnknownSteps } from './merge-learning-path';

/** A learning path of the learner's list. */
export interface LearningPathRow {
  REF_LP_ID: Id;
  LearningPath_Name: string;
  ExpiryDate: string;
  /** Progress, 0 to 100. */
  percentage: number | string;
}

/** The learning paths of the LMS. Whoever shares state or a list with others shares the instance. */
@Injectable()
export class LearningPathService extends LearningClient {
  /** The last list request; callers put the list itself in its place. */
  learningPathListData?: Observable<unknown[]> | unknown[];
  isTopicLoaded = false;
  isDetailsLoaded = false;

  /**
   * In the catalogue, every path of the organisation. Elsewhere the paths that somebody has assigned to
   * the learner, or with "own" also those that they have chosen themselves.
   */
  getLearningPathList<Row = LearningPathRow>(
    domainId: Id,
    user?: string,
    list: 'assigned' | 'own' = 'assigned',
  ): Observable<Row[]> {
    if (location.href.includes('catalogue/learningpath')) {
      return this.getCatalogue(domainId, 'LearningPath', user);
    }
    const path = list === 'own' ? learningpath.b2clearningpath : learningpath.assigned;
    const request = this.get<Row[]>(`${path}?Ref_Domain_ID=${domainId}`);
    this.learningPathListData = request;
    return request;
  }

  /**
   * The learner's own record of a path with its steps, or what the trainer of that id sees of it. With
   * null for the assignment the record is the older one, which knows no assignments.
   */
  getLPWithCourseDetails<Path = PathRecord>(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id | null = 0,
    trainerId: Id | null = null,
  ): Observable<Path[]> {
    if (assignmentId === null) {
      const path = learningpath.getLPWithCourseDetails;
      return this.get(`${path}?Domain_ID=${domainId}&LearningPathID=${learningPathId}`);
    }
    return this.get(
      trainerId === null
        ? `${learningpath.lpAssigned}${assignmentId}?DomainID=${domainId}&LearningPathID=${learningPathId}`
        : `${learningpath.TrainerActivity}?DomainID=${domainId}&TrainerID=${trainerId}&AssignmentID=${assignmentId}&LearningPathID=${learningPathId}`,
    );
  }

  /** The description of a path and its steps, which knows no learner. */
  getCourseInfo<Path = PathRecord>(domainId: Id, learningPathId: Id): Observable<Path[]> {
    return this.get(
      `${learningpath.LearningPathInfo}?DomainID=${domainId}&LearningPathID=${learningPathId}`,
    );
  }

  /** The description of a path together with the learner's own record of it. */
  async getLPMergedData<Path extends object = PathRecord>(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id = 0,
    unknownSteps: UnknownSteps = 'closed',
  ): Promise<Path[]> {
    const own = await firstValueFrom(
      this.getLPWithCourseDetails<Path>(domainId, learningPathId, assignmentId),
    );
    const described = await firstValueFrom(this.getCourseInfo<Path>(domainId, learningPathId));
    if (own?.[0] && described?.[0]) mergeLearningPath(own[0], described[0], unknownSteps);
    return described;
  }

  /** One row for each step, in the order of the steps. */
  getLearningPathDetails<Step>(domainId: Id, learningPathId: Id): Observable<Step[]> {
    return this.get(
      `${learningpath.getDetails}${learningPathId}?Domain_ID=${domainId}&LearningPath_ID=${learningPathId}`,
    );
  }

  getLearningPathCertificate(domainId: Id, userId: Id): Observable<unknown[]> {
    return this.get(
      `${learningpath.getCertificate}?DomainID=${domainId}&RefUserId=${userId}&Flag=LERNINGPATH`,
    );
  }

  getLearningPathListWithTopic(domainId: Id, role: string, trainerId: Id): Observable<unknown> {
    return this.get(
      role === 'user'
        ? `${learningpath.LearningPathListWithTopic}?DomainID=${domainId}`
        : `${learningpath.TrainerLearningPath}?DomainID=${domainId}&TrainerID=${trainerId}`,
    );
  }

  getTrainerActivityDetails(
    domainId: Id,
    assignmentId: Id,
    learningPathId: Id,
    stepId: Id,
    kind: string,
    trainerId: Id,
  ): Observable<unknown> {
    const extension = kind.toLowerCase() === 'extension' ? '&IsExtension=true' : '';
    return this.get(
      `${learningpath.TrainerActivityDetails}?DomainID=${domainId}&AssignmentID=${assignmentId}&LearningPathID=${learningPathId}&StepID=${stepId}&TrainerID=${trainerId}${extension}`,
    );
  }

  setLearningPathObjectStatus(body: unknown): Observable<unknown> {
    return this.post(learningpath.ObjectStatus, body);
  }

  getTrainerList(domainId: Id): Observable<unknown> {
    return this.get(`${learningpath.LearningAssignmentTrainer}?DomainID=${domainId}`);
  }
}
