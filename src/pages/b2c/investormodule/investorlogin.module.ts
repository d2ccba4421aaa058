import { inject, NgModule } from '@angular/core';
import {
  type CanActivateFn,
  type CanMatchFn,
  Router,
  RouterModule,
  type Routes,
} from '@angular/router';
import { AppSessionObject } from '@/appservices';
import { InvestorFrameComponent } from './investor-frame.component';

/** Who is signed in has all of this on the portal's home, and more. */
const forStrangers: CanActivateFn = () =>
  inject(AppSessionObject).isSignedIn() ? inject(Router).parseUrl('/b2c/index') : true;

/** The footer leads people who are signed in to "help/lg" and the like, inside the portal. */
const insidePortal: CanMatchFn = (_, segments) =>
  segments.at(-1)?.path === 'lg' && inject(AppSessionObject).isSignedIn();

const aboutUs = {
  loadComponent: () =>
    import('./aboutus/aboutus.component').then((m) => m.InvestorAboutUsComponent),
};

/** What an organisation must say, and helps with. */
const legalPages: Routes = (
  ['disclaimer', 'help', 'termsandcondition', 'securityandprivacy', 'anticorruptionpolicy'] as const
).map((path) => ({
  path,
  loadChildren: () =>
    import('@/pages/shared/public-page/public-page.module').then((m) => m.publicPageRoutes(path)),
}));

const pages: Routes = [
  {
    path: '',
    pathMatch: 'full',
    canActivate: [forStrangers],
    loadComponent: () =>
      import('./home/investor-home.component').then((m) => m.InvestorLoginComponent),
  },
  { path: 'aboutus', pathMatch: 'full', ...aboutUs },
  { path: 'aboutus/lg', redirectTo: 'aboutus' },
  {
    path: 'searchlp',
    canActivate: [forStrangers],
    loadComponent: () =>
      import('./search/investor-search.component').then((m) => m.InvestorSearchComponent),
  },
  {
    path: 'lplisting/:TopicId',
    canActivate: [forStrangers],
    loadComponent: () =>
      import('./listing/investor-listing.component').then((m) => m.InvestorLpListingComponent),
  },
  ...legalPages,
];

/** What an organisation shows to everybody. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        canMatch: [insidePortal],
        loadComponent: () =>
          import('@/theme/b2c/layout/theme.exports').then((m) => m.B2cThemeComponent),
        children: [{ path: 'aboutus/lg', ...aboutUs }, ...legalPages],
      },
      { path: '', component: InvestorFrameComponent, children: pages },
    ]),
  ],
})
export class InvestorModule {}
