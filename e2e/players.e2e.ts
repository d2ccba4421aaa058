/*
 * Opens learning content in a window of its own, as the app does, and checks what that window
 * shows, stores and sends. The page fixture plays the app: it shares the player's origin, so the
 * tests read and change the player's localStorage through it. Most tests build a launch address,
 * open it, drive the content and then poll the domain's journal of requests, because the player
 * reports in its own time. Where a test spoils an answer, a route or an address, it announces the
 * expected error with expectProblem first. Notes beside the content are covered last, on the same
 * launch windows.
 */
import type { Page } from '@playwright/test';
import { type Domain, expect, test } from './fixture';
import { closeWindow, type Launch, launchAddress, openWindow } from './launch';
import { frameOf, vimeo } from './vimeo';

/**
 * Serves both as the filter for journal and as the route whose answer is replaced, so the
 * completion that a test counts is the one it made fail.
 */
const status = 'POST v2/Elearning/Status';

/** The app's own window: any page of the same origin. */
test.beforeEach(({ page }) => page.goto('/Courses/thumbnails/exit.svg'));

/**
 * The launch is spread last, so whatever a test names replaces the defaults: { type: 'GLINTOR' }
 * keeps course 102 and the webm film, while a url of its own replaces the film. Another launch
 * page, such as LaunchH5P, goes in as the name.
 */
async function open(page: Page, domain: Domain, launch: Partial<Launch>, name = 'LaunchMedia') {
  const wanted = { course: 102, url: '/Courses/media/extinguisher.webm', ...launch };
  return openWindow(page, await launchAddress(domain, name, wanted));
}

/**
 * The callback runs in the browser and can't see the key of this scope, so the key travels as an
 * argument. A key that was not written gives null.
 */
const stored = (page: Page, key: string) =>
  page.evaluate((name) => localStorage.getItem(name), key);

/** Jumps to the last moments of a video or recording. */
const toTheEnd = (window: Page) =>
  window.locator('video, audio').evaluate(async (media: HTMLMediaElement) => {
    // Browsers may refuse to start sound that no user gesture asked for, and play() would then
    // reject. Muted media may start.
    media.muted = true;
    // Before the metadata has come, duration is NaN, and every comparison with NaN is false. The
    // negated form therefore waits for NaN as well as for 0; "duration <= 0" would go straight on
    // and seek to NaN.
    if (!(media.duration > 0)) {
      await new Promise((resolve) => media.addEventListener('loadedmetadata', resolve));
    }
    // Stops short of the end so that the media gets there by playing: a film of 30 seconds goes on
    // from 29.6. Called after the end, it seeks back and lets the media end a second time.
    media.currentTime = media.duration - 0.4;
    // This promise settles when playback starts, not when it ends. Callers must still wait for the
    // end, by the journal or with hasEnded.
    await media.play();
  });

/**
 * Needed where the end sends nothing, so that there is no request to wait for.
 */
const hasEnded = (window: Page) =>
  expect
    .poll(() => window.locator('video, audio').evaluate((media: HTMLMediaElement) => media.ended))
    .toBe(true);

