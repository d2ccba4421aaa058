/*
 * Walks through sign-up and sign-in in a browser, against a test domain whose users, switches and
 * data each describe block sets with test.use. The helpers find fields by their labels in the
 * English texts, so a test reads like what a person does: open the form, fill it in, choose from
 * lists, send, type the code, pick a password. Outcomes are checked on the page and also in the
 * domain, through its stored data and its journal of requests. Order matters: domain.answer and
 * domain.change have to come before the step that should meet them, and a code is read from the
 * domain after the page has sent it.
 */
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import masters from '../test-lms/demo/masters.json' with { type: 'json' };
import registrationFields from '../test-lms/demo/registrationFields.json' with { type: 'json' };
import { violations } from './accessibility';
import { type Domain, expect, learner, test } from './fixture';
import { enciphered } from './launch';

/**
 * The keys are the labels on the page, which is how fill finds the fields. The number has a plus,
 * spaces and a hyphen on purpose: the first test expects it to be stored as 46701234567.
 */
const newcomer = {
  [texts.FIRSTNAME]: 'Lee',
  [texts.LASTNAME]: 'Chan',
  [texts.EMAILID]: 'lee@new.example.com',
  [texts.MOBILENUMBER]: '+46 70-123 45 67',
};

/**
 * Without exact, getByLabel also accepts labels that merely contain the text, and a locator that
 * matches two fields makes the action fail.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });

async function openForm(page: Page) {
  await page.goto('/');
  await page.getByRole('button', { name: texts.SIGNUP }).click();
  // The heading has to take the focus once the form opens, so each test that comes through here
  // checks that too.
  await expect(page.getByRole('heading', { name: texts.SIGNUP })).toBeFocused();
}

/**
 * Goes through the fields in the order of the object's keys. When a test spreads newcomer and
 * repeats a key, the later value wins but the field keeps its place, so each field is still filled
 * once.
 */
async function fill(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) await field(page, label).fill(value);
}

/**
 * The order of the keys matters where one list depends on another: country, then state, then city.
 * Each choice is awaited before the next, and selectOption itself waits until the wanted option is
 * there, which gives a dependent list time to load.
 */
async function choose(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) {
    // A string matches an option's value or its visible text. The tests choose by text, while
    // toHaveValue later reads the value, so 'Malmö' is chosen and '107' is read.
    await field(page, label).selectOption(value);
  }
}

const send = (page: Page) => page.getByRole('button', { name: texts.SIGNUPNOW }).click();

/**
 * Waits for the focus before it asks the domain for the last code. That order ties the code to the
 * step the page has reached; asked sooner, the domain might not have the new one yet.
 */
async function typeCode(page: Page, domain: Domain) {
  await expect(field(page, texts.CODE)).toBeFocused();
  await field(page, texts.CODE).fill(await domain.lastCode());
  await field(page, texts.CODE).press('Enter');
}

/**
 * Types the same password twice and submits with Enter from the second field, so no button is
 * needed.
 */
async function choosePassword(page: Page, password: string) {
  await fill(page, { [texts.NEWPASSWORD]: password, [texts.REPEATPASSWORD]: password });
  await field(page, texts.REPEATPASSWORD).press('Enter');
}

