import { Injectable, inject } from '@angular/core';
import { AppSessionObject } from '../session/app-session';
import type { SwitchKey } from './tables/switch-keys';

/** The organisation's switches as plain texts. */
@Injectable({ providedIn: 'root' })
export class Switches {
  private readonly session = inject(AppSessionObject);

  /** Empty when the organisation lacks the switch. */
  async value(key: SwitchKey): Promise<string> {
    return (await this.session.getDomainSetting(key))[0].SwitchValue;
  }

  /** Has the organisation said "Yes", in any letters? */
  isOn(key: SwitchKey): boolean {
    const found = this.session.domainSwitches().get(key.toLowerCase());
    return found?.[0].SwitchValue?.trim().toLowerCase() === 'yes';
  }

  /** A switch of several check boxes: the checked ones. */
  async checked(key: SwitchKey): Promise<string[]> {
    const switches = await this.session.getDomainSetting(key);
    return switches.filter(({ SwitchKey }) => SwitchKey).map((one) => one.SwitchValue);
  }
}
