import { NgModule } from '@angular/core';
import { type Route, RouterModule, type Routes } from '@angular/router';
import { AuthGuard } from '@/auth/auth-guard';
import * as feature from '../features';

const unavailable = (path: string): Route => ({ path, loadChildren: feature.unfinished });

const pages: Routes = [
  { path: '', redirectTo: 'index', pathMatch: 'full' },
  { path: 'index', loadChildren: feature.WidgetHomeModule },
  { path: 'dashboard', loadChildren: feature.WidgetHomeModule },
  { path: 'home', loadChildren: feature.LearningHomeModule },
  { path: 'elearn', loadChildren: feature.ElearnModule },
  { path: 'catalogue/elearn', loadChildren: feature.ElearnModule },
  { path: 'learningpath', loadChildren: feature.LearningPathModule },
  { path: 'catalogue/learningpath', loadChildren: feature.LearningPathModule },
  { path: 'assess', loadChildren: feature.AssessModule },
  { path: 'catalogue/assess', loadChildren: feature.AssessModule },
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
  { path: 'report', loadChildren: feature.ReportModule },
  { path: 'userreport', loadChildren: feature.ReportModule },
  { path: 'feedback', loadChildren: feature.FeedbackModule },
  { path: 'accomplishments', loadChildren: feature.AccomplishmentsModule },
  { path: 'global', loadChildren: feature.GlobalSearchModule },
  { path: 'globalsearch', loadChildren: feature.GlobalSearchModule },
  { path: 'user/profile', loadChildren: feature.AccountModule },
  { path: 'userprofile', loadChildren: feature.AccountModule },
  { path: 'support', loadChildren: feature.SupportModule },
  { path: 'contact', loadChildren: feature.Contactb2cModule },
  { path: 'download', loadChildren: feature.ManageDownloadModule },
  { path: 'passwordmanagement', loadChildren: feature.ForgotPassword },
  { path: 'aboutus', loadChildren: feature.AboutUsModule },
  { path: 'disclaimer', loadChildren: feature.DisclaimerModule },
  { path: 'termsandconditions', loadChildren: feature.TermsAndConditionModule },
  { path: 'securityprivacy', loadChildren: feature.SecurityAndPrivacyModule },
  { path: 'masterdata', loadChildren: feature.MasterDataModule },
  { path: 'clearhistory', loadChildren: feature.ClearComponentCacheModule },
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
export class Appb2bModule {}
