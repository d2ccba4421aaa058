import type { ModuleWithProviders } from '@angular/core';
import { RouterModule, type Routes } from '@angular/router';
import { B2cPageBodyComponent } from './page-body.component';

export { B2cAsideNavComponent } from './aside-nav.component';
export { B2cPageBodyComponent };

/** The pages of an area, each in the frame with the side menu: `imports: [pagesInBody([...])]`. */
export function pagesInBody(children: Routes): ModuleWithProviders<RouterModule> {
  return RouterModule.forChild([{ path: '', component: B2cPageBodyComponent, children }]);
}
