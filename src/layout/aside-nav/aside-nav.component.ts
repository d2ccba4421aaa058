/*
 * Shows the modules as a side menu, marks the entry of the page on show and leads to the one
 * clicked. The entries are loaded once, when the component is created: in the admin area from the
 * session or the server, elsewhere from `LearnerMenu`. Whether the panel is open lies in the
 * shared `SideMenu`, so other parts can open it too. Marks and links both take an entry's path
 * through `target`, which keeps them in agreement.
 */
import { A11yModule } from '@angular/cdk/a11y';
import {
  Component,
  DestroyRef,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, firstValueFrom, map } from 'rxjs';
import {
  AppSessionObject,
  BreadCrumbService,
  CommonService,
  EncryptedStorage,
  MultiTenancy,
  NavigationService,
  enAppSession,
} from '@/appservices';
import type { AdminModuleEntry, UserModuleEntry } from '@/core/common/replies';
import { openAfresh } from '@/core/navigation/fresh-page';
import { inAdminArea } from '@/core/navigation/page-address';
import { SideMenu } from '@/core/navigation/side-menu';
import { moduleAddress } from '@/core/navigation/start-page';
import { Switches } from '@/core/domain/switches';
import { UserModules } from '@/core/session/user-modules';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { closesOnBack } from '@/ui/layers';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { LearnerMenu } from './learner-menu';
import { adminMenu, targetOf, titled, type MenuEntry } from './menu-rules';

/** The modules of the learner: beside the page, or over it where there is little room. */
@Component({
  selector: 'app-aside-nav',
  imports: [A11yModule, IconButtonComponent, ModuleIconComponent, TranslatePipe],
  templateUrl: './aside-nav.component.html',
  styleUrl: './aside-nav.component.css',
})
export class AsideNavComponent {
  /** Where the logo leads; without it, to the learner's first module. */
  readonly home = input('');
  readonly hasSearch = input(false);
  /** The modules of a sandbox build. */
  readonly builtIn = input<UserModuleEntry[]>([]);
  /** An entry was clicked, also that of the page on show. */
  readonly chosen = output<MenuEntry>();

  private readonly breadcrumbs = inject(BreadCrumbService);
  readonly common = inject(CommonService);
  private readonly modules = inject(UserModules);
  private readonly navigation = inject(NavigationService);
  private readonly own = inject(LearnerMenu);
  private readonly router = inject(Router);
  private readonly session = inject(AppSessionObject);
  private readonly storage = inject(EncryptedStorage);
  private readonly switches = inject(Switches);
  private readonly tenancy = inject(MultiTenancy);
  readonly menu = inject(SideMenu);

  readonly menuListBind = signal<MenuEntry[]>([]);
  readonly searchText = signal('');
  /**
   * Worked out again when the entries or the search text change, so a search typed during loading
   * applies as soon as the entries arrive.
   */
  readonly found = computed(() => titled(this.menuListBind(), this.searchText()));
  readonly busy = signal(true);
  readonly hasFailed = signal(false);
  readonly version = this.common.isMobile() ? this.common.getVersion() : '';
  readonly logo = computed(
    () =>
      this.common.brProjectLogo && this.common.pathbind(this.common.brProjectLogo, 'commonImages'),
  );
  readonly title = signal('');

  /** The address on show, for the entry that leads to it. */
  private readonly address = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects),
    ),
    { initialValue: this.router.url },
  );

  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  constructor() {
    // `show` is called right here; what it returns is the clean-up that runs when the component
    // goes.
    inject(DestroyRef).onDestroy(this.menu.show());
    closesOnBack(this.menu.open, { close: () => this.closeMenu() });
    void this.load();
    // Waits for the rendering, since the panel can take the focus only once it is on the page.
    // Reading `open` makes this run again at each opening.
    afterRenderEffect(() => {
      if (this.menu.open()) this.panel().nativeElement.focus();
    });
  }

  private target(path: string): string {
    return targetOf(path, this.switches.value('rbtReportModel'));
  }

  /**
   * Reading `address` ties the mark to the router: the call below isn't given the address, yet the
   * template has to ask again after each navigation.
   */
  getActiveClass(path: string): 'active' | '' {
    const target = this.target(path);
    const model = `/${this.tenancy.currentDomainModel}`;
    return this.address() && this.common.getActiveClass(model, target);
  }

  /**
   * Admin paths are used as they are, those of learners get their address from the organisation's
   * model.
   */
  addressOf({ path }: MenuEntry): string {
    const target = this.target(path);
    return `/${inAdminArea() ? target : moduleAddress(this.tenancy.currentDomainModel, target)}`;
  }

  menuClick(event: MouseEvent, entry: MenuEntry): void {
    // The browser opens a tab or a window of its own.
    if (event.ctrlKey || event.metaKey || event.shiftKey) return;
    // The entry is a real link, which would load the whole application anew; the router takes over
    // instead.
    event.preventDefault();
    this.chosen.emit(entry);
    this.closeMenu();
    // Comes after the closing, so a click on the current entry still shuts the menu but leaves
    // page and breadcrumbs alone.
    if (this.getActiveClass(entry.path)) return;
    this.breadcrumbs.clearAll();
    const model = this.tenancy.currentDomainModel;
    const address = this.addressOf(entry);
    // The home page is always built afresh.
    if (address === `/${model}/index`) void openAfresh(this.router, model, [model, 'index']);
    else void this.router.navigateByUrl(address);
  }

  closeMenu(): void {
    // Without this, a click on the logo would move the focus to the menu button even when no menu
    // was open.
    if (!this.menu.open()) return;
    this.menu.open.set(false);
    document.getElementById('menuIconNavBar')?.focus();
  }

  async redirectlogo(): Promise<void> {
    this.closeMenu();
    // The module list is asked only when no `home` is given, and "/index" serves when it has no
    // first path.
    const first = this.home() || (await this.modules.firstPath()) || '/index';
    // Looks for a part of the address: with "/index" as `first`, someone on "/abc/index" stays
    // there.
    if (this.address().includes('home') || this.address().includes(first)) return;
    this.navigation.navigate([first]);
  }

  private async load(): Promise<void> {
    await this.common.isAppInitialized();
    this.title.set(this.switches.value('txtProjectTitle'));
    // Every failure is tried again at once, four times.
    for (let tries = 0; tries < 5; tries++) {
      try {
        this.menuListBind.set(
          inAdminArea() ? await this.getAdminModule() : await this.own.entries(this.builtIn()),
        );
        this.hasFailed.set(false);
        break;
      } catch {
        this.hasFailed.set(true);
        console.warn('error occured while loading menu,retrying...');
      }
    }
    this.busy.set(false);
  }

  private async getAdminModule(): Promise<MenuEntry[]> {
    // With nothing stored, "[]" parses to an empty list, which leads to the server. An empty list
    // from an earlier answer is therefore asked for again too.
    const stored = String((await this.session.get(enAppSession.adminModule)) || '[]');
    let modules = JSON.parse(stored) as AdminModuleEntry[];
    if (modules.length === 0) {
      const domainID = this.session.domainId;
      modules = await firstValueFrom(this.common.getAdminModule(domainID));
      // Stored as the server sent it; `adminMenu` picks and shapes the entries anew at each load.
      this.storage.set(enAppSession.adminModule, JSON.stringify(modules));
    }
    return adminMenu(modules, this.common.isMobile());
  }
}
