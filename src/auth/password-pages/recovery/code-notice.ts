/*
 * Chooses the sentence that tells people where to look for their code. For a password the
 * organisation's switches decide; for an M-PIN the server is asked for the phone number. The
 * result is either a translation key or a finished text.
 */
import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { ApiService, AppSessionObject, CommonService } from '@/appservices';
import { Switches } from '@/core/domain/switches';
import { passwordmanagement } from '@/core/server/tables/sign-in-api';
import { maskedAddress } from '../../codes/codes.module';

/** Says where a code went. */
@Injectable({ providedIn: 'root' })
export class CodeNotice {
  private readonly _apiService = inject(ApiService);
  private readonly common = inject(CommonService);
  private readonly session = inject(AppSessionObject);
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  async text(pin: boolean, user: string): Promise<string> {
    if (pin) return this.withNumber(user);
    // An empty switch counts as 'Email'. Any value other than 'Email' or 'SMS' leads to the
    // organisation's own text, or to a general key if there is none.
    const channel = (await this.switches.value('rbtSendOTPAlert')) || 'Email';
    if (channel === 'Email') return 'OTP_TO_EMAIL';
    if (channel === 'SMS') return 'OTPTOSMS';
    const own = await this.switches.value('txtOTPValidationmessage');
    return own || 'OTPSENDTOYOUREMAILORMOBILENUMBER';
  }

  /** M-PINs belong to a phone, so its number is named too. */
  private async withNumber(user: string): Promise<string> {
    const record = { Ref_Domain_ID: this.session.domainId, User_Code: user };
    const answer = this._apiService.post<string>(passwordmanagement.GetUserMobileNo, record);
    // A failed call and a null both become an empty text, so a missing number costs the detail in
    // the notice but not the notice itself.
    const number = String((await firstValueFrom(answer).catch(() => '')) ?? '');
    if (!number) return 'OTP_TO_EMAIL';
    return this.translate.instant('OTP_TO_EMAIL_AND_NUMBER', {
      address: maskedAddress(user),
      number: this.common.maskMobileNO(3, 2, number),
    }) as string;
  }
}
