import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import {
  ApiService,
  AppSessionObject,
  CommonService,
  enAppSession,
  GlobalErrorHandler,
  MultiTenancy,
} from '@/appservices';
import type { VersionReply } from '@/core/common/replies';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import { leadsTo } from '@/core/navigation/page-address';
import { ChangeDates } from '@/core/session/change-dates';
import { clearBrowser } from '@/core/session/clear-browser';
import { StorePage } from '@/core/store-page';
import { readFlag } from '@/wire/answers';
import { pause } from './address';
import { AppState } from './app-state';
import { Updates } from './updates';

/** Asks the server whether this version may still be used and the organisation is as it was. */
@Injectable({ providedIn: 'root' })
export class VersionCheck {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _commonService = inject(CommonService);
  private readonly _events = inject(Events);
  private readonly _globalErrorHandler = inject(GlobalErrorHandler);
  private readonly _multiTenancy = inject(MultiTenancy);
  private readonly dates = inject(ChangeDates);
  private readonly router = inject(Router);
  private readonly state = inject(AppState);
  private readonly storePage = inject(StorePage);
  private readonly updates = inject(Updates);

  private askedForKey = -Infinity;
  private isPostponed = false;

  constructor() {
    inject(ApiService).refused.subscribe(() => void this.followNewKey());
  }

  /**
   * An organisation with a new API key refuses all who know the old one, the question for its changes
   * too. A wrong clock is refused as well, so the key decides; a minute lies between two questions.
   */
  private async followNewKey(): Promise<void> {
    if (performance.now() - this.askedForKey < 60_000) return;
    this.askedForKey = performance.now();
    if (await this._multiTenancy.hasNewKey().catch(() => false)) await this.startAfresh();
  }

  async checkForUpdate(): Promise<void> {
    if (leadsTo(['sso', 'launchscorm', 'launchmedia'])) return;
    try {
      const reply = await this._commonService.checkForNewVersion();
      if (!reply) return;
      if (readFlag(reply.isOldVersion) && readFlag(reply.promptToUser)) this.askForUpdate(reply);
      await this.followDomainChange(reply.DomainChangeDate);
    } catch (error) {
      console.error(error);
      this._globalErrorHandler.logError(
        error,
        'Version Check call',
        'Version Check',
        'checkForUpdate',
        location,
      );
    }
  }

  private askForUpdate({ mandatoryUpdate, releaseNote }: VersionReply): void {
    const { state } = this;
    const isMandatory = readFlag(mandatoryUpdate);
    if (this.isPostponed && !isMandatory) return;
    state.isShowUpdateMessage.set(true);
    state.isShowUpdateButton.set(isMandatory || this._commonService.isMobile());
    state.updateMessageText.set(releaseNote);
    Helpers.setLoading(false);
    if (isMandatory) {
      state.setReady(false);
      state.isNeedToUpdate.set(true);
      void pause(2000).then(() => this._events.publish('clearUserData'));
    }
    this._commonService.showMainUI(true);
  }

  /** Every page asks the server anew: who has said "later" is left in peace until the next start. */
  postpone(): void {
    this.isPostponed = true;
    this.state.isShowUpdateMessage.set(false);
  }

  /** An organisation that has changed since it was loaded is loaded anew, and everybody signed out. */
  private async followDomainChange(changed: string): Promise<void> {
    if (!this.dates.hasChanged('DomainChangeDate', changed)) return;
    this.dates.follow('DomainChangeDate', changed);
    await this.startAfresh();
  }

  private async startAfresh(): Promise<void> {
    const { domainName } = this._multiTenancy;
    // A visitor's page may belong to another organisation than its address says: a link can name it.
    const address = domainName || this._appSessionObject.text(enAppSession.domainUrl);
    const wasSignedIn = this._appSessionObject.isSignedIn();
    clearBrowser();
    await this._multiTenancy.initMultiTenancy(address);
    if (wasSignedIn) await this.router.navigateByUrl('/proxy');
  }

  /** The update notice's button: the store on a phone, the newest version in a browser. */
  async goToStore(): Promise<void> {
    if (!this._commonService.isMobile()) {
      await this.updates.loadNewest();
      return;
    }
    Helpers.setLoading(true);
    try {
      await this.storePage.open();
    } catch {
      console.error('error while opening market place');
    }
    Helpers.setLoading(false);
  }
}
