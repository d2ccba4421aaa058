/*
 * Shows the latest message of the alert service until it is closed or replaced, or until the
 * service sends null. Each instance subscribes for itself and keeps its own copy, so several lines
 * can show the same message and be closed one by one.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService, type UiMessage } from './alert-service';
import { MarkupComponent } from './markup/markup.component';

@Component({
  selector: 'app-alert',
  imports: [MarkupComponent, TranslatePipe],
  template: `
    @if (message(); as shown) {
      <div class="alert" [class]="'alert-' + shown.type" role="alert">
        <app-markup [text]="shown.text | translate" />
        <button
          type="button"
          class="close"
          [attr.aria-label]="'CLOSE' | translate"
          (click)="message.set(null)"
        >
          <svg class="line" viewBox="0 0 24 24" aria-hidden="true">
            <path d="M6 6l12 12M18 6 6 18" />
          </svg>
        </button>
      </div>
    }
  `,
  styles: `
    /* Without a message there is no gap either. */
    :host(:not(:has(.alert))) {
      display: none;
    }
    .close {
      flex: none;
      margin-inline-start: auto;
      border: 0;
      background: none;
      padding: 2px;
      line-height: 0;
    }
  `,
})
export class AlertComponent {
  /**
   * Null hides the line. The close button sets it here without telling the service, so other lines
   * keep theirs.
   */
  readonly message = signal<UiMessage | null>(null);

  /**
   * The subscription ends with the component, for instance when its place is cleared. Messages
   * sent before it began don't arrive.
   */
  constructor() {
    inject(AlertService)
      .getMessage()
      .pipe(takeUntilDestroyed())
      .subscribe((message) => this.message.set(message));
  }
}
