import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  ViewEncapsulation,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  NavigationStart,
  Router,
  type Event as RouterEvent,
  RouterOutlet,
} from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import {
  AppSessionObject,
  BreadCrumbService,
  CommonService,
  LoggingService,
  MultiLingualService,
  MultiTenancy,
  NavigationService,
  UserSessionService,
  enAppSession,
} from '@/appservices';
import { Events } from '@/core/events';
import { PendingResults } from '@/core/learning/pending-results';
import { PageArrivalDirective } from '@/core/navigation/page-arrival.directive';
import { SideMenu } from '@/core/navigation/side-menu';
import { Switches } from '@/core/domain/switches';
import { UserModules } from '@/core/session/user-modules';
import { OpenDialogs } from '@/ui/open-dialogs';
import { AsideNavComponent } from './aside-nav/aside-nav.component';
import { FooterComponent } from './footer/footer.component';
import { HeaderNavComponent } from './header/header-nav.component';
import { ScrollTopComponent } from './scroll-top.component';
import { thumbnailHeight } from './thumbnail-height';

/** The frame that every signed-in page of the regular mode sits in, and its work between pages. */
@Component({
  selector: 'app-theme',
  imports: [
    AsideNavComponent,
    FooterComponent,
    HeaderNavComponent,
    PageArrivalDirective,
    RouterOutlet,
    ScrollTopComponent,
    TranslatePipe,
  ],
  templateUrl: './theme.component.html',
  styleUrl: './theme.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.sized]': 'thumbnails() !== null',
    '[style.--thumbnail-height]': 'thumbnails()',
  },
})
export class ThemeComponent {
  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly common = inject(CommonService);
  private readonly dialogs = inject(OpenDialogs);
  private readonly events = inject(Events);
  private readonly logging = inject(LoggingService);
  readonly menu = inject(SideMenu);
  private readonly modules = inject(UserModules);
  private readonly navigation = inject(NavigationService);
  private readonly results = inject(PendingResults);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  private readonly userSession = inject(UserSessionService);

  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');
  readonly thumbnails = signal<string | null>(null);

  constructor() {
    void inject(MultiLingualService).initLanguage(inject(TranslateService));
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event instanceof NavigationStart) this.leavePage(event.url);
        else if (event instanceof NavigationEnd) void this.enterPage(event.urlAfterRedirects);
        else if (event instanceof NavigationError || isGivenUp(event)) this.stay();
      });
    effect(() => {
      // Without a menu nobody can choose: the course list then shows what is assigned.
      if (!this.menu.isOffered()) localStorage.setItem('AssingedCourse', 'true');
    });
    void this.menu.start();
  }

  skip(event: Event): void {
    event.preventDefault();
    this.page().nativeElement.focus();
  }

  private leavePage(address: string): void {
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
    const has = (...parts: string[]) => parts.some((part) => address.includes(part));
    if (!has('usertrainerview', 'clearhistory')) localStorage.setItem('breadcrumUrlData', 'USER');
    if (!has('/info', 'clearhistory')) localStorage.removeItem('searchKey');
    this.dialogs.closeAll();
    setTimeout(() => this.showPage(address), 100);
    if (this.common.isMobile()) this.events.publish('mobileappstatuscheck');
    this.thumbnails.set(thumbnailHeight(await this.switches.value('txtTopicImageSize')));
    if (!(await this.session.get(enAppSession.hasLoggedIn))) return;
    void this.results.deliver();
    await this.checkDevice();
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
    if (localStorage.getItem('islaunchfromextmodule') !== 'true') return;
    const opened = localStorage.getItem('url_ext');
    const isOver = !!opened && opened !== 'null' && opened !== address;
    localStorage.setItem('islaunchfromextmodule', String(!isOver));
    localStorage.setItem('url_ext', isOver ? '' : address);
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

/** Nothing follows a navigation that was refused; a redirected or overtaken one has a successor. */
const isGivenUp = (event: RouterEvent): boolean =>
  event instanceof NavigationCancel &&
  event.code !== NavigationCancellationCode.Redirect &&
  event.code !== NavigationCancellationCode.SupersededByNewNavigation;
