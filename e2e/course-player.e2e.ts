/*
 * Opens courses in the player's own window and checks what becomes of a learner's place, score and
 * time when windows close, servers fail or somebody signs out. `open` builds a launch address,
 * opens it from the page and returns the window with the frame the course runs in. The results are
 * then read in two places: `runOf` gives the run on the server, and `stored` gives what the
 * browser keeps until the server has taken it. The opening page stays on the same origin
 * throughout, so it can read that storage after the player has gone.
 */
import type { Page } from '@playwright/test';
import type { Run } from '../test-lms/areas/courses.ts';
import { type Domain, expect, test } from './fixture';
import { closeWindow, deciphered, enciphered, launchAddress, openWindow } from './launch';

/**
 * These texts name a call both for `answer`, which changes its reply, and for `journal`, which
 * lists it.
 */
const keyValues = 'POST v2/Elearning/ScormKeyValues';
const initialize = 'POST v2/Elearning/ScormInitialize';
/**
 * Tests put in another `url` for content of their own, but keep the number, which is how `runOf`
 * finds the run.
 */
const course = { course: 101, url: '/Courses/fire-safety/index.html' };

test.use({ organisation: { demo: true } });

test.beforeEach(async ({ page, domain }) => {
  // Without this a course could go on from an earlier run and not begin at its first page.
  await domain.change({ data: { runs: [] } });
  // Any page of the same origin stands in for the app's own window.
  await page.goto('/Courses/thumbnails/exit.svg');
});

/**
 * `launch` overrides the usual course field by field. The frame is only looked up when something
 * is done in it, so `content` can be returned before the course has loaded.
 */
async function open(page: Page, domain: Domain, launch = {}) {
  const address = await launchAddress(domain, 'Launch', { ...course, ...launch });
  const window = await openWindow(page, address);
  return { window, content: window.frameLocator('#courseHolder') };
}

/**
 * Gives `undefined` as long as the server has no run for this learner and course, so callers
 * mostly poll it.
 */
const runOf = async (domain: Domain) =>
  (await domain.data<Run[]>('runs')).find(
    (run) => run.user === domain.user().UserCode && run.course === course.course,
  );

/**
 * Storage is shared by the windows of one origin, so the opener can read what the player wrote,
 * also once that is closed.
 */
const stored = (page: Page, key = 'UserKeyValues') =>
  page.evaluate((name) => localStorage.getItem(name), key);

test.describe('a course in its player', () => {
  test('is taken to the end, with score, status and time on the server', async ({
    page,
    domain,
  }) => {
    const { window, content } = await open(page, domain);
    // One button leads through the course and changes its name on the way.
    const next = () => content.getByRole('button', { name: /Start|Next|Finish/ }).click();
    // Seven steps lead from the first page to the eighth. Where an entry isn't null, the page asks
    // a question and the answer is chosen before going on.
    for (const choice of [null, null, null, /Go back/, null, /Stay here/, /The fire brigade/]) {
      if (choice) await content.getByRole('radio', { name: choice }).check();
      await next();
    }
    await expect(content.getByText('100 %')).toBeVisible();
    // Score and status are on the server before the course is finished; the next press ends it.
    await expect.poll(() => runOf(domain)).toMatchObject({ lesson_status: 'passed', raw: '100' });
    await next();
    // The course has said that it is over, and the player notes that its window should close.
    await expect.poll(() => stored(page, 'shouldClose')).toBe('yes');
    await closeWindow(page, window);
    await expect
      .poll(() => runOf(domain))
      .toMatchObject({ courseStatus: 'Completed', assessmentAttempts: 1 });
    await expect
      .poll(async () => Object.values((await runOf(domain))?.times ?? {}))
      .toEqual([expect.stringMatching(/^00:00:\d\d$/)]);
  });

  test('goes on at the next visit where the window was closed', async ({ page, domain }) => {
    const first = await open(page, domain);
    await first.content.getByRole('button', { name: 'Start' }).click();
    await first.content.getByRole('button', { name: 'Next' }).click();
    await expect(first.content.getByText('Page 3 of 8')).toBeVisible();
    await closeWindow(page, first.window);
    // Places count from 0, so the third page is "2". Waiting for it here keeps the second visit
    // from starting before the first is saved.
    await expect.poll(() => runOf(domain)).toMatchObject({ lesson_location: '2' });

    const second = await open(page, domain);
    await expect(second.content.getByText('Page 3 of 8')).toBeVisible();
  });
});

