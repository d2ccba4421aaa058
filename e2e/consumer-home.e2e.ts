/*
 * Drives the consumers' home page in a browser, against an organisation whose answers each test
 * can delay, fail or lose. A test first arranges data through `domain`, then comes in by token
 * with `enter` or by M-PIN with `signIn`, and looks at the page panel by panel. Most arrangements
 * have to stand before the page is opened, since the home asks for its content as it loads. What
 * the page shows is then compared with what the domain holds or has journalled.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { endWelcome, expect, loadAgain, test } from './fixture';
import { countReceived } from './received';

const nora = 'nora@mail.example';
/**
 * `enter` hands over this token, so both ways in, by token and by `signIn`, lead to the same
 * address.
 */
const siteTokens = [{ token: 'abc', emailID: nora, distributorId: '7', userType: 'I' }];
test.use({ organisation: { demo: 'consumers', answerTime: 100, data: { siteTokens } } });
test.beforeEach(async ({ domain }) => {
  await domain.change({ switches: { rbtJWTSSO: 'Yes' } });
  // The home would open with what learners owe, over its panels.
  for (const owed of ['Remaining', 'RemainingRating']) {
    // An empty list means that nothing is owed. The test about owed learning takes these answers
    // back with `answerAsUsual`.
    await domain.answer(`GET v1/FeedBack/${owed}`, { body: [] });
  }
});

/** Comes signed in from the organisation's other site. */
async function enter(page: Page) {
  await page.goto('/jwtauthenticate?token=abc');
  await page.waitForURL('**/b2c/index');
}
/** Signs in with the M-PIN. */
async function signIn(page: Page, start: string, ready?: () => void) {
  await page.goto(start);
  const email = page.getByLabel('Email', { exact: true });
  // The start page may show the email field or first the choice of who signs in. `isVisible` below
  // doesn't wait, so one of the two has to be there before it is asked.
  await expect(email.or(page.getByRole('button', { name: /^Investor/ }))).toBeVisible();
  if (!(await email.isVisible())) {
    await page.getByRole('button', { name: /^Investor/ }).click();
    await page.getByRole('button', { name: 'Continue', exact: true }).click();
  }
  await email.fill(nora);
  await email.press('Enter');
  await page.getByLabel('M-PIN', { exact: true }).fill('2468');
  // Runs when everything is filled in and only the click is left, so a caller can measure from the
  // sign-in onwards.
  ready?.();
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}
/**
 * Goes by the heading inside the section. A text given as `name` matches any part of the heading
 * and ignores case.
 */
const panel = (page: Page, name: string) =>
  page.locator('section').filter({ has: page.getByRole('heading', { level: 2, name }) });
/**
 * One path can stand in several panels at once, so its button is looked up inside a named one.
 */
const bookmark = (page: Page, place: string, path: string) =>
  panel(page, place).getByRole('button', { name: `Bookmark: ${path}` });
const lead = (page: Page) => page.locator('app-lead-card');

test('each panel shows when its own answer is there', async ({ page, domain, expectProblem }) => {
  expectProblem(/503/);
  const late = 'GET v1/Home/MostViewed';
  await domain.answer('GET v1/banner', { status: 503, body: '', times: 1 });
  await domain.answer(late, { late: 4000, times: 1 });
  await domain.answer('GET v1/Home/RecentAccess', { status: 503, body: '', times: 1 });
  await enter(page);
  await expect(panel(page, 'Recommended for you')).toContainText('Talking with clients');
  await expect(panel(page, 'Best rated')).toContainText('Keep your account safe');
  // This answer takes 4000 ms, so the two panels above must have appeared without waiting for it.
  await expect(panel(page, 'Most viewed')).toBeHidden();

  await expect(page.getByRole('alert')).toContainText('Try again');
  await expect(panel(page, 'Most viewed')).toContainText('Your own team');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(lead(page)).toContainText('Calm when markets fall');
  await expect(panel(page, 'My bookmarks')).toContainText('Would you have noticed?');
  await expect(page.getByRole('button', { name: 'Try again' })).toBeHidden();
  // "Try again" was pressed after this panel had its answer. A single request in the journal shows
  // that only what had failed was asked for anew.
  expect(await domain.journal(late)).toHaveLength(1);
});

