/*
 * Runs the frame around the pages in a browser: the bell, the account and side menus, the logo,
 * announcements, and the sending of results that a course left in localStorage. The tests share
 * one organisation with two modules and an announcement; one that needs more calls domain.change
 * or domain.answer before signIn, so that the first load already meets it. What the page asked of
 * the server is read back through domain.journal. As requests go out after a click or a load has
 * returned, they are mostly polled for rather than read at once.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, learner, test } from './fixture';
import { leaveResults } from './launch';

/**
 * The titles are also the names of the links by which the tests find each module. Courses is the
 * page that is open after sign-in, so going to Forum is how a test changes page.
 */
const modules = [
  { Name: 'ELEARN', title: 'Courses', path: '/elearn', iconClass: 'elearn', type: 'User' },
  { Name: 'FORUM', title: 'Forum', path: '/forum', iconClass: 'forum', type: 'User' },
];
const announcement = {
  Ref_User_Announcements_Id: 1,
  AnnouncementType: 'Info',
  Message: 'The portal rests on Sunday.',
  Attachment: 'https://news.example/sunday',
  ButtonLabel: 'Read more',
};
/**
 * Six entries are enough for the pane to offer "Show more" before News 6 is seen. The single
 * digits matter: getByText matches parts of a text, so a tenth entry would make "News 1" find
 * "News 10" as well.
 */
const notifications = [1, 2, 3, 4, 5, 6].map((id) => ({
  Category: 'User',
  Module: 'E-Learning',
  CreatedOnInDays: 'Today',
  Ref_Notification_ID: id,
  Massage: `News ${id}`,
}));

// Playwright replaces an option as a whole. A describe block with its own organisation therefore
// has neither these modules nor the announcement unless it names them again.
test.use({
  organisation: {
    switches: { txtProjectTitle: 'Bright Harbour', chkModules: ['IMS', 'Announcement'] },
    data: { modules, announcements: [announcement] },
  },
});

/**
 * Matched from the start and left open at the end, because the name goes on with the count when
 * there is one, as in "Notifications, 5".
 */
const bell = (page: Page) => page.getByRole('button', { name: /^Notifications/ });
const account = (page: Page) => page.getByRole('button', { name: /^My account/ });

// A single digit is padded, so 5 reads "05"; 42 stays as it is, and 100 is cut to "99+". The name
// for screen readers keeps the exact number, so at 100 it still says "Notifications, 100".
for (const [count, text] of [
  [0, ''],
  [5, '05'],
  [42, '42'],
  [100, '99+'],
] as const) {
  test(`the bell shows "${text}" for ${count} new notifications`, async ({
    page,
    domain,
    signIn,
  }) => {
    // Set before signIn, because the count is asked for while the first page loads.
    await domain.answer('GET v1/Notification/CountAndCategories', {
      body: [{ Category: 'User', NotificationCount: count }],
    });
    await signIn();
    await expect(bell(page)).toBeVisible();
    // For a count of 0 the name checked below holds no number, which may be so before the count
    // was even asked for. Waiting for the request keeps that case from passing too early.
    await expect
      .poll(() => domain.journal('GET v1/Notification/CountAndCategories'))
      .toHaveLength(1);
    await expect(bell(page)).toHaveText(text);
    await expect(bell(page)).toHaveAccessibleName(
      count ? `Notifications, ${count}` : 'Notifications',
    );
  });
}

test('colleagues whose list did not load come when somebody asks again', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  // The 500 is provoked on purpose, so it is announced before anything can cause it.
  expectProblem(/500/);
  const question = 'GET v1/User/Relationship';
  const network = { Name: 'TAB_MYNETWORK', title: 'My network', path: '/network', type: 'TAB' };
  const relationships = [{ full_name: 'Ana Ribeiro', Email: 'ana@test.example' }];
  // The shared modules are spread in so that Courses and Forum stay beside the added tab.
  await domain.change({ data: { modules: [...modules, network], relationships } });
  // Only one request fails; the next one is answered with the relationships given above.
  await domain.answer(question, { status: 500, times: 1 });
  await signIn();
  // The first press may come while the page still waits.
  await expect(async () => {
    // toPass runs the whole block again, so each round presses the button anew, and that press is
    // the asking again. The short timeout ends a round after a second instead of spending the
    // usual wait on a list that failed.
    await page.getByRole('button', { name: 'My network' }).click();
    await expect(page.getByText('Ana Ribeiro')).toBeVisible({ timeout: 1000 });
  }).toPass();
});

