import { inject, Injectable, injectAsync } from '@angular/core';
import { Device } from '@/device/device';
import type { PathLists } from './store/path-lists';
import type { PathStore } from './store/path-store';

/** For pages that are open on the web, too: what keeps a phone's learning paths loads on a phone alone. */
@Injectable({ providedIn: 'root' })
export class PathCopy {
  private readonly device = inject(Device);
  private readonly loadStore = injectAsync(() =>
    import('./store/path-store').then((loaded) => loaded.PathStore),
  );
  private readonly loadLists = injectAsync(() =>
    import('./store/path-lists').then((loaded) => loaded.PathLists),
  );

  /** The paths on this phone, each with its steps; undefined on the web. */
  async store(): Promise<PathStore | undefined> {
    return this.device.isPhone ? this.loadStore() : undefined;
  }

  /** The lists of them; undefined on the web. */
  async lists(): Promise<PathLists | undefined> {
    return this.device.isPhone ? this.loadLists() : undefined;
  }
}
