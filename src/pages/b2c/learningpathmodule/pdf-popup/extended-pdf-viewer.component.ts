/*
 * Shows a PDF document with its page, layout and zoom, and the notes beside it. The record that
 * comes in sets the first page; from then on the signals here hold where the reader is. Once the
 * document is there, its page count arrives in `show`. On closing, page, count and earlier status
 * go through `readingOf`, and the result is emitted for the parent to deal with.
 */
import { PercentPipe } from '@angular/common';
import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PanelData } from '@/notes/panel';
import { DialogComponent } from '@/ui/dialog.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { PdfViewComponent } from '@/ui/pdf-view.component';
import { ListSuggestionComponent } from './list-suggestion.component';
import { nextZoom, type ReadDocument, readingOf } from './reading';

export interface PdfData {
  downloadurl: string;
  name: string;
  /** How the step stood before. */
  status: string;
  /** The page to open at. */
  PageLocation: number;
}

type View = 'single' | 'book' | 'page-width';

const views: { name: View; text: string; icon: string }[] = [
  { name: 'single', text: 'VIEW_PAGE', icon: 'M7 4h10v16H7z' },
  { name: 'book', text: 'VIEW_BOOK', icon: 'M3 5h9v14H3zM12 5h9v14h-9z' },
  {
    name: 'page-width',
    text: 'VIEW_WIDTH',
    icon: 'M3 6v12M21 6v12M6 12h12M9 9l-3 3 3 3M15 9l3 3-3 3',
  },
];

/** A document that is a step of a path: read in the page, from where the learner left it. */
@Component({
  selector: 'app-extendedpdfviewer',
  imports: [
    DialogComponent,
    IconButtonComponent,
    ListSuggestionComponent,
    PdfViewComponent,
    PercentPipe,
    TranslatePipe,
  ],
  templateUrl: './extended-pdf-viewer.component.html',
  styleUrl: './extended-pdf-viewer.component.css',
  host: { '(pointerdown)': 'hint.set(false)', '(keydown)': 'hint.set(false)' },
})
export class ExtendedPdfViewerComponent {
  readonly pdfdata = input.required<PdfData>();
  /** What the notes beside the document are about; without `PanelNeed` there are none. */
  readonly popSuggestionData = input<PanelData>({ PanelNeed: '' });
  readonly shown = output();
  readonly pdfvieweddata = output<ReadDocument>();

  protected readonly views = views;
  /**
   * A location of 0 opens page 1. The learner's turning overwrites the value until another
   * `pdfdata` comes in, which starts again from its own location.
   */
  protected readonly page = linkedSignal(() => this.pdfdata().PageLocation || 1);
  /** Null until the document is there. */
  protected readonly pages = signal<number | null>(null);
  protected readonly view = signal<View>('page-width');
  /**
   * Holds either a word or a number as text. A zoom button may set "0.75", and that stays until
   * the layout changes and this function gives the fitting word again.
   */
  protected readonly zoom = linkedSignal((): string =>
    this.view() === 'page-width' ? 'page-width' : 'page-fit',
  );
  protected readonly factor = signal(1);
  protected readonly hint = signal(true);
  /**
   * An unknown count is taken as 1 here, so page 1 is the last for the moment. That does not
   * complete the document, since `closePopup` passes on the null itself.
   */
  protected readonly isLast = computed(() => this.page() >= (this.pages() ?? 1));

  protected show(pages: number): void {
    this.pages.set(pages);
    this.shown.emit();
  }

  protected turn(page: number): void {
    // Keeps the page within the document: of 12 pages, 0 leads to 1 and 13 to 12.
    this.page.set(Math.min(this.pages() ?? 1, Math.max(1, page)));
  }

  protected changezoom(direction: 'plus' | 'minus'): void {
    // Steps from `factor`, because `zoom` may hold a word such as "page-fit" that has no next
    // size. From 0.62, plus gives "0.75".
    this.zoom.set(String(nextZoom(this.factor(), direction)));
  }

  protected closePopup(): void {
    // Page 12 of 12 gives "Completed" and page 11 "InProgress", but a document completed before
    // stays so on whichever page it is closed.
    this.pdfvieweddata.emit(readingOf(this.page(), this.pages(), this.pdfdata().status));
  }
}
