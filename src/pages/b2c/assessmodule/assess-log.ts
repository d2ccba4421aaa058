import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';

/** What learners do with assessments, for the event log. */
@Injectable({ providedIn: 'root' })
export class AssessLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  /** Takes translation keys; `object` is what the learner did it to. */
  record(
    section: string,
    action: string,
    message: string,
    object = '',
    alert = 'CLICKEDSUCCESSFUL',
  ): void {
    const say = (key: string): string => this.translate.instant(key);
    this.logging.setEventlog(
      say('ASSESS'),
      say(section),
      say(action),
      say(message) + object,
      say(alert),
      say('SUCCESS'),
    );
  }
}
