import { Injectable, inject } from '@angular/core';
import { AppSessionObject } from '../session/app-session';
import type { SwitchKey } from './tables/switch-keys';

/**
 * A "Yes" in any letters turns a switch on. These take that very word: "yes" gives an organisation no captcha, no second
 * factor and no plain addresses of files that its server has encoded.
 */
const exact: readonly SwitchKey[] = [
  'rbtDisplayCouponCode',
  'rbtEncryptedurlinresponse',
  'rbtEquivalenceApproach',
  'rbtIsCaptchaApplicable',
  'rbtIsDomainDropdown',
  'rbtIsMPIN',
  'rbtMatomoAnalytics',
  'rbtTwoFactorAuthentication',
];

/** The organisation's switches as plain texts, once it is known. */
@Injectable({ providedIn: 'root' })
export class Switches {
  private readonly session = inject(AppSessionObject);

  /** Empty when the organisation lacks the switch. */
  value(key: SwitchKey): string {
    return this.rows(key)[0]?.SwitchValue ?? '';
  }

  /** Has the organisation said "Yes"? */
  isOn(key: SwitchKey): boolean {
    const said = this.value(key).trim();
    return said === 'Yes' || (said.toLowerCase() === 'yes' && !exact.includes(key));
  }

  /** A switch of several check boxes: the checked ones. */
  checked(key: SwitchKey): string[] {
    return this.rows(key).map(({ SwitchValue }) => SwitchValue ?? '');
  }

  private rows(key: SwitchKey) {
    return this.session.domainSwitches().get(key.toLowerCase()) ?? [];
  }
}
