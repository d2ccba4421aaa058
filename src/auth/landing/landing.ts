import { inject, Injectable } from '@angular/core';
import {
  AppSessionObject,
  CommonService,
  enAppSession,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import { askedPage, ownPage } from '@/core/navigation/asked-page';
import * as StoredKeys from '@/core/session/stored-keys';
import { UserModules } from '@/core/session/user-modules';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import { readStored } from '@/wire/stored-value';

/**
 * What may wait for a learner to sign in:
 * - `notification`: the page of a push message that was opened;
 * - `deep link`: the route of a link that somebody was sent;
 * - `asked`: the page that they had asked for, with its query;
 * - `first module`: the first entry of the learner's menu.
 */
export type LandingPlace = 'notification' | 'deep link' | 'asked' | 'first module';

/** Takes a learner whose session is open to the page where they start. */
@Injectable({ providedIn: 'root' })
export class Landing {
  private readonly _commonService = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly _navigation = inject(NavigationService);
  private readonly device = inject(Device);
  private readonly modules = inject(UserModules);

  private readonly places: Record<LandingPlace, () => string[] | string | Promise<string[]>> = {
    notification: () => this.take(StoredKeys.pushedPage).split(',').filter(Boolean),
    'deep link': () => this.deepLink(),
    asked: () => this.asked(),
    'first module': () => this.firstModule(),
  };

  /**
   * Opens the first of these that there is, and forgets it: it has served. A route in the list is
   * always there, an address may be empty.
   */
  async open(order: readonly (LandingPlace | string[] | { address: string })[]): Promise<void> {
    for (const place of order) {
      const found = await this.find(place);
      if (!found.length) continue;
      if (typeof found === 'string') await this._navigation.router.navigateByUrl(found);
      else this._navigation.navigate(found);
      return;
    }
  }

  /** Where consumers start; `chosen`: the page for which they have signed up. */
  async openForConsumer(chosen = ''): Promise<void> {
    const address = ownPage(chosen);
    await this.open(['notification', 'deep link', { address }, 'asked', ...this.home()]);
  }

  /** Whatever they had asked for. */
  openHome(): Promise<void> {
    return this.open(this.home());
  }

  /** An organisation's own people come in by its pages for everybody, too, and have no portal of consumers. */
  private home(): (LandingPlace | string[])[] {
    const isPortal = this._multiTenancy.currentDomainModel === 'b2c';
    return isPortal ? [['/index']] : ['first module', ['/index']];
  }

  /** Where an organisation's own people start; `otherwise`: the route of those without a module. */
  async redirectToModule(otherwise = ['/index']): Promise<void> {
    const cameFrom = (await this.modules.stored()).length ? '' : this.cameFrom();
    const { currentDomainModel } = this._multiTenancy;
    await this.start([cameFrom ? [currentDomainModel + cameFrom] : 'first module', otherwise]);
  }

  /** Where people start whom another site has signed in. */
  redirectToHome(): Promise<void> {
    return this.start([['/index']]);
  }

  /** Builds that have one page to start with know no other. */
  private async start(usual: (LandingPlace | string[])[]): Promise<void> {
    const { _commonService, _navigation } = this;
    const { onlyModule } = this._multiTenancy;
    if (_commonService.userType === 'OnlyAdmin') {
      if (['Admin', 'Administrator'].includes(this.session.text(enAppSession.UserType))) {
        this.redirectToAdminNew();
      } else {
        await this.device.person.alert('You do not have Admin rights.');
        _navigation.navigate(['logout']);
      }
    } else if (environment.isSandbox) {
      _navigation.navigate(['/elearn']);
    } else if (_commonService.isMSTeams && !onlyModule) {
      _navigation.navigate([_commonService.teamsAddress]);
    } else {
      await this.open(['deep link', 'asked', ...(onlyModule ? [[onlyModule]] : usual)]);
    }
  }

  redirectToAdminNew(): void {
    localStorage.setItem(StoredKeys.mode, 'admin');
    void this._navigation.router.navigateByUrl('/admin/index', { replaceUrl: true });
  }

  /** Where a visitor of the experience interface was before signing in; empty for all others. */
  cameFrom(): string {
    if (this._multiTenancy.rbtInterface !== 'LXP') return '';
    return this.session.text(enAppSession.isFromCart) || '/home';
  }

  private find(place: LandingPlace | string[] | { address: string }) {
    if (typeof place === 'string') return this.places[place]();
    return 'address' in place ? place.address : place;
  }

  private deepLink(): string[] {
    const stored = this.take(StoredKeys.linkedPage, readStored);
    // Another tab may have left it. This one's own address says more.
    if (askedPage(this._navigation.router)) return [];
    try {
      const route = JSON.parse(stored || '[]') as unknown;
      return Array.isArray(route) ? route.map(String) : [];
    } catch {
      return [];
    }
  }

  /** Other pages of the site leave one for the whole browser, which serves once. */
  private asked(): string {
    const left = [
      this.take(StoredKeys.askedPage),
      this.take(StoredKeys.askedConsumerPage, readStored),
    ];
    const pages = [askedPage(this._navigation.router), ...left.map(ownPage)];
    const page = pages.find((address) => address && !/\/404\b/.test(address)) ?? '';
    // An organisation with a single module has no home page beside it.
    return this._multiTenancy.onlyModule && /^\/b2[bc](\/index)?$/.test(page) ? '' : page;
  }

  /** The sign-in has brought the list, unless it was refused for a moment. */
  private async firstModule(): Promise<string[]> {
    const path = await this.modules.firstPath();
    return path ? [path] : [];
  }

  private take(key: string, read = (name: string) => localStorage.getItem(name)): string {
    const value = read(key) ?? '';
    localStorage.removeItem(key);
    return value;
  }
}
