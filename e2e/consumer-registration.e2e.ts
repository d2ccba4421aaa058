/*
 * Takes investors and distributors through registration, from the form or an invitation link to
 * the home page, including codes, coupons, maintenance and the contact form. Distributor links
 * carry their details as base64 parts of the path, which `distributorPage` builds. The tests fill
 * in the form, take the code that the domain sent last, and then compare the journal of calls with
 * what was typed. Delays, failures and switches have to be arranged before the step that meets
 * them. Several tests count the calls, to show that nothing was registered twice or too early.
 */
import type { Page } from '@playwright/test';
import { violations } from './accessibility';
import { expect, loadAgain, test } from './fixture';

/**
 * Shared by both organisations in use here: the client firm's spreads it into its own data.
 */
const noSetUp = { setUp: { time: 0, begun: {} } };

test.use({ organisation: { demo: 'consumers', answerTime: 100, data: noSetUp } });

const base64 = (text: string) => Buffer.from(text).toString('base64');
/**
 * Each text is encoded by itself and becomes one part of the path: 'ARN-99' turns into `QVJOLTk5`
 * and '0' into `MA==`. The order of the parts matters, and a text whose base64 contains a slash
 * would be split in two.
 */
const distributorPage = (...texts: string[]) => `/b2cdistributor/${texts.map(base64).join('/')}`;
const invited = distributorPage('ARN-0061', 'ref-61', '0', 'E-120061');
/**
 * The word "undefined" stands where the link has nothing to tell, so whoever opens it has to type
 * the partner code and EUIN.
 */
const uninvited = distributorPage('ARN-undefined', 'ref-undefined', '0', 'E-undefined');

/**
 * Without `exact`, "M-PIN" would also find "M-PIN again", and Playwright refuses a locator that
 * fits two elements.
 */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** Types one entry after the other, and goes from field to field by the Tab key alone. */
async function type(page: Page, ...entries: string[]) {
  for (const entry of entries) {
    await page.keyboard.type(entry);
    // The Tab after the last entry counts too: the focus ends one stop beyond the last field that
    // was filled in.
    await page.keyboard.press('Tab');
  }
}

async function fillInvestor(page: Page, email: string) {
  // `type` writes to whatever has the focus, so the first field must have it before a key is
  // pressed.
  await expect(field(page, 'Email')).toBeFocused();
  // The states are loaded separately. While there is just one option in the list, typing "Goa"
  // would choose nothing.
  await expect(field(page, 'State').getByRole('option')).not.toHaveCount(1);
  await type(page, email, 'Zoë Ann', "O'Neill-Łuk", '9305550111');
  // The date field has a stop for each part and one for its calendar.
  await field(page, 'State').focus();
  await type(page, 'Goa', '403001', '8642');
  // One more stop lies between the two M-PIN fields, and another one after the second.
  await page.keyboard.press('Tab');
  await type(page, '8642');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  // The form can't be sent before the Space key has worked the control that comes last, so this
  // also proves that the keyboard reached it.
  await expect(page.locator('form .btn.main')).toBeEnabled();
}

/** `id`: by which organisations' style sheets know them. */
async function readTerms(page: Page, id: string) {
  await page.getByRole('button', { name: 'Read the terms' }).click();
  const terms = page.locator(`#${id}`).getByRole('dialog');
  await expect(terms).toBeVisible();
  await page.keyboard.press('Escape');
  // The page has the focus back then.
  await expect(terms).toBeHidden();
}