test.describe('a file of its own', () => {
  // Two of the types play the same film, so a difference between them can come from the type
  // alone.
  for (const [type, url] of [
    ['Video Course', '/Courses/media/extinguisher.webm'],
    ['Audio Course', '/Courses/media/breathing-break.mp3'],
    ['GLINTOR', '/Courses/media/extinguisher.webm'],
  ] as const) {
    test(`a ${type} tells its position, and once that it is done`, async ({ page, domain }) => {
      const window = await open(page, domain, { type, url });
      await toTheEnd(window);
      // The position may have minutes, since the jump leads close to the end of the media.
      // AccessedTime in the post below has to stay under a minute, however long the recording is.
      await expect.poll(() => stored(page, 'TotalAccessTime')).toMatch(/^00:\d\d:\d\d$/);
      await expect.poll(() => domain.journal(status)).toHaveLength(1);
      const [post] = await domain.journal(status);
      expect(post?.body).toEqual({
        AssignmentID: 0,
        DomainID: domain.id,
        CourseID: 102,
        Status: 'COMPLETED',
        AccessedTime: expect.stringMatching(/^00:00:\d\d$/),
      });
      // Storage has the word in small letters, the post has it in capitals; the two are compared
      // separately and must not be unified here.
      expect(await stored(page, 'lesson_status')).toBe('completed');

      // Plays the end a second time and then closes the window, two occasions for another post.
      // The count comes after both, so a repeated completion would show as a second entry.
      await toTheEnd(window);
      await hasEnded(window);
      await closeWindow(page, window);
      expect(await domain.journal(status)).toHaveLength(1);
    });
  }

  test('one that was completed before tells nothing', async ({ page, domain }) => {
    // Field 16 carries the earlier completion into the launch. The count of zero is taken after
    // the media has ended, because before that it would hold for a player that does report.
    const window = await open(page, domain, { type: 'Video Course', fields: { 16: 'Completed' } });
    await toTheEnd(window);
    await hasEnded(window);
    expect(await domain.journal(status)).toHaveLength(0);
  });

  test('its end reaches a server that fails at first', async ({ page, domain, expectProblem }) => {
    expectProblem(/503/);
    // With times: 1 the first post gets the 503 and the next one the usual answer. The journal
    // records both, so the expected statuses are 503 and then 200.
    await domain.answer(status, { status: 503, times: 1 });
    const window = await open(page, domain, { type: 'Video Course' });
    await toTheEnd(window);
    // The failed post must be in the journal before the window closes. What follows then shows
    // that the completion gets through although its player is going away.
    await expect.poll(() => domain.journal(status)).toHaveLength(1);
    await closeWindow(page, window);
    await expect
      .poll(async () => (await domain.journal(status)).map((post) => post.status))
      .toEqual([503, 200]);
  });

  test('a picture is shown, and what can not be played is said so', async ({ page, domain }) => {
    // Picture and plan are launched with the same type, so the file itself decides whether there
    // is something to show. For the plan the container must stay empty beside the message.
    const type = 'Single File Course';
    let window = await open(page, domain, { type, url: '/Courses/media/first-aid.png' });
    await expect(window.locator('#mediaContainer img')).toBeVisible();
    await closeWindow(page, window);
    window = await open(page, domain, { type, url: '/Courses/media/fire-plan.pdf' });
    await expect(window.getByText('There is nothing to play here')).toBeVisible();
    await expect(window.locator('#mediaContainer')).toBeEmpty();
  });

  test('one that does not load says so', async ({ page, domain, expectProblem }) => {
    expectProblem(/404/);
    for (const type of ['Video Course', 'GLINTOR']) {
      const window = await open(page, domain, { type, url: '/Courses/media/none.mp4' });
      await expect(window.getByRole('alert')).toContainText('could not be loaded');
      await closeWindow(page, window);
    }
  });

  test('loads again when its scripts did not come', async ({
    page,
    context,
    domain,
    expectProblem,
  }) => {
    expectProblem(/ERR_FAILED/);
    const scripts = /LaunchMedia-\w+\.js/;
    // The route is set on the context because the player is another page than the fixture's, and
    // before the window opens, since the scripts are requested while it loads. The pattern leaves
    // room for the part of the file name that a build changes.
    await context.route(scripts, (route) => route.abort());
    const window = await open(page, domain, { type: 'Video Course' });
    const again = window.getByRole('link', { name: 'Try again' });
    await expect(again).toBeHidden();
    // Nobody has to wait for it here.
    await again.evaluate((link) => link.getAnimations().forEach((offer) => offer.finish()));
    await expect(again).toBeVisible();
    // The scripts must be let through before the click, or the second load would fail like the
    // first.
    await context.unroute(scripts);
    await again.click();
    await expect(window.locator('video')).toBeVisible();
  });

  test('launch data that names no content closes the window', async ({ page, domain }) => {
    // The wait for the popup starts together with the call that opens it, so the event can't be
    // missed. void keeps the browser's window object from becoming the result of evaluate.
    const [window] = await Promise.all([
      page.waitForEvent('popup'),
      page.evaluate(
        (url) => void globalThis.open(url),
        `${domain.url}/assets/SCORM/LaunchMedia?t=1&data=x`,
      ),
    ]);
    // The window may have closed by now, and waiting for an event that has passed would run into
    // the timeout. Hence the question first.
    if (!window.isClosed()) await window.waitForEvent('close');
  });

  test('signing out in the app ends it', async ({ page, domain }) => {
    const window = await open(page, domain, { type: 'Video Course' });
    // The video must have been there; otherwise the count of zero at the end would also hold for a
    // window that had not shown it yet.
    await expect(window.locator('video')).toBeVisible();
    // A browser sends the storage event to the other windows of the origin, not to the one that
    // wrote. Writing from the app's page is therefore what lets the player hear of it.
    await page.evaluate(() => localStorage.setItem('30', 'somebody else'));
    await expect(window.getByRole('alert')).toContainText('We noticed that you are logged out');
    await expect(window.locator('video')).toHaveCount(0);
  });
});

