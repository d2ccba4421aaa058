/*
 * Surrounds the routed public pages with header and footer and holds the joining dialog. The
 * dialog follows a flag on CommonService that Joining sets and clears, so a page opens it through
 * Joining without knowing this frame. The current path, taken from the router, decides whether the
 * header offers its search field and when the window returns to the top.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, filter, map, skip, startWith } from 'rxjs';
import { CommonService, MultiLingualService } from '@/appservices';
import { PageArrivalDirective } from '@/core/navigation/page-arrival.directive';
import { InvestorFooterComponent } from '@/pages/b2c/consumerservices/investor-footer.module';
import { DialogComponent } from '@/ui/dialog.component';
import { InvestorHeaderComponent } from './header/investor-header.component';
import { Joining } from './joining/joining';
import { JoiningComponent } from './joining/joining.component';

/** What stands around the public pages. */
@Component({
  selector: 'app-investor-frame',
  imports: [
    DialogComponent,
    InvestorFooterComponent,
    InvestorHeaderComponent,
    JoiningComponent,
    PageArrivalDirective,
    RouterOutlet,
    TranslatePipe,
  ],
  template: `
    <app-investor-header [offersToJoin]="true" [searches]="!isHome()" />
    <main appPageArrival id="page" tabindex="-1" class="global_container_area">
      <router-outlet />
    </main>
    @defer (on viewport) {
      <app-investor-footer />
    } @placeholder {
      <div class="below"></div>
    }
    @defer (when common.isSignupPoupDisplay) {
      <app-dialog
        dialogId="login_signup_popup"
        [heading]="joining.path()?.name ?? ('JOINFORFREE' | translate)"
        [open]="common.isSignupPoupDisplay"
        (closed)="joining.close()"
      >
        <!-- Each opening begins anew. -->
        @if (common.isSignupPoupDisplay) {
          <app-joining place="dialog" />
        }
      </app-dialog>
    }
  `,
  host: { class: 'mainScreen' },
  styles: `
    :host {
      display: grid;
      grid-template-rows: auto 1fr auto;
      grid-template-columns: minmax(0, 1fr);
      min-height: 100dvh;
    }
    main {
      width: 100%;
      max-width: 1200px;
      margin-inline: auto;
      padding: var(--gap-l) var(--gap) var(--gap-xl);
    }
    .below {
      min-height: 120px;
    }
    main:focus-visible {
      box-shadow: none;
    }
  `,
})
export class InvestorFrameComponent {
  protected readonly common = inject(CommonService);
  protected readonly joining = inject(Joining);
  private readonly router = inject(Router);
  /**
   * The path without query, fragment or closing slash: '/b2cinvestor/?a=1#top' becomes
   * '/b2cinvestor'. startWith gives a value on subscribing, before any navigation ends, so isHome
   * is known at once. distinctUntilChanged keeps quiet when only the query or fragment changes.
   * Each subscriber runs this pipe for itself, with its own first value.
   */
  private readonly page = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    startWith(null),
    map(() => this.router.url.replace(/\/?([?#].*)?$/, '')),
    distinctUntilChanged(),
  );
  /** The home has a search field of its own. */
  protected readonly isHome = toSignal(this.page.pipe(map((page) => page === '/b2cinvestor')));

  constructor() {
    // Both inject calls need the injection context of the constructor, as does takeUntilDestroyed
    // below, which is given no DestroyRef. They can't move into a later callback.
    void inject(MultiLingualService).initLanguage(inject(TranslateService));
    // skip(1) drops the value that startWith gives on subscribing, so only a change of path
    // scrolls. The scroll is instant even where the styles ask for smooth scrolling. A change of
    // query or fragment leaves the position alone.
    this.page
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => scrollTo({ top: 0, behavior: 'instant' }));
    // A later visit must not begin with the dialog.
    inject(DestroyRef).onDestroy(() => this.joining.close());
  }
}
