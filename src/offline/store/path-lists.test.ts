/*
 * Runs PathLists with and without a network, over files that also hold rows of a colleague. Lists
 * and steps fetched online must be there again offline, raised by the learner's own progress, and
 * an error must come where nothing was stored for the learner.
 */
import { TestBed } from '@angular/core/testing';
import { PathLists } from './path-lists';
import { openPhone } from '../testing';

const own = { Ref_UserId: 7, Ref_Domain_ID: 1 };
const colleague = { ...own, Ref_UserId: 8 };
const row = (REF_LP_ID: number, percentage = 0) => ({ REF_LP_ID, percentage });
const steps = (...found: object[]) => found.map((step) => ({ Active: '1', ...own, ...step }));

const ids = (rows: { REF_LP_ID: unknown; percentage: number }[]) =>
  rows.map(({ REF_LP_ID, percentage }) => `${REF_LP_ID}: ${percentage}`);

it('paths listed without a network are the learner’s own, and as far as the learner has come', async () => {
  // Neither listed path is the learner's: the first is a colleague's and the second names no
  // owner. So the first offline call has nothing to show and rejects. Path 3 leads to path 5,
  // whose step is downloaded, and thus counts as on the phone. The only step of path 4 is
  // inactive.
  const { common, store } = await openPhone({
    'learningpathList.json': [{ ...row(1, 9), ...colleague }, row(2)],
    'OffileStoreLearningpathIDStatus.json': [
      { DomainID: 1, LearningPathID: 3, Percentage: 80, Ref_UserId: 8 },
    ],
    'LPWithCourseDetails.json': [
      { ...own, Ref_LearningPath_ID: 3, StepDetails: steps({ Step: 'LEARNINGPATH', ModuleID: 5 }) },
      { ...own, Ref_LearningPath_ID: 4, StepDetails: steps({ ModuleID: 6, Active: '0' }) },
      { ...own, Ref_LearningPath_ID: 5, StepDetails: steps({ IsDownloadedOffline: '1' }) },
    ],
  });
  const lists = TestBed.inject(PathLists);
  common.isOnline = false;
  const asked = vi.fn(async () => [row(3, 20), row(4, 50)]);
  await expect(lists.list(asked)).rejects.toThrow('Please connect to Internet');
  expect(asked).not.toHaveBeenCalled();

  common.isOnline = true;
  expect(ids(await lists.list(asked))).toEqual(['3: 20', '4: 50']);
  common.isOnline = false;
  const status = { DomainID: 1, AssignmentID: 0, Status: 'InProgress' as const };
  await lists.keepStatus({ ...status, LearningPathID: 3, Percentage: 60 }, true);
  await lists.keepStatus({ ...status, LearningPathID: 4, Percentage: 10 }, false);
  const rows = await lists.list(asked);
  // Progress only rises: 60 replaces the 20 of path 3, but 10 doesn't lower the 50 of path 4. The
  // colleague's 80 for path 3 must not count.
  expect(ids(rows)).toEqual(['3: 60', '4: 50']);
  expect(rows.map((one) => (one as { isOnPhone?: boolean }).isOnPhone)).toEqual([true, false]);
  expect(await store.read('learningpathList.json')).toContainEqual({ ...row(1, 9), ...colleague });
  expect(await store.read('OffileStoreLearningpathIDStatus.json')).toHaveLength(2);
});

it('the steps of one path never stand for those of another, and a refusal replaces nothing', async () => {
  const { common } = await openPhone();
  vi.spyOn(console, 'warn').mockReturnValue();
  const lists = TestBed.inject(PathLists);
  const step = (LP_STEP_NO: string) => async () => [{ LP_STEP_NO }];
  await lists.steps(1, step('1'));
  await lists.steps(2, step('2'));
  // An answer that is a text instead of a list. It must neither be shown nor overwrite the stored
  // steps.
  const refusal = async () => 'Not now' as unknown as { LP_STEP_NO: string }[];
  expect(await lists.steps(1, refusal)).toMatchObject([{ LP_STEP_NO: '1' }]);
  common.isOnline = false;
  expect(await lists.steps(2, refusal)).toMatchObject([{ LP_STEP_NO: '2' }]);
  // Path 3 was never fetched, so there is nothing to fall back on, though steps of other paths are
  // stored.
  await expect(lists.steps(3, refusal)).rejects.toThrow('Please connect to Internet');
});
