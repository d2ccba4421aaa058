// Courses on a phone: taken along, done without a network, and later on the server.
import type { Page } from '@playwright/test';
import type { User } from '../test-lms/domain.ts';
import { violations } from './accessibility';
import { type Domain, expect, type Phone, test } from './fixture';
import { localData, storedFiles } from './phone-files';

// Starts without any runs, so whatever the tests later find among them was sent by the phone in
// that test.
test.use({
  phone: { system: 'android' },
  organisation: { demo: true, data: { runs: [] }, answerTime: 0 },
});

const desk = 'A desk that suits you';

/**
 * Names just the field that the filter reads. The others are compared through toMatchObject, which
 * needs no type for them.
 */
interface Run {
  course: number;
}

/** From the topics on. */
async function openCourse(page: Page, name = desk) {
  // Walks down topic, subtopic and course by exact names. The heading is checked at the end,
  // because a click returns before the next page stands.
  for (const link of ['Working safely', 'A healthy workplace', name]) {
    await page.getByRole('link', { name: link, exact: true }).click();
  }
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
}

const playButton = (page: Page) => page.getByRole('button', { name: 'Play offline' });
/**
 * A course played from the phone sits in this one frame. Played online it sits two frames deep,
 * which is why those tests build their own locator.
 */
const content = (page: Page) => page.frameLocator('#offlinecourseHolder');
const waiting = (page: Page) => page.getByText('Your latest results are safe on this phone');

async function takeAlong(page: Page) {
  await openCourse(page);
  await page.getByRole('button', { name: 'Download' }).click();
  await expect(playButton(page)).toBeVisible();
}

/** Does the course up to its last page, and stays there. Reading takes `minutes` on the page's own clock. */
async function play(page: Page, minutes = 0) {
  await playButton(page).click();
  await content(page).getByRole('button', { name: 'Start' }).click();
  // Needs page.clock.install before the page is loaded, so the tests that don't install it leave
  // the minutes at zero and skip this. Two minutes make 120,000 milliseconds.
  if (minutes > 0) await page.clock.fastForward(minutes * 60_000);
  await content(page).getByRole('button', { name: 'Next' }).click();
}

/** The app is closed, and started again with or without a network. */
async function restart(page: Page, device: Phone, connection: 'wifi' | 'none', url: string) {
  // The blank page unloads the app, so that the address afterwards is a real start even if it is
  // the same one. The network changes in between, and the app meets it at its start rather than as
  // an event.
  await page.goto('about:blank');
  // Both are set: the browser's own network, and what the device reports about its connection.
  // With only one of them changed, the two would contradict each other.
  await page.context().setOffline(connection === 'none');
  await device.set({ connection });
  await page.goto(url);
}

/**
 * The way for results of courses played from the phone. Online play reports to another address, so
 * a fault set here doesn't touch it.
 */
const sending = 'POST v1/Synchronization/ScormCourse';
const standing = (page: Page, text: string) => page.locator('article').getByText(text);

async function signOut(page: Page) {
  await page.getByRole('button', { name: /My account/ }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/login/);
}

/** Ends the course. The page shows what was done there. */
async function leave(page: Page, device: Phone) {
  await device.pressBack();
  await expect(standing(page, 'Completed')).toBeVisible();
}

/** Does a course whose result the server doesn't take: it waits on the phone. */
async function leaveWaitingResult(page: Page, domain: Domain, device: Phone) {
  await takeAlong(page);
  // Has no limit of times, so the server goes on refusing until the test calls answerAsUsual. The
  // course is downloaded before that.
  await domain.answer(sending, { status: 500 });
  await play(page);
  await leave(page, device);
  await expect(waiting(page)).toBeVisible();
}

// Lost connections and refused requests are the subject of these tests, so their messages are
// announced up front. A test that provokes another status adds it itself.
test.beforeEach(({ expectProblem }) => {
  expectProblem(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse|status of 500/);
});

