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
import type { UserObjectAction } from './bookmark';
import { mergeLearningPath, type PathRecord } from './merge-learning-path';
import { type AnyStep, shareDone } from './step-completion';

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
      await firstValueFrom(
        this.getLPWithCourseDetails(domainId, learningPathId, assignmentId, trainerId),
      ),
    );
    if (trainerId !== null) return own;
    const described = rowsOf<PathRecord>(
      await firstValueFrom(this.getCourseInfo(domainId, learningPathId)),
    );
    if (own[0] && described[0]) {
      mergeLearningPath(own[0], described[0]);
      await this.takePasses(domainId, described[0]);
    }
    return described;
  }

  /**
   * A record says how the learner stands with a test under the path's assignment. Having passed it elsewhere
   * counts where no attempt is left for that, otherwise nobody could complete the path, and where the server has
   * counted it: the path's percentage is more than its steps tell.
   */
  private async takePasses(domainId: Id, path: PathRecord): Promise<void> {
    const steps = rowsOf<PathRecord & AnyStep>(path.StepDetails ?? []);
    const hasCounted = Number(path['Percentage']) > Math.ceil(shareDone(steps));
    const tests = steps.filter(
      ({ Step, ModuleStatus, Availability }) =>
        readWord(Step) === 'assessment' &&
        !isDone(ModuleStatus) &&
        (hasCounted || readWord(Availability) === 'locked'),
    );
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

  /** Counts that somebody has opened a reference document. `Ref_Step_ID` is the step's module, 0 for the path's own. */
  updateDownloadCount(
    Ref_Domain_ID: Id,
    Ref_LP_ID: Id,
    Ref_Step_ID: Id,
    Ref_Document_ID: Id,
    ReferenceUrl: string,
  ): Observable<unknown> {
    const query = { Ref_Domain_ID, Ref_LP_ID, Ref_Step_ID, Ref_Document_ID, ReferenceUrl };
    return this.post(withQuery(learningpath.DocumentViewCount, query), '');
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
