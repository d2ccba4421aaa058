import { inject, Injectable } from '@angular/core';
import { RegisterService } from '@/auth/auth-service.module';
import { ConsumerCalls } from './consumer-calls';
import type { OtpRecord } from './records';

/** Consumers' codes and M-PINs as bare calls; `CodeService` and `PasswordChange` also read the answers. */
@Injectable({ providedIn: 'root' })
export class B2cLoginService {
  private readonly calls = inject(ConsumerCalls);
  private readonly _registerService = inject(RegisterService);

  readonly RequestOTP = this.calls.requestCode;
  readonly Checktempdata = this.calls.countPrefillRows;

  /** `isInvestor`: the code stands in the investor's field. */
  ValidateOTP(record: OtpRecord, isInvestor = false) {
    const { IVPlainOTP = '' } = record;
    return this.calls.checkCode(isInvestor ? { ...record, PlainOTP: IVPlainOTP } : record);
  }

  changePassword(...[record, key]: Parameters<RegisterService['changePassword']>) {
    return this._registerService.changePassword(record, key);
  }
}
