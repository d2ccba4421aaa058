/*
 * Drives a real browser through the pages for learning paths and checks both what the learner sees
 * and what the server is told. Each test shapes the server through `domain`: `change` replaces the
 * data, `answer` makes calls fail or come late, `journal` lists the requests that came in, and
 * `data` reads what was stored. The tests then sign in, open a path with `openPath` and take steps
 * with `take`, which opens content in a window of its own. Data and failures have to be set before
 * the page asks for them. The first group runs on the demo academy, the second on three small
 * paths that lie inside one another.
 */
import type { Locator, Page } from '@playwright/test';
import { violations } from './accessibility';
import { type Domain, expect, returnAfter, test } from './fixture';
import { handIn } from './hand-in';
import { enciphered } from './launch';
import { frameOf, vimeo } from './vimeo';

const heading = (page: Page) => page.getByRole('heading', { level: 1 });
/**
 * Clicks on this fail as soon as two buttons match, so it fits pages where a single step can be
 * started. The anchors keep longer labels that merely contain the word from matching.
 */
const start = (page: Page) => page.getByRole('button', { name: /^(Start|Continue)$/ });
/** A step by its name; those of a path inside the path lie in that one's. */
const step = (page: Page, name: string) =>
  page
    .locator('lp-module-comp')
    .filter({ has: page.getByRole('heading', { name }) })
    .last();

/**
 * Waits for the heading, because the list and the path share one tab: without it the next lookup
 * could still run against the list. The exact name keeps a path whose name contains this one from
 * being clicked.
 */
async function openPath(page: Page, name: string) {
  await page.goto('/b2b/learningpath');
  await page.getByRole('link', { name, exact: true }).click();
  await expect(heading(page)).toHaveText(name);
}

/** Opens the next step in its window, and closes that once the content counts as seen. */
async function take(page: Page, domain: Domain, course: number) {
  // The wait is set up before the click and awaited after it; a window that opens at once would
  // otherwise be missed.
  const opened = page.waitForEvent('popup');
  await start(page).click();
  // From here the poll looks for a status that names the course anywhere in the journal. A refused
  // request counts as well, which the tests with a 503 rely on, and so does an older one: taking
  // the same course twice in one test wouldn't wait the second time.
  const window = await opened;
  await expect
    .poll(async () =>
      (await domain.journal('POST v2/Elearning/Status')).some(
        ({ body }) => (body as { CourseID: number }).CourseID === course,
      ),
    )
    .toBe(true);
  // Closed only after the status has come in, since closing too early could cut off the content
  // before it has reported anything.
  await window.close();
}

/** What the server has been told of the learner's progress on paths. */
const told = async (domain: Domain) =>
  (await domain.journal('POST v2/LearningPath/Status')).map(({ body }) => {
    // Rounding makes thirds comparable: a percentage of 33.33 for path 7 becomes '7: 33'.
    const { LearningPathID, Percentage } = body as { LearningPathID: string; Percentage: number };
    return `${LearningPathID}: ${Math.round(Percentage)}`;
  });

