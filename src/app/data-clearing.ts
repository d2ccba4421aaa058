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

  constructor() {
    const events = inject(Events);
    events.subscribe('clearUserData', (order) => {
      // What the server lacks can't reach it while nobody is signed in, so it must stay.
      const keepUnsent = order?.keepUnsent || !this.session.isSignedIn();
      void this.signOutAfter(this.offline.clear(keepUnsent), keepUnsent ? renewed : '');
    });
    events.subscribe('eraseUserofflineData', (order) => {
      void this.signOutAfter(this.eraseDownloads(order), '');
    });
  }

  /** Finishes what an earlier order had to put off. */
  clearIfDue(): void {
    void this.signOutAfter(this.offline.clearIfDue(), renewed);
  }

  private async eraseDownloads({ domainID, userAccountID }: AppTopics['eraseUserofflineData']) {
    await this.offline.eraseDownloads(domainID, userAccountID).catch(console.warn);
    return true;
  }

  private async signOutAfter(clearing: Promise<boolean>, reason: string): Promise<void> {
    if ((await clearing) && this.session.isSignedIn()) this.restore.redirectToLogin(reason);
  }
}
