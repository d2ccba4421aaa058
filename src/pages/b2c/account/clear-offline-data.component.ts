import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { OfflineData } from '@/offline/offline-data';
import { LocalStore } from '@/offline/store/local-store';
import { FileSize, totalSize } from '@/pages/shared/managedownload/managedownload.module';
import { DialogComponent } from '@/ui/dialog.component';

/** Empties the phone of what it keeps for the time without a network, once the learner knows what that costs. */
@Component({
  selector: 'app-clear-offline-data',
  imports: [DialogComponent, TranslatePipe],
  templateUrl: './clear-offline-data.component.html',
  styles: `
    .card {
      padding: var(--gap) var(--gap-l);
    }
  `,
})
export class ClearOfflineDataComponent extends BaseComponent {
  private readonly data = inject(OfflineData);
  private readonly store = inject(LocalStore);

  protected readonly isOpen = signal(false);
  protected readonly step = signal<'asking' | 'sending' | 'unsent' | 'clearing'>('asking');
  /** How many of the learner's results the server lacks after the last try to send them. */
  protected readonly unsent = signal(0);
  protected readonly size = new Latest(async () =>
    FileSize(totalSize(await this.store.read('downloadManager.json'))),
  );

  constructor() {
    super();
    void this.size.load();
  }

  protected ask(): void {
    this.step.set('asking');
    this.isOpen.set(true);
    void this.size.load();
  }

  /** Results go out before anything is deleted. What can't is the learner's to decide. */
  protected async send(): Promise<void> {
    this.step.set('sending');
    this.unsent.set(await this.data.send());
    // The learner may have thought better of it.
    if (!this.isOpen()) return;
    if (this.unsent() > 0) this.step.set('unsent');
    else await this.clearCache();
  }

  protected async clearCache(): Promise<void> {
    this.step.set('clearing');
    const isClear = await this.data.clearCache();
    this.isOpen.set(false);
    const { _modalService, _navigation } = this._base;
    if (!isClear) {
      _modalService.error('Unable to clear app data.');
      return;
    }
    _navigation.navigate(['/logout']);
    _modalService.success('Cache cleared successfully.', true);
  }
}
