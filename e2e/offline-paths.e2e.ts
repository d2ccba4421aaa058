// Learning paths on a phone that loses its network: what was taken along opens, and nothing is lost.
import type { Locator, Page } from '@playwright/test';
import { violations } from './accessibility';
import { closeMessage, expect, learner, test } from './fixture';
import { localData } from './phone-files';

/**
 * Copies the learner and changes only what tells the two apart, so that differences in a test come
 * from the person and not from the set-up.
 */
const colleague = { ...learner, id: 2, UserCode: 'kim', FirstName: 'Kim' };
const scorm = (id: number, name: string, folder: string) => ({
  id,
  topicId: 1,
  name,
  type: 'SCORM Course',
  launchURL: `/Courses/${folder}`,
});
/**
 * The extra fields are spread last and can therefore override the defaults, IsLinear among them.
 */
const step = (ModuleID: number, more = {}) => ({
  Step: 'ELEARNING',
  ModuleID,
  IsLinear: true,
  ...more,
});
/**
 * Just the steps vary. The ID stays 9, which the assignment numbers further down build on, and a
 * test that needs other documents spreads this object and replaces them.
 */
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
    answerTime: 0,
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

/**
 * A heading's name matches on a part of it, so no module's name may be contained in another's on
 * the same path.
 */
const card = (page: Page, name: string) =>
  page.locator('lp-module-comp').filter({ has: page.getByRole('heading', { name }) });

/** Starts the app anew. */
async function openPath(page: Page) {
  // The blank page unloads the app first. What follows has to come from the phone's storage or the
  // server, not from memory.
  await page.goto('about:blank');
  await page.goto('/b2b/learningpath');
  await page.getByRole('link', { name: 'Before you travel', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Before you travel');
}

async function unfold(page: Page, name: string) {
  const one = card(page, name);
  // An open details element has an empty string as its attribute and a closed one has null, hence
  // the comparison with null. Clicking the summary of an open one would fold it up again.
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
  // Callers may cut the network right after this, so the download must have ended here.
  await expect(one.getByText('On this phone')).toBeVisible();
}

test('steps taken in a tunnel reach the server, and complete the path', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Sit well');
  await takeAlong(page, 'Way out');
  // The order holds offline, too.
  await expect(page.getByRole('button', { name: /^Play offline/ })).toHaveCount(1);
  await device.loseNetwork();

  // The app is started again without a network, so the path and its steps have to come from the
  // phone.
  await openPath(page);
  expect(await violations(page, 'main')).toEqual([]);
  await page.getByRole('button', { name: 'Play offline: Sit well' }).click();
  const content = page.frameLocator('#offlinecourseHolder');
  // The course runs in a frame, and these buttons must be pressed in this order to finish it.
  for (const name of ['Start', 'Next', 'Finish'])
    await content.getByRole('button', { name }).click();
  // One of two steps is done, which makes 50 %. The file course after it counts as soon as it is
  // opened, which makes 100 %.
  await expect(page.getByText('50 % done')).toBeVisible();
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  await expect(page.getByText('100 % done')).toBeVisible();
  // The page is about to be unloaded, so the test waits until the result is really in the phone's
  // storage.
  await expect
    .poll(() => localData(page, 'OffileStoreLearningpathIDStatus'))
    .toContainEqual(expect.objectContaining({ Percentage: 100 }));
  await page.goto('about:blank');
  await page.goto('/b2b/learningpath');
  await expect(page.locator('app-path-card')).toContainText('Completed');
  // There is still no network, so "Completed" above can't have come from the server.
  expect(await domain.data('pathProgress')).toEqual([]);

  await device.connect('wifi');
  await expect
    .poll(() => domain.data<{ percentage: number }[]>('pathProgress'))
    .toMatchObject([{ path: 9, percentage: 100 }]);
  // Each run becomes a string such as "5 Completed". The sorted list is compared as a whole, so a
  // run that was sent twice would show up as an extra entry.
  const runs = async () =>
    (await domain.data<{ course: number; courseStatus: string }[]>('runs'))
      .map(({ course, courseStatus }) => `${course} ${courseStatus}`)
      .sort();
  await expect.poll(runs).toEqual(['5 Completed', '7 Completed']);
});

test('the phone follows an editor who takes a step out, moves one and adds one', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Way out');
  const desk = await unfold(page, 'Sit well');
  await desk.getByRole('button', { name: 'Documents' }).click();
  await page.getByRole('button', { name: 'first-aid.png' }).click();
  // The list is joined into one string, so that the file's name is found inside a longer entry.
  await expect.poll(async () => (await device.asked()).join()).toContain('first-aid.png');

  // One step goes, one moves, and one is new.
  await domain.change({ data: { learningPaths: [path([step(7), step(8)])] } });
  await openPath(page);
  // An array here checks number and order together: course 5 is gone, 7 has moved from second to
  // first, and 8 is new.
  await expect(page.getByRole('heading', { level: 3 })).toHaveText(['Way out', 'Odd mails']);
  await device.loseNetwork();
  // This course was taken along as the second step. Its download must still be found now that it
  // is the first, and one of two steps gives 50 %.
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  await expect(page.getByText('50 % done')).toBeVisible();
  await expect(page.getByText('Your latest results are safe on this phone')).toBeVisible();
  await device.connect('wifi');
  await expect.poll(() => domain.data('pathProgress')).toMatchObject([{ percentage: 50 }]);
});

