/*
 * Plays the life of an open page with fake timers and a fake service worker: first the looks for a
 * version, then the news of one, then the message. Because the worker's event streams are plain
 * subjects, the test decides when a version is ready.
 */
import { TestBed } from '@angular/core/testing';
import { SwUpdate } from '@angular/service-worker';
import { Subject } from 'rxjs';
import { Device } from '@/device/device';
import { WebUpdates } from './web-updates';

it('looks for a new version each minute and tells of it once, when nothing asks to stay', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  const versionUpdates = new Subject<{ type: string }>();
  const worker = {
    versionUpdates,
    unrecoverable: new Subject(),
    checkForUpdate: vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(false),
    activateUpdate: vi.fn().mockResolvedValue(true),
  };
  // Never settles, so the code stops at the open message and the reload behind it isn't reached.
  const alert = vi.fn(() => new Promise(() => undefined));
  TestBed.configureTestingModule({
    providers: [
      WebUpdates,
      { provide: SwUpdate, useValue: worker },
      { provide: Device, useValue: { person: { alert } } },
    ],
  });
  await TestBed.inject(WebUpdates).checkForUpdates();
  await vi.advanceTimersByTimeAsync(120_000);
  // One look at the start, which fails, then one at 60 and one at 120 seconds: the failure doesn't
  // stop the interval.
  expect(worker.checkForUpdate).toHaveBeenCalledTimes(3);
  expect(alert).not.toHaveBeenCalled();
  const stay = (event: Event) => event.preventDefault();
  addEventListener('beforeunload', stay);
  for (const type of ['VERSION_DETECTED', 'VERSION_READY', 'VERSION_READY']) {
    versionUpdates.next({ type });
  }
  await vi.advanceTimersByTimeAsync(5000);
  expect([alert, worker.activateUpdate].flatMap(({ mock }) => mock.calls)).toEqual([]);
  removeEventListener('beforeunload', stay);
  await vi.advanceTimersByTimeAsync(1000);
  expect(alert.mock.calls).toEqual([['A New Update Is Available']]);
  vi.useRealTimers();
});
