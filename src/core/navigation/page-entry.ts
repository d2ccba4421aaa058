import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, type ParamMap, Router } from '@angular/router';
import { filter } from 'rxjs';
import type { PageKeys } from '@/logging/tables/page-keys';
import { BaseComponentHelper } from '../base';
import { Latest } from '../latest';
import type { NamedPage } from './breadcrumb-service';

/** The names by which the server's log and the analytics services know a page; some lack one of them. */
export interface EnteredPage {
  key?: PageKeys;
  /** As in `page-views.ts`. */
  view?: string;
  /** What it is called where it has a fixed name, with which its trail then begins. */
  name?: NamedPage;
  /** How the error log names a load that fails, where that is settled. */
  failure?: readonly [module: string, page: string, operation: string];
}

/** What a page shows, and whether more is on its way. See `Latest`. */
export type PageData<T> = Pick<Latest<T>, 'value' | 'waiting' | 'failed' | 'again'>;

/**
 * Calls `enter` each time the calling page becomes the one that the learner sees: when it opens,
 * when its address changes, and when the page nested in it closes. Call it in the constructor.
 */
export function onPageEnter(enter: () => void): void;
/**
 * Enters a page: shows it, has it counted, and keeps what `load` brings, which begins when the
 * organisation is known. Back from a nested page, the old data stands until the new is there.
 */
export function onPageEnter<T>(
  page: EnteredPage,
  load: (params: ParamMap) => Promise<T>,
): PageData<T>;
export function onPageEnter<T>(
  page: EnteredPage | (() => void),
  load?: (params: ParamMap) => Promise<T>,
): PageData<T> | undefined {
  if (typeof page === 'function') {
    watchEntry(page);
    return undefined;
  }
  return enterWith(page, load!);
}

function enterWith<T>(
  { key, view, name, failure }: EnteredPage,
  load: (params: ParamMap) => Promise<T>,
): PageData<T> {
  const known = key ?? view ?? '';
  const base = inject(BaseComponentHelper);
  const route = inject(ActivatedRoute);
  const data = new Latest<T, string>(async () => {
    try {
      await base._commonService.isAppInitialized();
      return await load(route.snapshot.paramMap);
    } catch (error) {
      base._globalErrorHandler.logError(error, ...(failure ?? ([known, known, 'load'] as const)));
      throw error;
    }
  });
  data.waiting.set(true);
  watchEntry((address) => {
    base._navigation.route = route;
    // The page shows by itself that it loads.
    base._commonService.isContinueLoading = false;
    base._commonService.showMainUI(true);
    if (key) base._loggingService.savePageSession(key);
    if (view) base._loggingService.setPageEventslog(view);
    if (name) void layTrail(base, name);
    void data.load(address);
  });
  return data;
}

/** The organisation decides whether there is a trail. Whoever has gone on meanwhile has another one. */
async function layTrail(base: BaseComponentHelper, name: NamedPage): Promise<void> {
  const { router } = base._navigation;
  const address = router.url;
  await base._commonService.isAppInitialized();
  if (router.url === address) base._breadCrumbService.begin(name);
}

const showsPage = (route: ActivatedRoute): boolean =>
  route.component !== null || route.children.some(showsPage);

function watchEntry(enter: (address: string) => void): void {
  const route = inject(ActivatedRoute);
  const destroyed = inject(DestroyRef);
  let shown: string | null = null;
  const look = () => {
    const address = route.children.some(showsPage)
      ? null
      : route.snapshot.pathFromRoot.flatMap(({ url }) => url).join('/');
    const enters = address !== null && address !== shown;
    shown = address;
    if (enters) enter(address);
  };
  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationEnd),
      takeUntilDestroyed(),
    )
    .subscribe(look);
  // A page inside another that opens with it is made when the navigation has already ended.
  queueMicrotask(() => {
    if (!destroyed.destroyed) look();
  });
}
