/*
 * Walks through the consumer portal in a browser: its frame, menu, search, headers and welcome,
 * and the delivery of course data left in localStorage. Tests come in through a token address with
 * enter and then move by links or by address. Because the small locator helpers are looked up
 * again at every use, they stay valid across pages. Checks that something is absent mostly follow
 * one for the page's heading, so that they don't pass on a page that is still loading.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';

/**
 * The token must be the one that enter puts into its address.
 */
const siteTokens = [
  { token: 'abc', emailID: 'nora@mail.example', distributorId: '7', userType: 'I' },
];
test.use({ organisation: { demo: 'consumers', answerTime: 200, data: { siteTokens } } });
// Runs ahead of the hook in the nested group below, which already signs in through enter.
test.beforeEach(({ domain }) => domain.change({ switches: { rbtJWTSSO: 'Yes' } }));

/** Comes signed in from the organisation's other site. */
async function enter(page: Page) {
  await page.goto('/jwtauthenticate?token=abc');
  // The sign-in ends with a move into the portal. Going to another address before that would break
  // it off.
  await page.waitForURL(/\/b2c\//);
}
const menu = (page: Page) => page.getByRole('navigation', { name: 'Menu' });
/**
 * Matches the beginning, as the button's name may go on after these words. The entry inside the
 * opened menu is found by the exact name instead.
 */
const account = (page: Page) => page.getByRole('button', { name: /^My account/ });
const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name });

for (const width of [390, 1280]) {
  test(`at ${width} px an unknown address has the frame around it and the way home`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height: 800 });
    await enter(page);
    await page.goto('/b2c/nowhere/at/all');
    await expect(title(page, "We can't find this page")).toBeVisible();
    await expect(page.getByRole('contentinfo')).toContainText('Copyright');
    expect(await violations(page)).toEqual([]);
    await account(page).click();
    await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible();
    // Checked again because the open menu adds content that the first check could not see. Escape
    // then closes it, so that it doesn't cover the button for the way home.
    expect(await violations(page)).toEqual([]);
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Go to the home page' }).click();
    await expect(page).toHaveURL(/\/b2c\/index$/);

    // Without an account the address is as unknown, and says so.
    await page.goto('/b2croot/nowhere');
    await expect(title(page, "We can't find this page")).toBeVisible();
    expect(await violations(page)).toEqual([]);
  });
}

test('who has a single module starts in it, and reaches every other page', async ({
  page,
  domain,
}) => {
  // With this one entry the start page is /b2c/elearn, not /b2c/index, and the portal's name leads
  // there too. Learning paths are not in the list, yet their address must still open.
  const modules = [{ Name: 'ELEARN', title: 'Courses', path: '/elearn', type: 'MENU' }];
  await domain.change({ data: { modules } });
  await enter(page);
  await expect(page).toHaveURL(/\/b2c\/elearn$/);
  await account(page).click();
  await page.getByRole('button', { name: 'My account', exact: true }).click();
  await expect(title(page, 'My profile')).toBeVisible();
  await page.reload();
  await expect(title(page, 'My profile')).toBeVisible();
  await menu(page).getByRole('link', { name: 'Courses' }).click();
  await expect(page).toHaveURL(/\/b2c\/elearn$/);
  await page.goto('/b2c/learningpath');
  await expect(title(page, 'Learning paths')).toBeVisible();
  await page.getByRole('button', { name: 'Northlight Academy' }).click();
  await expect(page).toHaveURL(/\/b2c\/elearn$/);
});

test('the search opens its page, and hands over the next word there too', async ({ page }) => {
  await enter(page);
  await page.goto('/b2c/learningpath');
  const search = page.getByRole('combobox', { name: 'Search' });
  const find = async (word: string, found: string) => {
    await search.fill(word);
    await search.press('Enter');
    await expect(page.getByRole('main').getByText(found).first()).toBeVisible();
    await expect(search).toHaveValue(word);
  };
  await find('calm', 'Calm when markets fall');
  await expect(page).toHaveURL(/\/b2c\/globalsearch$/);
  // The results page is already open this time, so it has to take the new word without being
  // opened afresh.
  await find('clients', 'Talking with clients');
});

