import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';

type LogTexts = Parameters<LoggingService['setEventlog']>;

/** What learners see and do on the home pages, for the event log. */
@Injectable({ providedIn: 'root' })
export class WidgetLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  /** Takes translation keys; other texts stay as they are. */
  record(...keys: LogTexts): void {
    const texts = keys.map((key) => key && (this.translate.instant(key) as string));
    this.logging.setEventlog(...(texts as LogTexts));
  }
}