test.describe('a course that speaks up only when its window closes', () => {
  for (const event of ['pagehide', 'unload']) {
    test(`is heard in "${event}"`, async ({ page, domain, context }) => {
      // Set on the context, because the player is a window of its own that a route on `page`
      // wouldn't cover. The header allows `unload`, which a browser may otherwise withhold from
      // pages.
      await context.route('**/Courses/last-words.html', (route) =>
        route.fulfill({
          contentType: 'text/html',
          headers: { 'Permissions-Policy': 'unload=(self)' },
          body: `<h1>Hello</h1><script>
            const api = parent.API;
            api.LMSInitialize('');
            addEventListener('${event}', () => {
              api.LMSSetValue('cmi.core.lesson_location', 'the end');
              api.LMSSetValue('cmi.core.session_time', '00:07:00');
              api.LMSCommit('');
              api.LMSFinish('');
            });
          </script>`,
        }),
      );
      const { window, content } = await open(page, domain, { url: '/Courses/last-words.html' });
      await expect(content.getByText('Hello')).toBeVisible();
      await closeWindow(page, window);
      await expect.poll(() => runOf(domain)).toMatchObject({ lesson_location: 'the end' });
      // The course reports exactly seven minutes while it is being torn down. One entry with that
      // value shows that the words were heard, and heard once.
      expect(Object.values((await runOf(domain))!.times)).toEqual(['00:07:00']);
    });
  }
});

test('a course of two parts stays open between them, and closes after the last', async ({
  page,
  domain,
  context,
}) => {
  // Each part starts and finishes on its own, so a finish alone doesn't tell the player whether
  // the course is over or another part follows.
  const part = (body: string) => `<script>parent.API.LMSInitialize('')</script>${body}`;
  const end = `parent.API.LMSFinish('')`;
  const parts: Record<string, string> = {
    one: part(`<a href="two.html" onclick="${end}">Go to part two</a>`),
    two: part(`<button onclick="${end}">Finish</button>`),
  };
  await context.route(/\/Courses\/parts\/(one|two)\.html/, async (route) => {
    // Takes the name of the part from the address, "two" from /Courses/parts/two.html, to choose
    // its body.
    const [, name = ''] = /(\w+)\.html/.exec(route.request().url()) ?? [];
    // Longer than the server needs for the results of the first one.
    if (name === 'two') await new Promise((resolve) => setTimeout(resolve, 2000));
    await route.fulfill({ contentType: 'text/html', body: parts[name] });
  });
  const { content } = await open(page, domain, { url: '/Courses/parts/one.html' });
  await content.getByRole('link', { name: 'Go to part two' }).click();
  const finish = content.getByRole('button', { name: 'Finish' });
  await expect(finish).toBeVisible();
  // Gives a player that would close by mistake the time to do so. Checking at once would prove
  // nothing.
  await page.waitForTimeout(1500);
  expect(await stored(page, 'shouldClose')).toBe('no');
  // No part follows this time, so the same call now has to lead to closing.
  await finish.click();
  await expect.poll(() => stored(page, 'shouldClose')).toBe('yes');
});

