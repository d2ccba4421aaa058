import { HttpHeaders } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ApiService, enAppSession, MultiTenancy } from '@/appservices';
import { Helpers } from '@/core/helpers';
import { landingPageOf } from '@/core/navigation/start-page';
import { withQuery } from '@/core/server/query';
import { multitenancy } from '@/core/server/tables/start-api';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { plainAuthorization } from '@/wire/signing';
import { AuthService, type ChildTenantRow } from '../../auth-service';
import { LoginTopic } from '../login/login-topic';
import { ProvenIdentity } from '../login/identity/proven-identity';
import { apiHostOf, useApiHost } from './api-host';
import { Branding } from './branding';

/** An organisation as the server finds it by its code. */
interface FoundOrganisation {
  DomainUrl: string;
  BrandingUrl: string;
}

/** What the next start needs to come back to the same organisation. */
interface ChosenOrganisation extends FoundOrganisation {
  apibaseURL: string;
}

export type ChildOrganisation = ChildTenantRow & { logoURL: string };

/** Lets people of a build for many organisations choose theirs, and dresses the app for it. */
@Injectable()
export class Organisations extends LoginTopic {
  private readonly _apiService = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly branding = inject(Branding);
  private readonly identity = inject(ProvenIdentity);

  readonly busy = signal(true);
  readonly domainList = signal<ChildOrganisation[]>([]);
  readonly lmsGroupIcon = signal('');
  readonly organization_logo = signal('');

  /** With a stored choice, or the question which one. */
  async begin(): Promise<void> {
    const chosen = this.stored();
    if (this.isClientBound()) {
      await this.work(() => this.getAllChildDomain());
    } else if (chosen) {
      await this.work(() => this.comeBackTo(chosen));
    } else {
      await this.showParent();
      this.busy.set(false);
    }
  }

  /** Finds the organisation with that code, on the API host that the code leads to. */
  async gotoOrganization(typed: string): Promise<void> {
    const code = typed.trim().toLowerCase();
    if (!code) {
      this.tell('ORGANISATIONCODEMISSING');
      return;
    }
    if (!this._base._commonService.isOnLine()) {
      this.tell('ORGANISATIONOFFLINE');
      return;
    }
    await this.work(async () => {
      const goBack = await this.moveTo(apiHostOf(code));
      const found = await this.lookUp(code).catch(() => null);
      if (!found?.[0]) {
        await goBack();
        this.tell(found ? 'ORGANISATIONUNKNOWN' : 'ORGANISATIONNOTASKED');
        return;
      }
      const chosen = { ...found[0], apibaseURL: environment.apibaseURL };
      await this.load(chosen, goBack);
      this._base._encryptedStorage.set(StoredKeys.organisation, JSON.stringify(chosen));
      await this.goOn();
    });
  }

  /** The organisations of the client for whom the build was made. */
  async getAllChildDomain(): Promise<void> {
    this.lmsGroupIcon.set(this.setting('brMobileAppGroupLMSIcon'));
    const rows = await firstValueFrom(this._authService.getAllDomainStatus(environment.domainID));
    this.domainList.set(
      rows.map((row) => ({
        ...row,
        logoURL:
          row.DomainLogoUrl &&
          `${this.site(row.DomainUrl)}/${encodeURIComponent(row.DomainLogoUrl)}`,
      })),
    );
  }

  /** False when that organisation could not be had; people know why by then. */
  choose(address: string): Promise<boolean> {
    return this.work(async () => {
      await this.manageMultitenancy(address);
      await this.goOn();
    });
  }

  /** Makes the app that of another organisation. */
  async manageMultitenancy(address: string, brandingUrl = ''): Promise<void> {
    const { _multiTenancy } = this;
    _multiTenancy.isDomainCssLoaded = false;
    if (address) this.store(enAppSession.defaultLanguage, '');
    _multiTenancy.domainName = address;
    this.store(enAppSession.DomainObject, '');
    const domainID = await _multiTenancy.initMultiTenancy(address);
    if (this._base._commonService.isMobile()) {
      await this.dressPhone(domainID, address, brandingUrl);
    } else {
      this.dressWindow(domainID, address);
    }
  }

  private async comeBackTo(chosen: ChosenOrganisation): Promise<void> {
    // An app that starts without network has its organisation still loaded.
    if (plain(this.session(enAppSession.domainUrl)) === plain(chosen.DomainUrl)) {
      this.dressWindow(this.session(enAppSession.domainID), chosen.DomainUrl);
    } else {
      await this.load(chosen, await this.moveTo(chosen.apibaseURL));
    }
    await this.goOn();
  }

  /** Sends every call to another API host. Gives the way back. */
  private async moveTo(host: string): Promise<() => Promise<void>> {
    const goBack = useApiHost(host);
    await this._apiService.SwitchEnvoirement(true);
    return async () => {
      goBack();
      await this._apiService.SwitchEnvoirement(true);
      await this._apiService.SwitchEnvoirement(false);
    };
  }

