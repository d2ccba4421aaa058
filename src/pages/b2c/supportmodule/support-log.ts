import { _ } from '@ngx-translate/core';
import { activityLog } from '@/logging/activity-log';

/** Gives the function that records what learners do at the help desk. Call it where `inject` works. */
export function supportLog(): (page: string, action: string) => void {
  const log = activityLog({ section: _('SUPPORTMODULE'), message: _('TICKETSUCCESS') });
  return (page, action) => log({ type: page, action });
}