test.describe('a video that a learner opens from its course page', () => {
  test.use({ organisation: { demo: true } });

  // The type is taken from the second parameter of answer, so the table follows that signature.
  // Neither entry limits how often it applies: the fault lasts until answerAsUsual.
  const faults: [string, Parameters<Domain['answer']>[1]][] = [
    ['can take that only later', { status: 503 }],
    ['is hidden by a proxy at first', { body: '<h1>Busy</h1>', type: 'text/html' }],
  ];
  for (const [how, answer] of faults) {
    test(`is completed also when the server ${how}`, async ({
      page,
      domain,
      signIn,
      expectProblem,
    }) => {
      // One pattern serves both faults: the refused request shows up as 503, the HTML reply as an
      // HttpErrorResponse.
      expectProblem(/503|HttpErrorResponse/);
      await domain.change({ data: { runs: [] } });
      await signIn('maya', '/b2b/elearn');
      for (const name of ['Working safely', 'Fire and evacuation', 'Using an extinguisher']) {
        await page.getByRole('link', { name, exact: true }).click();
      }
      // Waiting begins before the click and is awaited after it, because the popup can open while
      // the click is still being carried out.
      const opened = page.waitForEvent('popup');
      await page.getByRole('button', { name: 'Start' }).click();
      const window = await opened;
      // Set once the player is open and before its end, so the fault meets the completion and not
      // the steps that lead to the course.
      await domain.answer(status, answer);
      await toTheEnd(window);
      await expect.poll(() => domain.journal(status)).toHaveLength(1);
      // By default close skips the page's beforeunload handlers. With this option they run, as
      // when a learner closes the window.
      await window.close({ runBeforeUnload: true });
      const notice = page.getByRole('alert').filter({ hasText: "hasn't arrived yet" });
      await expect(notice).toBeVisible();
      // From here on the course page has to finish the job: its notice goes and "Open again"
      // appears without a further step by the learner.
      await domain.answerAsUsual();
      await expect(page.getByRole('button', { name: 'Open again' })).toBeVisible();
      await expect(notice).toBeHidden();
    });
  }

  test('is in progress at the start and completed at the end, once', async ({
    page,
    domain,
    signIn,
  }) => {
    await domain.change({ data: { runs: [] } });
    await signIn('maya');
    for (const name of ['Working safely', 'Fire and evacuation', 'Using an extinguisher']) {
      await page.getByRole('link', { name, exact: true }).click();
    }
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Start' }).click();
    const window = await opened;
    // Start and end go to different routes: InProgress to v1/courses/Status, COMPLETED to
    // v2/Elearning/Status. Waiting for the first here makes sure that the start was told before
    // the film jumps to its end.
    await expect.poll(() => domain.journal('POST v1/courses/Status')).toHaveLength(1);
    for (let time = 0; time < 2; time++) {
      await toTheEnd(window);
      await hasEnded(window);
    }
    await window.close({ runBeforeUnload: true });
    await expect(page.getByRole('button', { name: 'Open again' })).toBeVisible();
    const [begun] = await domain.journal('POST v1/courses/Status');
    expect(begun?.body).toMatchObject({ Course_Status: 'InProgress' });
    const done = await domain.journal(status);
    // The list must match as a whole, so two runs to the end with a single expected entry prove
    // that the second sent nothing.
    expect(done.map(({ body }) => body)).toEqual([
      expect.objectContaining({ Status: 'COMPLETED', AccessedTime: expect.stringMatching(/^00:/) }),
    ]);
  });
});

