import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { GlobalErrorHandler, LoggingService } from '@/appservices';

/** Log type, action and message; translation keys. */
export type LogKeys = readonly [type: string, action: string, message: string];

/** What people do on the pages of classes, for the event log. */
@Injectable({ providedIn: 'root' })
export class TrainingLog {
  private readonly logging = inject(LoggingService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly translate = inject(TranslateService);

  /** `told` is what the person read, if it was more than that their press counted. */
  record(
    section: 'CLASSROOMTRAINING' | 'AGENDA',
    [type, action, message]: LogKeys,
    told = 'CLICKEDSUCCESSFUL',
  ): void {
    const say = (key: string): string => this.translate.instant(key);
    this.logging.setEventlog(
      say(type),
      say(section),
      say(action),
      say(message),
      say(told),
      say('SUCCESS'),
    );
  }

  failure(error: unknown, method: string): void {
    this.errors.logError(error, 'classroomtrainingmodule', 'trainingcalender', method);
  }
}
