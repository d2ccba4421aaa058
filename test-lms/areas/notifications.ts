/*
 * Keeps a domain's notifications in one shared list and answers a user's calls about them. Each
 * row holds the codes of those who have read or removed it, so removing hides a row from one user
 * and leaves it for the others. mark() writes these codes, and both the counts and the paged list
 * start from visibleTo(), which leaves out removed rows. The call that brings a store time answers
 * 'Success' and keeps nothing.
 */
import { domainData, type Domain } from '../domain.ts';
import { refuse, type Call, type Calls } from '../call.ts';

interface Notification {
  Ref_Notification_ID: number;
  Category: string;
  Module: string;
  Massage: string;
  CreatedOnInDays: string;
  /** Codes of the users who have read or removed it. */
  readBy?: string[];
  removedBy?: string[];
}

const notificationsOf = domainData<Notification[]>('notifications', () => []);

const visibleTo = (domain: Domain, userCode: string) =>
  notificationsOf(domain).filter(({ removedBy }) => !removedBy?.includes(userCode));

const mark = (field: 'readBy' | 'removedBy') => (call: Call) => {
  const id = call.number('NotificationID');
  const found = notificationsOf(call.domain).find((one) => one.Ref_Notification_ID === id);
  if (!found) refuse(404, `No notification ${id}`);
  // Marking twice adds the code twice, which does no harm, as readers only ask whether it is
  // included.
  found[field] = [...(found[field] ?? []), call.user.UserCode];
  return 'Success';
};

export const notifications: Calls = {
  'GET v1/Notification/CountAndCategories?DomainID=': ({ domain, user }) => {
    const counts = new Map<string, number>();
    for (const { Category, readBy } of visibleTo(domain, user.UserCode)) {
      const unread = readBy?.includes(user.UserCode) ? 0 : 1;
      // Read rows add 0 rather than being skipped, so a category whose rows are all read still
      // appears, with the count 0.
      counts.set(Category, (counts.get(Category) ?? 0) + unread);
    }
    return [...counts].map(([Category, NotificationCount]) => ({ Category, NotificationCount }));
  },
  'GET v1/Notification/CategoryWise?DomainID=&Category=&StartIndex=&Count=': ({
    domain,
    user,
    text,
    number,
  }) =>
    visibleTo(domain, user.UserCode)
      .filter(({ Category }) => Category === text('Category'))
      .slice(number('StartIndex'), number('StartIndex') + (number('Count') || 10))
      .map((notification) => ({
        ...notification,
        IsRead: notification.readBy?.includes(user.UserCode) ?? false,
        readBy: undefined,
        removedBy: undefined,
      })),
  'POST v1/Notification/IsRead {DomainID, NotificationID}': mark('readBy'),
  'POST v1/Notification/Remove {DomainID, NotificationID}': mark('removedBy'),
  'POST v1/Notification/NotificationStoreDateTime?Ref_User_ID=&Ref_Domain_ID=&Store_Date_Time=':
    () => 'Success',
};
