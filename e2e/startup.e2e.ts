/*
 * Covers how the app starts, keeps a session and ends it, including slow or lost answers, releases
 * while a page is open, several tabs and time-outs. Tests usually prepare the domain's answers,
 * routes or the clock first and then open the page, because the app asks its questions as soon as
 * it loads. Tabs of one browser context share localStorage, and several tests rely on that or
 * write to it directly. Groups that need another organisation or a phone set this with test.use,
 * so it holds for that group alone.
 */
import type { Page, Route } from '@playwright/test';
import { violations } from './accessibility';
import { expect, learner, loadAgain, test } from './fixture';
import { countReceived } from './received';

const signInButton = (page: Page) => page.getByRole('button', { name: 'Sign in' });
const loader = (page: Page) => page.locator('#mainloader');

/**
 * Used as it is for an update that can wait; the test of a mandatory one copies it and changes
 * that single flag.
 */
const version = {
  isOldVersion: true,
  promptToUser: true,
  mandatoryUpdate: false,
  releaseNote: 'Certificates open at once.',
  DomainChangeDate: '',
};

test('a signed-out visitor signs in and comes back to the page that was asked for', async ({
  page,
  domain,
}) => {
  await page.goto('/b2b/elearn');
  await page.getByLabel('User name or email').fill(domain.user().UserCode);
  await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
  await signInButton(page).click();
  // The end of the pattern is fixed, so a leftover query in the address would fail.
  await expect(page).toHaveURL(/\/b2b\/elearn$/);
});

test('while the organisation takes its time, the loader stays; then one sign-in page comes', async ({
  page,
}) => {
  // The promise is fulfilled with the route itself. Until the test calls continue on it, the
  // request hangs, and the page stays in its wait for as long as the test likes.
  const asked = new Promise<Route>((hold) => {
    void page.route(/SwitchOptions_v2/, hold, { times: 1 });
  });
  // The clock has to be in place before the page loads, or the timers of the page would run on
  // real time.
  await page.clock.install();
  // With 'commit' the call returns once the navigation has begun to deliver, so the test can watch
  // the page while it is still starting.
  await page.goto('/', { waitUntil: 'commit' });
  const question = await asked;
  // Plays six seconds of timers at once. Neither the loader may go nor the sign-in button come in
  // that time.
  await page.clock.runFor(6000);
  await expect(loader(page)).toBeVisible();
  await expect(signInButton(page)).toHaveCount(0);
  await question.continue();
  await expect(signInButton(page)).toBeVisible();
  await expect(loader(page)).toBeHidden();
  await expect(signInButton(page)).toHaveCount(1);
});

test('a server that never answers leaves a way out of the wait', async ({ page, domain }) => {
  // A handler that neither answers nor continues leaves the request open. It does so once, so the
  // next load gets its main script.
  await page.route('**/main*.js', () => undefined, { times: 1 });
  // The first page asks, too, before its scripts are there.
  await domain.answer('GET v1/DomainSettings/SwitchOptions_v2', { lost: 'answer', times: 2 });
  await page.goto('/', { waitUntil: 'commit' });
  // The wait for the request starts together with the reload, so a quick request isn't missed. One
  // held script and two lost answers make a second reload necessary before the form can be filled
  // in.
  await Promise.all([page.waitForRequest(/SwitchOptions_v2/), loadAgain(page, loader(page))]);
  await loadAgain(page, loader(page));
  // Set up only now, so that the start is over and the sign-in is the one call whose answer gets
  // lost.
  await domain.answer('POST v1/User/Signin_v2', { lost: 'answer', times: 1 });
  await page.getByLabel('User name or email').fill(domain.user().UserCode);
  await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
  await signInButton(page).click();
  await expect(page.getByRole('button', { name: 'Signing you in' })).toBeVisible();
  await loadAgain(page);
  await expect(signInButton(page)).toBeVisible();
});