test.describe('in an academy with learning paths', () => {
  test.use({ organisation: { demo: true } });

  test('a newcomer takes a step, and finds the next one open', async ({ page, domain, signIn }) => {
    await signIn('priya');
    await openPath(page, 'Welcome to Acme');
    // The step is seen locked first, so that finding it open further down proves that taking
    // course 102 has opened it.
    await expect(step(page, 'Handling personal data')).toContainText('Locked');
    await take(page, domain, 102);
    await expect(page.getByText('25 % done')).toBeVisible();
    await expect(step(page, 'Using an extinguisher')).toContainText('Completed');
    // A list of texts demands the same number and order of buttons, so a third button on this step
    // would fail the test too.
    await expect(step(page, 'Evacuating a building').getByRole('button')).toHaveText([
      'Start',
      /Documents/,
    ]);
    // Compared in full and in order: the start is told as 0 before the first finished step is told
    // as 25. It is polled because the page may show the progress before the request has arrived.
    await expect.poll(() => told(domain)).toEqual(['7: 0', '7: 25']);

    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await expect(page.locator('app-lead-card')).toContainText('25 % done');
  });

  test('one button takes the learner into a path and opens its first step', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn('maya', '/b2b/catalogue/learningpath');
    await page.getByRole('link', { name: 'From colleague to manager' }).click();
    const enrol = page.getByRole('button', { name: 'Enrol' });
    // These refusals have to be used up by the first press of the button, because the second press
    // further down must succeed.
    await domain.answer('POST v1/Catalogue/Enroll', { body: 'NOT ALLOWED', times: 4 });
    // The window opens with the click, before the server has said whether the learner may enrol. A
    // refusal therefore has to close it again.
    const refused = page.waitForEvent('popup');
    await enrol.click();
    await expect(page.getByRole('alert')).toContainText("couldn't be enrolled");
    // The promise gives the same window however often it is awaited, so the poll asks one window
    // until it is closed.
    await expect.poll(async () => (await refused).isClosed()).toBe(true);

    const opened = page.waitForEvent('popup');
    await enrol.click();
    const window = await opened;
    // The content lies in a frame of the opened window, not in the window's own document. Its
    // Start button shows that enrolment and launch have both gone through.
    await expect(
      window.frameLocator('#courseHolder').getByRole('button', { name: 'Start' }),
    ).toBeVisible();
    await window.close();
    await expect(start(page)).toBeVisible();
    // Loaded afresh, so the path is in the list because the server counts the learner in, not
    // because the page remembers it.
    await page.goto('/b2b/learningpath');
    await expect(page.getByRole('link', { name: 'From colleague to manager' })).toBeVisible();
  });

  test('a course knows the path that has led to it, and the way back', async ({ page, signIn }) => {
    await signIn('maya', `/b2b/learningpath/details/${enciphered('7')}`);
    const back = page.getByRole('button', { name: 'Back to the learning path' });
    await page.getByRole('button', { name: 'Go to this step' }).click();
    await expect(heading(page)).toHaveText('Evacuating a building');
    await expect(back).toBeVisible();
    // The way back has to outlast a reload, so it can't be held in the memory of the page alone.
    await page.reload();
    // A detour through another part of the site and back: the course must still know its path
    // afterwards.
    await page.getByRole('navigation', { name: 'Menu' }).getByText('Reports').click();
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    await back.click();
    await expect(heading(page)).toHaveText('Welcome to Acme');
    expect(await violations(page, 'main')).toEqual([]);
  });

  test('a link to a step leads others to the course alone', async ({ page, domain, signIn }) => {
    // With no paths and no runs left, the path 7 that the address names below doesn't exist for
    // this learner, and the course has not been begun.
    await domain.change({ data: { learningPaths: [], runs: [] } });
    const course = `/b2b/elearn/courses/${enciphered('11')}/details/${enciphered('101')}`;
    await signIn('maya', `${course}?path=7`);
    const opened = page.waitForEvent('popup');
    await start(page).click();
    const content = (await opened).frameLocator('#courseHolder');
    await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
    // Checked after the content has appeared. Earlier, an empty journal would only mean that
    // nothing had been sent yet.
    expect(await domain.journal('POST v1/Catalogue/Enroll')).toEqual([]);
    expect(await domain.journal('POST v1/LearningPath/Status')).toEqual([]);
  });

  test('the menu opens tabs of their own, to which no path has led', async ({ page, signIn }) => {
    await signIn('maya', `/b2b/learningpath/details/${enciphered('7')}`);
    await page.getByRole('button', { name: 'Go to this step' }).click();
    // Takes the tab as a parameter, as there are several pages in play. The first one stays on its
    // course while the others open beside it.
    const back = (tab: Page) => tab.getByRole('button', { name: 'Back to the learning path' });
    await expect(back(page)).toBeVisible();
    const entry = page.getByRole('navigation', { name: 'Menu' }).getByText('Assessments');
    // The type keeps 'middle' and 'ControlOrMeta' as the literals that `click` accepts instead of
    // widening them to strings. ControlOrMeta is the Command key on macOS and Control elsewhere.
    const presses: Parameters<Locator['click']>[0][] = [
      { button: 'middle' },
      { modifiers: ['ControlOrMeta'] },
    ];
    for (const press of presses) {
      // A tab opened in these ways need not be tied to the page that opened it, so the new page is
      // awaited on the context and not as a popup.
      const opened = page.context().waitForEvent('page');
      await entry.click(press);
      const tab = await opened;
      // Walks down from the topic to the test inside it, by the links that a learner would use.
      for (const name of ['Working safely', 'Fire and evacuation', 'Evacuation: final test']) {
        await tab.getByRole('link', { name, exact: true }).click();
      }
      await expect(tab.locator('#LAUNCHASSESS')).toBeVisible();
      // Local storage is shared by all tabs of one origin. A path noted there by the first tab
      // would be taken up by this one, though no path has led to it.
      expect(await tab.evaluate(() => localStorage.getItem('launchedFromLP'))).toBeNull();
      await tab.close();
    }
    // The other half of the rule: the tabs opened meanwhile must not have wiped what the first tab
    // knows, even when it has to read it again.
    await page.reload();
    await expect(back(page)).toBeVisible();
  });

  test('a test belongs to its path also after a time-out, and counts on every page of it', async ({
    page,
    domain,
    signIn,
  }) => {
    // With one question and one option, the page has a single radio button, and checking it is the
    // right answer. `pass` depends on both.
    const options = [{ name: 'Leave the building', isAnswer: true }];
    const questions = [{ questionTypeId: 1, name: 'What do you do when it burns?', options }];
    // Two steps, the test first: passing it has to give "1 of 2" and announce step 2.
    const steps = [
      { Step: 'ASSESSMENT', ModuleID: 5 },
      { Step: 'ELEARNING', ModuleID: 102 },
    ];
    await domain.change({
      switches: { txtSessionTimeout: '20' },
      data: {
        assessments: [{ id: 5, topicId: 11, name: 'Fire test', questions }],
        learningPaths: [{ REF_LP_ID: 50, LearningPath_Name: 'Fire safety', steps }],
      },
    });
    // Takes the test from the course page to its result. There may be more than one Close button
    // in the window, so the last is taken; a click on several matches would fail.
    const pass = async () => {
      await start(page).click();
      await page.getByRole('button', { name: 'Begin' }).click();
      await page.getByRole('radio').check();
      await handIn(page);
      await page
        .locator('#launch_assessment')
        .getByRole('button', { name: 'Close' })
        .last()
        .click();
    };
    // Installed before the first page is loaded, so that the timers of the session run on the
    // clock that the test can move.
    await page.clock.install();
    await signIn('priya', `/b2b/learningpath/details/${enciphered('50')}`);
    await page.getByRole('button', { name: 'Go to this step' }).click();
    const back = page.getByRole('button', { name: 'Back to the learning path' });
    await expect(back).toBeVisible();
    // 21 lies just beyond the session time of 20 set above, so the learner has to sign in again on
    // the way back.
    await returnAfter(21, page, domain, 'priya');
    await expect(back).toBeVisible();
    await pass();
    await expect(page.getByRole('dialog')).toContainText('Next comes step 2');
    // Opens the path under another address than the one used before, to show that the passed test
    // counts there as well.
    await page.goto(`/b2b/learningpath/masterdetails/${enciphered('50')}`);
    await expect(page.getByText('Steps done: 1 of 2')).toBeVisible();
    await expect(step(page, 'Fire test')).toContainText('Passed');
  });

  test('a path is rated where it stands in the list, however far the learner is', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn('maya', '/b2b/learningpath');
    const card = page.locator('app-path-card').filter({ hasText: 'Welcome to Acme' });
    await expect(card).toContainText('Views: 412');
    // The single vote of 1 pulls the average from 4.6 down to 4.5, which is looked for after the
    // rating is closed. It shows that the card takes up the new average without a reload.
    await card.getByRole('button', { name: 'Rating 4.6' }).click();
    await card.getByTitle('1 of 5').click();
    await expect(card).toContainText(/Your rating\s*1 of 5/);
    expect(await violations(page, 'main')).toEqual([]);
    await page.keyboard.press('Escape');
    await expect(card.getByRole('button', { name: 'Rating 4.5' })).toBeVisible();
    // The rating sits in a card that also links to the path. Still being on the list shows that
    // none of the clicks above has followed that link.
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Learning paths');

    await card.getByRole('link').click();
    // Looks at the latest request only, as the list has asked for ratings before. The closing &
    // pins the end of the value, so a longer type that begins with the same word wouldn't match.
    await expect
      .poll(async () => (await domain.journal('GET v1/FeedBack/AvgRating')).at(-1)!.path)
      .toContain('ObjectType=LearningPath&');
  });

  test('list and player can be read and used by everybody', async ({ page, signIn }) => {
    await signIn('maya', '/b2b/learningpath');
    await expect(page.locator('app-path-card').first()).toBeVisible();
    expect(await violations(page, 'main')).toEqual([]);
    const link = page.getByRole('link', { name: 'Safety warden' });
    // Link and step are worked with focus and Enter alone, as somebody without a mouse would do
    // it.
    await link.focus();
    await page.keyboard.press('Enter');
    await expect(start(page)).toBeVisible();
    expect(await violations(page, 'main')).toEqual([]);
    await step(page, 'Our fire plan').locator('summary').focus();
    await page.keyboard.press('Enter');
    await expect(step(page, 'Our fire plan').getByText('Opens when the step')).toBeVisible();
    await page.getByRole('button', { name: /Bookmark/ }).click();
    await expect(page.getByRole('alert')).toContainText('Added to your bookmarks');
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    // Going back has to restore the focus to the link that was followed; otherwise keyboard users
    // would start again at the top of the list.
    await expect(link).toBeFocused();
  });
});

