// One journey for every way into a session: to the page that was asked for, through a time-out in two tabs, out, and on
// to the next person at the same machine.
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/en.json' with { type: 'json' };
import type { User } from '../test-lms/domain.ts';
import { closeMessage, type Domain, expect, type Organisation, test } from './fixture';

const minute = 60_000;

/**
 * What an entry needs to sign somebody in. `who` can be swapped while page and domain stay, which
 * is how the next person gets in at the end of the journey.
 */
interface Visit {
  page: Page;
  domain: Domain;
  who: User;
}

/** Signs somebody in at the page that stands there. */
type Entry = (visit: Visit) => Promise<unknown>;

/**
 * One row of the table below. `user` must be the `UserCode` of somebody in the demo data of that
 * area, since the test looks the person up by it and takes for granted that they are found.
 */
interface Way {
  name: string;
  area: 'b2b' | 'b2c';
  user: string;
  switches?: Organisation['switches'];
  /** From nothing to the page that is asked for, which no link of ours may open by itself. */
  start?: (visit: Visit, asked: string) => Promise<unknown>;
  enter: Entry;
  /** What a time-out and a sign-out lead to, where that is another entry. */
  again?: Entry;
}

const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
/**
 * `exact` matters only for a string; a pattern such as `/^Employee/` decides for itself how much
 * of the name must fit.
 */
const press = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .first()
    .click();

const byPassword: Entry = async ({ page, who }) => {
  await page.locator('input[autocomplete="username"]').first().fill(who.UserCode);
  await field(page, texts.PASSWORD).fill(who.password);
  await field(page, texts.PASSWORD).press('Enter');
};

const byCode: Entry = async ({ page, domain, who }) => {
  await press(page, texts.SIGNINWITHCODE);
  await page.getByLabel(texts.USERNAMEEMAILID).fill(who.UserCode);
  await page.getByLabel(texts.USERNAMEEMAILID).press('Enter');
  // The code is read only once its field is there. Asked for earlier, `lastCode` might not know
  // the new one yet, and this entry runs up to three times in a journey, so an older code may well
  // exist.
  await expect(field(page, texts.CODE)).toBeVisible();
  await field(page, texts.CODE).fill(await domain.lastCode());
  await field(page, texts.CODE).press('Enter');
};

const atCompany: Entry = async ({ page, who }) => {
  await press(page, 'Company account');
  // The company's page lists people by full name. The next person shares the surname but is called
  // Zoe, so the link still fits one of the two only.
  const person = page.getByRole('link', { name: `${who.FirstName} ${who.LastName}` });
  await expect(person).toBeVisible();
  // A second factor takes its time, and no page of ours is open meanwhile.
  await page.evaluate(() => localStorage.setItem('closeTime', String(new Date(0))));
  await person.click();
};

const byPin: Entry = async ({ page, who }) => {
  const email = field(page, 'Email');
  const investor = page.getByRole('button', { name: /^Investor/ });
  // Either the choice of "Investor" or the question for the email may stand here. `isVisible` does
  // not wait, so without this line it could say no too early and the click would be left out.
  await expect(email.or(investor).first()).toBeVisible();
  if (await investor.isVisible()) await investor.click();
  await email.fill(who.UserCode);
  await press(page, 'Continue');
  await field(page, 'M-PIN').fill(who.password);
  await press(page, 'Sign in');
};

const byPortal: Way['start'] = async ({ page, who }, asked) => {
  // The portal wants the page without its area: `/b2b/support` is passed on as `support`.
  await page.goto(`/__portal?page=${encodeURIComponent(asked.replace(/^\/b2[bc]\//, ''))}`);
  // The links of a person are in the list that directly follows the heading with their name.
  const person = page.locator(`h2:text-is("${who.FirstName} ${who.LastName}") + ul`);
  await person.getByRole('link', { name: 'unique id', exact: true }).click();
};

