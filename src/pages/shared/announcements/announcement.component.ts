/*
 * Holds the announcements in a signal and loads them again after each navigation and once the app
 * is initialised. Closing one tells the server first; the list changes only through the reload
 * that follows. A link is turned into an address, which opens in the app's router when it starts
 * with "/" and outside it otherwise. Failures of loading and closing are logged and leave the list
 * as it was.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { CommonService, EncryptedStorage, GlobalErrorHandler, MultiTenancy } from '@/appservices';
import { AnnouncementService, type UserAnnouncement } from '@/core/domain/announcement-service';
import { Helpers } from '@/core/helpers';
import { linkedPage } from '@/core/navigation/app-link';
import { siteAddress, webAddress } from '@/core/navigation/web-address';
import { answerOf } from '@/core/server/answer-of';
import { Device } from '@/device/device';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import type { IconName } from '@/ui/icons';

/**
 * What the organisation has to tell the learner, on every page until they close it: whole on the first
 * one, then in one line, which opens again for whoever comes to it.
 */
@Component({
  selector: 'app-announcements',
  imports: [IconButtonComponent, IconComponent, TranslatePipe],
  templateUrl: './announcement.component.html',
  styleUrl: './announcement.component.css',
})
export class AnnouncementComponent {
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly router = inject(Router);
  private readonly service = inject(AnnouncementService);
  private readonly storage = inject(EncryptedStorage);
  private readonly tenancy = inject(MultiTenancy);

  protected readonly signs: Record<string, IconName> = {
    Warning: 'warning',
    Info: 'info',
    Urgency: 'clock',
  };
  /**
   * Starts with what was fetched ahead, if there is any, so the first rendering can show it. The
   * field reads `service` and must stay below it.
   */
  readonly AnnouncementList = signal(this.service.early());
  protected readonly isBrief = signal(false);
  /** The organisation is known. */
  private isReady = false;

  constructor() {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        // Looks at the list before the reload: only what was already there when the navigation
        // ended shrinks to one line. Announcements that this reload brings to an empty list are
        // shown whole.
        if (this.AnnouncementList().length > 0) this.isBrief.set(true);
        // Does nothing while the organisation is unknown; the call after initialisation makes up
        // for it.
        void this.LoadAnnouncement();
      });
    void this.common.isAppInitialized().then(() => {
      // Has to come before the load, which returns at once while this is false.
      this.isReady = true;
      return this.LoadAnnouncement();
    });
  }

  async LoadAnnouncement(): Promise<void> {
    if (!this.isReady) return;
    try {
      const answer = await this.service.latest();
      // A missing list counts as none, so the signal always holds an array.
      this.AnnouncementList.set(answer.objAnnouncementList ?? []);
    } catch (error) {
      this.logError(error, 'LoadAnnouncement');
    }
  }

  /** Marks an announcement read. */
  async OpenACloseClick({ Ref_User_Announcements_Id }: UserAnnouncement): Promise<void> {
    Helpers.setLoading(true);
    try {
      const answer = await answerOf(
        this.service.UpdateUserAnnouncementsReadStatus(Ref_User_Announcements_Id),
      );
      // With another status the announcement stays. The reload catches its own errors, so they are
      // logged under its name and not a second time here.
      if (answer.Status === 1) await this.LoadAnnouncement();
    } catch (error) {
      this.logError(error, 'OpenACloseClick');
    } finally {
      // Runs after a failure too, and only once the reload has ended, so the loading sign covers
      // both requests.
      Helpers.setLoading(false);
    }
  }

  OpenALinkClick({ Attachment }: UserAnnouncement): void {
    const address = Attachment.startsWith('navigateLink')
      ? this.appAddress(Attachment)
      : this.outsideAddress(Attachment);
    // An empty address means that the link leads nowhere known, so the press does nothing.
    if (!address) return;
    // A phone app has no second tab for its own pages, and in one that is opened in Teams nobody is signed in.
    if (address.startsWith('/')) void this.router.navigateByUrl(address);
    else this.device.windows.openOutside(address);
  }

  /** A site as people write it, or a page of the organisation's own. */
  private outsideAddress(text: string): string {
    // A path such as /files/rules.pdf is first put on the organisation's site. Other texts go in
    // as written, and what is no web address comes back empty.
    return siteAddress(text.startsWith('/') ? this.common.addressOnSite(text) : text);
  }

  private appAddress(link: string): string {
    // Ids in the link are encrypted on the way. A link to an unknown page gives nothing, which
    // ends as an empty address.
    const page = linkedPage(link, (id) => this.storage.encrypt(id), 'announcement');
    if (!page) return '';
    const route = this.router.createUrlTree([this.tenancy.currentDomainModel, ...page]);
    const address = this.router.serializeUrl(route);
    // On a phone or in Teams the path stays bare, as in /b2b/library. Its leading "/" is what
    // makes the caller use the router.
    return this.common.isMobile() || this.common.isMSTeams ? address : webAddress(address);
  }

  private logError(error: unknown, method: string): void {
    this.errors.logError(error, 'announcements', 'announcementcomponent', method);
  }
}
