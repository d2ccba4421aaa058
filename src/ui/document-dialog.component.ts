/*
 * Shows a PDF in a wide dialog that opens when `src` becomes non-empty. The viewer reports its
 * scale, the two buttons multiply it, and the result goes back to the viewer through `zoom`.
 * Closing only emits `closed`: the parent should then empty `src`, because a binding that stays
 * true would not open the dialog again.
 */
import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { PdfViewComponent } from '@/ui/pdf-view.component';

/** A document over the page: the course itself, or its certificate. */
@Component({
  selector: 'app-document-dialog',
  imports: [DialogComponent, PdfViewComponent, TranslatePipe],
  template: `
    <app-dialog
      dialogId="certificatePopup"
      [wide]="true"
      [heading]="name()"
      [open]="!!src()"
      (closed)="closed.emit()"
    >
      <app-pdf-view
        [src]="src()"
        [label]="name()"
        [zoom]="zoom()"
        (zoomChanged)="scale = $event"
        (pagesLoaded)="shown.emit()"
      />
      <button dialogAction type="button" class="btn" (click)="zoomBy(0.8)">
        {{ 'ZOOM_OUT' | translate }}
      </button>
      <button dialogAction type="button" class="btn" (click)="zoomBy(1.25)">
        {{ 'ZOOM_IN' | translate }}
      </button>
    </app-dialog>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-pdf-view {
      height: min(70dvh, 900px);
      margin: 0 calc(-1 * var(--gap-l));
    }
  `,
})
export class DocumentDialogComponent {
  /** Address of the document; empty shows nothing. */
  readonly src = input.required<string>();
  readonly name = input.required<string>();
  readonly shown = output();
  readonly closed = output();

  /** Each document begins at the width of the dialog. */
  protected readonly zoom = linkedSignal({ source: this.src, computation: () => 'auto' });
  /**
   * The last number that the viewer reported. `zoom` can't serve for this, since it may be 'auto'.
   */
  protected scale = 1;

  protected zoomBy(factor: number): void {
    // Kept between 0.25 and 4: from 3.5, a factor of 1.25 gives 4.375 and so '4'.
    this.zoom.set(String(Math.min(4, Math.max(0.25, this.scale * factor))));
  }
}
