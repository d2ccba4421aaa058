/*
 * Follows learners of the demo organisation through their home pages: widgets that fail or come
 * late, the welcome, feedback that is owed, and the lists that lead on to courses and learning
 * paths. Each test prepares the server's answers or data before signIn, which names the person and
 * the page to open. Several tests then go elsewhere and return, because what the home shows
 * depends on what was done before. Where something must not happen, they first wait for a sign
 * that it had its chance.
 */
import { violations } from './accessibility';
import { endWelcome, expect, loadAgain, test } from './fixture';
import { enciphered } from './launch';

test.use({ organisation: { demo: true } });

test('the home page shows what is due, and each widget stands on its own', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/503/);
  const classes = 'GET v1/TrainingManagement/UpcomingTraining';
  // The classes come 2.5 seconds late while another request fails, so the page is seen with its
  // widgets in different states.
  await domain.answer(classes, { late: 2500 });
  // The failure ends after three requests, so that asking again can succeed.
  await domain.answer('GET v1/leaderboard/Achievement', { status: 503, times: 3 });
  await signIn('maya', '/b2b/index');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Training days')).toBeVisible();
  // An answer that is still on its way must not be shown as an empty list.
  await expect(page.getByText('No class is planned')).toBeHidden();
  const next = page.getByRole('button', { name: 'Difficult conversations' });
  await expect(next).toHaveCount(1);
  await expect(page.getByText('Saying no kindly')).toBeVisible();
  // Stops the movement first, so that the page does not change while the checker reads it.
  await page.getByRole('button', { name: 'Stop the rotation' }).click();
  expect(await violations(page, 'main')).toEqual([]);
  // Neither the delay nor the "Try again" may have asked for the classes a second time.
  expect(await domain.journal(classes)).toHaveLength(1);

  // The file comes through a popup, so the wait for the download hangs on the popup's. Both are
  // set up before the click, or a quick one would be missed.
  const file = page.waitForEvent('popup').then((popup) => popup.waitForEvent('download'));
  await page.getByRole('main').getByRole('button', { name: 'Download' }).click();
  expect((await file).suggestedFilename()).toMatch(/^Calendar_/);
  // The server's calendars must be empty again after the download, which may take some seconds.
  await expect.poll(() => domain.data('calendars'), { timeout: 15_000 }).toEqual({});

  await next.click();
  await expect(page.getByRole('heading', { name: 'Difficult conversations' })).toBeVisible();
});

test('newcomers are greeted at home, once, and again when they ask for it', async ({
  page,
  signIn,
}) => {
  const greeting = page.getByRole('region', { name: 'Welcome to your learning portal' });
  // Waits for the answer that belongs to the greeting. Until it is there, a hidden greeting proves
  // nothing.
  const answered = () => page.waitForResponse(/WalkthroughStatus\?.*Stage=HomepageHeader/);
  await signIn('maya', '/b2b/index');
  await endWelcome(page);
  await expect(greeting).toBeHidden();
  // The wait is started before the reload, as the answer may arrive while the page is still
  // loading.
  await Promise.all([answered(), page.reload()]);
  await expect(page.getByText('Difficult conversations').first()).toBeVisible();
  await expect(greeting).toBeHidden();

  // Starts from another page, to show that the tour itself leads home.
  await page.goto('/b2b/learningpath');
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Welcome tour' }).click();
  await expect(greeting).toBeVisible();
  await expect(page).toHaveURL(/\/b2b\/index$/);
});

test('a welcome that comes late takes nobody back from where they went meanwhile', async ({
  page,
  signIn,
}) => {
  const restart = '**/SaveWalkthroughStatus*';
  await signIn('maya', '/b2b/learningpath');
  let leave = (): void => undefined;
  // Its resolver is handed to leave at once, so the request below stays held until the test calls
  // it.
  const isLeft = new Promise<void>((resolve) => (leave = resolve));
  await page.route(restart, (route) => isLeft.then(() => route.continue()));
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Welcome tour' }).click();
  const menu = page.getByRole('navigation', { name: 'Menu' });
  await menu.getByRole('link', { name: 'Accomplishments' }).click();
  await expect(page).toHaveURL(/accomplishments$/);
  // Set up before leave is called, since the answer could otherwise pass before anybody waits for
  // it.
  const answered = page.waitForResponse(restart);
  leave();
  await answered;
  // Another page would take its moment to come.
  await page.waitForTimeout(500);
  // The address was right before the pause too. Something that must not happen gives no event to
  // wait for, so it is looked at once more.
  await expect(page).toHaveURL(/accomplishments$/);
});

test('a widget whose answer never comes offers to load again', async ({ page, domain, signIn }) => {
  const classes = 'GET v1/TrainingManagement/UpcomingTraining';
  // Only the first request stays without an answer; the one made by loading again gets the usual
  // classes.
  await domain.answer(classes, { lost: 'answer', times: 1 });
  await signIn('maya', '/b2b/index');
  await loadAgain(page, page.locator('app-widget', { hasText: 'Your next classes' }));
  await expect(page.getByRole('button', { name: 'Difficult conversations' })).toBeVisible();
});

test('only a manager asks how the team stands', async ({ page, domain, signIn }) => {
  // Takes what follows the last equals sign of each path, so one that ends in "=TEAM" gives
  // "TEAM".
  const reports = async () =>
    (await domain.journal('GET v1/Report/Performance')).map(({ path }) => path.split('=').at(-1));
  await signIn('henrik', '/b2b/index');
  await expect(page.getByRole('button', { name: 'Your figures' })).toBeVisible();
  // This looks only once, so the button above had to show first. The team's report may be asked
  // for only after "Your team" is pressed.
  expect(await reports()).not.toContain('TEAM');
  await page.getByRole('button', { name: 'Your team' }).click();
  await expect.poll(reports).toContain('TEAM');
});

