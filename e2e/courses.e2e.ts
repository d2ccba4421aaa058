import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { enciphered } from './launch';
import { localData } from './phone-files';

/** What a course finds in its window. */
interface Scorm {
  LMSSetValue(element: string, value: string): string;
  LMSFinish(text: string): string;
}

const card = (page: Page, name: string) =>
  page.locator('app-learning-card').filter({ has: page.getByRole('link', { name, exact: true }) });

const names = (page: Page) => page.locator('app-learning-card h2:visible');

/** As an announcement has it: a part is behind the course's own address. */
const linkToOthersCourse = `/b2b/elearn/courses/${enciphered('4')}/details/${enciphered('114')}/${enciphered('0')}`;

async function openCourse(page: Page, ...way: string[]) {
  for (const name of way) await page.getByRole('link', { name, exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(way.at(-1)!);
}

test.describe('in an academy with topics', () => {
  test.use({ organisation: { demo: true } });
  test.beforeEach(({ signIn }) => signIn('maya'));

  test('a learner finds a course and always knows where they are', async ({ page }) => {
    await openCourse(page, 'Working safely', 'Fire and evacuation', 'Evacuating a building');
    const trail = page.getByRole('navigation', { name: 'You are here' });
    await expect(trail.getByRole('listitem')).toHaveText([
      'Courses',
      'Working safely',
      'Fire and evacuation',
      'Evacuating a building',
    ]);
    await expect(page).toHaveTitle('Evacuating a building - Acme Academy');

    // Back in the list, they go on from the row that they left.
    const back = page.getByRole('button', { name: 'Back', exact: true });
    await back.click();
    await expect(
      page.getByRole('link', { name: 'Evacuating a building', exact: true }),
    ).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(trail.getByRole('listitem')).toHaveCount(4);

    // A link to the course leads to the same place.
    await page.reload();
    await expect(trail.getByRole('listitem')).toHaveCount(4);
    await back.click();
    await expect(card(page, 'Evacuating a building')).toBeVisible();
    for (const name of ['Working safely', 'Courses']) {
      await back.click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    }

    // Pages that have been open before come at once, and still know the row.
    await openCourse(page, 'Working safely', 'Fire and evacuation', 'Using an extinguisher');
    await back.click();
    await expect(page.getByRole('link', { name: 'Using an extinguisher' })).toBeFocused();
  });

  test('the course that was begun last is one click away', async ({ page }) => {
    await page.getByRole('link', { name: 'Continue' }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Evacuating a building');
  });

  test('filters narrow a list, last for the next one, and can all be undone', async ({ page }) => {
    await page.getByRole('link', { name: 'Working safely' }).click();
    await page.getByRole('button', { name: 'Completed 2' }).click();
    await page.getByRole('link', { name: 'A healthy workplace' }).click();
    await expect(names(page)).toHaveText(['A desk that suits you']);

    await page.getByRole('button', { name: 'Completed 1' }).click();
    await page.getByRole('combobox', { name: 'Sort by' }).selectOption('Newest first');
    await expect(names(page)).toHaveText([
      'A breathing break',
      'A desk that suits you',
      'Somebody has collapsed',
    ]);

    await page.getByRole('button', { name: 'Filters' }).click();
    await page.getByRole('checkbox', { name: 'Beginner' }).uncheck();
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Show everything' }).click();
    await expect(card(page, 'A breathing break')).toBeVisible();
  });

  test('a list that does not come can be asked for again', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await domain.answer('GET v1/courses/CourseListWithTopic', { status: 500 });
    await page.reload();
    await expect(page.getByRole('alert')).toContainText("Your courses didn't load");
    await domain.answerAsUsual();
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('link', { name: 'Working safely' })).toBeVisible();
  });

  test('topics, list and course can be used by keyboard and screen reader', async ({ page }) => {
    for (const name of ['Working safely', 'Fire and evacuation', 'Evacuating a building']) {
      await expect(page.getByRole('link', { name, exact: true })).toBeVisible();
      expect(await violations(page, 'main')).toEqual([]);
      await page.getByRole('link', { name, exact: true }).focus();
      await page.keyboard.press('Enter');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    }
    await expect(page.getByRole('button', { name: 'Continue' })).toBeVisible();
    expect(await violations(page, 'main')).toEqual([]);
  });

  test('a visitor of the catalogue enrols in what they like', async ({ page, domain }) => {
    await domain.answer('POST v1/Catalogue/Enroll', { body: 'NO SEATS', times: 1 });
    await page.goto('/b2b/catalogue/elearn');
    await page.getByRole('link', { name: 'Leading people' }).click();
    const enrol = card(page, 'Your first 90 days as a manager').getByRole('button');
    await enrol.click();
    const refusal = page.getByRole('alertdialog').or(page.getByRole('dialog'));
    await expect(refusal).toContainText('ask your training team');
    await refusal.getByRole('button').first().click();
    await enrol.click();
    await expect(enrol).toBeHidden();
    await page.goto('/b2b/elearn');
    await openCourse(page, 'Leading people', 'Your first 90 days as a manager');
  });

  test('whom a link leads to a course that is not theirs enrols in it first', async ({ page }) => {
    await page.goto(linkToOthersCourse);
    await page.getByRole('button', { name: 'Enrol', exact: true }).click();
    await expect(page.getByRole('button', { name: 'Start', exact: true })).toBeVisible();
    await page.goto('/b2b/elearn');
    await openCourse(page, 'Leading people', 'Your first 90 days as a manager');
  });
});

test.describe('where topics lie four deep', () => {
  const topics = ['Plants', 'North', 'Line 4', 'Night shift'];
  test.use({
    organisation: {
      data: {
        topics: topics.map((name, at) => ({ Topic_ID: at + 1, ParentID: at, Topic_Name: name })),
        courses: [{ id: 1, topicId: 4, name: 'Handing over', type: 'Video Course' }],
      },
    },
  });

  test('a learner gets down to the last one, and back up', async ({ page, signIn }) => {
    await signIn();
    await openCourse(page, ...topics);
    await expect(card(page, 'Handing over')).toBeVisible();
    for (const name of ['Line 4', 'North', 'Plants', 'Courses']) {
      await page.getByRole('button', { name: 'Back', exact: true }).click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    }
  });
});

test.describe('an organisation that wants notes and suggestions', () => {
  test.use({
    organisation: {
      demo: true,
      switches: { chkFeaturesRequired: ['Notes Required', 'Suggestions Required'] },
    },
  });

  test('gets them where it asks for them itself, and not with its courses', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn('maya');
    await page.goto('/b2b/elearn');
    await openCourse(page, 'Working safely', 'Fire and evacuation', 'Evacuating a building');
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: /^(Start|Continue|Open again)$/ }).click();
    const window = await opened;
    await expect(window.locator('#courseHolder')).toBeVisible();
    // Before the course, a panel has looked for its notes.
    await expect(window.locator('#togglecomments_btn')).toHaveCount(0);
    const asked = (await domain.journal()).filter(({ path }) => /Note|Suggestion/.test(path));
    expect(asked).toEqual([]);
  });
});

