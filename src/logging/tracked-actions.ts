import { inject } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { wait } from '@/wire/wait';
import { AnalyticsService } from './analytics-service';
import type { EventLog } from './event-log';
import type { AnalyticsEvent } from './tables/analytics-events';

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

// The tables are long and the first page must be quick, so each comes with the first that needs it. A browser
// that can't fetch it is offline, and could not tell anybody of anything.

async function findEvent(name: string): Promise<AnalyticsEvent | undefined> {
  const table = await import('./tables/analytics-events').catch(() => null);
  return table?.analyticsEvents.find(({ event }) => event === name);
}

async function findView(name: string): Promise<string | undefined> {
  return (await import('./tables/page-views').catch(() => null))?.pageViews[name];
}

/** The user actions and screens of the analytics plan. Screens name a row of its tables. */
export class TrackedActions {
  private readonly session = inject(AppSessionObject);
  private readonly analytics = inject(AnalyticsService);

  constructor(private readonly eventLog: EventLog) {}

  async record(name: string, status: string, label: string, extra: Fields): Promise<true> {
    const user = this.user();
    const [row] = await Promise.all([findEvent(name), wait(1000)]);
    const record: Fields = row
      ? analyticsRecord({ ...row, label: label || row.label }, extra, user)
      : { ...emptyRecord };
    const { category = '', module = '', comments = '', message = '' } = record;
    const texts = [category, module, name, comments, message, status] as const;
    if (row) void this.eventLog.record(...texts);
    return this.analytics.setGoogleAnalyticsEventLog(...texts, record);
  }

  async recordPage(name: string): Promise<void> {
    const url = location.href;
    const [vpv] = await Promise.all([findView(name), wait(1000)]);
    this.analytics.setGoogleTagsPageEventLog(
      vpv ? { event: 'evt_vpv_tracking', vpv, url } : { event: '', vpv: '', url: '' },
    );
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