test('a page with a header of its own gives the portal its header back', async ({
  page,
  domain,
}) => {
  await domain.change({
    switches: { ddlTemplates: 'Template5' },
    data: { ownFolder: 'client-firm' },
  });
  await enter(page);
  await page.goto('/b2chelp');
  await expect(title(page, 'Help')).toBeVisible();
  await expect(account(page)).toBeHidden();
  await page.getByRole('link', { name: 'Terms and conditions' }).click();
  await expect(title(page, 'Terms and conditions')).toBeVisible();
  // Exactly one: the portal's menu has to return, and must not stand there twice after the page
  // with its own header.
  await expect(menu(page)).toHaveCount(1);
  await account(page).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/b2chome/);
});

test('a newcomer reads the welcome once, and again when asking for it', async ({ page }) => {
  await enter(page);
  const welcome = page.getByRole('region', { name: 'Welcome to your learning portal' });
  await page.goto('/b2c/elearn');
  await expect(title(page, 'Courses')).toBeVisible();
  // Visiting another page first shows that the welcome belongs to the home page and is not used up
  // elsewhere.
  await expect(welcome).toBeHidden();
  await page.goto('/b2c/index');
  await welcome.getByRole('button', { name: 'Got it' }).click();
  await expect(welcome).toBeHidden();
  await account(page).click();
  await page.getByRole('button', { name: 'Welcome tour' }).click();
  await expect(welcome).toBeVisible();
  await expect(page).toHaveURL(/\/b2c\/index$/);
});

test.describe('what a closed course has left', () => {
  const left = { 'cmi.core.session_time': '00:12:05' };
  const send = 'POST v1/Scorm/Parameter';
  const mail = 'POST Admin/Logging/sendException';
  const stored = (page: Page) =>
    page.evaluate(() => localStorage.getItem('pending_SCORM_data') ?? '');

  test.beforeEach(async ({ page }) => {
    await enter(page);
    await page.goto('/b2c/learningpath');
    await expect(title(page, 'Learning paths')).toBeVisible();
    // Written while a page is already open, so the next move within the portal is what finds it.
    // The id is text in storage, as localStorage keeps strings, and must arrive as the number 12.
    await page.evaluate((values) => {
      localStorage.setItem('communicationid', '12');
      localStorage.setItem('pending_SCORM_data', JSON.stringify(values));
    }, left);
  });

  test('reaches the server from the next page, once', async ({ page, domain }) => {
    await domain.answer(send, { body: 'true' });
    await menu(page).getByRole('link', { name: 'Courses' }).click();
    await expect(title(page, 'Courses')).toBeVisible();
    // Waits until the entry is gone before moving on. The second move then finds nothing to send,
    // and the journal must hold a single post.
    await expect.poll(() => stored(page)).toBe('');
    await menu(page).getByRole('link', { name: 'Learning paths' }).click();
    await expect(title(page, 'Learning paths')).toBeVisible();
    const sent = await domain.journal(send);
    expect(sent.map(({ body }) => body)).toMatchObject([
      { communicationid: 12, parameter: 'cmi.core.session_time', value: '00:12:05' },
    ]);
  });

  test('stays while neither the server nor support takes it', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/status of 503/);
    await domain.answer(send, { status: 503, body: '' });
    await domain.answer(mail, { status: 503, body: '' });
    await menu(page).getByRole('link', { name: 'Courses' }).click();
    await expect.poll(async () => (await domain.journal(mail)).length).toBeGreaterThan(0);
    // By the time support is written to, the server has been tried three times. The values must
    // still be in storage, since neither has taken them.
    expect(await domain.journal(send)).toHaveLength(3);
    expect(JSON.parse(await stored(page))).toEqual(left);
    // The server goes on failing; support alone accepts now. That is enough for the entry to be
    // cleared on the next page.
    await domain.answer(mail, { body: 'true' });
    await menu(page).getByRole('link', { name: 'Learning paths' }).click();
    await expect.poll(() => stored(page)).toBe('');
  });
});
