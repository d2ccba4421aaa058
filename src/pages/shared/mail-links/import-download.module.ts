/*
 * Lets somebody who followed a mail's link fetch an exported file after giving their email
 * address. The file's id is decoded from the link on entry, and while `address` is empty the form
 * asks for the email. `downloadExcel` then gets the file's address from the server, opens it in a
 * tab and goes on to `mailPassword`. From then on `address` decides what the template shows: the
 * link to the file, and a button for another try if the password could not be mailed.
 */
import { Component, computed, inject, NgModule, signal } from '@angular/core';
import { RouterModule } from '@angular/router';
import { _, TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageKeys } from '@/logging/tables/page-keys';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { decodedPart, fileAddress } from './link-parts';
import { ExportFileDownloadService } from './mail-link-services';
import { MailLinkComponent } from './mail-link.component';

/**
 * Keyed by the server's exact sentences, which arrive as the message of the error that
 * `addressFor` throws. A sentence that isn't listed counts as an unexpected failure and is logged.
 */
const refusals: Record<string, string> = {
  'Download link expired.': _('DOWNLOADLINKEXPIRED'),
  'User Not found!': _('FILEOFSOMEBODYELSE'),
};

/** Hands over an exported file to the person whose it is, and has its password mailed to them. */
@Component({
  selector: 'app-importdownload',
  imports: [ControlDirective, FieldComponent, KeyboardDirective, MailLinkComponent, TranslatePipe],
  template: `
    <app-mail-link heading="EXPORTED_FILE" [text]="text()" [asks]="!address()" [of]="file">
      @if (address(); as address) {
        @if (passwordFailed()) {
          <button type="button" class="btn main" (click)="mailPassword()">
            {{ 'TRY_AGAIN' | translate }}
          </button>
        }
        <a class="btn" [href]="address" target="_blank" rel="noopener">
          {{ 'OPEN_FILE' | translate }}
        </a>
      } @else {
        <form class="stack" (submit)="$event.preventDefault(); downloadExcel(txtuser.value.trim())">
          <app-field label="EMAILID" [mistake]="mistake()">
            <input
              #txtuser
              appControl
              name="txtuser"
              appKeyboard="email"
              autocomplete="email"
              required
            />
          </app-field>
          <button class="btn main" [disabled]="busy()">{{ 'YES' | translate }}</button>
        </form>
      }
    </app-mail-link>
  `,
  styles: `
    form {
      width: 100%;
      text-align: start;
    }
  `,
})
export class ImportDownloadComponent extends BaseComponent {
  private readonly service = inject(ExportFileDownloadService);
  /**
   * An id that can't be decoded becomes an empty string, which `app-mail-link` shows as a refused
   * link. The form therefore appears only with an id, and the `!` after `file.value()` relies on
   * that.
   */
  protected readonly file = onPageEnter(
    { key: PageKeys.PG_QJT_SHARED_IMPORTMODULE_IMPORTDOWNLOAD },
    (params) => Promise.resolve(decodedPart(params.get('fileid'))),
  );
  /**
   * Kept from the form because `mailPassword` may run again after the form has gone.
   */
  private user = '';
  protected readonly busy = signal(false);
  protected readonly mistake = signal('');
  protected readonly address = signal('');
  protected readonly passwordFailed = signal(false);

  protected readonly text = computed(() => {
    if (!this.address()) return 'PLEASEPROVIDEYOUREMAILTOPROCEED';
    return this.passwordFailed() ? 'PASSWORD_NOT_MAILED' : 'ERRORMESSAGEFOREXCELDOWNLOAD';
  });

  /** The window opens within the click; the file comes to it when the server has named it. */
  async downloadExcel(user: string): Promise<void> {
    this.user = user;
    this.mistake.set('');
    this.busy.set(true);
    // Not awaited here: `openTab` takes the promise itself, so it is called while the click is
    // still being handled. Awaiting first could make the browser block the new window.
    const address = this.addressFor(user);
    try {
      await this._base._navigation.openTab(address);
      this.address.set(await address);
      // `mailPassword` catches its own failure, so a mail that isn't sent leaves the address in
      // place and doesn't show up as a mistake in the form.
      await this.mailPassword();
    } catch (error) {
      // For "User Not found!" the field shows FILEOFSOMEBODYELSE and nothing is logged; a network
      // error is logged and shown as SOMETHING_WENT_WRONG.
      const refusal = refusals[(error as Error).message];
      if (!refusal) this.logError(error, 'downloadExcel');
      this.mistake.set(refusal ?? _('SOMETHING_WENT_WRONG'));
    }
    this.busy.set(false);
  }

  async mailPassword(): Promise<void> {
    this.passwordFailed.set(false);
    try {
      await this.service.sendPasswordMail(this.file.value()!, this.user);
    } catch (error) {
      this.logError(error, 'sendPasswordMail');
      this.passwordFailed.set(true);
    }
  }

  private async addressFor(user: string): Promise<string> {
    const { _commonService } = this._base;
    const answer = await this.service.downloadFile(this.file.value()!, user);
    const address = fileAddress(answer, (path) => _commonService.addressOnSite(path));
    // The server puts its refusals where the Base64 address would be. They yield no address, so
    // the raw answer becomes the error's message for `refusals` to look up.
    if (!address) throw new Error(answer);
    return address;
  }

  private logError(error: unknown, operation: string): void {
    this._base._globalErrorHandler.logError(error, 'ImportDownload', 'importdownload', operation);
  }
}

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: ImportDownloadComponent }])],
  providers: [ExportFileDownloadService],
})
export class ImportDownload {}