test('inside a site where the browser keeps its storage, a link leads out of it', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/keeps its storage/);
  await page.addInitScript(() => {
    const denied = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    // Only a framed window is denied its storage. The outer page and the new window opened by the
    // link keep theirs, so signing in is possible there.
    if (window !== top) Object.defineProperty(window, 'localStorage', { get: denied });
  });
  // Some page of a site that the build lets show the client.
  await page.goto(domain.url.replace(/\/\/[^:]*/, '//intranet.example') + '/shareResponse.aspx');
  // The content changes but the address stays, so the frame sits in a page of another host.
  await page.setContent(`<iframe src="${domain.url}" width="800" height="600"></iframe>`);
  const frame = page.frameLocator('iframe');
  await expect(frame.getByRole('alert')).toContainText("doesn't let you sign in inside");
  await expect(frame.locator('#mainloader')).toBeHidden();
  // The wait for the new window has to begin before the click, or the event could pass unheard.
  const [own] = await Promise.all([
    page.waitForEvent('popup'),
    frame.getByRole('link', { name: 'Open in a new window' }).click(),
  ]);
  await expect(signInButton(own)).toBeVisible();
});

test('the sign-in page stands after at most 188 kB of scripts and styles, compressed', async ({
  page,
}) => {
  // Counting starts before the first request; begun after goto, it would miss what the page had
  // already received.
  const received = countReceived(page);
  await page.goto('/');
  await expect(signInButton(page)).toBeVisible();
  // The service worker's client is among them.
  expect(await received.bytes()).toBeLessThan(188_000);
});

test('a first visit asks once for scripts, texts and switches, all before the app has begun', async ({
  page,
  domain,
}) => {
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url().replace(domain.url, '')));
  await page.route('**/main*.js', async (route) => {
    // Holds the main script back until the switches have been asked for. If that question came
    // from the main script itself, the poll would run out and the test would fail.
    await expect.poll(() => asked.some((path) => path.includes('SwitchOptions_v2'))).toBe(true);
    await route.continue();
  });
  await page.goto('/login');
  await expect(signInButton(page)).toBeVisible();
  // Keeps scripts that lie directly at the root, the English texts and the switches. A script in a
  // folder, such as /assets/x.js, doesn't match.
  const needed = asked.filter((path) => /^\/[\w-]+\.js$|en\.json|SwitchOptions/.test(path));
  expect(needed.length).toBeGreaterThan(5);
  // A set drops repeats, so one address asked for twice makes the left list longer than the right
  // one.
  expect(needed.toSorted()).toEqual([...new Set(needed)].toSorted());
  // The lengths of the arrays must agree as well, so this also says that the server was asked
  // exactly once.
  expect(await domain.journal('GET v1/DomainSettings/SwitchOptions_v2')).toMatchObject([
    { verdict: 'ok' },
  ]);
});

test.describe('the version check', () => {
  test('leaves a learner alone while nothing has changed', async ({ page, signIn }) => {
    await signIn();
    const address = page.url();
    await page.reload();
    await expect(page.locator('app-header-nav')).toBeVisible();
    expect(page.url()).toBe(address);
  });

  test('signs out and loads the organisation again when its settings have changed', async ({
    page,
    domain,
    signIn,
    expectProblem,
  }) => {
    // What the page still asks for while it is signed out goes as nobody's.
    expectProblem(/401|signed as nobody/);
    await signIn();
    // A marker that nothing but this test knows. That it is gone at the end shows that signing out
    // clears more than the session's own entries.
    await page.evaluate(() => localStorage.setItem('left', 'behind'));
    await domain.change({ switches: { txtProjectTitle: 'Bright Harbour' } });
    // The settings change first and are announced second, so whoever hears of the change finds the
    // new title.
    await domain.announceChange();
    await page.reload();
    await expect(signInButton(page)).toBeVisible();
    await expect(page).toHaveTitle(/Bright Harbour/);
    expect(await page.evaluate(() => localStorage.getItem('left'))).toBeNull();
  });

  test('lets people in again when the organisation signs with another key than they know', async ({
    page,
    signIn,
    expectProblem,
  }) => {
    expectProblem(/401|signature is wrong|signed as nobody/);
    await signIn();
    // Any other text stands for the old key.
    await page.evaluate(() => localStorage.setItem('7', localStorage.getItem('6')!));
    await page.reload();
    await expect(signInButton(page)).toBeVisible();
    await signIn();
    await expect(page).toHaveURL(/b2b/);
  });

  test('tells of an update that can wait, over a page that still works', async ({
    page,
    domain,
  }) => {
    await domain.answer('GET v1/Appmanagement/version/validate', { body: version });
    await page.goto('/');
    // Picked by the release note, because a page may have other status elements.
    const note = page.getByRole('status').filter({ hasText: version.releaseNote });
    await note.getByRole('button', { name: 'OK' }).click();
    await expect(note).toHaveCount(0);
    await expect(signInButton(page)).toBeVisible();
  });

  test('shows nothing but the note when the update must be', async ({ page, domain }) => {
    const body = { ...version, mandatoryUpdate: true };
    await domain.answer('GET v1/Appmanagement/version/validate', { body });
    await page.goto('/');
    await expect(page.getByRole('alert')).toContainText(version.releaseNote);
    await expect(signInButton(page)).toBeHidden();
    // Has to come before the click: the page checks its version again, and would otherwise be told
    // once more that it must update.
    await domain.answerAsUsual();
    await page.getByRole('button', { name: 'Update now' }).click();
    await expect(signInButton(page)).toBeVisible();
  });
});

