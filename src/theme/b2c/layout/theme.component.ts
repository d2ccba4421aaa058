import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject } from '@angular/core';
import { PendingValues } from '@/core/learning/launch/pending-values';
import { OwnHeader } from '@/core/navigation/own-header';
import { SideMenu } from '@/core/navigation/side-menu';
import { BetweenPages, PageFrameComponent } from '@/layout/layout.module';
import { B2cFooterComponent } from '../footer/footer.module';
import { B2cHeaderNavComponent } from './header-nav.component';

/** The frame of the consumers' portal, around its public pages too. */
@Component({
  selector: 'app-theme-b2c',
  imports: [B2cFooterComponent, B2cHeaderNavComponent, PageFrameComponent],
  providers: [BetweenPages],
  template: `
    <app-page-frame>
      @if (!ownHeader.isShown()) {
        <app-header-nav-b2c />
      }
      <app-footer-b2c belowPage class="mainScreen" />
    </app-page-frame>
  `,
  styles: `
    /* Not scoped: the pages bring their menu. It stays where it is while the next page loads. */
    app-theme-b2c main {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    app-theme-b2c main > * {
      grid-area: 1 / 1;
    }
    app-theme-b2c main:has(> .beside-menu) {
      padding: 0;
    }
    app-theme-b2c #mainloader_afterLogin {
      pointer-events: none;
    }
    app-theme-b2c #mainloader_afterLogin button {
      pointer-events: auto;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class B2cThemeComponent {
  protected readonly ownHeader = inject(OwnHeader);

  constructor() {
    const values = inject(PendingValues);
    inject(BetweenPages).beforeResults = () => values.deliver();
    // Its signs alone, until the learner opens it.
    inject(SideMenu).begin(true);
  }
}
