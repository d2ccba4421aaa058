// The page frame: modules, announcements, walkthrough, search history.
import { domainData } from '../domain.ts';
import { accept, type Calls } from '../call.ts';

interface Announcement {
  Ref_User_Announcements_Id: number;
  AnnouncementType: string;
  Message: string;
  Attachment: string;
  ButtonLabel: string;
  /** Codes of the users who have read it. */
  readBy?: string[];
}

/**
 * One row stands for one user, stage and platform together. Saving looks for that trio before it
 * adds a row, and "done" goes from false to true but not back.
 */
interface Walkthrough {
  user: string;
  stage: string;
  platform: string;
  done: boolean;
}

const modulesOf = domainData('modules', () => [
  { Name: 'ELEARN', title: 'Courses', path: '/elearn', iconClass: 'icon-elearn', type: 'User' },
]);
const announcementsOf = domainData<Announcement[]>('announcements', () => []);
const walkthroughsOf = domainData<Walkthrough[]>('walkthroughs', () => []);
const searchesOf = domainData('searches', () => ({ user: [] as string[], domain: [] as string[] }));
const ordersOf = domainData<unknown[]>('orders', () => []);
const relationshipsOf = domainData<unknown[]>('relationships', () => []);

/** The server wants the whole row, whatever it reads of it. */
const walkthroughRow =
  '{Ref_User_ID, Ref_Domain_ID, Stage, Platform, Status, Ref_UserWalkthroughStatus_ID, ' +
  'UserWalkthroughStatus_Code, Walkthrough_Code, Walkthrough_Caption, IsWalkthroughDone, ' +
  'Created_By, Created_Datetime, Modified_By, Modified_Datetime, Is_Active, Is_Deleted}';

/**
 * Each entry gets the mark in front of it, the first one too: "a" and "b" become " #| a #| b". An
 * empty list gives an empty text.
 */
const joined = (entries: string[]) => entries.map((entry) => ` #| ${entry}`).join('');

/**
 * The handlers that depend on a person take the user from the call and leave the user ids and
 * codes in the request unread. Rows are matched by UserCode, so that code has to stay the same for
 * read marks and walkthroughs to be found again.
 */
export const frame: Calls = {
  'GET v1/DomainSettings/Module?DomainID=': ({ domain }) => modulesOf(domain),

  'POST v2/Communication/GetUserAnnouncements {objAnnouncement: {Ref_User_Id, Ref_Domain_ID, UserCode}}':
    ({ domain, user }) => ({
      objAnnouncementList: announcementsOf(domain)
        .filter(({ readBy }) => !readBy?.includes(user.UserCode))
        .map((announcement) => ({ ...announcement, readBy: undefined })),
    }),
  'POST v2/Communication/UpdateUserAnnouncementsReadStatus {objAnnouncement: {Ref_User_Id, Ref_Domain_ID, UserCode, Ref_User_Announcements_Id}}':
    ({ domain, user, body }) => {
      // A body without objAnnouncement falls back to an empty object. The id is then NaN, which
      // equals no announcement's id, so the answer is Status 0 and nothing changes.
      const { objAnnouncement = {} } = body as { objAnnouncement?: Partial<Announcement> };
      const id = Number(objAnnouncement.Ref_User_Announcements_Id);
      const found = announcementsOf(domain).find((one) => one.Ref_User_Announcements_Id === id);
      // The list is missing until the first reader, hence the fallback. Telling of the same
      // announcement twice adds the code twice, which makes no difference to the includes() test
      // that hides read announcements.
      if (found) found.readBy = [...(found.readBy ?? []), user.UserCode];
      return { Status: found ? 1 : 0 };
    },

  'GET v1/User_Competency/WalkthroughStatus?Ref_Domain_ID=&Ref_User_ID=&Stage=': ({
    domain,
    user,
    text,
  }) =>
    walkthroughsOf(domain)
      .filter((one) => one.user === user.UserCode && one.stage === text('Stage'))
      .map(({ stage, platform, done }) => ({
        Walkthrough_Caption: stage,
        Platform: platform,
        IsWalkthroughDone: done ? 1 : 0,
      })),
  [`POST v1/User_Competency/SaveWalkthroughStatus ${walkthroughRow}`]: ({ domain, user, text }) => {
    // The status arrives as text, and just the exact word "true" counts as done.
    const [stage, platform, done] = [text('Stage'), text('Platform'), text('Status') === 'true'];
    // The platform is part of the match, so finishing a stage on one platform leaves the same
    // stage open on another.
    const known = walkthroughsOf(domain).find(
      (one) => one.user === user.UserCode && one.stage === stage && one.platform === platform,
    );
    // A finished walkthrough stays finished: a stored true followed by a "false" remains true,
    // while a stored false takes whatever comes.
    if (known) known.done ||= done;
    else walkthroughsOf(domain).push({ user: user.UserCode, stage, platform, done });
    return 'Success';
  },

  'GET v2/Shared/MostSearchedText?DomianID=&SearchedBy=': ({ domain }) => [
    {
      UserMostSearchedText: joined(searchesOf(domain).user),
      DomainMostSearchedText: joined(searchesOf(domain).domain),
    },
  ],
  'GET v1/User/Relationship?DomainID=': ({ domain }) => relationshipsOf(domain),
  'GET v1/UserAuthentication/Order?DomainID=&UserSessionID=': accept(['plain'], ({ domain }) =>
    ordersOf(domain),
  ),
};
