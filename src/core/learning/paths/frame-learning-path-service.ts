/*
 * Builds the addresses of learning path requests by hand and sends them through the get and post
 * it inherits, replacing the parent's versions of several calls. Trainers and learners are served
 * by different endpoints, and a flag or a role picks between them. The merged view fetches the
 * learner's record first and the description second, then joins them. The class isn't provided in
 * root, so an injector has to list it as a provider.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { learningpath } from '@/core/server/tables/api-constant';
import type { Id } from '../courses/course-record';
import { LearningPathService } from './learning-path-service';
import { mergeLearningPath, type PathRecord } from './merge-learning-path';

/** Learning paths for the page frame and the services that work without a page. */
@Injectable()
export class FrameLearningPathService extends LearningPathService {
  isTopicLoaded = false;
  isDetailsLoaded = false;

  /** The learner's own record of a path with its steps, or what a trainer sees of it. */
  override getLPWithCourseDetails(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id = 0,
    isTrainer = false,
    trainerId: Id = 0,
  ): Observable<PathRecord[]> {
    // The flag alone decides here, whereas the parent looks at whether a trainer id is given; the
    // fourth argument is therefore the flag, not the id. A learner's assignment goes into the path
    // itself, 0 by default.
    return this.get(
      isTrainer
        ? `${learningpath.TrainerActivity}?DomainID=${domainId}&TrainerID=${trainerId}&AssignmentID=${assignmentId}&LearningPathID=${learningPathId}`
        : `${learningpath.lpAssigned}${assignmentId}?DomainID=${domainId}&LearningPathID=${learningPathId}`,
    );
  }

  getCourseInfo(domainId: Id, learningPathId: Id): Observable<PathRecord[]> {
    return this.get(
      `${learningpath.LearningPathInfo}?DomainID=${domainId}&LearningPathID=${learningPathId}`,
    );
  }

  /** The description of a path together with the learner's own record of it. */
  async getLPMergedData(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id = 0,
    isTrainer = false,
    trainerId: Id = 0,
  ): Promise<PathRecord[]> {
    const own = await firstValueFrom(
      this.getLPWithCourseDetails(domainId, learningPathId, assignmentId, isTrainer, trainerId),
    );
    // A trainer's view is complete as it is, so the description is never requested.
    if (isTrainer) return own;
    const described = await firstValueFrom(this.getCourseInfo(domainId, learningPathId));
    // The merge writes into the description, which is why that list is returned. If either list is
    // empty, the description goes back as it came.
    if (own?.[0] && described?.[0]) mergeLearningPath(own[0], described[0]);
    return described;
  }

  getLearningPathListWithTopic(domainId: Id, role: string, trainerId: Id): Observable<unknown> {
    // Any role but exactly "user" gets the trainer's list.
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
    // Upper and lower case don't matter; for other kinds the parameter is absent rather than
    // false.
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
