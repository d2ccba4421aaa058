import { chromium, type Page } from '@playwright/test';
import { writeFileSync } from 'node:fs';
import config from '../playwright.config';
import { type Class, uniqueId } from '../test-lms/areas/classes.ts';
import type { User } from '../test-lms/domain.ts';
import { expect, returnAfter, test } from './fixture';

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
  sessions: [{ id: 71, name: 'All day', start: `${day(0)}T00:01:00`, end: `${day(0)}T23:59:00` }],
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

  /** Somebody's view of the classes, in a browser that has forgotten the person before. */
  async function enter(
    page: Page,
    signIn: (user: string) => Promise<void>,
    user: string,
    view?: string,
  ) {
    if (page.url() !== 'about:blank') {
      await page.evaluate(() => localStorage.clear());
      await page.context().clearCookies();
    }
    await signIn(user);
    if (view) await press(page, view);
  }

  test('a learner asks for a place, and their manager gives it', async ({ page, signIn }) => {
    await enter(page, signIn, 'sam');
    await classRow(page).getByRole('button', { name: 'Enrol' }).click();
    await press(page, 'Yes');
    await read(page, /Now your manager has to agree/);
    await expect(classRow(page).getByRole('button').last()).toBeFocused();
    await expect(classRow(page)).toContainText('Waiting for your manager');

    await enter(page, signIn, 'mia', "My team's");
    await classRow(page).getByRole('button', { name: 'Requests +1' }).click();
    await press(page, 'Send');
    await read(page, 'Answer at least one request.');
    await page.getByRole('radiogroup', { name: 'Sam Rivers' }).getByLabel('Accept').check();
    await expect(page.getByRole('dialog')).toContainText('1 not sent yet');
    await press(page, 'Send');
    await read(page, 'Your answers are sent.');
    await expect(classRow(page)).toContainText('Free seats: 1');
  });

  test('a trainer takes it and says who was there, and the learner finds that', async ({
    page,
    domain,
    signIn,
  }) => {
    const place = { userStatus: 'Accepted', managerStatus: 'Accepted' } as const;
    const classes = [firstAid({ participants: [{ user: 'sam', ...place }] })];
    await domain.change({ data: { classes } });
    await enter(page, signIn, 'tom', 'I teach');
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
    const [post] = await domain.journal('POST v1/TrainingManagement/Attendance');
    expect(post?.body).toMatchObject({ participants: 'sam|1,nobody|1,', timing_ID: 71 });

    await enter(page, signIn, 'sam');
    await classRow(page).getByRole('button', { name: 'Details' }).click();
    await expect(page.getByRole('heading', { name: 'First aid', level: 1 })).toBeVisible();
    await expect(page.locator('app-agenda')).toContainText('Attended');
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
    await signIn('sam', '/b2b/classroomtraining');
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

  test('an answer whose receipt never comes still shows in the list', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/Timeout/);
    await page.clock.install();
    await signIn('sam', '/b2b/classroomtraining');
    await domain.answer('POST v1/TrainingManagement/AcceptRejectCancel', { lost: 'answer' });
    await classRow(page).getByRole('button', { name: 'Cancel' }).click();
    const question = page.getByRole('dialog', { name: 'Cancel this class?' });
    await question.getByLabel('Reason').fill('I am ill');
    await question.getByRole('button', { name: 'Yes' }).click();
    await expect
      .poll(() => domain.journal('POST v1/TrainingManagement/AcceptRejectCancel'))
      .toHaveLength(1);
    await page.clock.fastForward(30_000);
    await read(page, /didn't reach us/);
    await question.getByRole('button', { name: 'No' }).click();
    await expect(classRow(page)).toContainText('You cancelled');
  });

  test('a list that may be old says so, and comes anew with one press', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await signIn('sam', '/b2b/classroomtraining');
    await classRow(page).getByRole('button', { name: 'Cancel' }).click();
    await domain.answer('GET v1/TrainingManagement/ListView', { status: 500, times: 1 });
    const question = page.getByRole('dialog', { name: 'Cancel this class?' });
    await question.getByLabel('Reason').fill('I am ill');
    await question.getByRole('button', { name: 'Yes' }).click();
    await read(page, "You've cancelled this class.");
    await expect(page.getByText('may be out of date')).toBeVisible();
    await press(page, 'Try again');
    await expect(classRow(page)).toContainText('You cancelled');
    await expect(page.getByText('may be out of date')).toBeHidden();
  });

  test('whoever gives up one day of a class reads on which days they lose their place', async ({
    page,
    domain,
    signIn,
  }) => {
    const days = [1, 2].map((from, at) => {
      const start = `${day(from)}T09:00:00`;
      return { id: 71 + at, name: `Day ${at + 1}`, start, end: start };
    });
    await domain.change({ data: { classes: [{ ...classes[0], sessions: days }] } });
    await signIn('sam', '/b2b/classroomtraining');
    await classRow(page).last().getByRole('button', { name: 'Cancel' }).click();
    const question = page.getByRole('dialog', { name: 'Cancel this class?' });
    for (const one of [1, 2]) {
      const name = new Date(day(one)).toLocaleDateString('en', {
        weekday: 'long',
        timeZone: 'UTC',
      });
      await expect(question).toContainText(name);
    }
    await expect(question).toContainText('all days of the class');
  });

  test('a manager who sends more people than there are seats reads so, and keeps the choice', async ({
    page,
    signIn,
  }) => {
    await signIn('mia', '/b2b/classroomtraining');
    await press(page, "My team's");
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

test.describe('what a trainer has ticked', () => {
  const place = { userStatus: 'Accepted', managerStatus: 'Accepted' } as const;
  const classes = [
    firstAid({
      trainers: [{ user: 'tom', status: 'Accepted' }],
      participants: ['ann', 'sam'].map((user) => ({ user, ...place })),
    }),
  ];
  const switches = { txtSessionTimeout: '20' };
  test.use({ organisation: { users, switches, data: { modules, classes } } });

  const attendance = (page: Page) => page.getByRole('dialog', { name: 'Mark attendance' });
  const box = (page: Page, name: string) => attendance(page).getByRole('checkbox', { name });
  const open = (page: Page) =>
    classRow(page).getByRole('button', { name: 'Mark attendance' }).click();

  test('counts as unsent until the server has it, can be taken back, and is lost to nobody unasked', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await signIn('tom', '/b2b/classroomtraining');
    await press(page, 'I teach');
    await open(page);
    await box(page, 'Ann Rivers').check();
    await box(page, 'Sam Rivers').check();
    await expect(attendance(page)).toContainText('2 not sent yet');
    await attendance(page).getByRole('button', { name: 'Take back: Ann Rivers' }).click();
    await expect(box(page, 'Ann Rivers')).toBeFocused();
    await expect(attendance(page)).toContainText('1 not sent yet');

    for (const leave of [
      () => page.keyboard.press('Escape'),
      () => page.evaluate(() => history.back()),
      () => attendance(page).getByRole('button', { name: 'Close' }).click(),
    ]) {
      const asked = page.waitForEvent('dialog');
      const pressed = leave();
      const question = await asked;
      expect(question.message()).toContain("isn't sent yet");
      await question.dismiss();
      await pressed;
      await expect(box(page, 'Sam Rivers')).toBeChecked();
    }

    // Another device has marked the first of them meanwhile, and one answer gets lost.
    const [own] = structuredClone(classes) as [Class];
    own.participants![0]!.attendance = { 71: 'ABSENT' };
    await box(page, 'Ann Rivers').check();
    await domain.change({ data: { classes: [own] } });
    const post = 'POST v1/TrainingManagement/Attendance';
    await domain.answer(post, { status: 500, times: 1 });
    const send = attendance(page).getByRole('button', { name: 'Mark attendance' });
    await send.click();
    await read(page, /didn't reach us/);
    await expect(attendance(page)).toContainText('1 not sent yet');
    await expect(box(page, 'Ann Rivers')).toBeDisabled();
    await expect(box(page, 'Ann Rivers')).not.toBeChecked();
    await send.click();
    await read(page, 'Attendance is marked.');
    const posts = await domain.journal(post);
    expect(posts.map(({ body }) => (body as { participants: string }).participants)).toEqual([
      'sam|1,',
      'sam|1,',
    ]);
    await open(page);
    await expect(attendance(page)).toContainText('2 of 2 marked');
  });

  for (const [when, minutes, found] of [
    ['the same day', 21, true],
    ['the next day, when nobody can mark it any more', 24 * 60, false],
  ] as const) {
    test(`waits for them after a time-out, ${when}: ${found}`, async ({ page, domain, signIn }) => {
      // Whatever the time is, another 21 minutes belong to the same day.
      const morning = new Date(`${day(0)}T09:00:00`).getTime();
      await domain.moveClock(morning - Date.now());
      await page.clock.install({ time: morning });
      await signIn('tom', '/b2b/classroomtraining');
      await press(page, 'I teach');
      await open(page);
      await box(page, 'Sam Rivers').check();
      await returnAfter(minutes, page, domain, 'tom');
      await expect(attendance(page)).toContainText(found ? '1 not sent yet' : '0 of 2 marked');
      await expect(box(page, 'Sam Rivers')).toBeChecked({ checked: found });
      await expect(attendance(page).getByText('attendance is closed')).toBeVisible({
        visible: !found,
      });
    });
  }
});

test.describe('a class that lasts for days', () => {
  const sessions = [
    { id: 71, name: 'Camp', start: `${day(-1)}T09:00:00`, end: `${day(1)}T17:00:00` },
  ];
  const trainers = [{ user: 'tom', status: 'Accepted' } as const];
  const place = { userStatus: 'Accepted', managerStatus: 'Accepted' } as const;
  const participants = ['ann', 'sam'].map((user) => ({ user, ...place }));
  const classes = [firstAid({ sessions, trainers, participants, capacity: 1, waitingPlaces: 1 })];
  test.use({ organisation: { users, data: { modules, classes } } });

  test('is marked on its second day, and tells who only waits for a seat', async ({
    page,
    signIn,
  }) => {
    await signIn('tom', '/b2b/classroomtraining');
    await press(page, 'I teach');
    await classRow(page).getByRole('button', { name: 'Mark attendance' }).click();
    const attendance = page.getByRole('dialog', { name: 'Mark attendance' });
    await attendance.getByRole('checkbox', { name: 'Ann Rivers' }).check();
    await attendance.getByRole('button', { name: 'Mark attendance' }).click();
    await read(page, 'Attendance is marked.');
    await page.goto('/logout');
    await page.waitForURL(/login/);
    await signIn('sam', '/b2b/classroomtraining');
    await expect(classRow(page)).toContainText('check your seat');
    await classRow(page).getByRole('button', { name: 'Details' }).click();
    await expect(page.locator('app-agenda')).toContainText('Waiting');
    await expect(page.locator('app-agenda')).not.toContainText('You have a place');
  });
});

test('a request for a class arrives with its file, also when the first press failed', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500/);
  await domain.answer('POST v1/TrainingManagement/RequestNewTraining', { status: 500, times: 1 });
  await signIn('sam', '/b2b/classroomtraining/RequestNewTraining');
  await page.getByLabel('Subject').fill('Pumps');
  await page.getByLabel('What should it be about?').fill('How to change a seal');
  const file = { name: 'pump.txt', mimeType: 'text/plain', buffer: Buffer.from('P-7') };
  await page.getByLabel('Attachment').setInputFiles(file);
  await press(page, 'Send');
  await expect(page.getByRole('alert')).toContainText("Your request didn't reach us");
  await press(page, 'Send');
  await expect(page.getByRole('alert')).toContainText('Your training team has your request');
  const [request] = await domain.data<{ RequestFilePath: string }[]>('trainingRequests');
  const uploads = await domain.data<Record<string, string>>('uploads');
  expect(Object.entries(uploads)).toEqual([
    [request?.RequestFilePath, Buffer.from('P-7').toString('base64')],
  ]);
});