test.describe('on a phone', () => {
  // tap() needs a context with touch, which hasTouch gives.
  test.use({ hasTouch: true, isMobile: true, viewport: { width: 390, height: 844 } });

  test('a film that a finger stops and starts has nothing over it while it plays', async ({
    page,
    domain,
  }) => {
    const window = await open(page, domain, { type: 'GLINTOR' });
    const button = window.locator('#playpause');
    await expect(button).toHaveAccessibleName('Pause');
    // The button is named after what the next tap does. The film starts by itself, so the name is
    // "Pause"; the first tap stops it, giving "Play" at opacity 1, and the second starts it again,
    // giving "Pause" at opacity 0.
    for (const [name, opacity] of [
      ['Play', '1'],
      ['Pause', '0'],
    ] as const) {
      await window.locator('.playpauseHolder').tap({ position: { x: 20, y: 20 } });
      await expect(button).toHaveAccessibleName(name);
      await expect(button).toHaveCSS('opacity', opacity);
    }
  });
});

test.describe('a Vimeo video', () => {
  const url = 'https://player.vimeo.com/video/7?h=abc';
  // Field 13 is the position to go on from, here 25 seconds. The url already has a query, so the
  // player's own parameter must be joined with "&".
  const launch = { type: 'Video Course', url, fields: { 13: '00:00:25' } };

  test('goes on where the learner was, and gives its controls after the end', async ({
    page,
    domain,
    context,
  }) => {
    // Must come before the window opens, as the frame is requested while the player loads.
    await vimeo(context);
    const window = await open(page, domain, launch);
    await expect(window.getByRole('button', { name: 'Pause' })).toBeAttached();
    const frame = await frameOf(window);
    expect(frame.url()).toBe(`${url}&controls=0`);
    // tick and seconds are globals inside the frame, hence the strings. tick(0) lets no time pass,
    // so the 25 comes from the launch; tick(5) then makes 30, which is stored as 00:00:30.
    await frame.evaluate('tick(0)');
    await expect.poll(() => frame.evaluate('seconds')).toBe(25);
    await frame.evaluate('tick(5)');
    await expect.poll(() => stored(page, 'TotalAccessTime')).toBe('00:00:30');

    await window.locator('.playpauseHolder').click({ position: { x: 20, y: 20 } });
    await expect(window.getByRole('button', { name: 'Play' })).toBeVisible();
    await frame.evaluate('tick(30)');
    await expect.poll(() => domain.journal(status)).toHaveLength(1);
    // The end swaps the frame's address for one with Vimeo's controls. The holder that took the
    // clicks until then must go too, or it would lie over them.
    await expect(window.locator('iframe')).toHaveAttribute('src', `${url}&controls=1`);
    await expect(window.locator('.playpauseHolder')).toHaveCount(0);
  });

  test('that is done has its controls from the start', async ({ page, domain, context }) => {
    await vimeo(context);
    // These fields replace those of the shared launch as a whole, so the 25 seconds do not come
    // along.
    const fields = { 13: '', 16: 'Completed' };
    const window = await open(page, domain, { ...launch, fields });
    expect((await frameOf(window)).url()).toBe(`${url}&controls=1`);
    await expect(window.locator('.playpauseHolder')).toHaveCount(0);
  });
});

