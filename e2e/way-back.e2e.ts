/*
 * Walks through the app in a browser and checks where "back" leads, whether it comes from a
 * phone's button (`device.pressBack`), the browser's history or the arrow on the page. A layer
 * that lies over a page has to close first, with the page still beneath it; after that, back goes
 * to the page before. The tests open pages and layers in a set order and then undo them one by
 * one, so the order of the steps is itself what is checked. `closesAllOverPage` serves both a
 * phone and a plain browser, which differ only in the `back` they hand it.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

/**
 * Level 1 and an exact name pin this to the page's own title: a section's heading, or a longer
 * title that contains the name, does not count.
 */
const heading = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true, level: 1 });

/** Has something lie over the page, closes it, and sees that the page is still there. */
async function closesAllOverPage(page: Page, back: () => Promise<unknown>) {
  await page.goto('/b2b/accomplishments');
  await expect(heading(page, 'Accomplishments')).toBeVisible();
  // The Android test goes on from this choice after the loop: the certificate that it opens is
  // looked for on the page left behind here, with nothing chosen again.
  await page.getByRole('combobox', { name: 'Accomplishments' }).selectOption('Certificates');
  // Each key is also the start of the name of the button that opens the layer. The locators look
  // for nothing until they are used, so they can be made while all three layers are still closed.
  const over = {
    Menu: page.getByRole('navigation', { name: 'Menu' }).getByRole('button', { name: 'Close' }),
    Notifications: page.getByRole('region', { name: 'Notifications' }),
    'My account': page.getByRole('region', { name: 'My account' }),
  };
  for (const [name, layer] of Object.entries(over)) {
    // Only the start of the name has to fit, so a button whose name goes on after "Notifications"
    // is found as well.
    await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
    // Seen first, because `toBeHidden` would also pass for a layer that had never opened.
    await expect(layer).toBeVisible();
    await back();
    await expect(layer).toBeHidden();
  }
  // Three layers took three steps back. Had one of those steps also left the page, this title
  // would be gone.
  await expect(heading(page, 'Accomplishments')).toBeVisible();
}

test('"back" leads from the page for a new password to where somebody was', async ({
  page,
  domain,
  signIn,
}) => {
  // Changed before the sign-in, so that the session begins with the switch already set.
  await domain.change({ switches: { rbtIsNewSignup: 'Yes' } });
  await signIn('maya', '/b2b/userprofile');
  await page.getByRole('button', { name: 'Change password' }).click();
  await expect(page).toHaveURL(/managepassword/);
  await page.getByRole('button', { name: /^Back/ }).click();
  await expect(heading(page, 'My profile')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('"back" closes what lies over the page, and leaves the page beneath', async ({
    page,
    device,
    signIn,
  }) => {
    await signIn('maya');
    // `pressBack` is handed over as a bare function and called without `device` in front of it, so
    // it must not depend on `this`.
    await closesAllOverPage(page, device.pressBack);

    const document = page.getByRole('dialog', { name: 'Certificate' });
    await page.getByRole('button', { name: 'Certificate: First aid', exact: true }).click();
    await expect(document).toBeVisible();
    await device.pressBack();
    await expect(document).toBeHidden();
    await expect(heading(page, 'Accomplishments')).toBeVisible();

    await page.goto('/b2b/learningpath');
    const filters = page.getByRole('dialog', { name: 'Filters' });
    await page.getByRole('button', { name: 'Filters' }).click();
    await expect(filters).toBeVisible();
    await device.pressBack();
    await expect(filters).toBeHidden();

    // Nobody presses a button for this layer: losing the connection brings up the message, and
    // back has to close it like the ones that were asked for.
    await device.connect('none');
    const message = page.getByRole('dialog', { name: 'Please note' });
    await expect(message).toBeVisible();
    await device.pressBack();
    await expect(message).toBeHidden();
    await expect(heading(page, 'Learning paths')).toBeVisible();
  });
});

test("the browser's own button does, too", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await signIn('maya');
  // `history.back()` returns before its effect shows; the `toBeHidden` in the shared steps waits
  // for that.
  await closesAllOverPage(page, () => page.evaluate(() => history.back()));
});

/**
 * The exact name leaves out buttons that merely begin with "Back", which the `/^Back/` of the
 * password test would accept.
 */
const arrow = (page: Page) => page.getByRole('button', { name: 'Back', exact: true }).first();

