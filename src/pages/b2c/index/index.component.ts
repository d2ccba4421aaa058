/*
 * Puts the consumers' home together. On entry it starts the banners, the pending feedback and the
 * panels side by side; HomePanels and PendingList write what arrives into the shared HomeState,
 * and the computed values here follow from it. Clicks are logged or passed on to HomePanels. What
 * outlives the component, a class on the body and a timer, is cleared when it is destroyed.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { enAppSession, MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { LearningOpener } from '@/core/learning/learning-opener';
import { onPageEnter } from '@/core/navigation/page-entry';
import * as StoredKeys from '@/core/session/stored-keys';
import { ScrollTopComponent } from '@/layout/layout.module';
import { FeedbackListComponent } from '@/pages/b2c/feedbackmodule/feedback-list.exports';
import { BannersComponent, SliderService } from '@/pages/shared/banner/banner.exports';
import { LeadCardComponent } from '@/pages/shared/lists/lists.module';
import { leadCardOf } from '@/pages/shared/paths/paths.exports';
import { portalTour, TourComponent } from '@/pages/shared/tour/tour.module';
import { AlertComponent } from '@/ui/alert.component';
import { CarouselComponent } from '@/ui/carousel.component';
import { LoadAgainComponent } from '@/ui/load-again.component';
import { NoticeComponent } from '@/ui/notice.component';
import { consumerBanner } from './consumer-banner';
import { HomePanels } from './home-panels';
import { HomePathComponent } from './home-path.component';
import { HomeState } from './home-state';
import { type HomePanelRow, type PanelKey, shareOf, shownPanels } from './panels';
import { PendingList } from './pending-list';
import { ProfileUpdateComponent } from './profile-update.component';

/** How long a notice stays that tells of a bookmark. */
const readingTime = 4000;

/** The consumers' home: what they have begun, and what is worth a look. */
@Component({
  selector: 'app-index',
  imports: [
    AlertComponent,
    BannersComponent,
    CarouselComponent,
    FeedbackListComponent,
    HomePathComponent,
    LeadCardComponent,
    LoadAgainComponent,
    NoticeComponent,
    ProfileUpdateComponent,
    RouterLink,
    ScrollTopComponent,
    TourComponent,
    TranslatePipe,
  ],
  providers: [HomePanels, HomeState, PendingList, SliderService],
  templateUrl: './index.component.html',
  styleUrl: './index.component.css',
})
export class IndexComponent extends BaseComponent {
  private readonly banners = inject(SliderService);
  private readonly opener = inject(LearningOpener);
  private readonly pending = inject(PendingList);
  protected readonly panels = inject(HomePanels);
  /**
   * Provided by this component, so each visit starts with fresh state, and HomePanels and
   * PendingList get the same instance.
   */
  protected readonly state = inject(HomeState);
  protected readonly tenancy = inject(MultiTenancy);

  protected readonly lead = computed(() => {
    const lead = this.state.lead();
    // Undefined, still waiting, and null, nothing to show, are passed on as they are, so that the
    // two stay distinct.
    if (!lead) return lead;
    const { row, key, intro, action } = lead;
    // The row's values under the names leadCardOf takes. A path not begun has the percentage -1.
    const path = {
      LearningPath_Name: row.name,
      topicThumbnail: row.thumbnailURL,
      ExpiryDate: row.expiryDate ?? '',
      percentage: shareOf(row),
    };
    const link = ['..', ...this.opener.routeOfPath(row.id, row.assignmentId)];
    return { row, key, card: leadCardOf(path, link, intro, action) };
  });
  protected readonly tourSteps = portalTour;
  /** Nobody has given the learner anything yet, and there is nothing to choose from. */
  protected readonly isEmpty = computed(
    () => !this.lead() && this.state.panels().length === 0 && !this.state.hasFailed(),
  );
  /** An investor whose mobile number nobody knows, and who hasn't put it off in this sign-in. */
  protected readonly asksForMobile = signal(false);
  /**
   * One timer for all notices, so that a new one can replace the last.
   */
  private noticeTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    // By which organisations' style sheets know the page.
    document.body.classList.add('home_footer');
    // The body stays when the page goes, so without this its class would reach other pages. A
    // timer left running could hide a notice that belongs to the next page.
    inject(DestroyRef).onDestroy(() => {
      document.body.classList.remove('home_footer');
      clearTimeout(this.noticeTimer);
    });
    onPageEnter({ key: PageKeys.PG_B2C_USER_INDEX, view: 'evt_vpv_tracking_home' }, async () => {
      this._base._breadCrumbService.clearAll();
      // Settled from the session and the browser's storage before any request starts.
      this.asksForMobile.set(this.lacksMobile());
      // Neither this nor the pending feedback is waited for, so a slow answer doesn't hold up the
      // panels. Both catch and log their own errors, which is why their promises can be dropped.
      void this.getSlider();
      void this.pending.getRemainingRatings();
      await this.panels.getHomepageData();
    });
  }

  /** On by as much as the window shows. */
  scrollDown(): void {
    window.scrollBy({ top: window.innerHeight, behavior: 'smooth' });
  }

  protected launchLearningPath({ name }: HomePanelRow, panel: PanelKey): void {
    // The panels of assigned and bookmarked paths have no event, so opening a path there logs
    // nothing.
    const event = shownPanels.find(({ key }) => key === panel)?.event;
    if (event) void this._base._loggingService.setEventslog(event, 'SUCCESS', name);
  }

  /** The notice leaves by itself. */
  protected async bookmarkObject(row: HomePanelRow): Promise<void> {
    // Waiting comes first, so the 4 seconds count from the outcome and not from the press.
    await this.panels.bookmarkObject(row);
    // Without this, a second bookmark done 3 seconds after the first would lose its notice after 1
    // second.
    clearTimeout(this.noticeTimer);
    this.noticeTimer = setTimeout(() => this._base._alertService.hide(), readingTime);
  }

  private lacksMobile(): boolean {
    const session = this._base._appSessionObject;
    // All three must hold. The user type matches in any letter case, and a number made of blanks
    // counts as none. Any stored reminder, even an empty one, stops the question, because only
    // null means that nothing is stored.
    return (
      session.text(enAppSession.UserTypeMaster).toLowerCase() === 'investor' &&
      !session.text(enAppSession.MobileNumber).trim() &&
      localStorage.getItem(StoredKeys.mobileReminder) === null
    );
  }

  /** The page does without banners when they can't be had. */
  private async getSlider(): Promise<void> {
    try {
      const banners = await firstValueFrom(this.banners.ownBanners());
      // A null answer becomes an empty list. Otherwise consumerBanner adapts every record before
      // the page gets it.
      this.state.bannerData.set((banners ?? []).map(consumerBanner));
    } catch (error) {
      // The banners already in the state stay as they are: none on a first failure.
      this._base._globalErrorHandler.logError(error, 'IndexModule', 'IndexComponent', 'getSlider');
    }
  }
}
