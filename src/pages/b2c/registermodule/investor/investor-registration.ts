import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { MasterEntry } from '@/auth/auth-service.module';
import { Device } from '@/device/device';
import type { InvestorRegistrationRequest } from '../../consumerservices/consumer-services.module';
import { latestBirth, localText, slashed, utcText } from '../form/birth-day';
import {
  birthMistake,
  emailMistake,
  mobileMistake,
  mpinMistakes,
  nameMistake,
  pinCodeMistake,
} from '../form/field-rules';
import { FormEntries } from '../form/form-entries';
import { type Contact, type NewAccount, RegistrationState } from '../form/registration-state';

const nothing = {
  ...{ FirstName: '', LastName: '', Date: '', MobileNumber: '', EmailID: '', UserMaster: '' },
  ...{ PinCode: '', Password: '', repeated: '' },
};

/** The registration of an investor, who is known by an e-mail address. */
@Injectable()
export class InvestorRegistration extends RegistrationState {
  private readonly device = inject(Device);

  readonly latestBirth = latestBirth('investor');
  /** Only the client firm's form on an iPhone insists on it. */
  readonly wantsBirthDay = computed(() => this.device.isIos && this.isClientForm());
  /** Undefined when they couldn't be had. */
  readonly states = signal<MasterEntry[] | undefined>([]);

  readonly form = new FormEntries(nothing, (values) => {
    const { inputPattern, patternEmail } = this._base._commonService;
    return {
      FirstName: nameMistake(values.FirstName, inputPattern, _('FIRSTNAMEINREQUIRED')),
      LastName: nameMistake(values.LastName, inputPattern, _('LASTNAMEREQUIRED')),
      Date:
        !values.Date && this.wantsBirthDay()
          ? _('INVALIDDATE')
          : birthMistake(values.Date, this.latestBirth),
      MobileNumber: mobileMistake(values.MobileNumber),
      EmailID: emailMistake(values.EmailID, patternEmail),
      // An organisation without a list asks for none.
      UserMaster: values.UserMaster || this.states()?.length === 0 ? '' : _('STATEREQUIRED'),
      PinCode: pinCodeMistake(values.PinCode),
      ...mpinMistakes(values.Password, values.repeated),
    };
  });

  /** The account with this address is made and waits for its code, with the details that it has. */
  readonly isFixed = computed(() => this.account()?.email === this.form.values().EmailID.trim());

  readonly wayBack = _('USEANOTHEREMAIL');
  protected readonly codeFlag = 'Login';
  protected readonly asksForSetUp = false;

  async loadStates(): Promise<void> {
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.bindState(domainId, 'State');
    const lists = await firstValueFrom(answer).catch(() => undefined);
    this.states.set(lists && (lists[0]?.MasterData ?? []).filter(({ Id }) => Number(Id) !== 0));
  }

  async register(): Promise<void> {
    if (!this.form.check()) return;
    if (this.isFixed()) return this.goOn(this.account()!);
    const request = this.request();
    const answer = this._registrationService.registeruser(request);
    const said = await this.run(() => firstValueFrom(answer));
    if (said === undefined) return;
    if (said === 'OTP send to registered mail id.') {
      await this.goOn({
        email: request.EmailID,
        pin: request.Password,
        mobile: request.MobileNumber,
        arn: '',
        euin: '',
      });
    } else if (/^(User Code|Email id) already exists$|already taken/.test(said)) {
      this.form.object('EmailID', _('QMYEMAILEXISTSONE'));
    } else {
      this.refuse(_('PLEASEENTERVALIDINFORMATIONINRESPECTIVEFIELDS'));
    }
  }

  /** The code that comes with the registration doesn't open it: a further one does. */
  private async goOn(account: NewAccount): Promise<void> {
    await this.accept(account);
    if (this.step() === 'code') await this.sendCode();
  }

  contact(): Contact {
    const { FirstName, LastName, MobileNumber, EmailID } = this.form.values();
    return { FirstName, LastName, MobileNo: MobileNumber, EmailID };
  }

  protected login({ email, pin }: NewAccount) {
    const { domainId } = this._base._appSessionObject;
    return this._registrationService.login(email, pin, domainId, '', '');
  }

  private request(): InvestorRegistrationRequest {
    const { FirstName, LastName, EmailID, Date: day, PinCode, ...values } = this.form.values();
    const { MobileNumber, UserMaster, Password } = values;
    const email = EmailID.trim();
    return {
      FirstName: FirstName.trim(),
      LastName: LastName.trim(),
      MobileNumber,
      UserMaster,
      Password,
      EmailID: email,
      ...(day && { Date: this.birthText(day) }),
      ...(PinCode && { PinCode }),
      Ref_Domain_ID: this._base._appSessionObject.domainId,
      UserCode: email,
      UserType: 'investor',
      ARN: '',
      EUIN: '',
      IsSSO: false,
    };
  }

  private birthText(day: string): string {
    if (!this.device.isIos) return localText(day);
    return this.isClientForm() ? slashed(day) : utcText(day);
  }
}