test('"back" leads to where a page was opened from, and on to where that was', async ({
  page,
  signIn,
}) => {
  await signIn('maya');
  await expect(heading(page, 'Courses')).toBeVisible();
  await expect(arrow(page)).toBeHidden();
  // The trail from here is the index, a course, the search for "fire" and a second course. The
  // three presses of the arrow below must go through it in reverse.
  await page.goto('/b2b/index');
  await page.getByRole('button', { name: 'Difficult conversations' }).click();
  await expect(heading(page, 'Difficult conversations')).toBeVisible();

  const search = page.getByRole('combobox', { name: 'Search' });
  await search.fill('fire');
  await search.press('Enter');
  await page.getByRole('link', { name: 'Safety warden' }).click();
  await expect(heading(page, 'Safety warden')).toBeVisible();
  // A reload throws away what the page holds in memory, so the way back must outlast it.
  await page.reload();
  await arrow(page).click();
  await expect(page.getByRole('link', { name: 'Safety warden' })).toBeVisible();
  // The results alone are not enough: the search field must hold its words again, too.
  await expect(search).toHaveValue('fire');
  await arrow(page).click();
  await expect(heading(page, 'Difficult conversations')).toBeVisible();
  await arrow(page).click();
  await expect(page).toHaveURL(/\/b2b\/index$/);
});

test.describe('on an Android phone', () => {
  test.use({ phone: { system: 'android' } });

  test('"back" asks whether to leave the app once there is no page before', async ({
    page,
    device,
    signIn,
  }) => {
    // Answers for the dialogs, used up from the front: the first is dismissed (`false`), which
    // leaves `[true]`, and the second is accepted. Were the list empty, `shift` would give
    // `undefined` and the dialog would be dismissed.
    const answers = [false, true];
    page.on('dialog', (dialog) => (answers.shift() ? dialog.accept() : dialog.dismiss()));
    await signIn('maya');
    await page.getByRole('link', { name: 'Working safely' }).click();
    await expect(heading(page, 'Working safely')).toBeVisible();
    await page.getByRole('button', { name: /^My account/ }).click();
    await page.getByRole('button', { name: 'My profile' }).click();
    await expect(page.getByLabel('Full name')).toBeVisible();
    // The profile was opened from the account layer, yet one step back leads to the course and not
    // to that layer.
    await device.pressBack();
    await expect(heading(page, 'Working safely')).toBeVisible();
    await device.pressBack();
    await expect(heading(page, 'Courses')).toBeVisible();
    await device.pressBack();
    // `[true]` means that the first dialog has come and been dismissed. Without this wait, the
    // next line could pass simply because nothing had been asked yet.
    await expect.poll(() => answers).toEqual([true]);
    expect(await device.asked()).not.toContain('exit');
    await device.pressBack();
    await expect.poll(device.asked).toContain('exit');
  });
});

test.describe('in a consumer portal', () => {
  test.use({
    organisation: {
      switches: {
        rbtBusinessModel: 'b2c',
        txtProjectTitle: 'Northlight',
        ddlTemplates: 'Template6',
        txtLandingPageDefaultURL: 'b2caboutus',
        rbtShowDisclaimer: 'Yes',
        rbtShowTermsAndConditions: 'Yes',
      },
    },
  });

  test('strangers come back to what they read before, or to the start', async ({ page }) => {
    await page.goto('/b2caboutus');
    await expect(heading(page, 'About us')).toBeVisible();
    await expect(arrow(page)).toBeHidden();
    await page.getByRole('button', { name: 'Disclaimer', exact: true }).click();
    await expect(heading(page, 'Disclaimer')).toBeVisible();
    await page.getByRole('button', { name: 'Terms', exact: true }).click();
    await expect(heading(page, 'Terms and conditions')).toBeVisible();
    await arrow(page).click();
    await expect(heading(page, 'Disclaimer')).toBeVisible();

    // Opened by its address this time, not by a button. "About us" is then both what was read
    // before the disclaimer and the landing page that the switches name.
    await page.goto('/b2cdisclaimer');
    await expect(page).toHaveTitle('Disclaimer - Northlight');
    await arrow(page).click();
    await expect(heading(page, 'About us')).toBeVisible();
  });
});

test.describe('at the sign-in of a phone', () => {
  test.use({ organisation: { demo: 'consumers' }, phone: { system: 'android' } });

  test('"back" leads from the M-PIN to the question before, not out of the app', async ({
    page,
    device,
  }) => {
    await page.goto('/b2chome');
    await page.getByRole('button', { name: /^Investor/ }).click();
    const email = page.getByLabel('Email', { exact: true });
    await email.fill('nora@mail.example');
    await email.press('Enter');
    await page.getByRole('button', { name: 'Forgot your M-PIN?' }).click();
    await expect(page.getByLabel('Code', { exact: true })).toBeVisible();
    await device.pressBack();
    await expect(page.getByLabel('M-PIN', { exact: true })).toBeVisible();
    await device.pressBack();
    // The question before comes back with its answer still filled in, so nobody has to type the
    // address again.
    await expect(email).toHaveValue('nora@mail.example');
  });
});