test.describe('H5P content', () => {
  const launch = { url: '/Courses/office-quiz' };

  test('tells its score when it is completed', async ({ page, domain }) => {
    const window = await open(page, domain, launch, 'LaunchH5P');
    const content = window.frameLocator('.h5p-iframe');
    // One of the five answers is wrong on purpose: 4 of 5 right makes the raw score 80, which the
    // post must carry together with "passed".
    for (const answer of ['True', 'Not true', 'True', 'True', 'Not true']) {
      await content.getByRole('button', { name: answer, exact: true }).click();
    }
    await expect(content.getByRole('heading')).toHaveText('4 of 5 right');
    // Whoever answers questions is not idle, although they do so in a frame within the page.
    expect(await stored(page, 'lastActivity')).not.toBeNull();
    const keyValues = 'POST v2/Elearning/ScormKeyValues';
    await expect.poll(() => domain.journal(keyValues)).toHaveLength(1);
    expect((await domain.journal(keyValues))[0]?.body).toMatchObject({
      communicationid: expect.any(Number),
      assessmentAttempts: 1,
      obj: { 'cmi.core.score.raw': 80, 'cmi.core.lesson_status': 'passed' },
    });
  });

  test('keeps its score until the server can begin the visit', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    await domain.answer('POST v2/Elearning/ScormInitialize', { status: 503 });
    // The clock is installed for the whole browser context, so the window opened next runs on it
    // too. It has to be there before that page sets its first timer.
    await page.clock.install();
    const window = await open(page, domain, launch, 'LaunchH5P');
    /** The page waits for the visit, and rests between two tries to begin it. */
    const later = () => window.clock.fastForward(10_000);
    // Each poll moves the clock on by ten seconds and then looks, so the page goes through its
    // waits and retries without the test sitting through them.
    await expect.poll(() => later().then(() => window.getByText('Please Wait').count())).toBe(0);
    const content = window.frameLocator('.h5p-iframe');
    for (const answer of ['True', 'Not true', 'True', 'True', 'Not true']) {
      await content.getByRole('button', { name: answer, exact: true }).click();
    }
    await expect(content.getByRole('heading')).toHaveText('4 of 5 right');
    // The score has not been sent, so closing must raise a question. The listener has to be ready
    // beforehand, because Playwright dismisses dialogs that nobody listens for.
    const [warning] = await Promise.all([
      window.waitForEvent('dialog'),
      window.close({ runBeforeUnload: true }),
    ]);
    expect(warning.type()).toBe('beforeunload');
    // Dismissing this kind of dialog means staying on the page, and with it stays the score that
    // is sent below.
    await warning.dismiss();

    await domain.answerAsUsual();
    const keyValues = 'POST v2/Elearning/ScormKeyValues';
    await expect.poll(() => later().then(() => domain.journal(keyValues))).toHaveLength(1);
    expect((await domain.journal(keyValues))[0]?.body).toMatchObject({
      communicationid: expect.any(Number),
      obj: { 'cmi.core.score.raw': 80 },
    });
  });

  test('opens by an address that is older than the password, for a learner who is signed in', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/401|signature/);
    // The same address is used twice, refused before signIn and accepted after it, so the sign-in
    // is all that differs.
    const older = { ...launch, fields: { 7: 'older' } };
    const refused = await open(page, domain, older, 'LaunchH5P');
    await expect(refused.getByRole('alert')).toContainText('We noticed that you are logged out');
    await refused.close();
    await signIn();
    const window = await open(page, domain, older, 'LaunchH5P');
    await expect(window.frameLocator('.h5p-iframe').getByRole('button').first()).toBeVisible();
    await expect(window.locator('.loader_global')).toHaveCount(0);
    await expect(window.getByRole('alert')).toHaveCount(0);
  });

  test('leads out of a site inside which the browser keeps its storage', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/Access is denied/);
    // The script runs in every frame of this page ahead of the frame's own code. Only embedded
    // frames lose localStorage; the popup is a top window and keeps it, which is why the content
    // can open there.
    await page.addInitScript(() => {
      const denied = () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError');
      };
      if (window !== top) Object.defineProperty(window, 'localStorage', { get: denied });
    });
    const address = await launchAddress(domain, 'LaunchH5P', { course: 102, ...launch });
    await page.goto('/shareResponse.aspx');
    // setContent replaces the document but not its address, so the surrounding page stays on the
    // site and storage has to be denied by the script above.
    await page.setContent(`<iframe src="${address}" width="800" height="600"></iframe>`);
    const opened = page.waitForEvent('popup');
    await page.frameLocator('iframe').getByRole('link', { name: 'Open in a new window' }).click();
    const content = (await opened).frameLocator('.h5p-iframe');
    await expect(content.getByRole('button').first()).toBeVisible();
  });

  test('goes when its learner signs out', async ({ page, domain }) => {
    const window = await open(page, domain, launch, 'LaunchH5P');
    await expect(window.frameLocator('.h5p-iframe').getByRole('button').first()).toBeVisible();
    // Unlike the media window, which stays and shows a message, this one closes. The wait is set
    // up before the write, as the close may follow at once.
    const closed = window.waitForEvent('close');
    await page.evaluate(() => localStorage.setItem('30', 'somebody else'));
    await closed;
  });

  test('says so when its address, as a tab that stays open has it, tells nothing', async ({
    page,
  }) => {
    // Opened in the tab itself, not as a popup: browsers don't let a script close a tab that the
    // user navigated, so a message must stand where a popup would close.
    await page.goto('/assets/SCORM/LaunchH5P?t=1&data=x');
    await expect(page.getByRole('alert')).toContainText('We noticed that you are logged out');
  });

  test('that is missing says so', async ({ page, domain, expectProblem }) => {
    expectProblem(/404/);
    const window = await open(page, domain, { url: '/Courses/none' }, 'LaunchH5P');
    await expect(window.getByRole('alert')).toContainText('could not be loaded');
  });

  test('brings scripts, so it is opened from this site alone', async ({ page, domain }) => {
    // The third address begins with this site's origin, but its path starts with two slashes.
    // Taken alone, that path names another host, so comparing the beginning is not enough.
    const urls = [
      'javascript:alert(1)',
      'https://elsewhere.example/office-quiz',
      `${domain.url}//elsewhere.example/office-quiz`,
    ];
    const messages: string[] = [];
    // Listening on the context catches the dialogs of the popups. With a listener in place each
    // dialog must be answered, or its page would hang.
    page.context().on('dialog', (dialog) => {
      messages.push(dialog.message());
      void dialog.accept();
    });
    for (const url of urls) {
      const window = await openWindow(
        page,
        await launchAddress(domain, 'LaunchH5P', { course: 1, url }),
      );
      if (!window.isClosed()) await window.waitForEvent('close');
    }
    // Had the first address been run as a script, its alert would add a message "1" and break this
    // equality.
    expect(messages).toEqual(urls.map((url) => `Error loading h5pFile - ${url}`));
    expect(await domain.journal()).toHaveLength(0);
  });
});

