/*
 * Covers the home page widgets at two levels. The grouping, bullet, chart, tab and paging rules
 * are plain functions, called with small inputs. The class list and the pending feedback run in a
 * signed-in test bed, where `answers` stands for the server and `asked` tells which requests went
 * out. Those tests must wait for the work to finish before they count requests or navigations.
 */
import { TestBed } from '@angular/core/testing';
import { CommonService, GlobalErrorHandler, NavigationService } from '@/appservices';
import { signIn } from '@/core/testing';
import { hasMore, lists, visibleTabs } from './courses/learning-lists';
import { OwedFeedbackComponent } from './home/owed-feedback.component';
import { chartsOf } from './performancegraph/charts';
import { batchEntries, bulletCSS } from './upcomingtraining/batch-entries';
import { UpcomingTrainingService } from './upcomingtraining/upcoming-training-service';

it('makes one entry of a class with several sessions, in the order of the first ones', () => {
  // The last id is text on purpose: grouping goes by String(BatchID), so '5' joins the two rows
  // with 5. That gives three sessions, and the entry keeps the number 5 from its first row.
  const rows = [5, 9, 5, '5'].map((BatchID, at) => ({ BatchID, SessionName: `${at}` }));
  const found = batchEntries(rows).map(({ BatchID, session }) => [BatchID, session.length]);
  expect(found).toEqual([
    [5, 3],
    [9, 1],
  ]);
});

// The order of the checks matters here. The learner's own refusal comes first, then the manager's,
// and only then whose answer is still due; so a manager's 'No Response' counts only once the
// learner has accepted.
it.each([
  ['Accepted', 'Accepted', 'CLASS_AGREED'],
  ['No Response', 'Accepted', 'CLASS_WAITS_FOR_MANAGER'],
  ['Rejected', 'Accepted', 'CLASS_MANAGER_DECLINED'],
  ['Accepted', 'Rejected', 'CLASS_DECLINED'],
  ['Accepted', 'No Response', 'CLASS_WAITS_FOR_YOU'],
])(
  'shows a class that the manager has %s and the learner %s',
  (ManagerStatus, UserStatus, answer) => {
    expect(batchEntries([{ BatchID: 1, ManagerStatus, UserStatus }])).toMatchObject([{ answer }]);
  },
);

// The bullet depends on how many of the two accepted, in whatever case it is written: two give
// accept, one gives rejected, none gives cancel. So null with 'accepted' is marked rejected though
// nobody refused.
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
  // Passing the first result back in keeps Elearn on show with a total of 0. Assess joins now that
  // it has a figure, and Training, which is null and was not shown before, stays out.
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
  // Each attempt runs the question anew, and the question adds 15 before it asks. One load with
  // two repeats therefore asks for 15, 30 and 45 rows, and logs three errors.
  expect(counts()).toEqual(['15', '30', '45']);
  expect([list.failed(), logError.mock.calls.length]).toEqual([true, 3]);
  // Rows are stored only when an answer arrives, so three failures leave the common service
  // without a list.
  expect(common.getUpcomingTraining()).toBeUndefined();
  answers['UpcomingTraining'] = [{ BatchID: 1 }];
  await list.again();
  // The repeats are used up for good, so `again` makes a single attempt. It succeeds, which brings
  // the requests to four.
  expect([counts().length, common.getUpcomingTraining()]).toEqual([4, [{ BatchID: 1 }]]);
});

// An empty module list sets no limit, as the first case shows, and TMS has no tab here. In the
// second case LEARNINGPATH adds nothing, because the settings do not name it.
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
  // With 5 as the limit, the first list takes 5 rows as a sign of more, while the second needs a
  // sixth row.
  expect([4, 5].map((rows) => more('upcoming_expiry_course', rows))).toEqual([false, true]);
  expect([5, 6].map((rows) => more('recent_learning_path', rows))).toEqual([false, true]);
});

describe('the pending feedback', () => {
  const rows = (kinds: string, FeedbackType: string) =>
    kinds.split(' ').map((moduleType) => ({ moduleType, FeedbackType }));
  const list = '/b2b/feedback/feedbacklist';

  it.each([
    ['of a kind that is asked for opens with all rows', [' elearn '], 'ELEARN SURVEY', '', true],
    ['of another kind leaves the page alone', ['ELEARN'], 'TRAINING TRAINING', '', false],
    ['is no matter where nobody asks', [], 'ELEARN', '', false],
    ['is not opened again on the way back', ['ELEARN'], 'ELEARN', list, false],
    ['of managers opens where the organisation asks them', ['ELEARN', 'Yes'], 'ELEARN', '', true],
    ['of managers is none elsewhere', ['ELEARN', 'No'], 'ELEARN', '', false],
  ] as const)('%s', async (_, [kind, asksManagers], pending, cameFrom, opens) => {
    const navigate = vi.fn();
    // Cases that give the manager switch get rows of type MANAGER, the others rows of type USER.
    const due = rows(pending, asksManagers ? 'MANAGER' : 'USER');
    const { asked } = signIn({
      switches: [
        ['chkFeedBack', kind ?? ''],
        ['rbtManagerFeedBack', asksManagers ?? ''],
      ],
      answers: { Remaining: due },
      providers: [
        { provide: NavigationService, useValue: { navigate, getPreviousUrl: () => cameFrom } },
      ],
    });
    await TestBed.createComponent(OwedFeedbackComponent).whenStable();
    // Without a kind no request is expected, so there is nothing to wait for.
    if (kind) await vi.waitFor(() => expect(asked('Remaining')).toHaveLength(1));
    // One more turn of the event loop lets a navigation happen after the answer. Without it, the
    // cases that expect none could pass too early.
    await new Promise((resolve) => setTimeout(resolve));
    expect(navigate.mock.calls).toEqual(opens ? [[['/feedback/feedbacklist']]] : []);
    // All rows are kept, even SURVEY in the first case, whose kind was not asked for.
    if (opens) expect(TestBed.inject(CommonService).getFeedbackData()).toEqual(due);
  });
});
