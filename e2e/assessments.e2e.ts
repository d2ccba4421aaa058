/*
 * Takes tests under trying conditions and checks that answers, attempts and results come through:
 * entry by a link that signs in, silent or failing servers, closed windows, a second device and a
 * sign-out elsewhere. The first group starts signed out because the link does that work, while the
 * group called `signed in` begins with a session. Leaving for `about:blank` unloads the app as a
 * closing window would. What the page shows is then held against the journal of requests or the
 * stored attempts.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { violations } from './accessibility';
import { Domain, expect, test } from './fixture';
import { handIn } from './hand-in';
import { enciphered } from './launch';

/**
 * Topic and test are enciphered one by one, each into its own part of the path.
 */
const address = (topic: number, assessment: number) =>
  `/b2b/assess/assesslist/${enciphered(String(topic))}/assessdetails/${enciphered(String(assessment))}`;

/**
 * Fits a first start only. A test with saved answers offers to carry on instead of Begin, so the
 * tests that return to one spell out their steps.
 */
async function begin(page: Page, topic: number, assessment: number) {
  await page.goto(address(topic, assessment));
  await page.locator('#LAUNCHASSESS').click();
  await page.getByRole('button', { name: 'Begin' }).click();
}

test.use({ organisation: { demo: true } });

test.describe('another system leads to a test by an address that signs its learner in', () => {
  // Packs user, password, organisation and a number into one enciphered text, joined by colons,
  // and adds it to the address next to assignment 77. The password defaults to the user's current
  // one, and a caller can pass an outdated one to make the sign-in fail.
  const link = (domain: Domain, user: string, password = domain.user(user).password) => {
    const account = enciphered([user, password, domain.id, 501].join(':'));
    return `${address(11, 203)};crunch=${account};assignmentID=${enciphered('77')}`;
  };
  // Lists the users in whose name attempts were asked for. This shows whom the app acted for on
  // the server, whatever name the page displays.
  const takers = async (domain: Domain) =>
    (await domain.journal('GET v2/Assessment/Attempts')).map(({ user }) => user);

  test('which opens it at once', async ({ page, domain }) => {
    await page.goto(link(domain, 'maya'));
    await page.getByRole('button', { name: 'Begin' }).click();
    await expect(page.getByRole('radio')).toHaveCount(3);
    // The sign-in details must have left the address by the time the quiz is open, or they would
    // linger in the history and in copied links.
    expect(page.url()).not.toContain('crunch');
    await expect.poll(() => takers(domain)).toEqual(['maya']);
  });

  test('which no outside script gets to read', async ({ page, domain, context }) => {
    await domain.change({ switches: { txtGoogleTagManagerID: 'GTM-7' } });
    // It tells the page's address, as a tag manager does.
    const seen: string[] = [];
    await context.exposeFunction('tell', (text: string) => seen.push(text));
    // The tag manager's script is replaced by one line that reports the page's address through
    // `tell`. Both the function and the route must be in place before the visit, since the script
    // may run as soon as the page loads.
    await context.route('https://www.googletagmanager.com/**', (route) =>
      route.fulfill({ contentType: 'text/javascript', body: 'tell(location.href)' }),
    );
    await page.goto(link(domain, 'maya'));
    await expect.poll(() => seen).toHaveLength(1);
    // This makes the next check worth something: the script did run on the test's own page and
    // still saw no sign-in details.
    expect(seen[0]).toContain('/assessdetails/');
    expect(seen[0]).not.toContain('crunch');
  });

  test('under the assignment that it names, also after a second thought', async ({
    page,
    domain,
  }) => {
    await page.goto(link(domain, 'maya'));
    const player = page.getByRole('dialog');
    await expect(player.getByRole('button', { name: 'Begin' })).toBeVisible();
    // The quiz is closed before it begins and opened again with the page's own button. The
    // assignment from the link has to outlast that detour.
    await player.getByRole('button', { name: 'Close' }).click();
    await page.locator('#LAUNCHASSESS').click();
    await player.getByRole('button', { name: 'Begin' }).click();
    await page.getByRole('radio').first().check();
    await handIn(page);
    await expect(page.getByText(/Your score is/)).toBeVisible();
    const attempts = await domain.data<{ assessment: number; assignment: number }[]>('attempts');
    // The attempt is booked under assignment 77 with a count of 1, so opening and closing the
    // player beforehand has cost nothing.
    expect(attempts.filter(({ assessment }) => assessment === 203)).toMatchObject([
      { assignment: 77, count: 1, status: 'Failed' },
    ]);
  });

  test('never as somebody else who is still signed in', async ({ page, domain, signIn }) => {
    await signIn('maya');
    await page.goto(link(domain, 'henrik'));
    await expect(page.getByRole('heading', { name: 'This link is for henrik' })).toBeVisible();
    expect(await violations(page)).toEqual([]);
    await page.getByRole('button', { name: texts.STAY_SIGNED_IN }).click();
    // Staying signed in must lead away from the test. The lookahead refuses addresses that go on
    // with `assess` after `/b2b/`, so `/b2b/home` would match and the test's own page would not.
    await expect(page).toHaveURL(/\/b2b\/(?!assess)/);

    await page.goto(link(domain, 'henrik', 'outdated'));
    await page.getByRole('button', { name: 'Sign in as henrik' }).click();
    await expect(page.getByRole('alert')).toContainText(texts.SSOLOGINFAIL);
    // Three steps have passed without a single request for attempts: the warning, the choice to
    // stay and the failed sign-in. Nobody has touched the test yet under either name.
    expect(await takers(domain)).toEqual([]);

    await page.goto(link(domain, 'henrik'));
    await page.getByRole('button', { name: 'Begin' }).click();
    await expect.poll(() => takers(domain)).toEqual(['henrik']);
  });
});

