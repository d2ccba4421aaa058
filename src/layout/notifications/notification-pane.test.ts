/*
 * Checks the badge on the bell and the list under it, by the pane's own values and by the requests
 * that reach the prepared server. The shared open function signs a learner in with a given news
 * count and list of rows, and returns the pane together with the record of requests.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { NotificationPane } from './notification-pane';
import type { NotificationEntry } from './notification-service';

const entry = (id: number, Module = 'Forum'): NotificationEntry => ({
  Ref_Notification_ID: id,
  Module,
  Massage: 'News',
  CreatedOnInDays: 'Today',
  IsRead: false,
});

function open(count: number, rows: unknown = [1, 2, 3, 4, 5].map((id) => entry(id))) {
  const learner = signIn({
    answers: {
      CountAndCategories: [{ Category: 'User', NotificationCount: count }],
      CategoryWise: rows,
    },
    providers: [NotificationPane],
  });
  return { ...learner, pane: TestBed.inject(NotificationPane) };
}

describe('the bell', () => {
  it('tells the server of the first look after news, and of no other', async () => {
    const { pane, asked } = open(5);
    await pane.getNotificationCount();
    // The count is shown with two digits.
    expect(pane.badge()).toBe('05');
    await pane.look();
    await pane.look();
    expect(pane.badge()).toBe('');
    expect(asked('StoreDateTime')).toHaveLength(1);
    // The address ends in a time of day, with an encoded blank before AM or PM.
    expect(asked('StoreDateTime')[0]?.path).toMatch(/Ref_User_ID=7&Ref_Domain_ID=1&.*%20[AP]M$/);
    // A new count with news makes the next look worth telling again, which brings the second
    // request.
    await pane.getNotificationCount();
    await pane.look();
    expect(asked('StoreDateTime')).toHaveLength(2);
  });

  it('is silent about what the learner has looked at before the count came', async () => {
    const { pane } = open(5);
    // Not awaited, so the look comes before the count. The category still arrives, but the badge
    // stays empty.
    const counted = pane.getNotificationCount();
    await pane.look();
    await counted;
    expect([pane.countAndCategory().length, pane.badge()]).toEqual([1, '']);
  });

  it('tells of the first look on this device also when there is no news', async () => {
    const { pane, asked } = open(0);
    // Set by hand, so that the look is reported although the count is 0.
    localStorage.setItem('notificationFirstClick', '1');
    await pane.getNotificationCount();
    await pane.look();
    expect(asked('StoreDateTime')).toHaveLength(1);
  });
});

describe('the list under the bell', () => {
  it('grows by five, and starts anew with each category and each look', async () => {
    const { pane, asked } = open(0);
    await pane.getNotification('Manager', 5);
    await pane.viewMoreNotification();
    // Five more rows are fetched by asking for ten from the start, not for the next five.
    expect(asked('CategoryWise').at(-1)?.path).toContain('Category=Manager&StartIndex=0&Count=10');
    await pane.look();
    expect(asked('CategoryWise').at(-1)?.path).toContain('Category=User&StartIndex=0&Count=5');
    expect([pane.currentCategory(), pane.count()]).toEqual(['User', 5]);
  });

  it('marks what was opened as read', async () => {
    const { pane, asked } = open(0);
    await pane.look();
    await pane.open(entry(3, 'Payroll'));
    expect(asked('IsRead')[0]?.body).toEqual({ DomainID: '1', NotificationID: 3 });
    // One request came from the look, the second from opening the entry, which loads the list
    // again.
    expect(asked('CategoryWise')).toHaveLength(2);
  });

  it('keeps its rows when the server fails, but never under the name of another category', async () => {
    // Each request takes the next answer: one row first, then two failures.
    const rows: unknown[] = [[entry(1)], new Error('down'), new Error('down')];
    const { pane } = open(0, () => rows.shift());
    await pane.look();
    // The first failure is for the category already shown, so its one row stays. The second is for
    // another category, so the list is emptied. After both, the failure is marked and the pane is
    // no longer busy.
    for (const [category, count] of [
      ['User', 1],
      ['Manager', 0],
    ] as const) {
      await pane.getNotification(category, 5);
      expect(pane.notificationData()).toHaveLength(count);
      expect([pane.hasFailed(), pane.busy()]).toEqual([true, false]);
    }
  });
});