test.describe('a course that reports back', () => {
  test.use({ organisation: { demo: true } });

  async function launch(page: Page, button: string) {
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: button }).click();
    const window = await opened;
    return { window, content: window.frameLocator('#courseHolder') };
  }

  test.beforeEach(async ({ page, domain, signIn }) => {
    await domain.change({ data: { runs: [], assessments: [] } });
    await signIn('maya');
    await openCourse(page, 'Working safely', 'Fire and evacuation', 'Evacuating a building');
  });

  test('shows where the learner left it, and goes on from there', async ({ page, domain }) => {
    const first = await launch(page, 'Start');
    await first.content.getByRole('button', { name: 'Start' }).click();
    await first.content.getByRole('button', { name: 'Next' }).click();
    await first.window.close({ runBeforeUnload: true });
    await expect(page.locator('app-coursedetails').getByText('In progress')).toBeVisible();
    await expect(page.getByText('Last opened')).toBeVisible();

    const second = await launch(page, 'Continue');
    await expect(second.content.getByText('Page 3 of 8')).toBeVisible();
    // Two openings are two visits, whoever has asked meanwhile where the course stands.
    expect(await domain.journal('POST v2/Elearning/ScormInitialize')).toHaveLength(2);
  });

  test('is closed when it is finished, and shows its result', async ({ page }) => {
    const { window, content } = await launch(page, 'Start');
    const closed = window.waitForEvent('close');
    for (const choice of [
      null,
      null,
      null,
      /Go back/,
      null,
      /Stay here/,
      /The fire brigade/,
      null,
    ]) {
      if (choice) await content.getByRole('radio', { name: choice }).check();
      await content.getByRole('button', { name: /Start|Next|Finish/ }).click();
    }
    await closed;
    await expect(page.getByRole('definition').filter({ hasText: '100 %' })).toBeVisible();
    await expect(page.getByRole('button', { name: 'Open again' })).toBeVisible();

    // A browser without a viewer for it doesn't show the file's address.
    const certificate = page
      .context()
      .waitForEvent('response', (response) => response.url().includes('/Certificates/'));
    await page.getByRole('button', { name: 'Open', exact: true }).click();
    expect((await certificate).status()).toBe(200);
  });

  test('goes on when the tab with the app is closed', async ({ page, domain }) => {
    const { window, content } = await launch(page, 'Start');
    await content.getByRole('button', { name: 'Start' }).click();
    await page.close();
    // It looks every 5 seconds whether its learner is still signed in.
    await window.waitForTimeout(5500);
    await content.getByRole('button', { name: 'Next' }).click();
    await expect(content.getByText('Page 3 of 8')).toBeVisible();
    const place = async () => (await domain.data<{ lesson_location: string }[]>('runs'))[0];
    await window.evaluate(() => localStorage.setItem('closeTime', String(new Date(0))));
    await window.reload();
    await expect(content.getByText('Page 3 of 8')).toBeVisible();
    await expect.poll(place).toMatchObject({ lesson_location: '2' });
  });

  test("says that the learner's progress is on its way while no answer comes", async ({
    page,
    domain,
  }) => {
    const { window, content } = await launch(page, 'Start');
    await domain.answer('POST v2/Elearning/ScormKeyValues', { lost: 'answer' });
    await content.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 2 of 8')).toBeVisible();
    await window.close({ runBeforeUnload: true });
    await expect(page.getByText('Your progress is on its way')).toBeVisible();
  });

  test("says so when the learner's progress does not arrive, and brings it by itself", async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    const { window, content } = await launch(page, 'Start');
    await domain.answer('POST v2/Elearning/ScormKeyValues', { status: 503 });
    await content.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 2 of 8')).toBeVisible();
    await window.close({ runBeforeUnload: true });
    const notice = page.getByRole('alert').filter({ hasText: "hasn't arrived yet" });
    await expect(notice).toBeVisible();
    await domain.answerAsUsual();
    await expect(notice).toBeHidden();
    await expect(page.locator('app-coursedetails').getByText('In progress')).toBeVisible();
  });

  test('shows in its list also when the progress arrives only after that', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    const { window, content } = await launch(page, 'Start');
    await domain.answer('POST v2/Elearning/ScormKeyValues', { status: 503 });
    await content.getByRole('button', { name: 'Start' }).click();
    await window.close({ runBeforeUnload: true });
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await page.reload();
    const course = card(page, 'Evacuating a building');
    await expect(course).toContainText('Not started');
    await domain.answerAsUsual();
    await expect(course).toContainText('In progress');
  });

  test('says that it may stand otherwise when the server does not tell', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    const { window, content } = await launch(page, 'Start');
    await content.getByRole('button', { name: 'Start' }).click();
    await domain.answer('GET v1/courses/Details', { status: 503 });
    await window.close({ runBeforeUnload: true });
    const notice = page.getByRole('alert').filter({ hasText: 'out of date' });
    await expect(notice).toBeVisible();
    await domain.answerAsUsual();
    await notice.getByRole('button', { name: 'Try again' }).click();
    await expect(page.locator('app-coursedetails').getByText('In progress')).toBeVisible();
    await expect(notice).toBeHidden();
  });

  test("brings the learner's progress as soon as there is a network again", async ({
    page,
    context,
    expectProblem,
  }) => {
    expectProblem(/ERR_INTERNET_DISCONNECTED|HttpErrorResponse/);
    const { window, content } = await launch(page, 'Start');
    await expect(content.getByText('Page 1 of 8')).toBeVisible();
    await context.setOffline(true);
    await content.getByRole('button', { name: 'Start' }).click();
    await window.close({ runBeforeUnload: true });
    const notice = page.getByRole('alert').filter({ hasText: "hasn't arrived yet" });
    await expect(notice).toBeVisible();
    await context.setOffline(false);
    // The test browser doesn't tell its pages.
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(notice).toBeHidden();
    await expect(page.locator('app-coursedetails').getByText('In progress')).toBeVisible();
  });

  test('stays open when it is loaded or opened once more', async ({ page }) => {
    const { window, content } = await launch(page, 'Start');
    const next = content.getByRole('button', { name: /Start|Next/ });
    await next.click();
    await window.reload();
    await next.click();
    await page.getByRole('button', { name: 'Start' }).click();
    await expect(content.getByText('Page 3 of 8')).toBeVisible();
    // The app looks every second whether the window asks to be closed.
    await page.waitForTimeout(1500);
    await next.click();
    await expect(content.getByText('Page 4 of 8')).toBeVisible();
  });

  test('stays open when a course in another tab is finished', async ({ page, context }) => {
    const { window } = await launch(page, 'Start');
    const other = await context.newPage();
    await other.goto('/b2b/elearn');
    await openCourse(other, 'Working safely', 'A healthy workplace', 'A desk that suits you');
    const finished = await launch(other, 'Start');
    const closed = finished.window.waitForEvent('close');
    await expect(finished.content.getByRole('button', { name: 'Start' })).toBeVisible();
    await finished.window.evaluate(() => {
      const { API } = globalThis as { API?: Scorm };
      API?.LMSSetValue('cmi.core.score.raw', '0');
      API?.LMSFinish('');
    });
    await closed;
    // Nothing right is a result too.
    await expect(other.getByRole('definition').filter({ hasText: /^\s*0 %/ })).toBeVisible();
    await other.waitForTimeout(1500);
    expect(window.isClosed()).toBe(false);
  });

  test('leads on along the learning path that it was opened from', async ({ page, domain }) => {
    await page.goto(`${page.url()}?path=7`);
    const path = page.getByRole('region', { name: 'Welcome to Acme' });
    await expect(path.getByRole('listitem')).toHaveCount(4);
    const { window, content } = await launch(page, 'Start');
    await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
    const [run] = await domain.data<object[]>('runs');
    await domain.change({ data: { runs: [{ ...run, courseStatus: 'Completed' }] } });
    await window.close();
    const offer = page.getByRole('dialog', { name: 'Well done' });
    // By these names organisations' style sheets know the course and its step.
    await expect(page.locator('article.course_completed')).toBeVisible();
    await expect(path.locator('.completed_box').first()).toBeVisible();
    await expect(path.locator('.inprogress_box')).toHaveCount(1);
    await offer.getByRole('button', { name: 'Continue' }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Handling personal data');
    await page.getByRole('button', { name: 'Back to the learning path' }).click();
    await expect(page).toHaveURL(/learningpath/);
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  });
});

