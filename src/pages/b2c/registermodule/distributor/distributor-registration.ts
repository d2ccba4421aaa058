import { computed, inject, Injectable, signal } from '@angular/core';
import type { ParamMap } from '@angular/router';
import { _ } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { MultiTenancy } from '@/appservices';
import { SignInSession } from '@/auth/session/session.exports';
import { linkedCoupon } from '@/core/domain/linked-coupon';
import {
  type DistributorRegistrationReply,
  type DistributorRegistrationRequest,
  euinDigits,
  paddedCode,
  partnerCode,
  partnerDigits,
  PartnerKind,
} from '../../consumerservices/consumer-services.exports';
import { unknownDistributor } from '../../consumerservices/public-calls.exports';
import type { Account, Moment } from '../../consumerservices/pin-road.exports';
import { latestBirth, utcText } from '../form/birth-day';
import { type Mark, ownerText } from '../form/existing-account';
import { birthMistake, commonMistakes, nameMistake, pinCodeMistake } from '../form/field-rules';
import { FormEntries } from '../form/form-entries';
import { RegistrationState } from '../form/registration-state';
import { answerOf } from './answers';
import { readInvitation } from './invitation';

const nothing = {
  ...{ ARN: '', ARN_Name: '', EUIN: '', FirstName: '', UserCode: '', MobileNumber: '' },
  ...{ EmailID: '', Date: '', PinCode: '', CouponCode: '' },
};

/** Letters of every script, digits, and what stands between them in names. */
const fullName = "^[\\p{L}\\p{M}\\p{N}_][\\p{L}\\p{M}\\p{N}_ .'’-]*$";

const marks = { EMAIL: 'EmailID', MOBILE: 'MobileNumber', EUIN: 'EUIN' } as const;

/** The registration of a distributor, who is known by a partner code and by who they are there. */
@Injectable()
export class DistributorRegistration extends RegistrationState {
  private readonly linked = linkedCoupon();
  private readonly replies = inject(SignInSession);
  private readonly tenancy = inject(MultiTenancy);

  readonly latestBirth = latestBirth('distributor');
  readonly kind = signal(PartnerKind.ARN);
  /** The coupon came with the link, and goes with the registration unseen. */
  readonly isCouponLinked = signal(this.linked.code !== '' && this.linked.isRead);
  /** The code is known, and stays as it is. */
  readonly isCodeFixed = signal(false);
  /** Such a code may not register; '' while none was refused. */
  private readonly unknownCode = signal('');
  override readonly isBarred = computed(
    () => this.isClientForm() && !!this.unknownCode() && this.unknownCode() === this.partnerCode(),
  );
  /** The coupon comes from an employer, who has given people a user name. */
  readonly isEmployeeCode = signal(false);
  /** The coupon field is open. */
  readonly hasCoupon = signal(this.linked.code !== '' && !this.linked.isRead);
  /** The client firm's form has no PIN code, unless the one that is known has to be mended. */
  readonly isPinCodeWrong = signal(false);
  /** The server answered something about the code that is now in the field. */
  private judgedCode = '';
  private MasterColumn = '';
  /** What the server has accepted. */
  private accepted?: DistributorRegistrationRequest;

  readonly form = new FormEntries(nothing, (values) => {
    const { patternEmail } = this._base._commonService;
    const isClientForm = this.isClientForm();
    return {
      ...commonMistakes(values, patternEmail),
      ARN: this.codeMistake(values.ARN),
      EUIN: /^\d{0,15}$/.test(values.EUIN) ? '' : _('EUININCOREECT'),
      FirstName: nameMistake(values.FirstName, fullName, _('FULLNAMEINREQUIRED')),
      UserCode:
        !this.isEmployeeCode() || /^[\w.-]{1,30}$/.test(values.UserCode)
          ? ''
          : _('INVALIDEMPLOYEECODE'),
      Date: isClientForm ? '' : birthMistake(values.Date, this.latestBirth),
      CouponCode: !this.hasCoupon() || values.CouponCode.trim() ? '' : _('COUPANCODEREQUIRED'),
    };
  });

  protected override readonly wayToStart = _('CHANGEMYDETAILS');
  protected readonly asksForSetUp = true;

  /** With the prefix that the server wants; '' without a code. */
  private readonly partnerCode = computed(() => {
    const digits = this.form.values().ARN;
    return digits && partnerCode(this.kind(), digits);
  });

  constructor() {
    super();
    this.hasAgreed.set(true);
    this.form.put({ CouponCode: this.linked.code });
  }

  /** Fills in what the link and the organisation know. */
  async checkArn(params: ParamMap): Promise<void> {
    const { domainId } = this._base._appSessionObject;
    const { kind, code, reference, email, mobile, euin } = readInvitation(params);
    this.kind.set(kind);
    this.form.offer({
      EmailID: email,
      MobileNumber: mobile,
      EUIN: euin,
      ARN: this.plainCode(code),
    });
    for (const mark of ['EMAIL', 'MOBILE', 'EUIN'] as const) void this.getUserType(mark);

    const coupon = await this.tenancy.couponDetails;
    this.isEmployeeCode.set(String(coupon?.isEmployeeCode) === 'true');
    const ofCoupon = coupon?.couponObjects?.findLast((one) => one.objectType === 'USERMASTER');
    if (ofCoupon?.objectDataValue) {
      this.form.offer({ ARN: this.plainCode(ofCoupon.objectDataValue) });
    }
    if (reference && (await this.GetTempData(domainId, reference)) > 0) return;
    await this.getdistributor();
    if (this.judgedCode && !this.unknownCode()) this.isCodeFixed.set(true);
  }

