/*
 * Checks FileStore through save, first against a table of answers that changes between calls, then
 * with post replaced and the clock faked. The first test follows one File object through a
 * refusal, a success and a repeat. The second sets a silent server against a slow upload. Real
 * timers come back even when an expectation fails.
 */
import { TestBed } from '@angular/core/testing';
import { map, NEVER, timer } from 'rxjs';
import { signIn } from '../testing';
import { ApiService } from './api-service';
import { FileRefused, FileStore } from './file-store';

it('sends a file once, also when the form that it belongs to has to go again', async () => {
  const answers: Record<string, unknown> = { SaveFile: { Key: 0, Value: 'Too old.' } };
  const { asked } = signIn({ answers });
  const store = TestBed.inject(FileStore);
  const plan = new File(['x'], 'plan.txt');
  await expect(store.save(plan, 'Support')).rejects.toThrow(new FileRefused('Too old.'));
  answers['SaveFile'] = { Key: 1, Value: '/plan.txt' };
  expect(await store.save(plan, 'Support')).toBe('/plan.txt');
  expect(await store.save(plan, 'Support')).toBe('/plan.txt');
  expect(await store.save(null, 'Support')).toBe('');
  // The refusal and the success; the repeat and null sent nothing.
  expect(asked('SaveFile')).toHaveLength(2);
});

it('waits for a large file on a weak network, but not for a server that says nothing', async () => {
  signIn();
  vi.useFakeTimers();
  try {
    const send = vi.spyOn(TestBed.inject(ApiService), 'post').mockReturnValue(NEVER);
    const store = TestBed.inject(FileStore);
    const silent = store.save(new File(['x'], 'plan.txt'), 'Support');
    // Attached before the clock moves, or the rejection would go unhandled.
    const outcome = expect(silent).rejects.toThrow('Timeout');
    await vi.advanceTimersByTimeAsync(31_000);
    await outcome;
    send.mockReturnValue(timer(240_000).pipe(map(() => ({ Key: 1, Value: '/film.mp4' }))));
    // 30,000 + 3,000,000 / 10 allows 330,000 ms, so 240,000 is in time.
    const slow = store.save(new File([new Uint8Array(3_000_000)], 'film.mp4'), 'Support');
    await vi.advanceTimersByTimeAsync(240_000);
    expect(await slow).toBe('/film.mp4');
  } finally {
    vi.useRealTimers();
  }
});
