import { computed, inject, Injectable, signal } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { MasterEntry } from '@/auth/auth-service.exports';
import { answerOf } from '@/core/server/answer-of';
import { Device } from '@/device/device';
import type { CodeFor } from '@/auth/codes/codes.exports';
import type { InvestorRegistrationRequest } from '../../consumerservices/consumer-services.exports';
import { type Account, unproven } from '../../consumerservices/pin-road.exports';
import { latestBirth, localText, slashed, utcText } from '../form/birth-day';
import { birthMistake, commonMistakes, nameMistake } from '../form/field-rules';
import { FormEntries } from '../form/form-entries';
import { RegistrationState } from '../form/registration-state';

const nothing = {
  ...{ FirstName: '', LastName: '', Date: '', MobileNumber: '', EmailID: '', UserMaster: '' },
  PinCode: '',
};

/** The registration of an investor, who is known by an e-mail address. */
@Injectable()
export class InvestorRegistration extends RegistrationState {
  private readonly device = inject(Device);

  override readonly hasLastName = true;
  readonly latestBirth = latestBirth('investor');
  /** Only the client firm's form on an iPhone insists on it. */
  readonly wantsBirthDay = computed(() => this.device.isIos && this.isClientForm());
  /** Undefined when they couldn't be had. */
  readonly states = signal<MasterEntry[] | undefined>([]);
  private listing = Promise.resolve(true);

  readonly form = new FormEntries(nothing, (values) => {
    const { inputPattern, patternEmail } = this._base._commonService;
    return {
      ...commonMistakes(values, patternEmail),
      FirstName: nameMistake(values.FirstName, inputPattern, _('FIRSTNAMEINREQUIRED')),
      LastName: nameMistake(values.LastName, inputPattern, _('LASTNAMEREQUIRED')),
      Date:
        !values.Date && this.wantsBirthDay()
          ? _('INVALIDDATE')
          : birthMistake(values.Date, this.latestBirth),
      // An organisation without a list asks for none.
      UserMaster: values.UserMaster || this.states()?.length === 0 ? '' : _('STATEREQUIRED'),
    };
  });

  /** The account with this address is made and waits for its code, with the details that it has. */
  readonly isFixed = computed(() => {
    const { email } = this.account();
    return email !== '' && email === this.form.values().EmailID.trim();
  });

  protected override readonly wayToStart = _('USEANOTHEREMAIL');
  protected readonly asksForSetUp = false;

  loadStates(): void {
    this.listing = this.readStates();
  }

  private async readStates(): Promise<true> {
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.bindState(domainId, 'State');
    const lists = await answerOf(answer).catch(() => undefined);
    this.states.set(lists && (lists[0]?.MasterData ?? []).filter(({ Id }) => Number(Id) !== 0));
    return true;
  }

  async register(): Promise<void> {
    if (!this.check()) return;
    // Only now is it known whether they have to name their state.
    if (!(await this.questions.ask(() => this.listing)) || !this.check()) return;
    // The code that comes with the registration doesn't open it: a further one does.
    if (this.isFixed()) return this.accept(this.account());
    this.coupons.leaveToOwner();
    const request = this.request();
    const entries = this.form.values();
    const answer = this._registrationService.registeruser(request);
    const said = await this.questions.ask(() => firstValueFrom(answer));
    if (said === undefined) return;
    const { EmailID: email, MobileNumber: mobile } = request;
    const account = { email, mobile, arn: '', euin: '' };
    if (said === 'OTP send to registered mail id.') return this.accept(account);
    if (!/^(User Code|Email id) already exists$|already taken/.test(said)) {
      return this.refuse(_('PLEASEENTERVALIDINFORMATIONINRESPECTIVEFIELDS'));
    }
    // An earlier try can have made it: its answer was lost, or nobody has typed its code yet.
    const known = await this.questions.ask(() =>
      this.signIn.askStanding(() => this.login(account, '')),
    );
    if (known?.Message === unproven) return this.accept(account);
    if (known !== undefined) this.form.object('EmailID', _('QMYEMAILEXISTSONE'), entries);
  }

  protected details() {
    const { FirstName, LastName, MobileNumber, EmailID } = this.form.values();
    return { FirstName, LastName, MobileNo: MobileNumber, EmailID };
  }

  protected override codeFor(purpose: 'ForgotPassword' | 'REGISTRATION'): CodeFor {
    const whose = super.codeFor(purpose);
    if (purpose !== 'REGISTRATION') return whose;
    return { ...whose, owner: { ...whose.owner, Flag: 'Login' } };
  }

  /** Two are under way: one came with the registration. */
  protected override sentText(): string {
    const address = this.account().email;
    return this.translate.instant(_('NEWESTCODESENT'), { address }) as string;
  }

  protected login({ email }: Account, pin: string) {
    const { domainId } = this._base._appSessionObject;
    return this._registrationService.login(email, pin, domainId, '', '');
  }

  private request(): InvestorRegistrationRequest {
    const values = this.form.values();
    const { LastName, Date: day, UserMaster } = values;
    return {
      ...this.newAccount(values),
      LastName: LastName.trim(),
      UserMaster,
      ...(day && { Date: this.birthText(day) }),
      UserType: 'investor',
      ARN: '',
      EUIN: '',
    };
  }

  private birthText(day: string): string {
    if (!this.device.isIos) return localText(day);
    return this.isClientForm() ? slashed(day) : utcText(day);
  }
}