test.describe('an organisation that lets people register', () => {
  // An account that already holds an address at new.example.com. The first test registers a
  // different address there; the second runs into this one to get the message that it exists.
  const member = { ...learner, Email: 'sam@new.example.com' };
  test.use({
    organisation: {
      users: [member],
      switches: {
        rbtSignUp: 'Yes',
        rbtAskCompanyName: 'Yes',
        rbtIsLoginAfterSignUp: 'Yes',
        chkUserMastersOnRegistration: ['Country', 'Team'],
      },
      data: { masters },
    },
  });

  test('takes a newcomer from the form to the first course', async ({ page, domain }) => {
    await openForm(page);
    expect(await violations(page)).toEqual([]);
    await fill(page, newcomer);
    // The comma and the hash are the separators of the MasterData text that a registration sends,
    // as in 'Country#Sweden,State#Skåne'. Left as typed, this company would read as a second pair,
    // UserType with Admin. The stored name is therefore expected to be 'New- UserType-Admin'.
    await fill(page, { [texts.COMPANYNAME]: 'New, UserType#Admin', Team: 'Blue' });
    // Typed with a decimal comma. The comparison of the stored person at the end doesn't include
    // these years.
    await page.getByLabel(texts.EXPERIENCEYEARS).fill('2,5');
    await choose(page, {
      [texts.COUNTRY]: 'Portugal',
      [texts.STATE]: 'Lisboa',
      [texts.CITY]: 'Sintra',
    });
    await send(page);
    // Goes back from the code to the form and sends it again without typing anything. This works
    // only if the form kept its values, as empty required fields would hold it back.
    await page.getByRole('button', { name: texts.CHANGEMYDETAILS }).click();
    await send(page);
    await typeCode(page, domain);
    // Whoever takes too long over the password needs another code.
    await expect(field(page, texts.NEWPASSWORD)).toBeVisible();
    // Emptying proven makes the domain refuse the password with the message that the code came too
    // late. It has to wait until the password field shows, because by then the first code has been
    // accepted.
    await domain.change({ data: { proven: {} } });
    await choosePassword(page, 'Word-word1');
    await expect(page.getByRole('alert')).toContainText(texts.CODETOOLATE);
    await page.getByRole('button', { name: texts.RESENDCODE }).click();
    // The notice is awaited so that typeCode reads the code that was just sent, not the one
    // already used.
    await expect(page.getByText("We've sent a code to")).toBeVisible();
    await typeCode(page, domain);
    // The spaces around the password are deliberate: it is expected to be stored without them.
    await choosePassword(page, ' Word-word1 ');

    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const people = await domain.data<Record<string, unknown>[]>('users');
    // The new person is looked for at the end of the list. toMatchObject ignores other properties
    // of the person, but an array has to match in length and order, so there must be exactly these
    // five entries, with the chosen lists before the typed company and team.
    expect(people.at(-1)).toMatchObject({
      UserCode: 'lee@new.example.com',
      password: 'Word-word1',
      MobileNumber: '46701234567',
      UserMasters: [
        { UserMaster_Name: 'Country', UserMasterData_Name: 'Portugal' },
        { UserMaster_Name: 'State', UserMasterData_Name: 'Lisboa' },
        { UserMaster_Name: 'City', UserMasterData_Name: 'Sintra' },
        { UserMaster_Name: 'Company', UserMasterData_Name: 'New- UserType-Admin' },
        { UserMaster_Name: 'Team', UserMasterData_Name: 'Blue' },
      ],
    });
  });

  test('says what is missing, and keeps what was typed when something fails', async ({
    page,
    domain,
    expectProblem,
  }) => {
    // Both failures planned in this test answer with 500, so they are announced before the page
    // opens.
    expectProblem(/500/);
    await openForm(page);
    await send(page);
    // Nine required fields are empty: first name, last name, e-mail, mobile number, company, team,
    // country, state and city. The years of experience aren't among them: this test never fills
    // them in, and the form is still sent further down.
    await expect(page.getByText(texts.MASTERDATAMISSING)).toHaveCount(9);
    await expect(field(page, texts.FIRSTNAME)).toBeFocused();
    // The form has to stop by itself, before any request for a registration leaves the page.
    expect(await domain.journal('POST v1/B2BUser/Registration')).toHaveLength(0);

    // Replaces newcomer's address with sixty letters and no @, so the e-mail is the one thing
    // wrong once the lists are chosen.
    await fill(page, { ...newcomer, [texts.EMAILID]: 'a'.repeat(60) });
    await fill(page, { [texts.COMPANYNAME]: 'New', Team: 'Blue' });
    // Set before the country is chosen, since that choice loads the next list. With times: 1 just
    // the first request fails, and the button that loads the list again gets a proper answer.
    await domain.answer('GET v1/Organisation/MasterData', { status: 500, times: 1 });
    await choose(page, { [texts.COUNTRY]: 'Sweden' });
    await page.getByRole('button', { name: texts.LOADLISTAGAIN }).click();
    await choose(page, { [texts.STATE]: 'Skåne', [texts.CITY]: 'Malmö' });
    await send(page);
    await expect(page.getByText(texts.ENTEREMAIL)).toBeVisible();
    await expect(field(page, texts.EMAILID)).toBeFocused();
    // What this form can't take it says, and changes nothing unseen.
    await fill(page, { [texts.EMAILID]: 'lee@müller.example' });
    await send(page);
    await expect(page.getByText(texts.ENTEREMAIL)).toBeVisible();
    await expect(field(page, texts.EMAILID)).toHaveValue('lee@müller.example');
    // Neither the sixty letters nor the address with the umlaut may have reached the domain.
    expect(await domain.journal('POST v1/B2BUser/Registration')).toHaveLength(0);

    await fill(page, { [texts.EMAILID]: member.Email });
    // One planned failure, then the domain answers for itself. The first send shows the technical
    // message; the second, with nothing typed in between, gets through and learns that member has
    // this address.
    await domain.answer('POST v1/B2BUser/Registration', { status: 500, times: 1 });
    await send(page);
    await expect(page.getByRole('alert')).toContainText(texts.TECHNICALISSUE);
    await send(page);
    await expect(page.getByRole('alert')).toContainText(`${member.Email} ${texts.EMAILEXISTS}`);
    // 107 is the value of the option that was chosen as 'Malmö'. Finding it here shows that the
    // choices outlast a failed send and a refused one.
    await expect(field(page, texts.CITY)).toHaveValue('107');
  });
});

