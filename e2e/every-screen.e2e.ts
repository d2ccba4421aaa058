/*
 * Opens screen after screen and expects the accessibility checker to find nothing on them. The
 * lists of addresses and steps are cut into journeys, and each journey becomes a test, with a
 * sign-in first where its screens need one. `expectNoFinding` opens an address, lets `judge` check
 * the view, then has `take` press the next step and judges again. Findings are gathered and
 * compared at the end, so one run shows what is wrong in the whole journey. The steps of a screen
 * build on each other and must keep their order.
 */
import type { Locator, Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, test } from './fixture';
import { enciphered } from './launch';

/** A tab or a button of the dialog on top, or else of the page, and a text that shows once it was pressed. */
type Step = [press: string | RegExp, shows: string | RegExp];

/** An address with its ids in plain, and what opens on its page, one after the other. */
type Screen = [address: string, ...steps: Step[]];

/** Journeys of a few views each. */
function inJourneys(screens: Screen[]): { title: string; screens: Screen[] }[] {
  // Begins with an empty journey, so that there is a last one to add to.
  const journeys: Screen[][] = [[]];
  for (const screen of screens) {
    // Flattening one level counts an address and each of its steps as one view. For maya, `index`
    // makes 2 and `home` brings it to 5, so `elearn` begins a new journey. A screen is never
    // split: one with many steps makes its journey longer than four.
    if (journeys.at(-1)!.flat().length > 3) journeys.push([]);
    journeys.at(-1)!.push(screen);
  }
  return journeys.map((some) => ({ title: some.map(([at]) => at).join(', '), screens: some }));
}

