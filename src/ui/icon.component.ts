import { Component, input } from '@angular/core';
import { icons, turning, type IconName } from './icons';

/** An icon in the colour of the text beside it. It says nothing: a button names itself. */
@Component({
  selector: 'app-icon',
  template: `<svg class="line" viewBox="0 0 24 24" aria-hidden="true">
    <path [attr.d]="icons[name()]" />
  </svg>`,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
    [dir='rtl'] :host(.turning) {
      scale: -1 1;
    }
  `,
  host: { '[class.turning]': 'turning.has(name())' },
})
export class IconComponent {
  readonly name = input.required<IconName>();
  protected readonly icons = icons;
  protected readonly turning = turning;
}
