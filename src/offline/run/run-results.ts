import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { AppSessionObject } from '@/appservices';
import { Events } from '@/core/events';
import { Device } from '@/device/device';
import { LocalStore } from '../store/local-store';
import { Sender } from '../sync/sender';
import type { RunRecords } from './run-records';

/** Writes runs into the phone's files, and sees to those that a full phone can't take. */
@Injectable({ providedIn: 'root' })
export class RunResults {
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  /** What brings results to the phone or the server that only this app's memory has. */
  private readonly waiting = new Set<() => Promise<boolean>>();

  /** Emits when one of them has got to the phone or to the server after all. */
  readonly arrived = new Subject<void>();

  constructor() {
    const again = () => {
      const all = [...this.waiting];
      this.waiting.clear();
      for (const keep of all) void this.try(keep).then((is) => is && this.arrived.next());
    };
    inject(Events).subscribe('network:online', again);
    inject(Device).app.resumed.subscribe(again);
  }

  /** What stands until now, while the run goes on. False when the phone could not write it. */
  async save(run: RunRecords, openTime?: string): Promise<boolean> {
    try {
      await this.store.changeAll(run.edits(openTime));
      return true;
    } catch (error) {
      console.warn(error);
      return false;
    }
  }

  /** What stands at the end. False when neither the phone nor the server has it yet. */
  keep(run: RunRecords): Promise<boolean> {
    return this.try(async () => (await this.save(run)) || (await this.send(run)));
  }

  /** While that gives false it is tried again whenever the network or the learner comes back. */
  async try(keep: () => Promise<boolean>): Promise<boolean> {
    const isKept = await keep();
    if (!isKept) this.waiting.add(keep);
    return isKept;
  }

  private async send(run: RunRecords): Promise<boolean> {
    const { session } = this;
    const isOwn = session.isSignedIn() && session.domainId === run.domainId;
    return isOwn && run.tracking.length > 0 && this.sender.deliver(run);
  }
}
