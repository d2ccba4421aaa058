/*
 * Reads the organisation's public pages as a learner, as a visitor and in a client firm's portal.
 * The first two share their texts and follow(), which goes through the footer's links one after
 * the other and checks address, heading and text. Only the paths and the need to sign in differ
 * between them. The last group measures how much a stranger has to load, so its counting begins
 * before the first page does.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { countReceived } from './received';

/**
 * Two ways for a text to run code: a picture that fails to load and a script element. Either would
 * leave a mark on the window, which the test looks for at the end.
 */
const attack =
  '<img src="/assets/no.png?" alt="" onerror="window.ran = 1"><script>window.ran = 1</script>';
/**
 * The disclaimer is switched on but has no text, so its page must say that nothing is published
 * yet.
 */
const texts = {
  rbtShowAboutUS: 'Yes',
  rbtShowDisclaimer: 'Yes',
  rbtShowTermsAndConditions: 'Yes',
  rbtShowprivacypolicy: 'Yes',
  tfAboutUs: '<p>We have learnt together since 1990.</p>',
  tfTermsandconditions: `<details><summary>Fees</summary><p>There are none.</p></details>${attack}`,
  tfPrivacyPolicy: '<p>Your results are yours.</p>',
};

/** What each of the footer's links opens: the address, the heading and a part of the text. */
type Link = readonly [label: string, address: RegExp, heading: string, text: string];

async function follow(page: Page, links: readonly Link[]) {
  const footer = page.getByRole('contentinfo');
  for (const [label, address, heading, text] of links) {
    await footer.getByRole('button', { name: label, exact: true }).click();
    await expect(page).toHaveURL(address);
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(heading);
    await expect(page.getByRole('main')).toContainText(text);
  }
  // This runs once after the loop, so it examines the page of the last link.
  expect(await violations(page)).toEqual([]);
}

test.describe('in a regular organisation', () => {
  test.use({ organisation: { switches: texts } });

  test('the footer leads learners to its pages, on which nothing runs', async ({
    page,
    signIn,
    expectProblem,
  }) => {
    // The browser names the handler in a text that it keeps from running.
    expectProblem(/no\.png|inline event handler/);
    await signIn();
    await follow(page, [
      ['About us', /b2b\/aboutus$/, 'About us', 'since 1990'],
      ['Disclaimer', /b2b\/disclaimer$/, 'Disclaimer', 'Not published yet'],
      ['Security and privacy', /b2b\/securityprivacy$/, 'Security and privacy', 'are yours'],
      ['Terms', /b2b\/termsandconditions$/, 'Terms and conditions', 'Fees'],
    ]);
    // The fold must survive the cleaning of the text and still work: closed at first, open after a
    // press.
    await expect(page.getByText('There are none.')).toBeHidden();
    await page.getByText('Fees').click();
    await expect(page.getByText('There are none.')).toBeVisible();
    // The terms come last in the list, so the page with the harmful text is still the one that is
    // open here.
    expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  });
});

test.describe('in a consumer portal', () => {
  test.use({
    organisation: {
      switches: { ...texts, rbtBusinessModel: 'b2c' },
    },
  });

  test('visitors read its pages without an account', async ({ page, expectProblem }) => {
    // The browser names the handler in a text that it keeps from running.
    expectProblem(/no\.png|inline event handler/);
    // The visit starts on the page that the list names last, so each link leads to a page other
    // than the current one.
    await page.goto('/b2caboutus');
    await follow(page, [
      ['Disclaimer', /b2cdisclaimer$/, 'Disclaimer', 'Not published yet'],
      ['Security and privacy', /b2csecurityandprivacy$/, 'Security and privacy', 'are yours'],
      ['Terms', /b2ctermsandcondition$/, 'Terms and conditions', 'Fees'],
      ['About us', /b2caboutus$/, 'About us', 'since 1990'],
    ]);
  });

  test('a stranger who finds no page reads whom to ask', async ({ page, domain }) => {
    await domain.change({ switches: { txtEmailTo: 'help@acme.example' } });
    // The settings arrive late, so the page is drawn without the address at first and has to add
    // it afterwards.
    await domain.answer('GET v1/DomainSettings/SwitchOptions_v2', { late: 1000 });
    await page.goto('/b2cnotfound');
    await expect(page.getByRole('link', { name: 'help@acme.example' })).toBeVisible();
  });
});

test.describe("in a client firm's portal", () => {
  test.use({
    organisation: {
      switches: { rbtBusinessModel: 'b2c', ddlTemplates: 'Template5' },
      data: { ownFolder: 'client-firm' },
    },
  });

  test('a stranger reads a page after at most 203 kB of scripts and styles', async ({ page }) => {
    // Counting must begin before the page is opened, or the first scripts would be missed.
    const received = countReceived(page);
    await page.goto('/b2chelp');
    await page.getByText('Browser settings').click();
    // The table is awaited before the sum is taken, so what it needed to appear is included.
    await expect(page.getByRole('cell', { name: 'Android, iOS' })).toBeVisible();
    expect(await received.bytes()).toBeLessThan(203_000);
    await expect(page.getByText('Connect with us')).toBeVisible();
    await expect(page.locator('app-footer-b2c')).toBeHidden();
  });
});