test('texts that do not come leave a message, not a white page', async ({
  page,
  expectProblem,
}) => {
  expectProblem(/i18n|503|Http/);
  let fails = true;
  // The flag is read anew at each request, so one route first refuses the texts and later lets
  // them through.
  await page.route('**/i18n/en.json', (route) =>
    fails ? route.fulfill({ status: 503 }) : route.continue(),
  );
  // The listener below is added after this load on purpose. Added earlier, it would take this
  // navigation for the second one and let the texts come at once.
  await page.goto('/');
  // They come again with the page's next load, and not by themselves meanwhile.
  page.on('request', (request) => (fails &&= !request.isNavigationRequest()));
  await expect(page.getByRole('alert')).toContainText("Your learning site isn't answering");
  await page.getByRole('button', { name: 'Load again' }).click();
  await expect(signInButton(page)).toBeVisible();
});

test.describe('a page that was open during a release', () => {
  // Two modules, so that there is a second page to go to, whose scripts the first one needn't have
  // loaded.
  const modules = [
    { Name: 'ELEARN', title: 'Courses', path: '/elearn', iconClass: 'elearn', type: 'User' },
    { Name: 'FORUM', title: 'Forum', path: '/forum', iconClass: 'forum', type: 'User' },
  ];
  test.use({ organisation: { data: { modules } } });

  /** The server has other scripts by now; a page that is opened anew knows them. */
  async function release(page: Page) {
    // Turns false with the first navigation request and can't become true again. Until then each
    // script gives 404; from then on the scripts are delivered.
    let isOld = true;
    page.on('request', (request) => (isOld &&= !request.isNavigationRequest()));
    await page.route('**/*.js', (route) =>
      isOld ? route.fulfill({ status: 404 }) : route.continue(),
    );
  }

  test('still leads on', async ({ page, signIn, expectProblem }) => {
    expectProblem(/404|dynamically imported module/);
    await signIn();
    await release(page);
    // The forum's scripts are refused to the old page, so getting there takes a fresh load of the
    // document.
    await page.getByRole('link', { name: 'Forum' }).click();
    await expect(page).toHaveURL(/forum/);
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  });

  test('still lets people in', async ({ page, domain, expectProblem }) => {
    // What would load by itself once the page is at rest is gone too.
    expectProblem(/404|dynamically imported module|NG0750/);
    await page.goto('/');
    await expect(signInButton(page)).toBeVisible();
    // The form is already there when the scripts vanish, so what the app needs after the sign-in
    // can no longer be fetched by this page.
    await release(page);
    await page.getByLabel('User name or email').fill(domain.user().UserCode);
    await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
    await signInButton(page).click();
    await expect(page.getByRole('heading', { level: 1, name: 'Courses' })).toBeVisible();
  });
});

test('a sign-in in one tab reaches the others, so that nobody works under two names', async ({
  page,
  context,
  signIn,
}) => {
  // Opened in the same context and before the sign-in, so this tab has to learn of it while it
  // stands on the login page.
  const otherTab = await context.newPage();
  await otherTab.goto('/login');
  await expect(signInButton(otherTab)).toBeVisible();
  await signIn();
  await expect(otherTab).toHaveURL(/b2b/);
  await expect(page).toHaveURL(/b2b/);
});

