import { inject, Injectable } from '@angular/core';
import { SwUpdate } from '@angular/service-worker';
import { Helpers } from '@/core/helpers';
import { Device } from '@/device/device';

/** Takes an open page of the web version to the newest one. */
@Injectable({ providedIn: 'root' })
export class WebUpdates {
  private readonly device = inject(Device);
  private readonly worker = inject(SwUpdate);
  private isMessageShow = false;

  async checkForUpdates(): Promise<void> {
    if (!this.worker.isEnabled) return;
    this.worker.versionUpdates.subscribe(({ type }) => {
      if (type !== 'VERSION_READY') return;
      console.log('update available');
      void this.promptUser();
    });
    // The page that the worker still holds is no longer whole on the server.
    this.worker.unrecoverable.subscribe(() => location.reload());
    setInterval(() => void this.look(), 60_000);
    Helpers.setLoading(true);
    await this.look();
    console.log('checked for updates on initial load');
    Helpers.setLoading(false);
  }

  private async promptUser(): Promise<void> {
    if (this.isMessageShow) return;
    this.isMessageShow = true;
    // The new version comes with the page's reload in any case.
    await this.worker.activateUpdate().catch(() => false);
    console.log('update Activated');
    await this.device.person.alert('A New Update Is Available');
    location.reload();
  }

  /** Loads the page again in its newest version. */
  async loadNewest(): Promise<void> {
    if (this.worker.isEnabled) {
      await this.look();
      await this.worker.activateUpdate().catch(() => false);
    }
    location.reload();
  }

  /** Without a connection there is simply no news. */
  private look(): Promise<unknown> {
    return this.worker.checkForUpdate().catch(() => false);
  }
}