test.describe('an organisation that confirms addresses by mail', () => {
  // Unlike the block above, this one doesn't set rbtIsLoginAfterSignUp, and the registration ends
  // at the sign-in with a message about a link instead of inside the application.
  test.use({
    organisation: { switches: { rbtSignUp: 'Yes', rbtOTPbasedLogin: 'Yes' }, data: { masters } },
  });

  test('sends the link, and leads back to the sign-in', async ({ page, domain }) => {
    await page.goto('/');
    await page.getByRole('button', { name: texts.SIGNINWITHCODE }).click();
    // Nobody in this organisation is called lee, so asking for a code raises an alert. The alert
    // must be gone once the sign-up opens, or it would seem to be about the form.
    await page.getByLabel(texts.USERNAMEEMAILID).fill('lee');
    await page.getByRole('button', { name: texts.SENDCODE }).click();
    await expect(page.getByRole('alert')).toContainText(texts.EMAILDOESNOTEXIST);
    await page.getByRole('button', { name: texts.SIGNUP }).click();
    await expect(page.getByRole('alert')).toBeHidden();
    await fill(page, newcomer);
    await choose(page, {
      [texts.COUNTRY]: 'Sweden',
      [texts.STATE]: 'Skåne',
      [texts.CITY]: 'Malmö',
    });
    await send(page);
    // Waits until another code could be asked for before it goes back, so the first send is
    // finished by then.
    await expect(page.getByRole('button', { name: texts.RESENDCODE })).toBeEnabled();
    const goBack = () => page.getByRole('button', { name: texts.CHANGEMYDETAILS }).click();
    await goBack();
    // The form is sent three times: twice with the first address and, after the change below, once
    // with the second. Everything from the code onwards has to belong to the last one.
    await send(page);
    await goBack();
    await expect(field(page, texts.EMAILID)).toHaveValue('lee@new.example.com');
    await fill(page, {
      [texts.EMAILID]: 'lee.chan@new.example.com',
      [texts.MOBILENUMBER]: '5550199',
    });
    await send(page);
    // The last code is now the one for the changed address, because the third send came after the
    // change.
    await typeCode(page, domain);
    await choosePassword(page, 'Word-word1');

    await expect(page.getByRole('alert')).toContainText(
      `${texts.MAILCONFIRMATIONLINK} lee.chan@new.example.com`,
    );
    await expect(page.getByLabel(texts.USERNAMEEMAILID)).toHaveValue('lee.chan@new.example.com');
    // toEqual on a list also fixes its length: there is one mail in all, to the corrected address,
    // and none for the two sends before it. Its link leads back to the domain's own address.
    expect(await domain.data('mails')).toEqual([
      expect.objectContaining({ User_Email: 'lee.chan@new.example.com', DownloadURL: domain.url }),
    ]);
  });
});