test('an investor registers by keyboard, proves the address and is in', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestorregistration');
  // The plus sign and the umlaut have to survive the registration, the code and the later sign-in
  // unchanged.
  await fillInvestor(page, 'zoe+funds@müller.example');
  await readTerms(page, 'InvesterTermsAndConditions');
  expect(await violations(page)).toEqual([]);
  await field(page, 'M-PIN again').press('Enter');
  await expect(page.getByText("We've sent a code to zoe+funds@müller.example")).toBeVisible();
  await expect(field(page, 'Code')).toBeFocused();
  // A wrong code must leave the page where it is, ready for the right one.
  await page.keyboard.type('000');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText("This code isn't right");
  await field(page, 'Code').fill(await domain.lastCode());
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/b2c\/index/);
  const [sent] = await domain.journal('POST v1/B2CUser/Registration');
  expect(sent!.body).toMatchObject({ FirstName: 'Zoë Ann', LastName: "O'Neill-Łuk" });
  // `fillInvestor` passes over the date field. A date that wasn't given has to be left out of the
  // body rather than sent empty.
  expect(sent!.body).not.toHaveProperty('Date');

  // Everywhere the address is the one that was typed.
  await page.goto('/logout');
  // Signs in afresh with the same address and M-PIN, which works only if the account was stored
  // under exactly what was typed.
  await page.getByRole('button', { name: /^Investor/ }).click();
  await field(page, 'Email').fill('zoe+funds@müller.example');
  await field(page, 'Email').press('Enter');
  await field(page, 'M-PIN').fill('8642');
  await field(page, 'M-PIN').press('Enter');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('whoever mistyped the address goes back, and the account that waits stays as it is', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestorregistration');
  await fillInvestor(page, 'nora@mail.example');
  await press(page, 'Continue');
  await expect(page.getByText('This email address has an account already.')).toBeVisible();
  await expect(field(page, 'Email')).toBeFocused();
  await expect(page.getByRole('link', { name: 'Sign in with it' })).toBeVisible();
  expect(await violations(page)).toEqual([]);

  await field(page, 'Email').fill('zoo@mail.example');
  await press(page, 'Continue');
  await expect(page.getByText("We've sent a code to zoo@mail.example")).toBeVisible();
  await press(page, 'Use another email address');
  await expect(field(page, 'Email')).toBeFocused();
  // As long as the address is the one already registered, the other details are locked. A
  // different address unlocks them again further down.
  await expect(field(page, 'M-PIN')).toBeDisabled();
  // Leaves the address without changing it. The person's own waiting account mustn't stop them
  // from going on.
  await page.keyboard.press('Tab');
  await press(page, 'Continue');
  await expect(page.getByText("We've sent a code to zoo@mail.example")).toBeVisible();
  await press(page, 'Use another email address');
  await field(page, 'Email').fill('zoe@mail.example');
  await expect(field(page, 'M-PIN')).toBeEnabled();
  await press(page, 'Continue');
  await expect(page.getByText("We've sent a code to zoe@mail.example")).toBeVisible();
  await field(page, 'Code').fill(await domain.lastCode());
  await press(page, 'Continue');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // The form was sent on four times, with one address refused, one used twice and one new, yet
  // three registrations were made. The last "Continue" only confirmed the code.
  expect(await domain.journal('POST v1/B2CUser/Registration')).toHaveLength(3);
});

test('whoever never saw the answer to a registration goes on with it at the next try', async ({
  page,
  domain,
}) => {
  await page.goto('/b2cinvestorregistration');
  await fillInvestor(page, 'zoe@mail.example');
  // Set after the form is filled in and for one call only, so the first try stays unanswered and
  // the next one gets through.
  await domain.answer('POST v1/B2CUser/Registration', { lost: 'answer', times: 1 });
  await press(page, 'Continue');
  await loadAgain(page);
  await expect(page.getByText("We've sent a code to zoe@mail.example")).toBeVisible();
  await field(page, 'Code').fill(await domain.lastCode());
  await press(page, 'Continue');
  await expect(page).toHaveURL(/\/b2c\/index/);
});