test('two learners share a phone, each with their own progress', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  // Nobody opens this second path while there is a network, so the phone has no details of it to
  // show later.
  const other = { REF_LP_ID: 10, LearningPath_Name: 'On the way', steps: [step(5)] };
  await domain.change({ data: { learningPaths: [path([step(7), step(8)]), other] } });
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Way out');
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  await expect(page.getByText('50 % done')).toBeVisible();

  await page.goto('/logout');
  await page.waitForURL(/login/);
  await signIn('kim');
  await openPath(page);
  // The match is exact because "50 % done", sam's progress, contains "0 % done" as well.
  await expect(page.getByText('0 % done', { exact: true })).toBeVisible();
  await takeAlong(page, 'Way out');
  await device.loseNetwork();
  await page.goto('/b2b/learningpath');
  await page.getByRole('link', { name: 'On the way', exact: true }).click();
  // The list of paths is there offline, but a path that was never opened can only explain itself.
  // The way back to the one taken along must keep working.
  await expect(page.getByText("You haven't opened this learning path on this phone")).toBeVisible();
  await page.getByRole('button', { name: 'All learning paths' }).click();
  await page.getByRole('link', { name: 'Before you travel', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Play offline: Way out' })).toBeVisible();
  // One record per learner for the same path is expected, so kim's mustn't replace sam's. The IDs
  // are turned into strings so that the check doesn't depend on how they are stored.
  const paths = await localData<{ Ref_UserId: number }[]>(page, 'LPWithCourseDetails');
  expect(paths.map(({ Ref_UserId }) => String(Ref_UserId))).toEqual(['1', '2']);
});

test('a path is complete although the app was closed as soon as its last step had opened', async ({
  page,
  domain,
  signIn,
}) => {
  await domain.change({ data: { learningPaths: [path([step(7)])] } });
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Way out');
  // The page never hears of it.
  await domain.answer(`GET v2/LearningPath/${learner.id * 1000 + 9}`, { lost: 'answer' });
  // The answer that gets lost is for assignment 1009, from learner 1 and path 9: 1 * 1000 + 9.
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  // The server must have the step's run before the app is closed, or there would be nothing to
  // complete the path with.
  await expect.poll(() => domain.data('runs')).toMatchObject([{ courseStatus: 'Completed' }]);
  await page.goto('about:blank');
  await domain.answerAsUsual();
  // The app starts on another page than the path's own, so the progress must be reported without
  // the learner opening the path again.
  await page.goto('/b2b/elearn');
  await expect
    .poll(() => domain.data('pathProgress'))
    .toMatchObject([{ path: 9, percentage: 100 }]);
});

test('a step that only the server can open says so without a network', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  const steps = [{ Step: 'ASSESSMENT', ModuleID: 3 }, step(5)];
  await domain.change({
    data: {
      assessments: [{ id: 3, topicId: 1, name: 'Are you ready?', questions: [] }],
      learningPaths: [path(steps)],
    },
  });
  await signIn();
  await openPath(page);
  // The page isn't reloaded from here on. The card itself has to follow the network, with the
  // notice and the Start button taking turns.
  const one = card(page, 'Are you ready?');
  const start = one.getByRole('button', { name: 'Start' });
  await expect(start).toBeVisible();
  await device.loseNetwork();
  await expect(one.getByText("You're offline.")).toBeVisible();
  await expect(start).toBeHidden();
  await device.connect('wifi');
  await expect(start).toBeVisible();
  await expect(one.getByText("You're offline.")).toBeHidden();
});

test('a document that a colleague has brought to the phone opens the next step to the other one, too', async ({
  page,
  domain,
  signIn,
}) => {
  const steps = [{ Step: 'LIBRARY', ModuleID: 3, ModuleName: 'Handbook' }, step(5)];
  await domain.change({ data: { learningPaths: [path(steps)] } });
  // In sam's round the file comes to the phone, and in kim's it is already there. Kim still starts
  // with the next step locked, and must get 50 % for reading the document herself.
  for (const name of ['sam', 'kim']) {
    await signIn(name);
    await openPath(page);
    await expect(card(page, 'Sit well')).toContainText('Locked');
    await card(page, 'Handbook').getByRole('button', { name: 'Documents' }).click();
    await page.getByRole('button', { name: 'first-aid.png' }).click();
    await expect(page.getByText('50 % done')).toBeVisible();
    await page.goto('/logout');
    await page.waitForURL(/login/);
  }
});

