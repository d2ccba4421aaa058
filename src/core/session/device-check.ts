/*
 * One call of `run` asks the server about the session's account and device, and turns a refusal or
 * a news date into a message and a published event, on which other parts act. The account and the
 * device come first, then the change dates, which `ChangeDates` compares with the session's. The
 * session's owner is compared again after waits, so that nothing meant for one learner hits the
 * next one.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Device } from '@/device/device';
import { deviceId } from '@/logging/device-record';
import { ModalService } from '@/ui/modal-service';
import { readDenial, readFlag } from '@/wire/answers';
import { CommonService } from '../common/common-service';
import type { DeviceValidityReply } from '../common/replies';
import { Events } from '../events';
import { LateAnswer } from '../server/late-answer';
import { AppSessionObject, enAppSession } from './app-session';
import { ChangeDates } from './change-dates';

/** Asks the server whether this device and account may go on, and tells a learner who may not. */
@Injectable({ providedIn: 'root' })
export class DeviceCheck {
  private readonly common = inject(CommonService);
  private readonly dates = inject(ChangeDates);
  private readonly device = inject(Device);
  private readonly events = inject(Events);
  private readonly modal = inject(ModalService);
  private readonly session = inject(AppSessionObject);

  /** `told` hears whether the learner is being told something. */
  async run(told: (isShown: boolean) => void): Promise<void> {
    const reply = this.session.isSignedIn() ? await this.askServer() : null;
    // Has to come before `obey`, which may report true: afterwards it would take back a message
    // that has just appeared.
    told(false);
    if (reply) await this.obey(reply, told);
  }

  private async askServer(): Promise<DeviceValidityReply | null> {
    try {
      // Taken together before the wait for the device's id, so that they belong to one session. If
      // the owner is another one after it, nothing is asked.
      const { owner } = this.session;
      const [domainId, user] = [this.session.domainId, this.session.text(enAppSession.UserCode)];
      const device = await this.deviceId();
      if (owner !== this.session.owner) return null;
      return await firstValueFrom(this.common.checkDeviceValidity(domainId, device, user));
    } catch (error) {
      // A failed check counts as no reply, so the learner goes on undisturbed. A late answer isn't
      // even worth a line in the console.
      if (!(error instanceof LateAnswer)) console.error(error);
      return null;
    }
  }

  private async deviceId(): Promise<string> {
    const owner = {
      id: this.session.text(enAppSession.id),
      domainID: this.session.domainId,
    };
    return deviceId(await this.device.app.facts(), owner, this.common.DeviceDetails());
  }

  private async obey(reply: DeviceValidityReply, told: (isShown: boolean) => void): Promise<void> {
    const tell = (key: string) => {
      told(true);
      this.modal.error(key, true);
    };
    // Once the learner has read why, unless they have left by then.
    const signOut = async (reason: string) => {
      tell(reason);
      await firstValueFrom(this.modal.closed);
      if (owner === this.session.owner) this.events.publish('logoutDevice', this.account());
    };
    const { owner } = this.session;
    const isLocked = readFlag(reply.IsUserLock);
    if (this.device.isPhone && (isLocked || readDenial(reply.IsUserActive))) {
      tell(isLocked ? 'ACCOUNT_LOCKED' : 'ACCOUNT_DEACTIVATED');
      // Unlike `signOut`, this doesn't wait until the message is closed.
      this.events.publish('clearUserData', this.account());
      return;
    }
    if (readDenial(reply.IsDeviceActive)) {
      await signOut('SIGNINOTHERDEVICE');
      return;
    }
    for (const [date, reason] of [
      ['PasswordChangeDate', 'PASSWORD_CHANGED_ELSEWHERE'],
      ['DomainChangeDate', 'SETTINGS_CHANGED'],
    ] as const) {
      // If a sign-out for the password has changed the owner, the date of the settings is passed
      // over.
      if (owner !== this.session.owner || !this.dates.hasChanged(date, reply[date])) continue;
      // Before the sign-out, because the entry is made of the session's owner or domain, which
      // `follow` reads at that moment.
      this.dates.follow(date, reply[date]);
      await signOut(reason);
    }
  }

  private account() {
    return {
      domainID: this.session.domainId,
      userAccountID: this.session.userId,
    };
  }
}
