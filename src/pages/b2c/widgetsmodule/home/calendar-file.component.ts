/*
 * Offers the years for which the server knows a calendar of classes, and fetches the chosen year
 * as a file. The years load once at construction, and while there are none the card stays empty. A
 * click asks the server for the file's address, and the same answer feeds both the check for an
 * empty year and the opening: in a tab, or on a phone as a download that another app opens. Some
 * seconds later the server is told to delete its file. The downloading signal spans request and
 * opening, so that clicks do not overlap.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { enAppSession } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { FileManagerService } from '@/core/files/file-manager-service';
import { answerOf } from '@/core/server/answer-of';
import { Device } from '@/device/device';
import { activityLog } from '@/logging/activity-log';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { widgetData } from '../widget-data';
import { HomeService } from './home-service';

/** The server needs its file so long at least, until a browser has begun to load it. */
const untilLoaded = 4000;

/** The classes of a year as a file. */
@Component({
  selector: 'app-calendar-file',
  imports: [IconButtonComponent, TranslatePipe],
  providers: [HomeService],
  template: `
    @if (years().length) {
      <select
        id="drop"
        [attr.aria-label]="'VIEWTRANINGCALANDER' | translate"
        (change)="selectedValue($any($event.target).value)"
      >
        @for (year of years(); track year) {
          <option [value]="year" [selected]="year === selectdVal()">
            {{ 'VIEWTRANINGCALANDER' | translate }} {{ year }}
          </option>
        }
      </select>
      <button
        appIcon="download"
        [title]="'DOWNLOAD' | translate"
        [attr.aria-label]="'DOWNLOAD' | translate"
        [attr.aria-busy]="downloading()"
        [class.blocked]="downloading()"
        (click)="downloadTrainingCalender()"
      ></button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      margin-top: var(--gap-s);
      padding-inline: 12px var(--gap-s);
    }
    select {
      flex: 1;
      min-width: 0;
      height: var(--touch);
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
  `,
  host: { '[class.card]': 'years().length > 0' },
})
export class CalendarFileComponent extends BaseComponent {
  private readonly device = inject(Device);
  private readonly files = inject(FileManagerService);
  private readonly home = inject(HomeService);
  private readonly log = activityLog({ type: 'CALENDER', section: 'CALENDER' });

  /**
   * Kept as text, because the options compare it with === and the select hands back text.
   */
  protected readonly selectdVal = signal(String(new Date().getFullYear()));
  private readonly given = widgetData(
    () => this.home.getCalenderYear(this._base._appSessionObject.domainId),
    ['TrainingCalender', 'Home', 'downloadTrainingCalender'],
  );
  /** The chosen year is always one of them. */
  protected readonly years = computed(() => {
    // The server may send numbers or text. As text, 2023, "2024" and a selected "2024" become just
    // 2023 and 2024 in the set below.
    const given = (this.given.value() ?? []).map(({ year }) => String(year));
    // The selected year joins the list even if the server did not name it, so that the select has
    // an option to mark. An empty answer stays empty, which hides the controls.
    return given.length ? [...new Set([...given, this.selectdVal()])].sort() : [];
  });
  protected readonly downloading = signal(false);

  constructor() {
    super();
    void this.given.load();
  }

  protected selectedValue(year: string): void {
    this.selectdVal.set(year);
  }

  /** The tab opens within the click, before the address is known. */
  protected async downloadTrainingCalender(): Promise<void> {
    // The blocked class and aria-busy do not disable the button, so a second click can still
    // arrive here.
    if (this.downloading()) return;
    this.downloading.set(true);
    const { _appSessionObject, _globalErrorHandler, _modalService } = this._base;
    // One request with two readers: the opening below chains on this promise, and its result is
    // also judged by itself.
    const answer = answerOf(
      this.home.downloadTrainingCalender(this.selectdVal(), _appSessionObject.domainId),
    );
    const scheme = _appSessionObject.text(enAppSession.domainProtoCol);
    // Nothing may be awaited before this, since download() has to reach openTab while the click is
    // still being handled. allSettled does not reject, so the busy mark is cleared after a failure
    // too, and each part can be judged alone.
    const [file, opening] = await Promise.allSettled([
      answer,
      this.download(answer.then((address) => address && scheme + address)),
    ]);
    this.downloading.set(false);
    // Without an address the opening fails as well. Returning here leaves the user with one
    // message instead of two.
    if (file.status === 'rejected') {
      const place = ['TrainingCalender', 'Home', 'downloadTrainingCalender'] as const;
      _globalErrorHandler.logError(file.reason, ...place);
      return _modalService.error('FILE_NOT_LOADED');
    }
    this.log({ action: 'CALENDER', message: 'DOWNLOADED', alert: 'DOWNLOADED' });
    // No address means no file, so there is nothing to delete later either.
    if (!file.value) {
      return _modalService.success('NOTRAININGCALENDER', true);
    }
    // A rejection has a reason to log. An opening that merely answers false has none, but shows
    // the same message below.
    if (opening.status === 'rejected') {
      const place = ['librarytopic', 'librarytopic', 'fileManagerDownload.download'] as const;
      _globalErrorHandler.logError(opening.reason, ...place);
    }
    if (opening.status === 'rejected' || !opening.value) {
      _modalService.error('FILE_NOT_LOADED');
    }
    // Also runs after a failed opening, because the server made its file all the same.
    setTimeout(() => this.remove(file.value!), untilLoaded);
  }

  /** On a phone the promise ends with the transfer. */
  private async download(address: Promise<string | null>): Promise<boolean> {
    // The tab gets the promise itself, not its result: an await here would end the click's turn
    // first.
    if (!this.device.isPhone) return this._base._navigation.openTab(address.then((at) => at ?? ''));
    const url = await address;
    if (!url) return false;
    // From "host/files/plan.xlsx" this takes "plan.xlsx".
    const name = url.slice(url.lastIndexOf('/') + 1);
    await this.files.createDir('downloads');
    const { _file, folderDirectory } = this.files;
    const target = `${folderDirectory}downloads/${name}`;
    const { nativeURL } = await _file.download(url, target);
    // "plan.xlsx" gives "xlsx". A name without a dot is taken whole, since lastIndexOf then gives
    // -1 and the slice starts at 0.
    const extension = name.slice(name.lastIndexOf('.') + 1);
    await _file.openWith(nativeURL, this._base._commonService.getMIMEtype(extension) ?? '');
    return true;
  }

  /**
   * Takes the address with or without its scheme, since only the part after the last slash is
   * sent. A failure is logged without telling the user, who has the file by then or has already
   * seen a message.
   */
  private remove(address: string): void {
    const name = address.slice(address.lastIndexOf('/') + 1);
    this.home.deleteFileFromServer(name, this._base._appSessionObject.domainId).subscribe({
      error: (error: unknown) =>
        this._base._globalErrorHandler.logError(
          error,
          'DeleteTrainingCalender',
          'Home',
          'downloadTrainingCalender',
        ),
    });
  }
}