test('a document that is read without a network opens the next step, and the server hears of it later', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  const file = { DocumentID: 4, DocumentUrl: '/Courses/media/first-aid.png' };
  const steps = [
    { Step: 'LIBRARY', ModuleID: 3, ModuleName: 'Handbook' },
    { Step: 'LIBRARY', ModuleID: 4, ModuleName: 'Our site' },
    step(5),
  ];
  // StepNo 0 stands for the path's own list in the header, 1 and 2 for the cards. The same file is
  // in the first two, so reading it in the header makes it available offline for the Handbook
  // step.
  const documents = [
    { StepNo: 0, ...file },
    { StepNo: 1, ...file },
    { StepNo: 2, DocumentID: 0, DocumentUrl: '/Courses/media/fire-plan.pdf' },
  ];
  await domain.change({ data: { learningPaths: [{ ...path(steps), documents }] } });
  // The list is closed again at the end, so that the next step's button can be reached.
  const read = async (place: Locator, name: string) => {
    await place.getByRole('button', { name: /^Documents/ }).click();
    const list = page.locator('#Refrence_Popup');
    await list.getByRole('button', { name }).click();
    await list.getByRole('button', { name: 'Close' }).click();
  };
  await signIn();
  await openPath(page);
  // The path's own documents have brought the file to the phone.
  await read(page.locator('header'), 'first-aid.png');
  await expect.poll(async () => (await device.asked()).join()).toContain('first-aid.png');
  await device.loseNetwork();
  await openPath(page);
  await read(card(page, 'Handbook'), 'first-aid.png');
  // One of three steps is 33.3 %, shown as 33. After the second it is 66.7 %, shown as 67.
  await expect(page.getByText('33 % done')).toBeVisible();
  await device.connect('wifi');
  await expect.poll(() => domain.data('pathProgress')).toMatchObject([{ percentage: 33 }]);
  // The second entry names 3, the ModuleID of the Handbook step, and not 4, the DocumentID of the
  // file. The first entry may hold anything.
  await expect.poll(() => domain.data('viewed')).toMatchObject([{}, { document: 3 }]);
  await closeMessage(page);

  await read(card(page, 'Our site'), 'fire-plan.pdf');
  await expect(page.getByText('67 % done')).toBeVisible();
  await expect(card(page, 'Sit well').getByRole('button', { name: 'Start' })).toBeVisible();
});

test('a yearly test that is assigned anew is to be taken again, whatever the phone remembers', async ({
  page,
  domain,
  signIn,
}) => {
  // The assignment follows the same rule as elsewhere: learner 1 and path 9 give 1009.
  const passed = { user: 'sam', assessment: 3, assignment: 1009, count: 1, status: 'Passed' };
  await domain.change({
    data: {
      assessments: [{ id: 3, topicId: 1, name: 'Are you ready?', questions: [] }],
      attempts: [{ ...passed, percentage: 90, date: '2026-01-02' }],
      pathProgress: [{ user: 'sam', path: 9, percentage: 100, completed: '2026-01-02' }],
      learningPaths: [path([{ Step: 'ASSESSMENT', ModuleID: 3 }])],
    },
  });
  await signIn();
  await openPath(page);
  await expect(page.getByText('100 % done')).toBeVisible();
  // Emptying the attempts and the progress on the server plays the new assignment. The phone isn't
  // told and has already shown 100 %.
  await domain.change({ data: { attempts: [], pathProgress: [] } });
  await openPath(page);
  await expect(page.getByText('0 % done', { exact: true })).toBeVisible();
  await expect(card(page, 'Are you ready?').getByRole('button', { name: 'Start' })).toBeVisible();
  // Had the phone posted its remembered status, the old completion would have come back to the
  // server.
  expect(await domain.journal('POST v2/LearningPath/Status')).toEqual([]);
});

test('what was done on the last evening counts, although the phone tells it the next morning', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  await signIn();
  await openPath(page);
  await takeAlong(page, 'Sit well');
  await takeAlong(page, 'Way out');
  await device.loseNetwork();
  // Takes 24 hours off in milliseconds. The page's clock is then fixed at that moment, so that
  // both steps are done and dated the day before.
  const evening = new Date(Date.now() - 86_400_000);
  await page.clock.setFixedTime(evening);
  await page.getByRole('button', { name: 'Play offline: Sit well' }).click();
  const content = page.frameLocator('#offlinecourseHolder');
  for (const name of ['Start', 'Next', 'Finish'])
    await content.getByRole('button', { name }).click();
  await page.getByRole('button', { name: 'Play offline: Way out' }).click();
  await expect(page.getByText('100 % done')).toBeVisible();

  // The first ten characters of the ISO form are the date in UTC, such as 2027-03-07 from
  // 2027-03-07T21:00:00.000Z.
  const ExpiryDate = evening.toISOString().slice(0, 10);
  // The path's last day is set while the phone is offline, and the clock returns to today before
  // the network does. The results thus arrive after the expiry date but were earned by it.
  await domain.change({ data: { learningPaths: [{ ...path([step(5), step(7)]), ExpiryDate }] } });
  await page.clock.setSystemTime(new Date());
  await device.connect('wifi');
  await expect.poll(() => domain.data('pathProgress')).toMatchObject([{ percentage: 100 }]);
  await openPath(page);
  await expect(page.getByText('100 % done')).toBeVisible();
});
