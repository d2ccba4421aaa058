import { inject, Injectable } from '@angular/core';
import { AppSessionObject, CommonService, Switches } from '@/appservices';
import { AuthService } from '../auth-service';
import type { CodeFor } from '../codes/code-step';
import { isExempt } from './exemption';
import type { SignInResult } from './sign-in-result';

/**
 * What an organisation wants of people at every door: a name that is theirs alone and, beside a password,
 * the characters in a picture and a code as the second factor.
 */
@Injectable({ providedIn: 'root' })
export class Proofs {
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly _authService = inject(AuthService);
  private readonly _commonService = inject(CommonService);
  private readonly switches = inject(Switches);

  /** Several people share this address, and it names none of them. Rejects when the server can't tell. */
  async isShared(user: string): Promise<boolean> {
    const { domainId } = this._appSessionObject;
    const flag = this.switches.value('rbtUsersWithSameEmailID');
    return (await this._authService.getDuplicateCheck(domainId, user, flag)) >= 1;
  }

  wantsCaptcha(): boolean {
    return this.switches.isOn('rbtIsCaptchaApplicable');
  }

  /** Nobody can have typed what isn't drawn. */
  isCaptchaRight(): boolean {
    const { captchaInput, generatedCaptch } = this._commonService;
    return !this.wantsCaptcha() || (!!generatedCaptch && captchaInput === generatedCaptch);
  }

  /** The code that somebody with a right password still has to type; undefined where that is enough. */
  async secondFactor({ UserCode, Email, UserMasters }: SignInResult): Promise<CodeFor | undefined> {
    if (!this.switches.isOn('rbtTwoFactorAuthentication')) return undefined;
    const spared = this.switches.value('txt2FAwhitelistingforUM');
    if (isExempt(spared, UserMasters)) return undefined;
    const { domainId } = this._appSessionObject;
    const asked = await this._authService.ShowTwoFactorBasedOnIP(domainId);
    // Whatever doesn't say no asks for it.
    if (['', '0', 'false', 'no'].includes(String(asked ?? '').toLowerCase())) return undefined;
    // An address that several people share could lead the code to a colleague.
    const byCode = !Email || this.switches.isOn('rbtUsersWithSameEmailID');
    const owner = {
      RequestedID: byCode ? UserCode : Email,
      RequestedBy: byCode ? 'USERCODE' : 'USEREMAIL',
      Flag: 'TWOFACTOR',
      Type: 'TWOFACTOR',
    } as const;
    return { desk: 'b2b', owner };
  }
}
