/*
 * Translates the keys it is given and passes the texts on to LoggingService, in the same order.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { LoggingService } from '@/appservices';

/**
 * Taken from setEventlog itself, so that a change to its parameters shows up here at compile time.
 */
type LogTexts = Parameters<LoggingService['setEventlog']>;

/** What learners do on the feedback pages, for the event log. */
@Injectable({ providedIn: 'root' })
export class FeedbackLog {
  private readonly logging = inject(LoggingService);
  private readonly translate = inject(TranslateService);

  /** Takes translation keys. */
  record(...keys: LogTexts): void {
    // An empty or missing key is passed on untranslated, which keeps the later texts in their
    // places.
    const texts = keys.map((key) => key && (this.translate.instant(key) as string));
    this.logging.setEventlog(...(texts as LogTexts));
  }

  submitted(): void {
    this.record(
      'FEEDBACKFORMSUBMIT',
      'FEEDBACK',
      'FEEDBACKFORMSUBMIT',
      'FEEDBACKFORMDATA',
      'FEEDBACKFORMSUBMITSUCCESS',
      'SUCCESS',
    );
  }
}