test.describe('when the server takes no values', () => {
  test.beforeEach(async ({ domain, expectProblem }) => {
    expectProblem(/50\d|ERR_/);
    // Refuses the values until `answerAsUsual` is called, while the call that starts a visit still
    // works. So a run exists on the server, but stays empty.
    await domain.answer(keyValues, { status: 503 });
  });

  // Leaves the two sides apart: the server has a run with no place in it, and the browser holds
  // place "2", the third page. The tests below begin from there.
  async function visit(page: Page, domain: Domain) {
    const { window, content } = await open(page, domain);
    await content.getByRole('button', { name: 'Start' }).click();
    await content.getByRole('button', { name: 'Next' }).click();
    await expect(content.getByText('Page 3 of 8')).toBeVisible();
    await closeWindow(page, window);
    // Its last words are still on their way; the server takes up to half its answer time to see them.
    await page.waitForTimeout(600);
    expect(await runOf(domain)).toMatchObject({ lesson_location: '' });
    expect(await stored(page)).toContain('"cmi.core.lesson_location":"2"');
  }

  test('they arrive before the next visit begins, and count once', async ({ page, domain }) => {
    await visit(page, domain);
    await domain.answerAsUsual();
    // Leaves out the refused calls of the first visit, so that positions can be counted among the
    // ones that succeeded.
    const taken = async () => (await domain.journal()).filter((call) => call.status === 200);
    const before = (await taken()).length;
    const { content } = await open(page, domain);
    await expect(content.getByText('Page 3 of 8')).toBeVisible();
    // Of the calls since then, the first two ask where the course stands, in either order. The
    // third brings the old values and the fourth begins the new visit.
    const calls = (await taken()).slice(before);
    const [sent, begun] = calls.slice(2);
    // Where the course stands is asked by calls that begin no visit.
    expect(
      calls
        .slice(0, 4)
        .map(({ path }) => path.replace(/\?.*/, ''))
        .sort(),
    ).toEqual([
      'v1/Scorm/OfflineInitialize',
      'v1/courses/Details',
      'v2/Elearning/ScormInitialize',
      'v2/Elearning/ScormKeyValues',
    ]);
    // Were the visit begun before the old values came in, the course would be given an empty
    // place.
    expect(begun?.path).toBe('v2/Elearning/ScormInitialize');
    expect(sent?.body).toMatchObject({ obj: { 'cmi.core.lesson_location': '2' } });
    expect(sent?.body).not.toHaveProperty('heard');
    // The run's number has to be gone from the storage once the server took the values; otherwise
    // they would be sent again and the time would count twice.
    const { userCourseDetailsID } = sent?.body as { userCourseDetailsID: number };
    expect(await stored(page)).not.toContain(String(userCourseDetailsID));
  });

  test('they undo nothing that the learner has done on another device since', async ({
    page,
    domain,
  }) => {
    await visit(page, domain);
    await domain.answerAsUsual();
    const elsewhere = { lesson_location: '4', suspend_data: '{"page":4}', raw: '40' };
    // Between the two visits the run moves on to place "4" on the server, while the browser still
    // holds the older "2".
    await domain.change({ data: { runs: [{ ...(await runOf(domain)), ...elsewhere }] } });
    const { content } = await open(page, domain);
    await expect(content.getByRole('button', { name: /Next/ })).toBeVisible();
    // Waits until the app has dealt with the old values. Before that, an unchanged run would say
    // nothing.
    await expect.poll(() => stored(page)).not.toContain('"cmi.core.lesson_location":"2"');
    expect(await runOf(domain)).toMatchObject(elsewhere);
    // The old place is dropped, but the time spent in that visit still counts and is added.
    expect(Object.values((await runOf(domain))?.times ?? {})).toContainEqual(
      expect.stringMatching(/^00:00:\d\d$/),
    );
  });

  test.describe('and takes each call at once', () => {
    // An older upload that lands last is for the app to mend, which isn't open here.
    test.use({ organisation: { demo: true, answerTime: 0 } });

    test('the next visit still knows where the learner was', async ({ page, domain }) => {
      await visit(page, domain);
      const { window, content } = await open(page, domain);
      // The server refuses values even now, so the place can only have come from the browser's
      // storage.
      await expect(content.getByText('Page 3 of 8')).toBeVisible();
      await domain.answerAsUsual();
      await content.getByRole('button', { name: 'Next' }).click();
      await closeWindow(page, window);
      // After one more page the place is "3". It arrives because the server took values again
      // before the window closed.
      await expect.poll(() => runOf(domain)).toMatchObject({ lesson_location: '3' });
    });
  });
});

