import { A11yModule } from '@angular/cdk/a11y';
import { ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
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
  changeDetection: ChangeDetectionStrategy.OnPush,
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

  constructor() {
    closesOnBack(this.open, this);
  }

  close(): void {
    if (!this.open()) return;
    this.open.set(false);
    this.closed.emit();
  }

  /** A press beside the dialog. The handler gives nothing back: false would undo every click inside. */
  pressed(event: Event): void {
    if (event.target === event.currentTarget && this.dismissible()) this.close();
  }
}