/** What a checker has against a view at a desk and on a phone, in its own colours and in a contrast theme's. */
async function judge(page: Page, name: string) {
  const found: unknown[] = [];
  // The API answers late, and a view without its data would be judged half empty.
  await page.waitForLoadState('networkidle');
  // The order matters for what follows: the last round leaves the page at 1280 pixels in its own
  // colours, and the next step is pressed in that state.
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

async function take(page: Page, [name, text]: Step) {
  // Builds a locator for a place, which looks at the page only when used. Disabled controls are
  // passed over, and the first match is taken because a pattern such as /^To rate/ may fit
  // several.
  const named = (place: Page | Locator) =>
    place
      .getByRole('tab', { name, exact: true })
      .or(place.getByRole('button', { name, exact: true }))
      .and(page.locator(':enabled'))
      .first();
  // The last dialog in the document counts as the one on top. This is how "Hand in" can be pressed
  // twice: first on the page, then in the dialog that asks again.
  const inDialog = named(page.getByRole('dialog').last());
  // `isVisible` answers at once without waiting. It can be relied on here because `judge` has let
  // the network come to rest before.
  if (await inDialog.isVisible()) await inDialog.click();
  else {
    // Closes a dialog that doesn't have the button, since it may cover the page: after /^Cancel/
    // has opened its question, /^Enrol/ is found on the page again.
    await page.keyboard.press('Escape');
    await named(page).click();
  }
  // The same text may also stand in a hidden part of the page, which mustn't count.
  await expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();
}

async function expectNoFinding(page: Page, root: string, screens: Screen[]) {
  const found: unknown[] = [];
  for (const [address, ...steps] of screens) {
    // Replaces whole segments of digits or capitals that follow a slash: in
    // `classroomtraining/agenda/36/USER` both 36 and USER. `RequestNewTraining` has small letters
    // and stays, and so does `404`, which has no slash before it in the address.
    await page.goto(root + address.replace(/(?<=\/)(\d+|[A-Z]+)(?=\/|$)/g, enciphered));
    await expect(page.getByRole('main').getByRole('heading').first()).toBeVisible();
    found.push(...(await judge(page, address)));
    for (const step of steps) {
      await take(page, step);
      found.push(...(await judge(page, `${address}: ${step[0]}`)));
    }
  }
  expect(found).toEqual([]);
}

test.describe('a checker finds nothing on the screens of staff', () => {
  // Answers come within 100 milliseconds instead of the usual 600, as these tests wait for very
  // many views.
  test.use({ organisation: { demo: true, answerTime: 100 } });

  // The keys are the user codes to sign in with. A name is a pattern where the button's label goes
  // on after the given words. Handing in a test changes the server's data, but only for the one
  // test, which has an organisation of its own.
  const screensOf: Record<string, Screen[]> = {
    maya: [
      ['index', ['What the dots mean', 'Today']],
      ['home', [/^My account/, 'Sign out'], [/^Notifications/, 'is due in three weeks']],
      ['elearn', ['Filters', 'Beginner']],
      ['elearn/courses/11'],
      ['elearn/courses/11/details/101'],
      ['learningpath', [/^Rating/, 'What others say']],
      ['learningpath/withcoursedetails/9'],
      ['assess'],
      ['assess/assesslist/11'],
      [
        'assess/assesslist/11/assessdetails/203',
        ['Start', 'Begin'],
        ['Begin', 'Question 1 of 3'],
        ['Hand in', 'Hand in now?'],
        ['Hand in', 'Not passed this time'],
        ['Look at my answers', 'Right answer'],
      ],
      [
        'assess/assesslist/12/assessdetails/204',
        ['Start', 'Begin'],
        ['Begin', 'A burn'],
        ['Close', 'Keep answering'],
      ],
      [
        'assess/assesslist/21/assessdetails/205',
        ['Start', 'Begin'],
        ['Begin', 'Question 1'],
        ['Next', 'Write the first paragraph'],
      ],
      [
        'classroomtraining',
        [/^Cancel/, 'You lose your place'],
        [/^Enrol/, 'Your manager is asked to agree'],
        ['Month', 'Mon'],
        ['Week', 'Mon'],
        ['Day', 'Difficult conversations'],
      ],
      ['classroomtraining/RequestNewTraining'],
      ['classroomtraining/agenda/36/USER'],
      ['qrcodescanner'],
      ['report', [/^Share: /, 'LinkedIn'], ['View report', 'Chart']],
      ['report/share'],
      ['feedback/feedbacklist', [/^To rate/, 'Rate']],
      ['accomplishments', ['Badges', 'Always curious'], ['Certificates', 'Lifting without pain']],
      ['globalsearch'],
      [
        'user/profile',
        ['Change picture', 'Choose a picture'],
        ['Change email or mobile number', 'Fill in what is new'],
      ],
      [
        'support',
        ['Closed', 'No sound in the film'],
        ['Open', 'wrong name'],
        [/^Read and answer/, 'Back to your tickets'],
      ],
      ['contact'],
      ['download'],
      ['passwordmanagement/changepassword'],
      ['aboutus'],
      ['disclaimer'],
      ['termsandconditions'],
      ['securityprivacy'],
      ['library'],
    ],
    henrik: [
      [
        'classroomtraining',
        ["My team's", 'Leading your first team'],
        [/^Requests/, 'Requests from your team'],
        [/^Send people/, 'seats'],
      ],
      ['report', ['Team performance', 'Chart']],
    ],
    priya: [
      [
        'classroomtraining/agenda/36/TRAINER',
        [/^QR codes/, 'QR codes for attendance'],
        [/^Participants/, 'Farid Haddad'],
        [/^Mark attendance/, '3 of 3 marked'],
      ],
    ],
  };
  test('before they sign in', ({ page }) =>
    expectNoFinding(page, '/', [['login'], ['forgotpassword'], ['404'], ['approot']]));
  for (const [user, all] of Object.entries(screensOf)) {
    for (const { title, screens } of inJourneys(all)) {
      test(`${user}: ${title}`, async ({ page, signIn }) => {
        await signIn(user, '/b2b/report');
        await expectNoFinding(page, '/b2b/', screens);
      });
    }
  }

  // Each pair is a course's content and the element that has to show in its window.
  for (const [course, content] of [
    ['11/details/101', 'iframe'],
    ['11/details/102', 'video'],
    ['12/details/104', 'img'],
    ['12/details/105', 'iframe'],
    ['12/details/106', 'audio'],
  ] as const) {
    test(`maya: the window of ${course}`, async ({ page, signIn }) => {
      await signIn('maya', `/b2b/elearn/courses/${course.replace(/\d+/g, enciphered)}`);
      // Begins to wait before the click and is awaited after it, as the window could otherwise
      // open before anybody listens.
      const opened = page.waitForEvent('popup');
      // The label depends on how far the learner has come.
      await page.getByRole('button', { name: /^(Start|Continue|Open again)$/ }).click();
      const window = await opened;
      await expect(window.locator(content).first()).toBeVisible();
      // Judges the new window, so the sizes and colours are set there and not on the page that
      // opened it.
      expect(await judge(window, content)).toEqual([]);
    });
  }
});

test.describe('a checker finds nothing on the screens of consumers', () => {
  test.use({ organisation: { demo: 'consumers', answerTime: 100 } });

  const all: Screen[] = [
    ['index', [/^My account/, 'Sign out']],
    ['dashboard'],
    ['elearn'],
    ['learningpath', ['Filters', 'Bookmarked']],
    ['learningpath/withcoursedetails/21'],
    ['assess'],
    ['classroomtraining'],
    ['report'],
    ['feedback/feedbacklist'],
    ['accomplishments', ['Badges', 'No badges yet'], ['Certificates', /^Certificate/]],
    ['globalsearch'],
    ['user/profile', ['M-PIN settings', 'M-PIN']],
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
  ];
  for (const { title, screens } of inJourneys([
    ['b2chome'],
    ['b2cinvestor'],
    ['b2cinvestorregistration', ['Read the terms', 'Terms'], ['Contact us', 'Up to 3 MB']],
    ['b2croot/passwordmanagement'],
    ['b2croot/b2chelp'],
  ])) {
    test(`before they sign in: ${title}`, ({ page }) => expectNoFinding(page, '/', screens));
  }
  for (const { title, screens } of inJourneys(all)) {
    test(title, async ({ page }) => {
      // The fixture's `signIn` fills in the form of staff. Consumers go through several pages
      // instead: kind of account, email, then M-PIN.
      const press = (button: string | RegExp) =>
        page.getByRole('button', { name: button, exact: true }).click();
      await page.goto('/b2c/report');
      await press(/^Investor/);
      await press('Continue');
      await page.getByLabel('Email', { exact: true }).fill('nora@mail.example');
      await press('Continue');
      await page.getByLabel('M-PIN', { exact: true }).fill('2468');
      await press('Sign in');
      // The next `goto` would break off a sign-in that is still under way.
      await page.waitForURL('**/b2c/report');
      await expectNoFinding(page, '/b2c/', screens);
    });
  }
});