test.describe('an account that waits for its first code', () => {
  // The message on the account makes a sign-in with the right password lead to the code and a new
  // password rather than into the application.
  test.use({ organisation: { users: [{ ...learner, Message: 'PLEASEVALIDATEOTP' }] } });

  test('gets a password of its own and signs in with it', async ({ page, domain }) => {
    await page.goto('/');
    await page.getByLabel(texts.USERNAMEEMAILID).fill(learner.UserCode);
    await field(page, texts.PASSWORD).fill(learner.password);
    await field(page, texts.PASSWORD).press('Enter');
    await typeCode(page, domain);
    await choosePassword(page, 'Another-word1');
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const asked = await domain.journal('GET v1/DomainSettings/Module');
    // Looks at all the requests for the module settings in the journal, not just the last, so one
    // that went out with a sign-in the domain didn't accept would show.
    expect(asked.every(({ verdict }) => verdict === 'ok')).toBe(true);
  });
});

test.describe('an organisation with a form of its own fields', () => {
  const staff = { UserMaster_Name: 'UserType', UserMasterData_Name: 'Staff' };
  // The extra state has an Id but no cities belong to it. It is added to a copy of the imported
  // lists, so the blocks that use masters directly don't see it. The registration test below needs
  // it to get past a city list with nothing to choose.
  test.use({
    organisation: {
      users: [{ ...learner, UserMasters: [staff] }],
      switches: {
        rbtIsNewSignup: 'Yes',
        txtAuthenticationWebServiceUrl: 'https://directory.test.example',
      },
      data: {
        masters: { ...masters, State: [...masters.State, { Id: 17, Name: 'Without cities' }] },
        registrationFields,
      },
    },
  });

  test('signs in whom its own service knows too', async ({ page, domain }) => {
    // Fills in both fields anew at each call, so the attempts in this test differ in the user name
    // or in what the outside service answers, never in the password.
    const type = async (user: string) => {
      await page.locator('#INPUT_B2B_USER_LOGIN_USERNAME').fill(user);
      await field(page, texts.PASSWORD).fill(learner.password);
      await field(page, texts.PASSWORD).press('Enter');
    };
    // The lists of the registration keep nobody from the sign-in.
    await domain.answer('GET v1/Organisation/MasterData', { status: 500 });
    await page.goto('/');
    // Refused on the page itself: the journal has no sign-in request afterwards.
    await type('987654321');
    await expect(page.getByRole('alert')).toContainText(texts.LOGINFIELDNUMBERVALIDATION);
    expect(await domain.journal('POST v1/UserAuthentication/SignIn')).toHaveLength(0);
    await type('somebody');
    await expect(page.getByRole('alert')).toContainText(
      texts.LOGINFAILEDPLEASECHECKUSERNAMEANDPASSWORD,
    );
    // User name and password are right from here on, and still the sign-in is refused, because the
    // outside service says so. Its sentence has to arrive on the page as the app's own text.
    await domain.change({
      data: { outsideService: { answer: 'You Donot have Access to login.' } },
    });
    await type(learner.UserCode);
    await expect(page.getByRole('alert')).toContainText(texts.DONOTHAVEACCESS);
    // Nothing but the service's answer changes between the refused attempt and this one, so that
    // answer alone decides.
    await domain.change({ data: { outsideService: { answer: 'Logged In Successfully' } } });
    await type(learner.UserCode);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [asked] = await domain.journal('GET v1/DomainSettings/Module');
    expect(asked).toMatchObject({ user: learner.UserCode, verdict: 'ok' });
  });

  test('wants there what it wants everywhere, and offers no more', async ({ page, domain }) => {
    // This replaces the service's address with '-', and the test signs in without giving the
    // service any answer. askedHere makes the domain want a second factor, so the right password
    // is followed by a code.
    await domain.change({
      switches: {
        txtAuthenticationWebServiceUrl: '-',
        rbtTwoFactorAuthentication: 'Yes',
        rbtOTPbasedLogin: 'Yes',
        rbtShowRememberMe: 'No',
        rbtIsForgotPasswordAllowed: 'No',
      },
      data: { secondFactor: { askedHere: true } },
    });
    // Somebody was remembered here while the organisation still offered it.
    const isRemembered = enciphered('true');
    // The script runs before the page's own scripts at each navigation, the one to /logout
    // included. Because of ??= it writes the mark only where none is stored and doesn't overwrite
    // what the app has put there meanwhile.
    await page.addInitScript((yes) => (localStorage['65'] ??= yes), isRemembered);
    await page.goto('/');
    // Has to come before the two checks below: toBeHidden also passes for something that isn't
    // drawn yet, so on a blank page they would prove nothing.
    await expect(page.getByRole('button', { name: texts.SIGNINWITHCODE })).toBeVisible();
    await expect(page.getByText(texts.REMEMBERME)).toBeHidden();
    await expect(page.getByText(texts.ForgotPasswordTitle)).toBeHidden();
    await page.locator('#INPUT_B2B_USER_LOGIN_USERNAME').fill(learner.UserCode);
    await field(page, texts.PASSWORD).fill(learner.password);
    await field(page, texts.PASSWORD).press('Enter');
    await typeCode(page, domain);
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    await page.goto('/logout');
    // The stored mark must not bring the password back, now that the organisation no longer offers
    // to remember it.
    await expect(field(page, texts.PASSWORD)).toHaveValue('');
  });

  test('registers people with those fields, and finds an account that was begun', async ({
    page,
    domain,
  }) => {
    const input = (name: string) => page.locator(`#signUp_${name}`);
    // Uses the keyboard instead of a click; press puts the focus on the button first.
    const sendCode = () => page.getByRole('button', { name: 'Send code' }).press('Enter');
    await domain.change({ switches: { rbtSignUp: 'Yes' } });
    await page.goto('/');
    await page.getByRole('button', { name: texts.SIGNUP }).click();
    await sendCode();
    await expect(page.getByText(texts.LNAFIELDISREQUIRED)).toHaveCount(5);
    await expect(input('FullName')).toBeFocused();
    expect(await violations(page)).toEqual([]);

    await input('FullName').fill('Lee Chan');
    // Another account has this address. The message comes while the form is being filled in,
    // before anything is sent.
    await input('EmailID').fill(learner.Email);
    await expect(page.getByText(texts.EMAILIDTAKEN)).toBeVisible();
    await page.getByLabel(texts.COUNTRYCODE).selectOption('+46');
    // Types key by key, as a person would, with a hyphen and a letter among the digits. Together
    // with the country code the number ends up stored as +46701234567.
    await input('MobileNumber').pressSequentially('70-123x4567');
    await expect(input('City')).toBeDisabled();
    // Choosing a state opens the city list even when the state has no cities.
    await input('State').selectOption('Without cities');
    await expect(input('City')).toBeEnabled();
    await page.getByRole('checkbox').check();
    await sendCode();
    // The address that is taken holds the form back, not the missing city: the next send differs
    // in the address alone and goes through.
    expect(await domain.journal('POST Admin/UserManagement/User')).toHaveLength(0);

    await input('EmailID').fill('lee@mistyped.example.com');
    await sendCode();
    await expect(input('EmailOTP')).toBeFocused();
    // However late the server finds the account that was begun, there won't be a second one.
    await domain.answer('POST Admin/UserManagement/CheckUserFieldValue', { late: 1500, times: 2 });
    // The account begun with the mistyped address is to be found and corrected, not left beside a
    // new one. State and city change too, so that the stored person shows which version was kept.
    await page.getByRole('button', { name: texts.CHANGEMYDETAILS }).click();
    await input('EmailID').fill('lee@new.example.com');
    await input('State').selectOption('Skåne');
    await input('City').selectOption('Malmö');
    await sendCode();
    // The address is shown masked: of 'lee' the first and last letters stay, which gives 'l*e'.
    await expect(page.getByRole('alert')).toContainText('l*e@new.example.com');

    await expect(input('Password')).toBeDisabled();
    // No Enter and no button here: a code is checked once it is typed in. The password stays
    // disabled until the right one is there.
    await input('EmailOTP').fill('000000');
    await expect(page.getByRole('alert')).toContainText(texts.OTPENTEREDISINVALID);
    await input('EmailOTP').fill(await domain.lastCode());
    await expect(input('Password')).toBeFocused();
    const people = await domain.data<Record<string, string>[]>('users');
    // The learner and one newcomer. A third person would mean that the correction had begun a
    // second account.
    expect(people).toHaveLength(2);
    await input('Password').fill('wrong');
    await input('Password').press('Enter');
    await expect(page.getByRole('alert')).toContainText(texts.INCORRECTPWD);
    // Nobody typed a password while registering, so the domain's record is the place to read it.
    // The length checked above makes people[1] certain to exist.
    await input('Password').fill(people[1]!['password']!);
    await input('Password').press('Enter');
    await page.getByRole('dialog').getByRole('button', { name: texts.OK }).click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    // Compares the list that was read before the sign-in, so these values were stored by the
    // registration itself.
    expect(people[1]).toMatchObject({
      Email: 'lee@new.example.com',
      MobileNumber: '+46701234567',
      UserMasters: [
        { UserMaster_Name: 'State', UserMasterData_Name: 'Skåne' },
        { UserMaster_Name: 'CountryCode', UserMasterData_Name: '+46' },
        { UserMaster_Name: 'City', UserMasterData_Name: 'Malmö' },
      ],
    });

    // The next person at this computer finds nothing of theirs.
    await page.goto('/logout');
    // This person never asked to be remembered, so both fields have to be empty after the
    // sign-out.
    await expect(field(page, texts.PASSWORD)).toHaveValue('');
    await expect(page.locator('#INPUT_B2B_USER_LOGIN_USERNAME')).toHaveValue('');
  });
});

