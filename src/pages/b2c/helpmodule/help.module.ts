/*
 * Mounts the routes that `publicPageRoutes` gives for `help` as child routes.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { publicPageRoutes } from '@/pages/shared/public-page/public-page.module';

@NgModule({ imports: [RouterModule.forChild(publicPageRoutes('help'))] })
export class HelpModule {}