test('an invited distributor finds the form filled in, and only adds an M-PIN', async ({
  page,
  domain,
}) => {
  // What is known comes late, and not over what was typed.
  let typed = (): void => undefined;
  // The promise runs its function at once, so `typed` is already the one that resolves it when the
  // route below needs it.
  const isTyped = new Promise<void>((resolve) => (typed = resolve));
  // Holds back what is known about the invited person until `typed()` is called, which makes the
  // order certain: first the typing, then the answer.
  await page.route('**/getTempData?*', (route) => isTyped.then(() => route.continue()));
  // What the organisation wants comes after the page.
  await domain.answer('GET v1/DomainSettings/SwitchOptions_v2', { late: 1500 });
  await page.goto(invited);
  await field(page, 'Full name').fill('Ida Grün');
  typed();
  // The link says ARN-0061, while the field shows the number without its prefix.
  await expect(field(page, 'Partner code')).toHaveValue('0061');
  await expect(field(page, 'Email')).toHaveValue('ida@greenstreet.example');
  // The other fields were filled from the answer that came late, but this one keeps what was typed
  // before it.
  await expect(field(page, 'Full name')).toHaveValue('Ida Grün');
  await readTerms(page, 'DistributorTermsAndConditions');
  await field(page, 'M-PIN').focus();
  await page.keyboard.type('8642');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  // Two digits are swapped against 8642. The page has to notice this by itself, before any
  // registration is sent.
  await page.keyboard.type('8624');
  await page.keyboard.press('Enter');
  await expect(page.getByText("The two M-PINs aren't the same")).toBeVisible();
  await expect(field(page, 'M-PIN again')).toBeFocused();
  expect(await domain.journal('POST v1/B2CUser/Registration_v2')).toEqual([]);
  expect(await violations(page)).toEqual([]);
  await field(page, 'M-PIN again').fill('8642');
  await page.keyboard.press('Enter');
  await expect(page.getByText(/We've sent a code to ida@greenstreet.example and/)).toBeVisible();
  // Types without choosing a field first, so it works only if the code field has taken the focus.
  await page.keyboard.type(await domain.lastCode());
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // This call may still be under way when the home opens, hence the polling. Matching against a
  // list of one also demands that the mail is sent once, not twice.
  await expect
    .poll(() => domain.journal('POST v1/B2CUser/SendEmail'))
    .toMatchObject([{ body: { ARN: '0061', EUIN: '120061', FirstName: 'Ida Grün' } }]);
});

test('a distributor whose first address had a slip asks for the right one', async ({
  page,
  domain,
}) => {
  await page.goto(invited);
  await expect(field(page, 'Email')).toHaveValue('ida@greenstreet.example');
  await field(page, 'Email').fill('idda@greenstreet.example');
  // The country code, space and hyphen are dropped: +91 93055-50261 comes back as 9305550261.
  await field(page, 'Mobile number').fill('+91 93055-50261');
  await field(page, 'M-PIN').fill('8642');
  await field(page, 'M-PIN again').fill('8642');
  await press(page, 'Continue');
  await expect(page.getByText(/We've sent a code to idda@greenstreet.example/)).toBeVisible();
  await press(page, 'Change what I entered');
  await expect(field(page, 'Mobile number')).toHaveValue('9305550261');
  await field(page, 'Email').fill('ida@greenstreet.example');
  await press(page, 'Continue');
  const form = page.getByRole('dialog');
  // The first address is already registered, so the corrected one leads to a message for the
  // organisation instead of a second registration. The question names the old address, and the
  // sender's address is the new one.
  await expect(form.getByLabel('Your question')).toHaveValue(/idda@greenstreet.example/);
  await form.getByRole('button', { name: 'Send' }).click();
  await expect(form.getByText("Thank you. We've received your message")).toBeVisible();
  const [asked] = await domain.journal('POST v1/SpeakUp/Request');
  expect(asked!.body).toMatchObject({ EmailID: 'ida@greenstreet.example' });
  // Looks in the footer only, because a click fails when two buttons in the dialog bear the same
  // name.
  await form.locator('.modal-footer').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Your first address, idda@greenstreet.example')).toBeVisible();
});

test('an invitation registers nobody inside the portal of somebody else', async ({ page }) => {
  await page.goto('/b2chome');
  await page.getByRole('button', { name: /^Investor/ }).click();
  await field(page, 'Email').fill('nora@mail.example');
  await press(page, 'Continue');
  await field(page, 'M-PIN').fill('2468');
  await press(page, 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
  // Nora is still signed in when she opens an invitation meant for Ida. She has to see whose
  // session it is, and gets the form only after signing out.
  await page.goto(invited);
  await expect(page.getByRole('heading', { name: "You're signed in as Nora" })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await press(page, 'Sign out and register');
  await expect(field(page, 'Email')).toHaveValue('ida@greenstreet.example');
});

test.describe('in maintenance', () => {
  test.beforeEach(({ domain }) => domain.change({ switches: { rbtLoadMaintenanceMode: 'ON' } }));

  test('an investor needs no code', async ({ page, domain }) => {
    // The switches arrive two seconds late, when the form may already be in use. It still has to
    // go by them and ask for no code.
    await domain.answer('GET v1/DomainSettings/SwitchOptions_v2', { late: 2000, times: 1 });
    await page.goto('/b2cinvestorregistration');
    await fillInvestor(page, 'zoe@mail.example');
    await field(page, 'M-PIN again').press('Enter');
    await expect(page).toHaveURL(/\/b2c\/index/);
    expect(await domain.journal('POST v1/B2CUser/RequestOTP')).toEqual([]);
  });

  test('a refused form signs nobody in; a failed sign-in can be tried again', async ({
    page,
    domain,
    expectProblem,
  }) => {
    expectProblem(/503/);
    await page.goto(invited);
    await expect(field(page, 'Email')).toHaveValue('ida@greenstreet.example');
    // The M-PIN is still empty, so the focus goes there and nothing is sent.
    await press(page, 'Create my account');
    await expect(field(page, 'M-PIN')).toBeFocused();
    await field(page, 'Email').fill('rosa@broker.example');
    await field(page, 'M-PIN').fill('1357');
    await field(page, 'M-PIN again').fill('1357');
    await press(page, 'Create my account');
    await expect(page.getByText('This email address has an account already.')).toBeVisible();
    // A refused registration must not be followed by a sign-in, even though the address and M-PIN
    // belong to an existing account.
    expect(await domain.journal('POST v1/B2CUser/Signin_v2')).toEqual([]);

    await field(page, 'Email').fill('ida@greenstreet.example');
    // Here the registration succeeds and only the sign-in after it fails, once.
    await domain.answer('POST v1/B2CUser/Signin_v2', { status: 503, times: 1 });
    await press(page, 'Create my account');
    await expect(page.getByRole('alert')).toContainText('Something went wrong on our side');
    await page.getByRole('main').getByRole('button', { name: 'Sign in' }).click();
    await expect(page).toHaveURL(/\/b2c\/index/);
    // One call for Rosa's address and one for Ida's. The empty form sent none, and trying the
    // sign-in again didn't register Ida a second time.
    expect(await domain.journal('POST v1/B2CUser/Registration_v2')).toHaveLength(2);
  });
});

test.describe("at the client firm's", () => {
  // `test.use` replaces the whole organisation instead of merging it with the one above, so every
  // property is given again.
  test.use({
    organisation: {
      demo: 'consumers',
      answerTime: 100,
      data: { ...noSetUp, files: {}, ownFolder: 'client-firm' },
    },
  });

  test.beforeEach(({ domain }) => domain.change({ switches: { ddlTemplates: 'Template5' } }));

  test('whoever comes with an unknown partner code hears it before they fill in the form', async ({
    page,
  }) => {
    await page.goto(distributorPage('ARN-99', 'ref-undefined', '0', 'E-undefined'));
    await expect(page.getByText("We don't know this partner code")).toBeVisible();
    await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
    // A code without prefix or zeros is enough: 62 is known here, whereas 99 from the link wasn't.
    await field(page, 'Partner code').fill('62');
    await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled();
  });

  test('only known partner codes register, and a refused coupon stands at its field', async ({
    page,
    domain,
    expectProblem,
  }) => {
    // The refused coupon is a problem that this test brings about on purpose, so it is announced
    // beforehand.
    expectProblem(/The coupon of this address/);
    // Nobody has enciphered this one: it can be mended, or left out.
    await page.goto(`${uninvited}?couponcode=HARBOUR26`);
    await expect(field(page, 'Coupon code')).toHaveValue('HARBOUR26');
    await press(page, 'Register without a coupon code');
    await field(page, 'Partner code').focus();
    // The order is that of the fields: partner code, EUIN, name, email, mobile number and M-PIN.
    // Both the partner code and the email are wrong, and each shows its own message without the
    // form being sent.
    await type(page, '99', 'E620062', 'Ngozi Okoro', 'tom@broker.example', '9305550262', '8642');
    await expect(page.getByLabel('EUIN')).toHaveValue('620062');
    await expect(page.getByText("We don't know this partner code")).toBeVisible();
    await expect(page.getByText('This email address has an account already.')).toBeVisible();
    await field(page, 'M-PIN again').fill('8642');
    // Complete but with two refused entries, the form still can't be sent.
    await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
    await field(page, 'Partner code').fill('ARN-62');
    await field(page, 'Email').fill('ngozi@okoro.example');
    await expect(page.getByText('Okoro Investments')).toBeVisible();
    await press(page, 'I have a coupon code');
    await field(page, 'Coupon code').fill('HARBOUR26');
    // The coupon is judged only when the form is sent, unlike the partner code, which is checked
    // while the form is being filled in.
    await press(page, 'Continue');
    await expect(page.getByText("This coupon code isn't valid")).toBeVisible();
    await expect(field(page, 'Coupon code')).toBeFocused();
    expect(await violations(page)).toEqual([]);
    await field(page, 'Coupon code').fill('HARBOUR27');
    await press(page, 'Continue');
    await expect(page.getByText(/We've sent a code to ngozi@okoro.example/)).toBeVisible();

    // The try with the refused coupon may stand in the journal too, so the last call is the one to
    // look at.
    const [sent] = (await domain.journal('POST v1/B2CUser/Registration_v2')).slice(-1);
    // The body carries the full forms: ARN-62 was typed and ARN-0062 is sent, and the EUIN has its
    // E again although the field shows 620062.
    expect(sent!.body).toMatchObject({ ARN: 'ARN-0062', EUIN: 'E620062' });

    // A registration that was left open takes new details.
    await press(page, 'Change what I entered');
    await field(page, 'Full name').fill('Ngozi N. Okoro');
    await press(page, 'Continue');
    await expect(page.getByText("You've begun to register before")).toBeVisible();
    await field(page, 'Code').fill(await domain.lastCode());
    await press(page, 'Continue');
    await expect(page).toHaveURL(/\/b2c\/index/);
  });
});

test('a link names the code, whoever was remembered on this device', async ({ page }) => {
  await page.goto('/b2chome');
  await page.getByRole('button', { name: /^Distributor/ }).click();
  await page.getByLabel('Remember me').check();
  await field(page, 'Partner code').fill('47');
  await page.getByLabel('Your email, EUIN or mobile number').fill('rosa@broker.example');
  await press(page, 'Continue');
  await field(page, 'M-PIN').fill('1357');
  await press(page, 'Sign in');
  await expect(page).toHaveURL(/\/b2c\/index/);
  await page.goto('/logout');
  // 47 was typed and is remembered as 0047, which is what the link below has to override.
  await expect(field(page, 'Partner code')).toHaveValue('0047');
  await page.goto(distributorPage('ARN-62', 'ref-undefined', '0', 'E-undefined'));
  await expect(field(page, 'Partner code')).toHaveValue('0062');
  await expect(page.getByLabel('Your company')).toHaveValue('Okoro Investments');
  // Asked again once the company is shown, since the remembered code could still have replaced the
  // link's after the first look.
  await expect(field(page, 'Partner code')).toHaveValue('0062');
});

test("a link's coupon shows its partner's logo, and counts without being seen", async ({
  page,
  domain,
}) => {
  const [harbour] = await domain.data<{ couponCode: string }[]>('coupons');
  await page.goto(invited);
  const logos = page.getByRole('banner').locator('img');
  // One logo without a coupon is the measure for the second one further down.
  await expect(logos).toHaveCount(1);
  // Any text that the client has enciphered will do, such as the organisation's address.
  const enciphered = await page.evaluate(() => localStorage.getItem('2') ?? '');
  // This is the plain text of what was enciphered. The coupon is stored under it, while the link
  // carries only the enciphered form.
  const couponCode = domain.url;
  await domain.change({ data: { coupons: [{ ...harbour, couponCode }] } });
  // Enciphered text may hold characters that mean something else in a query, such as a plus sign,
  // so it is encoded.
  await page.goto(`${invited}?couponcode=${encodeURIComponent(enciphered)}`);
  await expect(logos).toHaveCount(2);
  await expect(logos.last()).toHaveAttribute('src', /harbour/);
  await expect(field(page, 'Email')).toHaveValue('ida@greenstreet.example');
  // A coupon that arrives enciphered stays out of sight, whereas one in plain text is put into its
  // field to be mended.
  await expect(field(page, 'Coupon code')).toBeHidden();
  await field(page, 'M-PIN').fill('8642');
  await field(page, 'M-PIN again').fill('8642');
  await press(page, 'Continue');
  await expect(page.getByText(/We've sent a code to/)).toBeVisible();
  const [sent] = await domain.journal('POST v1/B2CUser/Registration_v2');
  // The server receives the deciphered code, not the text from the link.
  expect(sent!.body).toMatchObject({ CouponCode: couponCode });
});

test('where the organisation offers no form, people read that nobody registers there', async ({
  page,
  domain,
}) => {
  const notice = page.getByRole('heading', { name: 'Nobody can register here' });
  // Its style sheet shows the usual one to distributors.
  await domain.change({ data: { files: {} } });
  await page.goto(invited);
  await expect(notice).toBeVisible();
  await page.getByRole('link', { name: 'Back to sign-in' }).click();
  await expect(page).toHaveURL(/\/b2chome/);

  await domain.change({ switches: { ddlTemplates: 'Template1' } });
  await domain.announceChange();
  // Under this template neither investors nor distributors have a form, so both addresses must
  // lead to the same notice.
  for (const address of ['/b2cinvestorregistration', invited]) {
    await page.goto(address);
    await expect(notice).toBeVisible();
  }
});

test('whoever is stuck asks for help, and reads that it has arrived', async ({
  page,
  domain,
  expectProblem,
}) => {
  expectProblem(/503/);
  await domain.change({ switches: { rbtEncryptedurlinresponse: 'Yes' } });
  await page.goto('/b2cinvestorregistration');
  await field(page, 'First name').fill('Zoë');
  await press(page, 'Contact us');
  const form = page.getByRole('dialog');
  await expect(form.getByLabel('Your question')).toBeFocused();
  // What was already typed into the registration is carried over to the contact form.
  await expect(form.getByLabel('First name')).toHaveValue('Zoë');
  await form.getByRole('button', { name: 'Send' }).click();
  await expect(form.getByText('Type your question.')).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await form.getByLabel('Your question').fill('No code comes.');
  // The registration takes no such name, which may be why they ask.
  await form.getByLabel('Last name').fill('Łuk 3rd');
  const picture = { name: 'error.png', mimeType: 'image/png', buffer: Buffer.from('picture') };
  await form.locator('input[type=file]').setInputFiles(picture);
  await form.getByLabel('Mobile number').fill('930 555 0111');
  // It once held the page for seconds.
  await form.getByLabel('Email').fill(`${'zoe.'.repeat(12)}luk@mail.info`);
  const logged = async () => JSON.stringify(await domain.journal('POST Admin/Logging'));
  // The file goes up before the message is sent. In the first round the upload fails, in the
  // second it succeeds and the message fails; each time the failure is logged under its own
  // operation, and the form can be sent again.
  for (const [call, operation] of [
    ['POST Admin/V2/SaveFile/File', 'SpeakUpDetail()'],
    ['POST v1/SpeakUp/Request', 'SavData()'],
  ] as const) {
    await domain.answer(call, { status: 503, times: 1 });
    await form.getByRole('button', { name: 'Send' }).click();
    await expect(form.getByRole('alert')).toContainText('Something went wrong');
    await expect.poll(logged).toContain(operation);
  }
  await form.getByRole('button', { name: 'Send' }).click();
  await expect(form.getByText("Thank you. We've received your message")).toBeVisible();
  // The first entry is the message that failed in the loop, so the second is the one that arrived.
  const [, sent] = await domain.journal('POST v1/SpeakUp/Request');
  expect(sent!.body).toMatchObject({ FilePath: '/Uploads/Support/1/error.png' });
  await form.locator('.modal-footer').getByRole('button', { name: 'Close' }).click();
  await press(page, 'Contact us');
  // After a message has arrived, the form opens empty, so the same question isn't sent twice by
  // mistake.
  await expect(form.getByLabel('Your question')).toHaveValue('');
});