test('a server that never says how a test stands holds up one press, not the test', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/Timeout/);
  // The clock is replaced before the app loads, so that the app's timers run on it. Otherwise
  // moving it forward would not reach them.
  await page.clock.install();
  await signIn('maya', address(11, 203));
  const start = page.locator('#LAUNCHASSESS');
  await expect(start).toBeEnabled();
  const question = 'GET v2/assessment/AssessmentInfo';
  // Loading the page may already have asked this question, so the count is taken once the button
  // is enabled and the press is expected to add exactly one.
  const asked = (await domain.journal(question)).length;
  await domain.answer(question, { lost: 'answer', times: 1 });
  await start.click();
  // The clock may move only after the request has reached the server. Moved sooner, it could run
  // ahead of the timeout that this request starts.
  await expect.poll(() => domain.journal(question)).toHaveLength(asked + 1);
  await page.clock.fastForward(30_000);
  await expect(page.getByText(texts.QUIZ_CANT_BEGIN)).toBeVisible();
  // Just one answer was lost, so the same button must work again without a reload.
  await start.click();
  await page.getByRole('button', { name: 'Begin' }).click();
  await expect(page.getByRole('radio')).toHaveCount(3);
});

test('a machine that was left open does not undo what its learner did on another one', async ({
  page,
  domain,
  browser,
  signIn,
}) => {
  await page.clock.install();
  await signIn('maya');
  await begin(page, 11, 203);
  await page.getByRole('radio', { name: 'run through it' }).check();
  // The other machine can only carry on from what the server holds, so the first answer has to be
  // saved before it starts.
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();

  // A new context has cookies and storage of its own, which makes it a second device. It has to
  // sign in for itself and knows nothing of the open quiz but what the server tells it.
  const atHome = await browser.newContext({ baseURL: domain.url });
  const other = await atHome.newPage();
  await other.goto('/login');
  await other.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill(domain.user('maya').password);
  await other.locator('input[autocomplete="username"]').fill('maya');
  await other.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
  // Moving on while the sign-in is still under way would cut it off, so this waits until the path
  // is no longer the login page.
  await other.waitForURL((url) => !/login/.test(url.pathname));
  await other.goto(address(11, 203));
  await other.locator('#LAUNCHASSESS').click();
  await other.getByRole('button', { name: 'Carry on where you were' }).click();
  await other.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
  await handIn(other);
  await expect(other.getByText('Your score is 33 %')).toBeVisible();
  await atHome.close();

  // It saves by itself once a minute.
  await page.clock.fastForward(61_000);
  await expect(page.getByText('What you did there counts')).toBeVisible();
  // The one hand-in is that of the second machine. The first has noticed that it is behind and
  // adds none of its own, so the score of 33 % stands.
  expect(await domain.journal('POST v1/assessment/Status')).toHaveLength(1);
});

