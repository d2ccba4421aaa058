import { type ErrorHandler, Injectable, Injector, inject } from '@angular/core';
import { LoggingService } from './logging-service';

/** Pages on which caught failures go unrecorded. */
const quietPages = ['/home', '/sso', '/launchscorm', '/launchmedia', '/redirect'];

@Injectable({ providedIn: 'root' })
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    console.error(error);
  }

  /** Writes a failure that a screen has caught to the event log. */
  logError(
    error: unknown,
    moduleName: string,
    pageName: string,
    methodName: string,
    location?: unknown,
  ): void;
  logError(error: unknown, moduleName: string, pageName: string, methodName: string): void {
    if (quietPages.some((page) => location.href.includes(page))) return;
    const { message = '', stack } = (error ?? {}) as Partial<Error>;
    // Fetched when first needed, since this handler exists before everything else.
    this.injector
      .get(LoggingService)
      .setEventlog(pageName, moduleName, methodName, message, stack, 'exception');
  }
}
