import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { b2cLogin } from '@/core/server/tables/sign-in-api';
import { ConsumerCalls } from './consumer-calls';
import type { OtpRecord } from './records';

/** Consumers' codes and M-PINs as bare calls; `CodeService` and `PasswordChange` also read the answers. */
@Injectable({ providedIn: 'root' })
export class B2cLoginService extends ConsumerCalls {
  RequestOTP(record: OtpRecord): Observable<string> {
    return this.post(b2cLogin.requestotp, record);
  }

  /** Answers a digest, which `CodeService` can read. `isInvestor`: the code stands in the investor's field. */
  ValidateOTP(record: OtpRecord, isInvestor = false): Observable<string> {
    const { IVPlainOTP = '' } = record;
    const PlainOTP = isInvestor ? IVPlainOTP : record.PlainOTP;
    return this.post(b2cLogin.validateotp, { ...record, PlainOTP });
  }
}
