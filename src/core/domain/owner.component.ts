/*
 * Shows the organisation's logo when the common service has an address for one, and otherwise its
 * project title in bold.
 */
import { Component, inject, signal } from '@angular/core';
import { CommonService } from '../common/common-service';
import { Switches } from './switches';

/** Whose page this is, where there is no page frame: the organisation's logo, else its name. */
@Component({
  selector: 'app-owner',
  template: `
    @if (common.brTopLeftLogo; as address) {
      <img [src]="address" [alt]="name()" />
    } @else {
      <b>{{ name() }}</b>
    }
  `,
  styles: `
    img {
      vertical-align: middle;
      max-height: 56px;
      max-width: min(240px, 100%);
    }
    b {
      color: var(--brand-strong);
      font-size: var(--text-l);
    }
  `,
})
export class OwnerComponent {
  protected readonly common = inject(CommonService);
  private readonly switches = inject(Switches);
  /**
   * Blank until the app is initialised; it is also the logo's alternative text.
   */
  protected readonly name = signal('');

  /**
   * The title is read once, so reading before initialisation could leave it empty for good.
   */
  constructor() {
    void this.common
      .isAppInitialized()
      .then(() => this.name.set(this.switches.value('txtProjectTitle')));
  }
}
