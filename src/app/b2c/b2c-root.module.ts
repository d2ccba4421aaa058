/*
 * Serves the public pages under b2croot, without a guard of its own. Short addresses at the root,
 * such as /b2caboutus, redirect here by the same path, so a page renamed here needs its new name
 * in app.routes.ts too.
 */
import { NgModule } from '@angular/core';
import { type LoadChildren, type Route, RouterModule, type Routes } from '@angular/router';
import * as feature from '../features';

/** A page with the portal's header and footer around it. */
const framed = (path: string, loadChildren: LoadChildren): Route => ({
  path,
  loadComponent: feature.publicFrame,
  children: [{ path: '', loadChildren }],
});

/**
 * A framed page sits on an empty child path and so inherits the parameters of the outer route,
 * such as :arn. '**' stays last and swaps all unknown segments for b2cnotfound.
 */
const pages: Routes = [
  framed('b2chome', feature.Homeb2cModule),
  framed('b2cdistributor/:arn/:id/:type/:euin', feature.Register_Template_1Module),
  framed('b2cinvestorregistration', feature.Register_Template_2Module),
  { path: 'b2cthirdpartylogin/:tpid', loadChildren: feature.ThirdPartyLoginModule },
  { path: 'progress', loadChildren: feature.ProgressAssignmentb2cModule },
  { path: 'passwordmanagement', loadChildren: feature.ConsumerForgotPassword },
  { path: 'setnewpassword/:usercode', loadChildren: feature.ConsumerForgotPassword },
  framed('b2caboutus', feature.AboutUsModule),
  framed('b2chelp', feature.HelpModule),
  framed('b2ctermsandcondition', feature.TermsAndConditionModule),
  framed('b2csecurityandprivacy', feature.SecurityAndPrivacyModule),
  framed('b2canticorruptionpolicy', feature.AntiCorruptionPolicyModule),
  framed('b2cdisclaimer', feature.DisclaimerModule),
  { path: 'b2cnotfound', loadChildren: feature.NotFoundb2cModule },
  { path: '**', redirectTo: 'b2cnotfound' },
];

/** What an organisation's customers and visitors see without signing in. */
@NgModule({ imports: [RouterModule.forChild(pages)] })
export class AppB2cRootRouting {}
