/*
 * Adds to the regular auth service a sign-in call that names a partner, and leads login through it
 * as well. Logging out, setting the session and remembering somebody are passed on to the
 * consumers' service.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '@/appservices';
import { AuthService } from '@/auth/auth-service.exports';
import type { SignInReply } from '@/auth/session/session.exports';
import { b2cuser } from '@/core/server/tables/api-constant';
import { md5Hex } from '@/wire/signing';
import { B2cAuthService } from '../../../consumerservices/consumer-services.exports';

/** Partners' people sign in by a call that names their partner; all other calls are the regular ones. */
@Injectable()
export class ThirdPartyAuthService extends AuthService {
  private readonly api = inject(ApiService);
  private readonly consumers = inject(B2cAuthService);

  /**
   * Fields are filled in the order they stand, so consumers has to be injected above this line.
   */
  readonly setUserSession = this.consumers.setUserSession;
  /**
   * Other names for inherited methods, bound so that they keep their object when passed on alone.
   */
  readonly getAllDomainList = this.getAllDomain.bind(this);
  readonly udpateDeeplinkStatusDetails = this.updateDeeplinkStatusDetails.bind(this);

  /** `advanced`: a digest goes in place of the password. */
  b2cThirtPartyLogin(
    userCode: string,
    password: string,
    tpName: string,
    domainId: string,
    advanced = false,
  ): Observable<SignInReply> {
    // The digest covers the password followed by the key, so apiSecretKey must be set before an
    // advanced call. IsAdvancedLogin tells the server which of the two forms it gets.
    return this.api.postAsNobody(b2cuser.ThirdPartySignin, {
      DomainID: domainId,
      UserCode: userCode,
      Password: advanced ? md5Hex(password + this.api.apiSecretKey) : password,
      IsAdvancedLogin: advanced,
      ThirdPartyName: tpName,
      ARN: '',
      EUIN: '',
    });
  }

  /**
   * Takes the domain before the partner, swaps them for the call and sends a digest. Without a
   * partner the name goes out empty.
   */
  override login(
    userCode: string,
    password: string,
    domainId: string,
    tpName = '',
  ): Observable<SignInReply> {
    return this.b2cThirtPartyLogin(userCode, password, tpName, domainId, true);
  }

  logout(): void {
    this.consumers.logout();
  }

  setRemeberDetails(username: string, password: string, remember: boolean): void {
    this.consumers.setRemeberDetails(username, password, remember);
  }
}
