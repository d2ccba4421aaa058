import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { exhaustMap, interval, merge } from 'rxjs';
import { AppSessionObject, CommonService, UserSessionService } from '@/appservices';
import { leadsTo } from '@/core/navigation/page-address';
import { IdleWatch } from '@/core/session/idle-watch';
import { Device } from '@/device/device';
import { serverAnswers } from '@/offline/server-answers';
import { DataClearing } from './data-clearing';
import { SessionRestore } from './session-restore';

/**
 * Ends a phone's session whose learner was away for too long, once the server answers. Until then nobody could
 * sign in again, and their downloads need the session. A network may lead nowhere, and later to the server.
 */
@Injectable({ providedIn: 'root' })
export class OverdueSession {
  private readonly clearing = inject(DataClearing);
  private readonly common = inject(CommonService);
  private readonly restore = inject(SessionRestore);
  private readonly session = inject(AppSessionObject);
  private readonly userSession = inject(UserSessionService);

  constructor() {
    const { app, network } = inject(Device);
    merge(inject(IdleWatch).timeout, network.regained, app.resumed, interval(60_000))
      .pipe(exhaustMap(() => this.endIfDue()))
      .subscribe();
  }

  async endIfDue(): Promise<void> {
    // What an update has put off goes first: they sign in once, and hear why their downloads are gone.
    if (!this.isDue() || (await this.clearing.clearIfDue())) return;
    if ((await serverAnswers(this.common)) && this.isDue()) {
      this.restore.redirectToLogin(_('SESSION_OVER'));
    }
  }

  private isDue(): boolean {
    return this.session.isSignedIn() && this.userSession.isOverdue() && !leadsTo(['logout']);
  }
}