test('a course is taken along and done in a tunnel, and the server learns all of it', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  const users = await domain.data<User[]>('users');
  // Gives the organisation a logo and the users a photo on the server, so that the start without a
  // network can show whether both were stored.
  await domain.change({
    switches: { brProjectLogo: '/Courses/media/first-aid.png' },
    users: users.map((user) => ({ ...user, UserPhoto: '/Courses/thumbnails/shield.svg' })),
  });
  const pictures = ['first-aid.png', 'shield.svg'].map((name) => `data/commonImages/${name}`);
  // Comes before the sign-in, so that the app runs on this clock from the beginning and the
  // reading time can be skipped later.
  await page.clock.install();
  await signIn('maya');
  await takeAlong(page);
  // The pictures must have arrived before the network goes, so the test waits for them. Other
  // files may lie beside them, hence arrayContaining.
  await expect
    .poll(async () => Object.keys(await storedFiles(page)))
    .toEqual(expect.arrayContaining(pictures));
  await device.loseNetwork();

  await restart(page, device, 'none', domain.url);
  await expect(page.getByText('1 on this phone')).toBeVisible();
  // A picture that failed to load is still an element on the page, but its natural width is 0.
  // Anything above that proves the stored file was really drawn.
  const width = (address: string) =>
    page
      .locator(`#HeaderDiv img[src$="${address}"]`)
      .evaluate((picture: HTMLImageElement) => picture.naturalWidth);
  for (const picture of pictures) await expect.poll(() => width(picture)).toBeGreaterThan(0);
  await openCourse(page);
  await play(page, 2);
  await leave(page, device);
  await expect(waiting(page)).toBeVisible();
  expect(await violations(page, 'main')).toEqual([]);

  // Nothing is pressed after this start: the waiting result has to go out by itself.
  await restart(page, device, 'wifi', page.url());
  await expect(standing(page, 'Completed')).toBeVisible();
  await expect(waiting(page)).toBeHidden();
  const runs = async () =>
    (await domain.data<Run[]>('runs')).filter(({ course }) => course === 105);
  // toMatchObject also compares the length of a list, so a second run of the course would fail
  // here. The two skipped minutes must come back as 00:02, with some seconds of play on top.
  await expect.poll(runs).toMatchObject([
    {
      courseStatus: 'Completed',
      lesson_status: 'completed',
      raw: '100',
      lesson_location: '2',
      assessmentAttempts: 1,
      times: { phone: expect.stringMatching(/^00:02:\d\d$/) },
    },
  ]);
});

test('the certificate of a course that was done in a tunnel bears its day', async ({
  page,
  domain,
  device,
  signIn,
}) => {
  await signIn('maya');
  await takeAlong(page);
  await device.loseNetwork();
  await play(page);
  await leave(page, device);
  // Longer than a page waits for it.
  await domain.answer(sending, { late: 5000 });
  await device.connect('wifi');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  // The server tells it.
  const day = async () => {
    interface List {
      courses: { id: number; CourseCompletionDate: string }[];
    }
    const { courses } = await localData<List>(page, 'courseList');
    return courses.find(({ id }) => id === 105)?.CourseCompletionDate;
  };
  // The certificate is opened once the phone's own list has a completion date. Opened before, it
  // would test the wait and not the date.
  await expect.poll(day).toBeTruthy();
  await page.getByRole('button', { name: 'Open', exact: true }).click();
  const asked = () => domain.journal('POST Admin/V2/CertificateFile/View');
  // Expects a single request whose date is two digits, two digits and four, such as 05/11/2031. A
  // missing or differently written day fails.
  await expect
    .poll(asked)
    .toMatchObject([{ body: { ModuleDate: expect.stringMatching(/^\d\d\/\d\d\/\d{4}$/) } }]);
});

