/*
 * Holds functions for the router that import a part of the app when they are called. The only
 * static import is a type, which vanishes on compiling, so using this list pulls none of the pages
 * into the first download. Most functions resolve to a module class, `unfinished` to a set of
 * routes, and the two frames to a component. `consumerFrame` fetches the header beside the frame
 * and waits for both, but hands on only the frame; it fails if either import fails.
 */
import type { LoadChildren } from '@angular/router';

/** Stands for what this client doesn't have: its addresses say so instead of failing. */
export const unfinished: LoadChildren = () =>
  import('./notices/message-page').then((page) => page.unavailableRoutes);

/** What stands around the pages of the consumers' portal. */
export const consumerFrame = () =>
  Promise.all([publicFrame(), import('@/theme/b2c/layout/header-nav.component')]).then(
    ([frame]) => frame,
  );

/** The same without what only people who have signed in see. */
export const publicFrame = () =>
  import('@/theme/b2c/layout/theme.component').then((m) => m.B2cThemeComponent);

// The feature modules. Each loads when one of its pages is first visited.

export const AboutUsModule: LoadChildren = () =>
  import('@/pages/b2c/aboutusmodule/aboutus.module').then((m) => m.AboutUsModule);

/**
 * A dynamic import resolves to an object with all exports of the file, so `then` picks out the
 * class that the router needs.
 */
export const AccomplishmentsModule: LoadChildren = () =>
  import('@/pages/b2c/accomplishmentsmodule/accomplishments.module').then(
    (m) => m.AccomplishmentsModule,
  );

/**
 * The path is written out in every loader because the bundler has to read it while building. A
 * shared helper that took the path as a parameter would keep it from splitting the pages apart.
 */
export const AccountModule: LoadChildren = () =>
  import('@/pages/b2c/account/account.module').then((m) => m.AccountModule);

/**
 * Lies in the folder of the classroom training but has a loader of its own, so its pages can be
 * opened without going through `ClassroomTrainingModule`. The same goes for
 * `RequestNewTrainingModule` and `TrainingCalenderModule`.
 */
export const AgendaModule: LoadChildren = () =>
  import('@/pages/b2c/classroomtrainingmodule/agenda/agenda.module').then((m) => m.AgendaModule);

export const AntiCorruptionPolicyModule: LoadChildren = () =>
  import('@/pages/b2c/anticorruptionpolicymodule/anticorruptionpolicy.module').then(
    (m) => m.AntiCorruptionPolicyModule,
  );

/**
 * Calling a loader again after it succeeded doesn't fetch the file twice, as the browser keeps a
 * loaded module.
 */
export const AssessModule: LoadChildren = () =>
  import('@/pages/b2c/assessmodule/assess.module').then((m) => m.AssessModule);

export const ClassroomTrainingModule: LoadChildren = () =>
  import('@/pages/b2c/classroomtrainingmodule/classroom-training.module').then(
    (m) => m.ClassroomTrainingModule,
  );

export const ClearComponentCacheModule: LoadChildren = () =>
  import('@/app/clearcomponentcache/clearcomponentcache.module').then(
    (m) => m.ClearComponentCacheModule,
  );

/**
 * The compiler knows what the imported file exports, so a class renamed there without a change
 * here fails the build and not the visit.
 */
export const Contactb2cModule: LoadChildren = () =>
  import('@/pages/b2c/contactmodule/contact.module').then((m) => m.Contactb2cModule);

export const DisclaimerModule: LoadChildren = () =>
  import('@/pages/b2c/disclaimermodule/disclaimer.module').then((m) => m.DisclaimerModule);

/**
 * What carries the class's name here is a function. It belongs in a route's `loadChildren`, and
 * can't stand in the imports of a module as the class could.
 */
export const ElearnModule: LoadChildren = () =>
  import('@/pages/b2c/elearnmodule/elearn.module').then((m) => m.ElearnModule);

export const FeedbackModule: LoadChildren = () =>
  import('@/pages/b2c/feedbackmodule/feedback.module').then((m) => m.FeedbackModule);

/**
 * Two files export a class called `ForgotPassword`. This one comes from the sign-in code under
 * "@/auth"; the consumers' one has another name here to keep them apart. Mixing up the paths would
 * still compile.
 */
export const ForgotPassword: LoadChildren = () =>
  import('@/auth/component/forgotpasswordmodule/forgot-password.module').then(
    (m) => m.ForgotPassword,
  );

/** The same for consumers. */
export const ConsumerForgotPassword: LoadChildren = () =>
  import('@/pages/b2c/thirdpartyloginmodule/component/forgotpasswordmodule/forgot-password.module').then(
    (m) => m.ForgotPassword,
  );

export const GlobalSearchModule: LoadChildren = () =>
  import('@/pages/b2c/globalsearchmodule/global-search.module').then((m) => m.GlobalSearchModule);

export const HelpModule: LoadChildren = () =>
  import('@/pages/b2c/helpmodule/help.module').then((m) => m.HelpModule);

