import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { Domain, expect, learner, test } from './fixture';

const robin = { ...learner, UserCode: 'robin', FirstName: 'Robin' };
const brand = {
  'CSS/custom/style.css': ':root { --brand: #0a6b4d }',
  'CSS/custom/responsive.css': '',
};

// The second organisation of a journey stays in the LMS: requests to it may still be on their way.

/** What people type: the first part of the organisation's address. */
const codeOf = ({ url }: Domain) => new URL(url).hostname.split('.')[0]!;

test.describe('an app for many organisations', () => {
  test.use({
    phone: { system: 'android', build: { isDynamicBinding: true } },
    // Both organisations live on this machine, which a page may not reach unasked.
    permissions: ['local-network-access'],
  });

  test('finds one by its code, wears its look and comes back to it', async ({
    page,
    domain,
    expectProblem,
  }) => {
    // Its style sheets are looked for before they have come.
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    const other = await Domain.make({ users: [robin], data: { files: brand } });
    const code = page.getByLabel(texts.ORGANISATIONCODE);
    const colour = () =>
      page.evaluate(() => getComputedStyle(document.body).getPropertyValue('--brand'));

    await page.goto('/login');
    await code.fill('nobody');
    await code.press('Enter');
    await expect(page.getByRole('dialog')).toContainText(texts.ORGANISATIONUNKNOWN);
    await page.getByRole('dialog').getByRole('button', { name: texts.OK }).click();
    const stored = () => page.evaluate(() => localStorage.getItem('apiurl'));
    expect(await stored()).toBeNull();

    await code.fill(` ${codeOf(other).toUpperCase()} `);
    await code.press('Enter');
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
    await expect.poll(colour).toBe('#0a6b4d');
    expect(await stored()).toBe(`${domain.url}/api`);

    await page.reload();
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    await page.goto('/logout');
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toBeVisible();
    await expect.poll(colour).toBe('#0a6b4d');

    await page.getByRole('button', { name: texts.ANOTHERORGANISATION }).click();
    await expect(code).toBeVisible();
    await page.reload();
    await expect(code).toBeVisible();
  });

  test('keeps nobody in one that has closed it', async ({ page, expectProblem }) => {
    expectProblem(/device-files\/data\/assets\/\d+\/CSS/);
    const other = await Domain.make({ users: [robin], data: { files: brand } });
    const code = page.getByLabel(texts.ORGANISATIONCODE);
    await page.goto('/login');
    await code.fill(codeOf(other));
    await code.press('Enter');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);

    const closed = { SingleMobileAppAccess: 'No', SingleMobileAppMessage: 'Closed for the summer' };
    await other.change({ data: { mobileAccess: closed } });
    await page.reload();
    await expect(page.getByText(closed.SingleMobileAppMessage)).toBeVisible();
    await page.getByRole('button', { name: texts.ANOTHERORGANISATION }).click();
    await expect(code).toBeVisible();
    await page.reload();
    await expect(code).toBeVisible();
  });
});

test.describe('an organisation with others below it', () => {
  test.use({ organisation: { switches: { rbtIsDomainDropdown: 'Yes' } } });

  test('lets people choose theirs on the sign-in page', async ({ page, domain }) => {
    const below = await Domain.make({ users: [robin], data: { parent: domain.id } });
    await page.goto('/login');
    await page.getByLabel(texts.ORGANISATION).selectOption(new URL(below.url).host);
    await expect(page.getByLabel(texts.ORGANISATION)).toBeHidden();
    await page.getByLabel(texts.USERNAMEEMAILID).fill(robin.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(robin.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});

test.describe('a fund with staff and a public portal', () => {
  const switches = { rbtBusinessModel: 'Both', txtLandingPageDefaultURL: 'b2cinvestor' };
  test.use({ organisation: { demo: 'consumers', users: [learner], switches } });

  test('lets its staff in from the portal, and by a link to the page that it names', async ({
    page,
    domain,
    signIn,
  }) => {
    const signOut = async () => {
      await page.goto('/logout');
      await expect(page).toHaveURL(/\/b2cinvestor$/);
    };
    await page.goto('/');
    await expect(page).toHaveURL(/\/b2cinvestor$/);
    await page.getByRole('link', { name: texts.SIGNIN }).click();
    await expect(page.getByRole('heading', { name: texts.SIGNIN })).toBeVisible();
    await signIn();
    await expect(page).toHaveURL(/\/b2b\/learningpath$/);
    await signOut();

    await page.goto('/b2b/report?tab=2');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    await page.getByLabel(texts.PASSWORD, { exact: true }).fill(learner.password);
    await page.getByLabel(texts.PASSWORD, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/report\?tab=2$/);
    await signOut();

    // The portal takes nobody for an investor who isn't one.
    await page.getByLabel(texts.EMAIL, { exact: true }).fill(learner.Email);
    await page.getByLabel(texts.EMAIL, { exact: true }).press('Enter');
    const joins = page.getByRole('dialog');
    await expect(joins.getByText(texts.OTPSENDTO)).toBeVisible();
    await expect(joins.getByRole('button', { name: texts.SIGNINWITHMPIN })).toBeHidden();
    await joins.getByLabel(texts.CODE, { exact: true }).fill(await domain.lastCode());
    await joins.getByLabel(texts.CODE, { exact: true }).press('Enter');
    await expect(page).toHaveURL(/\/b2b\/learningpath$/);
  });
});
