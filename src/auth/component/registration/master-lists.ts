import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession } from '@/appservices';
import { type MasterEntry, RegisterService } from '../../register-service';
import { LoginTopic } from '../login/login-topic';
import type { SignUpField } from './templates';

export interface MasterList {
  state: 'loading' | 'ready' | 'failed';
  entries: MasterEntry[];
  /** The entry of the list above that this one belongs to. */
  parent: MasterEntry['Id'];
}

/** Counts of years and months, in the order that people look for them. */
const counts = ['Year(s)', 'Month(s)'];

/** The organisation's lists that a newcomer chooses from, and what was chosen. */
@Injectable()
export class MasterLists extends LoginTopic {
  private readonly _registerService = inject(RegisterService);
  private readonly lists = signal<Partial<Record<string, MasterList>>>({});

  /** Undefined until the list above it has a choice. */
  list(master: string): MasterList | undefined {
    return this.lists()[master];
  }

  async load(master: string, parent: MasterEntry['Id'] = -1): Promise<void> {
    const waiting: MasterList = { state: 'loading', entries: [], parent };
    this.put(master, waiting);
    const loaded = await this.fetch(master, parent).then(
      (entries): MasterList => ({ state: 'ready', entries, parent }),
      (): MasterList => ({ state: 'failed', entries: [], parent }),
    );
    // Another choice above it may have asked for another list meanwhile.
    if (this.list(master) === waiting) this.put(master, loaded);
  }

  /** Takes a choice; the lists below it begin anew. */
  choose(fields: SignUpField[], master: string, entry: MasterEntry | undefined): void {
    const form = this.state.modelRegister;
    form.masters = { ...form.masters, [master]: entry };
    for (const { master: below, under } of fields) {
      if (!below || under !== master) continue;
      // What isn't in the list has no list of its own either: it is typed, too.
      const typed = entry?.Id === 0;
      if (typed && this.list(below)?.parent === 0) continue;
      this.choose(fields, below, undefined);
      if (typed) this.put(below, { state: 'ready', entries: [], parent: 0 });
      else if (entry) void this.load(below, entry.Id);
      else this.put(below, undefined);
    }
  }

  private put(master: string, list: MasterList | undefined): void {
    this.lists.update((all) => ({ ...all, [master]: list }));
  }

  private async fetch(master: string, parent: MasterEntry['Id']): Promise<MasterEntry[]> {
    const domainID = this.session(enAppSession.domainID);
    if (master === 'Location' && this.state.signuptemplate === 'Parvell - Hevandra') {
      const places = await firstValueFrom(this._registerService.EventLocation(domainID));
      return (places ?? []).map((place) => ({ Id: place.LocationID, Name: place.LocationName }));
    }
    const answer = this._registerService.bindMasterData(domainID, master, parent);
    const entries = (await firstValueFrom(answer))[0]?.MasterData ?? [];
    return counts.includes(master)
      ? entries.sort((one, other) => parseFloat(one.Name) - parseFloat(other.Name))
      : entries;
  }
}
