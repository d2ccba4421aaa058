/*
 * Takes one learning path of two courses and a test along three different roads, then checks that
 * the site's pages agree that it is done. The organisation starts without runs, attempts or
 * progress, so what the pages count comes from the walk. "roads" maps the name of each road to a
 * function that goes through the steps with "open" and "take", and the loop at the end turns each
 * into a test. The order matters: "take" waits until the server has a course as completed before
 * it closes it, and the pages are read after the whole walk.
 */
import type { Page } from '@playwright/test';
import { type Domain, expect, test } from './fixture';
import { handIn } from './hand-in';
import { enciphered } from './launch';

/**
 * The right answer is the only option, so checking the one radio button passes the test.
 */
const question = {
  questionTypeId: 1,
  name: 'What do you do when it burns?',
  options: [{ name: 'Leave the building', isAnswer: true }],
};
const picture = { id: 1, topicId: 1, name: 'Ways out', type: 'Single File Course' };
const plan = { id: 2, topicId: 1, name: 'Our plan', type: 'Single File Course' };

/**
 * The ids run on from the courses, so 1, 2 and 3 are also the places of the steps, and the name of
 * step 3 is names[2].
 */
const test3 = { id: 3, topicId: 1, name: 'Fire test' };
const names = [picture.name, plan.name, test3.name];

test.use({
  organisation: {
    demo: true,
    data: {
      topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety', Topic_Description: '' }],
      courses: [
        { ...picture, downloadURL: '/Courses/media/first-aid.png' },
        { ...plan, downloadURL: '/Courses/media/fire-plan.pdf' },
      ],
      // It can be taken again, so that only the server knows that a pass on the test's own page has counted.
      assessments: [{ ...test3, questions: [question] }],
      learningPaths: [
        {
          REF_LP_ID: 7,
          LearningPath_Name: 'Fire safety',
          IsCertificate: 1,
          steps: [
            { Step: 'ELEARNING', ModuleID: 1 },
            { Step: 'ELEARNING', ModuleID: 2 },
            { Step: 'ASSESSMENT', ModuleID: 3 },
          ],
        },
      ],
      runs: [],
      attempts: [],
      pathProgress: [],
    },
  },
});

const topic = enciphered('1');

/**
 * Addresses carry ids enciphered, so the number has to be made a string first.
 */
async function open(page: Page, address: string, id: number): Promise<void> {
  await page.goto(`/b2b/${address}/${enciphered(String(id))}`);
}

/** Starts what the page leads to: a picture in its window, a document in the page, or the test. */
async function take(page: Page, domain: Domain, id: number): Promise<void> {
  const start = page.getByRole('button', { name: 'Start' }).first();
  if (id === test3.id) {
    await start.click();
    await page.getByRole('button', { name: 'Begin' }).click();
    await page.getByRole('radio').check();
    await handIn(page);
    // A test leaves no run of a course, so this returns before the wait for one below.
    return page.locator('#launch_assessment').getByRole('button', { name: 'Close' }).last().click();
  }
  // The wait for the window starts before the click. A document opens none, and awaiting null
  // simply goes on.
  const opened = id === picture.id ? page.waitForEvent('popup') : null;
  await start.click();
  const window = await opened;
  await expect
    .poll(async () => {
      // The server is asked, not the page, since closing too early could cut off the report. Until
      // there is a run the status is undefined, and the poll goes on.
      const runs = await domain.data<{ course: number; courseStatus: string }[]>('runs');
      return runs.find((run) => run.course === id)?.courseStatus;
    })
    .toBe('Completed');
  if (window) await window.close();
  else await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
}

const roads: Record<string, (page: Page, domain: Domain) => Promise<void>> = {
  'on its own page': async (page, domain) => {
    await open(page, 'learningpath/masterdetails', 7);
    for (const id of [1, 2, 3]) {
      // The count is read before each step: 0 of 3 before the first and 2 of 3 before the last.
      // The page isn't opened anew in between, so it has to count on by itself.
      await expect(page.getByText(`Steps done: ${id - 1} of 3`)).toBeVisible();
      await take(page, domain, id);
    }
  },
  'along its timeline': async (page, domain) => {
    // The path is opened again for each step, and its button has to lead to the first one not yet
    // done. The heading proves that before the step is taken.
    for (const id of [1, 2, 3]) {
      await open(page, 'learningpath/details', 7);
      await page.getByRole('button', { name: 'Go to this step' }).click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(names[id - 1]!);
      await take(page, domain, id);
    }
    await expect(page.getByRole('dialog')).toContainText('end of this learning path');
  },
  'step by step, under Courses and Assessments': async (page, domain) => {
    // The path itself isn't opened on this road, so its progress has to follow from the courses
    // and the test alone.
    for (const id of [1, 2]) {
      await open(page, `elearn/courses/${topic}/details`, id);
      await take(page, domain, id);
    }
    await open(page, `assess/assesslist/${topic}/assessdetails`, 3);
    await take(page, domain, 3);
  },
};

for (const [road, walk] of Object.entries(roads)) {
  const name = `a path that was done ${road} is done on every page`;
  // One road carries the tag, and the others get an empty list.
  const tag = road === 'on its own page' ? '@browsers' : [];
  test(name, { tag }, async ({ page, domain, signIn }) => {
    test.slow();
    await signIn('priya');
    await walk(page, domain);
    // An empty address means to stay on the page at hand, as after the click on a search result
    // below.
    const says = async (address: string, ...texts: (string | RegExp)[]) => {
      if (address) await page.goto(`/b2b/${address}`);
      for (const text of texts) await expect(page.getByRole('main')).toContainText(text);
    };
    await says('learningpath', /Completed\s*1/, /Fire safety\s*Learning Path\s*Completed/);
    await says('elearn', /Completed\s*2/, '2 of 2 done');
    await says('assess', /Passed\s*1/, '1 of 1 done');
    await says('report', /Certificates earned\s*Fire safety/);
    await says('accomplishments', 'Fire safety', ...names);
    await says('index', /Courses\s*2\s*Completed\s*2/, /Assessments\s*1\s*Passed\s*1/);
    await page.getByRole('combobox', { name: 'Search' }).fill('fire');
    await page.getByRole('combobox', { name: 'Search' }).press('Enter');
    await page.getByRole('link', { name: 'Fire safety' }).click();
    await says('', '100 % done', 'Steps done: 3 of 3', 'Completed on');
    // The test is the last step, and it is passed where courses are completed.
    await expect(page.locator('lp-module-comp').last()).toContainText('Passed');
    await open(page, `elearn/courses/${topic}/details`, 1);
    await says('', 'Completed');
  });
}
