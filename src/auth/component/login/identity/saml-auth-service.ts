import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, map, merge, take } from 'rxjs';
import {
  ApiService,
  CommonService,
  AppSessionObject,
  enAppSession,
  EncryptedStorage,
} from '@/appservices';
import { webAddress } from '@/core/navigation/web-address';
import { loginModule } from '@/core/server/tables/sign-in-api';
import { withQuery } from '@/core/server/query';
import { Device } from '@/device/device';
import { readAddress } from '@/wire/address';
import { domainCipherKey } from '@/wire/client-server-cipher';
import { wait } from '@/wire/wait';

const assertionPages = ['shareresponse.aspx', 'samlassertionconsumer'];

/**
 * The page to which the identity provider returns. Only the organisation's host and the API's may
 * serve it: whoever else writes such an address proves nothing.
 */
export function isAssertionPage(address: string, trusted: string[]): boolean {
  const [page, ...hosts] = [address, ...trusted].map((url) => readAddress(url));
  return (
    !!page &&
    hosts.some((known) => known?.host === page.host) &&
    assertionPages.some((name) => page.pathname.toLowerCase().includes(name))
  );
}

/** Some blockers keep a window without a size or a page. One that can't be read is with the identity provider by now. */
function isBlocked(opened: Window): boolean {
  try {
    return opened.outerHeight === 0 && opened.location.href === 'about:blank';
  } catch {
    return false;
  }
}

/** Signs a learner in at the organisation's own SAML server, in a window of its own. */
@Injectable({ providedIn: 'root' })
export class SamlAuthService {
  private readonly _apiService = inject(ApiService);
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private readonly device = inject(Device);

  isAuthenticated = false;
  userCode = '';
  statusMessage = '';
  AppKey = '';
  private attempt = 0;

  /**
   * Resolves true when the server vouched for `userCode`, and false when the learner closed the
   * window. Rejects when it failed; `statusMessage` says how. `opened`: the window, which phones don't need.
   */
  async authenticateUser(domainAddress: string, opened: Window | null): Promise<boolean> {
    this.AppKey = this.session.text(enAppSession.apiSecretKey);
    this.isAuthenticated = false;
    const answer = await firstValueFrom(
      this._apiService.getExternal<string>(
        withQuery(`${this._apiService.url}/${loginModule.getsamlidpurl}`, {
          Ref_Domain_ID: this.session.domainId,
        }),
      ),
    ).catch(() => '');
    const page = webAddress(answer ?? '') || this.fail('Network error ! Please try again.');
    const trusted = [domainAddress, this._apiService.url];
    const assertion = this._commonService.isMobile()
      ? await this.askInApp(page, trusted)
      : await this.askInWindow(page, trusted, opened);
    if (!assertion) return false;
    return this.checkResponcecode(assertion).catch(() => this.fail('Unable to read SAML Response'));
  }

  /** Reads who the server says this is; rejects with false when it says nothing. */
  async checkResponcecode(address: string): Promise<true> {
    const answer = this._commonService.getQueryStringValue('encResponse', address);
    try {
      this.userCode = answer
        ? this._encryptedStorage.clientServerDecrypt(answer, domainCipherKey(this.AppKey))
        : '';
    } catch {
      this.userCode = '';
    }
    this.isAuthenticated = this.userCode !== '';
    if (!this.isAuthenticated) throw false;
    return true;
  }

  private async askInApp(page: string, trusted: string[]): Promise<string | undefined> {
    const options =
      'hardwareback=no,location=no,zoom=no,disallowoverscroll=yes,allowInlineMediaPlayback=yes,enableViewportScale=yes,useWideViewPort=no';
    const browser = this.device.windows.openInApp(page, 'SAML', options);
    const outcome = await firstValueFrom(
      merge(
        browser.loadstop.pipe(
          map(({ url }) => url),
          filter((url) => isAssertionPage(url, trusted)),
        ),
        browser.loaderror.pipe(map(() => null)),
        browser.exit.pipe(map(() => undefined)),
      ).pipe(take(1)),
      { defaultValue: undefined },
    );
    if (outcome === undefined) return undefined;
    browser.close();
    return outcome ?? this.fail('Network error ! Please try again.');
  }

  private async askInWindow(
    page: string,
    trusted: string[],
    opened: Window | null,
  ): Promise<string | undefined> {
    const attempt = ++this.attempt;
    if (opened) opened.location.href = page;
    await wait(500);
    if (!opened || isBlocked(opened)) {
      return this.fail('Please disable your pop-up blocker and try again.');
    }
    // Another window's address tells itself only once it is back on our own host.
    while (!opened.closed && attempt === this.attempt) {
      try {
        const address = opened.location.href;
        if (isAssertionPage(address, trusted)) {
          opened.close();
          return address;
        }
      } catch {
        // Still with the identity provider.
      }
      await wait(1000);
    }
    return undefined;
  }

  private fail(statusMessage: string): never {
    this.isAuthenticated = false;
    this.statusMessage = statusMessage;
    throw new Error(statusMessage);
  }
}
