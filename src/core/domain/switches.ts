import { Injectable, inject } from '@angular/core';
import { AppSessionObject } from '../session/app-session';
import type { SwitchKey } from './tables/switch-keys';

/** The organisation's switches as plain texts, once it is known. */
@Injectable({ providedIn: 'root' })
export class Switches {
  private readonly session = inject(AppSessionObject);

  /** Empty when the organisation lacks the switch. */
  value(key: SwitchKey): string {
    return this.rows(key)[0]?.SwitchValue ?? '';
  }

  /** Has the organisation said "Yes", in any letters? */
  isOn(key: SwitchKey): boolean {
    return this.value(key).trim().toLowerCase() === 'yes';
  }

  /** A switch of several check boxes: the checked ones. */
  checked(key: SwitchKey): string[] {
    return this.rows(key).map(({ SwitchValue }) => SwitchValue);
  }

  private rows(key: SwitchKey) {
    return this.session.domainSwitches().get(key.toLowerCase()) ?? [];
  }
}