test.describe('content that has no player to report back', () => {
  const course = (id: number, name: string, type: string, more: object) => ({
    ...{ id, topicId: 1, name, type, ...more },
  });
  test.use({
    organisation: {
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
        courses: [
          course(1, 'Our plan', 'Single File Course', {
            downloadURL: '/Courses/media/fire-plan.pdf',
          }),
          course(2, 'A lost plan', 'Single File Course', {
            downloadURL: '/Courses/media/lost.pdf',
          }),
          course(3, 'A lost picture', 'Single File Course', { downloadURL: '/Courses/lost.png' }),
          course(4, 'A film without a file', 'Video Course', {}),
          course(5, 'A game', 'Plomtic Course', { launchURL: '/Courses/difficult-calls' }),
          course(6, 'A photo', 'Single File Course', {
            downloadURL: '/Courses/media/IMG_0042.JPG',
          }),
          course(7, 'A text', 'Single File Course', { downloadURL: '/Courses/media/read-me.txt' }),
        ],
      },
    },
  });

  test('counts as done once it is shown, and never when it is missing', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/404|could not be shown/);
    await signIn();
    const marks = () => domain.journal('POST v1/courses/Status');

    const missing = [
      ['A lost plan', "The document couldn't be loaded"],
      ['A film without a file', 'nothing to open yet'],
      ['A lost picture', 'could not be loaded'],
    ] as const;
    for (const [name, text] of missing) {
      await page.goto('/b2b/elearn');
      await openCourse(page, 'Safety', name);
      const opened = name === 'A lost picture' ? page.waitForEvent('popup') : page;
      await page.getByRole('button', { name: 'Start', exact: true }).click();
      await expect((await opened).getByText(text)).toBeVisible();
    }
    expect(await marks()).toEqual([]);

    await page.goto('/b2b/elearn');
    await openCourse(page, 'Safety', 'Our plan');
    await page.getByRole('button', { name: 'Start', exact: true }).click();
    await expect.poll(marks).toMatchObject([{ body: { CourseID: 1, Course_Status: 'Completed' } }]);
  });

  test('opens as a file of any kind, and counts', async ({ page, domain, signIn }) => {
    const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';
    await domain.answer('/Courses/media/IMG_0042.JPG', { body: drawing, type: 'image/svg+xml' });
    await domain.answer('/Courses/media/read-me.txt', { body: 'Read me first' });
    await signIn();
    for (const [name, shown] of [
      ['A photo', (window: Page) => window.locator('#mediaContainer img')],
      ['A text', (window: Page) => window.getByText('Read me first')],
    ] as const) {
      await page.goto('/b2b/elearn');
      await openCourse(page, 'Safety', name);
      const opened = page.waitForEvent('popup');
      await page.getByRole('button', { name: 'Start', exact: true }).click();
      const window = await opened;
      await expect(shown(window)).toBeVisible();
      await expect(page.getByRole('button', { name: 'Open again' })).toBeVisible();
      await window.close();
    }
  });

  test('a course of the own engine opens from its page', async ({ page, signIn }) => {
    await signIn();
    await openCourse(page, 'Safety', 'A game');
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Start', exact: true }).click();
    const content = (await opened).frameLocator('#courseHolder');
    await expect(content.getByRole('heading', { name: 'Calm in difficult calls' })).toBeVisible();
  });
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' }, organisation: { demo: true } });

  test('nobody sees the courses of the learner before them', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    // What the page still asks for while it is signed out goes as nobody's.
    expectProblem(/401|signed as nobody/);
    await signIn('maya');
    await expect(page.getByRole('link', { name: 'Working safely' })).toBeVisible();
    await page.getByRole('button', { name: /My account/ }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await domain.answer('GET v1/courses/Assigned', { late: 2000 });
    const { UserCode, password } = domain.user('henrik');
    await page.getByLabel('User name or email').fill(UserCode);
    await page.getByLabel('Password', { exact: true }).fill(password);
    await page.getByRole('button', { name: 'Sign in' }).click();
    await expect(
      page.locator('app-elearntopic').getByRole('status', { name: 'Please wait' }),
    ).toBeVisible();
    await expect(page.getByRole('link', { name: 'Working safely' })).toBeVisible();
  });

  test('a course joins those on the phone once the learner has enrolled', async ({
    page,
    signIn,
  }) => {
    await signIn('maya');
    await expect(page.getByRole('link', { name: 'Working safely' })).toBeVisible();
    const isStored = async () => {
      const { courses } = await localData<{ courses: { id: number }[] }>(page, 'courseList');
      return courses.some(({ id }) => id === 114);
    };
    await page.goto(linkToOthersCourse);
    const enrol = page.getByRole('button', { name: 'Enrol', exact: true });
    await expect(enrol).toBeVisible();
    expect(await isStored()).toBe(false);
    await enrol.click();
    await expect(page.getByRole('button', { name: 'Download' })).toBeVisible();
    expect(await isStored()).toBe(true);
  });

  test('a course opens in the app and is followed until it is finished', async ({
    page,
    domain,
    signIn,
  }) => {
    await domain.change({ data: { runs: [] } });
    await signIn('maya');
    await openCourse(page, 'Working safely', 'A healthy workplace', 'A desk that suits you');
    await page.getByRole('button', { name: 'Start' }).click();
    const course = page.frameLocator('iframe[name="Course"]').frameLocator('#courseHolder');
    const next = course.getByRole('button', { name: /Start|Next|Finish/ });
    await expect(async () => {
      await next.click({ timeout: 500 });
      await expect(course.getByText('You can close this window now.')).toBeVisible({ timeout: 50 });
    }).toPass();
    await expect(page.locator('iframe[name="Course"]')).toBeHidden();
    await expect(page.getByRole('button', { name: 'Open again' })).toBeVisible();
  });
});

test.describe('in an organisation with 5,000 courses in one topic', () => {
  test.use({
    organisation: {
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'All' }],
        courses: Array.from({ length: 5000 }, (_, at) => ({
          id: at + 1,
          topicId: 1,
          name: `Course ${String(at + 1).padStart(4, '0')}`,
          type: 'SCORM Course',
        })),
      },
    },
  });

  test('the list goes on as the learner scrolls', async ({ page, signIn }) => {
    await signIn();
    await page.getByRole('link', { name: 'All', exact: true }).click();
    await expect(page.getByRole('button', { name: 'Not started 5000' })).toBeVisible();
    await expect(async () => {
      await page.keyboard.press('End');
      await expect(card(page, 'Course 0200')).toBeVisible({ timeout: 100 });
    }).toPass();
  });
});
