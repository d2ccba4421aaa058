// Learning paths on a phone that loses its network: what was taken along opens, and nothing is lost.
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, learner, test, type Phone } from './fixture';
import { localData } from './phone-files';

const colleague = { ...learner, id: 2, UserCode: 'kim', FirstName: 'Kim' };
const scorm = (id: number, name: string, folder: string) => ({
  id,
  topicId: 1,
  name,
  type: 'SCORM Course',
  launchURL: `/Courses/${folder}`,
});
const step = (ModuleID: number, more = {}) => ({
  Step: 'ELEARNING',
  ModuleID,
  IsLinear: true,
  ...more,
});
const path = (steps: object[]) => ({
  REF_LP_ID: 9,
  LearningPath_Name: 'Before you travel',
  steps,
  documents: [{ StepNo: 1, DocumentID: 4, DocumentUrl: '/Courses/media/first-aid.png' }],
});

test.use({
  phone: { system: 'android' },
  organisation: {
    users: [learner, colleague],
    answerTime: 100,
    switches: { txtRetentionPeriodForOfflineApp: '10080' },
    data: {
      topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Travel' }],
      courses: [
        scorm(5, 'Sit well', 'desk-setup'),
        {
          id: 7,
          topicId: 1,
          name: 'Way out',
          type: 'Single File Course',
          downloadURL: '/Courses/media/fire-plan.pdf',
        },
        scorm(8, 'Odd mails', 'phishing-in-5'),
      ],
      learningPaths: [path([step(5), step(7)])],
    },
  },
});

const card = (page: Page, name: string) =>
  page.locator('lp-module-comp').filter({ has: page.getByRole('heading', { name }) });

/** Starts the app anew. */
async function openPath(page: Page) {
  await page.goto('about:blank');
  await page.goto('/b2b/learningpath');
  await page.getByRole('link', { name: 'Before you travel', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Before you travel');
}

async function unfold(page: Page, name: string) {
  const one = card(page, name);
  if (
    !(await one
      .locator('details')
      .getAttribute('open')
      .then((open) => open !== null))
  ) {
    await one.locator('summary').click();
  }
  return one;
}

async function takeAlong(page: Page, name: string) {
  const one = await unfold(page, name);
  await one.getByRole('button', { name: `Download: ${name}` }).click();
  await expect(one.getByText('On this phone')).toBeVisible();
}

const lose = async (page: Page, device: Phone) => {
  await device.connect('none');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
};

test('steps taken in a tunnel reach the server, and complete the path', async ({
  page,
  domain,
  device,
  signIn,
  expectProblem,
}) => {
  expectProblem(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse/);
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Sit well');
  await takeAlong(page, 'Way out');
  // The order holds offline, too.
  await expect(page.getByRole('button', { name: /^Play offline/ })).toHaveCount(1);
  await lose(page, device);

  await openPath(page);
  expect(await violations(page, 'main')).toEqual([]);
  await page.getByRole('button', { name: 'Play offline: Sit well' }).click();
  const content = page.frameLocator('#offlinecourseHolder');
  for (const name of ['Start', 'Next', 'Finish'])
    await content.getByRole('button', { name }).click();
  await expect(page.getByText('50 % done')).toBeVisible();
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  await expect(page.getByText('100 % done')).toBeVisible();
  await expect
    .poll(() => localData(page, 'OffileStoreLearningpathIDStatus'))
    .toContainEqual(expect.objectContaining({ Percentage: 100 }));
  await page.goto('about:blank');
  await page.goto('/b2b/learningpath');
  await expect(page.locator('app-path-card')).toContainText('Completed');
  expect(await domain.data('pathProgress')).toEqual([]);

  await device.connect('wifi');
  await expect
    .poll(() => domain.data<{ percentage: number }[]>('pathProgress'))
    .toMatchObject([{ path: 9, percentage: 100 }]);
  const runs = async () =>
    (await domain.data<{ course: number; courseStatus: string }[]>('runs'))
      .map(({ course, courseStatus }) => `${course} ${courseStatus}`)
      .sort();
  await expect.poll(runs).toEqual(['5 Completed', '7 Completed']);
});
