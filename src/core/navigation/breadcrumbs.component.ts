import { Location } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Device } from '@/device/device';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import * as StoredKeys from '../session/stored-keys';
import { AppSessionObject } from '../session/app-session';
import {
  areaOf,
  hasNoTrail,
  isEndOfTrail,
  pageAddress,
  rootAddress,
  type TrailSetting,
} from './breadcrumb-rules';
import { BreadCrumbService, type BreadcrumbEntry, type WayBack } from './breadcrumb-service';
import { Events } from '../events';
import { openAfresh } from './fresh-page';
import { MultiTenancy } from '../domain/multi-tenancy';
import { inAdminArea } from './page-address';
import { SideMenu } from './side-menu';
import { UserModules } from '../session/user-modules';

/** The bar over a page: the module the learner is in, and the way from there to this page. */
@Component({
  selector: 'app-base-breadcrumbs',
  imports: [ModuleIconComponent, TranslatePipe],
  templateUrl: './breadcrumbs.component.html',
  styleUrl: './breadcrumbs.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BreadcrumbsComponent {
  readonly title = signal('');
  readonly iconclass = signal('');
  readonly MSTeamspage = localStorage.getItem(StoredKeys.teamsPage) ?? '/index';
  readonly trail = computed(() => this.service.breadcrumbs);
  /** There is nothing to go back to. */
  readonly atFirstPage = signal(false);
  readonly hasWayBack = computed(
    () => this.MSTeamspage === '/index' && (this.trail().length > 0 || !this.atFirstPage()),
  );
  readonly shown = computed(() => this.service.visible() && this.title() !== '');
  private rbtInterface = 'NA';

  private readonly service = inject(BreadCrumbService);
  private readonly tenancy = inject(MultiTenancy);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly menu = inject(SideMenu);
  private readonly events = inject(Events);
  private readonly modules = inject(UserModules);

  constructor() {
    this.service.visible.set(false);
    this.service
      .watchForBreadCrumb()
      .pipe(takeUntilDestroyed())
      .subscribe(({ breadCrumb }) => this.follow(breadCrumb));
    this.service
      .watchToRoot()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.gotoRoot());
    void inject(AppSessionObject)
      .getDomainSetting('rbtInterface')
      .then(([{ SwitchValue }]) => (this.rbtInterface = SwitchValue));

    const device = inject(Device);
    if (device.isPhone) {
      inject(DestroyRef).onDestroy(device.person.onBackButton(999, () => this.onBackButton()));
    }
  }

  async goback(): Promise<void> {
    const { wayBack } = (this.location.getState() ?? {}) as Partial<WayBack>;
    if (wayBack) return this.leaveFor(wayBack.slice(1));
    const at = this.setting();
    const trail = this.trail();
    if (isEndOfTrail(trail, at)) return;
    if (trail.length === 1) return this.gotoMain();
    if (trail.length > 1) return this.walkTo(trail.slice(0, -1));
    return this.leaveFor(this.firstPage(at, await this.modules.firstPath()));
  }

  gotoMain(): void {
    this.service.goToRoot();
  }

  navigatePage(label: string): Promise<void> | void {
    const trail = this.trail();
    const index = trail.findIndex((entry) => entry.label.toLowerCase() === label.toLowerCase());
    if (index < 0 || index === trail.length - 1 || isEndOfTrail(trail, this.setting())) return;
    return this.walkTo(trail.slice(0, index + 1));
  }

  private follow(trail: BreadcrumbEntry[]): void {
    const [first] = trail;
    if (!first) return;
    const at = this.setting();
    this.title.set(first.title);
    this.service.rootmodule = rootAddress(first.rootmodule, at);
    if (first.iconclass) this.iconclass.set(first.iconclass);
    if (first.isRoot) this.service.breadcrumbs = [];
    const fromOtherModule = localStorage.getItem(StoredKeys.cameFromModule) === 'true';
    this.service.visible.set(!hasNoTrail(at) && !fromOtherModule);
    void this.modules
      .stored()
      .then(([own]) => this.atFirstPage.set(this.isHere(this.firstPage(at, own?.path ?? ''))));
  }

  /** Where "back" ends: the learner's first module, or the home page that the organisation has. */
  private firstPage(at: TrailSetting, module: string): string {
    if (at.admin) return 'admin';
    if (at.isCompleteVersion === 'no') return rootAddress(this.tenancy.activeModuleName ?? '', at);
    return rootAddress(at.home === 'home' ? '' : module, at);
  }

  private isHere(address: string): boolean {
    return this.router.url.split('?')[0] === `/${address}`;
  }

  private gotoRoot(): void {
    const [first] = this.trail();
    const at = this.setting();
    if (!first || isEndOfTrail(this.trail(), at)) return;
    void this.open(rootAddress(first.rootmodule, at).split('/'));
  }

  private async walkTo(trail: BreadcrumbEntry[]): Promise<void> {
    const opened = this.open(pageAddress(trail, this.setting()));
    this.service.breadcrumbs = trail;
    return opened;
  }

  private async open(segments: string[]): Promise<void> {
    this.service.clearAll();
    const target = segments.map(decodeFully);
    if (await openAfresh(this.router, areaOf(this.setting()), target)) {
      this.service.changeBreadCrumb(target);
    }
  }

  private async leaveFor(address: string): Promise<void> {
    if (this.isHere(address)) return;
    this.service.clearAll();
    await this.router.navigateByUrl(`/${address}`);
  }

  private onBackButton(): void {
    if (this.menu.open()) return this.menu.open.set(false);
    if (!this.service.isGoback) return;
    if (document.getElementById('responsivesearch')?.hasAttribute('class')) {
      return this.events.publish('serach:backbutton');
    }
    if (localStorage.getItem(StoredKeys.cameFromModule) !== 'true') return void this.goback();
    const at = this.setting();
    void this.leaveFor(this.firstPage(at, ''));
  }

  private setting(): TrailSetting {
    const admin = inAdminArea();
    return {
      admin,
      model: this.router.url.startsWith('/b2b') ? 'b2b' : 'b2c',
      isCompleteVersion: this.tenancy.isCompleteVersion,
      topicStructure: this.tenancy.topicStructure ?? '',
      home: this.rbtInterface === 'LXP' && !admin ? 'home' : 'index',
    };
  }
}

/** Ids in addresses have often been encoded several times over. */
function decodeFully(segment: string): string {
  try {
    for (let times = 0; times < 10; times++) segment = decodeURIComponent(segment);
  } catch {
    // A bare percent sign: it is decoded.
  }
  return segment;
}
