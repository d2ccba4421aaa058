/*
 * Shows the messages of `ModalService` one at a time. Each arrives through the subscription and
 * either replaces the one about the same thing or joins `waiting`. `showNext` moves the first in
 * line into `message` and then sets `open`. `closed` calls up the next one, and tells the service
 * when there is none.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from './dialog.component';
import { ModalService, type ModalMessage } from './modal-service';

@Component({
  selector: 'app-modal',
  imports: [DialogComponent, TranslatePipe],
  templateUrl: './modal.component.html',
  styles: `
    .text {
      white-space: pre-line;
    }
    dl {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: 4px var(--gap);
      font-size: var(--text-s);
    }
    dt {
      color: var(--ink-2);
    }
    dd {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class ModalComponent {
  /**
   * Null means that nothing is showing, and only then does a new message open at once.
   */
  readonly message = signal<ModalMessage | null>(null);
  readonly open = signal(false);
  readonly isException = computed(() => this.message()?.type === 'exception');
  readonly text = computed(() => {
    const message = this.message();
    return !message || message.type === 'exception' ? '' : message.text;
  });

  /** What failed, line by line: a translation key and its value. */
  readonly details = computed(() => {
    // Empty for the other kinds of message. The stack is optional, so the last value may be
    // undefined.
    const message = this.message();
    if (message?.type !== 'exception') return [];
    const { text } = message;
    return [
      ['CODE', text.platform],
      ['MODULE', text.module],
      ['PAGEURL', text.url],
      ['FUNCTION', text.functionName],
      ['DEVICEDETAILS', '-'],
      ['BROWSER', text.browser],
      ['BROWSERVERSION', text.browserVersion],
      ['OS', text.os],
      ['COOKIES', text.cookies],
      ['OSVERSION', text.osVersion],
      ['SCREENSIZE', text.screen],
      ['ERRORMESSAGE', text.error.message],
      ['ERRORSTACK', text.error.stack],
    ] as const;
  });

  private readonly service = inject(ModalService);
  private waiting: ModalMessage[] = [];

  constructor() {
    this.service
      .getMessage()
      .pipe(takeUntilDestroyed())
      .subscribe((message) => {
        // The address of a failed call is not among the `details`, so the console is where it can
        // be read.
        if (message.type === 'exception' && message.text.error.name === 'HttpErrorResponse') {
          console.error(message.text.error.url);
        }
        this.take(message);
      });
  }

  closed(): void {
    // Has to come before the check: `message` turns null only when the line was empty, and that
    // alone is reported.
    this.showNext();
    if (!this.message()) this.service.announceClosed();
  }

  private take(message: ModalMessage): void {
    // Messages without `about` are never the same, or two unrelated ones would replace each other.
    const isSame = (other: ModalMessage | null) =>
      !!message.about && other?.about === message.about;
    if (isSame(this.message())) {
      // Changes the text in place and leaves `open` alone, so the learner has one dialog to close,
      // not two.
      this.message.set(message);
      return;
    }
    // The newer one goes to the end: with "Offline" and "Not saved" waiting, "Online" leaves "Not
    // saved" and "Online".
    this.waiting = [...this.waiting.filter((other) => !isSame(other)), message];
    if (!this.message()) this.showNext();
  }

  private showNext(): void {
    const next = this.waiting.shift() ?? null;
    this.message.set(next);
    // The message is set 100 ms before the dialog opens. One about the same thing that comes in
    // between replaces it, and this timer then opens the newer text.
    if (next) setTimeout(() => this.open.set(true), 100);
  }
}
