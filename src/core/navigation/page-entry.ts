import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';

const showsPage = (route: ActivatedRoute): boolean =>
  route.component !== null || route.children.some(showsPage);

/**
 * Calls `enter` each time the calling page becomes the one that the learner sees: when it opens,
 * when its address changes, and when the page nested in it closes. Call it in the constructor.
 */
export function onPageEnter(enter: () => void): void {
  const route = inject(ActivatedRoute);
  const destroyed = inject(DestroyRef);
  let shown: string | null = null;
  const look = () => {
    const address = route.children.some(showsPage)
      ? null
      : route.snapshot.pathFromRoot.flatMap(({ url }) => url).join('/');
    const enters = address !== null && address !== shown;
    shown = address;
    if (enters) enter();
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
