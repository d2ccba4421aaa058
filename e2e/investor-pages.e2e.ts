/*
 * Checks the investor pages that are open to people without an account: topics, search, filters,
 * the footer and the ways to the form for joining. The tests start from four learning paths, three
 * of them in two topics, and those that need other data change it before they open a page. Lists
 * are compared through the second-level headings in `main`, where messages such as "Nothing found"
 * appear as well, so one check covers both full and empty results.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';

/**
 * Together with `allRatings: { rating_4: 2 }` these options give an average of 4.0, two votes of
 * four stars each, which is the name the button is found by.
 */
const stars = [1, 2, 3, 4, 5].map((value) => ({
  OptionID: value,
  OptionValue: value,
  RatingShape: 'Star',
}));
/**
 * `more` is spread last, so it can add fields such as `ExpiryDate` and also replace the ones above
 * it.
 */
const path = (REF_LP_ID: number, name: string, TopicName: string, more = {}) => ({
  REF_LP_ID,
  LearningPath_Name: name,
  TopicName,
  Description: `<p>All about ${name.toLowerCase()}</p>`,
  steps: [],
  ...more,
});

test.use({
  organisation: {
    demo: 'consumers',
    data: {
      learningPaths: [
        path(1, 'Your first fund', 'Funds', { RatingOption: stars, allRatings: { rating_4: 2 } }),
        path(2, 'Reading a fact sheet', 'Funds'),
        path(3, 'Retire when you like', 'Retirement'),
        path(4, 'A budget that holds', '-'),
      ],
      topicTexts: { Funds: { METATITLE: 'Learn about funds', METAHONE: 'Funds, explained' } },
    },
  },
});

const names = (page: Page) => page.locator('main').getByRole('heading', { level: 2 });
/**
 * It only sends the search and doesn't wait for results, which lets a test start a second one
 * while the first is under way.
 */
const search = async (page: Page, word: string) => {
  const field = page.getByRole('searchbox', { name: 'Search learning paths' });
  await field.fill(word);
  await field.press('Enter');
};

test('a category closes for a press beside it, also when its button never had the focus', async ({
  page,
}) => {
  await page.goto('/b2cinvestor');
  const category = page.getByRole('button', { name: 'Invest' });
  await category.press('Enter');
  await expect(category).toHaveAttribute('aria-expanded', 'true');
  // A bare `pointerdown` moves no focus and makes no click, so the category has to close for the
  // press itself.
  await page.getByRole('main').dispatchEvent('pointerdown');
  await expect(category).toHaveAttribute('aria-expanded', 'false');
});