test.describe('two people at one computer', () => {
  // Copies the learner, password included, which is why the test can fill in the same password for
  // both.
  const bert = { ...learner, id: 2, UserCode: 'bert', FirstName: 'Bert', Email: 'b@test.example' };
  test.use({ organisation: { users: [learner, bert] } });

  test('who sign in side by side are not taken for each other', async ({
    page,
    context,
    domain,
  }) => {
    const pages = [page, await context.newPage()] as const;
    for (const [at, one] of pages.entries()) {
      await one.goto('/login');
      await one.getByLabel('User name or email').fill([learner, bert][at]!.UserCode);
      await one.getByLabel('Password', { exact: true }).fill(learner.password);
    }
    // Neither answer comes before both have asked.
    await domain.answer('POST v1/User/Signin_v2', { late: 1500, times: 2 });
    // Sends the event without the checks and the mouse movement of a real click, so both sign-ins
    // start close together.
    await Promise.all(pages.map((one) => signInButton(one).dispatchEvent('click')));

    // Whoever came last is signed in, and the other one is told.
    const told = pages.map((one) => one.getByRole('dialog').getByText('has signed in on this'));
    // isVisible answers at once and doesn't wait, so the whole block is repeated until one of the
    // two pages shows the message.
    await expect(async () => {
      const seen = await Promise.all(told.map((text) => text.isVisible()));
      expect(seen).toContain(true);
    }).toPass();
    for (const one of pages) {
      const ok = one.getByRole('dialog').getByRole('button', { name: 'OK' });
      // The message may stand on one page or on both; it is closed wherever it is, as it would be
      // in the way of the clicks below.
      if (await ok.isVisible()) await ok.click();
    }
    // The label of the account button carries the name of the person, so equal labels mean that
    // both pages show the same one.
    const shown = (one: Page) =>
      one.getByRole('button', { name: /^My account/ }).getAttribute('aria-label');
    await expect(async () => {
      const [first, second] = await Promise.all(pages.map(shown));
      expect(first).toBe(second);
      // The length marks where the journal stands now. With 40 entries before, slice(40) leaves
      // just the calls that follow.
      const before = (await domain.journal()).length;
      for (const one of pages) await one.getByRole('button', { name: /^Notifications/ }).click();
      // Either of the two may have come last, so the expected user is read from the page and not
      // fixed in advance.
      const user = first?.includes('Bert') ? bert.UserCode : learner.UserCode;
      await expect(async () => {
        const since = (await domain.journal()).slice(before);
        // The set must hold exactly this one user. Without any new call it would be empty and fail
        // too, so the clicks have to reach the server. Three seconds limit the inner repetition,
        // so the outer one can start over with a new mark.
        expect(new Set(since.map((call) => call.user))).toEqual(new Set([user]));
      }).toPass({ timeout: 3000 });
    }).toPass();
  });
});

test.describe('two minutes of time-out', () => {
  test.use({ organisation: { switches: { txtSessionTimeout: '2' } } });

  test('warn, count down and sign out; a mouse move gives two more minutes', async ({
    page,
    signIn,
  }) => {
    // Installed before the sign-in, so the session's timers are set on the clock that the test
    // moves.
    await page.clock.install();
    await signIn();
    await expect(page.locator('app-header-nav')).toBeVisible();
    const warning = page.getByRole('dialog', { name: 'Are you still there?' });

    // After 70 of 120 seconds about 50 are left, and the pattern accepts 40 to 59, which leaves
    // room for the time that the sign-in took.
    await page.clock.runFor(70_000);
    await expect(warning).toContainText(/in [45]\d s/);
    await expect(warning.getByRole('button', { name: 'Stay signed in' })).toBeFocused();
    // Examined now because the warning is open; it would be gone after the mouse moves.
    expect(await violations(page)).toEqual([]);
    await page.mouse.move(10, 10);
    await page.mouse.move(20, 20);
    await expect(warning).toBeHidden();

    // Counted from the mouse move. Had it not restarted the two minutes, 70 and 55 seconds would
    // make 125, and the learner would be signed out by now.
    await page.clock.runFor(55_000);
    await expect(warning).toBeHidden();
    // 55 and 15 make 70 seconds again, the point at which the warning was seen the first time.
    await page.clock.runFor(15_000);
    await expect(warning).toBeVisible();
    // 130 seconds without a sign of life are more than the two minutes, so the login page must
    // have come.
    await page.clock.runFor(60_000);
    await expect(page).toHaveURL(/login/);
  });
});

