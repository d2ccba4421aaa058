import type { Routes } from '@angular/router';
import { keepsAskedPage } from '@/core/navigation/asked-page';
import * as feature from './features';

/** What staff and consumers have at the same address in their areas. */
export const sharedPages: Routes = [
  { path: '', redirectTo: 'index', pathMatch: 'full' },
  { path: 'dashboard', loadChildren: feature.WidgetHomeModule },
  { path: 'elearn', loadChildren: feature.ElearnModule },
  { path: 'learningpath', loadChildren: feature.LearningPathModule },
  { path: 'assess', loadChildren: feature.AssessModule },
  { path: 'classroomtraining/DataType/:allData', loadChildren: feature.TrainingCalenderModule },
  { path: 'classroomtraining/RequestNewTraining', loadChildren: feature.RequestNewTrainingModule },
  {
    path: 'classroomtraining/agenda/:trainingBatchID/:userType',
    loadChildren: feature.AgendaModule,
  },
  { path: 'classroomtraining', loadChildren: feature.ClassroomTrainingModule },
  { path: 'qrcodescanner', loadChildren: feature.QRCodeModule },
  { path: 'userreport', loadChildren: feature.ReportModule },
  { path: 'feedback', loadChildren: feature.FeedbackModule },
  { path: 'accomplishments', loadChildren: feature.AccomplishmentsModule },
  { path: 'globalsearch', loadChildren: feature.GlobalSearchModule },
  { path: 'user/profile', loadChildren: feature.AccountModule },
  { path: 'userprofile', loadChildren: feature.AccountModule },
  { path: 'support', loadChildren: feature.SupportModule },
  { path: 'contact', loadChildren: feature.Contactb2cModule },
  { path: 'download', loadChildren: feature.ManageDownloadModule },
  { path: 'aboutus', loadChildren: feature.AboutUsModule },
  { path: 'disclaimer', loadChildren: feature.DisclaimerModule },
  { path: 'masterdata', canActivate: [keepsAskedPage], loadChildren: feature.MasterDataModule },
  { path: 'clearhistory', loadChildren: feature.ClearComponentCacheModule },
];
