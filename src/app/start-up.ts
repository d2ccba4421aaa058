import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { CommonService, enAppSession, EncryptedStorage, MultiTenancy } from '@/appservices';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import { AppState } from './app-state';

/** These pages load the organisation themselves. */
const selfLoading = ['/sso', '/launchscorm', '/launchmedia', '/b2cadminsso'];

const addressHas = (texts: string[]) => texts.some((text) => location.href.includes(text));

/** From the loaded page to a learner who can begin: organisation, language, session. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly _commonService = inject(CommonService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly _events = inject(Events);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly state = inject(AppState);
  private readonly translate = inject(TranslateService);

  start(): void {
    this._events.subscribe('changeLanguage', () => this.state.isLangLoaded.set(true));
    this.translate.use('en').subscribe(() => this.state.isLangLoaded.set(true));
    void this.loadDomainSetting();
    if (!addressHas(['login', 'passwordmanagement', 'changepassword'])) {
      this._commonService.showMainUI(false);
    }
  }

  async loadDomainSetting(): Promise<void> {
    if (addressHas(selfLoading)) return;
    const signedIn = (await this._encryptedStorage.get(enAppSession.hasLoggedIn)) === true;
    const domainUrl = signedIn ? await this._encryptedStorage.get(enAppSession.domainUrl) : '';
    const address = typeof domainUrl === 'string' ? domainUrl : '';
    if (signedIn) this._multiTenancy.domainName = address;
    await this.manageMultitenancy(address);
  }

  private async manageMultitenancy(address: string): Promise<void> {
    Helpers.setLoading(true);
    await this._multiTenancy.initMultiTenancy(address, true);
    await this._commonService.isAppInitialized();
    this.state.isDomainLoaded.set(true);
  }
}
