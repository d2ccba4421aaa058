// What the links in the server's mails lead to; /__mailbox shows one mail of each kind.
import { accept, type Calls, everybody, type Pages } from '../call.ts';
import { base64, domainKey, encipher } from '../ciphers.ts';
import { type Domain, domainData, usersOf } from '../domain.ts';
import { link, page } from '../html.ts';
import { uploadsOf } from './file-store.ts';

/**
 * One shape for two lists that are searched differently: files by `id` and then by `Email`,
 * reports by `id` or, without one, by `uniqueID`. That is why only the path is required.
 */
interface MailedFile {
  id?: number;
  uniqueID?: string;
  Email?: string;
  /**
   * Serves as the key into the domain's uploads and as the label in the mailbox.
   */
  path: string;
  isExpired?: boolean;
  isPasswordMailed?: boolean;
}

interface MailLinks {
  accounts: { RowGUID: string; isOpen: boolean }[];
  files: MailedFile[];
  reports: MailedFile[];
  reminders: { id: number; answer?: string }[];
  tokens: { token: string; isUnsubscribed: boolean }[];
}
/**
 * The handlers below look entries up and change them, but add none. While these lists are empty,
 * each lookup ends in its "not found" answer.
 */
const mailLinksOf = domainData<MailLinks>('mailLinks', () => ({
  accounts: [],
  files: [],
  reports: [],
  reminders: [],
  tokens: [],
}));

/** Puts the file where its address leads, and says which that is. */
function handOver(domain: Domain, { path }: MailedFile): string {
  // Only a path without an upload gets the sample table. Content that is already there stays, so a
  // second download hands over the same file.
  uploadsOf(domain)[path] ??= base64('Name,Course,Status\nZoë Łuk,Fire safety,Completed\n');
  // Encoding for an address comes first, so that base64 sees plain ASCII even for a name with
  // accents: "a b.csv" goes in as "a%20b.csv". A reader has to undo the two in reverse order.
  return base64(encodeURIComponent(path));
}

export const mailLinks: Calls = {
  'GET v1/B2BUser/RegistrationConfirmation?RowGUID=': accept(everybody, ({ domain, text }) => {
    const account = mailLinksOf(domain).accounts.find((row) => row.RowGUID === text('RowGUID'));
    // Opening an account again changes nothing and still answers true; an unknown RowGUID answers
    // false.
    if (account) account.isOpen = true;
    return account !== undefined;
  }),
  'GET Admin/User/downloadfile?FileId=&User=': accept(everybody, ({ domain, text, number }) => {
    const file = mailLinksOf(domain).files.find(({ id }) => id === number('FileId'));
    // Expiry is looked at before the address, so an expired file and an unknown id get the same
    // answer, whoever asks. Refusals are plain texts in place of the path.
    if (!file || file.isExpired) return 'Download link expired.';
    return file.Email === text('User') ? handOver(domain, file) : 'User Not found!';
  }),
  'GET Admin/User/ImportPasswordMailSent?FileId=&User=': accept(everybody, ({ domain, number }) => {
    const file = mailLinksOf(domain).files.find(({ id }) => id === number('FileId'));
    // The flag is set only on a known file, but the answer is true either way.
    if (file) file.isPasswordMailed = true;
    return true;
  }),
  'GET Admin/AdminReport/DownloadReport?Ref_Domain_ID=&UniqueID=&Ref_ReportDetails_ID=': accept(
    everybody,
    ({ domain, text, number }) => {
      const id = number('Ref_ReportDetails_ID');
      // An id of 0 counts as none, and the search goes by UniqueID instead. The mailbox builds its
      // report links by the same choice.
      const report = mailLinksOf(domain).reports.find((row) =>
        id ? row.id === id : row.uniqueID === text('UniqueID'),
      );
      return report && !report.isExpired ? handOver(domain, report) : 'Link Expired';
    },
  ),
  'POST Admin/V2/Shared/ManageReviewReminder {DomainID, ReviewReminderIDs, Action, ReminderResponse}':
    accept(everybody, ({ domain, body }) => {
      const { ReviewReminderIDs, ReminderResponse } = body as Record<string, string>;
      // The text is read as one number: "12" finds reminder 12, while a text that is no number
      // becomes NaN, equals no id and ends in NOTFOUND.
      const reminder = mailLinksOf(domain).reminders.find(
        ({ id }) => id === Number(ReviewReminderIDs),
      );
      if (!reminder) return 'NOTFOUND';
      // A later response replaces the earlier one.
      reminder.answer = ReminderResponse;
      return 'REMINDERRESPONSE';
    }),
  'POST v2/Communication/Unsubscribe?domainID=&unsubscribeLink=': accept(
    everybody,
    ({ domain, text }) => {
      const mail = mailLinksOf(domain).tokens.find(
        ({ token }) => token === text('unsubscribeLink'),
      );
      if (!mail) return 'INVALID_LINK';
      // The entry stays in the list, so following the link again succeeds again rather than giving
      // INVALID_LINK.
      mail.isUnsubscribed = true;
      return 'USER_UNSUBSCRIBED';
    },
  ),
};

/** Two of those who have never signed in. */
const newcomersOf = (domain: Domain) =>
  usersOf(domain)
    .filter(({ password }) => !password)
    .slice(0, 2);

export const mailLinkPages: Pages = {
  '/__mailbox': ({ domain }) => {
    const { accounts, files, reports, reminders, tokens } = mailLinksOf(domain);
    // Reminder links carry the id in base64 twice, unlike the file links with their single round:
    // 7 becomes "Nw==", then "Tnc9PQ==", and in the address "Tnc9PQ%3D%3D".
    const twice = (id: number) => encodeURIComponent(base64(base64(String(id))));
    // Base64 can hold "/", "+" and "=", so encoded values are escaped once more to stay within one
    // segment of the path. Each reminder yields two links, which differ in the 1 or 0 before the
    // id.
    const links = [
      ...newcomersOf(domain).map(({ FirstName, UserCode }) =>
        link(
          `/setnewpassword/${encodeURIComponent(base64(encipher(domainKey(domain), UserCode)))}`,
          `Welcome, ${FirstName}: choose your password`,
        ),
      ),
      ...accounts.map(({ RowGUID }) => link(`/confirmation/${RowGUID}`, 'Open your account')),
      ...files.map(({ id, Email, path }) =>
        link(`/downloadexcel/${encodeURIComponent(base64(String(id)))}`, `${path} for ${Email}`),
      ),
      ...reports.map(({ id, uniqueID, path }) =>
        link(
          `/downloadreportexcel/${id ? encodeURIComponent(base64(String(id))) : uniqueID}`,
          `Report ${path}`,
        ),
      ),
      ...reminders.flatMap(({ id }) => [
        link(`/spocresponse/1/${twice(id)}`, 'Review your course: yes'),
        link(`/spocresponse/0/${twice(id)}`, 'Review your course: no change'),
      ]),
      ...tokens.map(({ token }) =>
        link(`/unsubscribe/${encodeURIComponent(token)}`, 'Unsubscribe'),
      ),
    ];
    return page('Mailbox', `<ul>${links.join('')}</ul>`);
  },
};
