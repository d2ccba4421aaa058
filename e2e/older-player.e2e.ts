/*
 * Takes learners through learning paths that open by an enciphered id, in a browser and on an
 * Android phone. The browser test finishes a film and a course in windows of their own, and
 * compares the percentage on the page with the status calls that reached the test server. The
 * phone tests enrol in a path and play a downloaded course offline, whose result has to reach the
 * server's runs once there is a network again.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { enciphered } from './launch';

const start = (page: Page) => page.getByRole('button', { name: /^(Start|Continue)$/ });
/**
 * Finds a step by the heading inside it, so that checks of its text and button can't match a
 * neighbouring step.
 */
const step = (page: Page, name: string) =>
  page.locator('lp-module-comp').filter({ has: page.getByRole('heading', { name }) });

test.describe('the older player of a learning path', () => {
  // With no runs and no progress on record the path starts at 0 %, from which the later 25 and 50
  // are counted.
  test.use({ organisation: { demo: true, data: { runs: [], pathProgress: [] } } });

  test('opens by its address, and shows how far each course has brought the learner', async ({
    page,
    domain,
    signIn,
  }) => {
    // Other paths that lead through the same course hear of it, too.
    const told = async () =>
      (await domain.journal('POST v1/LearningPath/Status'))
        .map(({ path }) => new URLSearchParams(path.split('?')[1]))
        .filter((query) => query.get('Ref_LP_ID') === '7')
        .map((query) => `${query.get('Action')} ${query.get('Module_ID')}`);
    await signIn(
      'priya',
      `/b2b/learningpath/withcoursedetails/${encodeURIComponent(enciphered('7'))}`,
    );
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Welcome to Acme');
    await expect(page.getByText('0 % done')).toBeVisible();
    await expect(step(page, 'Handling personal data')).toContainText('Locked');
    expect(await violations(page, 'main')).toEqual([]);

    // The wait begins before the click, as a window that opened in between would be missed.
    const film = page.waitForEvent('popup');
    await start(page).click();
    const filmWindow = await film;
    // Each call is reduced to its action and module, in the order of the journal. Opening the film
    // and finishing it make three calls, and the exact comparison also fails on a fourth.
    const filmDone = ['LastAccessedDate 102', 'Percentage 102', 'LastAccessedDate 102'];
    await expect.poll(told).toEqual(filmDone);
    await filmWindow.close();
    await expect(page.getByText('25 % done')).toBeVisible();
    await expect(step(page, 'Using an extinguisher')).toContainText('Completed');

    const course = page.waitForEvent('popup');
    await start(page).click();
    const window = await course;
    // The window closes in answer to LMSFinish, so this wait has to begin before the calls below.
    const closed = window.waitForEvent('close');
    const content = window.frameLocator('#courseHolder');
    await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
    // Speaks to the API on the player's window directly, as a course would, instead of clicking
    // through the content.
    await window.evaluate(() => {
      const { API } = globalThis as unknown as {
        API: Record<string, (...texts: string[]) => void>;
      };
      API['LMSSetValue']!('cmi.core.lesson_status', 'completed');
      API['LMSFinish']!('');
    });
    await closed;
    await expect(page.getByText('50 % done')).toBeVisible();
    // This step was locked at 0 % and opens once the film and the course are done.
    await expect(step(page, 'Handling personal data').getByRole('button')).toHaveText('Start');
    expect(await domain.journal('POST v2/LearningPath/Status')).toEqual([]);
  });
});

test.describe('the older player on a phone', () => {
  const course = (id: number, name: string) => ({
    id,
    topicId: 1,
    name,
    type: 'SCORM Course',
    launchURL: '/Courses/desk-setup',
  });
  // Path 9 has two steps, so one finished course makes 50 %. Path 10 isn't assigned, so the
  // learner has to enrol before its step can open.
  test.use({
    phone: { system: 'android' },
    organisation: {
      answerTime: 100,
      switches: { txtRetentionPeriodForOfflineApp: '10080' },
      data: {
        courses: [course(5, 'Sit well'), course(6, 'Stand well')],
        learningPaths: [
          {
            REF_LP_ID: 9,
            LearningPath_Name: 'Before you travel',
            steps: [5, 6].map((ModuleID) => ({ Step: 'ELEARNING', ModuleID })),
          },
          {
            REF_LP_ID: 10,
            LearningPath_Name: 'For those who stand',
            assigned: false,
            steps: [{ Step: 'ELEARNING', ModuleID: 6 }],
          },
        ],
      },
    },
  });

  test('takes the learner into a path and opens its first step', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn(
      'sam',
      `/b2b/learningpath/withcoursedetails/${encodeURIComponent(enciphered('10'))}`,
    );
    await page.getByRole('button', { name: 'Enrol' }).click();
    await expect
      .poll(async () => (await domain.journal('POST v1/LearningPath/Status')).length)
      .toBe(1);
    // On the phone the course opens in nested frames of the same page, not in a window of its own.
    const content = page.frameLocator('iframe').frameLocator('#courseHolder');
    await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
  });

  test('plays a course without a network, and has it counted with one', async ({
    page,
    domain,
    device,
    signIn,
  }) => {
    await signIn(
      'sam',
      `/b2b/learningpath/withcoursedetails/${encodeURIComponent(enciphered('9'))}`,
    );
    await page.getByRole('button', { name: 'Download: Sit well' }).click();
    // The download has to be complete before the network goes, or there would be nothing to play.
    await expect(page.getByText('On this phone')).toBeVisible();
    const press = { LogType: 'Learning paths', Action: 'Download button clicked' };
    await expect
      .poll(async () => (await domain.journal('POST Admin/Logging')).map(({ body }) => body))
      .toContainEqual(expect.objectContaining(press));
    await device.loseNetwork();
    await page.getByRole('button', { name: 'Play offline: Sit well' }).click();
    const content = page.frameLocator('#offlinecourseHolder');
    for (const name of ['Start', 'Next', 'Finish']) {
      await content.getByRole('button', { name }).click();
    }
    // The phone is still offline here, so the step must show its result before the server can know
    // of it.
    await expect(step(page, 'Sit well')).toContainText('Completed');

    await device.connect('wifi');
    await expect(page.getByText('50 % done')).toBeVisible();
    const [run] = await domain.data<{ courseStatus: string }[]>('runs');
    expect(run).toMatchObject({ course: 5, courseStatus: 'Completed' });
  });
});