  private async load(
    { DomainUrl, BrandingUrl }: FoundOrganisation,
    goBack: () => Promise<void>,
  ): Promise<void> {
    try {
      await this.manageMultitenancy(DomainUrl, BrandingUrl);
    } catch (error) {
      // One that lacks its look alone is loaded all the same, and lives on its own host.
      if (!(error instanceof Failure)) await goBack();
      throw error;
    }
  }

  /** To the sign-in of the chosen organisation. */
  private async goOn(): Promise<void> {
    this.state.organisationChosen = true;
    const { _commonService, _navigation } = this._base;
    const page = landingPageOf(this._multiTenancy.txtLandingPageDefaultURL);
    if (_commonService.isMobile() && environment.isDynamicBinding && page) {
      void _navigation.router.navigateByUrl(`/${page}`);
      return;
    }
    this.state.restart.next('proceed');
    const staysOut = sessionStorage.getItem(StoredKeys.staysOut);
    if (_commonService.isMSTeams && !staysOut) await this.identity.signInFromTeams();
  }

  private async dressPhone(domainID: string, address: string, brandingUrl: string) {
    if (!environment.isDynamicBinding && !environment.isClientBinding) return;
    const named = brandingUrl || `${this.site(address)}/assets/${domainID}`;
    const archive = named.includes('.zip') ? named : `${named}.zip`;
    this._multiTenancy.isDomainCssLoaded = false;
    try {
      await this.branding.unpack(domainID, archive);
    } catch (error) {
      console.error('No branding package', error);
      throw new Failure('BRANDINGMISSING');
    }
    this._multiTenancy.renderdomainTheme(domainID);
  }

  /** Desktop shells and tabs of Teams take the organisation's style sheets from its site. */
  private dressWindow(domainID: string, address: string): void {
    const { _commonService } = this._base;
    if (!_commonService.isElectron() && !_commonService.isMSTeams) return;
    const folder = `${this.site(address)}/assets/${domainID}/CSS/custom/`;
    Helpers.loadStyles('Head', [`${folder}responsive.css`, `${folder}style.css`]);
  }

  private lookUp(code: string): Promise<FoundOrganisation[]> {
    const { apiId, apiSecretKey, clientName } = environment;
    // A build whose name is a web domain finds its organisations below it.
    const name = clientName.includes('.') ? `${code}.${clientName}` : code;
    const path = withQuery(multitenancy.getDomainURL, { DomainName: name, ParentDomainName: '' });
    return firstValueFrom(
      this._apiService.getExternal<FoundOrganisation[]>(`${this._apiService.url}/${path}`, {
        headers: new HttpHeaders({ Authorization: plainAuthorization(apiId, apiSecretKey) }),
      }),
    );
  }

  /** The organisation that owns the build lends its look to the question. */
  private async showParent(): Promise<void> {
    const own = this.session(enAppSession.domainID) === environment.domainID;
    const kept = [StoredKeys.organisationLogo, StoredKeys.organisationPicture] as const;
    if (own || !localStorage.getItem(StoredKeys.organisationLogo)) {
      const { _commonService } = this._base;
      const logo = this.setting('brParentDomainLogo');
      const cover = this.setting('brParentDomainBG');
      localStorage.setItem(kept[0], _commonService.addressOnSite(logo));
      // Without a cover of its own, the app's picture stays.
      localStorage.setItem(kept[1], cover === logo ? '' : _commonService.addressOnSite(cover));
    }
    const [logo, cover] = kept.map((key) => localStorage.getItem(key) ?? '');
    this.organization_logo.set(logo!);
    this.state.loginbg = cover!;
  }

  private isClientBound(): boolean {
    return (
      environment.isClientBinding &&
      !environment.isDynamicBinding &&
      !this._base._commonService.isMSTeams
    );
  }

  private stored(): ChosenOrganisation | null {
    try {
      return JSON.parse(
        this._base._encryptedStorage.read(StoredKeys.organisation) || 'null',
      ) as ChosenOrganisation | null;
    } catch {
      return null;
    }
  }

  private site(address: string): string {
    const withScheme = /^https?:\/\//.test(address)
      ? address
      : this.session(enAppSession.domainProtoCol) + address;
    return withScheme.replace(/\/$/, '');
  }

  private async work(work: () => Promise<void>): Promise<boolean> {
    this.busy.set(true);
    let done = false;
    try {
      await work();
      done = true;
    } catch (error) {
      this.tell(error instanceof Failure ? error.message : 'ORGANISATIONNOTASKED');
    }
    Helpers.setLoading(false);
    this.busy.set(false);
    return done;
  }

  private tell(key: string): void {
    this._base._modalService.error(key);
  }
}

/** An address without scheme, "www." and a last "/". */
const plain = (address: string): string =>
  address
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .replace(/^www\./, '')
    .replace(/\/$/, '');

/** Its message is the translation key of what people read. */
class Failure extends Error {}