test('the notifications stay open while they grow fewer under the pointer, and close once it leaves', async ({
  page,
  domain,
  signIn,
}) => {
  await domain.change({ data: { notifications } });
  await signIn();
  await bell(page).click();
  const pane = page.getByRole('region', { name: 'Notifications' });
  // It is about the courses, whose page is on show.
  await pane.getByText('News 1').click();
  await expect(pane).toBeHidden();
  await bell(page).click();
  await pane.getByRole('button', { name: 'Show more' }).click();
  await expect(pane.getByText('News 6')).toBeVisible();
  // Goes from News 6 down to News 1 and waits for each to vanish before the next press. toReversed
  // gives a copy; reverse would turn round the list that other tests share.
  for (const { Massage } of notifications.toReversed()) {
    await pane.getByRole('button', { name: `Remove: ${Massage}` }).click();
    await expect(pane.getByText(Massage)).toHaveCount(0);
  }
  await expect(pane).toBeVisible();
  // Puts the pointer inside the pane for certain, so that the move to the page afterwards counts
  // as leaving it.
  await pane.getByRole('heading').hover();
  await page.getByRole('main').hover();
  await expect(pane).toBeHidden();
});

test('everything in the frame is reached by keyboard', async ({ page, signIn }) => {
  await signIn();
  // Waits until the menu is drawn; a Tab pressed earlier could find nothing to land on.
  await expect(page.getByRole('link', { name: 'Courses' })).toBeVisible();
  await page.locator('body').press('Tab');
  await expect(page.getByRole('link', { name: 'Skip to the page' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('main')).toBeFocused();

  await bell(page).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('region', { name: 'Notifications' })).toBeVisible();
  // Escape must give the focus back to the bell, or somebody at the keyboard would lose their
  // place.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('region', { name: 'Notifications' })).toBeHidden();
  await expect(bell(page)).toBeFocused();

  // What a button opens comes next, and closes behind whoever goes on.
  await account(page).focus();
  await page.keyboard.press('Enter');
  const menu = page.getByRole('region', { name: 'My account' });
  await expect(menu).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(menu.getByRole('button', { name: 'My profile' })).toBeFocused();
  await page.getByRole('combobox', { name: 'Search' }).focus();
  await expect(menu).toBeHidden();

  await page.getByRole('link', { name: 'Forum' }).focus();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/b2b\/forum$/);
  await expect(page.getByRole('link', { name: 'Forum' })).toHaveAttribute('aria-current', 'page');
});

test('a screen reader tells which page has come, and takes no focus from where it is needed', async ({
  page,
  signIn,
}) => {
  // The element whose text tells the name of the page that has come.
  const heard = page.locator('#pageVoice');
  await signIn();
  await expect(heard).toHaveText('Courses');

  const search = page.getByRole('combobox', { name: 'Search' });
  await search.fill('fire');
  await search.press('Enter');
  await expect(heard).toHaveText('Search');
  await expect(search).toBeFocused();

  const entry = page.getByRole('link', { name: 'Courses' });
  await entry.click();
  await expect(heard).toHaveText('Courses');
  await expect(entry).toBeFocused();

  // What is pressed there goes with its page.
  await page.getByRole('link', { name: 'Forum' }).click();
  await page.getByRole('link', { name: 'Go to the start page' }).click();
  // The pressed link went away with the forum page, so the focus needs a new place and the heading
  // takes it. Without exact, the name would also match a longer heading that contains "Courses".
  await expect(page.getByRole('heading', { name: 'Courses', exact: true })).toBeFocused();
});

