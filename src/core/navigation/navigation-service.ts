import { inject, Injectable, Injector } from '@angular/core';
import {
  ActivatedRoute,
  NavigationEnd,
  Router,
  type NavigationExtras,
  type Params,
} from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { Device } from '@/device/device';
import * as StoredKeys from '../session/stored-keys';
import { Helpers } from '../helpers';
import { MultiTenancy } from '../domain/multi-tenancy';
import { decoded, removeDuplicates, routeTo } from './segments';
import { tellPath } from './told-path';
import { tryWindow } from './try-window';
import { webAddress } from './web-address';

const frame = '.bg_global';

function checked(address: string): string {
  const target = webAddress(address);
  if (!target) throw new Error('There is no address to open.');
  return target;
}

/** The one way in which screens change the page. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly device = inject(Device);
  private readonly injector = inject(Injector);
  private readonly tenancy = inject(MultiTenancy);
  readonly router = inject(Router);
  /** Where `navigateChild` starts from: a screen assigns its own route first. */
  route = inject(ActivatedRoute);
  currentUrl?: string;
  previousUrl?: string;

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => {
        this.previousUrl = this.currentUrl;
        this.currentUrl = urlAfterRedirects;
        tellPath(urlAfterRedirects);
        setTimeout(() => Helpers.block(frame, false), 500);
      });
  }

  /**
   * Opens a page by its path inside the domain's area ("elearn/courses"), or a page outside of it.
   * `sameModule` false marks a launch from another module, to which "back" then returns.
   */
  navigate(
    segments: string[],
    queryParams?: Params | null,
    extras?: NavigationExtras | null,
    sameModule = true,
  ): void {
    if (!sameModule) {
      localStorage.setItem(StoredKeys.modulePage, '');
      localStorage.setItem(StoredKeys.cameFromModule, 'true');
    }
    const { currentDomainModel: model, onlyModule } = this.tenancy;
    // Links of other systems name pages with their query: "support?x=1".
    const [last = '', query] = segments.at(-1)?.split(/\?(.*)/s) ?? [];
    let route = routeTo(
      query ? [...segments.slice(0, -1), last] : segments,
      model,
      location.pathname,
    );
    const toStartPage = /^b2[bc]\/index$/.test(route.join('/'));
    if (toStartPage && onlyModule) route = [model, onlyModule];
    const params = query
      ? { ...queryParams, ...Object.fromEntries(new URLSearchParams(query)) }
      : queryParams;
    this.router.navigate(route, extras ?? { queryParams: params }).catch(() => undefined);
  }

  /** Opens a page below `route`; the frame is covered until it is there. */
  navigateChild(segments: string[], queryParams?: Params | null): void {
    const open = () => Helpers.block(frame, false);
    Helpers.block(frame, true);
    this.router
      .navigate(decoded(removeDuplicates(segments)), { queryParams, relativeTo: this.route })
      .then((done) => done || open(), open);
  }

  /**
   * Opens a tab of its own for an address that may still be on its way. Browsers let only a click open
   * one, so call this within it. False when the browser has refused; rejects when there is no address
   * to open. On a phone the address opens in the phone's browser.
   */
  async openTab(address: string | Promise<string>): Promise<boolean> {
    if (this.device.isPhone) {
      this.device.windows.openOutside(checked(await address));
      return true;
    }
    const isKnown = typeof address === 'string';
    const { opened: tab, isOpen } = tryWindow(isKnown ? checked(address) : '');
    if (!tab) return isKnown && isOpen;
    // What opens there must not reach back to the app.
    tab.opener = null;
    if (isKnown) return true;
    this.fillWaitingTab(tab);
    try {
      const target = checked(await address);
      // A file that the browser saves leaves the tab as it is.
      tab.document.body.textContent = '';
      tab.location.replace(target);
      return true;
    } catch (error) {
      tab.close();
      throw error;
    }
  }

  removeDuplicates(segments: string[]): string[] {
    return removeDuplicates(segments);
  }

  getPreviousUrl(): string | undefined {
    return this.previousUrl;
  }

  private fillWaitingTab(tab: Window): void {
    tab.document.title = document.title;
    tab.document.body.textContent = this.injector.get(TranslateService).instant('Please wait');
  }
}
