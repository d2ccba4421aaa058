import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { PublicPageComponent } from './public-page.component';
import { type PublicPageName, publicPages } from './public-pages';

const inRegularArea = () =>
  inject(Router).currentNavigation()?.extractedUrl.toString().startsWith('/b2b/') ?? false;

/** Visitors, who have no trail, load nothing of it. */
const pageBody = () =>
  import('@/theme/b2c/page-body/page-body.module').then((m) => m.B2cPageBodyComponent);

/**
 * A page with two addresses: its own, as visitors see it, and "lg" for people who have signed in, with
 * the way to the page above it. Regular organisations know the first alone, and see it like the second.
 */
export function publicPageRoutes(name: PublicPageName): Routes {
  const page = { path: '', component: PublicPageComponent, data: { page: publicPages[name] } };
  const inside = [{ ...page, data: { ...page.data, isInside: true } }];
  return [
    { path: 'lg', loadComponent: pageBody, children: inside },
    { path: '', canMatch: [inRegularArea], loadComponent: pageBody, children: inside },
    page,
  ];
}
