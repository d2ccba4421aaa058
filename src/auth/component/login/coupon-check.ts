import { inject, Injectable } from '@angular/core';
import { enAppSession } from '@/appservices';
import { answerOf } from '@/core/server/answer-of';
import { AuthService } from '../../auth-service';
import { LoginTopic } from './login-topic';

/** Asks the server about the company code that somebody has typed. */
@Injectable()
export class CouponCheck extends LoginTopic {
  private readonly _authService = inject(AuthService);

  /** True when the code can't be used; the screen then says why. */
  async isvalidcoupan(domainID: string, code: string, email: string): Promise<boolean> {
    this.store(enAppSession.isCouponCode, true);
    const [answer] = code
      ? await answerOf(this._authService.IsCoupanCode(domainID, code, email))
      : [];
    if (answer?.ccresponse === '') {
      this._authService.setCoupanSession([answer]);
      return false;
    }
    if (answer && answer.ccresponse !== 'Invalid Coupon Code') {
      this._base._alertService.error(answer.ccresponse, true);
    } else {
      this.state.isInvalidCoupan = true;
    }
    return true;
  }
}