test.describe('a session ends with the browser', () => {
  test('but not with a hidden tab, whose timers sleep', async ({ page, signIn }) => {
    // Each interval that the page sets lasts a minute, whatever it asked for. Init scripts don't
    // reach into workers, so timers there keep their pace.
    await page.addInitScript(() => {
      const setLater = window.setInterval;
      window.setInterval = ((work: () => void) => setLater(work, 60_000)) as typeof setInterval;
    });
    await signIn();
    const first = await page.evaluate(() => localStorage.getItem('closeTime'));
    // The poll gives up long before a minute has passed, so the new time can't come from an
    // interval of the page.
    await expect.poll(() => page.evaluate(() => localStorage.getItem('closeTime'))).not.toBe(first);
  });

  test('nor when two pages open right after each other', async ({ page, signIn }) => {
    await signIn();
    const context = page.context();
    // No heartbeat falls between the two.
    await context.addInitScript(() => Object.assign(window, { Worker: class {} }));
    // The empty Worker class applies to documents loaded after it was added: this new page and the
    // first one once it is reloaded.
    const other = await context.newPage();
    await page.reload();
    await other.goto('/b2b/elearn');
    await expect(other.locator('app-header-nav')).toBeVisible();
  });

  test('when it was closed for eleven seconds', async ({ page, signIn }) => {
    await signIn();
    // A plain file of the same origin: it shares the app's localStorage but runs none of its
    // scripts, so nothing overwrites the time that is set next.
    await page.goto('/assets/i18n/en.json');
    // Stored as the text of a date, not as a number, and eleven seconds in the past.
    await page.evaluate(() =>
      localStorage.setItem('closeTime', String(new Date(Date.now() - 11_000))),
    );
    // Whatever somebody adds to the address.
    await page.goto('/b2b/elearn?x=file://');
    await expect(signInButton(page)).toBeVisible();
  });
});

test('the browser’s back button does not leave the page', async ({ page, signIn }) => {
  // This address shows a notice instead of a library here, and the notice has to survive the step
  // back.
  await signIn('sam', '/b2b/library');
  const heading = page.getByRole('heading', { name: "This page isn't available" });
  await expect(heading).toBeVisible();
  await page.evaluate(() => history.back());
  // The address is expected to stay the same, so there is no change to wait for. Without the pause
  // the checks could pass before the step back has had any effect.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/\/b2b\/library$/);
  await expect(heading).toBeVisible();
});

// Each pair becomes a test of its own, with the address in its name, so a failure names the
// address.
for (const [address, heading] of [
  ['/nowhere/at/all', "We can't find this page"],
  ['/addmodifycourse/12', "Administration isn't part of this app"],
  ['/coaching/splash', "Coaching isn't part of this app"],
]) {
  test(`${address} says what is the matter and leads back`, async ({ page }) => {
    await page.goto(address!);
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    await expect(loader(page)).toBeHidden();
    expect(await violations(page)).toEqual([]);
    await page.getByRole('link', { name: 'Go to the start page' }).click();
    await expect(signInButton(page)).toBeVisible();
  });
}

test.describe('an organisation where nobody has to sign in', () => {
  test.use({ organisation: { switches: { rbtLoginJourney: 'Without Login' } } });

  test('lets those in who ask for the sign-in page', async ({ page, domain }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/listcatalogue/);
    // A visitor is sent to the catalogue from here too, but the address is remembered: the sign-in
    // further down ends at support.
    await page.goto('/b2b/support');
    await expect(page).toHaveURL(/listcatalogue/);
    // This button stands on the catalogue and leads to the form. The one pressed after filling it
    // in has the same name and sends it.
    await signInButton(page).click();
    await page.getByLabel('User name or email').fill(domain.user().UserCode);
    await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
    await signInButton(page).click();
    await expect(page).toHaveURL(/\/b2b\/support$/);
    // Once somebody is signed in, the catalogue for visitors leads on to the courses.
    await page.goto('/listcatalogue');
    await expect(page).toHaveURL(/\/b2b\/elearn$/);
  });
});

