/*
 * Checks how scans wait in the phone's encrypted queue file and reach the server. Tests store
 * scans through `keep`, run `sysncqrcodedatawithserver`, and compare two views: the queue as "id
 * isSync", and the ids that the backend was asked to mark. The answers object stays shared with
 * the test, so the server can answer differently from one run to the next.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER } from 'rxjs';
import { ApiService, EncryptedStorage } from '@/appservices';
import { LocalBackendService } from '@/core/files/local-backend-service';
import { signIn } from '@/core/testing';
import { providePhone } from '@/device/testing';
import {
  QrCodeScannerService,
  type QrAttendanceQueueRow,
  type QrAttendanceRequest,
} from './qr-attendance';

const path = 'MarkAttendanceUsingQRCode';

function start(answers: Record<string, unknown> = {}) {
  const { asked } = signIn({
    session: { UserAccountID: '7' },
    answers,
    providers: [providePhone()],
  });
  const service = TestBed.inject(QrCodeScannerService);
  // The domain has to match the session's as well as the user, or `sendWaiting` passes the scan
  // by.
  const scan = (Unique_ID: string, RefUserId = '7') =>
    service.keep({ RefUserId, RefDomainID: '1', Batch_ID: '5', Unique_ID } as QrAttendanceRequest);
  const queue = async () => {
    const text = await firstValueFrom(TestBed.inject(LocalBackendService).get('qrcodeData.json'));
    const rows = JSON.parse(
      TestBed.inject(EncryptedStorage).decrypt(text),
    ) as QrAttendanceQueueRow[];
    return rows.map(({ isSync, Unique_ID }) => `${String(Unique_ID)} ${isSync}`);
  };
  const sent = () => asked(path).map(({ body }) => (body as QrAttendanceRequest).Unique_ID);
  return { answers, asked, queue, scan, sent, service };
}

afterEach(() => void vi.useRealTimers());

it("sends the signed-in learner's scans once, as they are stored, and leaves the others", async () => {
  const { asked, queue, scan, sent, service } = start({ [path]: 'Present' });
  await scan('a');
  await scan('b', '8');
  await scan('c');
  // The second call gets the promise of the run already under way, so 'a' and 'c' go out once
  // each; 'b' belongs to learner 8.
  await Promise.all([service.sysncqrcodedatawithserver(), service.sysncqrcodedatawithserver()]);
  expect(sent()).toEqual(['a', 'c']);
  expect(Object.keys(asked(path)[0]!.body as object)[0]).toBe('isSync');
  expect(await queue()).toEqual(['a 1', 'b 0', 'c 1']);
  await service.sysncqrcodedatawithserver();
  expect(sent()).toHaveLength(2);
});

it('keeps what fails for the next time, and a scan made meanwhile', async () => {
  const { answers, queue, scan, sent, service } = start({ [path]: new Error('offline') });
  await scan('a');
  await service.sysncqrcodedatawithserver();
  expect(await queue()).toEqual(['a 0']);
  answers[path] = 'Present';
  const sending = service.sysncqrcodedatawithserver();
  // This scan comes after the run has begun. `markSent` changes the file as it then stands, so 'b'
  // survives and still waits.
  await scan('b');
  await sending;
  expect(await queue()).toEqual(['a 1', 'b 0']);
  expect(sent()).toEqual(['a', 'a']);
});

it('gives up on a server that says nothing, and leaves the rest for the next time', async () => {
  const { queue, scan, sent, service } = start({ [path]: 'Present' });
  await scan('a');
  await scan('b');
  const post = vi.spyOn(TestBed.inject(ApiService), 'post').mockReturnValueOnce(NEVER);
  // RxJS `timeout` counts with setInterval, so faking this pair is enough to jump past the 20
  // seconds of `patience`.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const sending = service.sysncqrcodedatawithserver();
  await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());
  await vi.advanceTimersByTimeAsync(60_000);
  await sending;
  expect(await queue()).toEqual(['a 0', 'b 0']);
  vi.useRealTimers();
  await service.sysncqrcodedatawithserver();
  expect(await queue()).toEqual(['a 1', 'b 1']);
  // The silent post was a stub that never got to the backend, so 'a' is listed once, and so is
  // 'b', which the first run did not try.
  expect(sent()).toEqual(['a', 'b']);
});
