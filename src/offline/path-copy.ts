import { inject, Injectable, Injector } from '@angular/core';
import { Device } from '@/device/device';
import type { PathLists } from './store/path-lists';
import type { PathStore } from './store/path-store';

/** For pages that are open on the web, too: what keeps a phone's learning paths loads on a phone alone. */
@Injectable({ providedIn: 'root' })
export class PathCopy {
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);

  /** The paths on this phone, each with its steps; undefined on the web. */
  async store(): Promise<PathStore | undefined> {
    if (!this.device.isPhone) return undefined;
    const { PathStore } = await import('./store/path-store');
    return this.injector.get(PathStore);
  }

  /** The lists of them; undefined on the web. */
  async lists(): Promise<PathLists | undefined> {
    if (!this.device.isPhone) return undefined;
    const { PathLists } = await import('./store/path-lists');
    return this.injector.get(PathLists);
  }
}
