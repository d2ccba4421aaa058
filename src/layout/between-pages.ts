import { Injectable, Injector, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
  type Event as RouterEvent,
} from '@angular/router';
import {
  AppSessionObject,
  BreadCrumbService,
  CommonService,
  LoggingService,
  MultiTenancy,
  NavigationService,
  UserSessionService,
  enAppSession,
} from '@/appservices';
import { SideMenu } from '@/core/navigation/side-menu';
import * as StoredKeys from '@/core/session/stored-keys';
import { UserModules } from '@/core/session/user-modules';
import { Layers } from '@/ui/layers';

/** The work of a page frame between pages. Each frame provides one of its own, which ends with it. */
@Injectable()
export class BetweenPages {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly common = inject(CommonService);
  private readonly layers = inject(Layers);
  private readonly injector = inject(Injector);
  private readonly logging = inject(LoggingService);
  private readonly menu = inject(SideMenu);
  private readonly modules = inject(UserModules);
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(AppSessionObject);
  private readonly tenancy = inject(MultiTenancy);
  private readonly userSession = inject(UserSessionService);

  private moment?: ReturnType<typeof setTimeout>;

  /** What this frame alone does when the next page is there; it may come before `showPage`. */
  entered: (address: string) => void = () => undefined;
  /** What has to reach the server before the results of a course: each forgets what the other needs. */
  beforeResults: () => Promise<void> = () => Promise.resolve();

  constructor() {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationStart) this.leavePage(event.url);
        else if (event instanceof NavigationEnd) void this.enterPage(event.urlAfterRedirects);
        else if (event instanceof NavigationError || isGivenUp(event)) this.stay();
      });
  }

  private leavePage(address: string): void {
    // Whoever is quick has chosen the next page before this one had its moment.
    clearTimeout(this.moment);
    this.common.showMainUI(false);
    this.menu.open.set(false);
    window.scrollTo({ top: 0, behavior: 'instant' });
    if (address.includes('undefined')) void this.goHome();
  }

  /** The next page, for which the last one may have kept the loader, does not come. */
  private stay(): void {
    this.common.isContinueLoading = false;
    this.common.showMainUI(true);
  }

  private async enterPage(address: string): Promise<void> {
    this.layers.closeDialogs();
    this.moment = setTimeout(() => this.showPage(address), 100);
    this.entered(address);
    if (!this.session.isSignedIn()) return;
    void this.sendResults().catch(() => undefined);
    await this.checkDevice();
  }

  /** What sends a learner's results loads only where there is a learner. */
  private async sendResults(): Promise<void> {
    const { Outbox } = await import('@/core/learning/outbox');
    await this.beforeResults();
    await this.injector.get(Outbox).send();
  }

  /** The page has had its moment to say whether it still loads. */
  private showPage(address: string): void {
    if (!this.common.isMobile()) {
      this.tenancy.initMultiTenancy(this.tenancy.domainName).catch(() => undefined);
    }
    this.logging.setGoogleAnalyticsScreenPageView(this.tenancy.domainName, address, address);
    if (this.isTrailsRoot(address)) this.breadcrumbs.goToRoot();
    this.followOtherModule(address);
    this.common.showMainUI(true);
  }

  /** Back at the page where the trail began, there is nothing left of it. */
  private isTrailsRoot(address: string): boolean {
    const path = address.split('?')[0];
    return this.breadcrumbs.breadcrumbs.length > 0 && path === `/${this.breadcrumbs.rootmodule}`;
  }

  /** A page that another module has opened shows no trail; the next address ends that. */
  private followOtherModule(address: string): void {
    if (localStorage.getItem(StoredKeys.cameFromModule) !== 'true') return;
    const opened = localStorage.getItem(StoredKeys.modulePage);
    const isOver = !!opened && opened !== 'null' && opened !== address;
    localStorage.setItem(StoredKeys.cameFromModule, String(!isOver));
    localStorage.setItem(StoredKeys.modulePage, isOver ? '' : address);
    this.breadcrumbs.visible.set(isOver);
  }

  private async checkDevice(): Promise<void> {
    const isKnown = (await this.session.get(enAppSession.isDeviceInfoSet)) === 'yes';
    if (!isKnown || this.userSession.isSingleDeviceMessageShown) return;
    this.userSession.isSingleDeviceMessageShown = true;
    setTimeout(() => this.userSession.validateDeviceAndaccountStatus(), 500);
  }

  /** An address that was made of a missing value leads nowhere. */
  private async goHome(): Promise<void> {
    this.breadcrumbs.clearAll();
    this.navigation.navigate([(await this.modules.firstPath()) || '/index']);
  }
}

/**
 * Nothing follows a navigation that was refused; a redirected or overtaken one has a successor, which is
 * skipped where it leads to the page that is open.
 */
const isGivenUp = (event: RouterEvent): boolean =>
  event instanceof NavigationSkipped ||
  (event instanceof NavigationCancel &&
    event.code !== NavigationCancellationCode.Redirect &&
    event.code !== NavigationCancellationCode.SupersededByNewNavigation);
