/*
 * Builds the route table of the b2b area from the shared pages and its own, and nests it under one
 * empty path that carries frame and guard. The shared pages stand first and win where a path
 * occurs twice.
 */
import { inject, NgModule } from '@angular/core';
import { type Route, RouterModule, type Routes } from '@angular/router';
import { AuthGuard } from '@/auth/auth-guard';
import { AnnouncementService } from '@/core/domain/announcement-service';
import * as feature from '../features';
import { sharedPages } from '../shared-pages';

const unavailable = (path: string): Route => ({ path, loadChildren: feature.unfinished });

/**
 * The slash in '/proxy' leads out of this area to the route at the root. '**' has to stay last; it
 * loads unfinished inside the frame and keeps the address, whereas the b2c area redirects to its
 * notfound page.
 */
const pages: Routes = [
  ...sharedPages,
  { path: 'index', loadChildren: feature.WidgetHomeModule },
  { path: 'home', loadChildren: feature.LearningHomeModule },
  { path: 'catalogue/elearn', loadChildren: feature.ElearnModule },
  { path: 'catalogue/learningpath', loadChildren: feature.LearningPathModule },
  { path: 'catalogue/assess', loadChildren: feature.AssessModule },
  { path: 'report', loadChildren: feature.ReportModule },
  { path: 'global', loadChildren: feature.GlobalSearchModule },
  { path: 'passwordmanagement', loadChildren: feature.ForgotPassword },
  { path: 'termsandconditions', loadChildren: feature.TermsAndConditionModule },
  { path: 'securityprivacy', loadChildren: feature.SecurityAndPrivacyModule },
  { path: 'proxy', redirectTo: '/proxy' },
  ...['library', 'faq', 'forum', 'shoppingcart', 'bomcalwishlist', '**'].map(unavailable),
];

/** The area of an organisation's own staff: every page inside one frame, behind the sign-in. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        // A visitor, whom the guard leads away, loads nothing of the frame.
        loadComponent: () => import('@/layout/theme.component').then((m) => m.ThemeComponent),
        canActivate: [AuthGuard],
        canActivateChild: [AuthGuard],
        children: pages,
      },
    ]),
  ],
})
export class Appb2bModule {
  /**
   * Runs once, when the router loads this module, which is before AuthGuard is asked.
   */
  constructor() {
    inject(AnnouncementService).askAhead();
  }
}
