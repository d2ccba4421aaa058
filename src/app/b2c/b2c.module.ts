import { inject, NgModule } from '@angular/core';
import { type CanMatchFn, Router, RouterModule, type Routes } from '@angular/router';
import { AuthGuard } from '@/auth/auth-guard';
import { injectBusinessModel } from '@/core/domain/business-model';
import { unlessSingleModule } from '@/layout/aside-nav/learner-menu';
import * as feature from '../features';

/** LinkedIn leads everybody back here from a share; staff have that page in a frame of their own. */
const unlessBackForStaff: CanMatchFn = async (_, segments) => {
  const router = inject(Router);
  const asked = router.currentNavigation()?.extractedUrl.toString() ?? '';
  if (segments[1]?.path !== 'share') return true;
  const model = await injectBusinessModel()();
  return model === 'b2c' || router.parseUrl(asked.replace('/b2c/', '/b2b/'));
};

const pages: Routes = [
  { path: '', redirectTo: 'index', pathMatch: 'full' },
  { path: 'index', canMatch: [unlessSingleModule], loadChildren: feature.Indexb2cModule },
  { path: 'dashboard', loadChildren: feature.WidgetHomeModule },
  { path: 'elearn', loadChildren: feature.ElearnModule },
  { path: 'learningpath', loadChildren: feature.LearningPathModule },
  { path: 'assess', loadChildren: feature.AssessModule },
  { path: 'classroomtraining/DataType/:allData', loadChildren: feature.TrainingCalenderModule },
  {
    path: 'classroomtraining/RequestNewTraining',
    loadChildren: feature.RequestNewTrainingModule,
  },
  {
    path: 'classroomtraining/agenda/:trainingBatchID/:userType',
    loadChildren: feature.AgendaModule,
  },
  { path: 'classroomtraining', loadChildren: feature.ClassroomTrainingModule },
  { path: 'qrcodescanner', loadChildren: feature.QRCodeModule },
  { path: 'report', canMatch: [unlessBackForStaff], loadChildren: feature.ReportModule },
  { path: 'userreport', loadChildren: feature.ReportModule },
  { path: 'feedback', loadChildren: feature.FeedbackModule },
  { path: 'accomplishments', loadChildren: feature.AccomplishmentsModule },
  { path: 'globalsearch', loadChildren: feature.GlobalSearchModule },
  { path: 'user/profile', loadChildren: feature.AccountModule },
  { path: 'userprofile', loadChildren: feature.AccountModule },
  { path: 'passwordmanagement', loadChildren: feature.PasswordManagement },
  { path: 'support', loadChildren: feature.SupportModule },
  { path: 'contact', loadChildren: feature.Contactb2cModule },
  { path: 'download', loadChildren: feature.ManageDownloadModule },
  { path: 'aboutus', loadChildren: feature.AboutUsModule },
  { path: 'help', loadChildren: feature.HelpModule },
  { path: 'disclaimer', loadChildren: feature.DisclaimerModule },
  { path: 'termsandcondition', loadChildren: feature.TermsAndConditionModule },
  { path: 'securityandprivacy', loadChildren: feature.SecurityAndPrivacyModule },
  { path: 'anticorruptionpolicy', loadChildren: feature.AntiCorruptionPolicyModule },
  { path: 'masterdata', loadChildren: feature.MasterDataModule },
  { path: 'clearhistory', loadChildren: feature.ClearComponentCacheModule },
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
