import { inject, Injectable } from '@angular/core';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { CommonService } from '@/core/common/common-service';
import { plainAddress } from '@/core/domain/address';
import { Switches } from '@/core/domain/switches';
import type { SwitchKey } from '@/core/domain/tables/switch-keys';
import { Device } from '@/device/device';
import { environment } from '@/environments/environment';
import type { PlatformLabel } from './host-functions';
import type { LogTexts } from './records';

const noId = ['', '-', 'NA'];

/** Fields of a tracked action that are meant for the event log alone. */
const logFields = ['module', 'message', 'comments'];

/**
 * Hands events and page views to the analytics services for which the organisation has an id, and
 * to no others. Nothing is kept or sent again.
 */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly _commonService = inject(CommonService);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly device = inject(Device);
  private readonly switches = inject(Switches);

  /** Loads the script of each service that the organisation uses. */
  initializeGoogleAnalytics(): void {
    const services: [id: string, start: (id: string) => void][] = [
      [this.idOf('txtGoogleTagManagerID'), (id) => window.loadGTMScript?.(id, this.platform())],
      [this.matomoSite(), (id) => window.loadMatomoScript?.(id)],
      [this.idOf('txtHotJarID'), (id) => window.loadHotjarScript?.(id)],
    ];
    if (this._commonService.isMobile()) void attempt(() => this.startOnPhone());
    else services.unshift([this.idOf('txtGoogleTrackingID'), (id) => this.startGoogleTag(id)]);
    for (const [id, start] of services) if (id) void attempt(async () => start(id));
  }

  private async startOnPhone(): Promise<void> {
    if (!(await this.startTracker())) return;
    await attempt(() => this.device.tracker.trackView('appName'), 'Error starting trackView');
    await this.identifyTracker();
  }

  private startGoogleTag(trackingId: string): void {
    window.loadGAScript?.(trackingId);
    setTimeout(() => this.identifyGoogleTag(trackingId), 1000);
  }

  /**
   * Outside services read all that is typed here, passwords too, and the address. So an organisation's own start at
   * its own address and at those that the build shares: not where only a link has named it, nor as long as the
   * address signs somebody in.
   */
  mayStart(): boolean {
    if (location.href.includes(';crunch=')) return false;
    const common = this._commonService;
    if (common.isMobile() || common.isElectron() || common.isMSTeams) return true;
    const own = this._appSessionObject.text(enAppSession.domainUrl);
    return (
      environment.sharedHosts.includes(location.host) ||
      plainAddress(own) === plainAddress(location.host)
    );
  }

  /** Sends an entry of the event log, and with it the record of a tracked action. */
  async setGoogleAnalyticsEventLog(
    ...[category, section, action, message, , status, record]: [...LogTexts, record?: object]
  ): Promise<true> {
    void attempt(async () => {
      if (this._commonService.isMobile()) {
        if (!category || !(await this.startTracker())) return;
        setTimeout(() => {
          const { tracker } = this.device;
          void attempt(async () => {
            await tracker.trackEvent(category, action, section);
            await tracker.trackTiming(
              category,
              5000,
              'LaunchTime Interval1',
              'LaunchTime Interval2',
            );
          });
        }, 1000);
        await this.identifyTracker();
      } else if (this.idOf('txtGoogleTrackingID')) {
        window.gtag?.('event', category.toLowerCase(), {
          eventStatus: status.toLowerCase(),
          message: message.toLowerCase(),
          eventLabel: section,
        });
      }
    });
    void attempt(async () => {
      const user = this.userCode();
      if (user && this.matomoSite()) {
        window.sendDataToMatomo?.(user, category, message, section, status);
      }
    });
    if (record) this.pushToDataLayer(record);
    return true;
  }

  /** Sends the virtual page view of a tracked screen. */
  setGoogleTagsPageEventLog(record: object): void {
    void attempt(async () => this.pushToDataLayer(record));
  }

  /** Sends a screen's own page view. */
  setGoogleAnalyticsScreenPageView(title: string, page: string, path: string): void {
    void attempt(async () => {
      if (this._commonService.isMobile()) {
        if (!title || !(await this.startTracker())) return;
        setTimeout(() => attempt(() => this.device.tracker.trackView(path)), 1000);
        await this.identifyTracker();
        return;
      }
      const trackingId = this.idOf('txtGoogleTrackingID');
      if (!trackingId) return;
      this.identifyGoogleTag(trackingId);
      window.gtag?.('event', 'page_view', {
        page_path: path.toLowerCase(),
        title: title.toLowerCase(),
        page: page.toLowerCase(),
      });
    }, 'Error in  GoogleAnalytics page view');
  }

  /** Each event starts the phone's tracker anew, with the id that the organisation has then. */
  private async startTracker(): Promise<boolean> {
    await this.device.ready();
    const trackingId = this.idOf('txtGoogleTrackingID');
    if (!trackingId) return false;
    return attempt(async () => {
      await this.device.tracker.debugMode();
      await this.device.tracker.start(trackingId);
    }, 'Error starting GoogleAnalytics');
  }

  private async identifyTracker(): Promise<void> {
    const user = this.userCode();
    if (!user) return;
    const { tracker } = this.device;
    await attempt(() => tracker.setUserId(user), 'Error starting setUserId');
    await attempt(
      () => tracker.reportUncaughtExceptions(true),
      'Error starting enableUncaughtExceptionReporting',
    );
  }

  private identifyGoogleTag(trackingId: string): void {
    const user = this.userCode();
    if (user) window.gtag?.('config', trackingId, { user_id: user });
  }

  private pushToDataLayer(record: object): void {
    if (!this.idOf('txtGoogleTagManagerID')) return;
    const sent = Object.entries(record).filter(([field]) => !logFields.includes(field));
    window.dataLayer?.push({ ...Object.fromEntries(sent), platform: this.platform() });
  }

  private matomoSite(): string {
    return this.switches.isOn('rbtMatomoAnalytics') ? this.idOf('txtMatomoSiteID') : '';
  }

  /** The organisation's id for a service; empty when it doesn't use the service. */
  private idOf(key: SwitchKey): string {
    const id = this.switches.value(key);
    return noId.includes(id) ? '' : id;
  }

  private userCode(): string {
    return this._appSessionObject.text(enAppSession.UserCode);
  }

  private platform(): PlatformLabel {
    return this.device.isIos ? 'iOS' : this.device.isAndroid ? 'Android' : 'browser';
  }
}

/** Analytics never trouble the learner: a failure goes to the console. */
async function attempt(task: () => Promise<void>, failure = 'Analytics failed'): Promise<boolean> {
  try {
    await task();
    return true;
  } catch (error) {
    console.error(failure, error);
    return false;
  }
}
