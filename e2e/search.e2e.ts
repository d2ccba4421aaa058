/*
 * Tests the search across learning paths: what it finds and marks, what a reload keeps, and how it
 * copes with failed or late answers. Three small paths are the whole stock, so each word has a
 * known result. To get answers in a chosen order, two tests hold requests back in page.route until
 * the test lets them go.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';

async function search(page: Page, word: string) {
  const field = page.getByRole('combobox', { name: 'Search' });
  await field.fill(word);
  await field.press('Enter');
}
const results = (page: Page) => page.locator('app-globalsearch-component');
const paths = (page: Page) => results(page).getByRole('heading', { level: 2 });

/**
 * Builds a path with a single step, whose module has the same id as the path itself.
 */
const path = (REF_LP_ID: number, name: string, Description: string, step: string) => ({
  REF_LP_ID,
  LearningPath_Name: name,
  Description,
  steps: [{ Step: 'SURVEY', ModuleID: REF_LP_ID, ModuleName: step }],
});

// 'R&D' stands in the name of the first path and in a step of the second, so both places have to
// be searched. The first description would set window.ran if it were shown as live HTML.
test.use({
  organisation: {
    data: {
      learningPaths: [
        path(1, 'New in R&D', '<img src="x" onerror="window.ran = 1">Labs and people', 'The labs'),
        path(2, 'Programming', 'From the start', 'C++ (basics) for R&D'),
        path(3, 'Fire safety', 'Stay calm', 'Doors'),
      ],
    },
  },
});

test('a word leads from any page to the learning paths that hold it, and a reload shows them again', async ({
  page,
  signIn,
}) => {
  await signIn();
  await search(page, 'r&d');
  await expect(paths(page)).toHaveText(['New in R&D', 'Programming']);
  await expect(results(page).getByRole('status')).toHaveText('2 learning paths with “r&d”');
  await expect(results(page).locator('mark')).toHaveText(['R&D', 'R&D']);
  expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  expect(await violations(page)).toEqual([]);

  // Plus and bracket have a meaning in regular expressions, and 'c++ (' isn't even a valid one. It
  // has to be taken as plain text.
  await search(page, 'c++ (');
  await expect(paths(page)).toHaveText(['Programming']);
  await page.reload();
  await expect(paths(page)).toHaveText(['Programming']);

  await search(page, 'dragons');
  await expect(paths(page)).toHaveText(['Nothing found']);
  await search(page, 'calm');
  await results(page).getByRole('link', { name: 'Fire safety' }).press('Enter');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Fire safety');
});

test('a search that fails is told of on its own page alone', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/500/);
  const question = 'v1/GlobalSearch/ObjectsList';
  await signIn();
  await domain.answer(question, { status: 500 });
  // The promise runs its function at once, so leave already resolves it when the route is set up.
  // Until it is called, the search stays unanswered, and the test can go to another page first.
  let leave = (): void => undefined;
  const isLeft = new Promise<void>((resolve) => (leave = resolve));
  await page.route(`**/${question}`, (route) => isLeft.then(() => route.continue()));
  await search(page, 'fire');
  await expect(page).toHaveURL(/\/global$/);
  await page
    .getByRole('navigation', { name: 'Menu' })
    .getByRole('link', { name: 'Courses' })
    .click();
  await expect(page).toHaveURL(/\/elearn$/);
  // Starts listening before the request is let go, or a quick answer could be missed.
  const answered = page.waitForResponse(`**/${question}`);
  leave();
  await answered;
  // A message would take its moment to open.
  await page.waitForTimeout(500);
  await expect(page.getByText("The search didn't work")).toBeHidden();
});

test('the last word wins, and a refused search leaves what was found', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  await signIn();
  // Two words, before the page for them is there.
  await search(page, 'fire');
  await search(page, 'labs');
  await expect(paths(page)).toHaveText(['New in R&D']);

  let release: () => void = () => undefined;
  const held = new Promise<void>((done) => (release = done));
  await page.route('**/GlobalSearch/ObjectsList', async (route) => {
    // Holds just the requests with 'fire' in their body. The search for 'programming' overtakes
    // them, and the older answer that comes afterwards must not replace its result.
    if (route.request().postData()?.includes('fire')) await held;
    await route.continue();
  });
  await search(page, 'fire');
  await search(page, 'programming');
  await expect(paths(page)).toHaveText(['Programming']);
  const late = page.waitForResponse('**/GlobalSearch/ObjectsList');
  release();
  await late;
  await expect(paths(page)).toHaveText(['Programming']);

  expectProblem(/503/);
  // Fails one search. The earlier results must stay under the message, and the same word must work
  // on the next try.
  await domain.answer('POST v1/GlobalSearch/ObjectsList', { status: 503, times: 1 });
  await search(page, 'fire');
  const message = page.getByRole('dialog');
  await expect(message).toContainText("The search didn't work");
  await page.keyboard.press('Escape');
  await expect(paths(page)).toHaveText(['Programming']);
  await search(page, 'fire');
  await expect(paths(page)).toHaveText(['Fire safety']);
});
