/*
 * Walks a signed-in learner through accomplishments, badges, banners and the report page, and
 * lastly loads a badge-rule script in a bare page. The browser is driven by roles and visible
 * names, while `domain` changes the organisation's data, bends single answers of the server and
 * keeps a journal of requests. Data and answers are set before the visit or press that needs them.
 * Waits for popups and downloads likewise begin before the click, because an event that has
 * already fired is missed.
 */
import { violations } from './accessibility';
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

test('a learner looks back on what they have finished and opens a certificate', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya');
  await page.getByRole('link', { name: 'Accomplishments' }).click();
  const first = page.getByRole('button', { name: 'Certificate: First aid', exact: true });
  await expect(first).toBeVisible();
  // The headings below the title are years: the anchored pattern takes 2000 to 2099 and nothing
  // before or after the digits.
  await expect(page.getByRole('heading', { level: 2 }).first()).toHaveText(/^20\d\d$/);
  expect(await violations(page, 'main')).toEqual([]);

  // The server takes its time; the tab has opened within the press all the same.
  await domain.answer('POST Admin/V2/CertificateFile/View', { late: 4000 });
  const opened = page.waitForEvent('popup');
  await first.press('Enter');
  // The popup has to exist before its responses can be watched. Since the View request is answered
  // late, the certificate's own file can't have been fetched before this wait is in place.
  const certificate = await (
    await opened
  ).waitForEvent('response', (response) => response.url().includes('/Certificates/'));
  expect(certificate.status()).toBe(200);
  const [asked] = await domain.journal('POST Admin/V2/CertificateFile/View');
  expect(asked!.body).toMatchObject({ ModuleType: 'TMS', ModuleName: 'First aid', ModuleID: 0 });

  // No click or Enter follows the arrow key, so the key alone must move the selection and bring up
  // the next panel.
  await page.getByRole('tab', { name: 'My journey' }).press('ArrowRight');
  await expect(page.getByRole('tabpanel').getByText('Always curious')).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Badges' })).toHaveText(/3/);
  expect(await violations(page, 'main')).toEqual([]);

  // On a phone's width a list takes the place of the tabs.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('combobox', { name: 'Accomplishments' }).selectOption('Certificates');
  await expect(page.getByRole('button', { name: /^Certificate: / })).toHaveCount(9);
  expect(await violations(page, 'main')).toEqual([]);
});

test.describe('a phone', () => {
  test.use({ phone: { system: 'android' } });

  test('shows a certificate over the page until its learner goes back, and again without a network', async ({
    page,
    device,
    signIn,
  }) => {
    await signIn('maya', '/b2b/accomplishments');
    const first = page.getByRole('button', { name: 'Certificate: First aid', exact: true });
    await first.click();
    const certificate = page.getByRole('dialog', { name: 'Certificate' });
    // On a phone the certificate is drawn on a canvas inside a dialog of the same page, so there
    // is no popup to wait for here.
    await expect(certificate.locator('canvas').first()).toBeVisible();
    await device.pressBack();
    await expect(certificate).toBeHidden();

    // The network goes only after one full look at the certificate. The second opening can
    // therefore draw on nothing but what the first one left on the device.
    await device.loseNetwork();
    await first.click();
    await expect(certificate.locator('canvas').first()).toBeVisible();
  });
});

test('a badge and a banner whose picture is gone show a sign in its place', async ({
  page,
  domain,
  signIn,
  expectProblem,
}) => {
  expectProblem(/404/);
  const gone = '/Courses/gone.svg';
  // One badge and one banner replace the demo data before the sign-in, so that the page loads them
  // from the start and each locator below finds a single picture.
  await domain.change({
    data: {
      badges: [{ user: 'maya', Name: 'First steps', Image: gone }],
      banners: [{ picture: gone }],
    },
  });
  await signIn('maya', '/b2b/accomplishments');
  await page.getByRole('tab', { name: 'Badges' }).click();
  const badge = page.getByRole('tabpanel').getByRole('listitem');
  await expect(badge.locator('svg')).toBeVisible();
  // A count of zero asks for more than a hidden element: the broken image must have left the
  // document, with the sign drawn in its place.
  await expect(badge.locator('img')).toHaveCount(0);
  await page.goto('/b2b/home');
  const banner = page.locator('app-banners app-art');
  await expect(banner.locator('svg')).toBeVisible();
  await expect(banner.locator('img')).toHaveCount(0);
});

test('the report page has the certificates of learning paths, to look at and to keep', async ({
  page,
  signIn,
}) => {
  await signIn('maya', '/b2b/report');
  const certificates = page.getByRole('button', { name: /^Certificate: / });
  await expect(certificates).toHaveCount(2);
  await expect(certificates.first()).toHaveAccessibleName('Certificate: Hello, customer');
  await page.getByRole('combobox', { name: 'Sort by' }).selectOption('Z to A');
  const ready = page.getByRole('button', { name: 'Certificate: Your first week' });
  // Sorting has to turn the order round: H came before Y a moment ago, and now the entry with Y
  // leads.
  await expect(certificates.first()).toHaveAccessibleName('Certificate: Your first week');

  // Looked at twice, it keeps its one window.
  const opened = page.waitForEvent('popup');
  await ready.click();
  await opened;
  await ready.click();
  // The two pages are the report and the certificate's window. A third would mean that the second
  // press had opened a window of its own.
  expect(page.context().pages()).toHaveLength(2);

  for (const name of ['Your first week', 'Hello, customer']) {
    const saved = page.waitForEvent('download');
    await page.getByRole('button', { name: `Download: ${name}` }).click();
    expect((await saved).suggestedFilename()).toMatch(/\.pdf$/);
  }
  expect(await violations(page, 'main')).toEqual([]);
});