test.describe('a result reaches the server once', () => {
  // Null stands for no fault of the server. 'Refused' comes with status 200, so the status alone
  // must not count as success. With a lost answer the server already has the result, and the
  // phone's next try must not add a second.
  const faults: [string, Parameters<Domain['answer']>[1] | null][] = [
    ['when the app is closed in the middle of the course', null],
    ['when the server refuses it at first', { status: 200, body: 'Refused', times: 1 }],
    ['when the server has it, and its answer is lost', { lost: 'answer', times: 1 }],
  ];
  for (const [when, answer] of faults) {
    test(when, async ({ page, domain, device, signIn }) => {
      await signIn('maya');
      await takeAlong(page);
      if (answer) await domain.answer(sending, answer);
      await play(page);
      if (answer) {
        await leave(page, device);
      } else {
        // The last of its files.
        const history = () => localData(page, 'UserCourseStatusDetailsHistory').catch(() => []);
        // The app is closed next without leaving the course, so the score must be on the phone by
        // now. Until its file can be read, the catch gives an empty list and the poll goes on.
        await expect.poll(history).toMatchObject([{ RawScore: '100' }]);
      }
      await restart(page, device, 'wifi', page.url());
      await expect(standing(page, 'Completed')).toBeVisible();
      await expect(waiting(page)).toBeHidden();
      // One run with one attempt is the point of all three cases: none lost, none counted twice.
      await expect
        .poll(() => domain.data<Run[]>('runs'))
        .toMatchObject([{ course: 105, courseStatus: 'Completed', assessmentAttempts: 1 }]);
    });
  }
});

test('a document that was read on a weak network counts, also when the app was closed with it', async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await signIn('maya');
  await openCourse(page, 'Somebody has collapsed');
  await domain.answer('POST v1/courses/Status', { lost: 'request' });
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  // In the phone's list, '0' marks a course whose status the server hasn't taken yet. The test
  // waits for exactly one before it closes the app, or there would be nothing to recover.
  const unsent = async () =>
    (await localData<{ courses: { IsSyn: string }[] }>(page, 'courseList')).courses.filter(
      ({ IsSyn }) => IsSyn === '0',
    );
  await expect.poll(unsent).toHaveLength(1);
  // Comes before the restart, so that the first try of the new start can already succeed.
  await domain.answerAsUsual();
  await restart(page, device, 'wifi', domain.url);
  await expect.poll(() => domain.data('runs')).toMatchObject([{ courseStatus: 'Completed' }]);
});

test('what a course has done online goes out once the network is back, and its page says so until then', async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await signIn('maya');
  await openCourse(page);
  await domain.answer('POST v2/Elearning/ScormKeyValues', { lost: 'request' });
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  // Despite its name this is a Playwright locator and not the browser's window: the online course
  // lies in a frame within a frame.
  const window = page.frameLocator('iframe').frameLocator('#courseHolder');
  await window.getByRole('button', { name: 'Start' }).click();
  await window.getByRole('button', { name: 'Next' }).click();
  // The course has to show its end before the app is closed, or it could be cut off halfway.
  await expect(window.getByText('100 %')).toBeVisible();
  await restart(page, device, 'none', page.url());
  await expect(waiting(page)).toBeVisible();
  await domain.answerAsUsual();
  await device.connect('wifi');
  // A try that is under way ends first.
  await expect(standing(page, 'Completed')).toBeVisible({ timeout: 40_000 });
  await expect(waiting(page)).toBeHidden();
  expect(await domain.data('runs')).toMatchObject([{ course: 105, courseStatus: 'Completed' }]);
});

test('what a course has done on a network that leads nowhere waits on the phone, and goes out by itself', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  // The pattern in beforeEach names status 500, and this test makes the server answer 503.
  expectProblem(/503/);
  await signIn('maya');
  await openCourse(page);
  await domain.answer('POST v2/Elearning/ScormKeyValues', { status: 503 });
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  const window = page.frameLocator('iframe').frameLocator('#courseHolder');
  await window.getByRole('button', { name: 'Start' }).click();
  await window.getByRole('button', { name: 'Next' }).click();
  await expect(window.getByText('100 %')).toBeVisible();
  await page.getByText('Close', { exact: true }).click();
  await expect(waiting(page)).toBeVisible();
  // From here on neither a restart nor a change of connection helps: the phone believes in its
  // network all along, so just the app's own repeated tries can deliver the result.
  await domain.answerAsUsual();
  // Each further try comes later.
  await expect(standing(page, 'Completed')).toBeVisible({ timeout: 40_000 });
  await expect(waiting(page)).toBeHidden();
});

