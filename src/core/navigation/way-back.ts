import { Location } from '@angular/common';
import { Injectable, inject, signal } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { Device } from '@/device/device';
import { BreadCrumbService } from './breadcrumb-service';
import { readableAddress } from './page-address';
import { isStart } from './start-page';
import { TrailWalk, upTheTrail } from './trail-walk';

/** Nobody goes further back, and browsers keep little. */
const most = 50;

/** Marks a navigation to a page before. */
const wayBack = { info: 'way back' };

/**
 * Leads back to where the learner came from, whatever link has led them on. The pages on the way lie with
 * the page's place in the browser's history, and so outlive a reload.
 */
@Injectable({ providedIn: 'root' })
export class WayBack {
  private readonly device = inject(Device);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly trail = inject(BreadCrumbService);
  private readonly translate = inject(TranslateService);
  private readonly walk = inject(TrailWalk);

  /** The addresses of the pages before this one, the last one last. */
  readonly pages = signal<readonly string[]>([]);
  private here = '';

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => this.follow(urlAfterRedirects));
    if (this.device.isPhone) this.device.person.onBackButton(999, () => void this.press());
  }

  /** Is there a page to go back to? */
  async isOpen(): Promise<boolean> {
    const isOnWay = this.pages().length > 0 || this.trail.breadcrumbs.length > 0;
    return isOnWay || !(await this.walk.isAtFirstPage());
  }

  /** To the page before this one; where there is none, up along the trail. False at the end of both. */
  async goBack(): Promise<boolean> {
    if (this.stays()) return true;
    const before = this.pages().at(-1);
    if (!before) return this.walk.goUp();
    this.trail.clearAll();
    await this.router.navigateByUrl(before, wayBack);
    return true;
  }

  /** Whoever has second thoughts while the next page still loads is back already. */
  private stays(): boolean {
    const next = this.router.currentNavigation();
    if (!next || next.extras.info || next.extras.skipLocationChange || !areaOf(this.here)) {
      return false;
    }
    next.abort();
    return true;
  }

  /** The phone's own button, which nothing else on the page has taken. */
  private async press(): Promise<void> {
    if (!this.trail.isGoback || (await this.goBack())) return;
    const { app, person } = this.device;
    const question: string = this.translate.instant('CONFIRMEXIT');
    if (await person.confirm(question)) app.exit();
  }

  private follow(address: string): void {
    const { info, replaceUrl, skipLocationChange } = this.router.currentNavigation()?.extras ?? {};
    if (skipLocationChange) return;
    const passes = !!replaceUrl || info === upTheTrail;
    const kept = this.location.getState() as Kept | null;
    this.pages.update((pages) =>
      this.here
        ? wayTo(address, [...pages, ...(passes ? [] : [this.here])])
        : (kept?.wayBack ?? []),
    );
    this.here = address;
    this.location.replaceState(this.location.path(true), '', { ...kept, wayBack: this.pages() });
  }
}

/** What the browser keeps with a page's place in its history. */
interface Kept {
  wayBack?: readonly string[];
}

const areaOf = (address: string) => /^\/(b2b|b2c|admin)(?![^/?#;])/.exec(address)?.[1];

/** Whoever comes to a page again has gone back to it: nobody walks in circles. */
export function wayTo(address: string, pages: readonly string[]): readonly string[] {
  if (isStart(address)) return [];
  const page = readableAddress(address);
  const before = pages.findIndex((one) => readableAddress(one) === page);
  const way = before < 0 ? pages : pages.slice(0, before);
  const area = areaOf(address);
  // Whoever has signed in meanwhile begins anew.
  return way.filter((one) => !area || areaOf(one) === area).slice(-most);
}