test.describe('notes beside the content', () => {
  // Fields 24 and 25 return in the heading of a note, as in "C-7 | Path 3 | Slide no.: 2".
  const about = { 24: 'C-7', 25: 'Path 3', 26: 'LP' };
  const game = { url: '/Courses/difficult-calls', type: 'Plomtic Course' };

  async function openPanel(window: Page) {
    await window.getByRole('button', { name: 'Notes', exact: true }).click();
    const panel = window.getByRole('complementary', { name: 'Notes' });
    // The panel moves the focus when it opens. Waiting for that keeps it from taking the focus out
    // of a field that a test fills next.
    await expect(panel.getByRole('button', { name: 'Close' })).toBeFocused();
    return panel;
  }

  test('stay away unless the launch asks for them', async ({ page, domain }) => {
    // Field 23 is a list such as "NOTES,SUGGESTION". None of these three values names a panel, and
    // the last shows that some other word is not enough.
    for (const wanted of ['false', '', 'PAGES']) {
      const launch = { type: 'Video Course', fields: { 23: wanted, ...about } };
      const window = await open(page, domain, launch);
      await expect(window.locator('video')).toBeVisible();
      // A panel is there, hidden, before the page's own wait ends.
      await expect(window.getByText('Please Wait')).toHaveCount(0);
      await expect(window.locator('#togglecomments_btn')).toHaveCount(0);
      await closeWindow(page, window);
    }
    expect((await domain.journal()).filter(({ path }) => /Note|Suggestion/.test(path))).toEqual([]);
  });

  test('keep the page of an engine course, and show markup as text', async ({ page, domain }) => {
    const fields = { 23: 'NOTES', ...about };
    const window = await open(page, domain, { ...game, fields }, 'Launch');
    const content = window.frameLocator('#courseHolder');
    await content.getByRole('button', { name: 'Start' }).click();
    const panel = await openPanel(window);
    const field = panel.getByPlaceholder('Enter Notes Here');
    await expect(panel.getByText('No record found')).toBeVisible();
    await expect(panel.locator('#debug_menu')).toHaveValue('2');

    // If the markup became an element, its source would be missing from the note's text, and the
    // check for the literal string would fail.
    await field.fill('<img src=x onerror=alert(1)> & more');
    await field.press('Enter');
    const note = panel.getByRole('article');
    await expect(note).toContainText('C-7 | Path 3 | Slide no.: 2');
    await expect(note).toContainText('<img src=x onerror=alert(1)> & more');
    await expect(field).toHaveValue('');

    // Choosing page 1 moves the course itself, so its Start button is back. The note is then
    // edited there and must still say slide 2, the page on which it was written.
    await panel.locator('#debug_menu').selectOption('1');
    await expect(content.getByRole('button', { name: 'Start' })).toBeVisible();
    await note.getByRole('button', { name: 'Edit' }).click();
    await field.fill('Better');
    await panel.getByRole('button', { name: 'Add' }).click();
    await expect(note).toContainText(/Slide no\.: 2.*Better/s);

    await note.getByRole('button', { name: 'Bookmark' }).press('Enter');
    // The button that had the focus gives way to another; the focus must follow, or a keyboard
    // user would lose the place.
    await expect(note.getByRole('button', { name: 'Remove Bookmark' })).toBeFocused();
    // This choice filters as well as sorts: without its bookmark the note leaves the list but
    // still exists, and the next choice brings it back to be deleted.
    await panel.getByRole('combobox', { name: 'Sort' }).selectOption('Bookmarked');
    await note.getByRole('button', { name: 'Remove Bookmark' }).click();
    await expect(panel.getByText('No record found')).toBeVisible();
    await panel.getByRole('combobox', { name: 'Sort' }).selectOption('Sort by oldest first');
    await note.getByRole('button', { name: 'Delete' }).click();
    await expect(panel.getByText('No record found')).toBeVisible();
  });

  test('keep the second of a recording; suggestions have their own list', async ({
    page,
    domain,
  }) => {
    const window = await open(page, domain, {
      type: 'Audio Course',
      url: '/Courses/media/breathing-break.mp3',
      fields: { 23: 'NOTES,SUGGESTION', ...about },
    });
    // Paused first, so the position stands still at 25 while the note is typed and comes out as
    // 0:25.
    await window.locator('audio').evaluate((audio: HTMLAudioElement) => {
      audio.pause();
      audio.currentTime = 25;
    });
    const panel = await openPanel(window);
    await expect(panel.getByRole('button', { name: 'My Notes' })).toHaveClass(/activatedClass/);
    await panel.getByPlaceholder('Enter Notes Here').fill('Breathe');
    await panel.getByPlaceholder('Enter Notes Here').press('Enter');
    await expect(panel.getByRole('article')).toContainText('C-7 | Path 3 | : 0:25');

    await panel.getByRole('button', { name: 'My Suggestions' }).click();
    await panel.getByPlaceholder('Enter Suggestion Here').fill('Slower, please');
    await panel.getByPlaceholder('Enter Suggestion Here').press('Enter');
    await expect(panel.getByRole('article')).toContainText(/Sam Rivers.*\| 0:25Slower, please/s);
    await panel.getByRole('button', { name: 'Close' }).click();
    await expect(panel).toBeHidden();
  });

  test('lie in one folder, however soon somebody looks', async ({ page, domain, context }) => {
    // The executor of a Promise runs at once, so look is the resolver by the next line; the empty
    // function gives it a value until then.
    let look = (): void => undefined;
    const hasLooked = new Promise<void>((resolve) => (look = resolve));
    // Holds back the list of folders until look() is called. Opening the panel and choosing "My
    // Notes" both happen while it is unknown whether a folder exists, the moment in which two
    // could be made.
    await context.route('**/Note/GetFolders', (route) => hasLooked.then(() => route.continue()));
    const window = await open(page, domain, { fields: { 23: 'NOTES,SUGGESTION', ...about } });
    const panel = await openPanel(window);
    await panel.getByRole('button', { name: 'My Notes' }).click();
    look();
    await panel.getByPlaceholder('Enter Notes Here').fill('Ask for the plan of my floor');
    await panel.getByRole('button', { name: 'Add' }).click();
    await expect(panel.getByRole('article')).toContainText(/(Just now|ago).*Ask for the plan/s);
    // toMatchObject compares the length of arrays too, so a second folder would fail here.
    expect(await domain.data('noteFolders')).toMatchObject([{ ReferenceModule: 'LEARNINGPATH' }]);
  });

  test('are not lost when the server refuses them', async ({ page, domain }) => {
    const Message = 'Your folder is full.';
    // The refusal lies in the body's Status of 0, not in an HTTP error. It applies once, so the
    // same text goes through when Enter is pressed again.
    await domain.answer('POST v1/Note/SaveNote', { body: { Status: 0, Message }, times: 1 });
    const window = await open(page, domain, { fields: { 23: 'NOTES', ...about } });
    const panel = await openPanel(window);
    const field = panel.getByPlaceholder('Enter Notes Here');
    await field.fill('Precious');
    await field.press('Enter');
    await expect(panel.getByRole('alert')).toHaveText(Message);
    await expect(field).toHaveValue('Precious');
    await field.press('Enter');
    await expect(panel.getByRole('article')).toContainText('Precious');
    await expect(panel.getByRole('alert')).toBeHidden();
  });
});