test.describe("a school's form", () => {
  test.use({
    organisation: {
      switches: {
        rbtSignUp: 'Yes',
        ddlSignUpTemplate: 'PendrelWorld - Sequenced',
        rbtIsLoginAfterSignUp: 'Yes',
      },
      data: { masters },
    },
  });

  test('asks for the language, then signs the pupil in by first name', async ({ page, domain }) => {
    await page.goto('/');
    // This form asks for a language before anything else, and no sign-up button has to be pressed,
    // which is why openForm isn't used.
    await page.getByRole('button', { name: 'English' }).click();
    await fill(page, {
      [texts.FIRSTNAME]: 'Lee',
      [texts.MOBILENUMBER]: '5550199',
      [texts.EMAILID]: 'lee@new.example.com',
      [texts.SECTION]: 'A',
    });
    // The order is needed again: the state comes before the school, and the school before the
    // class.
    await choose(page, {
      [texts.STATE]: 'Goa',
      [texts.SCHOOLNAME]: 'Hill View School',
      [texts.CLASS]: 'Class 9',
    });
    await send(page);
    await typeCode(page, domain);
    // The code alone leads into the application; this form has no step for a password.
    await expect(page).toHaveURL(/\/b2b\/elearn/);
    const [asked] = await domain.journal('GET v1/DomainSettings/Module');
    // The user name is the first name followed by the mobile number: 'Lee' and '5550199' give
    // 'Lee5550199'.
    expect(asked).toMatchObject({ user: 'Lee5550199', verdict: 'ok' });
  });
});