test.describe('a window left open while the learner goes on elsewhere', () => {
  // Further on than the window left open, which stands at "2". The last place, "5", is page 6 of
  // 8.
  const elsewhere = { lesson_location: '5', suspend_data: '{"page":5}', raw: '95' };

  /** Two pages into the course, an hour ago. `asleep`: what changes meanwhile. */
  async function comeBack(page: Page, domain: Domain, asleep?: () => Promise<void>) {
    // Set on the context so that the course window, which opens afterwards, runs by the same
    // clock.
    await page.context().clock.install();
    await page.reload();
    // Hides the `course` of the file within this function; here it is the window and its content.
    const course = await open(page, domain);
    await course.content.getByRole('button', { name: 'Start' }).click();
    await course.content.getByRole('button', { name: 'Next' }).click();
    // Two minutes pass at once, so that the player saves while its window stays open.
    await course.window.clock.fastForward('02:00');
    await expect.poll(() => runOf(domain)).toMatchObject({ lesson_location: '2' });
    // Keeps the run and its number, and replaces only what the learner did elsewhere, with a
    // second attempt.
    const run = { ...(await runOf(domain)), ...elsewhere, assessmentAttempts: 2 };
    await domain.change({ data: { runs: [run] } });
    // The server's clock and the window's both go on by an hour, or their times would contradict
    // each other. `asleep` comes before the window's jump, so its change holds when the timers
    // there fire.
    await domain.moveClock(60 * 60_000);
    await asleep?.();
    await course.window.clock.fastForward('01:00:00');
    return course;
  }

  test('undoes nothing when it closes', async ({ page, domain }) => {
    const { window } = await comeBack(page, domain);
    await closeWindow(page, window);
    // Nothing is expected to change, so there is no event to wait for. The pause lets a wrong
    // upload arrive before the run is read.
    await page.waitForTimeout(1000);
    expect(await runOf(domain)).toMatchObject({ ...elsewhere, assessmentAttempts: 2 });
  });

  // Each fault holds for a single call. The third looks like a success, since a page comes back
  // with no error status, but it isn't an answer the player can use.
  const faults: [string, Parameters<Domain['answer']>[1]][] = [
    ['fails', { status: 503, times: 1 }],
    ['says nothing', { lost: 'answer', times: 1 }],
    ['lets a proxy answer', { body: '<h1>Busy</h1>', type: 'text/html', times: 1 }],
  ];
  for (const [how, answer] of faults) {
    test(`undoes nothing while the server ${how}`, async ({ page, domain, expectProblem }) => {
      expectProblem(/503/);
      const { window, content } = await comeBack(page, domain);
      // Set after the hour has passed, so that it meets the question the window asks when the
      // learner goes on.
      await domain.answer('GET v1/Scorm/OfflineInitialize', answer);
      await content.getByRole('button', { name: 'Next' }).click();
      await expect(content.getByText('Page 4 of 8')).toBeVisible();
      await closeWindow(page, window);
      await page.waitForTimeout(1000);
      expect(await runOf(domain)).toMatchObject(elsewhere);
      // The app asks again before it sends that.
      expect(await stored(page)).toContain('"cmi.core.lesson_location":"3"');
    });
  }

  test('undoes nothing when the machine wakes before its network', async ({
    page,
    domain,
    context,
    expectProblem,
  }) => {
    expectProblem(/ERR_INTERNET_DISCONNECTED/);
    // The network goes between the change on the server and the window's jump, so the player wakes
    // without being able to ask.
    const { window, content } = await comeBack(page, domain, () => context.setOffline(true));
    await content.getByRole('button', { name: 'Next' }).click();
    await expect(content.getByText('Page 4 of 8')).toBeVisible();
    await context.setOffline(false);
    // The offer appears once the server can be asked again, although the learner has gone a page
    // further meanwhile.
    await window.getByRole('button', { name: 'Go on from there' }).click();
    await expect(content.getByText('Page 6 of 8')).toBeVisible();
    expect(await runOf(domain)).toMatchObject(elsewhere);
  });

  test('goes on from there', async ({ page, domain }) => {
    const { window, content } = await comeBack(page, domain);
    await content.getByRole('button', { name: 'Next' }).click();
    await window.getByRole('button', { name: 'Go on from there' }).click();
    await expect(content.getByText('Page 6 of 8')).toBeVisible();
    expect(await runOf(domain)).toMatchObject(elsewhere);
  });
});

test.describe('the sign-out notice', () => {
  const notice = /We noticed that you are logged out of the platform/;

  test('stands for launch data that nobody can read, with no request', async ({ page, domain }) => {
    // Compared by number at the end: not a single request may have reached the organisation,
    // whatever the launch data was.
    const before = (await domain.journal()).length;
    // Three ways to be unreadable: nothing at all, text that was never enciphered, and text that
    // deciphers well but doesn't hold the expected fields.
    for (const data of ['', 'nonsense', enciphered('one text')]) {
      await page.goto(`/assets/SCORM/Launch?t=1&data=${data}`);
      await expect(page.getByRole('alert')).toContainText(notice);
      await expect(page.getByText('Please Wait...')).toBeHidden();
    }
    expect(await domain.journal()).toHaveLength(before);
  });

  for (const [place, fields] of [
    ['a browser', {}],
    ['Teams', { 23: 'false', 24: 'web' }],
  ] as const) {
    test(`replaces the course when somebody signs out in ${place}`, async ({ page, domain }) => {
      const { window, content } = await open(page, domain, { fields });
      await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
      // Written from the opener on purpose. A browser reports a change of storage to the other
      // windows of the origin, not to the one that made it.
      await page.evaluate(() => localStorage.setItem('30', 'somebody else'));
      await expect(window.getByRole('alert')).toContainText(notice);
      // The course has to go, not just be covered, or it could still save under the old sign-in.
      await expect(window.locator('#courseHolder')).toHaveCount(0);
    });
  }
});

