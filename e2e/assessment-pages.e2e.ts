/*
 * Follows a learner through the places where a test can be met: catalogue, list, own page, course
 * and learning path. `assessment` builds small tests of one question, which are laid over the demo
 * organisation with no attempts or course runs, so nothing counts as taken at the start. The
 * learner is signed in before each test. `details` gives the address of a test and `pass` answers
 * it once its dialog is open. Changes to the data come before the load or press that should notice
 * them.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { handIn } from './hand-in';
import { enciphered } from './launch';

/** A test of one question. */
const assessment = (id: number, name: string, more = {}) => ({
  id,
  topicId: 11,
  name,
  questions: [
    {
      questionTypeId: 1,
      name: '<p>Two and two?</p>',
      options: [{ name: 'Four', isAnswer: true }, { name: 'Five' }],
    },
  ],
  ...more,
});

const heading = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * The topic is fixed at 11, which is also what `assessment` sets by default. Test 206 lies in
 * topic 2 and so needs an address of its own.
 */
const details = (id: number) =>
  `/b2b/assess/assesslist/${enciphered('11')}/assessdetails/${enciphered(String(id))}`;

/** Answers the quiz that is open, and closes its result. */
async function pass(page: Page) {
  // The quiz must have been opened already, by whichever button the page offers. The right option
  // is `Four`, so a single answer gives the full score.
  const quiz = page.getByRole('dialog');
  await quiz.getByRole('button', { name: 'Begin' }).click();
  await quiz.getByRole('radio', { name: 'Four' }).check();
  await handIn(page);
  await expect(quiz.getByRole('heading', { name: 'You have passed' })).toBeVisible();
  await quiz.getByRole('button', { name: 'Close' }).last().click();
}

// Each entry sets up a different case: 202 and 203 are open, 204 has expired, 205 must first be
// enrolled for, and 206 wants a written answer and allows one attempt. The path is not assigned
// either and asks for a pass in 202 and then in 203.
test.use({
  organisation: {
    demo: true,
    data: {
      assessments: [
        assessment(202, 'What you know'),
        assessment(203, 'What you have learnt'),
        assessment(204, 'Last week', { expires: '2026-01-01' }),
        assessment(205, 'For the curious', { assigned: false, expires: '2099-12-31' }),
        assessment(206, 'In your own words', {
          topicId: 2,
          attempts: 1,
          questions: [
            { questionTypeId: 5, name: 'Why do we meet outside?', options: [{ name: '' }] },
          ],
        }),
      ],
      attempts: [],
      runs: [],
      learningPaths: [
        {
          REF_LP_ID: 7,
          LearningPath_Name: 'Welcome',
          ExpiryDate: '2099-12-31',
          assigned: false,
          steps: [
            { Step: 'ASSESSMENT', ModuleID: 202, Condition: 'Passed' },
            { Step: 'ASSESSMENT', ModuleID: 203, Condition: 'Passed' },
          ],
        },
      ],
    },
  },
});

test.beforeEach(({ signIn }) => signIn('maya'));

test('a learner finds a test in the catalogue, and passes it when it is due', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  await page.goto('/b2b/catalogue/assess');
  await page.getByRole('link', { name: 'Working safely' }).click();
  await page.getByRole('link', { name: 'Fire and evacuation' }).click();
  const enrol = page.getByRole('button', { name: 'Enrol' });
  // Only the first enrolment is refused. The learner closes the message, finds the button still
  // there and succeeds with the second press, after which it disappears.
  await domain.answer('POST v1/Catalogue/Enroll', { status: 503, times: 1 });
  await enrol.click();
  await page.getByRole('dialog').getByRole('button').last().click();
  await enrol.click();
  await expect(enrol).toBeHidden();

  await page.goto('/b2b/assess');
  const due = page.locator('app-lead-card');
  // The test just enrolled for is the one to lead the page: its end date lies ahead, whereas 204
  // is over and 202 and 203 have none.
  await expect(due).toContainText('For the curious');
  expect(await violations(page, 'main')).toEqual([]);
  await due.getByRole('link').click();
  await page.getByRole('button', { name: 'Start' }).click();
  await pass(page);
  await expect(page.getByText('Passed, 100 %')).toBeVisible();
  // The button that began the quiz has given way to another one. Focus must land there when the
  // dialog closes, or a keyboard user would lose their place.
  await expect(page.getByRole('button', { name: 'Take it again' })).toBeFocused();

  await page.getByRole('navigation', { name: 'You are here' }).getByText('Assessments').click();
  // Tests 202 to 205 share topic 11, and 205 belongs to the learner since the enrolment. One of
  // these four has been passed.
  await expect(page.getByText('1 of 4 done')).toBeVisible();
});

test('a learner finds the test that they missed by keyboard, and says why', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  await page.goto('/b2b/assess');
  await page.getByRole('button', { name: 'Filters' }).click();
  // The missed test is no longer open, so this filter has to go before the list can show it.
  await page.getByRole('checkbox', { name: 'Open now' }).uncheck();
  await page.keyboard.press('Escape');
  await page.getByRole('link', { name: 'Working safely' }).press('Enter');
  await page.getByRole('link', { name: 'Fire and evacuation' }).press('Enter');
  await expect(page.locator('app-learning-card')).toHaveCount(1);
  expect(await violations(page, 'main')).toEqual([]);

  await page.getByRole('link', { name: 'Last week' }).press('Enter');
  await page.getByLabel('Why did you miss this test?').fill('I was ill.');
  expect(await violations(page, 'main')).toEqual([]);
  await domain.answer('POST v1/assessment/ExpiryComment', { status: 503, times: 1 });
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText("wasn't sent")).toBeVisible();
  // Nothing is typed again before this press, so the refused comment must have stayed in its
  // field.
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('I was ill.')).toBeVisible();
  // A reload drops what the page held in memory, so the comment has to come back from where it was
  // stored.
  await page.reload();
  await expect(page.getByText('I was ill.')).toBeVisible();
});

