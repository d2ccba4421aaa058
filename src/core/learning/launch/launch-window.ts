import { inject, Injectable, type OnDestroy } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { environment } from '@/environments/environment';
import { isInteractive, launchAddress } from '@/wire/launch-data';
import { share } from '@/wire/storage-keys';
import { wait } from '@/wire/wait';
import { CommonService } from '../../common/common-service';
import { AppSessionObject, enAppSession } from '../../session/app-session';
import { IdleWatch } from '../../session/idle-watch';
import { type DoneStep, StepNews } from '../paths/step-news';
import { Arrivals } from '../arrivals';
import { Outbox } from '../outbox';
import { PendingResults } from '../pending-results';
import type { WindowSize } from './launch-rules';
import { PendingValues } from './pending-values';
import { PhoneWindow } from './phone-window';
import { openWebWindow } from './web-window';

export interface Content {
  /**
   * A page of ours, or any other. It may still be on its way: the window opens at once, since browsers
   * let only a click open one, and closes again when there is no address after all.
   */
  address: string | Promise<string>;
  /** As the server names it, such as "SCORM Course". */
  type: string;
  /** The content's folder on the organisation's site. Documents that the content names lie there. */
  folder?: string | null;
  size?: WindowSize;
  /** "Landscape", "Portrait" or free. */
  orientation?: string | null;
  /** Where the learner stands, for the reports that a phone sends meanwhile. */
  status?: string;
  score?: unknown;
  /** Whose learning paths have to hear of what is done in it. */
  step?: DoneStep;
  /** Somebody else's page, which must not reach back to the app. */
  outside?: boolean;
  /** What our media player tells when it shows the content, and who hears of that. */
  id?: string;
  shown?: () => void;
}

/** What has become of the results that a window has left behind. */
export type Delivery = 'sent' | 'on their way' | 'unsent';
export type Ended = (results: Delivery) => void;

/** A window that content runs in. */
export interface ContentWindow {
  /** Stops following the window, which stays open. */
  leave(): void;
  close(): void;
}

/**
 * Opens content in a window of its own and follows it until all that it reported is on the server. A
 * page provides its own instance, which tells nobody any more once the page is left.
 */
@Injectable()
export class LaunchWindow implements OnDestroy {
  /** The browser has one window for content, whichever page has opened it. */
  private static current: ContentWindow | null = null;

  private readonly arrivals = inject(Arrivals);
  private readonly common = inject(CommonService);
  private readonly idle = inject(IdleWatch);
  private readonly news = inject(StepNews);
  private readonly outbox = inject(Outbox);
  private readonly phone = inject(PhoneWindow);
  private readonly results = inject(PendingResults);
  private readonly session = inject(AppSessionObject);
  private readonly translate = inject(TranslateService);
  private readonly values = inject(PendingValues);
  private later?: Subscription;
  private isPageLeft = false;

  /**
   * Call it within the click. False when the browser has not let a window open: then nothing has been
   * launched. `ended` comes when the window is gone and the server has what it left behind. When that
   * takes more than a second it comes twice, first with "on their way".
   */
  open(content: Content, ended: Ended): boolean {
    share('shouldClose', 'no');
    // The next content takes the place of the one in the window.
    LaunchWindow.current?.leave();
    const opened: ContentWindow | null = this.common.isMobile()
      ? this.phone.open(this.onSite(content), () => void this.end(opened, content, ended))
      : openWebWindow(
          this.sharesStorage() || !isInteractive(content.type) ? content : this.onSite(content),
          this.translate.instant('Please wait') as string,
          this.idle.noticed,
          () => void this.end(opened, content, ended),
        );
    LaunchWindow.current = opened;
    // The app may be closed before the window is.
    if (opened && content.step) this.news.keep(content.step);
    return !!opened;
  }

  /** Sends what waits in the browser. Tells the outcome as `open` does, and once more when the rest has arrived. */
  async sendResults(ended: Ended): Promise<void> {
    this.later?.unsubscribe();
    const sending = this.outbox.send();
    const isInTime = await Promise.race([sending.then(() => true), wait(1000)]);
    if (!isInTime) this.tell(ended, 'on their way');
    await sending;
    const isSent = await this.isSent();
    this.tell(ended, isSent ? 'sent' : 'unsent');
    if (!isSent && !this.isPageLeft) {
      this.later = this.arrivals.subscribe(() => void this.tellArrival(ended));
    }
    void this.news.deliver();
  }

  private async tellArrival(ended: Ended): Promise<void> {
    if (!(await this.isSent()) || this.later?.closed) return;
    this.later?.unsubscribe();
    ended('sent');
  }

  private async isSent(): Promise<boolean> {
    return (await this.results.waiting()).length === 0;
  }

  /** The address of our page that plays the content, with who takes it. */
  launchPage(...[values, sender]: Parameters<typeof launchAddress>): string {
    const { session } = this;
    // The address stays in the browser's history and in the logs of the site.
    const secret = (key: enAppSession) => (this.sharesStorage() ? '' : session.text(key));
    const learner = {
      userId: session.userId,
      student_name: session.text(enAppSession.full_name),
      userCode: session.text(enAppSession.UserCode),
      apiSecretKey: secret(enAppSession.apiSecretKey),
      apiId: session.text(enAppSession.apiId),
      API_BaseURL: environment.apiurl,
      pass: secret(enAppSession.UserPassWord),
      domain_id: session.domainId,
      mobileApp: this.common.isMobile() ? 'mobileapp' : 'web',
    };
    return launchAddress({ ...learner, ...values }, sender);
  }

  /**
   * Whether our launch pages find there what the app has stored. Those of the shells on phones and desktops
   * may not, nor those that are opened out of another site's frame.
   */
  private sharesStorage(): boolean {
    return !this.common.isMobile() && !this.common.isElectron() && window.parent === window;
  }

  /** The learner may go on with the content while the app shows another page: the watch goes on too. */
  ngOnDestroy(): void {
    this.isPageLeft = true;
    this.later?.unsubscribe();
  }

  private async end(closing: ContentWindow | null, { step }: Content, ended: Ended): Promise<void> {
    // A window tells of its end twice when the app closes it.
    if (!closing || closing !== LaunchWindow.current) return;
    LaunchWindow.current = null;
    await this.values.processPendingAPIQue();
    closing.close();
    // It counts as closed before its content has set its last values.
    await wait(150);
    share('shouldClose', 'no');
    if (step) this.news.keep(step);
    await this.sendResults(ended);
  }

  /** Whichever page is open now: the window has sent most of it by itself. */
  private tell(ended: Ended, results: Delivery): void {
    this.arrivals.next();
    if (!this.isPageLeft) ended(results);
  }

  /**
   * A phone has no site of its own: its pages come from the organisation's. Nor may the shells of desktops and Teams be
   * at home there, and a course finds its player only on the site that it comes from.
   */
  private onSite(content: Content): Content {
    const complete = (path: string) => this.common.addressOnSite(path);
    const { address, folder } = content;
    return {
      ...content,
      address: typeof address === 'string' ? complete(address) : address.then(complete),
      folder: complete(folder ?? ''),
    };
  }
}
