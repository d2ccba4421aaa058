/*
 * Shows one of three tabs, each filled by its own request through BadgesService. The journey's
 * loader is handed to onPageEnter together with the page's tracking names, while badges and
 * certificates are loaded when onTabChange is called with their code. Arrivals go through the same
 * method, so they refresh just the tab that is selected. Both lists are built by one helper, which
 * puts every load under the global error handler.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onArrivals } from '@/core/learning/arrivals';
import { Certificates } from '@/core/learning/certificates';
import { onPageEnter } from '@/core/navigation/page-entry';
import { PageNameComponent } from '@/core/navigation/page-name.component';
import { pageNames } from '@/core/navigation/page-names';
import {
  AchievementCardComponent,
  certificateOf,
  type CertificateRow,
} from '@/pages/shared/achievements/achievements.exports';
import { ArtComponent } from '@/ui/art.component';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TabDirective, TabsComponent } from '@/ui/tabs.component';
import { rowsOf } from '@/wire/answers';
import { type BadgeRow, BadgesService } from './badges-service';
import { journeyOf } from './journey';

/**
 * The tuple type kept by "as const" is what lets list() spread the three parts into watched() as
 * separate arguments.
 */
const failureOf = (operation: string) =>
  ['accomplishmentsmodule', 'certificate.omponent', operation] as const;

/** What the learner has achieved: a journey through the years, badges and certificates. */
@Component({
  selector: 'app-accomplishment-certificate',
  imports: [
    AchievementCardComponent,
    ArtComponent,
    ModuleIconComponent,
    NgTemplateOutlet,
    NoticeComponent,
    PageNameComponent,
    TabDirective,
    TabsComponent,
    TranslatePipe,
  ],
  templateUrl: './accomplishment-certificate.component.html',
  styleUrl: './accomplishment-certificate.component.css',
})
export class AccomplishmentCertificateComponent extends BaseComponent {
  protected readonly tenancy = inject(MultiTenancy);
  protected readonly certificates = inject(Certificates);
  private readonly server = inject(BadgesService);

  /** "MYJOURNEY", "BADGES" or "CERTIFICATES". */
  protected readonly selectedItem = signal('MYJOURNEY');

  protected readonly journey = onPageEnter(
    {
      key: PageKeys.PG_B2C_USER_ACCOMPLISHMENT_CERTIFICATE,
      view: 'evt_vpv_tracking_accomplishments_certificate',
      name: pageNames.achievements,
      failure: failureOf('getMyJourney()'),
    },
    async () => {
      const { domainId, userId } = this._base._appSessionObject;
      // The ids are read when the loader runs, not when the field is set up. A null answer is fine
      // here, since journeyOf turns it into an empty journey.
      return journeyOf(await firstValueFrom(this.server.getMyJourney(domainId, userId, 'ALL')));
    },
  );
  protected readonly badges = this.list('getBadgesList()', async () => {
    const { _appSessionObject: session, _commonService } = this._base;
    await _commonService.switchEnvoirement();
    // The request is built after the switch above has finished. A null answer counts as no badges,
    // so the mapping below gets an empty list.
    const rows = await firstValueFrom(this.server.getBadgeData(session.userId, session.domainId));
    return rowsOf<BadgeRow>(rows ?? []).map((badge) => ({
      ...badge,
      Image: _commonService.addressOnSite(badge.Image),
    }));
  });
  protected readonly showCertificate = this.list('getCertificate()', async () => {
    const { domainId, userId } = this._base._appSessionObject;
    const ask = this.server.getShowCertificate(domainId, userId, 'ALL', '');
    return rowsOf<CertificateRow>((await firstValueFrom(ask)) ?? []).map(certificateOf);
  });

  constructor() {
    super();
    // The tab is read when something arrives, not now: a learner who has moved from "MYJOURNEY" to
    // "BADGES" gets the badges loaded again.
    onArrivals(() => this.onTabChange(this.selectedItem()));
  }

  /** Each look at a tab brings the latest; what is there stands until then. */
  protected onTabChange(code: string): void {
    if (code === 'MYJOURNEY') void this.journey.again();
    if (code === 'BADGES') void this.badges.load();
    if (code === 'CERTIFICATES') void this.showCertificate.load();
  }

  /**
   * Field initialisers call this, so it can rely just on what the base class and the fields above
   * them have set up. The request starts inside the function given to Latest, so a repeated load
   * asks the server anew instead of reusing an old promise.
   */
  private list<T>(operation: string, load: () => Promise<T>): Latest<T> {
    const errors = this._base._globalErrorHandler;
    return new Latest(() => errors.watched(load(), ...failureOf(operation)));
  }
}
