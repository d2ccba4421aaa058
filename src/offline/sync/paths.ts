import { elearn, learningpath } from '@/core/server/tables/api-constant';
import { isSame } from '@/wire/answers';
import { isOf, isUnsent, type Owner } from '../store/owner';
import { eachStep } from '../store/local-store';
import type { LocalStep, LPStatusQueueRow } from '../store/records';
import { pingPath, tellPathsOf } from './path-pings';
import { isAnswer, noted, type Outcome, sendEach, type Trip } from './trip';

/** Older rows don't say which learner they belong to. */
export const isStatusOf =
  ({ userId, domainId }: Owner) =>
  ({ DomainID, Ref_UserId }: LPStatusQueueRow): boolean =>
    isSame(DomainID, domainId) && isSame(Ref_UserId ?? userId, userId);

/**
 * How far the learner's paths were. They leave the queue whatever the server says to them: the next visit to
 * a path tells it anew.
 */
export async function sendPathStatuses({ owner, post, store }: Trip): Promise<Outcome> {
  const name = 'OffileStoreLearningpathIDStatus.json';
  const waiting = (await store.read(name)).filter(isStatusOf(owner));
  if (waiting.length === 0) return 'none';
  const answers = await Promise.allSettled(
    waiting.map((row) => post(learningpath.lpStatusV2, { ...row, Ref_UserId: undefined })),
  );
  const heard = waiting.filter((_, at) => {
    const answer = answers[at]!;
    return answer.status === 'fulfilled' || isAnswer(answer.reason);
  });
  const texts = new Set(heard.map((row) => JSON.stringify(row)));
  await store.change(name, (rows) => rows.filter((row) => !texts.has(JSON.stringify(row))));
  return heard.length === waiting.length ? 'sent' : 'failed';
}

/** Steps whose film or document was opened or done without a network. */
export async function sendSteps(trip: Trip): Promise<Outcome> {
  const { isFrame, owner, post, store } = trip;
  const isOwn = isOf(owner);
  const paths = await store.read('LPWithCourseDetails.json');
  const waiting = paths
    .filter(isOwn)
    .flatMap(({ StepDetails }) => StepDetails.filter(isOwn).filter(isUnsent));

  return sendEach(waiting, async (step) => {
    if (step.viewedCall) {
      await post(step.viewedCall, '');
      await noted(change(trip, step, { IsSyn: '1' }));
      return;
    }
    const body = {
      ...(step.AssignmentID && { AssignmentID: step.AssignmentID }),
      DomainID: step.Ref_Domain_ID,
      CourseID: step.ModuleID,
      AccessedTime: step.AccessedTime ?? '',
      LessonLocation: step.pdfLessonLocation || '1',
    };
    let { Status } = step;
    let stored = step;
    if (Status === 'InProgress') {
      await post(isFrame ? elearn.Launch : elearn.LaunchV2, { ...body, Status });
      Status = 'Completed';
      const opened = { ...step, Status };
      // What comes next says more, and goes out also when a full phone can't note this.
      stored = await change(trip, step, { Status }).then(
        () => opened,
        () => step,
      );
    }
    const status = (isFrame ? '' : Status) || step.ModuleStatus || 'InProgress';
    await post(isFrame ? elearn.postStatus : elearn.postStatusV2, { ...body, Status: status });
    if (isFrame) {
      const { ModuleID: id, Ref_LearningPath_ID: path } = step;
      await pingPath(trip, path, 'Percentage', 'ELEARNING', id);
      await pingPath(trip, path, 'LastAccessedDate', 'ELEARNING', id);
    }
    await noted(change(trip, stored, { Status, IsSyn: '1' }));
    // The same course may be a step of further paths.
    const { courses } = await store.read('courseList.json');
    tellPathsOf(
      trip,
      courses.filter((course) => isOwn(course) && isSame(course.id, step.ModuleID)),
    );
  });
}

/** Changes a step, unless it has changed since it was read. */
function change({ store }: Trip, sent: LocalStep, news: Partial<LocalStep>) {
  const text = JSON.stringify(sent);
  return store.change(
    'LPWithCourseDetails.json',
    eachStep((step) => (JSON.stringify(step) === text ? { ...step, ...news } : step)),
  );
}
