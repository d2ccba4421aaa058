import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CommonService, GlobalErrorHandler, NavigationService } from '@/appservices';
import { signIn } from '@/core/testing';
import { hasMore, lists, visibleTabs } from './courses/learning-lists';
import { PendingFeedback } from './home/pending-feedback';
import { chartsOf } from './performancegraph/charts';
import { batchEntries, bulletCSS } from './upcomingtraining/batch-entries';
import { UpcomingTrainingService } from './upcomingtraining/upcoming-training-service';

it('makes one entry of a class with several sessions, in the order of the first ones', () => {
  const rows = [5, 9, 5, '5'].map((BatchID, at) => ({ BatchID, SessionName: `${at}` }));
  const found = batchEntries(rows).map(({ BatchID, session }) => [BatchID, session.length]);
  expect(found).toEqual([
    [5, 3],
    [9, 1],
  ]);
});

it.each([
  ['Accepted', 'ACCEPTED', 'accept'],
  ['Accepted', 'No Response', 'rejected'],
  [null, 'accepted', 'rejected'],
  ['Rejected', undefined, 'cancel'],
])('marks what the manager (%s) and the learner (%s) say as %s', (manager, user, mark) => {
  expect(bulletCSS(manager, user)).toBe(`traning_${mark}_bullet`);
});

it('shows charts with figures only, and takes none away again', () => {
  const [some, none] = [[{ name: 'Done', value: 2 }], [{ name: 'Done', value: 0 }]];
  const first = chartsOf({ Elearn: some, Assess: none }, []);
  expect(first.map(({ kind }) => kind)).toEqual(['Elearn']);
  const then = chartsOf({ Elearn: none, Assess: some, Training: null }, first);
  expect(then.map(({ kind, total }) => [kind, total])).toEqual([
    ['Elearn', 0],
    ['Assess', 2],
  ]);
});

it('asks for more classes with each repeat, and gives up after the second', async () => {
  const answers: Record<string, unknown> = { UpcomingTraining: new Error('down') };
  const { asked } = signIn({ answers, providers: [UpcomingTrainingService] });
  const logError = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError').mockReturnValue();
  const common = TestBed.inject(CommonService);
  const { list } = TestBed.inject(UpcomingTrainingService);
  await list.load();
  const counts = () => asked('UpcomingTraining').map(({ path }) => /count=(\d+)/.exec(path)![1]);
  expect(counts()).toEqual(['15', '30', '45']);
  expect([list.failed(), logError.mock.calls.length]).toEqual([true, 3]);
  expect(common.getUpcomingTraining()).toBeUndefined();
  answers['UpcomingTraining'] = [{ BatchID: 1 }];
  await list.again();
  expect([counts().length, common.getUpcomingTraining()]).toEqual([4, [{ BatchID: 1 }]]);
});

it.each([
  [['LMS', 'AMS', 'LearningPath', 'TMS'], [], 'course assessment learningpath'],
  [['LMS', 'AMS'], ['Assess', 'LEARNINGPATH'], 'assessment'],
  [['lms'], ['ELEARN'], ''],
])('shows of %s to a learner with the modules [%s]: %s', (settings, modules, tabs) => {
  expect(visibleTabs(settings, modules).join(' ')).toBe(tabs);
});

it('knows by each list how the server tells that there is more', () => {
  const more = (key: string, rows: number) =>
    hasMore(
      lists.find((list) => list.key === key)!,
      rows,
      5,
    );
  expect([4, 5].map((rows) => more('upcoming_expiry_course', rows))).toEqual([false, true]);
  expect([5, 6].map((rows) => more('recent_learning_path', rows))).toEqual([false, true]);
});

describe('the pending feedback', () => {
  @Component({ template: '', providers: [PendingFeedback] })
  class Host {
    readonly feedback = inject(PendingFeedback);
  }
  const rows = (kinds: string) => kinds.split(' ').map((moduleType) => ({ moduleType }));

  it.each([
    ['of a kind that is asked for opens with all rows', [' elearn '], 'ELEARN Platform', '', true],
    ['of another kind leaves the page alone', ['ELEARN'], 'TRAINING TRAINING', '', false],
    ['is no matter where nobody asks', [], 'ELEARN', '', false],
    [
      'is not opened again on the way back',
      ['ELEARN'],
      'ELEARN',
      '/b2b/feedback/feedbacklist',
      false,
    ],
  ])('%s', async (_, kinds, pending, cameFrom, opens) => {
    const navigate = vi.fn();
    signIn({
      switches: kinds.map((kind) => ['chkFeedBack', kind]),
      answers: { Remaining: rows(pending) },
      providers: [
        { provide: NavigationService, useValue: { navigate, getPreviousUrl: () => cameFrom } },
      ],
    });
    const { feedback } = TestBed.createComponent(Host).componentInstance;
    await feedback.checkFeedback();
    expect(navigate.mock.calls).toEqual(opens ? [[['/feedback/feedbacklist']]] : []);
    if (opens) expect(TestBed.inject(CommonService).getFeedbackData()).toEqual(rows(pending));
  });

  it('stays put off until something new is due', async () => {
    const navigate = vi.fn();
    let courses = [1, 2];
    let cameFrom = '';
    signIn({
      switches: [['chkFeedBack', 'ELEARN']],
      answers: {
        Remaining: () => courses.map((module_ID) => ({ moduleType: 'ELEARN', module_ID })),
      },
      providers: [
        { provide: NavigationService, useValue: { navigate, getPreviousUrl: () => cameFrom } },
      ],
    });
    const opens = async (due: number[], from = '') => {
      [courses, cameFrom] = [due, from];
      navigate.mockClear();
      await TestBed.createComponent(Host).componentInstance.feedback.checkFeedback();
      return navigate.mock.calls.length > 0;
    };
    expect(await opens([1, 2])).toBe(true);
    expect(await opens([1, 2])).toBe(false);
    expect(await opens([2])).toBe(false);
    expect(await opens([2, 3])).toBe(true);
    // The list has shown the fourth by itself.
    expect(await opens([2, 3, 4], '/b2b/feedback/feedbacklist')).toBe(false);
    expect(await opens([2, 3, 4])).toBe(false);
    // Answered before, and due again.
    expect(await opens([1])).toBe(true);
  });
});
