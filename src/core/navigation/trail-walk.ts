import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { MultiTenancy } from '../domain/multi-tenancy';
import { AppSessionObject } from '../session/app-session';
import { UserModules } from '../session/user-modules';
import {
  areaOf,
  hasNoTrail,
  isEndOfTrail,
  pageAddress,
  rootAddress,
  type TrailSetting,
} from './breadcrumb-rules';
import { BreadCrumbService, type BreadcrumbEntry } from './breadcrumb-service';
import { openAfresh } from './fresh-page';
import { inAdminArea } from './page-address';
import { decoded } from './segments';
import { isStart, landingPageOf } from './start-page';

/** Marks a navigation that leads up the trail: the page that is left doesn't lie on the way. */
export const upTheTrail = 'up the trail';

/** Walks the trail that pages lay, up to the learner's first page. */
@Injectable({ providedIn: 'root' })
export class TrailWalk {
  private readonly modules = inject(UserModules);
  private readonly router = inject(Router);
  private readonly session = inject(AppSessionObject);
  private readonly tenancy = inject(MultiTenancy);
  private readonly trail = inject(BreadCrumbService);

  /** One step up, and from the trail's root to the first page. False when that is where people are. */
  async goUp(): Promise<boolean> {
    const trail = this.trail.breadcrumbs;
    if (isEndOfTrail(trail, this.setting())) return false;
    if (trail.length > 1) return this.walkTo(trail.slice(0, -1));
    if (trail.length === 1) return this.goToRoot();
    const isSignedIn = this.session.isSignedIn();
    const first = this.firstPage(isSignedIn ? await this.modules.firstPath() : '');
    if (isStart(this.router.url) || this.isHere(first)) return false;
    this.trail.clearAll();
    await this.router.navigateByUrl(first, { info: upTheTrail });
    return true;
  }

  async goToRoot(): Promise<boolean> {
    const [first] = this.trail.breadcrumbs;
    const at = this.setting();
    if (!first || isEndOfTrail(this.trail.breadcrumbs, at)) return false;
    return this.open(rootAddress(first.rootmodule, at).split('/'));
  }

  /** To the page of a crumb; the last one is the page itself. */
  async goTo(label: string): Promise<boolean> {
    const trail = this.trail.breadcrumbs;
    const index = trail.findIndex((entry) => entry.label.toLowerCase() === label.toLowerCase());
    const leads = index >= 0 && index < trail.length - 1 && !isEndOfTrail(trail, this.setting());
    return leads && this.walkTo(trail.slice(0, index + 1));
  }

  /** An organisation with one module and one topic has no use for a trail. */
  isNeeded(): boolean {
    return !hasNoTrail(this.setting());
  }

  rootOf({ rootmodule }: BreadcrumbEntry): string {
    return rootAddress(rootmodule, this.setting());
  }

  async isAtFirstPage(): Promise<boolean> {
    const [first] = await this.modules.stored();
    return isStart(this.router.url) || this.isHere(this.firstPage(first?.path ?? ''));
  }

  /** The learner's first module, or the home page that the organisation has. */
  private firstPage(module: string): string {
    if (!this.session.isSignedIn()) return this.visitorsPage();
    const at = this.setting();
    if (at.admin) return '/admin';
    const { onlyModule } = this.tenancy;
    if (onlyModule) return `/${rootAddress(onlyModule, at)}`;
    return `/${rootAddress(at.home === 'home' ? '' : module, at)}`;
  }

  /** Investors have a portal; all others start where the guard leads them. */
  private visitorsPage(): string {
    const [here = ''] = this.router.url.split('?');
    if (here.startsWith('/b2cinvestor')) return '/b2cinvestor';
    const landing = landingPageOf(this.tenancy.txtLandingPageDefaultURL);
    return landing && here.endsWith(`/${landing}`) ? here : '/proxy';
  }

  private isHere(address: string): boolean {
    return this.router.url.split('?')[0] === address;
  }

  private async walkTo(trail: BreadcrumbEntry[]): Promise<boolean> {
    const opened = this.open(pageAddress(trail, this.setting()));
    this.trail.breadcrumbs = trail;
    return opened;
  }

  private async open(segments: string[]): Promise<true> {
    this.trail.clearAll();
    const target = decoded(segments);
    const area = areaOf(this.setting());
    if (await openAfresh(this.router, area, target, { info: upTheTrail })) {
      this.trail.changeBreadCrumb(target);
    }
    return true;
  }

  private setting(): TrailSetting {
    const admin = inAdminArea();
    return {
      admin,
      // Pages outside the frame, as that for a new password, belong to no area.
      model: /^\/b2[bc]/.exec(this.router.url)?.[0].slice(1) ?? this.tenancy.currentDomainModel,
      isCompleteVersion: this.tenancy.isCompleteVersion,
      topicStructure: this.tenancy.topicStructure ?? '',
      home: admin ? 'index' : this.tenancy.homePage,
    };
  }
}
