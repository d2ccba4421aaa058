/*
 * Checks that words somebody has begun to write aren't lost: they outlast another page, a
 * time-out, a reload and a failed sending, and are gone after a sign-out by hand. Drafts of
 * signed-in learners are looked for again where they were written, while a registration asks
 * before it is left. Where a question is expected, the press goes through "answer", which replies
 * and hands back its words. The time-out tests replace the page's clock before signing in, so that
 * the time can be made to pass.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, returnAfter, test } from './fixture';
import { enciphered } from './launch';

/** Answers the page's next question, and gives what it asked. */
async function answer(page: Page, leaves: boolean, press: () => Promise<void>) {
  const asked = page.waitForEvent('dialog');
  // The press is started but not awaited yet: it may not finish while the dialog is open, so
  // awaiting it first could hang. Only after the reply is it waited for.
  const pressed = press();
  const dialog = await asked;
  await (leaves ? dialog.accept() : dialog.dismiss());
  await pressed;
  return dialog.message();
}

test.describe('what a learner has begun to write', () => {
  test.use({ organisation: { demo: true } });

  // The last entry gives the clicks that lead to the text field, in their order. Locators look
  // only when used, so the second may name something that the first click brings up.
  const roads: [what: string, address: string, presses: (main: Locator) => Locator[]][] = [
    ['a request for a class', '/b2b/classroomtraining/RequestNewTraining', () => []],
    ['a ticket', '/b2b/support', () => []],
    ['a new name', '/b2b/user/profile', () => []],
    [
      'feedback from the list',
      '/b2b/feedback/feedbacklist',
      (main) => [main.getByText('A desk that suits you').first()],
    ],
    [
      'feedback on a path',
      '/b2b/learningpath',
      (main) => [
        main.getByRole('link', { name: 'Welcome to Acme', exact: true }),
        main.getByRole('button', { name: 'Give feedback' }).first(),
      ],
    ],
  ];
  for (const [what, address, presses] of roads) {
    test(`${what} waits while they are on another page, and after a time-out`, async ({
      page,
      domain,
      signIn,
    }) => {
      // The sign-in is to last 20, and the test comes back after 21, just past the limit.
      const switches = { chkFeedBack: ['ELEARN', 'LEARNINGPATH'], txtSessionTimeout: '20' };
      await domain.change({ switches });
      await page.clock.install();
      await signIn('maya', address);
      const main = page.getByRole('main');
      for (const one of presses(main)) await one.click();
      const field = main.getByRole('textbox').first();
      await field.fill('More about pumps');
      await page.getByRole('navigation', { name: 'Menu' }).getByText('Reports').click();
      // The old field has to be gone first. Otherwise the value found after "Back" could be that
      // of a field that was never taken away.
      await expect(field).toBeHidden();
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      await expect(field).toHaveValue('More about pumps');
      await returnAfter(21, page, domain, 'maya');
      await expect(field).toHaveValue('More about pumps');
    });
  }

  test('the reason for a missed test is there again after a time-out', async ({
    page,
    domain,
    signIn,
  }) => {
    // The test isn't begun here, so it needs no questions.
    const missed = {
      id: 204,
      topicId: 11,
      name: 'Last week',
      expires: '2026-01-01',
      questions: [],
    };
    await domain.change({ switches: { txtSessionTimeout: '20' }, data: { assessments: [missed] } });
    await page.clock.install();
    // These have to match the topic and the id of the missed test above, as they make up its
    // address.
    const [topic, id] = ['11', '204'].map(enciphered);
    await signIn('maya', `/b2b/assess/assesslist/${topic}/assessdetails/${id}`);
    const reason = page.getByLabel('Why did you miss this test?');
    await reason.fill('I was ill.');
    await returnAfter(21, page, domain, 'maya');
    await expect(reason).toHaveValue('I was ill.');
  });

  test('a ticket is there again after a reload, and when it could not be sent after they had gone on', async ({
    page,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/status of 503|HttpErrorResponse/);
    await signIn('maya', '/b2b/support');
    const subject = page.getByLabel('Subject');
    await subject.fill('It stops');
    await page.getByLabel('Your message').fill('After a minute.');
    await page.reload();
    await expect(subject).toHaveValue('It stops');

    const menu = page.getByRole('navigation', { name: 'Menu' });
    // The request is held while the learner goes on to another page, and fails only when the form
    // is gone. So the failure has to be told elsewhere, and the text kept without the form's help.
    await page.route('**/api/v1/Ticket', async (route) => {
      await menu.getByText('Reports').click();
      await expect(subject).toBeHidden();
      await route.fulfill({ status: 503 });
    });
    await page.getByRole('button', { name: 'Send', exact: true }).click();
    const message = page.getByRole('dialog');
    await expect(message).toContainText("didn't reach us");
    await message.getByRole('button', { name: 'OK' }).click();
    // This loads the site anew, so the text can't come from the memory of the page before.
    await page.goto('/b2b/support');
    await expect(subject).toHaveValue('It stops');
  });

  test('goes with them when they sign out by hand, from whichever tab, and they are asked', async ({
    page,
    context,
    signIn,
  }) => {
    await signIn('maya', '/b2b/classroomtraining/RequestNewTraining');
    const subject = page.getByLabel('Subject');
    await subject.fill('Pumps');
    // A page of the same context shares storage and sign-in with the first, as a second tab would.
    const other = await context.newPage();
    await other.goto('/b2b/report');
    const signOut = async () => {
      await other.getByRole('button', { name: /^My account/ }).click();
      await other.getByRole('button', { name: 'Sign out' }).click();
    };
    // The question appears in the tab where nothing was written, so it has to know of the text in
    // the other one. Dismissing it leaves the learner signed in.
    expect(await answer(other, false, signOut)).toContain("isn't sent yet");
    await page.reload();
    await expect(subject).toHaveValue('Pumps');
    // The first attempt was broken off with the account menu open. It is closed here, because
    // "signOut" begins by opening it.
    await other.keyboard.press('Escape');
    await answer(other, true, signOut);
    await expect(other.getByLabel('User name or email')).toBeVisible();
    // The page starts anew, and keeps nothing of them either.
    await expect(page.getByLabel('User name or email')).toBeVisible();
    // getItem gives null for a key that doesn't exist, so not even an empty entry may remain.
    expect(await page.evaluate(() => localStorage.getItem('leftWords'))).toBeNull();
    await signIn('maya', '/b2b/classroomtraining/RequestNewTraining');
    // The same learner signs in again, so the empty field shows that the text was thrown away and
    // not merely hidden from others.
    await expect(subject).toHaveValue('');
  });
});