test.describe('an organisation whose visitors start at a page for everybody', () => {
  test.use({ organisation: { switches: { txtLandingPageDefaultURL: 'b2caboutus' } } });

  test('lets those in who ask for the sign-in page', async ({ page, domain }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/b2caboutus/);
    // Asking for the login page directly must not end at the public start page again.
    await page.goto('/login?q=redirect');
    await page.getByLabel('User name or email').fill(domain.user().UserCode);
    await page.getByLabel('Password', { exact: true }).fill(domain.user().password);
    await signInButton(page).click();
    await expect(page).toHaveURL(/\/b2b\/elearn$/);
  });
});

test.describe('a phone that starts without a connection', () => {
  test.use({ phone: { system: 'android', connection: 'none' } });

  test('says so, and goes on by itself once there is one', async ({ page, device }) => {
    await page.goto('/');
    // Trying again while there is still no connection must leave the message in place.
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('alert')).toContainText("You're offline");
    // Nothing is pressed after this, so the sign-in button can only come because the app notices
    // the connection.
    await device.connect('wifi');
    await expect(signInButton(page)).toBeVisible();
    await expect(page.getByRole('alert')).toHaveCount(0);
  });
});

test.describe('an organisation that asks for feedback on the app', () => {
  // Shapes one possible answer. It carries the same Ref_FQ_ID as the question below, and map hands
  // it the texts one after the other.
  const option = (RatingText: string) => ({ Ref_FQ_ID: 1, RatingShape: 'Star', RatingText });
  // Being mandatory, the question makes the first attempt to send without an answer end in an
  // alert.
  const objective = { Ref_FQ_ID: 1, Ref_CQM_ID: 11, Question: 'Is it easy?', IsMandatory: true };
  test.use({
    organisation: {
      data: {
        platformFeedback: [
          {
            moduleType: 'Platform',
            FeedbackType: 'USER',
            feedback_FromID: 5,
            ManagerFeedBackID: 0,
            module_ID: 1,
          },
        ],
        feedbackForms: {
          5: {
            FeedbackForm: [{ ...objective, QuestionType: 'Objective' }],
            FeedbackRating: ['Hard', 'So-so', 'Easy'].map(option),
          },
        },
      },
    },
  });

  test('does not hide from a learner that the session ends', async ({ page, domain, signIn }) => {
    // Set here and not for the group, so the other test keeps its usual time-out. It must precede
    // the sign-in, when the page loads its switches.
    await domain.change({ switches: { txtSessionTimeout: '2' } });
    await page.clock.install();
    await signIn();
    // Two seconds bring up the request for feedback, which then stays open while the session runs
    // down.
    await page.clock.runFor(2000);
    await expect(page.getByRole('dialog', { name: 'How do you like the app?' })).toBeVisible();
    await page.clock.runFor(70_000);
    const question = page.getByRole('dialog', { name: 'Are you still there?' });
    await expect(question.getByRole('button', { name: 'Stay signed in' })).toBeFocused();
    // Asks which element lies at the middle of the dialog. For x = 20 and a width of 350 that is
    // 195 across. Were the feedback dialog above it, the element found would belong to that one,
    // and the answer would be false.
    const isOnTop = (dialog: Element) => {
      const { x, y, width, height } = dialog.getBoundingClientRect();
      return dialog.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    };
    await expect.poll(() => question.evaluate(isOnTop)).toBe(true);
    // Any sign of life is an answer.
    await page.mouse.move(100, 100);
    await expect(question).toBeHidden();
  });

  test('gets it from a learner', async ({ page, domain, signIn }) => {
    await signIn();
    const popup = page.getByRole('dialog', { name: 'How do you like the app?' });
    await popup.getByRole('button', { name: 'Send feedback' }).click();
    // Sending without a choice is refused, and the popup stays open for the next steps.
    await expect(popup.getByRole('alert')).toBeVisible();
    // Clicks the parent of the text, since the choice is more than its label.
    await popup.getByText('Easy', { exact: true }).locator('..').click();
    await popup.getByRole('button', { name: 'Send feedback' }).click();
    await expect(popup).toBeHidden();
    const answers = await domain.data<{ body: { ratingValue: string } }[]>('feedbackAnswers');
    // 11 is the question's Ref_CQM_ID, and 3 fits the place of 'Easy' among the three answers. A
    // single entry also shows that the refused attempt stored nothing.
    expect(answers.map(({ body }) => body.ratingValue)).toEqual(['11#3#|']);
  });
});
