import { BrowserStore } from './file-store';
import { StandInDevice, type StandInSettings } from './stand-in-device';

export async function startStandIn(settings: StandInSettings): Promise<() => StandInDevice> {
  // Only a secure page (https, localhost) may load the files by their addresses.
  if (isSecureContext) {
    await navigator.serviceWorker.register('/stand-in-files.js');
    await navigator.serviceWorker.ready;
  }
  return () => new StandInDevice(settings, new BrowserStore());
}
