/*
 * Runs the watch on a fake clock and collects in `told` what it reports, in order. Advancing the
 * timers runs the watch's look at each second, while setting the system time moves the clock
 * alone, as on a machine that sleeps. Activity comes from pointer events, or straight from
 * `noteActivity` as if from another page.
 */
import { TestBed } from '@angular/core/testing';
import { noteActivity } from '@/wire/activity';
import { IdleWatch } from './idle-watch';

const minute = 60_000;
let watch: IdleWatch;
let told: string[];
const begin = (minutes: number) =>
  watch.begin({ at: Date.now(), lasts: minutes * minute, person: '7:ann' });

beforeEach(() => {
  // Before the watch exists, so that its interval and its times both come from the fake clock.
  vi.useFakeTimers();
  localStorage.clear();
  watch = TestBed.inject(IdleWatch);
  told = [];
  watch.idleStart.subscribe(() => told.push('idle'));
  watch.idleEnd.subscribe(() => told.push('back'));
  watch.timeout.subscribe(() => told.push('timeout'));
});
afterEach(() => {
  watch.stop();
  vi.useRealTimers();
});

const move = () => window.dispatchEvent(new Event('pointermove'));

it('warns a minute before the end, takes the learner back and times out in the end', () => {
  const seconds: number[] = [];
  watch.timeoutWarning.subscribe((left) => seconds.push(left));
  begin(20);
  vi.advanceTimersByTime(10 * minute);
  move();
  // The movement at 10:00 moves the end to 30:00. At 28:59 there are 61 seconds left, one too many
  // for a warning; the next two looks find 60 and 59.
  vi.advanceTimersByTime(19 * minute - 1000);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(told).toEqual(['idle']);
  expect(seconds).toEqual([60, 59]);
  move();
  // The end is 20 minutes after this movement, so the second warning starts at 19 and one second
  // is left here.
  vi.advanceTimersByTime(20 * minute - 1000);
  expect(told).toEqual(['idle', 'back', 'idle']);
  vi.advanceTimersByTime(minute);
  expect(told).toEqual(['idle', 'back', 'idle', 'timeout']);
});

it('does not let a movement revive a session that ended while the machine slept', () => {
  begin(2);
  // No look runs during the jump, so the session is 58 minutes past its end before anything
  // notices.
  vi.setSystemTime(Date.now() + 60 * minute);
  // Wherever it comes first.
  noteActivity(() => true);
  move();
  vi.advanceTimersByTime(1000);
  expect(told).toEqual(['timeout']);
});

it('wakes up in a page that slept while its learner worked in another one', () => {
  begin(2);
  for (let i = 0; i < 5; i++) {
    vi.setSystemTime(Date.now() + minute);
    noteActivity(() => true);
  }
  // The first look in five minutes, with a period of two. It finds activity one second old, and so
  // 119 seconds left.
  vi.advanceTimersByTime(1000);
  expect(told).toEqual([]);
});

it('warns nobody once the session has ended', () => {
  begin(20);
  // Stands for a sign-out: the next look finds no activity and stops the clock. Neither a movement
  // nor `watch` may start it again or store anything.
  localStorage.clear();
  vi.advanceTimersByTime(1000);
  move();
  watch.watch();
  vi.advanceTimersByTime(20 * minute);
  expect([told, localStorage.length]).toEqual([[], 0]);
});

it('pings every 15 s, and rests without a period and after stop', () => {
  const ping = vi.fn();
  watch.ping.subscribe(ping);
  begin(0);
  vi.advanceTimersByTime(minute);
  expect(ping).not.toHaveBeenCalled();
  begin(11);
  vi.advanceTimersByTime(minute);
  // A look each second finds 15 seconds gone at 15, 30, 45 and 60.
  expect(ping).toHaveBeenCalledTimes(4);
  watch.stop();
  vi.advanceTimersByTime(60 * minute);
  expect(ping).toHaveBeenCalledTimes(4);
  expect(told).toEqual([]);
});

it('takes no notice while nobody is watched', () => {
  watch.noticed();
  vi.advanceTimersByTime(minute);
  expect(told).toEqual([]);
});
