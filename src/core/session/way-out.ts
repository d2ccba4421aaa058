import type { ParamMap } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { ownPage } from '../navigation/asked-page';
import { withQuery } from '../server/query';

/** Why sessions end by themselves, in our own words: an address can name one of these and nothing else. */
const reasons: string[] = [
  _('SESSION_OVER'),
  _('PASSWORD_CHANGED_ELSEWHERE'),
  _('SETTINGS_CHANGED'),
  _('APP_RENEWED'),
];

/** Which page a session has ended on, and why; without a reason its learner knows. */
export interface SessionEnd {
  page: string;
  reason: string;
}

/** Where this tab's session ends by itself. The next sign-in leads back to the page on show. */
export function wayOut(reason = ''): string {
  const { pathname, search } = location;
  return withQuery('/logout', { returnUrl: pathname + search, ...(reason && { reason }) });
}

/** What the address of the way out says. Whoever signs out by hand comes without either. */
export function sessionEnd(query: ParamMap): SessionEnd {
  const reason = query.get('reason') ?? '';
  const page = ownPage(query.get('returnUrl') ?? '');
  return { page, reason: reasons.includes(reason) ? reason : '' };
}
