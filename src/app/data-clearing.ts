import { inject, Injectable } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import { _ } from '@ngx-translate/core';
import { type AppTopics, Events } from '@/core/events';
import { OfflineData } from '@/offline/offline-data';
import { SessionRestore } from './session-restore';

const renewed = _('APP_RENEWED');

/**
 * Empties the phone when the server, a push message or an updated app orders it. It listens from the
 * start of the app on: many an order comes while nobody is signed in, or before their page is there.
 */
@Injectable({ providedIn: 'root' })
export class DataClearing {
  private readonly offline = inject(OfflineData);
  private readonly restore = inject(SessionRestore);
  private readonly session = inject(AppSessionObject);
  private clearing?: Promise<boolean>;

  constructor() {
    const events = inject(Events);
    events.subscribe('clearUserData', (order) => {
      // What the server lacks can't reach it while nobody is signed in, so it must stay.
      const keepUnsent = order?.keepUnsent || !this.session.isSignedIn();
      void this.follow(this.offline.clear(keepUnsent), keepUnsent ? renewed : '');
    });
    events.subscribe('eraseUserofflineData', (order) => {
      void this.signOutAfter(this.eraseDownloads(order), '');
    });
  }

  /** Finishes what an order has begun, or had to put off. True when that has emptied the phone. */
  clearIfDue(): Promise<boolean> {
    return this.clearing ?? this.follow(this.offline.clearIfDue(), renewed);
  }

  private async eraseDownloads({ domainID, userAccountID }: AppTopics['eraseUserofflineData']) {
    await this.offline.eraseDownloads(domainID, userAccountID).catch(console.warn);
    return true;
  }

  private follow(clearing: Promise<boolean>, reason: string): Promise<boolean> {
    this.clearing = this.signOutAfter(clearing, reason).finally(() => (this.clearing = undefined));
    return this.clearing;
  }

  private async signOutAfter(clearing: Promise<boolean>, reason: string): Promise<boolean> {
    const isEmpty = await clearing;
    if (isEmpty && this.session.isSignedIn()) this.restore.redirectToLogin(reason);
    return isEmpty;
  }
}
