/*
 * Runs one scan on a simulated phone against four kinds of server reply, and checks what the
 * learner is told, how many scans stay in the local store, and that the button is free again. The
 * code comes from the simulated device and goes out through a spied `post`, whose answer decides
 * between keeping the scan and reporting a technical issue.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER, throwError } from 'rxjs';
import { ApiService, CommonService, ModalService } from '@/appservices';
import { signIn } from '@/core/testing';
import { providePhone } from '@/device/testing';
import { LocalStore } from '@/offline/store/local-store';
import { QrCodeScannerComponent } from './qrcodescanner.component';

afterEach(() => void vi.useRealTimers());

it.each([
  ['says nothing', NEVER, 'SCAN_KEPT', 1],
  ['is not there', throwError(() => new HttpErrorResponse({ status: 0 })), 'SCAN_KEPT', 1],
  ['restarts', throwError(() => new HttpErrorResponse({ status: 503 })), 'SCAN_KEPT', 1],
  ['fails', throwError(() => new HttpErrorResponse({ status: 500 })), 'TECHNICALISSUE', 0],
])('a phone keeps a scan when the server %s', async (_, answer, text, kept) => {
  const qrCode = JSON.stringify({ Batch_ID: '5', Unique_ID: 'a' });
  signIn({ providers: [providePhone({ qrCode })] });
  const common = TestBed.inject(CommonService);
  await vi.waitFor(() => expect(common.version).toBeTruthy());
  common.isOnline = true;
  const post = vi.spyOn(TestBed.inject(ApiService), 'post').mockReturnValue(answer);
  const modal = TestBed.inject(ModalService);
  const said = [vi.spyOn(modal, 'success'), vi.spyOn(modal, 'error')];

  const fixture = TestBed.createComponent(QrCodeScannerComponent);
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  // Only intervals are faked; promises and timeouts go on in real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  button.click();
  await vi.waitFor(() => expect(post).toHaveBeenCalledOnce());
  // A minute passes at once. The server that says nothing never ends its answer, yet its scan has
  // to be kept within this time.
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(said.flatMap(({ mock }) => mock.calls)).toEqual([[text]]));
  // Status 0 and 503 leave one scan behind, while 500 counts as a refusal and leaves none.
  expect(await TestBed.inject(LocalStore).read('qrcodeData.json')).toHaveLength(kept);
  await vi.waitFor(() => expect(button.getAttribute('aria-busy')).toBe('false'));
});
