import { inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { CommonService, GlobalErrorHandler, ModalService } from '@/appservices';
import { FileManagerService } from '@/core/files/file-manager-service';
import { Helpers } from '@/core/helpers';
import { Certificates } from '@/core/learning/certificates';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { tryWindow } from '@/core/navigation/try-window';
import { webAddress } from '@/core/navigation/web-address';
import { answerOf } from '@/core/server/answer-of';
import {
  certificateOf,
  type CertificateRow,
} from '@/pages/shared/achievements/achievements.exports';
import { save } from '../files/report-files';

const types: Record<string, string> = {
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  pdf: 'application/pdf',
};

/** The file that a server's Base64 text holds, with the type that its name promises. */
export function fileOf(text: string, name: string): Blob {
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
  const type = types[name.split('.').at(-1)!.toLowerCase()];
  return new Blob([bytes], type ? { type } : {});
}

/** Shows certificates and saves them. Some lie ready as files, the others are made when asked for. */
@Injectable()
export class CertificateFiles {
  private readonly certificates = inject(Certificates);
  private readonly common = inject(CommonService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly modal = inject(ModalService);
  private readonly phone = inject(FileManagerService);
  private readonly server = inject(ElearnSharedDataService);

  /** The certificate whose download is being prepared. Phones tell of it by themselves. */
  readonly downloading = signal<CertificateRow | null>(null);
  private certificateWindow?: Window;
  private previousURL = '';

  /** Call it within the click. */
  show(row: CertificateRow): void {
    const address = this.readyFile(row);
    if (!address) void this.certificates.show(this.requestOf(row));
    else if (this.common.isMobile()) this.certificates.pdfURL.set(address);
    else if (!this.openOnce(address)) this.modal.error(_('WINDOW_BLOCKED'));
  }

  async download(row: CertificateRow): Promise<void> {
    if (this.downloading()) return;
    if (this.common.isMobile()) Helpers.setLoading(true);
    else this.downloading.set(row);
    let mistake: string = _('Certificate not found !');
    try {
      const address =
        this.readyFile(row) || (await this.certificates.loadCertificate(this.requestOf(row)));
      mistake = _('FILE_NOT_MADE');
      if (this.common.isMobile()) return await this.phone.downloadCertificate(address);
      const text = await answerOf(this.server.ConvertIntoBase64String(address));
      const name = decodeURIComponent(new URL(address).pathname.split('/').at(-1)!);
      save(fileOf(text, name), name);
    } catch (error) {
      this.errors.logError(error, 'reportmodule', 'index.component', 'showCertificate()');
      this.modal.error(mistake);
    } finally {
      Helpers.setLoading(false);
      this.downloading.set(null);
    }
  }

  /** This page's certificates name no score. */
  private requestOf(row: CertificateRow) {
    return { ...certificateOf(row), ModuleScore: undefined };
  }

  private readyFile({ CertificateUrl }: CertificateRow): string {
    return webAddress(this.common.addressOnSite(CertificateUrl ?? ''));
  }

  /** Whoever looks at the same certificate again gets the window that shows it. */
  private openOnce(address: string): boolean {
    if (this.certificateWindow?.closed === false && this.previousURL === address) {
      this.certificateWindow.focus();
      return true;
    }
    const { opened, isOpen } = tryWindow(address);
    if (!opened) return isOpen;
    // What opens there must not reach back to the app.
    opened.opener = null;
    this.certificateWindow = opened;
    this.previousURL = address;
    return true;
  }
}
