import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { b2bRegister, b2cRegister } from '@/core/tables/api-constant';

/** Asks for a one-time code, and checks one. */
export interface OtpRecord {
  Ref_Domain_ID: string;
  /** Whom the code is for. */
  RequestedID: string;
  /** How the server reads `RequestedID`. */
  RequestedBy: 'USERCODE' | 'USEREMAIL' | '';
  /** The typed code in Base64; empty in a request. */
  OTP?: string;
  PlainOTP: string;
  Flag: string;
  Type: string;
}

export interface CodeSignInCheck {
  UserCode: string;
  UserEmail: string;
  OTP: string;
  Ref_Domain_ID: string;
  Flag: string;
  PlainOTP: '';
  Ref_User_ID: 0;
}

/** The server's part in registrations and one-time codes. */
@Injectable({ providedIn: 'root' })
export class RegisterService extends BaseService {
  private readonly _apiService = this._baseServiceHelper._apiService;

  RequestOTP(record: OtpRecord): Observable<string> {
    return this._apiService.post(b2bRegister.requestotp, record);
  }

  ValidateOTP(record: OtpRecord): Observable<unknown> {
    return this._apiService.post(b2bRegister.validateotp, { ...record, PlainOTP: '' });
  }

  checkrequestedotp(record: CodeSignInCheck): Observable<unknown> {
    return this._apiService.post(b2cRegister.checkrequestedotp, record);
  }

  /** "VALIDATE" when the registration is complete, "RESENDOTP" when it is not. */
  validateB2BRegisterationOTP(domainID: string, user: string, flag: string): Observable<string> {
    return this._apiService.get(
      `${b2bRegister.validateb2bregistrationotp}?Ref_domain_Id=${domainID}` +
        `&User_Email=${encodeURIComponent(user)}&Flag=${flag}`,
    );
  }
}