test('what a learner owes waits for the greeting, and after "Later" for the next sign-in', async ({
  page,
  domain,
}) => {
  await domain.answerAsUsual();
  const owed = page.getByRole('dialog');
  const answers: string[] = [];
  // Listens before the page opens, so that no early answer is missed.
  page.on('response', (answer) => {
    if (/WalkthroughStatus\?.*HomepageHeader/.test(answer.url())) answers.push(answer.url());
  });
  await enter(page);
  // The welcome asks twice, since nobody has begun it, and then what is owed.
  await expect.poll(() => answers.length).toBe(3);
  // `toBeHidden` passes at once for a dialog that hasn't come yet. Waiting for the three answers
  // first gives the check after the welcome its meaning.
  await endWelcome(page);
  await expect(owed).toBeHidden();
  await page.reload();
  await owed.getByRole('button', { name: 'Later' }).click();
  await expect(owed).toBeHidden();
  // The wait is set up before the reload, or the answer could pass unnoticed. Only once it has
  // come does a hidden dialog prove that "Later" still holds.
  const told = page.waitForResponse(/FeedBack\/Remaining\?/);
  await page.reload();
  await told;
  await expect(lead(page)).toBeVisible();
  await expect(owed).toBeHidden();

  // "Later" outlasts a reload, but not signing out and in again.
  await page.goto('/logout');
  await page.waitForURL(/b2chome/);
  await enter(page);
  await expect(owed.getByRole('button', { name: 'Later' })).toBeVisible();
});

test('a banner leads to its course', async ({ page }) => {
  await enter(page);
  // Organisations' style sheets know the home by this.
  const home = page.locator('body.home_footer');
  await expect(home).toHaveCount(1);
  await page.getByRole('button', { name: 'Open Courses' }).click();
  await page.waitForURL('**/b2c/elearn/courses/*/details/*');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Evacuating a building');
  await expect(home).toHaveCount(0);
});

test('a panel whose answer never comes offers to load again', async ({ page, domain }) => {
  // Just one answer is lost, so loading again gets a real one.
  await domain.answer('GET v1/Home/MostViewed', { lost: 'answer', times: 1 });
  await enter(page);
  await expect(panel(page, 'Best rated')).toBeVisible();
  await loadAgain(page);
  await expect(panel(page, 'Most viewed')).toContainText('Your own team');
});

test('a bookmark says what the server then holds, in whichever panel', async ({
  page,
  domain,
  expectProblem,
}) => {
  const path = 'Talking with clients';
  const notice = (text: string) => expect(page.getByRole('alert')).toContainText(text);
  // Counts what the server holds, independently of what the buttons say.
  const held = async () => (await domain.data<{ object: string }[]>('bookmarks')).length;
  const isPressed = (place: string, pressed: boolean) =>
    expect(bookmark(page, place, path)).toHaveAttribute('aria-pressed', String(pressed));
  await domain.change({ data: { bookmarks: [] } });
  await enter(page);
  await expect(panel(page, 'Best rated')).toBeVisible();
  await expect(panel(page, 'My bookmarks')).toBeHidden();

  await bookmark(page, 'Recommended for you', path).click();
  await notice('Added to your bookmarks');
  expect(await held()).toBe(1);
  // The click was in another panel: every button of the same path has to follow, and the
  // bookmarks' own panel appears with its first entry.
  await isPressed('Assigned to you', true);
  await isPressed('My bookmarks', true);
  await bookmark(page, 'Assigned to you', path).click();
  await notice('Removed from your bookmarks');
  expect(await held()).toBe(0);
  await isPressed('Recommended for you', false);
  await expect(panel(page, 'My bookmarks')).toBeHidden();

  // Two quick clicks leave everything as it was.
  await expect(page.getByText('Removed from your bookmarks')).toBeHidden();
  await bookmark(page, 'Most viewed', path).dblclick();
  // These are the words of the earlier notice too, which is why that one had to be gone before the
  // double click.
  await notice('Removed from your bookmarks');
  await isPressed('Most viewed', false);
  await expect.poll(held).toBe(0);

  // Another device has set it meanwhile, so the click takes it away.
  const object = '23|LEARNINGPATH';
  // The page isn't told of this: its button still says "not pressed" while the server holds one
  // bookmark. The click therefore ends at 0, not at 2, and the button stays as it was.
  await domain.change({ data: { bookmarks: [{ user: nora, object }] } });
  await bookmark(page, 'Most viewed', path).click();
  await expect.poll(held).toBe(0);
  await isPressed('Most viewed', false);

  expectProblem(/503/);
  await domain.answer('POST v1/Home/TrackUserObjectAction', { status: 503, body: '', times: 1 });
  await bookmark(page, 'Most viewed', path).click();
  await notice("couldn't be changed");
  // After a failed change the button must not claim a bookmark that was never stored.
  await isPressed('Most viewed', false);
});

