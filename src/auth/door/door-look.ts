import { inject, type Signal, signal } from '@angular/core';
import { CommonService, Switches } from '@/appservices';

/** What the organisation wants its door to look like: its name, and a picture of its own. */
export interface DoorLook {
  owner: Signal<string>;
  background: Signal<string>;
}

/** Empty until the organisation is known. Call it while a page is built. */
export function doorLook(): DoorLook {
  const common = inject(CommonService);
  const switches = inject(Switches);
  const owner = signal('');
  const background = signal('');
  const read = async () => {
    await common.isAppInitialized();
    owner.set(await switches.value('txtProjectTitle'));
    const picture = common.isMobile() ? 'brLogoForMobileApp' : 'brLandingPageBackground';
    background.set(await switches.value(picture));
  };
  void read();
  return { owner, background };
}
