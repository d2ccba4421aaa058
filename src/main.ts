/*
 * Starts the Angular app once the device and locale providers are both ready, and logs a failure
 * of any step.
 */
import '@/app/host/host';
import type { ApplicationRef } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@/app/app.component';
import { appConfig } from '@/app/app.config';
import { provideLocale } from '@/app/locale/locale';
import { provideDevice } from '@/device/provide-device';

const page = globalThis as { ngRef?: ApplicationRef };

Promise.all([provideDevice(), provideLocale()])
  .then((providers) =>
    bootstrapApplication(AppComponent, { providers: [...appConfig.providers, providers] }),
  )
  .then((app) => {
    // The page runs one app at a time.
    page.ngRef?.destroy();
    // Kept on the global object, so a later run of this module can find and destroy it.
    page.ngRef = app;
  })
  .catch((error: unknown) => console.error(error));
