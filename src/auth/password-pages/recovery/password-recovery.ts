/*
 * Serves three roads with one page: a forgotten password, a change, and the first password after a
 * welcome mail. The road comes from the address and decides on titles, proof of ownership and
 * destination. `begin` reads the stored account and dresses the page, `request` settles who the
 * `owner` is, and `save` changes the password of that owner. If an account is stored in `own`,
 * names that don't belong to it are refused.
 */
import { inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { _, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ApiService, enAppSession } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { Events } from '@/core/events';
import { decoded } from '@/core/navigation/web-address';
import { passwordmanagement } from '@/core/server/tables/sign-in-api';
import * as StoredKeys from '@/core/session/stored-keys';
import { type Activity, activityLog } from '@/logging/activity-log';
import { AuthService } from '../../auth-service';
import { CodeNotice, type CodeOwner, maskedAddress } from '../../codes/codes.exports';
import {
  changeMistake,
  namesAccount,
  type OwnAccount,
  OwnAccounts,
  OwnPasswordService,
  PasswordChange,
  passwordRule,
} from '../../password/password.exports';
import { type Answer, type Beginning, type Moment, PasswordPage } from '../password-page';
import { roadOf } from './road';
import { welcomedUser } from './welcome-link';

/**
 * Logged for M-PINs alone; `record` skips this table on password pages.
 */
const clicks: Partial<Record<Moment, string>> = {
  request: 'event_qmemployee_authentication_request',
  resend: 'event_qmemployee_authentication_re-sendotp',
  check: 'event_qmemployee_authentication_submit',
};

/**
 * Written for passwords and M-PINs alike. 'save' stands in neither table and leaves no trace here.
 */
const records: Partial<Record<Moment, Activity>> = {
  'valid code': {
    type: 'VALIDATING',
    section: 'FORGOTPASSWORD',
    action: 'SUBMITCLICKED',
    message: 'SUCCESS',
    alert: 'OTPVALIDATESUCCESSFUL',
  },
  'wrong code': {
    type: 'VALIDATING',
    section: 'FORGOTPASSWORD',
    action: 'OTPVALIDATE',
    message: 'FAILED',
    alert: 'OTPVALIDATEFAIL',
    status: 'FAILED',
  },
  differ: {
    type: 'PASSWORD_NOTMATCHED',
    section: 'CHANGEPASSWORD',
    action: 'PASSWORD_NOTMATCHED',
    alert: 'PASSWORD_NOTMATCHED',
    status: 'FAIL',
  },
};

/** A password that was forgotten, has to be changed, or is the first one of a new account. */
@Injectable()
export class PasswordRecovery extends PasswordPage {
  protected readonly _base = inject(BaseComponentHelper);
  protected readonly api = inject(ApiService);
  private readonly _authService = inject(AuthService);
  private readonly accounts = inject(OwnAccounts);
  private readonly events = inject(Events);
  protected readonly log = activityLog({});
  private readonly notice = inject(CodeNotice);
  private readonly ownService = inject(OwnPasswordService);
  private readonly passwords = inject(PasswordChange);
  private readonly route = inject(ActivatedRoute);
  protected readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  /**
   * Settled once, at creation; `activates` below is derived from it and so has to come after it.
   */
  readonly road = roadOf(location.pathname);
  protected readonly forgottenPage: string = '/passwordmanagement';
  /** A new password also opens an account that still waits for its first code. */
  protected readonly activates: boolean = this.road.reason !== 'welcome mail';
  /** Nobody else's password changes while this is set. */
  private own: OwnAccount | null = null;
  /** Who has proven by a code, or by the present password, that the account is theirs. */
  private owner: CodeOwner | null = null;

  async begin(): Promise<Beginning> {
    await this._base._commonService.isAppInitialized();
    this._base._commonService.showMainUI(true);
    // Has to precede `dress`, which looks at the stored password, and `readLink`, which compares
    // the account with the link.
    this.own = this.accounts.current();
    this.dress();
    if (this.road.reason === 'welcome mail') return this.readLink();
    return { step: 'who', user: this.own?.email ?? '' };
  }

  async request(user: string, again: boolean): Promise<Answer> {
    const { own } = this;
    if (own && !namesAccount(own, user)) return { mistake: _('INVALID_USER') };
    // Here the present password is the proof in place of a code. A repeated request goes on to a
    // code all the same.
    if (own && !this.look().needsCode && !again) {
      this.owner = this.ownerOf(user);
      return { step: 'password' };
    }
    // The organisation's own service gets the first chance on the forgotten road. If it doesn't
    // take the request, or the person asks again, a code follows.
    const mailsItself = this.road.reason === 'forgotten' && !again;
    if (mailsItself && (await this.ownService.forgot(user))) return { step: 'mailed' };
    return this.codeFor(user);
  }

  async save(password: string, current: string): Promise<string> {
    // Relies on `request` having set the owner, which happens before the steps can reach the
    // password.
    const { UserCode = '', UserEmail = '' } = this.owner!;
    const account = {
      userCode: UserCode,
      email: UserEmail,
      ...(this.activates && { activated: true }),
    };
    // Wrapped in a function because the organisation's service takes the change in the LMS as a
    // part of its own change.
    const changeInLms = async () =>
      changeMistake(await this.passwords.change(account, password), this.look().pin);
    // A first password has no predecessor to show, so the organisation's service is passed over.
    if (this.road.reason === 'welcome mail') return changeInLms();
    // A stored password goes before the typed one; on the forgotten road both can be empty.
    const old = this.own?.password || current;
    const refusal = await this.ownService.change(UserCode || UserEmail, old, password, changeInLms);
    // That service wants the very password that was forgotten.
    const isStuck = refusal && !old && this.ownService.exists();
    // A refusal is replaced by a clearer reason when the service exists and no old password could
    // be given. Otherwise it is passed on, and an empty one means success.
    return isStuck ? _('PASSWORDKEPTELSEWHERE') : refusal;
  }

  override known(): string {
    return this.own?.password ?? '';
  }

  leave(step: string): void {
    const { _navigation } = this._base;
    this.recordLeave(step);
    const partner = decoded(localStorage.getItem(StoredKeys.partner) ?? '');
    // Tested before the reason, so a page inside the frame returns to the profile whichever road
    // it serves.
    if (this.road.inside) _navigation.navigate(['user/profile']);
    else if (this.road.reason === 'change') _navigation.navigate(['/logout']);
    else if (this.road.reason === 'forgotten') {
      // Stored before the navigation, so the mark is there when the login page opens.
      localStorage.setItem(StoredKeys.leftPasswordPage, 'true');
      _navigation.navigate(['/login']);
    } else if (partner && partner !== 'null') this.events.publish('checkForThirdParty', partner);
    else this.openStart();
  }

  finish(): void {
    // After a welcome mail people go to sign in for the first time; the other roads sign out, so
    // that the new password is used from then on.
    if (this.road.reason === 'welcome mail') this.openStart();
    else this._base._navigation.navigate(['/logout']);
  }

  override record(moment: Moment): void {
    const click = this.look().pin && clicks[moment];
    if (click) void this._base._loggingService.setEventslog(click, 'Click');
    const activity = records[moment];
    if (activity) this.log(activity);
  }

  /** Newcomers sign in, also where visitors see other pages first. */
  private openStart(): void {
    this._base._encryptedStorage.set(enAppSession.isLoginPage, true);
    void this._base._navigation.router.navigateByUrl('/');
  }

  protected dress(): void {
    const { ownService, switches } = this;
    const isChange = this.road.reason === 'change';
    const pin = switches.isOn('rbtIsMPIN');
    const password = this.own?.password;
    // The first ticked way is kept apart from the rest: an email is demanded if it is the sole one
    // and begins with an 'e'. 'Email' alone demands it; 'Email' with a second way, or no way at
    // all, doesn't.
    const [way = '', ...others] = switches.checked('chkLoginAuthenticationType');
    // Allows a change without a code. It takes a stored password, since the typed one is compared
    // with that.
    const byPassword =
      isChange && !!password && switches.value('rbtShowChangePassword') === 'Yes (4 Field)';
    const titles = {
      forgotten: pin
        ? _('FORGOT_MPIN')
        : switches.value('txtForgotPasswordTitle') || 'Forgot Password',
      change: pin ? _('CHANGEMPIN') : _('CHANGEPASSWORD'),
      'welcome mail': _('Set New Password'),
    };
    // The ticked rules are translated and joined by commas. 'NA' among them empties the text, and
    // without any rules the organisation's free text steps in.
    const rules = switches.checked('chkPasswordPolicy');
    const policy = rules.map((key) => this.translate.instant(key) as string).join(', ');
    // Somebody whose account is stored but who isn't signed in yet was sent here to choose their
    // own password, and is told why.
    const isNewcomer = isChange && !!this.own && !this._base._appSessionObject.isSignedIn();
    this.look.update((look) => ({
      ...look,
      title: titles[this.road.reason],
      why: isNewcomer && !pin ? _('PASSWORD_OWN_FIRST') : '',
      userLabel: switches.value('txtLoginUsernameText') || look.userLabel,
      userHint: switches.value('txtLoginUsernameWatermarkText'),
      wantsEmail: !others.length && /^e/i.test(way),
      rule: passwordRule(switches.value('txtPasswordValidator')),
      policy: rules.includes('NA') ? '' : policy || switches.value('txtPasswordPolicy'),
      pin,
      // The organisation's own service wants it where we can't tell it.
      asksCurrent: byPassword || (isChange && !password && ownService.exists()),
      needsCode: !byPassword,
    }));
  }

  private readLink(): Beginning {
    const link = this.route.snapshot.paramMap.get('usercode') ?? '';
    // The name is taken from the link with the help of the session's key, so the session has to be
    // ready; `begin` sees to that. A link without a code counts as damaged.
    const user = welcomedUser(link, this._base._appSessionObject.text(enAppSession.apiSecretKey));
    if (!user) {
      return {
        step: 'stuck',
        text: _('LINKDAMAGED'),
        action: _('Forgot Password'),
        address: this.forgottenPage,
      };
    }
    // With another person's account still stored, the link would set the wrong password or be
    // refused later; signing out comes first.
    if (this.own && !namesAccount(this.own, user)) {
      return {
        step: 'stuck',
        text: _('LINKFORSOMEBODYELSE'),
        action: _('SIGN_OUT'),
        address: '/logout',
      };
    }
    // The steps ask for the code at once, with `again` set, so the name needn't be typed.
    return { step: 'code', user };
  }

  protected ownerOf(user: string): CodeOwner {
    // With a partner stored the user code stays empty and the account is known by its email;
    // 'null' as a text counts as no partner.
    const byPartner = !['', 'null'].includes(localStorage.getItem(StoredKeys.partner) ?? '');
    return {
      UserEmail: this.own?.email || user,
      UserCode: byPartner ? '' : (this.own?.userCode ?? ''),
      Flag: this.road.reason === 'change' ? 'ChangePassword' : 'ForgotPassword',
      Ref_User_ID: 0,
    };
  }

  private async codeFor(user: string): Promise<Answer> {
    const domainID = this._base._appSessionObject.domainId;
    // The stored user code is preferred, because several people may share an email.
    const name = this.own?.userCode || user;
    // Unanswered, this question must stop the attempt: the code could be a namesake's.
    const sharing = await firstValueFrom(this._authService.getDuplicate_Email(domainID, name));
    // One hit is enough to refuse; the code goes out at 0.
    if (sharing >= 1) return { mistake: _('PLEASEUSESERNAMECHANGEPWD') };
    // Set after the question about namesakes, so a refused name doesn't become the owner.
    this.owner = this.ownerOf(user);
    const hint = this.look().pin ? await this.phoneNotice(name) : undefined;
    return { code: { desk: 'user', owner: this.owner, hint } };
  }

  /** M-PINs belong to a phone, so its number is named too. */
  private async phoneNotice(user: string): Promise<string | undefined> {
    const { _appSessionObject, _commonService } = this._base;
    const record = { Ref_Domain_ID: _appSessionObject.domainId, User_Code: user };
    const answer = this.api.post<string>(passwordmanagement.GetUserMobileNo, record);
    // Unlike the question about namesakes, this one may fail: the code is still sent, just without
    // the hint.
    const number = String((await firstValueFrom(answer).catch(() => '')) ?? '');
    if (!number) return undefined;
    return this.notice.named(maskedAddress(user), _commonService.maskMobileNO(3, 2, number));
  }

  protected recordLeave(step: string): void {
    if (this.look().pin) {
      // Giving up at the code is logged as 'otpcancel', at other steps as 'cancel'. Password pages
      // write an activity instead, whatever the step.
      const click = step === 'code' ? 'otpcancel' : 'cancel';
      void this._base._loggingService.setEventslog(
        `event_qmemployee_authentication_${click}`,
        'Click',
      );
      return;
    }
    this.log({
      type: 'CANCLEBUTTON',
      section: 'FORGOTPASSWORD',
      action: 'CANCLEBUTTONCLICKED',
      message: 'SUCCESS',
    });
  }
}
