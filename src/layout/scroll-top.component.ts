import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '@/ui/icon.component';

/** Leads back up a long page. */
@Component({
  selector: 'app-scroll-top',
  imports: [IconComponent, TranslatePipe],
  template: `
    @if (isFarDown()) {
      <button
        type="button"
        class="m-scroll-top btn"
        [title]="'BACK_TO_TOP' | translate"
        [attr.aria-label]="'BACK_TO_TOP' | translate"
        (click)="toTop()"
      >
        <app-icon name="up" />
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      position: fixed;
      inset-block-end: calc(20px + env(safe-area-inset-bottom));
      inset-inline-end: 20px;
      z-index: 30;
      width: var(--touch);
      padding: 0;
      border-radius: 99px;
      box-shadow: var(--lift);
    }
  `,
  host: { '(window:scroll)': 'onScroll()' },
})
export class ScrollTopComponent {
  readonly isFarDown = signal(false);

  onScroll(): void {
    this.isFarDown.set(window.scrollY > 500);
  }

  toTop(): void {
    window.scrollTo({ top: 0 });
  }
}
