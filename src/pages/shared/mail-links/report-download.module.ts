/*
 * Fetches a prepared report as soon as the page is entered and keeps its address for a download
 * link. The part from the link becomes a pair of ids, the server answers with a Base64 path, and
 * that path becomes an address on the site. An expired link ends as an empty string, which
 * `app-mail-link` shows as refused, while any other unusable answer is thrown as an error.
 */
import { Component, inject, NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { fileName } from '@/core/common/addresses';
import { saveFile } from '@/core/files/save-file';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import { fileAddress, reportOf } from './link-parts';
import { ReportDownloadService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

/** Downloads a report that was made ready for somebody. */
@Component({
  selector: 'app-reportdownloadmodule',
  imports: [MailLinkComponent, TranslatePipe],
  template: `
    <app-mail-link
      heading="YOUR_REPORT"
      text="ERRORMESSAGEFORLDOWNLOADFILES"
      refusal="DOWNLOADLINKEXPIRED"
      [of]="report"
    >
      @if (report.value(); as address) {
        <a class="btn" [href]="address" [download]="nameOf(address)">{{
          'DOWNLOAD' | translate
        }}</a>
      }
    </app-mail-link>
  `,
})
export class ReportDownloadComponent extends BaseComponent {
  private readonly service = inject(ReportDownloadService);
  /**
   * Held as a field because the template can't call an imported function directly.
   */
  protected readonly nameOf = fileName;
  /** The report's address; empty when its link has expired. */
  protected readonly report = onPageEnter(
    { key: PageKeys.PG_QJT_SHARED_REPORTDOWNLOADMODULE },
    (params) => this.download(params.get('reportDetailsID')),
  );

  private async download(part: string | null): Promise<string> {
    const { _appSessionObject, _commonService } = this._base;
    // A part that decodes to 88 is sent as report 88 with a fresh guid; one that doesn't decode is
    // sent as the unique id itself, with 0 as the report's id.
    const report = reportOf(part, () => _commonService.guid());
    const answer = await this.service.downloadReportFile(
      report.UniqueID,
      _appSessionObject.domainId,
      report.Ref_ReportDetails_ID,
    );
    // Has to come before `fileAddress`, which would find no address in this sentence and so turn
    // an expired link into an error.
    if (answer === 'Link Expired') return '';
    const address = fileAddress(answer, (path) => _commonService.addressOnSite(path));
    if (!address) throw new Error(`No report came: ${answer}`);
    // Starts the download without a click; the link in the template lets the person fetch the
    // report again.
    saveFile(address, fileName(address));
    return address;
  }
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ReportDownloadComponent }])],
  providers: [ReportDownloadService],
})
export class ReportDownloadModule {}
