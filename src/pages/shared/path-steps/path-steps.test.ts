/*
 * Runs `PathSteps` against canned server answers and looks at what it shows, where it navigates
 * and what it sends. The learner has path 7 alone, so the query decides the case: 7 is theirs, 8
 * is not, and none means no path. `setUp` plays the page's part by setting `page` and calling
 * `enter`, after which each test calls `show` itself.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, type Params } from '@angular/router';
import { NavigationService } from '@/core/navigation/navigation-service';
import { signIn } from '@/core/testing';
import { PathSteps } from './path-steps';
import type { StepRow } from './step-rules';

/**
 * The id is ten times the number, so `show('20')` means step 2.
 */
const step = (LP_STEP_NO: number, LP_STEP: string, record: object): StepRow => ({
  LP_STEP,
  LP_STEP_NO,
  CONDITION: 'COMPLETED',
  LP_COURSEID: LP_STEP_NO * 10,
  LP_CATEGORYID: 1,
  LP_BATCHID: 0,
  StepDetails: JSON.stringify([record]),
});

const rows = [
  step(1, 'ELEARNING', { Course_Status: 'Completed' }),
  step(2, 'ELEARNING', { Course_Status: 'Completed' }),
  step(3, 'ASSESSMENT', { Assessment_Status: 'Not Started' }),
];

function setUp(query: Params = { path: '7' }) {
  const snapshot = { queryParamMap: convertToParamMap(query) };
  const session = signIn({
    providers: [PathSteps, { provide: ActivatedRoute, useValue: { snapshot } }],
    answers: {
      'LearningPath/Assigned': [{ REF_LP_ID: 7, LearningPath_Name: 'Welcome', percentage: 50 }],
      'LearningPath/7': rows,
      'Catalogue/Enroll': 'MODULEENROLLED',
    },
  });
  const steps = TestBed.inject(PathSteps);
  const show = vi.fn();
  const navigate = vi.spyOn(TestBed.inject(NavigationService), 'navigate').mockReturnValue();
  steps.page = { kind: 'ELEARNING', show };
  steps.enter();
  return { ...session, steps, show, navigate };
}

// The countdown is an interval of one second, so the tests move the clock instead of waiting.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('after a step that is done, the next one of its kind opens in the same page', async () => {
  const { steps, show, asked } = setUp();
  await steps.show('10');
  expect([steps.isOffering(), asked('Action=Percentage&ModuleName=ELEARNING').length]).toEqual([
    false,
    1,
  ]);
  // The first `show` reported the step as done but offered nothing, as its content had not closed.
  // With this flag the same step brings up the offer.
  steps.showLPPopup_onReload = true;
  await steps.show('10');
  expect(steps.isOffering()).toBe(true);
  vi.advanceTimersByTime(10_000);
  // Step 2 is done already and still comes next: the first later step with a page is taken,
  // whatever its standing.
  expect(show).toHaveBeenCalledExactlyOnceWith('1', '20');
});

it('a step of another kind opens on its own page, and not after the learner has said no', async () => {
  const { steps, show, navigate } = setUp();
  steps.showLPPopup_onReload = true;
  await steps.show('20');
  steps.closeLP_Popup();
  vi.advanceTimersByTime(20_000);
  expect(navigate).not.toHaveBeenCalled();
  steps.loadNextLPItem();
  expect(show).not.toHaveBeenCalled();
  // The rest of the address holds encrypted ids, so two parts are compared.
  expect(navigate.mock.calls[0]![0].slice(0, 2)).toEqual(['/assess', 'assesslist']);
});

it('a path that the learner was looking at takes them in before the step, however quick they are', async () => {
  const { steps, asked } = setUp({ path: '8', join: 'true' });
  // Not awaited on purpose: `enrollLearningPath` has to wait for the lookup that `show` has begun
  // before it knows that the learner isn't in path 8.
  void steps.show('10');
  await steps.enrollLearningPath();
  expect(steps.path()).toBeNull();
  // The second call finds the learner taken in, so one request is expected in all.
  await steps.enrollLearningPath();
  expect(asked('Catalogue/Enroll').map(({ body }) => body)).toEqual([
    { DomainID: '1', Module_ID: '8', ModuleType: 'LearningPath' },
  ]);
});

it('a path that a link names takes nobody in: it is that of whoever gave them the link', async () => {
  const { steps, asked } = setUp({ path: '8' });
  await steps.show('10');
  expect(await steps.enrollLearningPath()).toBeNull();
  steps.report('LastAccessedDate', 'test');
  // Without `join` the lookup empties `launchedFromLP`, and with it gone neither enrolment nor
  // report goes out.
  expect([steps.launchedFromLP(), asked('Enroll'), asked('Status')]).toEqual(['', [], []]);
});

it('the server hears from the page of a test that it is one', async () => {
  const { steps, asked } = setUp();
  steps.page = { kind: 'ASSESSMENT' };
  await steps.show('30');
  steps.report('LastAccessedDate', 'test');
  // The name is 'Assessment', not the kind's own 'ASSESSMENT'.
  expect(asked('Action=LastAccessedDate&ModuleName=Assessment&Module_ID=30')).toHaveLength(1);
});

it('without a path nobody is asked for one', async () => {
  const { steps, calls } = setUp({});
  await steps.show('10');
  steps.report('LastAccessedDate', 'test');
  expect(calls).toEqual([]);
});
