/*
 * Writes an event log entry when a step is downloaded or launched offline; both cases hand the
 * step's name and four translation keys to one private method, which translates them and passes
 * them on.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';
import type { StepDetails } from '../../rules/path-records';

/** What the event log tells of downloaded steps. */
@Injectable({ providedIn: 'root' })
export class PathLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  async downloaded({ ModuleName }: StepDetails): Promise<boolean> {
    this.write(ModuleName, [
      'MASTERLEARNINGPATHWITHDETAILS',
      'DOWNLOADCOURSEFOROFFLINE',
      'DOWNLOADOFFLINECOURSECLICKED',
      'USERCLICKEDONDOWNLOADOFFLINECOURSE',
    ]);
    return true;
  }

  launched({ ModuleName }: StepDetails): void {
    this.write(ModuleName, [
      'ELEARN',
      'LAUNCHOFFLINESCORM',
      'LAUNCHOFFLINESCORMCLICKED',
      'USERCLICKEDONOFFLINELAUNCHSCORM',
    ]);
  }

  /**
   * The order of the keys matters: type, section, action, message. The name is joined to the
   * message without a space, so any gap must come from the translation. The cast restores the
   * tuple type, which map() widens to a plain array.
   */
  private write(name: string, keys: [string, string, string, string]): void {
    const say = (key: string): string => this.translate.instant(key);
    const [type, section, action, message] = keys.map(say) as typeof keys;
    this.logging.setEventlog(
      type,
      section,
      action,
      message + name,
      say('CLICKEDSUCCESSFUL'),
      say('SUCCESS'),
    );
  }
}
