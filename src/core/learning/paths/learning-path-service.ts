import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { answerOf } from '@/core/server/answer-of';
import { b2cIndex, common, learningpath, LearningStatus } from '@/core/server/tables/api-constant';
import { rowsOf } from '@/wire/answers';
import type { Id } from '../courses/course-record';
import { type EnrolProblem, EnrollCourseService } from '../courses/enroll-course-service';
import { LearningClient } from '../learning-client';
import type { UserObjectAction } from './bookmark';
import { mergeLearningPath, type PathRecord } from './merge-learning-path';
import { documentViewed } from './document-views';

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

export interface ObjectListBody {
  DomainID: Id;
  FilterValues: '';
  SearchText: '';
  ObjectCode: 'ContentType';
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

/**
 * The learning paths of the LMS. A feature that uses the fields provides an instance of its own. Other parts of the
 * system call what is there for trainers, extensions and games.
 */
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
    DomainID: Id,
    LearningPathID: Id,
    AssignmentID: Id | null = 0,
    TrainerID: Id | null = null,
  ): Observable<Path[]> {
    if (AssignmentID === null) {
      const path = learningpath.getLPWithCourseDetails;
      return this.get(path, { Domain_ID: DomainID, LearningPathID });
    }
    return TrainerID === null
      ? this.get(`${learningpath.lpAssigned}${AssignmentID}`, { DomainID, LearningPathID })
      : this.get(learningpath.TrainerActivity, {
          DomainID,
          TrainerID,
          AssignmentID,
          LearningPathID,
        });
  }

  /** The description of a path and its steps, which knows no learner. */
  getCourseInfo(DomainID: Id, LearningPathID: Id): Observable<PathRecord[]> {
    return this.get(learningpath.LearningPathInfo, { DomainID, LearningPathID });
  }

  /** The description of a path together with the learner's own record of it, or a trainer's view of it. */
  async getLPMergedData(
    domainId: Id,
    learningPathId: Id,
    assignmentId: Id = 0,
    trainerId: Id | null = null,
  ): Promise<PathRecord[]> {
    const own = rowsOf<PathRecord>(
      await answerOf(
        this.getLPWithCourseDetails(domainId, learningPathId, assignmentId, trainerId),
      ),
    );
    if (trainerId !== null) return own;
    const described = rowsOf<PathRecord>(
      await answerOf(this.getCourseInfo(domainId, learningPathId)),
    );
    if (own[0] && described[0]) mergeLearningPath(own[0], described[0]);
    return described;
  }

  /** One row for each step, in the order of the steps. */
  getLearningPathDetails<Step>(Domain_ID: Id, LearningPath_ID: Id): Observable<Step[]> {
    const path = `${learningpath.getDetails}${LearningPath_ID}`;
    return this.get(path, { Domain_ID, LearningPath_ID });
  }

  getLearningPathCertificate(DomainID: Id, RefUserId: Id): Observable<PathCertificate[]> {
    return this.get(learningpath.getCertificate, { DomainID, RefUserId, Flag: 'LERNINGPATH' });
  }

  getLearningPathListWithTopic(DomainID: Id, role: string, TrainerID: Id): Observable<unknown> {
    return role === 'user'
      ? this.get(learningpath.LearningPathListWithTopic, { DomainID })
      : this.get(learningpath.TrainerLearningPath, { DomainID, TrainerID });
  }

  getTrainerActivityDetails(
    DomainID: Id,
    AssignmentID: Id,
    LearningPathID: Id,
    StepID: Id,
    kind: string,
    TrainerID: Id,
  ): Observable<unknown> {
    const query = { DomainID, AssignmentID, LearningPathID, StepID, TrainerID };
    const isExtension = kind.toLowerCase() === 'extension';
    return this.get(
      learningpath.TrainerActivityDetails,
      isExtension ? { ...query, IsExtension: true } : query,
    );
  }

  setLearningPathObjectStatus(body: unknown): Observable<unknown> {
    return this.post(learningpath.ObjectStatus, body);
  }

  getTrainerList(DomainID: Id): Observable<unknown> {
    return this.get(learningpath.LearningAssignmentTrainer, { DomainID });
  }

  enrollLP(domainId: Id, learningPathId: Id): Promise<EnrolProblem> {
    return this.enrolment.enrollLearningPath(domainId, learningPathId);
  }

  updateStatusV2(body: PathStatusBody): Observable<unknown> {
    return this.post(learningpath.lpStatusV2, body);
  }

  updateDownloadCount(...document: Parameters<typeof documentViewed>): Observable<unknown> {
    return this.post(documentViewed(...document), '');
  }

  postBookmarkData(body: UserObjectAction, userCode: string): Observable<unknown> {
    return this.postWithKey(b2cIndex.trackUserObjectAction, body, userCode);
  }

  /** How things of a kind are called that the organisation can choose from, such as "ContentType". */
  ObjectList(body: ObjectListBody): Observable<{ ObjectName: string | null }[] | null> {
    return this.post(LearningStatus.ObjectList, body);
  }

  /** Whether a step may be opened by now. */
  objectLastActionDetails(
    DomianID: Id,
    LIObjectID: Id,
    LIObjectType: string,
  ): Observable<LastAction[]> {
    const query = { DomianID, LIObjectID, LIObjectType, ObjectParameterName: 'ALL' };
    return this.get(common.ObjectLastActionDetails, query);
  }

  getinitGameData(DomainID: Id, GameID: Id): Observable<unknown[]> {
    return this.get(learningpath.GameData, { DomainID, GameID });
  }

  setGameData(body: unknown): Observable<unknown> {
    return this.post(learningpath.GameData, body);
  }

  getMasterLPDetails(Domain_ID: Id, LearningPathID: Id): Observable<unknown> {
    return this.get(learningpath.getMasterLPDetails, { Domain_ID, LearningPathID });
  }

  trainerActivityStatus(body: unknown): Observable<unknown> {
    return this.post(learningpath.TrainerActivityStatus, body);
  }

  getLearningPathObjectStatus(
    DomainID: Id,
    AssignmentID: Id,
    ObjectID: Id,
    ObjectType: string,
  ): Observable<unknown> {
    return this.get(learningpath.ObjectStatus, { DomainID, AssignmentID, ObjectID, ObjectType });
  }

  addExtention(body: unknown): Observable<unknown> {
    return this.post(learningpath.StepExtension, body);
  }
}
