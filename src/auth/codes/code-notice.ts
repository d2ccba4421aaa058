import { inject, Injectable } from '@angular/core';
import { _, TranslateService } from '@ngx-translate/core';
import { Switches } from '@/core/domain/switches';
import { readWord } from '@/wire/answers';

/** Says where a code went. */
@Injectable({ providedIn: 'root' })
export class CodeNotice {
  private readonly switches = inject(Switches);
  private readonly translate = inject(TranslateService);

  /** The way that the organisation's codes take: a translation key, or its own words. */
  usual(): string {
    const way = readWord(this.switches.value('rbtSendOTPAlert'));
    if (way === 'email') return _('OTP_TO_EMAIL');
    if (way === 'sms') return _('OTPTOSMS');
    const own = this.switches.value('txtOTPValidationmessage');
    return own || (way ? _('OTPSENDTOYOUREMAILORMOBILENUMBER') : _('OTP_TO_EMAIL'));
  }

  /** `address` and `number`: as people may read them. */
  named(address: string, number = ''): string {
    const text = number ? _('OTP_TO_EMAIL_AND_NUMBER') : _('OTP_TO_ADDRESS');
    return this.translate.instant(text, { address, number }) as string;
  }
}