test('a certificate goes to LinkedIn once the learner has seen the post', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya', '/b2b/report');
  const share = page.getByRole('button', { name: /^Share: Your first week/ });
  // Goes the whole way from the share button to the provider's popup and follows the link called
  // `answer` there, which is either the refusal or the member's name. It can run twice because
  // each round starts from the report page.
  const choose = async (answer: string) => {
    await share.click();
    const provider = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'LinkedIn' }).click();
    await (await provider).getByRole('link', { name: answer }).click();
  };
  // Who changes their mind over there finds the page as it was.
  await choose('Cancel');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await choose('Maya Okafor');
  const post = page.getByRole('dialog', { name: 'Share' });
  await expect(post.getByText(/completing course on Your first week/)).toBeVisible();
  // Permission alone must not publish anything. The journal stays empty until the learner presses
  // Share beneath the text that they have just read.
  expect(await domain.journal('POST v1/token/linkedIn/MediaShare')).toHaveLength(0);
  await post.getByRole('button', { name: 'Share' }).click();
  await expect(page.getByText('Certificate successfully posted on LinkedIN')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Instagram' })).toHaveCount(0);
});

test('a member allows a post on LinkedIn, comes back to it and sends it', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya');
  // Once a listener exists, each browser dialog waits for its answer and blocks the page until
  // then, so this one accepts them as they come.
  page.on('dialog', (dialog) => void dialog.accept());
  await page.goto('/b2b/report/share');
  const post = page.getByText('Hello World! This is my first Share on LinkedIn!');
  await expect(post).toBeVisible();
  // The first Continue leads away to ask for permission in the same tab, and the member's link
  // leads back. Only the second Continue sends the post.
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('link', { name: 'Maya Okafor' }).click();
  await expect(post).toBeVisible();
  await expect(page).toHaveURL(/\/report\/share$/);
  expect(await domain.journal('POST v1/token/linkedIn/MediaShare')).toHaveLength(0);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect
    .poll(() => domain.journal('POST v1/token/linkedIn/MediaShare'))
    .toMatchObject([{ verdict: 'ok', status: 200 }]);
});

test('a page about badge rules lets its authors choose whom a rule covers', async ({
  page,
  domain,
}) => {
  const folder = '/assets/vendors/custom/badgemanagement/CommonBindMaster';
  const body = `<!doctype html><html lang="en"><title>Rules</title>
    <link rel="stylesheet" href="${folder}.css"><main class="Main"></main><script src="${folder}.js"></script>`;
  await domain.answer('/rules.html', { type: 'text/html', body });
  const asked: (string | null)[] = [];
  // The body is recorded before the length is looked at, so the first request sees a length of 1
  // and gets City. Later ones get an empty list, which ends the chain of dependent lists.
  await page.route('**/getChildMasterandThierDataForUserSide', (route) => {
    asked.push(route.request().postData());
    const lstAuthority = [{ id: 21, name: 'Porto', checked: true }];
    const city = { id: 8, MasterName: 'City', sequence: 2, typeOfView: 'ListView', lstAuthority };
    return route.fulfill({ json: { d: asked.length === 1 ? [city] : [] } });
  });
  await page.goto('/rules.html');
  await page.evaluate(() => {
    // The helper is built inside `evaluate` because the function is sent to the page as text and
    // can't reach outer variables. Ids count from 3 in each list, so Portugal and Sales are both
    // 3. The sequence is 12 - 6 = 6 for Team and 7 - 6 = 1 for Country.
    const master = (MasterID: number, MasterName: string, typeOfView: string, names: string[]) => ({
      MasterID,
      MasterName,
      typeOfView,
      Masters: names.map((name, at) => ({ id: at + 3, name, sequence: MasterID - 6 })),
    });
    (window as unknown as { callMasterData: (masters: object[]) => void }).callMasterData([
      master(12, 'Team', 'TreeView', ['Sales', 'Support']),
      master(7, 'Country', 'ListView', ['Portugal', 'Spain']),
    ]);
  });
  await page.getByRole('listbox', { name: 'Country' }).selectOption('Portugal');
  // Porto arrives already checked, so it is selected without a press, and that in turn sets off
  // the second request, `8~21`.
  await expect(page.getByRole('listbox', { name: 'City' })).toHaveValues(['21']);
  await page.getByRole('checkbox', { name: 'Support' }).check();
  expect(asked).toEqual([`{ 'searchString':'7~3' }`, `{ 'searchString':'8~21' }`]);
  const chosen = await page.evaluate(() =>
    (window as unknown as Record<string, () => string>)['getAllMasterandDataIdCommaSeprated']!(),
  );
  // The order follows the sequence numbers, not the order of the call or of the clicks: Country
  // (1) gives 3, City (2) gives 21 and Team (6) gives 4.
  expect(chosen).toBe('3,21,4');
  expect(await violations(page, 'main')).toEqual([]);
});
