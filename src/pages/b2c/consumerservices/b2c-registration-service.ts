import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Id } from '@/core/learning/courses/course-record';
import { FileStore } from '@/core/server/file-store';
import { b2cRegister, loginModule } from '@/core/server/tables/sign-in-api';
import { B2cLoginService } from './b2c-login-service';
import type {
  _ISpeakUp,
  DistributorRegistrationReply,
  DistributorRegistrationRequest,
  InvestorRegistrationRequest,
  PrefillRow,
} from './records';

/** The server's part in the registrations of distributors and investors, and in the contact form. */
@Injectable({ providedIn: 'root' })
export class B2cRegistrationService extends B2cLoginService {
  private readonly files = inject(FileStore);

  /** The M-PIN always goes as a digest. */
  readonly login = this.signInBy('Signin', true);
  /** The same, perhaps answered enciphered. */
  readonly login_v2 = this.signInBy('Signin_v2', true);

  /** Answers one of the server's sentences. */
  registeruser(record: InvestorRegistrationRequest): Observable<string> {
    return this.post(b2cRegister.register, record);
  }

  /** Perhaps answered enciphered: `SignInSession.ask` opens it. */
  registeruser_v2(
    record: DistributorRegistrationRequest,
  ): Observable<DistributorRegistrationReply | string> {
    return this.post(b2cRegister.register_v2, record);
  }

  GetTempData(flag: 'DISTRIBUTOR', domainId: Id, Ref_Id: Id): Observable<PrefillRow[]> {
    return this.get(loginModule.getTempData, { Flag: flag, Ref_Domain_Id: domainId, Ref_Id });
  }

  /** Empty for an unknown code; it comes with its prefix. */
  getDistributorDetails(
    domainId: Id,
    searchBy: 'ARN',
    searchValue: string,
  ): Observable<{ DistributorName: string }[]> {
    const query = { DomainID: domainId, SearchBy: searchBy, SearchValue: searchValue };
    return this.get(b2cRegister.getDistributorDetails, query);
  }

  /** Whose the value is already: "Investor", "Employee", "Third Party", "Distributor" or nobody's. */
  getUserType(domainId: Id, flag: 'EMAIL' | 'MOBILE' | 'EUIN', value: string): Observable<string> {
    const query = { Ref_Domain_ID: domainId, Flag: flag, userFieldValue: value };
    return this.get(b2cRegister.getUserType, query);
  }

  /** Has the server welcome a new distributor by mail. */
  sendEmail(body: Partial<DistributorRegistrationRequest>): Observable<unknown> {
    return this.post(b2cRegister.sendEmail, body);
  }

  bindState(domainId: Id, masterName: string) {
    return this._registerService.bindMasterData(String(domainId), masterName);
  }

  bindCity(domainId: Id, masterName: string, parentId: Id) {
    return this._registerService.bindMasterData(String(domainId), masterName, parentId);
  }

  /** The first row's `message` is a translation key. */
  postspeakUp(record: _ISpeakUp): Observable<{ message: string }[]> {
    return this.post(b2cRegister.speakUp, record);
  }

  /** Gives the stored file's path; rejects with `FileRefused` when the server doesn't take it. */
  speakUpFileUploade(file: File): Promise<string> {
    return this.files.save(file, 'Support');
  }
}
