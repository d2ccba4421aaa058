import { DOCUMENT } from '@angular/common';
import { Injectable, effect, inject } from '@angular/core';
import { Device } from '@/device/device';

/** Something that lies over the page: a dialog, a menu, a panel. */
export interface Layer {
  close(): void;
  /** "No" keeps it open on Escape and on a press beside it. */
  dismissible?(): boolean;
  /** A step of a form, not something over it: only "back" leads out, and Escape closes what it stands in. */
  isStep?: boolean;
  /** A dialog keeps what lies beneath from being used. It goes with its page unless it `stays`. */
  isDialog?: boolean;
  stays?(): boolean;
}

/** Above whatever a page does with the button. */
const overPages = 1_000_000;

/** What lies over the page, the latest on top. "Back" and Escape close the topmost, and nothing else. */
@Injectable({ providedIn: 'root' })
export class Layers {
  private readonly document = inject(DOCUMENT);
  private readonly person = inject(Device).person;
  private readonly layers: Layer[] = [];

  constructor() {
    this.document.addEventListener('keydown', (event) => this.press(event));
  }

  /** Gives the function that takes it off again. */
  add(layer: Layer): () => void {
    this.layers.push(layer);
    this.markBody();
    const freeBackButton = this.person.onBackButton(overPages, () => layer.close());
    return () => {
      freeBackButton();
      this.layers.splice(this.layers.indexOf(layer), 1);
      this.markBody();
    };
  }

  /** Closes the dialogs of a page that is being left. */
  closeDialogs(): void {
    for (const layer of [...this.layers]) if (layer.isDialog && !layer.stays?.()) layer.close();
  }

  private press(event: KeyboardEvent): void {
    if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
    // Popovers lie over everything else, and the browser closes them itself. One that has none forgives `:is()`.
    if (this.document.querySelector(':is(:popover-open)')) return;
    const top = this.layers.findLast(({ isStep }) => !isStep);
    if (top && (top.dismissible?.() ?? true)) top.close();
  }

  private markBody(): void {
    this.document.body.classList.toggle(
      'modal-open',
      this.layers.some(({ isDialog }) => isDialog),
    );
  }
}

/** Has "back" and Escape close what the caller shows over the page. Call it in a constructor. */
export function closesOnBack(isOpen: () => boolean, layer: Layer): void {
  const layers = inject(Layers);
  effect((onCleanup) => {
    if (isOpen()) onCleanup(layers.add(layer));
  });
}
