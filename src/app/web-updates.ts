import {
  APP_INITIALIZER,
  createEnvironmentInjector,
  type EnvironmentInjector,
  inject,
  Injectable,
  runInInjectionContext,
} from '@angular/core';
import { provideServiceWorker, SwUpdate } from '@angular/service-worker';
import { Helpers } from '@/core/helpers';
import { Device } from '@/device/device';
import { wait } from '@/wire/wait';
import { pathHas } from './address';

/** Registers the service worker once the page is at rest. */
export function watchWorker(app: EnvironmentInjector): WebUpdates {
  // The sign-out has just dropped it, and the next person begins on that page.
  const enabled = !pathHas('logout');
  const worker = createEnvironmentInjector(
    [provideServiceWorker('app-worker.js', { enabled, updateViaCache: 'none' }), WebUpdates],
    app,
  );
  // The app has begun without it, and runs only those that were there then.
  for (const begin of worker.get(APP_INITIALIZER)) void runInInjectionContext(worker, begin);
  return worker.get(WebUpdates);
}

/** Takes an open page of the web version to the newest one. */
@Injectable()
export class WebUpdates {
  private readonly device = inject(Device);
  private readonly worker = inject(SwUpdate);
  private isMessageShow = false;

  async checkForUpdates(): Promise<void> {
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
    await this.untilPageMayGo();
    // The new version comes with the page's reload in any case.
    await this.worker.activateUpdate().catch(() => false);
    console.log('update Activated');
    await this.device.person.alert('A New Update Is Available');
    location.reload();
  }

  /** What would be lost, such as a running test, asks before the page is left. */
  private async untilPageMayGo(): Promise<void> {
    while (!dispatchEvent(new Event('beforeunload', { cancelable: true }))) await wait(1000);
  }

  /** The next load of the page brings the newest version. */
  async activate(): Promise<void> {
    await this.look();
    await this.worker.activateUpdate().catch(() => false);
  }

  /** Without a connection there is simply no news. */
  private look(): Promise<unknown> {
    return this.worker.checkForUpdate().catch(() => false);
  }
}
