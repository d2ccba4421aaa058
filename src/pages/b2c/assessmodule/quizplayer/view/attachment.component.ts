/*
 * Offers a button that opens a file and, where allowed, a link to download it. Both work on the
 * address made from `path`; without one nothing is rendered. The kind of file and the device
 * decide whether it opens in a dialog, in a window of the app or in a tab. `shown` holds the kind
 * while a dialog is open, and closing the dialog sets it back to null.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, enAppSession, NavigationService } from '@/appservices';
import { webAddress } from '@/core/navigation/web-address';
import { Device } from '@/device/device';
import { activityLog } from '@/logging/activity-log';
import { DialogComponent } from '@/ui/dialog.component';
import { DocumentDialogComponent } from '@/ui/document-dialog.component';
import { IconComponent } from '@/ui/icon.component';
import { fileKind } from './media';
import { QuizMediaComponent } from './media.component';

/** A file that belongs to a question or to an option: to look at, and perhaps to keep. */
@Component({
  selector: 'app-quiz-attachment',
  imports: [
    DialogComponent,
    DocumentDialogComponent,
    IconComponent,
    QuizMediaComponent,
    TranslatePipe,
  ],
  template: `
    @if (address(); as address) {
      <button type="button" class="btn" (click)="open()">
        <app-icon name="document" /> {{ title() || ('ATTACHMENT' | translate) }}
      </button>
      @if (canDownload()) {
        <a
          class="icon"
          target="_blank"
          rel="noopener"
          [href]="address"
          [download]="title()"
          [attr.aria-label]="('DOWNLOAD' | translate) + ' ' + title()"
          (click)="download($event)"
        >
          <app-icon name="download" />
        </a>
      }
      @if (shown() === 'pdf') {
        @defer (on immediate) {
          <app-document-dialog [src]="address" [name]="title()" (closed)="shown.set(null)" />
        }
      } @else if (shown()) {
        <app-dialog [wide]="true" [heading]="title()" [open]="true" (closed)="shown.set(null)">
          <app-quiz-media [address]="address" />
        </app-dialog>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 4px;
    }
    :host(:empty) {
      display: none;
    }
  `,
})
export class QuizAttachmentComponent {
  private readonly device = inject(Device);
  private readonly log = activityLog({ type: 'ASSESS' });
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(AppSessionObject);

  /** "~", host and path. */
  readonly path = input.required<string | null | undefined>();
  /**
   * Without a name the button falls back to the translated word for an attachment.
   */
  readonly name = input<string | null>();
  readonly canDownload = input<boolean>();

  protected readonly title = computed(() => this.name() ?? '');
  protected readonly address = computed(() => {
    const path = (this.path() ?? '').replace('~', '');
    const protocol = this.session.text(enAppSession.domainProtoCol);
    return path && webAddress(/^https?:/.test(path) ? path : protocol + path);
  });
  /**
   * "pdf" brings up the document dialog, other kinds set here the media dialog.
   */
  protected readonly shown = signal<ReturnType<typeof fileKind> | null>(null);

  protected open(): void {
    // The checks go from the special case to the general: a PDF on iOS leaves for a window of its
    // own, while on other devices it falls through to the last branch and its dialog.
    const kind = fileKind(this.address());
    this.log({ section: 'QUIZ', action: 'OPENATTACHMENTCLICKED' });
    if (kind === 'pdf' && this.device.isIos) {
      this.device.windows.openInApp(this.address(), '_blank', 'location=no');
    } else if (kind === 'other') {
      // Kinds that no dialog here can show go to a tab, and `shown` stays null.
      void this.navigation.openTab(this.address());
    } else {
      this.shown.set(kind);
    }
  }

  /** A phone's own browser keeps files; the app can't. */
  protected download(event: Event): void {
    // Elsewhere the browser follows the link itself. On a phone that has to be stopped first, or
    // the file would be opened by the link as well as outside the app.
    if (!this.device.isPhone) return;
    event.preventDefault();
    this.device.windows.openOutside(this.address());
  }
}
