import { Component, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import './popovers';

let count = 0;

/**
 * A button that opens a panel beside it. The browser closes it on Escape and on a click elsewhere.
 * `<app-popover label="Ratings"><span popoverButton>4.5</span> what the panel shows</app-popover>`
 */
@Component({
  selector: 'app-popover',
  template: `
    <button
      #button
      type="button"
      [class]="buttonClass()"
      [attr.popovertarget]="id"
      [attr.aria-expanded]="open()"
    >
      <ng-content select="[popoverButton]" />
    </button>
    <div
      #panel
      popover
      role="dialog"
      class="panel card"
      [id]="id"
      [attr.aria-label]="label()"
      (beforetoggle)="place()"
      (toggle)="follow($event)"
    >
      <ng-content />
    </div>
  `,
  styles: `
    .panel {
      --width: min(var(--popover-width, 320px), 100vw - 32px);
      position: absolute;
      inset: auto;
      width: var(--width);
      margin: 6px 0;
      padding: var(--gap);
      overflow: auto;
      color: inherit;
      box-shadow: var(--lift);
    }
    @supports not selector(:popover-open) {
      .panel:not(.\\:popover-open) {
        display: none;
      }
    }
  `,
  // A keyboard that comes up or a phone that is turned leaves the panel another place.
  host: { '(window:resize)': 'open() && place()' },
})
export class PopoverComponent {
  readonly label = input.required<string>();
  readonly buttonClass = input('btn');
  /** For what is only loaded when somebody looks. */
  readonly opened = output();
  readonly closed = output();

  protected readonly id = `popover-${++count}`;
  protected readonly open = signal(false);
  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  close(): void {
    this.panel().nativeElement.hidePopover();
  }

  protected place(): void {
    const rect = this.button().nativeElement.getBoundingClientRect();
    Object.assign(this.panel().nativeElement.style, besideButton(rect, window));
  }

  protected follow(event: Event): void {
    const open = (event as ToggleEvent).newState === 'open';
    this.open.set(open);
    (open ? this.opened : this.closed).emit();
  }
}

interface View {
  innerWidth: number;
  innerHeight: number;
  scrollX: number;
  scrollY: number;
}

/** Below the button, or above it when there is more room; always within the page's width. */
export function besideButton(
  button: Pick<DOMRect, 'top' | 'bottom' | 'left'>,
  view: View,
): { top: string; bottom: string; left: string; maxHeight: string } {
  const [above, below] = [button.top, view.innerHeight - button.bottom];
  const under = below >= above || below > 360;
  return {
    top: under ? `${button.bottom + view.scrollY}px` : 'auto',
    bottom: under ? 'auto' : `${view.innerHeight - button.top - view.scrollY}px`,
    left: `clamp(16px, ${button.left + view.scrollX}px, 100vw - 16px - var(--width))`,
    maxHeight: `${Math.max(120, (under ? below : above) - 24)}px`,
  };
}
