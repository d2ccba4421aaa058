import { inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { GlobalErrorHandler, LoggingService } from '@/appservices';

/** What learners do at the help desk, for the event log. All texts are translation keys. */
@Injectable({ providedIn: 'root' })
export class SupportLog {
  private readonly logging = inject(LoggingService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly translate = inject(TranslateService);

  record(page: string, action: string): void {
    const say = (key: string): string => this.translate.instant(key);
    this.logging.setEventlog(
      say(page),
      say(_('SUPPORTMODULE')),
      say(action),
      say(_('TICKETSUCCESS')),
      say(_('CLICKEDSUCCESSFUL')),
      say(_('SUCCESS')),
    );
  }

  failure(error: unknown, page: string, operation: string): void {
    this.errors.logError(error, 'supportmodule', page, operation);
  }
}
