import type { Provider } from '@angular/core';
import { environment } from '@/environments/environment';
import { Device } from './device';
import type { StandInSettings } from './stand-in/stand-in-device';

interface Page {
  /** The phone shell puts its bridge into the page before any script of ours runs. */
  Capacitor?: { isNativePlatform?(): boolean };
  standInDevice?: StandInSettings;
}

/**
 * Chooses the `Device` of this machine, and loads it with its plugins only there: a visitor on the
 * web gets the one that the app has built in.
 */
export async function provideDevice(): Promise<Provider[]> {
  const { Capacitor, standInDevice } = globalThis as Page;
  if (Capacitor?.isNativePlatform?.()) {
    const { startPhone } = await import('./phone/start-phone');
    return [{ provide: Device, useFactory: await startPhone() }];
  }
  if (environment.allowStandInPhone && standInDevice) {
    Object.assign(environment, standInDevice.build);
    const { startStandIn } = await import('./stand-in/start-stand-in');
    return [{ provide: Device, useFactory: await startStandIn(standInDevice) }];
  }
  return [];
}
