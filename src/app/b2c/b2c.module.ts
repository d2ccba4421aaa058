import { inject, NgModule } from '@angular/core';
import { type CanMatchFn, Router, RouterModule, type Routes } from '@angular/router';
import { AuthGuard } from '@/auth/auth-guard';
import { injectBusinessModel } from '@/core/domain/business-model';
import { unlessSingleModule } from '@/layout/aside-nav/learner-menu';
import * as feature from '../features';
import { sharedPages } from '../shared-pages';

/** LinkedIn leads everybody back here from a share; staff have that page in a frame of their own. */
const unlessBackForStaff: CanMatchFn = async (_, segments) => {
  const router = inject(Router);
  const asked = router.currentNavigation()?.extractedUrl.toString() ?? '';
  if (segments[1]?.path !== 'share') return true;
  const model = await injectBusinessModel()();
  return model === 'b2c' || router.parseUrl(asked.replace('/b2c/', '/b2b/'));
};

const pages: Routes = [
  ...sharedPages,
  { path: 'index', canMatch: [unlessSingleModule], loadChildren: feature.Indexb2cModule },
  { path: 'report', canMatch: [unlessBackForStaff], loadChildren: feature.ReportModule },
  { path: 'passwordmanagement', loadChildren: feature.PasswordManagement },
  { path: 'help', loadChildren: feature.HelpModule },
  { path: 'termsandcondition', loadChildren: feature.TermsAndConditionModule },
  { path: 'securityandprivacy', loadChildren: feature.SecurityAndPrivacyModule },
  { path: 'anticorruptionpolicy', loadChildren: feature.AntiCorruptionPolicyModule },
  { path: 'notfound', loadChildren: feature.NotFoundb2cModule },
  { path: '**', redirectTo: 'notfound' },
];

/** The area of an organisation's customers: every page inside one frame, behind the sign-in. */
@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        // A visitor, whom the guard leads away, loads nothing of the frame.
        loadComponent: feature.consumerFrame,
        canActivate: [AuthGuard],
        canActivateChild: [AuthGuard],
        children: pages,
      },
    ]),
  ],
})
export class Appb2cModule {}
