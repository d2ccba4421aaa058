/*
 * Bundles the parts of the page frame into one module and re-exports the layout's pieces for other
 * features. Some of these, such as PageFrameComponent and BetweenPages, are not in the module and
 * have to be imported by themselves.
 */
import { NgModule } from '@angular/core';
import { AnnouncementsModule } from '@/pages/shared/announcements/announcements.module';
import { AsideNavComponent } from './aside-nav/aside-nav.component';
import { FooterComponent } from './footer/footer.component';
import { HeaderNavComponent } from './header/header-nav.component';
import { PageBodyComponent } from './page-body.component';
import { ScrollTopComponent } from './scroll-top.component';
import { ThemeComponent } from './theme.component';

/**
 * Serves as both imports and exports, so a part added here is passed on at once. The module
 * declares nothing, so a component listed here has to be standalone.
 */
const parts = [
  ThemeComponent,
  PageBodyComponent,
  HeaderNavComponent,
  AsideNavComponent,
  FooterComponent,
  ScrollTopComponent,
  AnnouncementsModule,
];

/** The regular mode's page frame and its parts, for features that show one of them. */
@NgModule({ imports: parts, exports: parts })
export class LayoutModule {}

export { AsideNavComponent } from './aside-nav/aside-nav.component';
export type { MenuEntry } from './aside-nav/menu-rules';
export { BetweenPages } from './between-pages';
export { HeaderNavComponent } from './header/header-nav.component';
export type { HeaderPlan } from './header/header-plan';
export { PageBodyComponent } from './page-body.component';
export { PageFrameComponent } from './page-frame.component';
export { ScrollTopComponent } from './scroll-top.component';
export { FooterComponent, type FooterPages } from './footer/footer.component';
