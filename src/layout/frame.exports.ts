// What every page frame is made of, without the staff's header and menu, which visitors never see.
export { BetweenPages } from './between-pages';
export { FooterComponent, type FooterPages } from './footer/footer.component';
export { PageFrameComponent } from './page-frame.component';
export { PageBodyComponent } from './page-body.component';
