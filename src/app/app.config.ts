/*
 * Gathers what the whole app injects, from error handling and HTTP to the router, the language and
 * the day format.
 */
import { provideHttpClient } from '@angular/common/http';
import { type ApplicationConfig, ErrorHandler } from '@angular/core';
import {
  provideRouter,
  UrlSerializer,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { GlobalErrorHandler } from '@/appservices';
import { provideDayFormat } from '@/core/language/day-format';
import { provideLanguage } from '@/core/language/language-files';
import { CutAddresses } from '@/core/navigation/cut-addresses';
import { routes } from './app.routes';
import { openAnew } from './missing-script';

/**
 * useExisting hands Angular the same GlobalErrorHandler that others inject, not a second one. With
 * 'always', a child route also sees its parents' parameters. A failed navigation goes to openAnew.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    { provide: ErrorHandler, useExisting: GlobalErrorHandler },
    { provide: UrlSerializer, useClass: CutAddresses },
    provideHttpClient(),
    provideRouter(
      routes,
      withRouterConfig({ paramsInheritanceStrategy: 'always' }),
      withNavigationErrorHandler((failure) => openAnew(failure)),
    ),
    provideLanguage(),
    provideDayFormat(),
  ],
};