test('a course that loses its network leaves one notice that its results wait', async ({
  page,
  signIn,
  device,
}) => {
  await signIn('maya');
  await openCourse(page);
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  const window = page.frameLocator('iframe').frameLocator('#courseHolder');
  // The course must have loaded before the connection goes, since this one was never downloaded.
  await expect(window.getByRole('button', { name: 'Start' })).toBeVisible();
  await device.connect('none');
  await window.getByRole('button', { name: 'Start' }).click();
  // The app looks into the window from time to time.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('leftInWindow'))).toBeTruthy();
  await page.getByText('Close', { exact: true }).click();
  // Confirms the notice that the result waits. The last check then makes sure that a second one,
  // about something that hasn't arrived, doesn't stand beside it.
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(waiting(page)).toBeVisible();
  await expect(page.getByText("hasn't arrived yet")).toBeHidden();
});

test('two learners share a phone, and neither loses anything to the other', async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await signIn('maya');
  await leaveWaitingResult(page, domain, device);
  // Maya signs out while the server still refuses her result, so it stays on the phone during
  // Henrik's whole visit.
  await signOut(page);
  await signIn('henrik');
  await openCourse(page);
  await expect(standing(page, 'Not started')).toBeVisible();
  await expect(waiting(page)).toBeHidden();
  await domain.answerAsUsual();

  await signOut(page);
  await signIn('maya');
  await openCourse(page);
  await expect(standing(page, 'Completed')).toBeVisible();
  await expect(playButton(page)).toBeVisible();
  // The single run has to bear Maya's name. One sent during Henrik's visit under his name would
  // show up here.
  await expect.poll(() => domain.data('runs')).toMatchObject([{ user: 'maya', course: 105 }]);
});

test("a course follows its editor's changes, and keeps what the learner has done", async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await signIn('maya');
  await leaveWaitingResult(page, domain, device);

  // Moves two courses to another topic and dates their change far ahead, so that it is newer than
  // any download. Courses without an entry stay as they are, because spreading undefined adds
  // nothing.
  const changes: Record<number, object> = {
    104: { topicId: 11, changed: '2099-01-01' },
    105: { topicId: 11, courseUpdatedDate: '2099-01-01' },
  };
  const courses = await domain.data<{ id: number }[]>('courses');
  await domain.change({
    data: { courses: courses.map((course) => ({ ...course, ...changes[course.id] })) },
  });
  await page.goto(domain.url);
  await page.getByRole('link', { name: 'Working safely', exact: true }).click();
  await page.getByRole('link', { name: 'Fire and evacuation', exact: true }).click();
  const card = page.locator('app-learning-card').filter({ hasText: desk });
  // The phone holds the course under its old topic and the server lists it under the new one. It
  // must appear once, not once for each.
  await expect(card).toHaveCount(1);
  await expect(card).toContainText('Completed');
  await card.getByRole('link').click();
  await expect(standing(page, 'Completed')).toBeVisible();

  // What was taken along plays until its successor is there.
  await expect(page.getByText('An update is available')).toBeVisible();
  // The old package is played offline although an update has been announced, so the announcement
  // alone must not remove it.
  await device.loseNetwork();
  await play(page);
  await leave(page, device);
  await device.connect('wifi');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await page.getByRole('button', { name: 'Download' }).click();
  await expect(page.getByText('An update is available')).toBeHidden();
  await expect(playButton(page)).toBeVisible();
  // Takes the folder behind 'packeged/' as the name of a package:
  // 'downloadedpackeged/abc/index.html' gives 'abc'. Other paths give undefined, which the filter
  // below drops. One name left means that the update has replaced the old package.
  const packages = async () =>
    new Set(
      Object.keys(await storedFiles(page)).map((path) => path.split('packeged/')[1]?.split('/')[0]),
    );
  await expect.poll(async () => [...(await packages())].filter(Boolean)).toHaveLength(1);
});

