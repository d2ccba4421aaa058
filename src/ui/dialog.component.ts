import { A11yModule } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  Component,
  type ElementRef,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { closesOnBack, type Layer } from './layers';

let count = 0;

/**
 * A dialog over the page: `<app-dialog heading="..." [(open)]="asking">text<button dialogAction>`.
 * The focus stays inside while it is open and then goes back to where it was.
 */
@Component({
  selector: 'app-dialog',
  imports: [A11yModule, TranslatePipe],
  templateUrl: './dialog.component.html',
  styleUrl: './dialog.component.css',
})
export class DialogComponent implements Layer {
  readonly isDialog = true;
  readonly open = model(false);
  /** Finished text. */
  readonly heading = input.required<string>();
  readonly dialogId = input(`dialog-${++count}`);
  readonly headingClass = input('');
  readonly wide = input(false);
  /** Whether Escape and a click beside the dialog close it. */
  readonly dismissible = input(true);
  /** Stays open when the learner comes to another page. */
  readonly stays = input(false);
  readonly closed = output();
  private readonly dialog = viewChild<ElementRef<HTMLElement>>('dialog');

  constructor() {
    closesOnBack(this.open, this);
    // Before the focus comes in.
    afterRenderEffect({ write: () => this.chooseStart() });
  }

  close(): void {
    if (!this.open()) return;
    this.open.set(false);
    this.closed.emit();
  }

  /**
   * Who opens a dialog hears what it asks, or goes on in its first field. The cross, which comes first,
   * says neither.
   */
  private chooseStart(): void {
    const dialog = this.dialog()?.nativeElement;
    if (!dialog || dialog.querySelector('[cdkFocusInitial]')) return;
    const field = dialog.querySelector('input:not([type=hidden]), select, textarea');
    // What stands before the field; what follows says itself there.
    const isBefore = (text: Element) =>
      !field || (text.compareDocumentPosition(field) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;
    const texts = [...dialog.querySelectorAll('.modal-body p')].filter(isBefore);
    texts.forEach((text, at) => (text.id ||= `${this.dialogId()}-text-${at}`));
    dialog.setAttribute('aria-describedby', texts.map(({ id }) => id).join(' '));
    (field ?? dialog).setAttribute('cdkFocusInitial', '');
  }

  /**
   * A press beside the dialog, but not the second one of a double click that has opened it. The handler gives
   * nothing back: false would undo every click inside.
   */
  pressed({ currentTarget, detail, target }: MouseEvent): void {
    if (target === currentTarget && detail < 2 && this.dismissible()) this.close();
  }
}
