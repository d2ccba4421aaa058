/*
 * Drives the outbox under fake timers with a server that answers Status with an error, counting
 * the requests that leave in each stretch of time and listening on Arrivals for what pages are
 * told. An attempt kept in PendingAttempts is what waits, and the first send() starts the chain of
 * rounds.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '../testing';
import { Arrivals } from './arrivals';
import { Outbox } from './outbox';
import { PendingAttempts } from './pending-attempts';

afterEach(() => vi.useRealTimers());

it('what waits goes out by itself, at growing distances, and pages hear when it has arrived', async () => {
  vi.useFakeTimers();
  const answers: Record<string, unknown> = { Status: new Error('503') };
  const { asked } = signIn({ answers });
  const outbox = TestBed.inject(Outbox);
  const heard = vi.fn();
  TestBed.inject(Arrivals).subscribe(heard);
  TestBed.inject(PendingAttempts).keep({ assessmentId: 5 });
  await outbox.send();
  const tries = [];
  for (const minutes of [1, 9, 60]) {
    const before = asked('Status').length;
    await vi.advanceTimersByTimeAsync(minutes * 60_000);
    tries.push(asked('Status').length - before);
  }
  // Rests double from 250 ms, so rounds run at 0.25, 0.75, 1.75, 3.75, 7.75, 15.75 and 31.75 s:
  // seven in the first minute. Four follow up to minute ten, then the cap of five minutes gives
  // twelve in the hour.
  expect(tries).toEqual([7, 4, 12]);
  expect(heard).not.toHaveBeenCalled();

  answers['Status'] = 'Success';
  // The network is back, and what is new is tried again soon.
  dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect(heard).toHaveBeenCalledOnce();
  const all = asked('Status').length;
  await vi.advanceTimersByTimeAsync(60 * 60_000);
  expect(asked('Status')).toHaveLength(all);
});

it('another tab may have sent what was left here: pages hear of that, too', async () => {
  vi.useFakeTimers();
  signIn({ answers: { Status: new Error('503') } });
  const heard = vi.fn();
  TestBed.inject(Arrivals).subscribe(heard);
  TestBed.inject(PendingAttempts).keep({ assessmentId: 5 });
  await TestBed.inject(Outbox).send();
  // Empties the store behind the outbox's back; the round 250 ms later misses what the last one
  // had left and announces it.
  localStorage.clear();
  await vi.advanceTimersByTimeAsync(1000);
  expect(heard).toHaveBeenCalledOnce();
});