test('a stranger finds a learning path by its topic, and is asked to join for it', async ({
  page,
}) => {
  await page.goto('/b2cinvestor');
  const main = page.getByRole('main');
  // The path with the topic `-` is counted nowhere: four paths give two for Funds, one for
  // Retirement and no third entry.
  await expect(main.getByRole('listitem')).toHaveText([/Funds\s*2/, /Retirement\s*1/]);
  expect(await violations(page)).toEqual([]);

  await main.getByRole('link', { name: 'Funds' }).press('Enter');
  // The heading comes from `METAHONE` and the title of the window from `METATITLE`, both in place
  // of the bare topic name.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Funds, explained');
  await expect(page).toHaveTitle('Learn about funds');
  // The list is sorted by name: "Reading a fact sheet" comes first although it was entered second.
  await expect(names(page)).toHaveText(['Reading a fact sheet', 'Your first fund']);
  expect(await violations(page)).toEqual([]);

  // Nobody's stars count without an account, and the page says so.
  await page.getByRole('button', { name: /4\.0/ }).click();
  await page.locator('app-give-rating label').last().click();
  await expect(page.getByRole('alert')).toContainText('once you are signed in');
  await page.keyboard.press('Escape');

  await page.getByRole('link', { name: 'Your first fund' }).press('Enter');
  const dialog = page.getByRole('dialog', { name: 'Your first fund' });
  await expect(dialog.getByLabel('Email')).toBeFocused();
  // The dialog has gone with the page.
  await page.goto('/b2cinvestor/aboutus');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('About us');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('an organisation with one topic shows all its learning paths, also those without one', async ({
  page,
  domain,
}) => {
  // Funds is the only real topic here, so its page also has to show the path marked `-`, which no
  // other topic would lead to.
  const paths = [path(1, 'Your first fund', 'Funds'), path(4, 'A budget that holds', '-')];
  await domain.change({ data: { learningPaths: paths } });
  await page.goto('/b2cinvestor');
  await page.getByRole('main').getByRole('link', { name: 'Funds' }).click();
  await expect(names(page)).toHaveText(['A budget that holds', 'Your first fund']);
});

test("the footer leads to the organisation's pages in other networks, however they were entered", async ({
  page,
  domain,
}) => {
  const address = 'www.network.example/acme';
  // These addresses have no scheme, and without one a link would lead to a path on the app's own
  // site. `NA` counts as no address.
  const switches = { txtFacebookUrl: address, txtLinkedInLink: address, txtTwitterUrl: 'NA' };
  await domain.change({ switches });
  await page.goto('/b2cinvestor/help');
  const footer = page.locator('app-investor-footer');
  for (const name of ['Facebook', 'LinkedIn']) {
    const link = footer.getByRole('link', { name });
    await expect(link).toHaveAttribute('href', `https://${address}`);
  }
  await expect(footer.getByRole('link', { name: 'Twitter' })).toBeHidden();
});

test('"Join for free" leads to the first field, from any page', async ({ page }) => {
  const email = page.locator('#login_signup_sec').getByLabel('Email');
  for (const address of ['/b2cinvestor', '/b2cinvestor/aboutus']) {
    await page.goto(address);
    await page.getByRole('button', { name: 'Join for free' }).click();
    await expect(email).toBeFocused();
    // The focus alone isn't enough, as a field can have it while it is scrolled out of sight.
    await expect(email).toBeInViewport();
  }
});

test('whoever wants to open a learning path that has ended hears it before they join', async ({
  page,
  domain,
}) => {
  // A fixed date long past keeps the path ended whenever the test runs.
  const ended = path(5, 'Last year in funds', 'Funds', { ExpiryDate: '2020-01-01T00:00:00' });
  await domain.change({ data: { learningPaths: [ended, path(1, 'Your first fund', 'Funds')] } });
  // The word is part of both names, so the ended path and the open one stand in the same list.
  await page.goto('/b2cinvestor/searchlp?keyword=fund');
  const dialog = page.getByRole('dialog');
  await page.getByRole('link', { name: 'Last year in funds' }).click();
  await expect(dialog.getByText('This learning path has ended')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await page.getByRole('link', { name: 'Your first fund' }).click();
  await expect(dialog.getByText('opens as soon as you are signed in')).toBeVisible();
});

test('of two searches only the latest counts, a reload finds the same, and an empty list leads on', async ({
  page,
}) => {
  await page.goto('/b2cinvestor');
  await search(page, 'FUND');
  // Only names are matched, whatever their case: "Reading a fact sheet" belongs to the topic Funds
  // and still isn't found.
  await expect(names(page)).toHaveText(['Your first fund']);
  await expect(page.locator('main mark').first()).toHaveText('fund');

  let release: () => void = () => undefined;
  // A promise runs its function at once, so `release` is already the real one when the test calls
  // it.
  const held = new Promise<void>((done) => (release = done));
  await page.route('**/ObjectsVisibleInCatalogue', async (route) => {
    // Only the request for "budget" waits. The one for "retire" passes straight through and
    // overtakes it.
    if (route.request().postData()?.includes('budget')) await held;
    await route.continue();
  });
  await search(page, 'budget');
  await search(page, 'retire');
  await expect(names(page)).toHaveText(['Retire when you like']);
  // The wait begins before the release, so it catches the delayed answer. The list is then
  // compared again to see that it didn't change.
  const late = page.waitForResponse('**/ObjectsVisibleInCatalogue');
  release();
  await late;
  await expect(names(page)).toHaveText(['Retire when you like']);
  await page.reload();
  await expect(names(page)).toHaveText(['Retire when you like']);

  // Read as a regular expression this text is invalid and would throw, so the search and its marks
  // have to take it literally.
  await search(page, 'c++ (');
  await expect(names(page)).toHaveText(['Nothing found']);
  expect(await violations(page)).toEqual([]);
  await page.getByRole('main').getByRole('link', { name: 'All learning paths' }).click();
  await expect(names(page)).toHaveCount(4);
});

test('a filter, an order and a letter answer at once among a thousand learning paths', async ({
  page,
  domain,
}) => {
  // The remainder spreads the paths over nine topics, "Topic 0" to "Topic 8": path 8 is in the
  // last one and path 9 in the first again.
  const many = Array.from({ length: 1000 }, (_, at) =>
    path(at + 1, `Path ${at}`, `Topic ${at % 9}`),
  );
  await domain.change({ data: { learningPaths: many } });
  await page.goto('/b2cinvestor');
  await page.getByRole('link', { name: 'All learning paths' }).click();
  await expect(names(page).first()).toHaveText('Path 0');
  await page.getByRole('main').getByRole('combobox').selectOption({ label: 'Most viewed' });
  await page.getByRole('button', { name: 'Filters' }).click();
  // None of these paths states a level, so this filter leaves nothing and the list shows its
  // message instead.
  await page.getByRole('checkbox', { name: 'Advanced' }).check();
  await expect(names(page)).toHaveText(['Nothing matches these filters']);
  await page.keyboard.press('Escape');
  // This button takes the filter back within the page, unlike the link of the same name that an
  // empty search offers.
  await page.getByRole('button', { name: 'All learning paths' }).click();
  await expect(names(page).first()).toHaveText('Path 0');
});
