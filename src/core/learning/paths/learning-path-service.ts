import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable, timeout } from 'rxjs';
import { withQuery } from '@/core/server/query';
import {
  assessModule,
  b2cIndex,
  common,
  learningpath,
  LearningStatus,
} from '@/core/server/tables/api-constant';
import { readWord, rowsOf } from '@/wire/answers';
import type { Id } from '../courses/course-record';
import { type EnrolProblem, EnrollCourseService } from '../courses/enroll-course-service';
import { LearningClient } from '../learning-client';
import { isDone } from '../standing';
import { mergeLearningPath, type PathRecord } from './merge-learning-path';

/** A learning path of the learner's list. */
export interface LearningPathRow {
  REF_LP_ID: Id;
  LearningPath_Name: string;
  ExpiryDate: string;
  /** Progress, 0 to 100. */
  percentage: number | string;
}

export interface PathStatusBody {
  DomainID: number;
  AssignmentID: number;
  LearningPathID: string;
  Percentage: number;
  Status: 'InProgress' | 'Completed';
}

export interface UserObjectAction {
  DomainID: number;
  ActionName: 'OBJECT_BOOKMARKED';
  /** "7|LEARNINGPATH" */
  ObjectTypeAndID: string;
  SearchText: '';
  SharedUsersID: '';
}

export interface ObjectListBody {
  DomainID: Id;
  FilterValues: '';
  SearchText: '';
  ObjectCode: 'ContentType';
}

/** How the learner stands with a test, wherever they took it. */
interface TestRow {
  status: string;
  percentage: number;
  Date: string;
}

export interface LastAction {
  /** "Launch" or another word of a step's `Availability`. */
  ObjectAvailibility: string | null;
}

export interface PathCertificate {
  /** The path's id. */
  ref_Course_id: Id;
  /** An address, or a path of the organisation's site. */
  CertificateUrl: string | null;
}

