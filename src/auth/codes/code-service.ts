import { inject, Injectable } from '@angular/core';
import { ApiService, AppSessionObject, enAppSession, Switches } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { b2bRegister, b2cLogin, b2cRegister } from '@/core/server/tables/sign-in-api';
import { textToBase64 } from '@/wire/base64';
import { type CodeRequestOutcome, type CodeVerdict, outcomeOf, verdictOf } from './code-rules';

/** Each group of people has calls of its own. */
const desks = {
  /** Newcomers to an organisation, second factors, and signing in by code. */
  b2b: { request: b2bRegister.requestotp, check: b2bRegister.validateotp },
  /** Whoever has an account, above all for a new password. */
  user: { request: b2cRegister.requestotp, check: b2cRegister.checkrequestedotp },
  /** Consumers, for their M-PIN and their registration. */
  b2c: { request: b2cLogin.requestotp, check: b2cLogin.validateotp },
  /** Whoever signs up at an investor's page, or has a new address or number. */
  unregistered: {
    request: b2cRegister.requestOTPWithoutRegistered,
    check: b2cRegister.checkInvestorOTP,
  },
} as const;

export type CodeDesk = keyof typeof desks;

/** Whom a code is for and what it opens, in the fields that the desk's calls want. */
export interface CodeOwner {
  Flag: string;
  Type?: string;
  RequestedID?: string;
  /** How the server reads `RequestedID`. */
  RequestedBy?: 'USERCODE' | 'USEREMAIL' | '';
  UserCode?: string;
  UserEmail?: string;
  UserFieldCode?: string;
  UserFieldValue?: string;
  /** Spelled as the server reads it. */
  UserEmai?: string;
  Ref_User_ID?: 0;
}

/** Has the server send one-time codes, and check them. What comes back is an outcome, never a failure. */
@Injectable({ providedIn: 'root' })
export class CodeService {
  private readonly _apiService = inject(ApiService);
  private readonly _appSessionObject = inject(AppSessionObject);
  private readonly switches = inject(Switches);

  async request(desk: CodeDesk, owner: CodeOwner): Promise<CodeRequestOutcome> {
    const record = {
      ...owner,
      Ref_Domain_ID: this._appSessionObject.domainId,
      OTP: '',
      PlainOTP: '',
    };
    const answer = this._apiService.post(desks[desk].request, record);
    return outcomeOf(await answerOf(answer).catch(() => null));
  }

  async check(desk: CodeDesk, code: string, owner: CodeOwner): Promise<CodeVerdict> {
    const record = {
      ...owner,
      Ref_Domain_ID: this._appSessionObject.domainId,
      OTP: textToBase64(code),
      PlainOTP: desk === 'b2b' ? '' : code,
    };
    const digested = desk !== 'b2b' || this.switches.value('rbtAPIRequestMode') === 'Advance';
    try {
      const answer = await answerOf(this._apiService.post(desks[desk].check, record));
      const secret = this._appSessionObject.text(enAppSession.apiSecretKey);
      return verdictOf(answer, code, secret, digested);
    } catch {
      return 'failed';
    }
  }
}
