/*
 * Opens pages of the LMS in a narrow window and checks that nothing runs out at the side, that
 * form fields keep their text size, and that a filter's search stays visible. The first part signs
 * in once for each language, walks through the page list with every name replaced by one very long
 * word, and measures at three combinations of width and text size. What stands out is gathered and
 * compared at the end. The second part has its own organisation and a touch screen.
 */
import type { Page } from '@playwright/test';
import courses from '../test-lms/demo/courses.json' with { type: 'json' };
import badges from '../test-lms/demo/badges.json' with { type: 'json' };
import switches from '../test-lms/demo/switches.json' with { type: 'json' };
import tickets from '../test-lms/demo/tickets.json' with { type: 'json' };
import { expect, test } from './fixture';

/** Nobody can break it but the page. */
const word = 'Donaudampfschifffahrtsgesellschaftskapitänspatent';
/**
 * Entries that end in #week or #badges get an extra step in the loop, which puts the calendar or
 * the badges on screen before measuring.
 */
const pages = [
  'home',
  'index',
  'elearn',
  'assess',
  'learningpath',
  'classroomtraining',
  'classroomtraining#week',
  'report',
  'accomplishments',
  'accomplishments#badges',
  'support',
  'user/profile',
];

/** By how many pixels the page can be moved sideways, and what stands out of it. */
const sideways = (page: Page) =>
  page.evaluate(() => {
    // A document 412 pixels wide in a window of 390 gives 22; zero or less means that nothing
    // moves.
    const over = document.documentElement.scrollWidth - innerWidth;
    // One pixel of tolerance allows for fractions in the rectangles. What lies within the listed
    // containers is left out. A parent comes before its children here, so the last match is an
    // innermost one.
    const out = [...document.querySelectorAll('main *')].filter(
      (element) =>
        element.getBoundingClientRect().right > innerWidth + 1 &&
        !element.closest('.filter_area, .tabs, .scroll, .carousel'),
    );
    return over > 0 ? [over, out.at(-1)?.outerHTML.slice(0, 200)] : [];
  });

for (const language of ['el', 'ru', 'ar']) {
  test.describe(`in ${language}`, () => {
    test.use({
      viewport: { width: 390, height: 844 },
      organisation: {
        demo: true,
        answerTime: 100,
        switches: { ...switches, ddlSelectDefaultLanguage: language },
        data: {
          languages: [{ Language_Name: language, Language_Code: language, Ref_Language_ID: 3 }],
          courses: courses.map((one) => ({ ...one, name: `${word}.pdf` })),
          badges: badges.map((one) => ({ ...one, Name: word })),
          tickets: tickets.map((one) => ({ ...one, Subject: `https://${word}.example/${word}` })),
        },
      },
    });

    test('no page slides sideways, however long its words are', async ({ page, signIn }) => {
      // Triples the time limit, because one test opens twelve pages and measures each of them
      // three times.
      test.slow();
      await signIn('maya');
      const found: unknown[] = [];
      for (const path of pages) {
        await page.goto(`/b2b/${path}`);
        // Measuring too early would see a half-filled page, so a heading, a quiet network and the
        // end of each busy mark are awaited first.
        await expect(page.locator('main').getByRole('heading').first()).toBeVisible();
        await page.waitForLoadState('networkidle');
        await expect(page.locator('main [aria-busy=true]')).toHaveCount(0);
        if (path.endsWith('#week')) {
          await page.locator('app-choice').last().getByRole('button').nth(2).click();
          await expect(page.locator('main .fc-event').first()).toBeVisible();
        }
        if (path.endsWith('#badges')) {
          await page.locator('main select').selectOption('BADGES');
          await expect(page.getByRole('tabpanel').getByText(word).first()).toBeVisible();
        }
        for (const [width, text] of [
          [390, '100%'],
          [320, '100%'],
          [390, '200%'],
        ] as const) {
          await page.setViewportSize({ width, height: 844 });
          await page.evaluate((size) => (document.documentElement.style.fontSize = size), text);
          const over = await sideways(page);
          // Collecting instead of failing at once lets a single run name each page and size that
          // is too wide.
          if (over.length > 0) found.push([path, width, text, ...over]);
        }
      }
      expect(found).toEqual([]);
    });
  });
}

test.describe('with a keyboard that takes half of the screen', () => {
  const learningPaths = Array.from({ length: 9 }, (_, i) => ({
    REF_LP_ID: i + 1,
    LearningPath_Name: `Path ${i}`,
    TopicName: `Topic ${i}`,
    steps: [],
  }));
  test.use({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    organisation: { demo: true, data: { learningPaths } },
  });

  test('no field has text so small that an iPhone draws the page nearer', async ({
    page,
    signIn,
  }) => {
    // parseInt turns "16px" into 16. A page without fields would give Infinity, so the comparison
    // with 16 also proves that there are some.
    const smallest = async () =>
      Math.min(
        ...(await page
          .locator('input, select, textarea')
          .evaluateAll((fields) => fields.map((one) => parseInt(getComputedStyle(one).fontSize)))),
      );
    await page.goto('/login');
    await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
    expect(await smallest()).toBe(16);
    await signIn('maya', '/b2b/learningpath');
    await expect(page.getByRole('button', { name: 'Filters' })).toBeVisible();
    expect(await smallest()).toBe(16);
  });

  test('the search in a long filter stays in sight', async ({ page, signIn }) => {
    await signIn('maya', '/b2b/learningpath');
    await page.getByRole('button', { name: 'Filters' }).click();
    await page.getByRole('button', { name: 'Topic' }).click();
    const field = page.getByRole('dialog', { name: 'Topic' }).getByRole('searchbox');
    await field.click();
    // Cutting the height from 844 to 420 plays the keyboard; a ratio of 1 then demands that the
    // whole field is visible.
    await page.setViewportSize({ width: 390, height: 420 });
    await expect(field).toBeInViewport({ ratio: 1 });
  });
});
