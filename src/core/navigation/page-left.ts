import { DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';

/** Tells whether people have left the caller's page, also while the next one is still on its way. */
export function pageLeft(): () => boolean {
  const component = inject(DestroyRef);
  const router = inject(Router);
  return () => component.destroyed || !!router.currentNavigation();
}
