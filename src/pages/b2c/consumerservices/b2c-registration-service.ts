import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '@/appservices';
import { RegisterService } from '@/auth/auth-service.module';
import { FileStore } from '@/core/server/file-store';
import { b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { ConsumerCalls } from './consumer-calls';
import { ConsumerSignIn } from './consumer-sign-in';
import type {
  _ISpeakUp,
  DistributorRegistrationReply,
  DistributorRegistrationRequest,
  Id,
  InvestorRegistrationRequest,
  PrefillRow,
} from './records';

/** The server's part in the registrations of distributors and investors, and in the contact form. */
@Injectable({ providedIn: 'root' })
export class B2cRegistrationService {
  private readonly _apiService = inject(ApiService);
  private readonly _registerService = inject(RegisterService);
  private readonly calls = inject(ConsumerCalls);
  private readonly files = inject(FileStore);

  readonly RequestOTP = this.calls.requestCode;
  readonly ValidateOTP = this.calls.checkCode;
  readonly validateRegisterationOTP = this.calls.isRegistrationComplete;
  readonly RegistrationStatus = this.calls.setUpProgress;
  readonly setUserSession = inject(ConsumerSignIn).setUserSession;

  /** Answers one of the server's sentences. */
  registeruser(record: InvestorRegistrationRequest): Observable<string> {
    return this._apiService.post(b2cRegister.register, record);
  }

  /** Perhaps answered enciphered: `SignInSession.ask` opens it. */
  registeruser_v2(
    record: DistributorRegistrationRequest,
  ): Observable<DistributorRegistrationReply | string> {
    return this._apiService.post(b2cRegister.register_v2, record);
  }

  /** The M-PIN always goes as a digest. */
  login(userCode: string, password: string, domainId: Id, ARN: string, EUIN: string) {
    return this.calls.signIn('Signin', { userCode, password, domainId, ARN, EUIN, advanced: true });
  }

  /** The same, perhaps answered enciphered. */
  login_v2(userCode: string, password: string, domainId: Id, ARN: string, EUIN: string) {
    const who = { userCode, password, domainId, ARN, EUIN, advanced: true };
    return this.calls.signIn('Signin_v2', who);
  }

  changePassword(...[record, key]: Parameters<RegisterService['changePassword']>) {
    return this._registerService.changePassword(record, key);
  }

  GetTempData(flag: 'DISTRIBUTOR', domainId: Id, Ref_Id: Id): Observable<PrefillRow[]> {
    return this._apiService.get(loginModule.getTempData, {
      Flag: flag,
      Ref_Domain_Id: domainId,
      Ref_Id,
    });
  }

  /** Starts a new account's set-up, which `RegistrationStatus` follows. */
  runInitialConfiguration(domainId: Id, userId: Id): Observable<unknown> {
    return this._registerService.runInitialConfiguration(String(domainId), String(userId));
  }

  /** Empty for an unknown code; it comes with its prefix. */
  getDistributorDetails(
    domainId: Id,
    searchBy: 'ARN',
    searchValue: string,
  ): Observable<{ DistributorName: string }[]> {
    return this._apiService.get(b2cRegister.getDistributorDetails, {
      DomainID: domainId,
      SearchBy: searchBy,
      SearchValue: searchValue,
    });
  }

  /** Whose the value is already: "Investor", "Employee", "Third Party", "Distributor" or nobody's. */
  getUserType(domainId: Id, flag: 'EMAIL' | 'MOBILE' | 'EUIN', value: string): Observable<string> {
    return this._apiService.get(b2cRegister.getUserType, {
      Ref_Domain_ID: domainId,
      Flag: flag,
      userFieldValue: value,
    });
  }

  /** Has the server welcome a new distributor by mail. */
  sendEmail(body: Partial<DistributorRegistrationRequest>): Observable<unknown> {
    return this._apiService.post(b2cRegister.sendEmail, body);
  }

  bindState(domainId: Id, masterName: string) {
    return this._registerService.bindMasterData(String(domainId), masterName);
  }

  bindCity(domainId: Id, masterName: string, parentId: Id) {
    return this._registerService.bindMasterData(String(domainId), masterName, parentId);
  }

  /** The first row's `message` is a translation key. */
  postspeakUp(record: _ISpeakUp): Observable<{ message: string }[]> {
    return this._apiService.post(b2cRegister.speakUp, record);
  }

  /** Gives the stored file's path; rejects with `FileRefused` when the server doesn't take it. */
  speakUpFileUploade(file: File): Promise<string> {
    return this.files.save(file, 'Support');
  }
}
