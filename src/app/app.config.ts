import { provideHttpClient } from '@angular/common/http';
import { type ApplicationConfig, ErrorHandler } from '@angular/core';
import { provideRouter, withNavigationErrorHandler, withRouterConfig } from '@angular/router';
import { provideServiceWorker } from '@angular/service-worker';
import { GlobalErrorHandler } from '@/appservices';
import { provideLanguage } from '@/core/language/language-files';
import { environment } from '@/environments/environment';
import { routes } from './app.routes';
import { openAnew } from './missing-script';

export const appConfig: ApplicationConfig = {
  providers: [
    { provide: ErrorHandler, useExisting: GlobalErrorHandler },
    provideHttpClient(),
    provideRouter(
      routes,
      withRouterConfig({ paramsInheritanceStrategy: 'always' }),
      withNavigationErrorHandler((failure) => openAnew(failure)),
    ),
    provideLanguage(),
    provideServiceWorker('ngsw-worker.js', { enabled: environment.production }),
  ],
};
