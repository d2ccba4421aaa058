import type { ParamMap } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { ownPage } from '@/core/navigation/asked-page';
import { leadsTo } from '@/core/navigation/page-address';

/** Why sessions end by themselves, in our own words: an address can name one of these and nothing else. */
const reasons: string[] = [
  _('SESSION_OVER'),
  _('PASSWORD_CHANGED_ELSEWHERE'),
  _('SETTINGS_CHANGED'),
  _('APP_RENEWED'),
];

/** The page that a session has ended on, and why, as the address says. Whoever signs out by hand comes without either. */
export function sessionEnd(query: ParamMap) {
  const reason = query.get('reason') ?? '';
  const asked = ownPage(query.get('returnUrl') ?? '');
  // The way out leads nowhere from itself, and would wait for good.
  const page = leadsTo(['logout'], asked) ? '' : asked;
  return { page, reason: reasons.includes(reason) ? reason : '' };
}
