import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BaseService } from '@/core/base';
import { Sms } from '@/core/server/tables/sign-in-api';

/** Has the server send a text message. Other parts of the system call it. */
@Injectable({ providedIn: 'root' })
export class SmsService extends BaseService {
  sendSms(message: object): Observable<unknown> {
    return this.api.post(Sms.sendSms, message);
  }
}