test.describe("an application's form", () => {
  test.use({
    organisation: {
      switches: { rbtSignUp: 'Yes', ddlSignUpTemplate: 'QZXBeacon' },
      data: { masters },
    },
  });

  test('has three steps, back and forth', async ({ page, domain }) => {
    const next = () => page.getByRole('button', { name: texts.NEXT }).click();
    await openForm(page);
    await next();
    // Just the first step is checked: three names and addresses to type and four lists, which
    // makes seven. The fields of the later steps aren't counted yet.
    await expect(page.getByText(texts.MASTERDATAMISSING)).toHaveCount(7);
    await fill(page, {
      [texts.FIRSTNAME]: 'Lee',
      [texts.LASTNAME]: 'Chan',
      [texts.EMAILID]: 'lee@new.example.com',
    });
    await choose(page, {
      [texts.COUNTRY]: 'Sweden',
      [texts.STATE]: 'Skåne',
      [texts.CITY]: 'Malmö',
      [texts.MARITALSTATUS]: 'Single',
    });
    await next();
    // The months are left out, so next must not leave this step but put the focus on the missing
    // list.
    await choose(page, {
      [texts.QUALIFICATION]: 'Master',
      [texts.JOBTITLE]: 'Engineer',
      [texts.EXPERIENCEYEARS]: '2',
    });
    await next();
    await expect(field(page, texts.EXPERIENCEMONTHS)).toBeFocused();
    await choose(page, { [texts.EXPERIENCEMONTHS]: '6' });
    await next();
    await page.getByRole('button', { name: texts.BACK }).click();
    // 382 is the value of the option chosen as 'Engineer'. Going back one step must not lose it,
    // and next then works without any new choice.
    await expect(field(page, texts.JOBTITLE)).toHaveValue('382');
    await next();
    await choose(page, { [texts.REFERENCE]: 'A friend' });
    await send(page);
    await expect(field(page, texts.CODE)).toBeFocused();
    const [sent] = await domain.journal('POST v1/B2BUser/Registration');
    // One text gathers the lists of all three steps as name#value pairs with commas between them.
    // A field left empty keeps its name, as 'Previous Company#' shows.
    expect(sent!.body).toMatchObject({
      MasterData:
        'Country#Sweden,State#Skåne,City#Malmö,Previous Company#,Job Title#Engineer,' +
        'Education Qualification#Master,Marital Status#Single,Year(s)#2,Month(s)#6,References#A friend',
    });
  });
});

