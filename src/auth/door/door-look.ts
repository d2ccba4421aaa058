import { inject } from '@angular/core';
import { CommonService } from '@/appservices';
import { onceKnown } from './once-known';

/** What the organisation wants its door to look like: its name, and a picture of its own. */
export function doorLook() {
  const picture = inject(CommonService).isMobile()
    ? 'brLogoForMobileApp'
    : 'brLandingPageBackground';
  return {
    owner: onceKnown((on) => on.value('txtProjectTitle'), ''),
    background: onceKnown((on) => on.value(picture), ''),
  };
}
