import { NgModule } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { AuthGuard } from '@/auth/auth-guard';
import { unlessSingleModule } from '@/layout/aside-nav/learner-menu';
import * as feature from '../features';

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
  { path: 'report', loadChildren: feature.ReportModule },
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
