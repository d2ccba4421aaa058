import { inject } from '@angular/core';
import { ApiService } from '@/core/server/api-service';
import { AppSessionObject, enAppSession } from '@/core/session/app-session';
import { EncryptedStorage } from '@/core/session/encrypted-storage';
import { clientServerEncrypt, domainCipherKey } from '@/wire/client-server-cipher';
import { guid } from '@/wire/random';
import type { ActivityRecord } from './records';
import type { PageKeys } from './tables/page-keys';

interface PageSession {
  PageID: string;
  PageSession_ID: string;
  SessionDetailID: string | null;
}

/** Which page the learner is on. All that outlasts it is the id of the page before, in the session. */
export class PageSessions {
  private readonly _apiService = inject(ApiService);
  private readonly _encryptedStorage = inject(EncryptedStorage);
  private readonly session = inject(AppSessionObject);
  private current?: PageSession;

  open(page: PageKeys): void {
    this._encryptedStorage.set(
      enAppSession.logginPageSessionID,
      this.current?.PageSession_ID ?? '',
    );
    this.current = {
      PageID: this.encipher(page),
      PageSession_ID: this.newId(),
      SessionDetailID: this.session.text(enAppSession.logginSessionID),
    };
  }

  sessionId(): string {
    return this.session.text(enAppSession.logginSessionID) || this.newId();
  }

  /** Puts an activity under the page session that it belongs to. */
  place(activity: ActivityRecord): void {
    activity.PageSession_ID = this.session.text(enAppSession.logginPageSessionID);
  }

  private newId(): string {
    return this.encipher(`${Date.now()}${guid()}`);
  }

  private encipher(text: string): string {
    const stored = this.session.text(enAppSession.apiSecretKey);
    const secret = stored || this._apiService.apiSecretKey;
    return clientServerEncrypt(text, domainCipherKey(secret));
  }
}
