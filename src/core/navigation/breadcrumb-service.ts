import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Subject, type Observable } from 'rxjs';
import { decoded } from './web-address';

/** One page on the way from a module's entry to where the learner is. */
export interface BreadcrumbEntry {
  /** Translation key or finished text. */
  label: string;
  params: unknown;
  /** Address path, decoded, without a "/" at the end. */
  url: string;
  /** The heading while this entry is first. */
  title: string;
  /** Module path such as "assess" or "catalogue/elearn". */
  rootmodule: string;
  /** Style class of the heading's icon, such as "breadCrumb_support". */
  iconclass: string;
  isRoot: boolean;
  /** Tells two entries with the same label apart. */
  uniqueID: unknown;
}

/** A page as `page-names.ts` has it. */
export interface NamedPage {
  /** Its address in both areas. */
  path: string;
  /** A translation key. */
  title: string;
  sign: string;
  /** The page from which it is reached. */
  below?: NamedPage;
}

export interface TrailChange {
  breadCrumb: BreadcrumbEntry[];
}

/** The trail that pages lay and the breadcrumb bar shows. */
@Injectable({ providedIn: 'root' })
export class BreadCrumbService {
  /** Module address of the trail, written by the breadcrumb bar. */
  rootmodule = '';
  /** Whether the phone's back button walks back along the trail; pages that take it over say no. */
  isGoback = true;
  /** Whether there is a heading to show. */
  readonly visible = signal(false);

  private readonly router = inject(Router);
  private readonly trail = signal<BreadcrumbEntry[]>([]);
  private readonly trailChanges = new Subject<TrailChange>();
  private readonly rootRequests = new Subject<TrailChange>();
  private readonly addressChanges = new Subject<{ breadCrumb: string[] }>();

  get breadcrumbs(): BreadcrumbEntry[] {
    return this.trail();
  }

  set breadcrumbs(trail: BreadcrumbEntry[]) {
    this.trail.set(trail);
  }

  /** A module's entry page passes `reset` and `isRoot`; a page below it the first five arguments. */
  add(
    label: string,
    url: string,
    title: string,
    rootmodule: string,
    iconclass: string,
    reset = false,
    isRoot = false,
    params: unknown = '',
    _unused?: unknown,
    uniqueID?: unknown,
  ): void {
    if (reset) this.trail.set([]);
    url = url.replace(/\/$/, '');
    if (!this.belongsHere(url)) return;
    const known = this.trail().some(
      (entry) => entry.label.toLowerCase() === label.toLowerCase() && entry.uniqueID === uniqueID,
    );
    if (!known) {
      const entry = {
        label,
        params,
        url: decoded(url),
        title,
        rootmodule,
        iconclass,
        isRoot,
        uniqueID,
      };
      this.trail.update((trail) => [...trail, entry]);
    }
    this.trailChanges.next({ breadCrumb: this.trail() });
  }

  /** The trail of a page with a fixed name: its area's sign and name, or those and its own. */
  begin(page: NamedPage): void {
    const { title, path, sign } = page.below ?? page;
    this.add(page.title, '', title, path, sign, true, !page.below);
  }

  watchForBreadCrumb(): Observable<TrailChange> {
    return this.trailChanges;
  }

  goToRoot(): void {
    this.rootRequests.next({ breadCrumb: this.trail() });
  }

  watchToRoot(): Observable<TrailChange> {
    return this.rootRequests;
  }

  clearAll(): void {
    this.trail.set([]);
    this.rootmodule = '';
    this.visible.set(false);
  }

  removeLastItem(): void {
    this.trail.update((trail) => trail.slice(0, -1));
  }

  /** Tells the segments that a jump along the trail went to. */
  changeBreadCrumb(segments: string[]): void {
    this.addressChanges.next({ breadCrumb: segments });
  }

  onBreadCrumbChange(): Observable<{ breadCrumb: string[] }> {
    return this.addressChanges;
  }

  /** A page that answers late must not add to the trail of the page that has followed it. */
  private belongsHere(url: string): boolean {
    const address = this.router.url;
    return (
      ['/admin', '/assess'].some((part) => address.includes(part)) ||
      url.includes('subtopic') ||
      [address, decoded(address)].some((at) => at.includes(url) || at.includes(decoded(url)))
    );
  }
}
