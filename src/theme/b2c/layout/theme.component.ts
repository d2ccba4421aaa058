/*
 * Puts a header above and a footer below the portal's pages. No header is drawn while ownHeader
 * says that one is shown already; otherwise the sign-in decides between the learners' header,
 * which loads in a deferred block behind a placeholder, and the visitors' one. The constructor has
 * pending values delivered through BetweenPages and begins the side menu. As the styles are not
 * scoped, each selector starts with app-theme-b2c to keep it to this frame.
 */
import { Component, Injector, ViewEncapsulation, inject } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import { OwnHeader } from '@/core/navigation/own-header';
import { SideMenu } from '@/core/navigation/side-menu';
import { BetweenPages, PageFrameComponent } from '@/layout/frame.exports';
import { B2cFooterComponent } from '../footer/footer.module';
import { B2cHeaderNavComponent } from './header-nav.component';
import { VisitorHeaderComponent } from './visitor-header.component';

/** The frame of the consumers' portal, around its public pages too. */
@Component({
  selector: 'app-theme-b2c',
  imports: [B2cFooterComponent, B2cHeaderNavComponent, PageFrameComponent, VisitorHeaderComponent],
  providers: [BetweenPages],
  template: `
    <app-page-frame>
      @if (!ownHeader.isShown()) {
        @if (isSignedIn) {
          @defer (on immediate) {
            <app-header-nav-b2c />
          } @placeholder {
            <div class="head"></div>
          }
        } @else {
          <app-visitor-header />
        }
      }
      <app-footer-b2c belowPage class="mainScreen" />
    </app-page-frame>
  `,
  styles: `
    /* Not scoped: the pages bring their menu. It stays where it is while the next page loads. */
    app-theme-b2c .head {
      grid-area: head;
      height: var(--head);
    }
    app-theme-b2c main {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    app-theme-b2c main > * {
      grid-area: 1 / 1;
    }
    app-theme-b2c main:has(> .beside-menu, > .whole-page) {
      padding: 0;
    }
    /* Such a page brings its footer, too. This one stays away when the frame is shown again. */
    app-theme-b2c:has(app-investor-footer) app-footer-b2c {
      display: none !important;
    }
    app-theme-b2c #mainloader_afterLogin {
      pointer-events: none;
    }
    app-theme-b2c #mainloader_afterLogin button {
      pointer-events: auto;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class B2cThemeComponent {
  protected readonly ownHeader = inject(OwnHeader);
  /**
   * Read once as the frame is created, so a change of sign-in shows only in a new frame.
   */
  protected readonly isSignedIn = inject(AppSessionObject).isSignedIn();

  constructor() {
    // inject() works only while the component is being constructed. The function below runs later
    // and needs the injector itself to get its service.
    const injector = inject(Injector);
    // The component provides its own BetweenPages, so this function is set for this frame and what
    // lies inside it. The import on demand keeps the delivery code out of the first load.
    inject(BetweenPages).beforeResults = async () => {
      const { PendingValues } = await import('@/core/learning/launch/pending-values');
      await injector.get(PendingValues).deliver();
    };
    // Its signs alone, until the learner opens it.
    inject(SideMenu).begin(true);
  }
}
