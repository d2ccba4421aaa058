import { inject, Injectable } from '@angular/core';
import { firstValueFrom, type Observable, timeout } from 'rxjs';
import { ApiService, AppSessionObject } from '@/appservices';
import { Device } from '@/device/device';
import { LocalStore } from './store/local-store';
import { isRefusal, sendEach } from './sync/trip';

/** What a scan tells the server. */
export interface QrAttendanceRequest {
  /** Codes made elsewhere may carry one. */
  QRID?: unknown;
  RefUserId: string;
  RefDomainID: string;
  Batch_ID: string;
  IMEI_NO: string;
  Latitude: number;
  Longitude: number;
  Unique_ID: unknown;
}

/** A scan made without a network; `isSync` "1" once the server has it. */
export type QrAttendanceQueueRow = { isSync: '0' | '1' } & QrAttendanceRequest;

const file = 'qrcodeData.json';
/** The learner waits for the answer, and other results behind a scan that is sent later. */
const patience = 20_000;

const isOther = (row: QrAttendanceQueueRow) => {
  const text = JSON.stringify(row);
  return (other: QrAttendanceQueueRow): boolean => JSON.stringify(other) !== text;
};

/** Marks learners present by the codes that they scan, on a phone also those scanned offline. */
@Injectable({ providedIn: 'root' })
export class QrCodeScannerService {
  private readonly api = inject(ApiService);
  private readonly device = inject(Device);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private run: Promise<void> | null = null;

  /** Answers with a text for the learner. */
  postQrCodeText(body: QrAttendanceRequest | QrAttendanceQueueRow): Observable<string> {
    return this.api
      .post<string>('v2/TrainingManagement/MarkAttendanceUsingQRCode', body)
      .pipe(timeout(patience));
  }

  /** Keeps a scan until there is a network. Rejects when the phone could not store it. */
  async keep(request: QrAttendanceRequest): Promise<void> {
    const row = { isSync: '0', ...request } as const;
    await this.store.change(file, (rows) => [...rows.filter(isOther(row)), row]);
  }

  /**
   * Tells the server now, and gives its text for the learner. A phone keeps the scan until there is an answer:
   * whoever has scanned puts it away, and the app may be closed by then.
   */
  async mark(request: QrAttendanceRequest): Promise<string> {
    await this.keep(request).catch(console.warn);
    const answer = firstValueFrom(this.postQrCodeText(request));
    if (await answer.then(() => true, isRefusal)) {
      const isLeft = isOther({ isSync: '0', ...request });
      await this.store.change(file, (rows) => rows.filter(isLeft)).catch(console.warn);
    }
    return answer;
  }

  /** Sends what waits of the learner who is signed in. Never rejects; what fails waits for the next time. */
  sysncqrcodedatawithserver(): Promise<void> {
    this.run ??= this.sendWaiting()
      .catch((error: unknown) => console.warn(error))
      .finally(() => (this.run = null));
    return this.run;
  }

  private async sendWaiting(): Promise<void> {
    if (!this.device.isPhone || !this.session.isSignedIn()) return;
    const { userId, domainId } = this.session;
    const isOwn = ({ RefUserId, RefDomainID }: QrAttendanceRequest) =>
      String(RefUserId) === userId && String(RefDomainID) === domainId;
    const waiting = (await this.store.read(file)).filter((row) => row.isSync === '0' && isOwn(row));
    await sendEach(waiting, async (row) => {
      await firstValueFrom(this.postQrCodeText(row));
      await this.markSent(row);
    });
  }

  /** In the file as it is now: a scan made meanwhile stays. */
  private async markSent(sent: QrAttendanceQueueRow): Promise<void> {
    const text = JSON.stringify(sent);
    await this.store.change(file, (rows) => {
      const place = rows.findIndex((row) => JSON.stringify(row) === text);
      return rows.map((row, at) => (at === place ? { ...row, isSync: '1' } : row));
    });
  }
}
