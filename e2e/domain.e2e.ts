/*
 * Follows the app from an empty browser to its sign-in page, including a start where the settings
 * can't be had, the organisation is unknown or people may enter from the office alone. The fixture
 * makes a new organisation for each test. A test prepares the server's answers before it opens the
 * page, since the start makes its calls at once. It then looks at the page, where the "Sign in"
 * button means that the start succeeded, and in several tests at the requests in the journal.
 */
import { expect, test } from './fixture';

/**
 * `answer` and `journal` both take a method, a space and a path. The journal compares the whole of
 * it without the query, so a part of the path would match nothing.
 */
const options = 'GET v1/DomainSettings/SwitchOptions_v2';

/** The API id that signed a request: the fifth field from the end, as a user name may hold ":". */
const signedBy = (authorization = '') => authorization.split(':').at(-5);

test('a fresh browser learns its organisation once, and signs for it from then on', async ({
  page,
  domain,
}) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  const [first, second] = await domain.journal();
  expect(first?.path).toContain('SwitchOptions_v2');
  // Without a header `signedBy` gives undefined, which would differ from the second id below and
  // prove nothing.
  expect(signedBy(first?.headers['authorization'])).toBeTruthy();
  expect(signedBy(second?.headers['authorization'])).not.toBe(
    signedBy(first?.headers['authorization']),
  );

  await page.reload();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  // The journal still holds the first visit, so one entry means that the reload didn't ask again.
  expect(await domain.journal(options)).toHaveLength(1);
});

test('the app starts although the server fails twice', async ({ page, domain, expectProblem }) => {
  expectProblem(/500/);
  await domain.answer(options, { status: 500, times: 2 });
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  // Two failures and the attempt that succeeded.
  expect(await domain.journal(options)).toHaveLength(3);
});

test('a server that keeps failing is left alone, and the page can be loaded again', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/500|DOMAIN_NOT_LOADED/);
  await domain.answer(options, { status: 500 });
  await page.goto('/');
  const again = page.getByRole('button', { name: 'Load again' });
  await expect(again).toBeVisible();
  // Leaves time for a further attempt, which a count taken as soon as the button shows would miss.
  await page.waitForTimeout(2000);
  // The page's early question, and three of the app.
  expect(await domain.journal(options)).toHaveLength(4);

  await domain.answerAsUsual();
  await again.click();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
});

test.describe('an organisation whose host is named after a sign-in page', () => {
  // The host is `sso` followed by ten random hex digits, so it begins like a sign-in host without
  // being one.
  test.use({ organisation: { host: 'sso' } });

  test('starts like any other', async ({ page }) => {
    await page.goto('/');
    await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  });
});

test('a link to an organisation that does not exist is forgotten', async ({
  page,
  expectProblem,
}) => {
  expectProblem(/DOMAIN_UNKNOWN/);
  await page.goto('/?domainurl=https%3A%2F%2Fnowhere.example');
  await expect(page.getByRole('alert')).toContainText('There is no learning site at this address');
  await page.getByRole('button', { name: 'Load again' }).click();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
});

test.describe('an organisation that is open in the office alone', () => {
  test.use({ organisation: { switches: { rbtAllowUserAccessOverInternet: 'No' } } });

  for (const address of ['/', '/?x=file://', '/?x=/admin', '/b2b/elearn/admin']) {
    test(`turns away whoever opens ${address} elsewhere`, async ({ page, domain }) => {
      await domain.answer('GET v1/DomainSettings/ValidateClientAccess', { body: false });
      await page.goto(address);
      await expect(page.getByRole('alert')).toContainText('Please connect via office network');
      await expect(page.getByRole('button', { name: 'Sign in' })).toBeHidden();
    });
  }

  test('lets its people in there, and shows nothing before that is clear', async ({
    page,
    domain,
  }) => {
    const call = 'v1/DomainSettings/ValidateClientAccess';
    await domain.answer(`GET ${call}`, { body: true, late: 2000 });
    const order: string[] = [];
    // Listens before the page is opened, so that the answer can't come unnoticed.
    const answered = page.waitForResponse(`**/${call}*`).then(() => order.push('answer'));
    await page.goto('/');
    await page.getByRole('button', { name: 'Sign in' }).waitFor();
    order.push('page');
    // If the page came first, the answer still gets its place in the list, and the comparison
    // shows the wrong order.
    await answered;
    expect(order).toEqual(['answer', 'page']);
  });
});