// One width on each side of the 900 px at which this test decides whether to open the side menu.
for (const width of [390, 1280]) {
  test(`an accessibility checker finds nothing at ${width} px`, async ({ page, signIn }) => {
    await page.setViewportSize({ width, height: 800 });
    await signIn();
    // The second argument of expect is shown when it fails, and so tells which state of the page
    // had the violations.
    const check = async (what: string) => expect(await violations(page), what).toEqual([]);
    // The announcement has to be there before the first check, or it would escape it.
    await expect(page.getByText('The portal rests on Sunday.')).toBeVisible();
    await check('the page');
    // What has only begun to show has no colours yet.
    const shows = (name: string) => expect(page.getByRole('region', { name })).toBeVisible();
    await bell(page).click();
    await shows('Notifications');
    await check('the notifications');
    await page.keyboard.press('Escape');
    await account(page).click();
    await shows('My account');
    await check('the account menu');
    await page.keyboard.press('Escape');
    // At 390 px the menu must be opened first. At 1280 px nothing is pressed, and the check looks
    // at the page after Escape has closed the account menu.
    if (width < 900) await page.getByRole('button', { name: 'Menu' }).click();
    await check('the side menu');
  });
}

test.describe("an organisation's logo", () => {
  test.use({ organisation: { switches: { txtProjectTitle: 'Bright Harbour' } } });

  test('shows also as a drawing without a size, and its name when there is no picture', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/status of 404/);
    await domain.change({ switches: { brProjectLogo: '/Courses/thumbnails/exit.svg' } });
    await signIn();
    const home = page.getByRole('button', { name: 'Bright Harbour' });
    // Playwright calls an element visible only when its box is not empty, so a drawing that
    // collapsed to no width or height would fail here.
    await expect(home.locator('img')).toBeVisible();
    // Added after the first load, so the picture shows once and is refused at the reload. Routing
    // also turns off the browser's cache, which could otherwise still supply it.
    await page.route('**/exit.svg', (route) => route.fulfill({ status: 404 }));
    await page.reload();
    await expect(home).toContainText('Bright Harbour');
  });
});

test('a phone has its menu over the page', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn();
  const entry = page.getByRole('link', { name: 'Forum' });
  await expect(page.getByRole('button', { name: 'Menu' })).toBeVisible();
  await expect(entry).toBeHidden();
  await page.getByRole('button', { name: 'Menu' }).click();
  await entry.click();
  await expect(page).toHaveURL(/\/b2b\/forum$/);
  // The menu lies over the page here, so following a link has to close it again.
  await expect(entry).toBeHidden();
});

test('an announcement stays until it is closed', async ({ page, signIn }) => {
  await signIn();
  const text = page.getByText('The portal rests on Sunday.');
  // It stands still while the next page is on its way.
  let goOn: () => void = () => undefined;
  // A promise runs its function at once, so goOn is the real resolver before the route below can
  // use it. The empty function before it only satisfies the compiler.
  const held = new Promise<void>((resolve) => (goOn = resolve));
  // Holds back scripts asked for from now on, which keeps the forum on its way until goOn is
  // called. Later ones pass straight through, as the promise is then settled.
  await page.route('**/chunk-*.js', (route) => held.then(() => route.continue()));
  await page.getByRole('link', { name: 'Forum' }).click();
  await expect(page.locator('#mainloader_afterLogin')).toBeVisible();
  await expect(text).toBeVisible();
  goOn();
  await expect(page).toHaveURL(/forum/);
  await expect(text).toBeVisible();
  await page.getByTitle('Close').click();
  await expect(text).toBeHidden();
  await page.reload();
  // Text is also hidden on a page that has not been drawn yet, so the bell must show before its
  // absence means anything.
  await expect(bell(page)).toBeVisible();
  await expect(text).toBeHidden();
});