test.describe('a registration', () => {
  test.use({ organisation: { demo: 'consumers' } });

  test('half filled in is thrown away by nobody unasked', async ({ page }) => {
    await page.goto('/b2cinvestorregistration');
    const name = page.getByLabel('First name', { exact: true });
    // This is a function so that "answer" can start to listen before the click happens.
    const leave = () => page.getByRole('banner').getByText('About us').click();
    await name.fill('Zoë');
    await answer(page, false, leave);
    await expect(name).toHaveValue('Zoë');
    await answer(page, true, leave);
    await expect(name).toBeHidden();
  });

  test('keeps a question to the organisation until it is sent', async ({ page }) => {
    await page.goto('/b2cinvestorregistration');
    const ask = page.getByRole('button', { name: 'Contact us' });
    const question = page.getByRole('dialog').getByLabel('Your question');
    await ask.click();
    await question.fill('No code comes.');
    // Going back closes the dialog here and leaves the registration open, as the button pressed
    // further down is still there.
    await page.evaluate(() => history.back());
    await expect(question).toBeHidden();
    // The question counts as unsent although its dialog is closed, so leaving the page still asks.
    // The reply is to stay.
    await answer(page, false, () => page.getByRole('banner').getByText('About us').click());
    await ask.click();
    await expect(question).toHaveValue('No code comes.');
  });
});

test.describe("the feedback that the consumers' home asks for", () => {
  // The token, the feedback owed and the welcome that was read all belong to this one user. The
  // feedback points to form 9, which is the key under "feedbackForms".
  const user = 'nora@mail.example';
  const question = { Ref_FQ_ID: 1, Ref_CQM_ID: 11, Question: 'Any wishes?', IsMandatory: false };
  test.use({
    organisation: {
      demo: 'consumers',
      data: {
        siteTokens: [{ token: 'abc', emailID: user, distributorId: '7', userType: 'I' }],
        feedbackForms: { 9: { FeedbackForm: [{ ...question, QuestionType: 'Subjective' }] } },
        pendingFeedback: [
          { user, module_ID: 1, moduleType: 'SURVEY', ModuleName: 'Wishes', feedback_FromID: 9 },
        ],
        // Nothing is asked of anybody before they have read the welcome.
        walkthroughs: [{ user, stage: 'HomepageHeaderTutorialUser', platform: 'WEB', done: true }],
      },
    },
  });

  test('keeps what is written for later', async ({ page, domain }) => {
    // The switch is set before the address with the token is opened, as the page has to find it on
    // then.
    await domain.change({ switches: { rbtJWTSSO: 'Yes' } });
    await page.goto('/jwtauthenticate?token=abc');
    await page.waitForURL('**/b2c/index');
    const owed = page.getByRole('dialog');
    await owed.getByText('Wishes').click();
    await owed.getByRole('textbox').fill('More about pumps');
    await owed.getByRole('button', { name: 'Later' }).click();
    await expect(owed).toBeHidden();
    // The text was written in a dialog on the home page and has to turn up in the list of
    // feedback, after a fresh load.
    await page.goto('/b2c/feedback/feedbacklist');
    await expect(page.getByRole('textbox').last()).toHaveValue('More about pumps');
  });
});
