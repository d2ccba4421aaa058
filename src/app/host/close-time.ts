import { leadsTo } from '@/core/navigation/page-address';
import { clearBrowser } from '@/core/session/clear-browser';
import * as StoredKeys from '@/core/session/stored-keys';
import { noteOpen } from '@/wire/activity';
import { SharedKeys } from '@/wire/storage-keys';

/**
 * These start by themselves, also after a while away, and keep the session as it is. The path tells:
 * a host may be named after them, and a query is whatever somebody typed.
 */
const sparedPages = [
  'admin_home',
  'logout',
  'home',
  'sso',
  'launchscorm',
  'launchmedia',
  'redirect',
  'jwtauthenticate',
  'deeplinkurl',
  'b2cadminsso',
  'investor.',
];

/**
 * Notes that the page is alive. The time is renewed and never removed: tabs that start at the same moment,
 * as all do when somebody signs in, would find none and sign everybody out.
 */
export function onmousemoves(): void {
  noteOpen();
}

/** Signs out whoever closed the browser more than 10 seconds ago. */
export function validateLastCloseTime(address = location.href, referrer = document.referrer): void {
  setTimeout(emptyCookies, 8000);
  const { hostname, pathname } = new URL(address);
  const spared =
    hostname.startsWith('investor.') ||
    leadsTo(sparedPages, pathname) ||
    pathname.startsWith('/b2b/home');
  if (spared || referrer.includes('/toppage.aspx')) return;

  const closed = localStorage.getItem(SharedKeys.closeTime);
  const now = new Date();
  const away = now.getTime() - (closed === null ? 0 : Date.parse(closed));
  // For a message's line the browser reads the running function once more: here, the app's whole script.
  queueMicrotask(() => {
    console.log('closeDate: ', closed);
    console.log('(Current Load time: ', String(now));
    console.log('(diffTime: ', away);
  });
  if (away > 10_000) {
    // An app for many organisations need not ask again which one it is.
    const kept = [StoredKeys.version, StoredKeys.organisation];
    if (!address.includes('localhost')) clearBrowser(kept);
    localStorage.setItem(StoredKeys.mode, '');
  }
  onmousemoves();
}

/** Leaves other scripts' cookies without a value, for an hour at most. */
function emptyCookies(): void {
  for (const cookie of document.cookie.split(';')) {
    const name = cookie.split('=')[0]!;
    if (['x-app-uuid', 'x-s-uuid'].includes(name.trim()) || name.includes('_pk_')) continue;
    document.cookie = `${name}=;secure;max-age=3600;sameSite=strict`;
  }
}