test.describe('with fingers', () => {
  // Playwright's tap needs hasTouch and throws without it.
  test.use({ hasTouch: true, viewport: { width: 390, height: 844 } });

  test('an announcement that has become one line opens again', async ({ page, signIn }) => {
    await signIn();
    await page.getByRole('button', { name: 'Menu' }).tap();
    await page.getByRole('link', { name: 'Forum' }).tap();
    const more = page.getByRole('button', { name: 'Read more' });
    // After the change of page the announcement is down to one line, without its button; tapping
    // the text brings the button back.
    await expect(more).toBeHidden();
    await page.getByText('The portal rests on Sunday.').tap();
    // The wait begins before the tap, as a popup that opened sooner would be missed.
    const opened = page.waitForEvent('popup');
    await more.tap();
    await (await opened).close();
  });

  test('the notifications stay open from one tap to the next', async ({ page, domain, signIn }) => {
    await domain.change({ data: { notifications } });
    await signIn();
    await bell(page).tap();
    const pane = page.getByRole('region', { name: 'Notifications' });
    await pane.getByRole('button', { name: 'Show more' }).tap();
    await pane.getByRole('button', { name: 'Remove: News 6' }).tap();
    await expect(pane.getByText('News 6')).toHaveCount(0);
    await expect(pane).toBeVisible();
  });

  test('a tap beside the account closes it, also on an iPad, where none is a click', async ({
    page,
    signIn,
  }) => {
    await page.setViewportSize({ width: 1180, height: 820 });
    await signIn();
    await account(page).tap();
    await expect(account(page)).toHaveAttribute('aria-expanded', 'true');
    // Sends pointerdown alone, with no click after it, so the menu closes only if it listens for
    // the pointer itself.
    await page.getByRole('main').dispatchEvent('pointerdown');
    await expect(account(page)).toHaveAttribute('aria-expanded', 'false');
  });
});

test.describe('results that a course left behind', () => {
  // Gives the raw string, or null when the key was never set.
  const stored = (page: Page) => page.evaluate(() => localStorage.getItem('UserKeyValues'));
  const save = 'POST v2/Elearning/ScormKeyValues';
  const mail = 'POST Admin/Logging/sendException';

  test('reach the server at the next page', async ({ page, domain, signIn }) => {
    await domain.answer(save, { body: true });
    await signIn();
    await leaveResults(page, domain, learner.UserCode);
    await page.getByRole('link', { name: 'Forum' }).click();
    // The sending goes on after the click has returned, so the store is polled and the journal
    // read only afterwards.
    await expect.poll(() => stored(page)).toBe('');
    const [sent] = await domain.journal(save);
    expect(sent?.body).toMatchObject({ communicationid: 12 });
  });

  test('wait for their owner, through a sign-out too', async ({ page, domain, signIn }) => {
    await domain.answer(save, { body: true });
    await signIn();
    const left = await leaveResults(page, domain, 'somebody');
    await page.getByRole('link', { name: 'Forum' }).click();
    // The arrival of the next page is what sends a learner's own results, so the test waits for it
    // before signing out.
    await expect(page).toHaveURL(/\/b2b\/forum$/);
    await account(page).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await expect(page).toHaveURL(/\/login/);
    // Compared with what leaveResults returned: another person's results must stay exactly as they
    // were.
    expect(await stored(page)).toBe(left);
    expect(await domain.journal(save)).toHaveLength(0);
  });

  test('outlast a server that fails', async ({ page, domain, signIn, pass, expectProblem }) => {
    expectProblem(/status of 503/);
    // Without times, this failure lasts until another answer is set for the same request.
    await domain.answer(save, { status: 503, body: '' });
    await signIn();
    await leaveResults(page, domain, learner.UserCode);
    // Listened for before the click, so that the report cannot come unnoticed.
    const told = page.waitForResponse(/sendException/);
    await page.getByRole('link', { name: 'Forum' }).click();
    const tries = async () => (await domain.journal(save)).length;
    // Each further one comes later.
    const later = () => pass(20_000).then(tries);
    // Each poll lets another 20 seconds pass and counts again, until there are 11 requests: the
    // first and ten more.
    await expect.poll(later, { intervals: [200], timeout: 40_000 }).toBe(11);
    await told;
    // Counted again once the failure has been reported, to show that no twelfth request followed.
    expect(await tries()).toBe(11);
    await domain.answer(save, { body: true });
    await page.getByRole('link', { name: 'Courses' }).click();
    await expect.poll(() => stored(page)).toBe('');
    // The later success adds no report, so there is one in all.
    expect(await domain.journal(mail)).toHaveLength(1);
  });
});