const byMail: Way['start'] = async ({ page, domain, who }, asked) => {
  // `uniqueID` is what the address opened below ends in; `URL` again goes without the area, as
  // `support`.
  const link = { uniqueID: 'abc', UserCode: who.UserCode, URL: asked.replace(/^\/b2[bc]\//, '') };
  await domain.change({ data: { deepLinks: [link] } });
  await page.goto('/deeplinkurl/abc');
};

/**
 * Only the first entry asks who somebody is. After a time-out or a sign-out the password is asked
 * for directly, hence `again: byPassword` in this way's row.
 */
const employee: Entry = async (visit) => {
  await press(visit.page, /^Employee/);
  await byPassword(visit);
};

/**
 * Unlike the portal and the mail, this address takes the whole path, area included: `/b2c/support`
 * becomes `%2Fb2c%2Fsupport`.
 */
const ofPartner: Way['start'] = ({ page }, asked) =>
  page.goto(`/b2cthirdpartylogin/harbour?returnUrl=${encodeURIComponent(asked)}`);

/**
 * `as const` keeps `area` the literal `'b2b'`; as a plain string it would not fit `Way` once it is
 * spread into a row.
 */
const staff = { area: 'b2b', user: 'maya' } as const;
const investor = { area: 'b2c', user: 'nora@mail.example' } as const;
const adfs = { rbtADFSSSO: 'Yes', txtADFSButtonName: 'Company account', txtSSOAPPID: 'learner' };
/**
 * For ways whose `start` already opens the session. Such a row needs an `again` of its own, or the
 * default would make this the entry after a time-out, too.
 */
const nothing: Entry = async () => undefined;

const ways: Way[] = [
  { name: 'a password', ...staff, enter: byPassword },
  { name: 'a code', ...staff, switches: { rbtOTPbasedLogin: 'Yes' }, enter: byCode },
  { name: "the company's server", ...staff, switches: adfs, enter: atCompany },
  { name: 'a portal', ...staff, start: byPortal, enter: nothing, again: byPassword },
  { name: 'a mailed link', ...staff, start: byMail, enter: byPassword },
  { name: 'an M-PIN', ...investor, enter: byPin },
  { name: "a consumers' portal", ...investor, start: byPortal, enter: nothing, again: byPin },
  { name: 'a mailed link to a consumer', ...investor, start: byMail, enter: byPin },
  { name: "the employees' entry", area: 'b2c', user: 'emma', enter: employee, again: byPassword },
  { name: "a partner's page", area: 'b2c', user: 'paul', start: ofPartner, enter: byPassword },
];

const account = (page: Page) => page.getByRole('button', { name: /^My account/ }).first();

for (const { name, area, user, switches, start, enter, again = enter } of ways) {
  test.describe(`by ${name}`, () => {
    test.use({ organisation: { demo: area === 'b2b' ? true : 'consumers', switches } });

    test(`somebody comes to their page, back to it after a time-out, and out (${area})`, async ({
      page,
      context,
      domain,
      pass,
      expectProblem,
    }) => {
      test.slow();
      expectProblem(/./);
      const users = await domain.data<User[]>('users');
      const who = users.find(({ UserCode }) => UserCode === user)!;
      // A copy of the first person, so the password is the same and each entry works unchanged.
      // The new code (`zoe-maya` for `maya`) tells the two apart at the sign-in, the first name on
      // the page.
      const next = {
        ...who,
        id: 900,
        UserCode: `zoe-${user}`,
        Email: `zoe-${who.Email}`,
        FirstName: 'Zoe',
      };
      await domain.change({ users: [...users, next] });
      const visit = { page, domain, who };
      const asked = `/${area}/support`;
      const txtADFSHostUrl = `${domain.url}/__company`;
      // The company's address hangs on the domain of the running test, so it cannot stand in the
      // table above.
      await domain.change({ switches: { txtSessionTimeout: '20', txtADFSHostUrl } });
      await (start ? start(visit, asked) : page.goto(`${asked}?from=mail`));
      await enter(visit);
      // The query is optional, because only ways without a `start` were opened with `?from=mail`;
      // for those it may survive the sign-in.
      await expect(page).toHaveURL(new RegExp(`${asked}(\\?from=mail)?$`), { timeout: 30_000 });
      await expect(account(page)).toBeVisible();

      // A second tab of the same context shares cookies and storage, so it is signed in without an
      // entry.
      const other = await context.newPage();
      await other.goto(`/${area}/elearn`);
      await expect(account(other)).toBeVisible();
      // One minute more than the 20 set as the time-out above.
      await pass(21 * minute);
      for (const tab of [page, other]) await closeMessage(tab, 'You were away');
      // Only the first tab signs in again. The second has to be back on its own page by that
      // alone.
      await again(visit);
      await expect(page).toHaveURL(new RegExp(`${asked}(\\?from=mail)?$`), { timeout: 30_000 });
      await expect(other).toHaveURL(new RegExp(`/${area}/elearn$`));

      await account(page).click();
      await press(page, texts.SIGN_OUT);
      for (const tab of [page, other]) await expect(account(tab)).toBeHidden();
      await again({ ...visit, who: next });
      await expect(account(page)).toHaveAttribute('aria-label', /Zoe/);
    });
  });
}