test.describe('signed in', () => {
  test.beforeEach(({ signIn }) => signIn('maya'));

  test('a learner finds a test, takes it and knows at once that they have passed', async ({
    page,
    domain,
  }) => {
    await page.getByRole('link', { name: 'Assessments', exact: true }).click();
    for (const name of ['Working safely', 'Fire and evacuation', 'Evacuation: final test']) {
      await page.getByRole('link', { name, exact: true }).click();
    }
    await page.locator('#LAUNCHASSESS').click();
    await page.getByRole('button', { name: 'Begin' }).click();
    await page.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
    await page.getByRole('button', { name: 'Next' }).click();
    await page.getByRole('checkbox', { name: 'Close the door' }).check();
    await page.getByRole('checkbox', { name: 'Look whether somebody is left' }).check();
    await page.getByRole('button', { name: 'Next' }).click();
    await page.getByRole('radio', { name: 'When the alarm stops' }).check();
    await handIn(page);
    await expect(page.getByRole('heading', { name: 'You have passed' })).toBeVisible();
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).last().click();
    // Two of three questions right make 67 %, which is enough here: a pass doesn't need every
    // answer.
    await expect(page.getByRole('article').getByText('Passed, 67 %')).toBeVisible();
    // One attempt and one result for the whole run: neither handing in nor closing the dialog may
    // send anything twice.
    expect(await domain.journal('POST v1/assessment/Attempts')).toHaveLength(1);
    expect(await domain.journal('POST v1/assessment/Status')).toHaveLength(1);
  });

  test("a learning path's test counts for the path, which then leads on", async ({
    page,
    domain,
  }) => {
    const steps = [
      { Step: 'ASSESSMENT', ModuleID: 202 },
      { Step: 'ELEARNING', ModuleID: 101, IsLinear: true },
    ];
    const path = { REF_LP_ID: 50, LearningPath_Name: 'First a test', steps };
    // Whoever has passed a test before has passed the step.
    await domain.change({ data: { learningPaths: [path], attempts: [] } });
    await page.goto('/b2b/learningpath');
    await page.getByRole('link', { name: 'First a test' }).click();
    await page.getByRole('main').getByRole('button', { name: 'Start' }).click();
    await page.getByRole('button', { name: 'Begin' }).click();
    // The three questions are answered one after another without pressing Next, unlike those of
    // the final test above.
    for (const name of ['Three minutes', 'Nobody', 'What you wear']) {
      await page.getByRole('radio', { name }).check();
    }
    await handIn(page);
    await expect(page.getByRole('heading', { name: 'You have passed' })).toBeVisible();
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).last().click();
    await expect(page.getByText('Steps done: 1 of 2')).toBeVisible();
    // Results for a path go to the v2 address, whereas a test taken on its own page reports to v1.
    expect(await domain.journal('POST v2/Assessment/Status')).toHaveLength(1);
  });

  test('a test whose window closes goes on at the same question', async ({ page, domain }) => {
    await begin(page, 11, 203);
    await page.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
    await page.getByRole('button', { name: 'Next' }).click();
    await page.getByRole('checkbox', { name: 'Close the door' }).check();
    // The page is left straight after the second answer, with no wait for the word Saved. That
    // last tick must survive all the same.
    await page.goto('about:blank');

    await page.goto(address(11, 203));
    await page.locator('#LAUNCHASSESS').click();
    await page.getByRole('button', { name: 'Carry on where you were' }).click();
    await expect(page.getByRole('checkbox', { name: 'Close the door' })).toBeChecked();
    await page.getByRole('button', { name: 'Previous' }).click();
    await expect(
      page.getByRole('radio', { name: 'turn round and take the other stairs' }),
    ).toBeChecked();
    const attempts = await domain.data<{ assessment: number; count: number }[]>('attempts');
    // Carrying on belongs to the same attempt, so the count is still 1 after the return.
    expect(attempts.find(({ assessment }) => assessment === 203)?.count).toBe(1);
  });

  // Each road stops once the test has been launched. What comes next, Begin or carrying on,
  // depends on the case and is left to the caller.
  const roads = {
    'its own page': async (page: Page) => {
      await page.goto(address(11, 203));
      await page.locator('#LAUNCHASSESS').click();
    },
    'a learning path': async (page: Page) => {
      await page.goto(`/b2b/learningpath/masterdetails/${enciphered('50')}/${enciphered('0')}`);
      await page.getByRole('main').getByRole('button', { name: 'Start' }).click();
    },
  };
  const steps = [{ Step: 'ASSESSMENT', ModuleID: 203 }];
  const learningPaths = [{ REF_LP_ID: 50, LearningPath_Name: 'A test alone', steps }];
  // These changes happen between leaving a test and coming back to it. Removing the entry from
  // local storage makes this browser like a device that never had the test, while the session
  // stays.
  const meanwhile = {
    'a path with it was assigned': (_: Page, domain: Domain) =>
      domain.change({ data: { learningPaths } }),
    'the path was taken away': (_: Page, domain: Domain) =>
      domain.change({ data: { learningPaths: [] } }),
    'this is another device': (page: Page) =>
      page.evaluate(() => localStorage.removeItem('lastQuizSave')),
  };
  // The names in a row serve both as keys into `roads` and `meanwhile` and as parts of the title.
  // `as const` keeps them as literal types, without which the lookups would not type-check.
  for (const [before, after, attempts, what] of [
    ['its own page', 'its own page', 1, 'a path with it was assigned'],
    ['its own page', 'its own page', 5, 'a path with it was assigned'],
    ['its own page', 'a learning path', 1, 'a path with it was assigned'],
    ['a learning path', 'its own page', 1, 'the path was taken away'],
    ['a learning path', 'its own page', 5, 'this is another device'],
  ] as const) {
    const title = `a test of ${attempts} that was begun from ${before} goes on from ${after}`;
    test(`${title}, though ${what}`, async ({ page, domain }) => {
      const all = await domain.data<{ id: number }[]>('assessments');
      const assessments = all.map((one) => ({ ...one, attempts }));
      // The path is there from the start only when the test begins in it. Otherwise the list is
      // empty, and the path may turn up later through `meanwhile`.
      const isInPath = before === 'a learning path';
      await domain.change({ data: { assessments, learningPaths: isInPath ? learningPaths : [] } });
      await roads[before](page);
      await page.getByRole('button', { name: 'Begin' }).click();
      const answer = page.getByRole('radio', { name: 'turn round and take the other stairs' });
      await answer.check();
      // The server must have the answer before the page is left, because in one case the local
      // trace is removed and nothing else remains to go on from.
      await expect(page.getByText('Saved', { exact: true })).toBeVisible();
      // Another page of the app, not a blank one, because the next step may need local storage,
      // which belongs to the app's own origin.
      await page.goto('/b2b/elearn');

      await meanwhile[what](page, domain);
      await roads[after](page);
      // With a single attempt there is nothing to choose and the test goes straight on. With five,
      // the learner is asked first and has to say that they want to carry on.
      if (attempts > 1) await page.getByRole('button', { name: 'Carry on where you were' }).click();
      await expect(answer).toBeChecked();
      await handIn(page);
      // No further question is answered after the return, so the 33 % comes from the restored
      // answer alone: one right out of three.
      await expect(page.getByText('Your score is 33 %')).toBeVisible();
    });
  }

  test('a test that is open in another tab at a sign-out goes on for its learner alone', async ({
    page,
    domain,
  }) => {
    const questions: string[] = [];
    // Any question from the browser is noted and then declined, which would keep the learner on
    // the page. The sign-out can therefore only succeed if none is asked, as the empty list
    // confirms below.
    page.on('dialog', (dialog) => {
      questions.push(dialog.type());
      // Whoever fears for their answers stays.
      void dialog.dismiss();
    });
    const other = await page.context().newPage();
    await other.goto('/b2b/elearn');
    await begin(page, 11, 203);
    await page.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
    // Both tabs share one session. Ending it here must send the tab with the test to the login
    // page by itself.
    await other.goto('/logout');
    await page.waitForURL(/login/);
    expect(questions).toEqual([]);

    await page.locator('input[autocomplete="username"]').fill('maya');
    await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill(domain.user('maya').password);
    await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
    // There is no visit to the test's address in between: the sign-in itself has to lead back to
    // the page that was open.
    await page.locator('#LAUNCHASSESS').click();
    await page.getByRole('button', { name: 'Carry on where you were' }).click();
    await expect(
      page.getByRole('radio', { name: 'turn round and take the other stairs' }),
    ).toBeChecked();
  });

  test('a test that can not go on later is handed in when its window closes', async ({
    page,
    domain,
  }) => {
    const [first] = await domain.data<{ id: number }[]>('assessments');
    // The first demo test is kept as the only one, and its settings are replaced by a single one
    // that rules out carrying on later.
    const assessments = [{ ...first, config: { IsResume: false } }];
    await domain.change({ data: { assessments, learningPaths: [] } });
    await begin(page, 11, first!.id);
    await page.getByRole('radio').first().check();
    await page.goto('about:blank');
    expect(await domain.journal('POST v1/assessment/Status')).toEqual([]);
    // Nothing has reached the server yet at this point. Opening the list is enough to deliver the
    // answers; the learner need not return to the test itself.
    await page.goto('/b2b/assess');
    await expect.poll(() => domain.journal('POST v1/assessment/Status')).toHaveLength(1);
  });

  for (const place of ['page', 'list']) {
    test(`the ${place} of a test that ended with its window shows the result once the server has it`, async ({
      page,
      domain,
    }) => {
      const [first] = await domain.data<{ id: number }[]>('assessments');
      const assessments = [{ ...first, config: { IsResume: false } }];
      await domain.change({ data: { assessments, learningPaths: [] } });
      await begin(page, 11, first!.id);
      await page.getByRole('radio').first().check();
      await page.goto('about:blank');
      const standing = page.locator('.tag');
      // The result is held back until the page shows that there is none yet, and only then let
      // through. That forces both states to appear in order, however fast the server is. If the
      // waiting text never came, the request would stay held and the last check would fail.
      await page.route(/assessment\/Status/, async (route) => {
        await standing.getByText(texts.NO_RESULT_YET).waitFor();
        await route.continue();
      });
      const own = address(11, first!.id);
      // The list's address is the test's own with everything from `/assessdetails` on cut away.
      await page.goto(place === 'page' ? own : own.replace(/\/assessdetails.*/, ''));
      await expect(standing.getByText(texts.NOT_PASSED_YET)).toBeVisible();
    });
  }

  test('a result that arrives while the page of its test loads shows there', async ({
    page,
    domain,
  }) => {
    await begin(page, 11, 203);
    await page.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
    await domain.answer('POST v1/assessment/Status', { lost: 'request', times: 1 });
    // The wait is set up before the hand-in, and the page is left only once the request has gone
    // out. As that request gets lost, the answers remain with the browser for the next visit.
    const sending = page.waitForRequest(/assessment\/Status/);
    await handIn(page);
    await sending;
    await page.goto('about:blank');
    // The page asks this last.
    await domain.answer('GET v2/Shared/ObjectLastActionDetails', { late: 3000, times: 1 });
    // The delayed question keeps the page loading while the leftover answers are delivered. The
    // result thus arrives in the middle of loading and must neither be missed nor be overwritten
    // by older data.
    await page.goto(address(11, 203));
    await expect(page.getByText('33 %')).toBeVisible();
  });

  test('answers that a server does not take arrive at the next visit, also after a sign-out', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/500/);
    await begin(page, 11, 203);
    await page.getByRole('radio', { name: 'turn round and take the other stairs' }).check();
    // Without a limit on its use this failure lasts through the hand-in and the sign-out, until
    // `answerAsUsual` ends it.
    await domain.answer('POST v1/assessment/Status', { status: 500 });
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
    await page
      .getByRole('dialog', { name: 'Hand in and close?' })
      .getByRole('button', { name: 'Hand in' })
      .click();
    await expect(page.getByText('Your answers have not reached the server yet.')).toBeVisible();
    // A question of the browser's would hold the sign-out: the journey answers none.
    await page.evaluate(() => void location.assign('/logout'));
    await page.waitForURL(/login/);

    // The server has to recover before the sign-in, because that visit is what sends the kept
    // answers again.
    await domain.answerAsUsual();
    await page.locator('input[autocomplete="username"]').fill('maya');
    await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').fill(domain.user('maya').password);
    await page.locator('#INPUT_B2B_USER_LOGIN_PASSWORD').press('Enter');
    // Reads the stored attempt rather than the page. It gives undefined as long as there is no
    // such attempt, and the poll below asks again until the 33 % has arrived.
    const standing = async () =>
      (await domain.data<{ assessment: number; percentage: number }[]>('attempts')).find(
        ({ assessment }) => assessment === 203,
      )?.percentage;
    await expect.poll(standing).toBe(33);
  });
});