  /** How many rows the organisation has for this key; the first fills the form. */
  private async GetTempData(domainId: string, reference: string): Promise<number> {
    const answer = this._registrationService.GetTempData('DISTRIBUTOR', domainId, reference);
    const rows = (await firstValueFrom(answer).catch(() => null)) ?? [];
    const [row] = rows;
    if (row) {
      this.MasterColumn = row.MasterColumn;
      this.form.offer({
        ARN: this.plainCode(row.ARN),
        ARN_Name: row.Distributor_Name,
        EUIN: euinDigits(row.EUIN),
        FirstName: row.Employee_Name,
        MobileNumber: row.Mobile,
        EmailID: row.Email,
        PinCode: row.Pin_Code,
      });
      this.isPinCodeWrong.set(pinCodeMistake(row.Pin_Code) !== '');
      this.judgedCode = this.partnerCode();
      this.isCodeFixed.set(this.judgedCode !== '');
    }
    return rows.length;
  }

  /** Looks up whose code it is. The client firm registers nobody with a code that it doesn't know. */
  async getdistributor(): Promise<void> {
    const code = this.partnerCode();
    if (!code || code === this.judgedCode) return;
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.getDistributorDetails(domainId, 'ARN', code);
    const rows = await firstValueFrom(answer).catch(() => null);
    if (!rows || code !== this.partnerCode()) return;
    this.judgedCode = code;
    this.unknownCode.set(rows[0] ? '' : code);
    // Said at once, also of a code that came with the link.
    this.form.leave('ARN');
    const name = { ARN_Name: rows[0]?.DistributorName ?? '' };
    if (this.isClientForm()) this.form.put(name);
    else if (rows[0]) this.form.offer(name);
  }

  /** Somebody has typed a code and gone on. */
  async leaveCodeField(): Promise<void> {
    const digits = this.plainCode(this.form.values().ARN);
    this.form.put({ ARN: digits, ...(this.isClientForm() && { ARN_Name: '' }) });
    this.judgedCode = '';
    if (this.isClientForm()) await this.getdistributor();
  }

  /** Somebody has typed an EUIN and gone on. */
  async leaveEuinField(): Promise<void> {
    this.form.put({ EUIN: euinDigits(this.form.values().EUIN) });
    if (this.isClientForm()) await this.getUserType('EUIN');
  }

  ARNvaluechange(kind: PartnerKind): void {
    this.kind.set(kind);
    this.form.put({ ARN: '', ARN_Name: '' });
    this.isCodeFixed.set(false);
    this._base._alertService.hide();
  }

  /** Says at once whose an address or number is already. The registration itself decides. */
  async getUserType(mark: Mark): Promise<void> {
    const field = marks[mark];
    const entries = this.form.values();
    const typed = entries[field].trim();
    if (!typed) return;
    const { domainId } = this._base._appSessionObject;
    const value = mark === 'EUIN' ? `E${typed}` : typed;
    const answer = this._registrationService.getUserType(domainId, mark, value);
    const text = ownerText(mark, await firstValueFrom(answer).catch(() => ''));
    if (text) this.form.object(field, text, entries);
  }

  havecoupancode(): void {
    this.hasCoupon.update((has) => !has);
    this.form.put({ CouponCode: '' });
  }

  async register(): Promise<void> {
    if (this.isClientForm()) await this.questions.ask(() => this.getdistributor());
    if (!this.check()) return;
    this.coupons.leaveToOwner();
    const request = this.request();
    const entries = this.form.values();
    const reply = await this.questions.ask(() =>
      this.replies.ask<DistributorRegistrationReply>(() =>
        this._registrationService.registeruser_v2(request),
      ),
    );
    if (reply === undefined) return;
    const hasCoupon = request.CouponCode !== '';
    const hasUserCode = this.isEmployeeCode();
    const { accepted, field, text } = answerOf(reply?.response, { hasUserCode, hasCoupon });
    this.recordAnswer(accepted ? 'registered_Success' : 'registered_failure', request);
    if (!accepted) {
      if (field && this.isHeldByFirstAddress(request, field)) this.askForRightAddress(request);
      else if (field) this.blame(field, text!, entries);
      else this.refuse(text!);
      return;
    }
    this.accepted = request;
    unknownDistributor.set(null);
    this.keepCoupon(hasCoupon, reply!);
    this.beginSetUp(reply!);
    const { EmailID: email, MobileNumber: mobile, ARN: arn, EUIN } = request;
    this.account.set({ email, mobile, arn, euin: EUIN || email });
    const hint = accepted === 'new' ? this.sentText() : _('RESENDOTPCLICK');
    await this.accept(this.account(), hint);
  }

