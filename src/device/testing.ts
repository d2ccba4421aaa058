import type { Provider } from '@angular/core';
import { Device } from './device';
import { StandInDevice, type StandInSettings } from './stand-in/stand-in-device';

/** For module tests: a phone whose files last as long as the test. */
export const providePhone = (settings?: StandInSettings): Provider => ({
  provide: Device,
  useFactory: () => new StandInDevice(settings),
});
