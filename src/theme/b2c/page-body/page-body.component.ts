/*
 * Wraps a routed page with breadcrumbs, a dialog for certificates and, for some visitors, the side
 * menu. Each instance first finds out whether it stands inside another one; an inner instance
 * leaves out menu, trail and dialog and passes only its outlet on. The dialog is driven by a
 * shared address: whoever sets it opens the document here, and closing it empties the address
 * again.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, RouterOutlet } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, MultiTenancy } from '@/appservices';
import { Certificates } from '@/core/learning/certificates';
import { BreadcrumbsComponent } from '@/core/navigation/breadcrumbs.component';
import { PageBodyComponent } from '@/layout/frame.exports';
import { DocumentDialogComponent } from '@/ui/document-dialog.component';
import { B2cAsideNavComponent } from './aside-nav.component';

/**
 * What most features' pages stand in, in the regular mode too: the way to the page, and the page. Consumers
 * have their menu beside it; the regular mode's frame has one itself.
 */
@Component({
  selector: 'app-page-body-b2c',
  imports: [
    B2cAsideNavComponent,
    BreadcrumbsComponent,
    DocumentDialogComponent,
    RouterOutlet,
    TranslatePipe,
  ],
  template: `
    @if (hasMenu()) {
      <app-aside-nav-b2c />
    }
    <div class="global_container_area mainScreen bg_global" [class]="getIsAdmin()">
      @if (!isNested) {
        <app-base-breadcrumbs />
      }
      <router-outlet />
    </div>
    @if (!isNested && certificates.pdfURL(); as address) {
      <!-- Out here, or all of the translations' package would load anew for its pipe. -->
      @let name = 'CERTIFICATE' | translate;
      @defer (on immediate) {
        <app-document-dialog [src]="address" [name]="name" (closed)="certificates.pdfURL.set('')" />
      }
    }
  `,
  styles: `
    :host(.beside-menu) {
      display: grid;
      grid-template: 'menu page' 1fr / auto minmax(0, 1fr);
    }
    :host(.beside-menu) > div {
      grid-area: page;
      margin: var(--page-space);
    }
  `,
  host: { '[class.beside-menu]': 'hasMenu()' },
})
export class B2cPageBodyComponent extends PageBodyComponent {
  /**
   * The template only reads the address from here and clears it on closing; an empty one keeps the
   * dialog away.
   */
  protected readonly certificates = inject(Certificates);
  private readonly tenancy = inject(MultiTenancy);
  /** A page that stands in two of them has one menu and one trail. */
  protected readonly isNested =
    inject(B2cPageBodyComponent, { optional: true, skipSelf: true }) !== null;
  /**
   * Puts the address segments of all routes from the root in one list and looks at the first.
   * Routes with an empty path add none, so wrappers don't shift it: "b2b/reports" gives "b2b". The
   * snapshot is read once, when the component is built.
   */
  private readonly isInRegularFrame =
    inject(ActivatedRoute).snapshot.pathFromRoot.flatMap(({ url }) => url)[0]?.path === 'b2b';
  /**
   * Read once as well; a later change of the session shows only in a newly built instance.
   */
  private readonly isSignedIn = inject(AppSessionObject).isSignedIn();
  /**
   * All five conditions must hold. The host class follows the same value, so the two-column grid
   * exists only while the menu does.
   */
  protected readonly hasMenu = computed(
    () =>
      this.isSignedIn &&
      !this.isNested &&
      !this.isInRegularFrame &&
      this.tenancy.currentDomainModel === 'b2c' &&
      this.tenancy.isCompleteVersion === 'yes',
  );
}
