import type { Locator, Page } from '@playwright/test';
import { expect, returnAfter, test } from './fixture';
import { enciphered } from './launch';

/** Answers the page's next question, and gives what it asked. */
async function answer(page: Page, leaves: boolean, press: () => Promise<void>) {
  const asked = page.waitForEvent('dialog');
  const pressed = press();
  const dialog = await asked;
  await (leaves ? dialog.accept() : dialog.dismiss());
  await pressed;
  return dialog.message();
}

test.describe('what a learner has begun to write', () => {
  test.use({ organisation: { demo: true } });

  const roads: [what: string, address: string, presses: (main: Locator) => Locator[]][] = [
    ['a request for a class', '/b2b/classroomtraining/RequestNewTraining', () => []],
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
  const profile: (typeof roads)[number] = ['a new name', '/b2b/user/profile', () => []];
  for (const [what, address, presses] of [...roads, profile]) {
    test(`${what} is thrown away by nobody unasked`, async ({ page, domain, signIn }) => {
      await domain.change({ switches: { chkFeedBack: ['ELEARN', 'LEARNINGPATH'] } });
      await signIn('maya', address);
      const main = page.getByRole('main');
      for (const one of presses(main)) await one.click();
      const field = main.getByRole('textbox').first();
      await field.fill('More about pumps');
      const leave = () =>
        page.getByRole('navigation', { name: 'Menu' }).getByText('Reports').click();
      expect(await answer(page, false, leave)).toContain("isn't sent yet");
      await expect(field).toHaveValue('More about pumps');
      await answer(page, true, leave);
      await expect(field).toBeHidden();
    });
  }

  const places = [...roads, ['a ticket', '/b2b/support', () => []] as (typeof roads)[number]];
  for (const [what, address, presses] of places) {
    test(`${what} is there again after a time-out`, async ({ page, domain, signIn }) => {
      const switches = { chkFeedBack: ['ELEARN', 'LEARNINGPATH'], txtSessionTimeout: '20' };
      await domain.change({ switches });
      await page.clock.install();
      await signIn('maya', address);
      const main = page.getByRole('main');
      for (const one of presses(main)) await one.click();
      const field = main.getByRole('textbox').first();
      await field.fill('More about pumps');
      await returnAfter(21, page, domain, 'maya');
      await expect(field).toHaveValue('More about pumps');
    });
  }

  test('the reason for a missed test is there again after a time-out', async ({
    page,
    domain,
    signIn,
  }) => {
    const missed = {
      id: 204,
      topicId: 11,
      name: 'Last week',
      expires: '2026-01-01',
      questions: [],
    };
    await domain.change({ switches: { txtSessionTimeout: '20' }, data: { assessments: [missed] } });
    await page.clock.install();
    const [topic, id] = ['11', '204'].map(enciphered);
    await signIn('maya', `/b2b/assess/assesslist/${topic}/assessdetails/${id}`);
    const reason = page.getByLabel('Why did you miss this test?');
    await reason.fill('I was ill.');
    const leave = () => page.getByRole('navigation', { name: 'Menu' }).getByText('Reports').click();
    expect(await answer(page, false, leave)).toContain("isn't sent yet");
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
    await page.route('**/api/v1/Ticket', async (route) => {
      await menu.getByText('Reports').click();
      await expect(subject).toBeHidden();
      await route.fulfill({ status: 503 });
    });
    await page.getByRole('button', { name: 'Send', exact: true }).click();
    const message = page.getByRole('dialog');
    await expect(message).toContainText("didn't reach us");
    await message.getByRole('button', { name: 'OK' }).click();
    await page.goto('/b2b/support');
    await expect(subject).toHaveValue('It stops');
  });

  test('waits for them while another tab has somebody else signed in', async ({
    page,
    context,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/signed as nobody|401/);
    await signIn('maya', '/b2b/classroomtraining/RequestNewTraining');
    const subject = page.getByLabel('Subject');
    await subject.fill('Pumps');
    const other = await context.newPage();
    const comeBack = async (user: string) => {
      await other.getByLabel('User name or email').fill(user);
      await other.getByLabel('Password', { exact: true }).fill(domain.user(user).password);
      await other.getByLabel('Password', { exact: true }).press('Enter');
      await expect(other.getByRole('button', { name: /^My account/ })).toBeVisible();
    };
    await other.goto('/logout');
    await expect(page.getByRole('alert')).toContainText("isn't sent yet");
    await expect(subject).toBeHidden();
    const left: string[] = [];
    page.on('request', (request) => {
      // Scripts may still load ahead.
      if (request.url().includes('/api/')) left.push(request.url());
    });
    await comeBack('henrik');
    await expect(subject).toBeHidden();
    await other.goto('/logout');
    await expect(other.getByLabel('User name or email')).toBeVisible();
    expect(left).toEqual([]);

    await comeBack('maya');
    await expect(subject).toHaveValue('Pumps');
    await page.getByLabel('What should it be about?').fill('How to change a seal');
    await page.getByRole('button', { name: 'Send', exact: true }).click();
    await expect(page.getByRole('alert')).toContainText('Your training team has your request');
    const [request] = await domain.journal('POST v1/TrainingManagement/RequestNewTraining');
    expect(request!.user).toBe('maya');

    await subject.fill('Valves');
    await other.goto('/logout');
    await page.getByRole('button', { name: 'Load again' }).click();
    await expect(page.getByLabel('User name or email')).toBeVisible();
  });
});

test.describe('a registration', () => {
  test.use({ organisation: { demo: 'consumers' } });

  test('half filled in is thrown away by nobody unasked', async ({ page }) => {
    await page.goto('/b2cinvestorregistration');
    const name = page.getByLabel('First name', { exact: true });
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
    await page.evaluate(() => history.back());
    await expect(question).toBeHidden();
    await answer(page, false, () => page.getByRole('banner').getByText('About us').click());
    await ask.click();
    await expect(question).toHaveValue('No code comes.');
  });
});

test.describe("the feedback that the consumers' home asks for", () => {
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

  test('keeps what is written until it is sent or given up', async ({ page, domain }) => {
    await domain.change({ switches: { rbtJWTSSO: 'Yes' } });
    await page.goto('/jwtauthenticate?token=abc');
    await page.waitForURL('**/b2c/index');
    const owed = page.getByRole('dialog');
    await owed.getByText('Wishes').click();
    const field = owed.getByRole('textbox');
    await field.fill('More about pumps');
    for (const press of [
      () => owed.getByRole('button', { name: 'Close' }).click(),
      () => owed.getByRole('button', { name: 'Later' }).click(),
    ]) {
      await answer(page, false, press);
      await expect(field).toHaveValue('More about pumps');
    }
    await answer(page, true, () => owed.getByRole('button', { name: 'Later' }).click());
    await expect(owed).toBeHidden();
  });
});
