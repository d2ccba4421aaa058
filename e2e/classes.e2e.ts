import type { Page } from '@playwright/test';
import type { Class } from '../test-lms/areas/classes.ts';
import type { User } from '../test-lms/domain.ts';
import { expect, test } from './fixture';

const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

const person = (id: number, UserCode: string, FirstName: string, role = ''): User => ({
  id,
  UserCode,
  password: 'Pass-word1',
  FirstName,
  LastName: 'Rivers',
  Email: `${UserCode}@test.example`,
  UserRole: JSON.stringify([{ USER: 'USER', [role || 'MANAGER']: role || '-' }]),
});
const users = [
  person(1, 'sam', 'Sam'),
  person(2, 'mia', 'Mia', 'MANAGER'),
  person(3, 'tom', 'Tom', 'TRAINER'),
  person(4, 'ann', 'Ann'),
];

const always: [string, string] = [day(-9), day(9)];
const firstAid = (changes: Partial<Class> = {}): Class => ({
  id: 7,
  code: 'FA-7',
  name: 'First aid',
  capacity: 2,
  sessions: [{ id: 71, name: 'Morning', start: `${day(0)}T09:00:00`, end: `${day(0)}T12:00:00` }],
  trainers: [{ user: 'tom' }],
  selfNomination: always,
  sendNomination: always,
  acceptance: always,
  ...changes,
});
const modules = [
  { Name: 'CLASSROOMTRAINING', path: '/classroomtraining', type: 'MENU' },
  { Name: 'QRCODESCANNER', path: '/qrcodescanner', type: 'MENU' },
];

const classRow = (page: Page) => page.locator('app-training-row', { hasText: 'First aid' });
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();
/** Reads the acknowledgement and closes it. */
async function read(page: Page, text: string | RegExp) {
  await expect(page.locator('#m_modal_text')).toHaveText(text);
  await press(page, 'OK');
}

test.describe('one class', () => {
  test.use({ organisation: { users, data: { modules, classes: [firstAid()] } } });

  test('learner, manager and trainer each find what the others have answered', async ({
    page,
    domain,
    signIn,
  }) => {
    const enter = async (user: string, view: string) => {
      if (page.url() !== 'about:blank') {
        await page.evaluate(() => localStorage.clear());
        await page.context().clearCookies();
      }
      await signIn(user);
      await page.goto('/b2b/classroomtraining');
      await press(page, view);
    };

    await enter('sam', 'My classes');
    await classRow(page).getByRole('button', { name: 'Enrol' }).click();
    await press(page, 'Yes');
    await read(page, /Now your manager has to agree/);
    await expect(classRow(page)).toContainText('Waiting for your manager');

    await enter('mia', "My team's classes");
    await classRow(page).getByRole('button', { name: 'Requests +1' }).click();
    await press(page, 'Send');
    await read(page, 'Answer at least one request.');
    await page.getByRole('radiogroup', { name: 'Sam Rivers' }).getByLabel('Accept').check();
    await press(page, 'Send');
    await read(page, 'Your answers are sent.');
    await expect(classRow(page)).toContainText('Free seats: 1');

    await enter('tom', 'Classes that I teach');
    await classRow(page).getByRole('button', { name: 'Accept' }).click();
    await press(page, 'Yes');
    await read(page, /This class is yours/);
    await classRow(page).getByRole('button', { name: 'Mark attendance' }).click();
    const attendance = page.getByRole('dialog', { name: 'Mark attendance' });
    await attendance.getByRole('checkbox', { name: 'Sam Rivers' }).check();
    await attendance.getByRole('button', { name: 'Somebody is not on the list?' }).click();
    await attendance.getByRole('textbox', { name: 'User code' }).fill('nobody');
    await attendance.getByRole('button', { name: 'Add' }).click();
    await attendance.getByRole('checkbox', { name: 'nobody' }).check();
    await attendance.getByRole('button', { name: 'Mark attendance' }).click();
    await read(page, /^The User Code nobody is Invalid\. /);
    await expect(attendance.getByRole('checkbox', { name: 'Sam Rivers' })).toBeDisabled();
    await expect(attendance).toContainText('1 of 1 marked');

    await enter('sam', 'My classes');
    await classRow(page).getByRole('button', { name: 'Details' }).click();
    await expect(page.getByRole('heading', { name: 'First aid', level: 1 })).toBeVisible();
    await expect(page.locator('app-agenda')).toContainText('Attended');
    const [post] = await domain.journal('POST v1/TrainingManagement/Attendance');
    expect(post?.body).toMatchObject({ participants: 'sam|1,nobody|1,', timing_ID: 71 });
  });
});

test.describe('a class of tomorrow', () => {
  const start = `${day(1)}T09:00:00`;
  const sessions = [{ id: 71, name: 'Morning', start, end: start }];
  const place = { userStatus: 'Accepted', managerStatus: 'Accepted' } as const;
  const participants = [{ user: 'sam', ...place }];
  const classes = [firstAid({ sessions, participants, capacity: 2 })];
  test.use({ organisation: { users, data: { modules, classes } } });

  test('a reason that did not reach the server is still there, and goes out with one press', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await domain.answer('POST v1/TrainingManagement/AcceptRejectCancel', { status: 500, times: 1 });
    await signIn('sam');
    await page.goto('/b2b/classroomtraining');
    await classRow(page).getByRole('button', { name: 'Cancel' }).click();
    const question = page.getByRole('dialog', { name: 'Cancel this class?' });
    await expect(question.getByRole('button', { name: 'Yes' })).toBeDisabled();
    await question.getByLabel('Reason').fill('I am ill');
    await question.getByRole('button', { name: 'Yes' }).click();
    await read(page, /didn't reach us/);
    await expect(question.getByLabel('Reason')).toHaveValue('I am ill');
    await question.getByRole('button', { name: 'Yes' }).click();
    await read(page, "You've cancelled this class.");
    await expect(classRow(page)).toContainText('You cancelled');
    const posts = await domain.journal('POST v1/TrainingManagement/AcceptRejectCancel');
    expect(posts.map(({ body }) => (body as { reason: string }).reason)).toEqual([
      'I am ill',
      'I am ill',
    ]);
  });

  test('a manager who sends more people than there are seats reads so, and keeps the choice', async ({
    page,
    signIn,
  }) => {
    await signIn('mia');
    await page.goto('/b2b/classroomtraining');
    await press(page, "My team's classes");
    await classRow(page).getByRole('button', { name: 'Send people' }).click();
    const people = page.getByRole('dialog', { name: 'Send people' });
    await expect(people.getByRole('checkbox', { name: /Sam Rivers/ })).toBeDisabled();
    await people.getByRole('checkbox', { name: 'Tom Rivers' }).check();
    await people.getByRole('checkbox', { name: 'Ann Rivers' }).check();
    await people.getByRole('button', { name: 'Send people' }).click();
    await read(page, 'There are not enough places left in this class.');
    await people.getByRole('checkbox', { name: 'Tom Rivers' }).uncheck();
    await people.getByRole('button', { name: 'Send people' }).click();
    await read(page, 'Your people are invited.');
    await expect(people).toBeHidden();
  });
});
