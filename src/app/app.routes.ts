import type { Route, Routes } from '@angular/router';
import { unfinished } from './features';

const toProxy = (path: string): Route => ({ path, redirectTo: 'proxy', pathMatch: 'full' });

const toPublicPage = (path: string): Route => ({
  path,
  redirectTo: `b2croot/${path}`,
  pathMatch: 'full',
});

export const routes: Routes = [
  ...['', 'null', 'android_asset/www', 'www'].map(toProxy),
  {
    path: 'login',
    loadChildren: () => import('@/auth/auth.module').then((m) => m.AuthModule),
  },
  {
    path: 'proxy',
    loadChildren: () => import('./proxy/proxy.module').then((m) => m.ProxyComponentModule),
  },
  {
    path: 'logout',
    loadChildren: () =>
      import('@/auth/component/logout/logout.module').then((m) => m.LogoutComponentnModule),
  },
  {
    path: 'b2b',
    loadChildren: () => import('./b2b/b2b.module').then((m) => m.Appb2bModule),
  },
  // Appb2cModule
  {
    path: 'b2c',
    loadChildren: unfinished,
  },
  // AppB2cRootRouting
  {
    path: 'b2croot',
    loadChildren: unfinished,
  },
  // Homeb2cModule
  {
    path: 'b2chome',
    loadChildren: unfinished,
  },
  // InvestorModule
  {
    path: 'b2cinvestor',
    loadChildren: unfinished,
  },
  // ThirdPartyLoginModule
  {
    path: 'b2cthirdpartylogin/:tpid',
    loadChildren: unfinished,
  },
  // ForgotPassword
  {
    path: 'passwordmanagement',
    loadChildren: unfinished,
  },
  // ForgotPasswordModule
  {
    path: 'forgotpassword',
    loadChildren: unfinished,
  },
  // ChangePasswordModule
  {
    path: 'managepassword',
    loadChildren: unfinished,
  },
  // ForgotPassword
  {
    path: 'changepassword',
    loadChildren: unfinished,
  },
  // ForgotPassword
  {
    path: 'setnewpassword/:usercode',
    loadChildren: unfinished,
  },
  // AdfsTokenModule
  {
    path: 'redirect',
    loadChildren: unfinished,
  },
  {
    path: 'mobileaccess',
    loadChildren: () => import('./notices/mobile-access-page').then((m) => m.mobileAccessRoutes),
  },
  // SSOLoginModule
  {
    path: 'sso/:ssoid',
    loadChildren: unfinished,
  },
  // SSOLoginModule
  {
    path: 'sso',
    loadChildren: unfinished,
  },
  // ImportDownload
  {
    path: 'downloadexcel/:fileid',
    loadChildren: unfinished,
  },
  // ReportDownloadModule
  {
    path: 'downloadreportexcel/:reportDetailsID',
    loadChildren: unfinished,
  },
  // MailConfirmationModule
  {
    path: 'confirmation/:userid',
    loadChildren: unfinished,
  },
  // UnsubscriptionModule
  {
    path: 'unsubscribe/:param',
    loadChildren: unfinished,
  },
  // SpocresponseModule
  {
    path: 'spocresponse/:StakeholderResponse/:ReviewReminderID',
    loadChildren: unfinished,
  },
  // SsoInitiationModule
  {
    path: 'initiatesso',
    loadChildren: unfinished,
  },
  // SSOLoginModule
  {
    path: 'b2cadminsso/:ssoid',
    loadChildren: unfinished,
  },
  // JwtSSOTokenModule
  {
    path: 'jwtauthenticate',
    loadChildren: unfinished,
  },
  // DeeplinkUrlwithSsoModule
  {
    path: 'deeplinkurl/:uniqueurl',
    loadChildren: unfinished,
  },
  // Announcements stand in the page frame and have no page of their own.
  {
    path: 'announcement',
    loadChildren: unfinished,
  },
  // SSOLoginModule
  {
    path: ':ssoconfigid/sso',
    loadChildren: unfinished,
  },
  ...[
    'b2cdistributor/:arn/:id/:type/:euin',
    'b2cinvestorregistration',
    'b2caboutus',
    'b2chelp',
    'b2ctermsandcondition',
    'b2csecurityandprivacy',
    'b2canticorruptionpolicy',
    'b2cdisclaimer',
    'b2cnotfound',
  ].map(toPublicPage),
  // Areas that are not part of this client.
  {
    path: 'approot',
    loadChildren: () => import('./notices/message-page').then((m) => m.administrationRoutes),
  },
  {
    path: 'admin',
    loadChildren: () => import('./notices/message-page').then((m) => m.administrationRoutes),
  },
  {
    path: 'coaching',
    loadChildren: () => import('./notices/message-page').then((m) => m.coachingRoutes),
  },
  {
    path: '404',
    loadChildren: () => import('./notices/message-page').then((m) => m.notFoundRoutes),
  },
  // Loaded only for an address that nothing above knows.
  {
    path: '',
    loadChildren: () => import('./administration.routes').then((m) => m.administrationAddresses),
  },
  { path: '**', redirectTo: '404' },
];
