import { EnvironmentInjector, inject, Injectable } from '@angular/core';
import { environment } from '@/environments/environment';

/** Newer versions of the app. Only where a service worker keeps it does its client load, after the page. */
@Injectable({ providedIn: 'root' })
export class Updates {
  private readonly injector = inject(EnvironmentInjector);
  private readonly worker =
    environment.production && 'serviceWorker' in navigator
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