test.describe("a programme's form", () => {
  test.use({
    organisation: {
      users: [{ ...learner, MobileNumber: '5550100', UserCode: '5550100' }],
      switches: { rbtSignUp: 'Yes', ddlSignUpTemplate: '35Tolvek' },
      data: { masters },
    },
  });

  test('opens at once, and knows people by their mobile number', async ({ page }) => {
    await page.goto('/');
    // The form is open as soon as the page loads. The city is a field to type in here, so it goes
    // through fill, while the country is still a list. The address is new and only the number
    // belongs to an account.
    await fill(page, { ...newcomer, [texts.MOBILENUMBER]: '5550100', [texts.CITY]: 'Malmö' });
    await choose(page, { [texts.COUNTRY]: 'Sweden' });
    await send(page);
    await expect(page.getByRole('alert')).toContainText(`5550100 ${texts.MOBILEEXISTS}`);
  });
});

// In the blocks above these two forms come up without the sign-up button, one at once and one
// after the language. When nobody new is taken, both have to give way to the sign-in.
for (const template of ['35Tolvek', 'PendrelWorld - Sequenced']) {
  test.describe(`an organisation with the form "${template}" that takes nobody new`, () => {
    test.use({ organisation: { switches: { rbtSignUp: 'No', ddlSignUpTemplate: template } } });

    test('begins with the sign-in', async ({ page }) => {
      await page.goto('/');
      const signIn = page.getByRole('heading', { name: texts.SIGNIN });
      const english = page.getByRole('button', { name: 'English' });
      // isVisible answers at once without waiting, so this line first waits until either the
      // heading or the language button is there. Without it the button could be missed while the
      // page is still loading.
      await expect(signIn.or(english)).toBeVisible();
      if (await english.isVisible()) await english.click();
      await expect(signIn).toBeVisible();
      await expect(page.getByRole('button', { name: texts.SIGNUP })).toBeHidden();
    });
  });
}

test.describe("a recruiter's form", () => {
  test.use({
    organisation: {
      switches: {
        rbtSignUp: 'Yes',
        ddlSignUpTemplate: 'Parvell - Hevandra',
        txtMinimumUserAge: '18.0',
        txtMaximumUserAge: '60.0',
      },
      data: { eventLocations: [{ LocationID: 4, LocationName: 'Pune' }] },
    },
  });

  test('tells candidates what they sign in with', async ({ page }) => {
    await openForm(page);
    // Today as the date of birth makes the candidate 0 years old, below the minimum of 18. The
    // first ten characters of the ISO time are the yyyy-mm-dd that a date field takes.
    await fill(page, {
      [texts.FIRSTNAME]: 'Lee',
      [texts.MIDDLENAME]: 'May',
      [texts.DATEOFBIRTH]: new Date().toISOString().slice(0, 10),
      [texts.MOBILENUMBER]: '5550199',
      [texts.EMAILID]: 'lee+jobs@new.example',
    });
    await choose(page, { [texts.LOCATION]: 'Pune' });
    await send(page);
    await expect(page.getByText(texts.BIRTHDATEOUTSIDE)).toBeVisible();
    // Only the date is filled in again; the rest has to be still there for this send to succeed.
    await fill(page, { [texts.DATEOFBIRTH]: '1999-05-01' });
    await send(page);
    await expect(page.getByRole('dialog')).toContainText(/ZVK-PUN-\d{6}/);
    // Two buttons have the same name. The one in the dialog closes the message and the one on the
    // page signs in, with nothing typed in between, so the form must already hold what the
    // candidate needs.
    await page.getByRole('dialog').getByRole('button', { name: texts.SIGNIN }).click();
    await page.getByRole('button', { name: texts.SIGNIN }).click();
    await expect(page).toHaveURL(/\/b2b\/elearn/);
  });
});