/** The consumers' sign-in. */
export const Homeb2cModule: LoadChildren = () =>
  import('@/pages/b2c/home/home.module').then((m) => m.Homeb2cModule);

/** The consumers' home page. */
export const Indexb2cModule: LoadChildren = () =>
  import('@/pages/b2c/index/index.module').then((m) => m.Indexb2cModule);

/**
 * The file is called "investorlogin", unlike the class, so a path can't be worked out from the
 * name of an export.
 */
export const InvestorModule: LoadChildren = () =>
  import('@/pages/b2c/investormodule/investorlogin.module').then((m) => m.InvestorModule);

/**
 * A neighbour of `WidgetHomeModule` in the widgets folder, yet each is loaded by itself.
 */
export const LearningHomeModule: LoadChildren = () =>
  import('@/pages/b2c/widgetsmodule/learninghome/learning-home.module').then(
    (m) => m.LearningHomeModule,
  );

export const LearningPathModule: LoadChildren = () =>
  import('@/pages/b2c/learningpathmodule/learningpath.module').then((m) => m.LearningPathModule);

/**
 * Comes from the shared pages, as `QRCodeModule` does, and not from the consumers' folder.
 */
export const ManageDownloadModule: LoadChildren = () =>
  import('@/pages/shared/managedownload/managedownload.module').then((m) => m.ManageDownloadModule);

export const MasterDataModule: LoadChildren = () =>
  import('@/auth/component/masterdata/masterdata.module').then((m) => m.MasterDataModule);

/**
 * Belongs to the theme's folder and not to the other pages. It is loaded on demand too, so an
 * unknown address shows it only after one more import has succeeded.
 */
export const NotFoundb2cModule: LoadChildren = () =>
  import('@/theme/b2c/pages/default/not-found/not-found-b2c.module').then(
    (m) => m.NotFoundb2cModule,
  );

export const PasswordManagement: LoadChildren = () =>
  import('@/pages/b2c/passwordmanagementmodule/passwordmanagement.module').then(
    (m) => m.PasswordManagement,
  );

/** Where the owner of a new account waits for it. */
export const ProgressAssignmentb2cModule: LoadChildren = () =>
  import('@/pages/b2c/progressassignment/progress-assignment.module').then(
    (m) => m.ProgressAssignmentb2cModule,
  );

export const QRCodeModule: LoadChildren = () =>
  import('@/pages/shared/qrcodemodule/qrcode.module').then((m) => m.QRCodeModule);

/** The registration of distributors. */
export const Register_Template_1Module: LoadChildren = () =>
  import('@/pages/b2c/registermodule/register-template-1.module').then(
    (m) => m.Register_Template_1Module,
  );

/** The registration of investors. */
export const Register_Template_2Module: LoadChildren = () =>
  import('@/pages/b2c/registermodule/register-template-2.module').then(
    (m) => m.Register_Template_2Module,
  );

export const ReportModule: LoadChildren = () =>
  import('@/pages/b2c/reportmodule/report.module').then((m) => m.ReportModule);

export const RequestNewTrainingModule: LoadChildren = () =>
  import('@/pages/b2c/classroomtrainingmodule/request-new-training/request-new-training.module').then(
    (m) => m.RequestNewTrainingModule,
  );

/**
 * Taken from "@/auth", like `MasterDataModule` and `ForgotPassword`.
 */
export const SSOLoginModule: LoadChildren = () =>
  import('@/auth/component/ssomodule/sso.module').then((m) => m.SSOLoginModule);

export const SecurityAndPrivacyModule: LoadChildren = () =>
  import('@/pages/b2c/securityandprivacymodule/securityandprivacy.module').then(
    (m) => m.SecurityAndPrivacyModule,
  );

export const SupportModule: LoadChildren = () =>
  import('@/pages/b2c/supportmodule/support.module').then((m) => m.SupportModule);

export const TermsAndConditionModule: LoadChildren = () =>
  import('@/pages/b2c/termsandconditionmodule/termsandcondition.module').then(
    (m) => m.TermsAndConditionModule,
  );

/** The sign-in of a partner's people. */
export const ThirdPartyLoginModule: LoadChildren = () =>
  import('@/pages/b2c/thirdpartyloginmodule/component/thirdpartylogin/thirdpartylogin.module').then(
    (m) => m.ThirdPartyLoginModule,
  );

export const TrainingCalenderModule: LoadChildren = () =>
  import('@/pages/b2c/classroomtrainingmodule/trainingcalender/trainingcalender.module').then(
    (m) => m.TrainingCalenderModule,
  );

/**
 * Not to be confused with `Homeb2cModule` and `Indexb2cModule`, which load from the folders "home"
 * and "index" directly under the consumers' pages.
 */
export const WidgetHomeModule: LoadChildren = () =>
  import('@/pages/b2c/widgetsmodule/home/widget-home.module').then((m) => m.WidgetHomeModule);
