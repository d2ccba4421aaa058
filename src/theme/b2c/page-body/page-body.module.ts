export { B2cAsideNavComponent } from './aside-nav.component';
export { B2cPageBodyComponent } from './page-body.component';