/**
 * A course that is a video unless told otherwise. Tests spread it first and put their own type or
 * address after it, since the later property wins.
 */
const film = (id: number, name: string) => ({
  id,
  topicId: 1,
  name,
  type: 'Video Course',
  downloadURL: '/Courses/media/extinguisher.webm',
});
/**
 * The step waits for the one before it because of `IsLinear: true`. As `more` is spread last, a
 * test can pass `{ IsLinear: false }` and have the step open from the start.
 */
const course = (ModuleID: number, more = {}) => ({
  Step: 'ELEARNING',
  ModuleID,
  IsLinear: true,
  ...more,
});
/**
 * A path used as a step of another. `Condition` is the percentage, as text, that the inner path
 * must reach for this step to count as done: with '50', half of the inner path is enough.
 */
const inside = (ModuleID: number, Condition: string) => ({
  Step: 'LEARNINGPATH',
  ModuleID,
  Condition,
  IsLinear: true,
});

test.describe('in an academy with a path inside a path inside a path', () => {
  // Outer holds Middle (at 100) and film 3, Middle holds Inner (at 50), and Inner holds films 1
  // and 2. Only Outer is assigned; the learner reaches the other two through it. Tests that change
  // `learningPaths` replace this whole list, while the films stay unless they are changed too.
  test.use({
    organisation: {
      data: {
        courses: [film(1, 'One'), film(2, 'Two'), film(3, 'Three')],
        learningPaths: [
          { REF_LP_ID: 1, LearningPath_Name: 'Outer', steps: [inside(2, '100'), course(3)] },
          {
            REF_LP_ID: 2,
            LearningPath_Name: 'Middle',
            assigned: false,
            steps: [inside(3, '50')],
          },
          {
            REF_LP_ID: 3,
            LearningPath_Name: 'Inner',
            assigned: false,
            steps: [course(1), course(2)],
          },
        ],
      },
    },
  });

  // Film 1 is one of two steps, so Inner stands at 50. That meets the condition '50', and Middle,
  // with its single step, goes to 100. That meets '100' in Outer, where one of two steps is now
  // done: 50, and film 3 opens.
  test('each counts its own steps, and moves the one above when its condition is met', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn();
    await openPath(page, 'Outer');
    await expect(step(page, 'Three')).toContainText('Locked');
    await take(page, domain, 1);
    await expect(page.getByText('50 % done')).toBeVisible();
    await expect(step(page, 'Three').getByRole('button', { name: 'Start' })).toBeVisible();
    // Sorted before comparing, because the order in which the three paths are reported is not part
    // of the rule.
    await expect
      .poll(async () => (await told(domain)).sort())
      .toEqual(['1: 0', '1: 50', '2: 100', '3: 50']);
    // After a reload the page has to work out the same state from what the server holds.
    await page.reload();
    await expect(step(page, 'Middle')).toContainText('Completed');
  });

  test('who enrols at the first of them stays to take its steps', async ({
    page,
    domain,
    signIn,
  }) => {
    // The list is replaced as a whole by a change, so the two inner paths are read out and handed
    // back untouched; only Outer loses its assignment.
    const [outer, ...others] = await domain.data<object[]>('learningPaths');
    await domain.change({ data: { learningPaths: [{ ...outer, assigned: false }, ...others] } });
    // The enciphered number becomes one segment of the address. Encoding it keeps a character such
    // as a slash from splitting it.
    await signIn('sam', `/b2b/learningpath/masterdetails/${encodeURIComponent(enciphered('1'))}`);
    await page.getByRole('button', { name: 'Enrol' }).click();
    await expect(start(page)).toBeVisible();
    await expect(heading(page)).toHaveText('Outer');
  });

  test('one that lies deeper still opens on its own page', async ({ page, domain, signIn }) => {
    // Builds a chain of four, numbered from 1. For `at` 0, Outer gets number 1 and holds path 2;
    // for `at` 2, Inner gets number 3 and holds path 4; Core, the last, holds film 1 instead.
    // Every link asks for 100.
    const paths = ['Outer', 'Middle', 'Inner', 'Core'].map((LearningPath_Name, at) => ({
      REF_LP_ID: at + 1,
      LearningPath_Name,
      assigned: at === 0,
      steps: at < 3 ? [inside(at + 2, '100')] : [course(1)],
    }));
    await domain.change({ data: { learningPaths: paths } });
    await signIn();
    await openPath(page, 'Outer');
    // At this depth the path shows as a step that leads to its own page, and its film is taken
    // there.
    await step(page, 'Core').getByRole('button', { name: 'Go to this step' }).click();
    await expect(heading(page)).toHaveText('Core');
    await take(page, domain, 1);
    await expect(page.getByText('100 % done')).toBeVisible();
    await page.getByRole('button', { name: 'Back', exact: true }).click();
    // Core at 100 meets the condition of Inner, Inner that of Middle, and Middle that of Outer, so
    // finishing one film has to bring the outermost path to 100 as well.
    await expect(heading(page)).toHaveText('Outer');
    await expect(page.getByText('100 % done')).toBeVisible();
  });

  test('descriptions show as their authors meant them, and as words in lists', async ({
    page,
    domain,
    signIn,
  }) => {
    // Holds a tag and an entity, because they must be treated differently by place: a list shows
    // the plain words with a real &, a page of its own keeps the bold type.
    const description = '<p>For <b>all</b> &amp; you</p>';
    const steps = [course(1)];
    await domain.change({
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Films' }],
        courses: [{ ...film(1, 'One'), description }],
        learningPaths: [
          { REF_LP_ID: 1, LearningPath_Name: 'Outer', Description: description, steps },
        ],
      },
    });
    await signIn('sam', '/b2b/learningpath');
    await expect(page.locator('app-path-card')).toContainText('For all & you');
    await page.getByRole('link', { name: 'Outer' }).click();
    await expect(page.locator('app-path-page header b').first()).toHaveText('all');

    // The same description belongs to the film, so cards and pages of courses are held to the same
    // rule as those of paths.
    await page.goto('/b2b/elearn');
    await page.getByRole('link', { name: 'Films' }).click();
    await expect(page.locator('app-learning-card')).toContainText('For all & you');
    await page.getByRole('link', { name: 'One' }).click();
    await expect(page.locator('article b')).toHaveText('all');
  });

  test('a step that is released meanwhile opens by itself', async ({ page, domain, signIn }) => {
    // Gives the same path twice, differing only in the availability of its step, so that nothing
    // else can account for the step opening.
    const paths = (Availability: string) => ({
      data: {
        learningPaths: [
          { REF_LP_ID: 1, LearningPath_Name: 'Soon', steps: [course(1, { Availability })] },
        ],
      },
    });
    await domain.change(paths('COMING SOON'));
    await page.clock.install();
    await signIn();
    await openPath(page, 'Soon');
    await expect(step(page, 'One')).toContainText('It opens here by itself.');
    // Changes the server only. The page is not reloaded, so it has to find out for itself.
    await domain.change(paths('Launch'));
    // Runs the timers that fall due within 61 seconds without waiting that long. One of them has
    // to ask the server again, or the step stays shut.
    await page.clock.runFor(61_000);
    await expect(start(page)).toBeVisible();
  });

  test('a server that fails once is no dead end', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    // The failures below are wanted, so the errors they leave behind have to be announced
    // beforehand.
    expectProblem(/503/);
    // One failure per call: the first request gets a 503 and the next one a proper answer, so a
    // second try must succeed.
    const fail = (call: string) => domain.answer(call, { status: 503, times: 1 });
    const again = page.getByRole('button', { name: 'Try again' });
    await signIn();
    // Set after the sign-in, so that a page shown on the way in can't use up the one failure meant
    // for the list.
    await fail('GET v1/B2CLearningPath/LearningPathList');
    await page.goto('/b2b/learningpath');
    await again.click();
    await fail('GET v2/LearningPath/LearningPathInfo');
    await page.getByRole('link', { name: 'Outer' }).click();
    await again.click();
    // The film begins at its start, and the progress is told with the next chance.
    await fail('POST v2/Elearning/Launch');
    await fail('POST v2/LearningPath/Status');
    await take(page, domain, 1);
    // Shown although the first report on the path was refused: the learner's progress must not
    // wait for the server to accept it.
    await expect(page.getByText('50 % done')).toBeVisible();
    await page.reload();
    await take(page, domain, 3);
    await expect(page.getByText('100 % done')).toBeVisible();
    // The page tells it, unless the news of the film before it came late and let the server count anew.
    const counted = () => domain.data<{ path: number }[]>('pathProgress');
    await expect
      .poll(counted)
      .toContainEqual(expect.objectContaining({ path: 1, percentage: 100 }));
  });

  test('a picture that the server could not take as seen opens the next step when it is closed', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/503/);
    // Spread after `film(1, 'One')` below, so these two properties turn the video into a picture.
    const picture = { type: 'Single File Course', downloadURL: '/Courses/media/first-aid.png' };
    const steps = [course(1), course(2)];
    await domain.change({
      data: {
        courses: [{ ...film(1, 'One'), ...picture }, film(2, 'Two')],
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Looking', steps }],
      },
    });
    const status = 'POST v2/Elearning/Status';
    await domain.answer(status, { status: 503, times: 1 });
    await signIn();
    await openPath(page, 'Looking');
    const opened = page.waitForEvent('popup');
    await start(page).click();
    const window = await opened;
    // The window may be closed only after the refused report has gone out, or the single 503 would
    // be left for a later one and the case wouldn't arise.
    await expect.poll(() => domain.journal(status)).toHaveLength(1);
    await window.close();
    // The server has not accepted the picture as seen during the viewing, yet closing the window
    // must be enough to open the second step.
    await expect(step(page, 'Two').getByRole('button', { name: 'Start' })).toBeVisible();
  });

  test('a picture and a document that are missing leave their steps to be done', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    // Two kinds of trouble are expected: the files that aren't found, and the message that the
    // content could not be shown.
    expectProblem(/404|could not be shown/);
    // Points a film at a file name that the server doesn't have. The ending decides how it is
    // shown: the picture in a window, the document in a dialog on the page.
    const lost = (id: number, name: string, file: string) => ({
      ...film(id, name),
      type: 'Single File Course',
      downloadURL: `/Courses/media/${file}`,
    });
    await domain.change({
      data: {
        courses: [lost(1, 'One', 'lost.png'), lost(2, 'Two', 'lost.pdf')],
        learningPaths: [
          {
            REF_LP_ID: 1,
            LearningPath_Name: 'Looking',
            steps: [course(1), { ...course(2), IsLinear: false }],
          },
        ],
      },
    });
    await signIn();
    await openPath(page, 'Looking');
    const opened = page.waitForEvent('popup');
    await start(page).click();
    const window = await opened;
    await expect(window.getByText('could not be loaded')).toBeVisible();
    await window.close();
    // The second step is folded while the first is the one to do, so it is opened by its heading
    // before its button can be pressed. It can be started at all because its `IsLinear` is false.
    await step(page, 'Two').getByRole('heading').click();
    await step(page, 'Two').getByRole('button', { name: 'Start' }).click();
    await expect(page.getByText("The document couldn't be loaded")).toBeVisible();
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    // Hides the `told` at the top within this test: here it lists the statuses of courses, not the
    // percentages of paths.
    const told = async () =>
      (await domain.journal('POST v2/Elearning/Status')).map(
        ({ body }) => (body as { Status: string }).Status,
      );
    // The full list is compared, so a "Completed" for either of the missing files would fail the
    // test.
    await expect.poll(told).toEqual(['InProgress']);
    await expect(page.getByText('Steps done: 0 of 2')).toBeVisible();
  });

  test('a file that only the browser can show leads on to the next step', async ({
    page,
    domain,
    signIn,
  }) => {
    const text = { type: 'Single File Course', downloadURL: '/Courses/media/read-me.txt' };
    // Answers the address of the file itself with text, so the window has something to show
    // without such a file being there.
    await domain.answer(text.downloadURL, { body: 'Read me first' });
    await domain.change({
      data: {
        courses: [{ ...film(1, 'One'), ...text }, film(2, 'Two')],
        learningPaths: [
          { REF_LP_ID: 1, LearningPath_Name: 'Reading', steps: [course(1), course(2)] },
        ],
      },
    });
    await signIn();
    await openPath(page, 'Reading');
    const opened = page.waitForEvent('popup');
    await start(page).click();
    await expect((await opened).getByText('Read me first')).toBeVisible();
    // The window is still open at this point: for a file like this, opening it is enough, and
    // nothing waits for it to be closed.
    await expect(step(page, 'Two').getByRole('button', { name: 'Start' })).toBeVisible();
  });

  test('what the server hears only after a reload shows when it has', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/503/);
    const status = 'POST v2/Elearning/Status';
    // The first report is lost to the 503, so the film is finished for the learner while the
    // server doesn't know of it.
    await domain.answer(status, { status: 503, times: 1 });
    await signIn();
    await openPath(page, 'Outer');
    await take(page, domain, 1);
    // Has to stand before the reload, which brings the repeated report. The delay leaves time to
    // see the old figure.
    await domain.answer(status, { late: 3000 });
    await page.reload();
    const percent = page.locator('app-path-page .progress b');
    // The order of these two checks matters: the page first shows what the server knows, 0, and
    // then moves to 50 by itself when the late report has been answered.
    await expect(percent).toHaveText('0 % done');
    await expect(percent).toHaveText('50 % done');
  });

  test('documents open where they were left, each at its own page', async ({
    page,
    domain,
    signIn,
  }) => {
    // Two documents, each opened twice, and a second sign-in.
    test.slow();
    // Both courses use the same file on purpose. If the place were kept by file and not by course,
    // Copy would open on the page where Plan was left.
    const document = { type: 'Single File Course', downloadURL: '/Courses/media/fire-plan.pdf' };
    await domain.change({
      data: {
        courses: [
          { ...film(1, 'Plan'), ...document },
          { ...film(2, 'Copy'), ...document },
        ],
        learningPaths: [
          {
            REF_LP_ID: 1,
            LearningPath_Name: 'Reading',
            steps: [course(1, { IsLinear: false }), course(2, { IsLinear: false })],
          },
        ],
      },
    });
    // The counter of the viewer. The document has two pages, so it reads "1 / 2" or "2 / 2".
    const pages = page.getByRole('dialog').getByText('/ 2');
    // A finished step is folded, so it has to be unfolded before its "Open again" can be reached.
    const read = async (name: string) => {
      await step(page, name).locator('summary').click();
      await step(page, name).getByRole('button', { name: 'Open again' }).click();
    };
    await signIn();
    await openPath(page, 'Reading');
    await start(page).click();
    await expect(pages).toHaveText('1 / 2');
    // They fill the width however a phone is held.
    for (const [width, height] of [
      [390, 844],
      [844, 390],
    ] as const) {
      await page.setViewportSize({ width, height });
      const sheet = page.getByRole('dialog').locator('.page').first();
      // Polled because the sheet is drawn anew after the turn. One digit of precision accepts less
      // than 0.05 either way: at a width of 390, a sheet between about 332 and 370 wide passes.
      await expect.poll(async () => (await sheet.boundingBox())!.width / width).toBeCloseTo(0.9, 1);
    }
    // Leaves Plan on page 2 while Copy stays on page 1, which gives the two different places to
    // come back to.
    await page.getByRole('button', { name: 'Next page' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await step(page, 'Copy').getByRole('button', { name: 'Start' }).click();
    await expect(pages).toHaveText('1 / 2');
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('100 % done')).toBeVisible();

    // Signing out and in again shows that the places belong to the learner and aren't lost with
    // the session.
    await page.getByRole('button', { name: /My account/ }).click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await expect(page.getByLabel('User name or email')).toBeVisible();
    await signIn();
    await openPath(page, 'Reading');
    await read('Plan');
    await expect(pages).toHaveText('2 / 2');
    await page.getByRole('button', { name: 'Close' }).click();
    await read('Copy');
    await expect(pages).toHaveText('1 / 2');
  });

  test('a film with a player that can go on does so where the learner stopped', async ({
    page,
    domain,
    context,
    signIn,
  }) => {
    // Applied to the context and not to the page, so that it holds in the windows that are opened
    // later as well.
    await vimeo(context);
    const url = 'https://player.vimeo.com/video/7';
    await domain.change({
      data: {
        courses: [{ ...film(1, 'Film'), downloadURL: url, Course_Time: 0.5 }],
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Watching', steps: [course(1)] }],
      },
    });
    const statuses = () => domain.journal('POST v2/Elearning/Status');
    // Returns the window that the button opens; here the tests need to steer the player inside, so
    // `take` with its own closing won't do.
    const open = async (button: Locator) => {
      const opened = page.waitForEvent('popup');
      await button.click();
      return opened;
    };
    await signIn();
    await openPath(page, 'Watching');
    const window = await open(start(page));
    // Attached is enough, as a player may hide its controls while the film runs.
    await expect(window.getByRole('button', { name: 'Pause' })).toBeAttached();
    // The comma runs both calls in turn within one evaluation: the film first reports its start
    // and then second 25.
    await (await frameOf(window)).evaluate('tick(0), tick(25)');
    await expect.poll(statuses).toHaveLength(1);
    await window.close();
    await expect(page.getByText('100 % done')).toBeVisible();

    await step(page, 'Film').locator('summary').click();
    const again = await open(step(page, 'Film').getByRole('button', { name: 'Open again' }));
    const frame = await frameOf(again);
    // The value of the expression is its last part, `seconds`. Each attempt reports a start at 0
    // again, and the player has to have been moved to 25 in answer.
    await expect.poll(() => frame.evaluate('tick(0), seconds')).toBe(25);
    // Whoever only looks in keeps their place.
    await expect.poll(statuses).toHaveLength(3);
    // Despite the reports of 0 that the poll has just caused, the last status must still carry 25
    // seconds. Otherwise a short look would throw the learner back to the beginning.
    expect((await statuses()).at(-1)?.body).toMatchObject({ AccessedTime: '00:00:25' });
  });

  test('what nobody can do holds nobody up', async ({ page, domain, signIn }) => {
    // Between two films stand a milestone and a survey, neither of which can be completed here,
    // and the first film also asks for a feedback form while its form number is 0. All of them are
    // linear, so any one could block the last film.
    const steps = [
      // Its form has been taken away since.
      course(1, { Condition: 'Completed,Feedback Submitted', FeedBackID: 0 }),
      { Step: 'MILESTONE', ModuleID: 8, ModuleName: 'Half way', ModuleStatus: '', IsLinear: true },
      { Step: 'SURVEY', ModuleID: 9, ModuleName: 'Wishes', Condition: '', IsLinear: true },
      course(2),
    ];
    await domain.change({
      data: { learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Onwards', steps }] },
    });
    await signIn();
    await openPath(page, 'Onwards');
    // The last film still waits for the first: steps that can't be done are passed over, but those
    // that can be are not.
    await expect(step(page, 'Two')).toContainText('Locked');
    await take(page, domain, 1);
    await expect(step(page, 'Two').getByRole('button', { name: 'Start' })).toBeVisible();
    await page.reload();
    await take(page, domain, 2);
    // Two films are enough for 100, so the milestone and the survey must not hold the figure down.
    await expect(page.getByText('100 % done')).toBeVisible();
  });

  test("an organisation's own pictures show how far a step is", async ({
    page,
    domain,
    signIn,
  }) => {
    const svg =
      '<svg xmlns="http://www.w3.org/2000/svg" width="16" height="16"><circle r="9"/></svg>';
    // The organisation supplies a picture for the completed state alone, and the data marks film 1
    // as completed.
    await domain.change({
      data: {
        files: { 'media/img/learningpath_completed.svg': svg },
        runs: [{ user: 'sam', course: 1, courseStatus: 'Completed' }],
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Ours', steps: [course(1), course(2)] }],
      },
    });
    await signIn();
    await openPath(page, 'Ours');
    await expect(step(page, 'One').locator('img')).toHaveAttribute('src', /_completed\.svg$/);
    // No picture is supplied for a step that hasn't been completed, so this one must do without
    // rather than show a broken image.
    await expect(step(page, 'Two').locator('img')).toHaveCount(0);
  });

  test('a test that was passed long ago is to be taken again for a new path', async ({
    page,
    domain,
    signIn,
  }) => {
    const yearly = { id: 5, topicId: 1, name: 'Yearly test', questions: [] };
    // An earlier pass from before the path. The default sign-in is this same user, so the record
    // belongs to the learner in the browser.
    const before = { user: 'sam', assessment: 5, assignment: 0, count: 1, percentage: 90 };
    const steps = [{ Step: 'ASSESSMENT', ModuleID: 5 }];
    await domain.change({
      data: {
        assessments: [yearly],
        attempts: [{ ...before, status: 'Passed', date: '2025-02-03T10:00:00' }],
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'This year', steps }],
      },
    });
    await signIn();
    await openPath(page, 'This year');
    await expect(start(page)).toBeVisible();
    await expect(page.getByText('0 % done')).toBeVisible();
    // An old pass must not be reported as progress, and merely opening the path tells the server
    // nothing.
    expect(await told(domain)).toEqual([]);

    // Without an attempt left, nobody can.
    await domain.change({ data: { assessments: [{ ...yearly, attempts: 1 }] } });
    // Only the tests were changed, so the earlier attempt is still there. Its count of 1 uses up
    // the new limit of 1, the test can't be taken again, and the old pass has to stand: one step
    // of one, 100.
    await page.reload();
    await expect(page.getByText('100 % done')).toBeVisible();
  });

  test('a path that ended yesterday, half done, says so on every page; what was done later counts nowhere', async ({
    page,
    domain,
    signIn,
  }) => {
    // A moment the given number of days ago, counted as 86,400,000 milliseconds each. The first
    // ten characters are the date alone, in UTC.
    const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toISOString();
    const done = { user: 'sam', courseStatus: 'Completed' };
    // The path ended yesterday. Film 1 was completed the day before that and counts; film 2 was
    // completed today, too late. One of two steps gives 50.
    await domain.change({
      data: {
        runs: [
          { ...done, course: 1, completed: day(2) },
          { ...done, course: 2, completed: day(0) },
        ],
        learningPaths: [
          {
            REF_LP_ID: 1,
            LearningPath_Name: 'Last year',
            ExpiryDate: day(1).slice(0, 10),
            steps: [course(1), course(2)],
          },
        ],
      },
    });
    await signIn();
    const id = encodeURIComponent(enciphered('1'));
    // The same path can be reached at three addresses, and each has to show the same figures.
    for (const player of ['masterdetails', 'details', 'withcoursedetails']) {
      await page.goto(`/b2b/learningpath/${player}/${id}`);
      const head = page.locator('app-path-page header');
      for (const text of ['50 % done', 'Steps done: 1 of 2', 'Ended'])
        await expect(head.getByText(text)).toBeVisible();
      await expect(step(page, 'One').locator('summary')).toContainText('Completed');
      await expect(step(page, 'Two').locator('summary')).toContainText('Ended');
    }
    await page.goto('/b2b/learningpath');
    const card = page.locator('app-path-card');
    await expect(card).toContainText('50 % done');
    await expect(card).toContainText('Ended');
    // The array must match in length too, so there is one record of progress, and opening the path
    // after its end has not raised it.
    expect(await domain.data('pathProgress')).toMatchObject([{ percentage: 50 }]);
  });

  test('a path is complete, with its certificate, although the trainer notes only later who was there', async ({
    page,
    domain,
    signIn,
  }) => {
    // Yesterday serves both as the day of the session and as the last day of the path: the
    // training took place in time, but the path is over when the page is opened.
    const day = new Date(Date.now() - 86_400_000).toISOString().slice(0, 10);
    const session = { id: 1, name: 'Practice', start: `${day}T09:00:00`, end: `${day}T10:00:00` };
    // Builds the same class with different attendance. The key is the number of the session, so `{
    // 1: 'PRESENT' }` means present at session 1, and `{}` that nothing has been noted yet.
    const batch = (attendance: object) => [
      {
        id: 4,
        code: 'FA-1',
        name: 'First aid',
        capacity: 9,
        sessions: [session],
        trainers: [],
        participants: [
          { user: 'sam', userStatus: 'Accepted', managerStatus: 'Accepted', attendance },
        ],
      },
    ];
    const steps = [{ Step: 'TMS', ModuleID: 4, ModuleName: 'First aid' }];
    await domain.change({
      data: {
        classes: batch({}),
        learningPaths: [
          { REF_LP_ID: 1, LearningPath_Name: 'Helping', ExpiryDate: day, IsCertificate: 1, steps },
        ],
      },
    });
    await signIn();
    await openPath(page, 'Helping');
    await expect(page.getByText('0 % done')).toBeVisible();
    // Attendance noted after the end still counts, because what matters is when the session took
    // place, not when the trainer wrote it down.
    await domain.change({ data: { classes: batch({ 1: 'PRESENT' }) } });
    await page.reload();
    await expect(page.getByText('100 % done')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Certificate' })).toBeVisible();
  });

  test('a yearly test is to be taken again midway, also when an editor adds a step', async ({
    page,
    domain,
    signIn,
  }) => {
    const before = { user: 'sam', assessment: 5, assignment: 0, count: 1, percentage: 90 };
    // Without arguments the path has two steps, the film and the test; what is passed in is added
    // after them, as an editor would do.
    const path = (...more: object[]) => [
      {
        REF_LP_ID: 1,
        LearningPath_Name: 'This year',
        steps: [course(1), { Step: 'ASSESSMENT', ModuleID: 5 }, ...more],
      },
    ];
    await domain.change({
      data: {
        assessments: [{ id: 5, topicId: 1, name: 'Yearly test', questions: [] }],
        attempts: [{ ...before, status: 'Passed', date: '2025-02-03T10:00:00' }],
        runs: [{ user: 'sam', course: 1, courseStatus: 'Completed' }],
        learningPaths: path(),
      },
    });
    await signIn();
    await openPath(page, 'This year');
    // The film is done and the test was passed before, yet only the film counts: one of two steps.
    await expect(page.getByText('50 % done')).toBeVisible();
    await domain.change({ data: { learningPaths: path(course(2)) } });
    await page.reload();
    await expect(page.getByText('Steps done: 1 of 3')).toBeVisible();
    await expect(step(page, 'Yearly test').getByRole('button', { name: 'Start' })).toBeVisible();
    // With the added step the share falls from one half to one third, but the server hears nothing
    // of the lower figure: 50 stays the only value told.
    expect(await told(domain)).toEqual(['1: 50']);
  });

  test('a film that is watched among the courses counts in its path at once', async ({
    page,
    domain,
    signIn,
  }) => {
    await domain.change({
      data: {
        topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Fire' }],
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Fire', steps: [course(1), course(2)] }],
      },
    });
    // Topic and course both have the number 1, and each is enciphered and encoded for its own
    // segment of the address.
    const [topic, id] = ['1', '1'].map((one) => encodeURIComponent(enciphered(one)));
    await signIn('sam', `/b2b/elearn/courses/${topic}/details/${id}`);
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Start' }).click();
    const window = await opened;
    // Fires the event that a video sends at its end, so the test needn't sit through the film.
    await window.locator('video').dispatchEvent('ended');
    // Waits until the run is stored as completed, so that closing the window can't come before it.
    await expect.poll(() => domain.data('runs')).toMatchObject([{ courseStatus: 'Completed' }]);
    await window.close();
    // The page of the path is not opened in this test, so its progress must follow from the course
    // itself: one of two films, 50.
    await expect
      .poll(() => domain.data('pathProgress'))
      .toMatchObject([{ path: 1, percentage: 50 }]);
  });

  test('an essay that is handed in says so, as its own page does', async ({
    page,
    domain,
    signIn,
  }) => {
    // The attempt has neither a status nor a percentage, unlike the passed ones in other tests: it
    // has been handed in, but there is no result yet.
    const essay = { user: 'sam', assessment: 5, assignment: 1001, count: 1, date: '2027-01-02' };
    await domain.change({
      data: {
        assessments: [{ id: 5, topicId: 1, name: 'Your plan', attempts: 3, questions: [] }],
        attempts: [essay],
        learningPaths: [
          {
            REF_LP_ID: 1,
            LearningPath_Name: 'Writing',
            steps: [{ Step: 'ASSESSMENT', ModuleID: 5 }, course(1)],
          },
        ],
      },
    });
    await signIn();
    await openPath(page, 'Writing');
    await expect(step(page, 'Your plan')).toContainText("You've handed this test in");
    // Handing in is not passing, so the step adds nothing to the progress so far.
    await expect(page.getByText('0 % done')).toBeVisible();
    // One of three attempts is used, so another is allowed. The step must have this button and no
    // other, since a second would make the check fail.
    await expect(step(page, 'Your plan').getByRole('button')).toHaveText('Take it again');
  });

  test('a document of the library comes before what follows it, and is done once it is opened', async ({
    page,
    domain,
    signIn,
  }) => {
    // `StepNo: 1` in the document below ties it to the first step, the handbook; the film comes
    // second and has to wait.
    const steps = [{ Step: 'LIBRARY', ModuleID: 4, ModuleName: 'Handbook' }, course(1)];
    const documents = [{ StepNo: 1, DocumentID: 9, DocumentUrl: '/Courses/media/fire-plan.pdf' }];
    await domain.change({
      data: {
        learningPaths: [{ REF_LP_ID: 1, LearningPath_Name: 'Knowing', steps, documents }],
      },
    });
    await signIn();
    await openPath(page, 'Knowing');
    await expect(step(page, 'One')).toContainText('Locked');
    await step(page, 'Handbook').getByRole('button', { name: 'Documents' }).click();
    const list = page.locator('#Refrence_Popup');
    const opened = page.waitForEvent('popup');
    await list.getByRole('button', { name: 'fire-plan.pdf' }).click();
    // Opening is what counts, so the window can be closed at once without anything being read.
    await (await opened).close();
    await list.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('50 % done')).toBeVisible();
    await expect(step(page, 'Handbook')).toContainText('Read');
    await expect(step(page, 'One').getByRole('button', { name: 'Start' })).toBeVisible();
    await expect.poll(() => told(domain)).toEqual(['1: 50']);
  });

  test('a window that the browser keeps shut counts for nothing', async ({
    page,
    domain,
    signIn,
  }) => {
    await signIn();
    await openPath(page, 'Outer');
    // A function can't be copied out of the page, so a handle keeps hold of the real one until it
    // is put back.
    const open = await page.evaluateHandle(() => window.open);
    // Returning null is how `window.open` answers when the browser blocks a window.
    await page.evaluate(() => (window.open = () => null));
    await start(page).click();
    await expect(page.getByRole('alert')).toContainText("didn't let the course window open");
    // Passed as an argument, the handle turns back into the function inside the page.
    await page.evaluate((open) => (window.open = open), open);
    // Had the first try begun anything, the server would hear of it before this one ends.
    await take(page, domain, 1);
    // Exactly one launch and one status, both from the second try: the blocked window must neither
    // start the course nor report it as seen.
    expect(await domain.journal('POST v2/Elearning/Launch')).toHaveLength(1);
    expect(await domain.journal('POST v2/Elearning/Status')).toHaveLength(1);
  });
});
