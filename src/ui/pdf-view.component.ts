import {
  Component,
  effect,
  type ElementRef,
  input,
  model,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PDFLinkService, PDFViewer } from 'pdfjs-dist/legacy/web/pdf_viewer.mjs';

/**
 * The viewer is large, so it comes when the first document is opened. Its "legacy" build runs in browsers that
 * are older than a few months.
 */
async function loadViewer() {
  // The second module takes the first one from the page's globals.
  const pdf = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const viewer = await import('pdfjs-dist/legacy/web/pdf_viewer.mjs');
  // What it loads besides must be of its own version, also while the site changes to the next one.
  const assets = new URL(`assets/pdf/${pdf.version}/`, document.baseURI).href;
  pdf.GlobalWorkerOptions.workerSrc = `${assets}worker.js`;
  return { ...pdf, ...viewer, assets };
}

/** Shows a PDF document. It fills the height that the page gives it. */
@Component({
  selector: 'app-pdf-view',
  imports: [TranslatePipe],
  template: `
    <div #container class="scroll" tabindex="0" [attr.aria-label]="label()">
      <div class="pdfViewer"></div>
    </div>
    @if (state() === 'loading') {
      <div class="over">
        <div class="spinner" role="status" [attr.aria-label]="'Please wait' | translate"></div>
      </div>
    } @else if (state() === 'failed') {
      <div class="over none" role="alert">
        <p>{{ 'DOCUMENT_NOT_SHOWN' | translate }}</p>
        <button type="button" class="btn" (click)="attempt.set(attempt() + 1)">
          {{ 'TRY_AGAIN' | translate }}
        </button>
      </div>
    }
  `,
  styleUrl: './pdf-view.component.css',
  // The viewer makes elements of its own; the styles keep to this control by its name.
  encapsulation: ViewEncapsulation.None,
  host: { '(window:resize)': 'fit()' },
})
export class PdfViewComponent {
  /** Address of the document; empty shows nothing. */
  readonly src = input.required<string>();
  readonly label = input('PDF');
  readonly page = model(1);
  /** "auto", "page-fit", "page-width", "page-actual", or a factor such as "0.75". */
  readonly zoom = input('auto');
  /** "odd" shows pages side by side, as in a book. */
  readonly spread = input<'off' | 'odd'>('off');

  readonly pagesLoaded = output<number>();
  readonly zoomChanged = output<number>();

  protected readonly state = signal<'loading' | 'shown' | 'failed' | 'empty'>('empty');
  protected readonly attempt = signal(0);
  private readonly container = viewChild.required<ElementRef<HTMLDivElement>>('container');
  private viewer?: PDFViewer;
  private readonly ready = signal(false);

  constructor() {
    effect((onCleanup) => {
      const src = this.src();
      this.attempt();
      const ended = new AbortController();
      onCleanup(() => ended.abort());
      this.ready.set(false);
      this.state.set(src ? 'loading' : 'empty');
      if (!src) return;
      this.open(src, ended.signal).catch((error: unknown) => {
        if (ended.signal.aborted) return;
        console.error('The document could not be shown.', error);
        this.state.set('failed');
      });
    });
    effect(() => {
      const [page, zoom, spread] = [this.page(), this.zoom(), this.spread()];
      if (!this.ready() || !this.viewer) return;
      const spreadMode = spread === 'odd' ? 1 : 0;
      if (this.viewer.spreadMode !== spreadMode) this.viewer.spreadMode = spreadMode;
      if (this.viewer.currentScaleValue !== zoom) this.viewer.currentScaleValue = zoom;
      if (this.viewer.currentPageNumber !== page) this.viewer.currentPageNumber = page;
    });
  }

  /** A page as wide as the screen is that as well when the phone has been turned. */
  protected fit(): void {
    if (this.viewer && this.ready()) this.viewer.currentScaleValue = this.zoom();
  }

  private async open(src: string, ended: AbortSignal): Promise<void> {
    const pdf = await loadViewer();
    if (ended.aborted) return;
    const task = pdf.getDocument({
      url: src,
      cMapUrl: `${pdf.assets}cmaps/`,
      standardFontDataUrl: `${pdf.assets}standard_fonts/`,
      wasmUrl: `${pdf.assets}wasm/`,
      iccUrl: `${pdf.assets}iccs/`,
    });
    const asked: Promise<unknown>[] = [];
    ended.addEventListener('abort', () => {
      this.viewer?.setDocument(null as never);
      // The viewer complains of pages that it has asked for and never gets.
      void Promise.allSettled(asked).then(() => task.destroy());
    });
    const document = await task.promise;
    if (ended.aborted) return;
    const getPage = document.getPage.bind(document);
    document.getPage = (number) => {
      const page = getPage(number);
      asked.push(page);
      return page;
    };

    this.viewer ??= this.makeViewer(pdf);
    this.viewer.setDocument(document);
    (this.viewer.linkService as PDFLinkService).setDocument(document);
  }

  private makeViewer(pdf: Awaited<ReturnType<typeof loadViewer>>): PDFViewer {
    const eventBus = new pdf.EventBus();
    const linkService = new pdf.PDFLinkService({
      eventBus,
      externalLinkTarget: pdf.LinkTarget.BLANK,
    });
    const viewer = new pdf.PDFViewer({
      container: this.container().nativeElement,
      eventBus,
      linkService,
      // Documents are read here, not filled in.
      annotationMode: pdf.AnnotationMode.ENABLE,
      annotationEditorMode: pdf.AnnotationEditorType.DISABLE,
      removePageBorders: true,
      l10n: new pdf.GenericL10n(globalThis.document.documentElement.lang || 'en'),
    });
    linkService.setViewer(viewer);
    eventBus.on('pagesinit', () => {
      this.pagesLoaded.emit(viewer.pagesCount);
      this.state.set('shown');
      this.ready.set(true);
    });
    eventBus.on('pagechanging', ({ pageNumber }: { pageNumber: number }) => {
      if (this.ready()) this.page.set(pageNumber);
    });
    eventBus.on('scalechanging', ({ scale }: { scale: number }) => this.zoomChanged.emit(scale));
    return viewer;
  }
}
