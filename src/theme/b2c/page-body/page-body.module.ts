export { B2cPageBodyComponent } from './page-body.component';
