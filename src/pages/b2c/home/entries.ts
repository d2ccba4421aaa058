import { inject } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/appservices';
import { rememberedAddress } from '../consumerservices/public-calls.exports';
import { linkedCoupon } from '@/core/domain/linked-coupon';
import { environment } from '@/environments/environment';

/** Who an organisation lets in here, in the order in which they are offered. */
export const entries = ['investor', 'distributor', 'employee'] as const;
export type Entry = (typeof entries)[number];

/** Web addresses. */
export type Portals = Partial<Record<Entry, string>>;

/** A phone app can have two portals, one for investors and one for distributors. */
export const portalsOf = (isPhone: boolean): Portals =>
  isPhone && environment.investorPortal
    ? { investor: environment.investorPortal, distributor: environment.appDomainbaseURL }
    : {};

/** From the checked boxes of `chkLoginWindowPopUpActivation`, and who is at home in a portal of the app's. */
export function offeredEntries(checked: readonly string[], portals: Portals = {}): Entry[] {
  const names = [...checked.map((name) => name.trim().toLowerCase()), ...Object.keys(portals)];
  return entries.filter((entry) => names.includes(entry));
}

/** Who signed in last on this device and wanted to be remembered. Call it while something is built. */
export function remembered(): Entry | undefined {
  const session = inject(AppSessionObject);
  if (session.text(enAppSession.remember) !== 'true') return undefined;
  if (rememberedAddress(session)) return 'investor';
  return session.text(enAppSession.arn) ? 'distributor' : undefined;
}

/** The coupon with which somebody came; empty for none, and for one that can't be read. */
export function couponOfAddress(): string {
  const { code, isRead } = linkedCoupon();
  return isRead ? code : '';
}