test('answers that somebody must read first wait for their result, also when the server refuses them', async ({
  page,
  domain,
}) => {
  const address = `/b2b/assess/assesslist/${enciphered('2')}`;
  await page.goto(`${address}/assessdetails/${enciphered('206')}`);
  await page.getByRole('button', { name: 'Start' }).click();
  await page.getByRole('button', { name: 'Begin' }).click();
  await page.getByRole('textbox').fill('To count heads.');
  // The refusal lies in the text of the answer, not in an error status. The app has to read the
  // body to notice that the answers were not taken.
  await domain.answer('POST v1/assessment/Status', { body: 'Failed', times: 1 });
  await handIn(page);
  await page.getByRole('button', { name: 'Leave, send later' }).click();
  await expect(page.getByRole('alert')).toContainText("haven't arrived yet");
  await page.getByRole('button', { name: 'Send again' }).click();
  await expect(page.getByRole('alert')).toBeHidden();
  const sent = await domain.journal('POST v1/assessment/Status');
  // Comparing both entries with the first proves two things at once: there were exactly two
  // sendings, and the second carried the very same answers.
  expect(sent.map(({ body }) => body)).toEqual([sent[0]!.body, sent[0]!.body]);

  await expect(page.getByText("You've handed this test in.")).toBeVisible();
  // The only attempt is used up, yet the page must not talk of locks or further attempts while the
  // result is still open.
  await expect(page.getByText(/Locked|attempt left|another attempt/)).toBeHidden();
  await page.goto(address);
  await expect(page.locator('app-learning-card')).toContainText('No result yet');
});

test('a further attempt that was left half-way goes on', async ({ page, domain }) => {
  // The attempt has failed but still carries saved activity, which turns Start into Continue. Its
  // percentage of 66.6666667 is shown rounded to two places, as 66.67 %.
  const failed = { count: 1, status: 'Failed', percentage: 66.6666667, activity: 'half of it' };
  const attempts = [{ user: 'maya', assessment: 203, assignment: 0, ...failed }];
  await domain.change({ data: { attempts } });
  await page.goto(details(203));
  await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
  await expect(page.getByText('66.67 %')).toBeVisible();
});

test('a test that has been locked meanwhile does not begin, and the learner hears why', async ({
  page,
  domain,
}) => {
  await page.goto(details(203));
  const start = page.getByRole('button', { name: 'Start' });
  await expect(start).toBeEnabled();
  // The page has already loaded the test as open, and now no attempts are left. The press must
  // therefore ask the server again instead of relying on what was loaded.
  await domain.change({ data: { assessments: [assessment(203, 'Locked now', { attempts: 0 })] } });
  await start.click();
  await expect(page.getByRole('alert')).toContainText('Sorry, Assessment is Locked');
  await expect(start).toBeHidden();
});

test("a course's two tests are taken on its own page", async ({ page, domain }) => {
  await page.goto(`/b2b/elearn/courses/${enciphered('11')}/details/${enciphered('101')}`);
  // The locator is looked up afresh at each use, so it moves on with the current step: first test,
  // course, second test, and at the end none.
  const next = page.locator('[aria-current=step]');
  await next.getByRole('button', { name: 'Start: What you know' }).click();
  await pass(page);
  await expect(next).toContainText('Course');

  // The course is marked as completed in the data rather than played. The reload is needed because
  // the open page knows nothing of that change.
  const run = { user: 'maya', course: 101, communicationid: 7002, courseStatus: 'Completed' };
  await domain.change({ data: { runs: [run] } });
  await page.reload();
  await next.getByRole('button', { name: 'Start: What you have learnt' }).click();
  await pass(page);
  await expect(next).toBeHidden();
  await expect(page.getByRole('button', { name: 'Open', exact: true })).toBeVisible();
  expect(await violations(page, 'main')).toEqual([]);
});

test('a learning path takes the learner in, and offers its next step once a test is passed', async ({
  page,
  domain,
}) => {
  await page.goto(`/b2b/learningpath/details/${enciphered('7')}`);
  await page.getByRole('button', { name: 'Go to this step' }).click();
  await page.getByRole('button', { name: 'Start' }).click();
  await pass(page);
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();
  await expect(heading(page)).toHaveText('What you have learnt');
  // One of two steps is passed, hence 50 %. The pattern allows for any white space between the two
  // parts of the line.
  await expect(page.getByRole('region', { name: 'Welcome' })).toContainText(
    /50 % done\s*· Until .*2099/,
  );
  await page.getByRole('button', { name: 'Start' }).click();
  await pass(page);
  await expect(page.getByRole('dialog')).toBeVisible();
  // The path was not assigned, so going to its first step enrols the learner. The second step must
  // not do so again.
  expect(await domain.journal('POST v1/Catalogue/Enroll')).toHaveLength(1);
});
