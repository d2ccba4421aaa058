import { inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from './logging-service';

/** Something that somebody did, as the event log has it. All are translation keys, or finished texts. */
export interface Activity {
  type: string;
  section: string;
  action: string;
  /** The same as the action, unless given. */
  message?: string;
  /** What it was done to; a name. */
  object?: string;
  /** What they were told. */
  alert?: string;
  status?: string;
}

/**
 * Gives the function that records what people do in a room of the app. `common` is what all its events
 * have in common. Call it where `inject` works.
 */
export function activityLog<Common extends Partial<Activity>>(
  common: Common,
): (activity: Omit<Activity, keyof Common> & Partial<Activity>) => void {
  const logging = inject(LoggingService);
  const translate = inject(TranslateService);
  const say = (key: string): string => key && translate.instant(key);
  return (activity) => {
    const { type, section, action, message, object, alert, status } = {
      ...{ alert: 'CLICKEDSUCCESSFUL', status: 'SUCCESS', object: '' },
      ...common,
      ...activity,
    } as Required<Activity>;
    const what = say(message ?? action) + object;
    logging.setEventlog(say(type), say(section), say(action), what, say(alert), say(status));
  };
}
