import { Component, input } from '@angular/core';
import { IconComponent } from './icon.component';
import type { IconName } from './icons';

/**
 * A round button with nothing but an icon in it, so that it needs a name:
 * `<button appIcon="back" [attr.aria-label]="'PREVIOUS' | translate" (click)="turn(-1)"></button>`
 */
@Component({
  selector: 'button[appIcon]',
  imports: [IconComponent],
  template: `<app-icon [name]="appIcon()" />`,
  styles: `
    :host:is(:disabled, [aria-disabled='true']) {
      opacity: 0.35;
      cursor: default;
    }
  `,
  host: { type: 'button', class: 'icon' },
})
export class IconButtonComponent {
  readonly appIcon = input.required<IconName>();
}
