import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';

/** What the learner does on the course pages, for the event log. */
@Injectable({ providedIn: 'root' })
export class ActionLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  /** Takes translation keys; `object` is what the learner did it to. */
  record(section: string, action: string, message: string, object = ''): void {
    const say = (key: string): string => this.translate.instant(key);
    this.logging.setEventlog(
      say('ELEARN'),
      say(section),
      say(action),
      say(message) + object,
      say('CLICKEDSUCCESSFUL'),
      say('SUCCESS'),
    );
  }
}
