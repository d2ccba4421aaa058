import { Component, inject } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { filter, firstValueFrom, map, merge } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { ADFSTokenService } from '@/core/server/adfs-token-service';
import { askedPage } from '@/core/navigation/asked-page';
import { webAddress } from '@/core/navigation/web-address';
import * as StoredKeys from '@/core/session/stored-keys';
import { Device } from '@/device/device';
import { AdfsSignOn } from '../../sign-on/adfs-sign-on';
import { noteAdfsStart } from '../../sign-on/adfs-start';
import { SignOnComponent } from '../../sign-on/sign-on.component';
import { refusedThere, SignOn, SignOnFailure } from '../../sign-on/sign-on';
import { isCallback } from './callback';

/**
 * Starts a sign-in at the company's own server. A browser leaves the app for it; a phone keeps the
 * app open, and takes the code from the address to which the server leads its window.
 */
@Component({
  selector: 'app-auth-ssoinitiation',
  imports: [SignOnComponent],
  providers: [SignOn, AdfsSignOn],
  template: `<app-sign-on />`,
})
export class SsoInitiationComponent extends BaseComponent {
  private readonly _aDFSTokenService = inject(ADFSTokenService);
  private readonly adfs = inject(AdfsSignOn);
  private readonly device = inject(Device);
  private readonly signOn = inject(SignOn);

  constructor() {
    super();
    const source = { module: 'ADFS SSO', file: 'SSOINITIATION.component' };
    this.signOn.begin(source, () => this.start());
  }

  private async start(): Promise<void> {
    await this.signOn.loadOrganisation();
    const isChosen = await this.adfs.prepare();
    if (!isChosen || !webAddress(this._aDFSTokenService.adfsHostUri)) {
      throw new SignOnFailure(_('SSOLOGINFAIL'), { isFinal: true });
    }
    if (this.device.isPhone) {
      await this.signInOnPhone();
    } else {
      noteAdfsStart(askedPage(this._base._navigation.router));
      await this._aDFSTokenService.authorize();
    }
  }

  private async signInOnPhone(): Promise<void> {
    const { id } = await this.device.app.facts();
    localStorage.setItem(StoredKeys.deviceId, id ?? '');
    const address = await this.askInWindow(await this._aDFSTokenService.authorizeInMobile());
    const query = (name: string) => this._base._commonService.getQueryStringValue(name, address);
    if (query('error')) throw refusedThere(address);
    await this.adfs.prepare();
    const token = await this.adfs.exchange(query('code'));
    await this.adfs.enter(this._aDFSTokenService.validateAccessToken(token));
  }

  /** The address to which the server has led back. Its page would use the code up: it gets no time. */
  private async askInWindow(page: string): Promise<string> {
    const browser = this.device.windows.openInApp(
      page,
      '_blank',
      'hardwareback=no,location=no,zoom=no',
    );
    const { callbackURL } = this._aDFSTokenService;
    const back = merge(browser.loadstart, browser.loadstop).pipe(
      map(({ url }) => url),
      filter((url) => isCallback(url, callbackURL)),
    );
    const failed = browser.loaderror.pipe(map(() => _('ADFSNOTREACHED')));
    const closed = browser.exit.pipe(map(() => _('SIGNINWINDOWCLOSED')));
    const outcome = await firstValueFrom(merge(back, failed, closed));
    browser.close();
    if (outcome === 'ADFSNOTREACHED') throw new SignOnFailure(outcome);
    if (outcome === 'SIGNINWINDOWCLOSED') throw new SignOnFailure(outcome, { isRecorded: false });
    return outcome;
  }
}
