import { InjectionToken } from '@angular/core';
import { PageKeys } from '@/appservices';
import type { PathPage } from '../path-feedback';

/** What two players that share this page call themselves. */
export interface PathPlayer {
  /** In the address, to which feedback forms lead back. */
  page: PathPage;
  /** In the logs. */
  key: PageKeys;
  view: string;
  logType: 'LEARNINGPATH' | 'MASTERLEARNINGPATHWITHDETAILS';
  /** Among those that play downloaded steps. */
  host: 'path player' | 'older path player';
  /** Enrolling opens the first step on phones, too. Browsers always do that. */
  opensEnrolled?: boolean;
}

export const PATH_PLAYER = new InjectionToken<PathPlayer>('The player of a learning path', {
  factory: () => ({
    page: 'masterdetails',
    key: PageKeys.PG_B2C_USER_LEARNINGPATH_MASTERLPDETAILS,
    view: 'evt_vpv_tracking_learningpathlpdetails',
    logType: 'MASTERLEARNINGPATHWITHDETAILS',
    host: 'path player',
  }),
});
