import { inject, Injectable } from '@angular/core';
import { _ } from '@ngx-translate/core';
import { Switches } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { readWord } from '@/wire/answers';
import { AuthService } from '../auth-service';

/** By what the service says, without blanks and in lower case. */
const refusals: Record<string, string> = {
  'userisdeactivated.contactyourreportingauthority.': _('USERDEACTIVATED'),
  'youdonothaveaccesstologin.': _('DONOTHAVEACCESS'),
  'youarelockedatlogin.contactyourreportingauthority.': _('USERLOCKED'),
  'pleaseentercorrectpassword.': _('INCORRECRPASSWORD'),
  'youdonothaveadminrights.': _('DONTHAVEADMINRIGHTS'),
};

/** Its signature on an answer: what it said, or the empty text when that can't be read. */
export function messageOf(content: string | undefined): string {
  const xml = new DOMParser().parseFromString(content || '<none/>', 'text/xml');
  const text = xml.getElementsByTagNameNS('*', 'string')[0]?.textContent;
  try {
    return (JSON.parse(text || '{}') as { strAlertMessage?: string }).strAlertMessage ?? '';
  } catch {
    return '';
  }
}

/**
 * The service in which an organisation may keep its people's passwords as well; the LMS server
 * reaches it for us. Where there is none, everything is fine with it.
 */
@Injectable({ providedIn: 'root' })
export class OwnPasswordService {
  private readonly _authService = inject(AuthService);
  private readonly switches = inject(Switches);

  exists(): boolean {
    return !!this.address();
  }

  /** Why this person may not sign in, as a translation key; empty when nothing is against it. */
  async refusalOf(user: string, password: string): Promise<string> {
    if (!this.exists()) return '';
    const said = await this.ask('LoginAuthentication', {
      strUserName: user,
      strPassword: password,
    });
    // Whom the service doesn't know, the LMS alone judges.
    const fine = ['loggedinsuccessfully', 'userdoesnotexist.pleasecheckyourlogindetails.'];
    return fine.includes(readWord(said)) ? '' : (refusals[readWord(said)] ?? _('TECHNICALISSUE'));
  }

  /** True when the service has mailed this person the password. */
  async forgot(email: string): Promise<boolean> {
    if (!this.exists()) return false;
    const said = await this.ask('ForgotPassword', { strUserCode: '', strEmailID: email });
    return said === 'Your password has been mailed to your Email Id.';
  }

  /**
   * Changes a password here and, by `changeInLms`, in the LMS. The service goes first, and gets the
   * old one back when the LMS refuses. Resolves with why it failed, as a translation key.
   */
  async change(
    user: string,
    old: string,
    password: string,
    changeInLms: () => Promise<string>,
  ): Promise<string> {
    if (!this.exists()) return changeInLms();
    const refusal = await this.set(user, old, password);
    if (refusal) return refusal;
    const failure = await changeInLms().catch(() => _('TECHNICALISSUE'));
    if (failure) await this.set(user, password, old);
    return failure;
  }

  private async set(user: string, old: string, password: string): Promise<string> {
    const said = await this.ask('ChangePassword', {
      strUserCode: user,
      strOldPassword: old,
      strNewPassword: password,
      strConfirmPassword: password,
    });
    if (said === 'Password has been changed successfully.') return '';
    const same = said === 'New Password and Old Password can not be same.';
    return same ? _('NEWPWDANDOLDPWDCANNOTBESAME') : _('TECHNICALISSUE');
  }

  /** What the service says; the empty text when it can't be reached. */
  private async ask(method: string, parameters: Record<string, string>): Promise<string> {
    const list = Object.entries(parameters).map(([ParamName, ParamValue]) => ({
      ParamName,
      ParamValue,
    }));
    const address = `${this.address()}/${method}`;
    const answer = this._authService.psIsLoginAuthanbticate(JSON.stringify(list), address);
    return messageOf((await answerOf(answer).catch(() => null))?.Content);
  }

  /** Empty where there is none. */
  protected address(): string {
    const address = this.switches.value('txtAuthenticationWebServiceUrl');
    return ['', '-', 'NA'].includes(address.toUpperCase()) ? '' : address;
  }
}