test('a newcomer begins a path at the home, and finds it there when coming back', async ({
  page,
  domain,
}) => {
  await domain.change({ data: { runs: [], pathProgress: [], bookmarks: [] } });
  await enter(page);
  await expect(lead(page)).toContainText('Begin here');
  await expect(panel(page, 'Opened last')).toBeHidden();
  await panel(page, 'Most viewed').getByRole('link', { name: 'Calm when markets fall' }).click();
  // Waits for the popup from before the click, because it may open before the click returns.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  const window = await opened;
  const seen = 'POST v2/Elearning/Status';
  // The window is closed only after a status has been sent, so that there is progress to show
  // afterwards.
  await expect.poll(async () => (await domain.journal(seen)).length).toBeGreaterThan(0);
  await window.close();
  await expect(page.getByText('50 % done')).toBeVisible();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL(/\/b2c\/index$/);
  await expect(lead(page)).toContainText('Carry on where you were');
  await expect(lead(page)).toContainText('50 % done');
  await lead(page).getByRole('link', { name: 'Continue' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Calm when markets fall');
});

test.describe('an investor without a mobile number', () => {
  // No `MobileNumber` here, which is what brings up the dialog. The password is the M-PIN that
  // `signIn` types.
  const users = [
    {
      id: 701,
      UserCode: nora,
      password: '2468',
      FirstName: 'Nora',
      LastName: 'Lund',
      Email: nora,
      UserType: 'Investor',
    },
  ];
  const dialog = (page: Page) => page.getByRole('dialog', { name: 'Add your mobile number' });

  test.beforeEach(({ domain }) => domain.change({ users, data: { runs: [] } }));

  test('can put it off', async ({ page }) => {
    await signIn(page, '/b2c/index');
    await expect(dialog(page)).toBeVisible();
    expect(await violations(page)).toEqual([]);
    await dialog(page).getByRole('button', { name: 'Later' }).click();
    await page.reload();
    // Waits for the home itself, since right after a reload the dialog would be hidden in any
    // case.
    await expect(lead(page)).toBeVisible();
    await expect(dialog(page)).toBeHidden();
  });

  test('adds it, and proves it with a code', async ({ page, domain }) => {
    await signIn(page, '/b2c/index');
    const number = dialog(page).getByLabel('Mobile number');
    const send = dialog(page).getByRole('button', { name: 'Send me a code' });
    // Seven digits are refused. The next entry has ten once its spaces are dropped, and goes on as
    // 5550201234.
    await number.fill('555 0201');
    await send.click();
    await expect(number).toHaveAccessibleDescription(/with ten digits/);
    await number.fill('555 020 1234');
    await send.click();
    await expect(dialog(page)).toContainText('5550201234');
    const code = dialog(page).getByLabel('Code', { exact: true });
    await code.fill('12');
    await code.press('Enter');
    await expect(dialog(page).getByRole('alert')).toContainText('six digits');
    await code.fill(await domain.lastCode());
    await code.press('Enter');
    await expect(page.getByRole('alert')).toContainText('Your mobile number is confirmed');
    await expect(dialog(page)).toBeHidden();
    // Reads the stored user, because the notice alone wouldn't prove that the number was kept.
    expect((await domain.data<{ MobileNumber: string }[]>('users'))[0]!.MobileNumber).toBe(
      '5550201234',
    );
  });
});

for (const width of [390, 1280]) {
  test(`at ${width} px everybody can use the home`, async ({ page }) => {
    await page.setViewportSize({ width, height: 800 });
    await enter(page);
    // The accessibility check takes the page as it stands, so the panels have to be there first.
    await expect(panel(page, 'My bookmarks')).toBeVisible();
    expect(await violations(page)).toEqual([]);
  });
}

test('frame and home add at most 60 kB of scripts and styles to the sign-in', async ({ page }) => {
  const received = countReceived(page);
  // `signIn` calls `restart` just before the last click. What the sign-in page itself loaded is
  // thereby left out of the count.
  await signIn(page, '/b2c/index', received.restart);
  await expect(panel(page, 'My bookmarks')).toBeVisible();
  expect(await received.bytes()).toBeLessThan(60_000);
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('"back" leaves the app from the home, once confirmed', async ({ page, device }) => {
    // The first question is declined and the second accepted. With the menu open, three presses
    // go: menu closes, question declined, question accepted and "exit" asked for. Had the first
    // press asked already, the second would have left the app too early.
    const answers = [false, true];
    page.on('dialog', (dialog) => (answers.shift() ? dialog.accept() : dialog.dismiss()));
    await signIn(page, '/b2c/index');
    await expect(lead(page)).toBeVisible();
    await page.getByRole('button', { name: 'Menu' }).click();
    const menu = page.getByRole('navigation', { name: 'Menu' });
    await expect(menu.getByRole('button', { name: 'Close' })).toBeVisible();
    await device.pressBack();
    await device.pressBack();
    expect(await device.asked()).not.toContain('exit');
    await device.pressBack();
    await expect.poll(device.asked).toContain('exit');
    // Both answers are used up, so the app did ask twice.
    expect(answers).toEqual([]);
  });
});
