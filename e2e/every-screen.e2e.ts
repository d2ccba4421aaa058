import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { enciphered } from './launch';

/** An address, and the views that its buttons and tabs open one after the other. */
type Screen = [address: string, ...views: string[]];

const id = (value: number | string) => enciphered(String(value));

/** What a checker has against a view at a desk and on a phone, in its own colours and in a contrast theme's. */
async function judge(page: Page, name: string) {
  const found: unknown[] = [];
  await page.waitForLoadState('networkidle');
  for (const width of [390, 1280]) {
    await page.setViewportSize({ width, height: 844 });
    for (const forcedColors of ['active', 'none'] as const) {
      await page.emulateMedia({ forcedColors });
      const faults = await violations(page);
      if (faults.length > 0) found.push([name, width, forcedColors, ...faults]);
    }
  }
  return found;
}

async function expectNoFinding(page: Page, root: string, screens: Screen[]) {
  const found: unknown[] = [];
  const main = page.getByRole('main');
  for (const [address, ...views] of screens) {
    await page.goto(root + address);
    await expect(main.getByRole('heading').first()).toBeVisible();
    found.push(...(await judge(page, address)));
    for (const name of views) {
      const view = { name, exact: true };
      await main.getByRole('tab', view).or(main.getByRole('button', view)).click();
      found.push(...(await judge(page, `${address}: ${name}`)));
    }
  }
  expect(found).toEqual([]);
}

test.describe('a checker finds nothing on the screens of staff', () => {
  test.use({ organisation: { demo: true, answerTime: 100 } });

  const areas: Record<string, Screen[]> = {
    'where they learn': [
      ['index'],
      ['home'],
      ['elearn'],
      [`elearn/courses/${id(11)}`],
      [`elearn/courses/${id(11)}/details/${id(101)}`],
      ['assess'],
      [`assess/assesslist/${id(11)}`],
      [`assess/assesslist/${id(11)}/assessdetails/${id(203)}`, 'Start'],
      ['learningpath'],
      [`learningpath/withcoursedetails/${id(9)}`],
    ],
    'with classes and results': [
      ['classroomtraining', 'Month', 'Week', 'Day'],
      ['classroomtraining/RequestNewTraining'],
      [`classroomtraining/agenda/${id(36)}/${id('USER')}`],
      ['qrcodescanner'],
      ['report'],
      ['report/share'],
      ['feedback/feedbacklist'],
      ['accomplishments', 'Badges', 'Certificates'],
    ],
    'for all the rest': [
      ['globalsearch'],
      ['user/profile'],
      ['support', 'Closed'],
      ['contact'],
      ['download'],
      ['passwordmanagement/changepassword'],
      ['aboutus'],
      ['disclaimer'],
      ['termsandconditions'],
      ['securityprivacy'],
      ['library'],
    ],
  };
  test('before they sign in', async ({ page }) => {
    test.slow();
    await expectNoFinding(page, '/', [['login'], ['forgotpassword'], ['404'], ['approot']]);
  });
  for (const [name, screens] of Object.entries(areas)) {
    test(name, async ({ page, signIn }) => {
      test.slow();
      await signIn('maya', '/b2b/report');
      await expectNoFinding(page, '/b2b/', screens);
    });
  }
});

test.describe('a checker finds nothing on the screens of consumers', () => {
  test.use({ organisation: { demo: 'consumers', answerTime: 100 } });

  const areas: Record<string, Screen[]> = {
    'where they learn': [
      ['index'],
      ['dashboard'],
      ['elearn'],
      ['learningpath'],
      [`learningpath/withcoursedetails/${id(21)}`],
      ['assess'],
      ['classroomtraining'],
      ['report'],
      ['feedback/feedbacklist'],
      ['accomplishments', 'Badges', 'Certificates'],
      ['globalsearch'],
    ],
    'for all the rest': [
      ['user/profile'],
      ['passwordmanagement'],
      ['support'],
      ['contact'],
      ['download'],
      ['aboutus'],
      ['help'],
      ['disclaimer'],
      ['termsandcondition'],
      ['securityandprivacy'],
      ['anticorruptionpolicy'],
      ['notfound'],
    ],
  };
  test('before they sign in', async ({ page }) => {
    test.slow();
    await expectNoFinding(page, '/', [
      ['b2chome'],
      ['b2cinvestor'],
      ['b2cinvestorregistration'],
      ['b2croot/passwordmanagement'],
      ['b2croot/b2chelp'],
    ]);
  });
  for (const [name, screens] of Object.entries(areas)) {
    test(name, async ({ page }) => {
      test.slow();
      const press = (button: string | RegExp) =>
        page.getByRole('button', { name: button, exact: true }).click();
      await page.goto('/b2c/report');
      await press(/^Investor/);
      await press('Continue');
      await page.getByLabel('Email', { exact: true }).fill('nora@mail.example');
      await press('Continue');
      await page.getByLabel('M-PIN', { exact: true }).fill('2468');
      await press('Sign in');
      await page.waitForURL('**/b2c/report');
      await expectNoFinding(page, '/b2c/', screens);
    });
  }
});
