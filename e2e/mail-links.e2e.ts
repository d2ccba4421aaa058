// Each link in the server's mails, opened in a fresh browser by somebody who isn't signed in.
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import { expect, test } from './fixture';

test.use({ organisation: { demo: true } });

test('mailed links do what their mail promised', async ({ page, domain, expectProblem }) => {
  expectProblem(/503/);
  // Goes back to the mailbox for each link, as the previous click may have left it. The first
  // match is taken because a click on several matches would throw.
  const open = async (name: string | RegExp) => {
    await page.goto(`${domain.url}/__mailbox`);
    await page.getByRole('link', { name }).first().click();
  };

  await open('Unsubscribe');
  await expect(page.getByText('You have unsubscribed')).toBeVisible();
  await open('Review your course: yes');
  await expect(page.getByText('Your answer has arrived')).toBeVisible();
  // The arrays must match in length too, so exactly one reminder and one token may be there.
  expect(await domain.data('mailLinks')).toMatchObject({
    reminders: [{ answer: 'I want to Review' }],
    tokens: [{ isUnsubscribed: true }],
  });

  // Listening starts before the click, so that a quick download isn't missed.
  const report = page.waitForEvent('download');
  await open(/^Report .*December/);
  expect((await report).suggestedFilename()).toBe('Courses in December.csv');
  await expect(page.getByText('being downloaded')).toBeVisible();

  // The first answer fails; the account opens all the same, and the sign-in follows.
  await domain.answer('GET v1/B2BUser/RegistrationConfirmation', { status: 503, times: 1 });
  // With times set to 1 only the first confirmation gets the 503, so "Try again" meets the usual
  // answer.
  await open('Open your account');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Your account is active')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
});

test('an exported file goes to its owner alone', async ({ page, domain }) => {
  const mailLinks = await domain.data<{ files: { Email: string }[] }>('mailLinks');
  // Only the first file gets a new owner. The other files and the rest of mailLinks are carried
  // over unchanged.
  const [file, ...others] = mailLinks.files;
  // Letters outside ASCII on both sides of the @ show that the address survives its way to the
  // server and still matches.
  const owner = 'jörg@müller.example';
  await domain.change({
    data: { mailLinks: { ...mailLinks, files: [{ ...file, Email: owner }, ...others] } },
  });
  await page.goto(`${domain.url}/__mailbox`);
  await page.getByRole('link', { name: /Learners of Acme/ }).click();
  const email = page.getByLabel('Email');
  await email.fill('maya@else.example');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText("isn't meant for that address")).toBeVisible();
  await expect(email).toHaveValue('maya@else.example');

  // The context is watched instead of the page, so the response counts even if another tab
  // receives it.
  const download = page.context().waitForEvent('response', (answer) => /\.csv$/.test(answer.url()));
  await email.fill(owner);
  await page.getByRole('button', { name: 'Yes' }).click();
  expect((await download).status()).toBe(200);
  await expect(page.getByText('mailed you its password')).toBeVisible();
  // The empty object matches whatever the second file holds, but the list must still have two
  // entries.
  await expect
    .poll(() => domain.data('mailLinks'))
    .toMatchObject({ files: [{ isPasswordMailed: true }, {}] });
});

test('damaged and made-up links say so, and lead to the start', async ({ page, domain }) => {
  // Each kind of link has to end at the same message, and its way out at a password field.
  for (const link of ['confirmation/made-up', 'unsubscribe/made-up', 'downloadexcel/made-up']) {
    await page.goto(`${domain.url}/${link}`);
    await expect(page.getByText(texts.INVALIDLINK)).toBeVisible();
    await page.getByRole('link', { name: texts.GO_TO_START_PAGE }).click();
    await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
  }
});

test('a new account is opened beside somebody who is signed in', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn('maya');
  await page.goto(`${domain.url}/__mailbox`);
  await page.getByRole('link', { name: 'Open your account' }).click();
  await expect(page.getByText(texts.ACTIVATEDBESIDEOTHER)).toBeVisible();
  // Although maya is still signed in, this link must lead to a password field, so that the owner
  // of the new account can sign in.
  await page.getByRole('link', { name: texts.SIGNIN, exact: true }).click();
  await expect(page.getByLabel(texts.PASSWORD, { exact: true })).toBeVisible();
});
