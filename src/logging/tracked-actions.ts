import { inject } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { AnalyticsService } from './analytics-service';
import type { EventLog } from './event-log';
import type { AnalyticsEvent } from './tables/analytics-events';
import { pageViews } from './tables/page-views';

type Fields = Record<string, string>;

const emptyRecord = {
  arn: '',
  euin: '',
  trigger: '',
  event: '',
  module: '',
  category: '',
  action: '',
  label: '',
  message: '',
  comments: '',
  qmy_user_type: '',
  qmy_user_id: '',
  qmy_email: '',
  qmy_mobile: '',
};

/** Fields that the session fills; the caller's own value counts where the session has none. */
const contactFields = ['arn', 'euin', 'qmy_email', 'qmy_mobile'];

/** What the analytics services get of an action; `user` holds what the session knows. */
export function analyticsRecord(row: AnalyticsEvent, extra: Fields, user: Fields): Fields {
  const { qmy_user_type = '', qmy_user_id = '' } = user;
  const record: Fields = { ...emptyRecord, ...row, ...extra, qmy_user_type, qmy_user_id };
  for (const field of contactFields) record[field] = user[field] || record[field] || '';
  const optional =
    qmy_user_type || qmy_user_id
      ? contactFields
      : [...contactFields, 'qmy_user_type', 'qmy_user_id'];
  return Object.fromEntries(
    Object.entries(record).filter(([field, value]) => value || !optional.includes(field)),
  );
}

/** The table is long and the first page must be quick, so it comes with the first action. */
async function findEvent(name: string): Promise<AnalyticsEvent | undefined> {
  // A browser that can't fetch it is offline, and could not tell anybody of the action.
  const table = await import('./tables/analytics-events').catch(() => null);
  return table?.analyticsEvents.find(({ event }) => event === name);
}

/** The user actions and screens of the analytics plan. Screens name a row of its tables. */
export class TrackedActions {
  private readonly session = inject(AppSessionObject);
  private readonly analytics = inject(AnalyticsService);

  constructor(private readonly eventLog: EventLog) {}

  async record(name: string, status: string, label: string, extra: Fields): Promise<true> {
    const user = this.user();
    const [row] = await Promise.all([
      findEvent(name),
      new Promise((resolve) => setTimeout(resolve, 1000)),
    ]);
    const record: Fields = row
      ? analyticsRecord({ ...row, label: label || row.label }, extra, user)
      : { ...emptyRecord };
    const { category = '', module = '', comments = '', message = '' } = record;
    const texts = [category, module, name, comments, message, status] as const;
    if (row) void this.eventLog.record(...texts);
    return this.analytics.setGoogleAnalyticsEventLog(...texts, record);
  }

  recordPage(name: string): void {
    const vpv = pageViews[name];
    const record = vpv
      ? { event: 'evt_vpv_tracking', vpv, url: location.href }
      : { event: '', vpv: '', url: '' };
    setTimeout(() => this.analytics.setGoogleTagsPageEventLog(record), 1000);
  }

  private user(): Fields {
    const stored = (key: enAppSession) => this.session.text(key);
    return {
      arn: stored(enAppSession.arn),
      euin: stored(enAppSession.euin),
      qmy_user_type: stored(enAppSession.UserTypeMaster),
      qmy_user_id: stored(enAppSession.UserAccountID),
      qmy_email: stored(enAppSession.Email),
      qmy_mobile: stored(enAppSession.MobileNumber),
    };
  }
}