/** The learning paths of the LMS. A feature that uses the fields provides an instance of its own. */
@Injectable({ providedIn: 'root' })
export class LearningPathService extends LearningClient {
  private readonly enrolment = inject(EnrollCourseService);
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
    const request = this.get<Row[]>(path, { Ref_Domain_ID: domainId });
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
      return this.get(path, { Domain_ID: domainId, LearningPathID: learningPathId });
    }
    if (trainerId === null) {
      return this.get(`${learningpath.lpAssigned}${assignmentId}`, {
        DomainID: domainId,
        LearningPathID: learningPathId,
      });
    }
    return this.get(learningpath.TrainerActivity, {
      DomainID: domainId,
      TrainerID: trainerId,
      AssignmentID: assignmentId,
      LearningPathID: learningPathId,
    });
  }

  /** The description of a path and its steps, which knows no learner. */
  getCourseInfo(domainId: Id, learningPathId: Id): Observable<PathRecord[]> {
    return this.get(learningpath.LearningPathInfo, {
      DomainID: domainId,
      LearningPathID: learningPathId,
    });
  }

  /** The description of a path together with the learner's own record of it. */
  async getLPMergedData(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id = 0,
  ): Promise<PathRecord[]> {
    const own = rowsOf<PathRecord>(
      await firstValueFrom(this.getLPWithCourseDetails(domainId, learningPathId, assignmentId)),
    );
    const [answer] = await Promise.all([
      firstValueFrom(this.getCourseInfo(domainId, learningPathId)),
      this.takePasses(domainId, own[0]),
    ]);
    const described = rowsOf<PathRecord>(answer);
    if (own[0] && described[0]) mergeLearningPath(own[0], described[0]);
    return described;
  }

  /**
   * A record says how the learner stands with a test under the path's assignment. Whoever has passed it
   * elsewhere has passed it: it may have allowed one attempt alone.
   */
  private async takePasses(domainId: Id, path: PathRecord | undefined): Promise<void> {
    const isOpen = ({ Step, ModuleStatus }: PathRecord) =>
      readWord(Step) === 'assessment' && !isDone(ModuleStatus);
    const tests = rowsOf<PathRecord>(path?.StepDetails ?? []).filter(isOpen);
    await Promise.all(
      tests.map(async (step) => {
        const request = this.get<TestRow[] | null>(
          `${assessModule.assessment}${step['ModuleID']}/`,
          { domainID: domainId, AssignmentID: 0 },
        );
        // The path shows without it.
        const rows = await firstValueFrom(request.pipe(timeout(5000))).catch(() => null);
        const test = Array.isArray(rows) ? rows[0] : null;
        if (!test || !isDone(test.status)) return;
        step['ModuleStatus'] = test.status;
        step['ModuleScore'] = test.percentage;
        step['CompletionDate'] = test.Date;
      }),
    );
  }

  /** One row for each step, in the order of the steps. */
  getLearningPathDetails<Step>(domainId: Id, learningPathId: Id): Observable<Step[]> {
    return this.get(`${learningpath.getDetails}${learningPathId}`, {
      Domain_ID: domainId,
      LearningPath_ID: learningPathId,
    });
  }

  getLearningPathCertificate(domainId: Id, userId: Id): Observable<PathCertificate[]> {
    return this.get(learningpath.getCertificate, {
      DomainID: domainId,
      RefUserId: userId,
      Flag: 'LERNINGPATH',
    });
  }

  getLearningPathListWithTopic(domainId: Id, role: string, trainerId: Id): Observable<unknown> {
    return role === 'user'
      ? this.get(learningpath.LearningPathListWithTopic, { DomainID: domainId })
      : this.get(learningpath.TrainerLearningPath, { DomainID: domainId, TrainerID: trainerId });
  }

  getTrainerActivityDetails(
    domainId: Id,
    assignmentId: Id,
    learningPathId: Id,
    stepId: Id,
    kind: string,
    trainerId: Id,
  ): Observable<unknown> {
    return this.get(learningpath.TrainerActivityDetails, {
      DomainID: domainId,
      AssignmentID: assignmentId,
      LearningPathID: learningPathId,
      StepID: stepId,
      TrainerID: trainerId,
      ...(kind.toLowerCase() === 'extension' && { IsExtension: true }),
    });
  }

  setLearningPathObjectStatus(body: unknown): Observable<unknown> {
    return this.post(learningpath.ObjectStatus, body);
  }

  getTrainerList(domainId: Id): Observable<unknown> {
    return this.get(learningpath.LearningAssignmentTrainer, { DomainID: domainId });
  }

  enrollLP(domainId: Id, learningPathId: Id): Promise<EnrolProblem> {
    return this.enrolment.enrollLearningPath(domainId, learningPathId);
  }

  updateStatusV2(body: PathStatusBody): Observable<unknown> {
    return this.post(learningpath.lpStatusV2, body);
  }

  /** Counts that somebody has opened a reference document. `stepId` is the step's module, 0 for the path's own. */
  updateDownloadCount(
    domainId: Id,
    learningPathId: Id,
    stepId: Id,
    documentId: Id,
    address: string,
  ): Observable<unknown> {
    const path = withQuery(learningpath.DocumentViewCount, {
      Ref_Domain_ID: domainId,
      Ref_LP_ID: learningPathId,
      Ref_Step_ID: stepId,
      Ref_Document_ID: documentId,
      ReferenceUrl: address,
    });
    return this.post(path, '');
  }

  /** Sets a bookmark, or takes it away. */
  postBookmarkData(body: UserObjectAction, userCode: string): Observable<unknown> {
    return this.postWithKey(b2cIndex.trackUserObjectAction, body, userCode);
  }

  /** How things of a kind are called that the organisation can choose from, such as "ContentType". */
  ObjectList(body: ObjectListBody): Observable<{ ObjectName: string | null }[] | null> {
    return this.post(LearningStatus.ObjectList, body);
  }

  /** Whether a step may be opened by now. */
  objectLastActionDetails(domainId: Id, objectId: Id, type: string): Observable<LastAction[]> {
    return this.get(common.ObjectLastActionDetails, {
      DomianID: domainId,
      LIObjectID: objectId,
      LIObjectType: type,
      ObjectParameterName: 'ALL',
    });
  }

  getinitGameData(domainId: Id, gameId: Id): Observable<unknown[]> {
    return this.get(learningpath.GameData, { DomainID: domainId, GameID: gameId });
  }

  setGameData(body: unknown): Observable<unknown> {
    return this.post(learningpath.GameData, body);
  }

  getMasterLPDetails(domainId: Id, learningPathId: Id): Observable<unknown> {
    return this.get(learningpath.getMasterLPDetails, {
      Domain_ID: domainId,
      LearningPathID: learningPathId,
    });
  }

  trainerActivityStatus(body: unknown): Observable<unknown> {
    return this.post(learningpath.TrainerActivityStatus, body);
  }

  getLearningPathObjectStatus(
    domainId: Id,
    assignmentId: Id,
    objectId: Id,
    objectType: string,
  ): Observable<unknown> {
    return this.get(learningpath.ObjectStatus, {
      DomainID: domainId,
      AssignmentID: assignmentId,
      ObjectID: objectId,
      ObjectType: objectType,
    });
  }

  addExtention(body: unknown): Observable<unknown> {
    return this.post(learningpath.StepExtension, body);
  }
}