  /** A slip in the address has made an account that keeps the person's other marks. */
  private isHeldByFirstAddress(request: DistributorRegistrationRequest, field: string): boolean {
    const first = this.accepted;
    if (!first || first.EmailID === request.EmailID) return false;
    return field === 'EUIN'
      ? first.ARN === request.ARN && (!request.EUIN || first.EUIN === request.EUIN)
      : field === 'MobileNumber' && first.MobileNumber === request.MobileNumber;
  }

  /** Only the organisation can change it. */
  private askForRightAddress({ EmailID: right }: DistributorRegistrationRequest): void {
    const addresses = { wrong: this.accepted!.EmailID, right };
    const text = (key: string) => this.translate.instant(key, addresses) as string;
    this.form.object('EmailID', text(_('HELDBYFIRSTADDRESS')));
    this.openContact(text(_('CHANGEMYADDRESS')));
  }

  protected details() {
    void this._base._loggingService.setEventslog('event_contactus', 'Click');
    const { FirstName, MobileNumber, EmailID } = this.form.values();
    return { FirstName, LastName: '', MobileNo: MobileNumber, EmailID };
  }

  protected login({ arn, euin }: Account, pin: string) {
    const { domainId } = this._base._appSessionObject;
    return this._registrationService.login_v2('', pin, domainId, arn, euin);
  }

  protected override welcome(): void {
    if (!this.accepted) return;
    const { EUIN, ARN, ...rest } = this.accepted;
    // The mail names the codes as people type them.
    const mail = { ...rest, ARN: partnerDigits(ARN), EUIN: euinDigits(EUIN) };
    // Nobody waits for it.
    firstValueFrom(this._registrationService.sendEmail(mail)).catch(() => null);
  }

  protected override record(moment: Moment): void {
    const log = this._base._loggingService;
    if (moment === 'right code' || moment === 'wrong code') {
      const result = moment === 'right code' ? 'Success' : 'Failure';
      void log.setEventslog('event_register_registered', result, result);
    } else if (moment === 'signed in') {
      const { arn, euin } = this.account();
      const event = 'event_distributor_login_login_success';
      void log.setEventslog(event, 'Successful', '', { arn, euin });
    }
  }

  private blame(field: keyof typeof nothing, text: string, entries: typeof nothing): void {
    this.form.object(field, text, entries);
    if (field === 'PinCode') this.isPinCodeWrong.set(true);
    if (field === 'CouponCode') {
      // Also one that came with the link can be mended or left out now.
      this.isCouponLinked.set(false);
      this.hasCoupon.set(true);
    }
    // It may be somebody's who isn't a distributor.
    if (field === 'EmailID') void this.getUserType('EMAIL');
  }

  private codeMistake(digits: string): string {
    if (!digits.trim()) return _('ARNRIANOREQUIRED');
    if (!/^[a-z\d-]{1,15}$/i.test(digits.trim())) return _('ARNISINCORRECT');
    return this.isBarred() ? _('ARNNOTREGISTER') : '';
  }

  /** As it stands in its field, whoever wrote it with its prefix. */
  private plainCode(code: string): string {
    const digits = partnerDigits(code);
    const plain = this.kind() === PartnerKind.ARN ? digits.replace(/^\D+/, '') : digits;
    return plain && paddedCode(plain);
  }

  private request(): DistributorRegistrationRequest {
    const values = this.form.values();
    const { ARN_Name, EUIN, UserCode, CouponCode, Date: day } = values;
    const { MasterColumn } = this;
    const isEmployeeCode = this.isEmployeeCode();
    return {
      ...this.newAccount(values),
      ARN: this.partnerCode(),
      ARN_Name,
      EUIN: EUIN && `E${EUIN}`,
      CouponCode: CouponCode.trim(),
      UserType: 'distributor',
      ...(isEmployeeCode && { isEmployeeCode, UserCode }),
      ...(MasterColumn && { MasterColumn }),
      ...(day && !this.isClientForm() && { Date: utcText(day) }),
    };
  }

  private keepCoupon(hasCoupon: boolean, { couponCode, logo }: DistributorRegistrationReply): void {
    if (hasCoupon) this.coupons.keep({ couponCode: couponCode ?? '', logo: logo ?? '' });
    else this.coupons.forget();
  }

  /** Nobody waits for it here: the next page does. */
  private beginSetUp({ Ref_User_ID }: DistributorRegistrationReply): void {
    const { domainId } = this._base._appSessionObject;
    const answer = this._registrationService.runInitialConfiguration(domainId, Ref_User_ID ?? 0);
    firstValueFrom(answer).catch(() => null);
  }

  private recordAnswer(event: string, request: DistributorRegistrationRequest): void {
    const { ARN: arn, EUIN: euin, ARN_Name = '', EmailID: email, MobileNumber: mobile } = request;
    const data = { arn, euin, arn_name: ARN_Name, email, mobile, dob: '', pincode: '' };
    const status = event.endsWith('Success') ? 'Success' : 'Failure';
    void this._base._loggingService.setEventslog(`event_register_${event}`, status, '', data);
  }
}