/** A film of one picture, as Chromium takes it for its camera. */
function film(luma: Buffer, size: number) {
  const colour = Buffer.alloc((size * size) / 2, 128);
  return Buffer.concat([
    Buffer.from(`YUV4MPEG2 W${size} H${size} F5:1 Ip A1:1 C420mpeg2\nFRAME\n`),
    luma,
    colour,
  ]);
}

test.describe('the codes of a class', () => {
  const data = {
    modules,
    classes: [firstAid({ trainers: [{ user: 'tom', status: 'Accepted' }] })],
  };
  const organisation = { users, switches: { chkModules: ['Qr Code Scanner'] }, data };
  test.use({ organisation });

  test("a learner's browser reads what the trainer shows, and the trainer sees who is there", async ({
    page,
    domain,
    signIn,
  }, info) => {
    await signIn('tom', '/b2b/classroomtraining');
    await press(page, 'I teach');
    await classRow(page).getByRole('button', { name: 'More' }).click();
    await classRow(page).getByRole('button', { name: 'QR codes' }).click();
    const code = page.getByRole('dialog').getByRole('img');
    expect((await code.boundingBox())!.width).toBeGreaterThanOrEqual(200);
    const size = 480;
    const luma = await code.evaluate(async (svg, size) => {
      const image = new Image(size, size);
      const source = new XMLSerializer().serializeToString(svg);
      image.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
      await image.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
      const context = canvas.getContext('2d')!;
      context.drawImage(image, 0, 0, size, size);
      return [...context.getImageData(0, 0, size, size).data].filter((_, at) => at % 4 === 0);
    }, size);
    // A real print would close its window before anybody could look.
    await page.context().addInitScript(() => (window.print = () => undefined));
    const printing = page.waitForEvent('popup');
    await press(page, 'Print');
    const sheet = (await printing).locator('body');
    await expect(sheet).toHaveText(/^\s*First aid → All day\s*[\w ,/]+$/);
    await expect(sheet.locator('svg')).toBeVisible();
    await (await printing).close();

    const path = info.outputPath('code.y4m');
    writeFileSync(path, film(Buffer.from(luma), size));

    const { executablePath, args = [] } = config.use!.launchOptions!;
    const browser = await chromium.launch({
      executablePath,
      args: [
        ...args,
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
        `--use-file-for-fake-video-capture=${path}`,
      ],
    });
    const learner = await browser.newPage({ baseURL: domain.url });
    await learner.goto('/login');
    await learner.locator('input[autocomplete="username"]').fill('sam');
    await learner.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill('Pass-word1');
    await learner.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
    await learner.waitForURL((url) => !/login/.test(url.pathname));
    await learner.goto('/b2b/qrcodescanner');
    await press(learner, 'Scan the code');
    await read(learner, 'You are marked present: First aid, All day.');
    await browser.close();

    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await classRow(page).getByRole('button', { name: 'Mark attendance' }).click();
    await expect(page.getByRole('checkbox', { name: 'Sam Rivers' })).toBeChecked();
  });

  test.describe('on a phone', () => {
    const [one] = data.classes as [Class];
    const scanned = { Unique_ID: uniqueId(one, one.sessions[0]!), Batch_ID: String(one.id) };
    test.use({ phone: { system: 'android', qrCode: JSON.stringify(scanned) } });

    for (const [way, hasNetwork] of [
      ['without a network', false],
      ['that gets no answer', true],
    ] as const)
      test(`a scan ${way} counts once, also when the app was closed before the server had it`, async ({
        page,
        device,
        domain,
        signIn,
      }) => {
        await signIn('sam', '/b2b/qrcodescanner');
        await expect(page.getByRole('button', { name: 'Scan the code' })).toBeVisible();
        const call = 'POST v2/TrainingManagement/MarkAttendanceUsingQRCode';
        if (hasNetwork) {
          await domain.answer(call, { lost: 'request', times: 1 });
          const asked = page.waitForRequest(/MarkAttendance/);
          await press(page, 'Scan the code');
          await asked;
        } else {
          await device.connect('none');
          await read(page, /offline/);
          await press(page, 'Scan the code');
          await read(page, /^Since you are not connected with the internet/);
        }
        await page.goto('about:blank');
        await device.set({ connection: 'wifi' });
        await page.context().setOffline(false);
        await page.goto('/b2b/classroomtraining');
        const posts = async () =>
          (await domain.journal(call)).filter(({ body }) => 'isSync' in (body as object));
        await expect.poll(async () => (await posts()).length, { timeout: 20_000 }).toBe(1);
        const [post] = await posts();
        expect(post?.body).toMatchObject({ isSync: '0', RefUserId: '1', ...scanned });
        const [stored] = await domain.data<Class[]>('classes');
        expect(stored?.participants).toMatchObject([
          { user: 'sam', attendance: { 71: 'PRESENT' } },
        ]);
      });
  });
});
