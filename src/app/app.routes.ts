/*
 * Maps every address of the app to the code that serves it, most of which is fetched on the first
 * visit. The router takes the first route that fits, so the order matters: named pages and areas
 * come first, among them short public addresses that redirect into b2croot, then the list of
 * administration addresses, and '**' last. Redirects to a relative path are looked up in this same
 * table again. Routes wrapped in atDoor run keepsAskedPage before their page is activated.
 */
import type { Route, Routes } from '@angular/router';
import { keepsAskedPage } from '@/core/navigation/asked-page';
import {
  ForgotPassword,
  Homeb2cModule,
  InvestorModule,
  SSOLoginModule,
  ThirdPartyLoginModule,
  unfinished,
} from './features';

/**
 * The full match matters most for the empty path: by prefix it fits every address, and the whole
 * app would end at proxy.
 */
const toProxy = (path: string): Route => ({ path, redirectTo: 'proxy', pathMatch: 'full' });

/**
 * Parameters are carried over by name: /b2cdistributor/1/2/3/4 becomes
 * /b2croot/b2cdistributor/1/2/3/4. The same path has to exist in b2c-root.module.ts, or the
 * visitor ends at b2cnotfound there.
 */
const toPublicPage = (path: string): Route => ({
  path,
  redirectTo: `b2croot/${path}`,
  pathMatch: 'full',
});

/** A page on the way to a sign-in, which leads to the page that somebody has asked for. */
const atDoor = (route: Route): Route => ({ ...route, canActivate: [keepsAskedPage] });

/**
 * A new page belongs above the empty path near the end, or the administration list is fetched
 * before the page is found. Take care with patterns that begin with a parameter:
 * ':ssoconfigid/sso' takes any address of the form /17/sso that no route above it has claimed.
 */
export const routes: Routes = [
  ...['', 'null', 'android_asset/www', 'www'].map(toProxy),
  atDoor({
    path: 'login',
    loadChildren: () => import('@/auth/auth.module').then((m) => m.AuthModule),
  }),
  {
    path: 'proxy',
    loadChildren: () => import('./proxy/proxy.module').then((m) => m.ProxyComponentModule),
  },
  atDoor({
    path: 'logout',
    loadChildren: () =>
      import('@/auth/component/logout/logout.module').then((m) => m.LogoutComponentnModule),
  }),
  {
    path: 'b2b',
    loadChildren: () => import('./b2b/b2b.module').then((m) => m.Appb2bModule),
  },
  {
    path: 'b2c',
    loadChildren: () => import('./b2c/b2c.module').then((m) => m.Appb2cModule),
  },
  atDoor({
    path: 'b2croot',
    loadChildren: () => import('./b2c/b2c-root.module').then((m) => m.AppB2cRootRouting),
  }),
  atDoor({ path: 'b2chome', loadChildren: Homeb2cModule }),
  atDoor({ path: 'b2cinvestor', loadChildren: InvestorModule }),
  atDoor({ path: 'b2cthirdpartylogin/:tpid', loadChildren: ThirdPartyLoginModule }),
  atDoor({ path: 'passwordmanagement', loadChildren: ForgotPassword }),
  atDoor({
    path: 'forgotpassword',
    loadChildren: () =>
      import('@/auth/component/generic/component/forgotpassword/forgotpassword.module').then(
        (m) => m.ForgotPasswordModule,
      ),
  }),
  atDoor({
    path: 'managepassword',
    loadChildren: () =>
      import('@/auth/component/generic/component/changepassword/changepassword.module').then(
        (m) => m.ChangePasswordModule,
      ),
  }),
  atDoor({ path: 'changepassword', loadChildren: ForgotPassword }),
  { path: 'setnewpassword/:usercode', loadChildren: ForgotPassword },
  // A company's sign-in server leads back to this address, which it was given as the one to use.
  { path: 'home', redirectTo: 'redirect', pathMatch: 'full' },
  {
    path: 'redirect',
    loadChildren: () =>
      import('@/auth/component/adfstoken/adfstoken.module').then((m) => m.AdfsTokenModule),
  },
  {
    path: 'mobileaccess',
    loadChildren: () => import('./notices/mobile-access-page').then((m) => m.mobileAccessRoutes),
  },
  { path: 'sso/:ssoid', loadChildren: SSOLoginModule },
  { path: 'sso', loadChildren: SSOLoginModule },
  {
    path: 'downloadexcel/:fileid',
    loadChildren: () =>
      import('@/pages/shared/mail-links/import-download.module').then((m) => m.ImportDownload),
  },
  {
    path: 'downloadreportexcel/:reportDetailsID',
    loadChildren: () =>
      import('@/pages/shared/mail-links/report-download.module').then(
        (m) => m.ReportDownloadModule,
      ),
  },
  {
    path: 'confirmation/:userid',
    loadChildren: () =>
      import('@/pages/shared/mail-links/mail-confirmation.module').then(
        (m) => m.MailConfirmationModule,
      ),
  },
  {
    path: 'unsubscribe/:param',
    loadChildren: () =>
      import('@/pages/shared/mail-links/unsubscription.module').then((m) => m.UnsubscriptionModule),
  },
  {
    path: 'spocresponse/:StakeholderResponse/:ReviewReminderID',
    loadChildren: () =>
      import('@/pages/shared/mail-links/spoc-response.module').then((m) => m.SpocresponseModule),
  },
  atDoor({
    path: 'initiatesso',
    loadChildren: () =>
      import('@/auth/component/ssoinitiation/ssoinitiation.module').then(
        (m) => m.SsoInitiationModule,
      ),
  }),
  { path: 'b2cadminsso/:ssoid', loadChildren: SSOLoginModule },
  {
    path: 'jwtauthenticate',
    loadChildren: () =>
      import('@/auth/component/jwtsso/jwtssotoken.module').then((m) => m.JwtSSOTokenModule),
  },
  {
    path: 'deeplinkurl/:uniqueurl',
    loadChildren: () =>
      import('@/auth/component/deeplinkurlwithsso/deeplinkurlwithsso.module').then(
        (m) => m.DeeplinkUrlwithSsoModule,
      ),
  },
  // Announcements stand in the page frame and have no page of their own.
  {
    path: 'announcement',
    loadChildren: unfinished,
  },
  { path: ':ssoconfigid/sso', loadChildren: SSOLoginModule },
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
    // Redirects from the administration list arrive here: /addmodifycourse/12 turns into
    // /approot/addmodifycourse/12, and on the second pass its first segment picks this route.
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
    // An empty path uses up no segment, so the loaded list is compared with the whole address. If
    // nothing in it fits, as with /acme, the router goes on to '**' and shows /404. Further up,
    // this route would make the addresses below it wait for the list.
    loadChildren: () => import('./administration.routes').then((m) => m.administrationAddresses),
  },
  { path: '**', redirectTo: '404' },
];
