import { TestBed } from '@angular/core/testing';
import { IdleWatch } from './idle-watch';

const minute = 60_000;
let watch: IdleWatch;
let told: string[];

beforeEach(() => {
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
  watch.configure(19 * minute);
  watch.watch();
  vi.advanceTimersByTime(10 * minute);
  move();
  vi.advanceTimersByTime(19 * minute - 1000);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(told).toEqual(['idle']);
  expect(seconds).toEqual([60, 59]);
  move();
  vi.advanceTimersByTime(20 * minute - 1000);
  expect(told).toEqual(['idle', 'back', 'idle']);
  vi.advanceTimersByTime(minute);
  expect(told).toEqual(['idle', 'back', 'idle', 'timeout']);
});

it('does not let a movement revive a session that ended while the machine slept', () => {
  watch.configure(minute);
  watch.watch();
  vi.setSystemTime(Date.now() + 60 * minute);
  move();
  expect(told).toEqual(['timeout']);
});

it('stays awake while somebody works in another page of the app', () => {
  watch.configure(minute);
  watch.watch();
  for (let i = 0; i < 5; i++) {
    vi.advanceTimersByTime(50_000);
    window.dispatchEvent(new StorageEvent('storage', { key: 'lastActivity' }));
    window.dispatchEvent(new StorageEvent('storage', { key: 'closeTime' }));
  }
  expect(told).toEqual([]);
  move();
  expect(localStorage.getItem('lastActivity')).toBe(String(Date.now()));
});

it('pings every 15 s, and rests without a period and after stop', () => {
  const ping = vi.fn();
  watch.ping.subscribe(ping);
  watch.watch();
  vi.advanceTimersByTime(minute);
  expect(ping).not.toHaveBeenCalled();
  watch.configure(10 * minute);
  watch.watch();
  vi.advanceTimersByTime(minute);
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
