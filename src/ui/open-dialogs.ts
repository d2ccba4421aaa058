import { DOCUMENT } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import type { DialogComponent } from './dialog.component';

/** The dialogs on the page, so that a change of page can close them. */
@Injectable({ providedIn: 'root' })
export class OpenDialogs {
  private readonly body = inject(DOCUMENT).body;
  private readonly dialogs = new Set<DialogComponent>();

  /** Closes what belongs to the page being left: all but the dialogs that `stays`. */
  closeAll(): void {
    for (const dialog of [...this.dialogs]) if (!dialog.stays()) dialog.close();
  }

  mark(dialog: DialogComponent, open: boolean): void {
    if (open) this.dialogs.add(dialog);
    else this.dialogs.delete(dialog);
    this.body.classList.toggle('modal-open', this.dialogs.size > 0);
  }
}
