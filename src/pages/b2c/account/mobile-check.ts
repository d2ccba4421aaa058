import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AlertService, ApiService, AppSessionObject, enAppSession } from '@/appservices';
import {
  type CodeOwner,
  CodeService,
  requestMistake,
  ResendWait,
  verdictMistake,
} from '@/auth/codes/codes.module';
import * as StoredKeys from '@/core/session/stored-keys';
import type { MobileUpdateRecord } from './contact-rules';
import { isConfirmed } from './profile-record';
import { ProfileService } from './profile-service';
import { ProfileState } from './profile-state';

const pause = 30;

/**
 * Proves a new mobile number with a code that is sent to it. For that the server must have the number
 * before it counts, so every end but a right code gives the server the old one back.
 */
@Injectable()
export class MobileCheck {
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly codes = inject(CodeService);
  private readonly service = inject(ProfileService);
  private readonly session = inject(AppSessionObject);
  private readonly state = inject(ProfileState);
  readonly wait = new ResendWait();

  readonly isOpen = signal(false);
  /** A translation key. */
  readonly mistake = signal('');
  readonly code = signal('');
  readonly number = signal('');

  /** Who changes their number: they may have signed out before the server has the old one back. */
  private learner = this.whoever();
  /** The server may have the new number. */
  private isUnproven = false;
  /** What is under way with the server; never rejects. */
  private work: Promise<void> = Promise.resolve();

  loadMobileModal(): Promise<void> {
    return this.run(async () => {
      this.learner = this.whoever();
      this.alerts.hide();
      this.number.set(this.state.fields().mobile);
      localStorage.setItem(StoredKeys.formerMobile, this.state.saved().mobile);
      this.isUnproven = true;
      const isTaken = !!this.state.email() && (await this.send(this.number()));
      // Whoever signs out leaves this page, and with that gets the old number back.
      if (this.learner.owner !== this.session.owner) return;
      if (!isTaken) {
        await this.restore();
        return this.alerts.error('UNABLETOPROCESSREQUEST');
      }
      this.code.set('');
      this.isOpen.set(true);
      await this.askForCode();
    });
  }

  requestOTP(): Promise<void> {
    return this.run(() => this.askForCode());
  }

  loginWithOTP(): Promise<void> {
    return this.run(async () => {
      const verdict = await this.codes.check('b2b', this.code(), this.owner());
      this.mistake.set(verdictMistake(verdict));
      if (verdict !== 'valid') return;
      this.isUnproven = false;
      this.state.confirmMobile(this.number());
      this.isOpen.set(false);
      this.alerts.success('MOBILENUMBERVERIFY');
    });
  }

  /** The dialog closes without a right code. */
  cancelMobile(): Promise<void> {
    this.isOpen.set(false);
    return this.run(async () => {
      if (!this.isUnproven) return;
      if (await this.restore()) this.state.set('mobile', this.state.saved().mobile);
      else this.alerts.error('UNABLETOPROCESSREQUEST');
    });
  }

  /** The page is left for another one: a code that is being judged may still be right. */
  leave(): void {
    void this.work.then(() => this.restore());
  }

  /** The window closes, and nothing can be waited for. */
  leaveAtOnce(): void {
    this.isOpen.set(false);
    void this.restore();
  }

  /** One after the other. */
  private run(step: () => Promise<void>): Promise<void> {
    this.work = this.work.then(async () => {
      this.state.isBusy.set(true);
      await step().catch(() => this.mistake.set('SOMETHING_WENT_WRONG'));
      this.state.isBusy.set(false);
    });
    return this.work;
  }

  private async askForCode(): Promise<void> {
    const owner = { ...this.owner(), UserCode: this.state.text(enAppSession.UserCode) };
    const outcome = await this.codes.request('b2b', {
      ...owner,
      UserEmail: this.state.email(),
      Ref_User_ID: 0,
    });
    this.mistake.set(requestMistake(outcome));
    if (outcome === 'sent') this.wait.start(pause);
  }

  private owner(): CodeOwner {
    return {
      Flag: 'VERIFYMOBILEOTP',
      RequestedID: this.state.email(),
      RequestedBy: 'USEREMAIL',
    };
  }

  /** Gives the server the number that counts, if it may have another one. */
  private async restore(): Promise<boolean> {
    if (!this.isUnproven) return true;
    this.isUnproven = !(await this.send(this.state.saved().mobile));
    return !this.isUnproven;
  }

  private async send(MobileNumber: string): Promise<boolean> {
    const { signer, account } = this.learner;
    const record: MobileUpdateRecord = {
      ...account,
      EmailID: this.state.email(),
      MobileNumber,
      Flag: 'MOBILEUPDATE',
    };
    const answer = firstValueFrom(this.service.changeMobile(signer, record));
    return isConfirmed(await answer.catch(() => null));
  }

  private whoever() {
    const { domainId, owner } = this.session;
    const UserCode = this.session.text(enAppSession.UserCode);
    return { owner, signer: this.api.signer(), account: { Ref_Domain_ID: domainId, UserCode } };
  }
}
