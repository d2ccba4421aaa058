import {
  Component,
  type ElementRef,
  afterRenderEffect,
  type OnInit,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationSkipped, NavigationStart, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { CommonService, NavigationService } from '@/appservices';
import { onEvent } from '@/core/events';
import { inAdminArea } from '@/core/navigation/page-address';
import { SideMenu } from '@/core/navigation/side-menu';
import { Learner } from '@/core/session/learner';
import * as StoredKeys from '@/core/session/stored-keys';
import { activityLog } from '@/logging/activity-log';
import { AnnouncementsModule } from '@/pages/shared/announcements/announcements.module';
import { portalTour, TourComponent } from '@/pages/shared/tour/tour.module';
import { FaceComponent } from '@/ui/face.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { closesOnBack } from '@/ui/layers';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NotificationPane } from '../notifications/notification-pane';
import { NotificationsComponent } from '../notifications/notifications.component';
import { HeaderHelp } from './header-help';
import { HeaderNavigation } from './header-navigation';
import { staffHeader } from './header-plan';
import { HeaderSearch } from './header-search';
import { HeaderSetup } from './header-setup';
import { HeaderState, type HeaderPane } from './header-state';
import { PointerLeftDirective } from './pointer-left.directive';

/** The bar at the top of a page frame: one state, and a service for each topic on it. */
@Component({
  selector: 'app-header-nav',
  imports: [
    AnnouncementsModule,
    FaceComponent,
    IconButtonComponent,
    IconComponent,
    ModuleIconComponent,
    NotificationsComponent,
    PointerLeftDirective,
    TourComponent,
    TranslatePipe,
  ],
  providers: [
    HeaderState,
    HeaderSetup,
    HeaderSearch,
    HeaderNavigation,
    HeaderHelp,
    NotificationPane,
  ],
  templateUrl: './header-nav.component.html',
  styleUrl: './header-nav.component.css',
  host: {
    // An iPad tells the page of no click beside what can be pressed.
    '(document:pointerdown)': 'leave($event)',
    '(document:focusin)': 'leave($event)',
  },
})
export class HeaderNavComponent implements OnInit {
  readonly plan = input(staffHeader);

  readonly state = inject(HeaderState);
  readonly search = inject(HeaderSearch);
  readonly go = inject(HeaderNavigation);
  readonly help = inject(HeaderHelp);
  readonly notifications = inject(NotificationPane);
  readonly menu = inject(SideMenu);
  readonly learner = inject(Learner);
  private readonly setup = inject(HeaderSetup);
  private readonly common = inject(CommonService);
  private readonly record = activityLog({ type: 'WELCOMETOUR', section: 'WELCOMETOUR' });
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);

  private readonly bar = viewChild.required<ElementRef<HTMLElement>>('bar');
  private readonly tour = viewChild.required(TourComponent);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  /** The button that opened the pane gets the focus back. */
  private opener: HTMLElement | null = null;

  /** Pictures that did not come; the organisation's name stands in for them. */
  private readonly missing = signal<readonly string[]>([]);
  readonly logo = computed(() => this.shown(this.common.brProjectLogo));
  readonly partnerLogo = computed(() => this.shown(this.common.brProjectLogoForTp));

  readonly tourSteps = portalTour;
  readonly isAtHome = signal(false);
  /** Other pages have tours of their own, and the consumers' home shows this one itself. */
  readonly greets = computed(() => this.plan().hasNews && this.isAtHome());

  constructor() {
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      // The router skips what leads to the page on show.
      const leads = event instanceof NavigationStart || event instanceof NavigationSkipped;
      if (leads) this.state.pane.set(null);
      if (event instanceof NavigationEnd) this.follow();
    });
    this.common.eventAnnouced$.pipe(takeUntilDestroyed()).subscribe((text) => {
      if (text === 'reset language') void this.setup.start();
    });
    onEvent('signOut', () => void this.setup.start());
    onEvent('serach:backbutton', () => this.closePane());
    closesOnBack(() => this.state.pane() !== null, { close: () => this.closePane() });
    afterRenderEffect(() => {
      if (this.state.pane() === 'search') this.field().nativeElement.focus();
    });
  }

  ngOnInit(): void {
    this.state.plan.set(this.plan());
    this.common.init();
    void this.setup.start();
    // A header that comes after its page has not heard of it.
    if (!this.router.currentNavigation()) this.search.follow();
  }

  lacks(logo: string): void {
    this.missing.update((all) => [...all, logo]);
  }

  menuOpen(): void {
    if (matchMedia('(min-width: 900px)').matches) this.common.isMenuHide = !this.common.isMenuHide;
    else this.menu.open.set(true);
  }

  toggle(pane: HeaderPane, event: Event): void {
    this.opener = event.currentTarget as HTMLElement;
    this.state.toggle(pane);
    const { pane: opened, relationshipData } = this.state;
    if (opened() === 'notifications') void this.notifications.look();
    if (opened() === 'network' && relationshipData.failed()) void relationshipData.again();
  }

  closePane(): void {
    if (this.state.pane() === null) return;
    this.state.pane.set(null);
    this.opener?.focus();
  }

  /** Another pane that opens takes the news away from under the pointer, too. */
  leaveNews(): void {
    if (this.state.pane() === 'notifications') this.closePane();
  }

  async welcomeTourReset(): Promise<void> {
    const [action, message] = ['WALKTHROUGH', 'WALKTHROUGHRESTART'];
    this.record({ action, message, alert: action, status: message });
    const { url } = this.router;
    const isOpen = await this.tour().restart();
    // Whoever has gone on meanwhile finds it at home later.
    if (isOpen && this.router.url === url) this.navigation.navigate(['index']);
  }

  /** Whoever goes on with something else is done with what lies open here. */
  leave({ target }: Event): void {
    if (!this.bar().nativeElement.contains(target as Node)) this.state.pane.set(null);
  }

  private shown(logo: string): string {
    const address = logo && this.common.pathbind(logo, 'commonImages');
    return this.missing().includes(address) ? '' : address;
  }

  private follow(): void {
    this.state.mode.set(inAdminArea() ? 'admin' : 'user');
    this.isAtHome.set(!inAdminArea() && this.router.url.endsWith('/index'));
    localStorage.setItem(StoredKeys.mode, this.state.mode());
    this.search.follow();
  }
}
