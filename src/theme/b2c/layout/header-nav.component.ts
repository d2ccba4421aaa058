import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { LoggingService, NavigationService } from '@/appservices';
import { HeaderNavComponent, type HeaderPlan } from '@/layout/layout.module';
import { TourComponent } from '@/pages/shared/tour/tour.module';

const header: HeaderPlan = {
  hasNews: false,
  home: 'index',
  searchPage: '/globalsearch',
  hasHistory: false,
  offline: _('Please check Internet.'),
  hasTour: true,
  hasContact: true,
  profile: { label: _('MYACCOUNT'), path: 'userprofile', event: 'event_qmy_myaccount' },
  contact: { label: _('GETINTOUCH'), path: 'contact', event: 'event_qmy_getintouch' },
  signOut: { label: _('LOGOUT'), event: 'event_qmy_logout' },
};

/** The top of the consumers' portal for learners, with what newcomers are told of it. */
@Component({
  selector: 'app-header-nav-b2c',
  imports: [HeaderNavComponent, TourComponent],
  template: `
    <app-header-nav [plan]="header" (welcomeTour)="welcomeTourReset()" />
    <app-tour
      stage="HomepageHeaderTutorialUser"
      heading="TOUR_PORTAL"
      [steps]="steps"
      [page]="['header_nav', 'walkthrough']"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    app-tour {
      grid-area: news;
      padding: var(--gap) var(--gap-xl);
    }
    @media (max-width: 639px) {
      app-tour {
        padding: 12px var(--gap) var(--gap-s);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class B2cHeaderNavComponent {
  private readonly logging = inject(LoggingService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);
  private readonly tour = viewChild(TourComponent);

  protected readonly header = header;
  protected readonly steps = [
    _('TOUR_PORTAL_MENU'),
    _('TOUR_PORTAL_SEARCH'),
    _('TOUR_PORTAL_ACCOUNT'),
  ];

  protected async welcomeTourReset(): Promise<void> {
    const [tour, walkthrough, restart] = ['WELCOMETOUR', 'WALKTHROUGH', 'WALKTHROUGHRESTART'].map(
      (key) => this.translate.instant(key) as string,
    ) as [string, string, string];
    this.logging.setEventlog(tour, tour, walkthrough, restart, walkthrough, restart);
    if (await this.tour()?.restart()) this.navigation.navigate(['index']);
  }
}
