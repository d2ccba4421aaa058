import { EnvironmentInjector, inject, Injectable, isDevMode } from '@angular/core';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';

/**
 * Newer versions of the app. Only where a service worker keeps it does its client load, after the page: a phone has
 * the app's files itself, and the development server makes no worker.
 */
@Injectable({ providedIn: 'root' })
export class Updates {
  private readonly injector = inject(EnvironmentInjector);
  private readonly worker =
    environment.production &&
    !isDevMode() &&
    !inject(Device).isPhone &&
    'serviceWorker' in navigator
      ? import('./web-updates').then(({ watchWorker }) => watchWorker(this.injector))
      : undefined;

  async checkForUpdates(): Promise<void> {
    await (await this.worker)?.checkForUpdates();
  }

  /** Loads the page again in its newest version. */
  async loadNewest(): Promise<void> {
    await (await this.worker)?.activate();
    location.reload();
  }
}
