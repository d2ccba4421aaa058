import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, learner, test } from './fixture';

const modules = [
  { Name: 'LEARNINGPATH', title: 'Learning paths', path: '/learningpath', type: 'MENU' },
  { Name: 'ELEARN', title: 'Courses', path: '/elearn', type: 'MENU' },
];

test.use({
  organisation: {
    demo: 'consumers',
    users: [learner],
    switches: { rbtBusinessModel: 'b2c', rbtJWTSSO: 'Yes' },
    data: {
      modules,
      siteTokens: [{ token: 'abc', emailID: learner.Email, distributorId: '7', userType: 'I' }],
    },
  },
});

/** Comes signed in from the organisation's other site. */
async function enter(page: Page) {
  await page.goto('/jwtauthenticate?token=abc');
  await page.waitForURL(/\/b2c\//);
}

test('the portal has its frame around it', async ({ page }) => {
  await enter(page);
  await page.goto('/b2c/elearn');
  await expect(page.getByRole('button', { name: 'Menu' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
});