test('a server that does not start the course can be asked again', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/500/);
  // One failure only, so that "Try again" in the same window meets a server that works.
  await domain.answer(initialize, { status: 500, times: 1 });
  const { window, content } = await open(page, domain);
  await expect(window.getByRole('alert')).toHaveText('This course can’t be opened at the moment.');
  // No visit has begun, so there is nothing that values could belong to.
  expect(await domain.journal(keyValues)).toHaveLength(0);
  await window.getByRole('button', { name: 'Try again' }).click();
  await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
});

// One address inside the folder of the courses and one outside it; both must end in the same
// message.
for (const url of ['/Courses/nowhere/index.html', '/nowhere/index.html']) {
  test(`a course whose files are missing says so: ${url}`, async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/404/);
    const { window } = await open(page, domain, { url });
    await expect(window.getByRole('alert')).toContainText('The files of this course are missing');
    const close = window.getByRole('button', { name: 'Close this window' });
    // The window may be gone before the click has ended.
    await Promise.all([window.waitForEvent('close'), close.click().catch(() => undefined)]);
  });
}

test('an engine course runs inside the engine page', async ({ page, domain }) => {
  const { content } = await open(page, domain, {
    url: '/Courses/difficult-calls/',
    type: 'Plomtic Course',
  });
  await expect(content.getByRole('heading', { name: 'Calm in difficult calls' })).toBeVisible();
});

// Follows one launch address through its life: opened by its learner, closed by signing out, then
// tried again with nobody signed in and with somebody else.
test('its address is worth nothing to the next person at the computer', async ({
  page,
  domain,
  signIn,
  context,
}) => {
  // Two people sign in, one after the other.
  test.slow();
  await signIn('maya');
  for (const name of ['Working safely', 'Fire and evacuation', 'Evacuating a building']) {
    await page.getByRole('link', { name, exact: true }).click();
  }
  // Waits for the window before the click that opens it.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  const window = await opened;
  const content = window.frameLocator('#courseHolder');
  await content.getByRole('button', { name: 'Start' }).click();
  const address = window.url();
  // The launch data deciphers to fields parted by "||", one of which is the learner's name.
  const told = deciphered(new URL(address).searchParams.get('data')!).split('||');
  expect(told).toContain('maya');
  const { txtAPPKEY } = await domain.data<Record<string, string>>('switches');
  for (const secret of [domain.user('maya').password, txtAPPKEY!]) {
    // Looks for the encoded form, since a secret with special characters would stand in the
    // address that way and a search for the plain one would miss it.
    expect(told.join()).not.toContain(encodeURIComponent(secret));
  }

  // The course saves, and leaves the window.
  await content.getByRole('button', { name: 'Next' }).click();
  await expect(content.getByText('Page 3 of 8')).toBeVisible();
  // Has to be ready before the sign-out, which closes the course window by itself.
  const closed = window.waitForEvent('close');
  await page.getByRole('button', { name: /^My account/ }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await closed;
  await expect
    .poll(() => domain.data<Run[]>('runs'))
    .toMatchObject([{ user: 'maya', lesson_location: '2' }]);
  const times = async () => Object.values((await domain.data<Run[]>('runs'))[0]!.times);
  // Minutes are left open here, unlike above, since this test may take longer than one.
  await expect.poll(times).toContainEqual(expect.stringMatching(/^00:\d\d:\d\d$/));

  // Counted after the real visit, so that a visit begun by the old address would show as one more.
  const visits = await domain.journal(initialize);
  const later = await context.newPage();
  // Tries the old address in both players. The data stays the same; only the name of the page
  // before the "?" changes.
  const findNothing = async () => {
    for (const player of ['Launch', 'LaunchMedia']) {
      await later.goto(address.replace('/Launch?', `/${player}?`));
      await expect(later.getByRole('alert')).toContainText('you are logged out');
    }
  };
  await findNothing();
  await signIn('henrik');
  // Somebody being signed in must not be enough: the address belongs to Maya, and now Henrik is at
  // the computer.
  await findNothing();
  expect(await domain.journal(initialize)).toHaveLength(visits.length);
});
