import { inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import {
  ApiService,
  AppSessionObject,
  CommonService,
  enAppSession,
  GlobalErrorHandler,
  ModalService,
  MultiTenancy,
} from '@/appservices';
import type { VersionReply } from '@/core/common/replies';
import { Events } from '@/core/events';
import { Helpers } from '@/core/helpers';
import { leadsTo } from '@/core/navigation/page-address';
import { isRefusal } from '@/core/server/api-service';
import { ChangeDates } from '@/core/session/change-dates';
import { clearBrowser } from '@/core/session/clear-browser';
import * as StoredKeys from '@/core/session/stored-keys';
import { StorePage } from '@/core/store-page';
import { readFlag } from '@/wire/answers';
import { wait } from '@/wire/wait';
import { AppState } from './app-state';
import { SessionRestore } from './session-restore';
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
  private readonly modal = inject(ModalService);
  private readonly sessions = inject(SessionRestore);
  private readonly state = inject(AppState);
  private readonly storePage = inject(StorePage);
  private readonly translate = inject(TranslateService);
  private readonly updates = inject(Updates);

  private explainedAt = -Infinity;
  private isPostponed = false;

  constructor() {
    inject(ApiService).refused.subscribe(() => void this.explainRefusal());
  }

  /** The server refuses what it doesn't take for signed. A minute lies between two looks for the cause. */
  private async explainRefusal(): Promise<void> {
    if (leadsTo(['logout']) || performance.now() - this.explainedAt < 60_000) return;
    this.explainedAt = performance.now();
    const { owner } = this._appSessionObject;
    const cause = await this.causeOfRefusal().catch(() => null);
    if (owner !== this._appSessionObject.owner) return;
    if (cause === 'new key') await this.startAfresh();
    if (!this._appSessionObject.isSignedIn()) return;
    if (cause === 'new password') this.sessions.redirectToLogin(_('PASSWORD_CHANGED_ELSEWHERE'));
    if (cause === 'clock') this.tellOfClock();
  }

  private async causeOfRefusal(): Promise<'clock' | 'new key' | 'new password' | null> {
    try {
      // Whoever the learner is: the build signs this question.
      if (await this._multiTenancy.hasNewKey()) return 'new key';
    } catch (failure) {
      return isRefusal(failure) ? 'clock' : null;
    }
    if (!this._appSessionObject.isSignedIn()) return null;
    // One odd call signs nobody out, so another one decides.
    const question = this._commonService.getUserModule(this._appSessionObject.domainId);
    const failure: unknown = await firstValueFrom(question).then(
      () => null,
      (error) => error,
    );
    return isRefusal(failure) ? 'new password' : null;
  }

  private tellOfClock(): void {
    const texts = [_('CLOCK_WRONG'), _('CLOCK_WRONG_TEXT')];
    this.modal.error(texts.map((key) => this.translate.instant(key) as string).join('\n'));
  }

  async checkForUpdate(): Promise<void> {
    if (leadsTo(['sso', 'launchscorm', 'launchmedia'])) return;
    try {
      const { domainId } = this._appSessionObject;
      const reply = await this._commonService.checkForNewVersion();
      if (!reply) return;
      if (readFlag(reply.isOldVersion) && readFlag(reply.promptToUser)) this.askForUpdate(reply);
      // It tells nothing of the organisation that an app has gone over to meanwhile.
      if (domainId === this._appSessionObject.domainId) {
        await this.followDomainChange(reply.DomainChangeDate);
      }
    } catch (error) {
      console.error(error);
      this._globalErrorHandler.logError(
        error,
        'Version Check call',
        'Version Check',
        'checkForUpdate',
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
      void wait(2000).then(() => this._events.publish('clearUserData'));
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
    const hasChosen = this._multiTenancy.hasChosenLanguage();
    const language = [String(enAppSession.defaultLanguage), StoredKeys.language];
    if (this._appSessionObject.isSignedIn()) {
      if (!hasChosen) for (const key of language) localStorage.removeItem(key);
      // Signing out loads the organisation anew. Until then the page asks as its learner.
      this.sessions.redirectToLogin(_('SETTINGS_CHANGED'));
      return;
    }
    const { domainName } = this._multiTenancy;
    // A visitor's page may belong to another organisation than its address says: a link can name it.
    const address = domainName || this._appSessionObject.text(enAppSession.domainUrl);
    clearBrowser([StoredKeys.organisation, ...(hasChosen ? language : [])]);
    await this._multiTenancy.initMultiTenancy(address);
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
      this.modal.error('UPDATE_IN_STORE');
    }
    Helpers.setLoading(false);
  }
}
