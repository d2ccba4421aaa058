import { inject, Injectable, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AlertService, ApiService, AppSessionObject, enAppSession } from '@/appservices';
import { type CodeFor, CodeStep, Questions } from '@/auth/codes/codes.exports';
import { Turns } from '@/core/files/turns';
import { answerOf } from '@/core/server/answer-of';
import * as StoredKeys from '@/core/session/stored-keys';
import { isConfirmed } from './profile-record';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

/** Seconds between two codes, where the organisation has none of its own. */
const pause = 30;

/**
 * Proves a new mobile number with a code that is sent to it. For that the server must have the number
 * before it counts, so every end but a right code gives the server the old one back.
 */
@Injectable()
export class MobileCheck {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly service = inject(ProfileService);
  private readonly session = inject(AppSessionObject);
  private readonly state = inject(ProfileState);
  private readonly translate = inject(TranslateService);
  /** A code that is being judged may still be right when the page is left. */
  readonly code = new CodeStep(new Questions({ outlivesPage: true }), pause);

  readonly isOpen = signal(false);
  private number = '';

  /** Who changes their number: they may have signed out before the server has the old one back. */
  private learner = this.whoever();
  /** The server may have the new number. */
  private isUnproven = false;
  /** What is under way with the server. */
  private readonly turns = new Turns();

  loadMobileModal(): Promise<void> {
    return this.run(async () => {
      this.learner = this.whoever();
      this.alerts.hide();
      this.number = this.state.mobile();
      localStorage.setItem(StoredKeys.formerMobile, this.state.saved().MobileNumber);
      this.isUnproven = true;
      const isTaken = !!this.state.email() && (await this.send(this.number));
      // Whoever signs out leaves this page, and with that gets the old number back.
      if (this.learner.owner !== this.session.owner) return;
      if (!isTaken) {
        await this.restore();
        return this.alerts.error('UNABLETOPROCESSREQUEST');
      }
      this.isOpen.set(true);
      await this.code.ask(this.whose());
    });
  }

  requestOTP(): Promise<void> {
    return this.run(async () => void (await this.code.ask()));
  }

  loginWithOTP(): Promise<void> {
    return this.run(async () => {
      if ((await this.code.check()) !== 'valid') return;
      this.isUnproven = false;
      this.state.confirmMobile(this.number);
      this.isOpen.set(false);
      this.alerts.success('MOBILENUMBERVERIFY');
    });
  }

  /** The dialog closes without a right code. */
  cancelMobile(): Promise<void> {
    this.isOpen.set(false);
    return this.run(async () => {
      if (!this.isUnproven) return;
      if (await this.restore()) this.state.set('MobileNumber', this.state.saved().MobileNumber);
      else this.alerts.error('UNABLETOPROCESSREQUEST');
    });
  }

  /** The page is left for another one: a code that is being judged may still be right. */
  leave(): void {
    void this.turns.take(() => this.restore());
  }

  /** The window closes, and nothing can be waited for. */
  leaveAtOnce(): void {
    this.isOpen.set(false);
    void this.restore();
  }

  /** One after the other. */
  private run(step: () => Promise<void>): Promise<void> {
    return this.turns.take(async () => {
      this.state.isBusy.set(true);
      await step().catch(console.error);
      this.state.isBusy.set(false);
    });
  }

  private whose(): CodeFor {
    const desk = 'b2b';
    const owner = {
      Flag: 'VERIFYMOBILEOTP',
      RequestedID: this.state.email(),
      RequestedBy: 'USEREMAIL',
    } as const;
    const learner = {
      UserCode: this.state.text(enAppSession.UserCode),
      UserEmail: this.state.email(),
      Ref_User_ID: 0,
    } as const;
    const hint = this.translate.instant('OTP_TO_NUMBER', { number: this.number }) as string;
    return { desk, owner: { ...owner, ...learner }, judge: { desk, owner }, hint };
  }

  /** Gives the server the number that counts, if it may have another one. */
  private async restore(): Promise<boolean> {
    if (!this.isUnproven) return true;
    this.isUnproven = !(await this.send(this.state.saved().MobileNumber));
    return !this.isUnproven;
  }

  private async send(MobileNumber: string): Promise<boolean> {
    const { signer, account } = this.learner;
    const record = { ...account, EmailID: this.state.email(), MobileNumber, Flag: 'MOBILEUPDATE' };
    const answer = answerOf(this.service.changeMobile(signer, record));
    return isConfirmed(await answer.catch(() => null));
  }

  private whoever() {
    const { domainId, owner } = this.session;
    const UserCode = this.session.text(enAppSession.UserCode);
    return { owner, signer: this.api.signer(), account: { Ref_Domain_ID: domainId, UserCode } };
  }
}