test('an updated app keeps all that a phone holds until the server answers, and says why it goes', async ({
  page,
  signIn,
  device,
}) => {
  await signIn('maya');
  await takeAlong(page);
  const course = page.url();

  await device.set({ appVersion: '99.0.0' });
  await restart(page, device, 'none', course);
  // The new version notes that it has to clear the phone, but puts it off without a network. The
  // course must therefore still be playable.
  await expect.poll(() => localData(page, 'clearWhenSent').catch(() => null)).toBe(true);
  await expect(playButton(page)).toBeVisible();

  await restart(page, device, 'wifi', course);
  await expect(page).toHaveURL(/login/);
  await expect(page.getByText('The app has been renewed')).toBeVisible();
  const left = Object.keys(await storedFiles(page));
  // Looks at packages and the course list alone, so other files may stay on the phone.
  expect(left.filter((path) => /downloadedpackeged\/|courseList/.test(path))).toEqual([]);
});

test('whoever comes back after days to an updated app signs in once, and hears why their downloads are gone', async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await page.clock.install();
  await signIn('maya');
  await takeAlong(page);
  await device.loseNetwork();
  await device.set({ appVersion: '99.0.0' });
  await restart(page, device, 'none', page.url());
  await expect.poll(() => localData(page, 'clearWhenSent').catch(() => null)).toBe(true);
  await play(page);
  await leave(page, device);
  const days = 3 * 24 * 60 * 60_000;
  // The server's clock and the page's move by the same three days, 259,200,000 milliseconds. If
  // one stayed behind, the two would disagree about how old the sign-in is.
  await domain.moveClock(days);
  await page.clock.fastForward(days);
  await expect(waiting(page)).toBeVisible();

  await device.connect('wifi');
  await expect(page).toHaveURL(/login/);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('The app has been renewed')).toBeVisible();
  // Read without polling: once the page tells of the renewal, the result from the old download
  // must already be on the server. The note to clear has to be gone as well, or the next start
  // would clear again.
  expect(await domain.data('runs')).toMatchObject([{ course: 105, courseStatus: 'Completed' }]);
  expect(await localData(page, 'clearWhenSent').catch(() => null)).toBeNull();
});

test('clearing the phone asks before it loses a result', async ({
  page,
  domain,
  signIn,
  device,
}) => {
  await signIn('maya');
  await leaveWaitingResult(page, domain, device);

  await page.goto('/b2b/user/profile');
  const dialog = page.getByRole('dialog', { name: 'Clear offline data' });
  // Goes as far as the first confirmation. With a result waiting, the dialog then asks a second
  // time; with none left to lose, the phone is cleared at once.
  const clear = async () => {
    await page.getByRole('button', { name: 'Clear offline data' }).click();
    await expect(dialog).toContainText('This frees');
    await dialog.getByRole('button', { name: 'Clear', exact: true }).click();
  };
  await clear();
  await expect(dialog).toContainText("doesn't have yet: 1");
  expect(await violations(page, '[role="dialog"]')).toEqual([]);
  await dialog.getByRole('button', { name: 'Keep my results' }).click();
  // Choosing to keep must leave the finished course in the phone's own table, not merely close the
  // dialog.
  expect(JSON.stringify(await localData(page, 'scormTable'))).toContain('"completed"');

  await domain.answerAsUsual();
  await clear();
  await expect(page.getByText('Cache cleared successfully.')).toBeVisible();
  await expect(page).toHaveURL(/login/);
  // The server accepts results again by now, so the second clearing has to deliver the waiting one
  // before the files go.
  expect(await domain.data('runs')).toMatchObject([{ course: 105, courseStatus: 'Completed' }]);
  const left = Object.keys(await storedFiles(page));
  expect(left.filter((path) => /downloadedpackeged\/|courseList/.test(path))).toEqual([]);
});