test('feedback that is owed opens on each home page, but not for whoever comes from it', async ({
  page,
  domain,
  signIn,
}) => {
  await domain.change({ switches: { chkFeedBack: ['ELEARN', 'TRAINING'] } });
  await signIn('maya', '/b2b/index');
  for (const home of ['', 'home', 'dashboard']) {
    // The first round stays on /b2b/index, which signIn opened. The others load /b2b/home and
    // /b2b/dashboard, which also leaves the feedback list, so its old address cannot satisfy the
    // wait below.
    if (home) await page.goto(`/b2b/${home}`);
    await page.waitForURL('**/feedback/feedbacklist');
  }
  await page.getByRole('main').getByRole('button', { name: 'Close' }).first().click();
  await page.waitForURL('**/index');
  await expect(page.getByText('Difficult conversations').first()).toBeVisible();
  await page.getByRole('button', { name: 'Tell us what you think' }).click();
  await expect(page.getByText('Welcome day').first()).toBeVisible();

  // Each part is enciphered by itself and then joined, so that the slash still divides the
  // address.
  const ids = ['36', 'USER'].map(enciphered).join('/');
  await page.goto(`/b2b/classroomtraining/agenda/${ids}`);
  await page.getByRole('button', { name: 'Give feedback' }).click();
  await expect(page.getByText('Welcome day').first()).toBeVisible();
  await expect(page).toHaveURL(/feedbacklist$/);
});

test('whoever puts feedback off sees their home from then on', async ({ page, domain, signIn }) => {
  const switches = { chkFeedBack: ['ELEARN', 'TRAINING'], rbtInterface: 'LXP' };
  await domain.change({ switches });
  await signIn('maya', '/b2b/home');
  await page.waitForURL('**/feedback/feedbacklist');
  await page.getByRole('main').getByRole('button', { name: 'Close' }).first().click();
  const owed = page.getByRole('button', { name: 'Tell us what you think' });
  await expect(owed).toBeVisible();
  await expect(page).toHaveURL(/\/b2b\/home$/);
  // Each goto loads the application afresh, so the choice to put feedback off must outlast more
  // than the page it was made on.
  await page.goto('/b2b/accomplishments');
  await page.goto('/b2b/home');
  await expect(owed).toBeVisible();
  await expect(page).toHaveURL(/\/b2b\/home$/);
});

test('the learning home leads on to what the learner was at', async ({ page, domain, signIn }) => {
  const courses = await domain.data<{ id: number }[]>('courses');
  // Gives course 107 a date long past and leaves the others as they are; the test later looks for
  // "Ended" on a course.
  const ended = courses.map((one) => (one.id === 107 ? { ...one, expires: '2020-01-01' } : one));
  // The result of this test is withheld.
  const attempt = { user: 'maya', assessment: 209, assignment: 0, count: 1, releasedOn: '9999' };
  // A pass with 100 per cent would be plain to see if it slipped through; the Assessments tab must
  // say "No result yet" instead.
  const attempts = [{ ...attempt, status: 'Passed', percentage: 100, date: '2026-12-31' }];
  await domain.change({ data: { courses: ended, attempts } });
  await signIn('maya', '/b2b/home');
  await expect(page.getByRole('link', { name: 'Open www.acme.example' })).toHaveAttribute(
    'href',
    'https://www.acme.example/news',
  );
  // Pictures of banners hold words: none is cut off, on a phone or at a desk.
  for (const width of [390, 1280]) {
    await page.setViewportSize({ width, height: 844 });
    const picture = page.locator('app-banners img').first();
    // Until a picture has loaded its natural size is 0 by 0, and the proportions below would be no
    // number.
    await expect(picture).toHaveJSProperty('complete', true);
    const [shown, whole] = await picture.evaluate((image: HTMLImageElement) => [
      image.clientWidth / image.clientHeight,
      image.naturalWidth / image.naturalHeight,
    ]);
    // Compares the proportions, not the sizes, and allows a difference below 0.05, as clientWidth
    // and clientHeight are rounded: 1.78 against 1.80 passes, 1.78 against 1.90 does not.
    expect(shown).toBeCloseTo(whole!, 1);
  }
  const added = page.locator('#recent_added_course');
  await expect(added.getByRole('listitem')).toHaveCount(5);
  await added.getByRole('button', { name: 'Show more' }).click();
  await expect(added.getByRole('listitem')).toHaveCount(10);
  expect(await violations(page, 'main')).toEqual([]);
  // The recent assessments may not have been asked for yet, as their tab is opened only further
  // down.
  expect(await domain.journal('GET v1/assessment/assigned/recent')).toEqual([]);

  const opened = page.locator('#recent_access_course').getByRole('button');
  await expect(opened.filter({ hasText: 'Calm in difficult calls' })).toContainText('Ended');
  await opened.first().click();
  await page.waitForURL('**/elearn/courses/*/details/*');
  await expect(page.getByRole('heading', { name: 'Evacuating a building' })).toBeVisible();
  const back = page.getByRole('button', { name: 'Back', exact: true });
  // The way back to the home must survive a reload of the course page.
  await page.reload();
  await back.click();
  await page.waitForURL('**/b2b/home');
  await page.getByRole('tab', { name: 'Assessments' }).click();
  await expect(page.getByRole('tabpanel', { name: 'Assessments' })).toContainText('No result yet');
  await page.getByRole('tab', { name: 'Learning paths' }).click();
  await page.locator('#recent_learning_path').getByRole('button').first().click();
  await page.waitForURL('**/learningpath/masterdetails/*/*');
  // A locator looks for its element anew at each use, so the one made on the course page also
  // finds the button here.
  await back.click();
  await page.waitForURL('**/b2b/home');
});
