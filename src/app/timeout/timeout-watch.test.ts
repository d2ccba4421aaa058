/*
 * Checks the warning that page code orders through Helpers, with fake timers in place of a real
 * two-minute wait.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { Helpers } from '@/core/helpers';
import { TimeoutWatch } from './timeout-watch';

it('page code can have a warning shown after plain time, and keep the session from there', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideRouter([]), provideTranslateService()] });
  const watch = TestBed.inject(TimeoutWatch);
  watch.watchForTimedout();
  Helpers.InitSession(60_000, 120_000, 5, null, 'Still here?', 'Ends soon', 'Leave', 'Stay');
  vi.advanceTimersByTime(59_000);
  expect(watch.dialog()).toBeNull();
  vi.advanceTimersByTime(1000);
  expect(watch.dialog()).toMatchObject({ title: 'Still here?', logoutButton: 'Leave' });
  // At 60 s this clears both timers and starts them again: the redirect due at 120 s is gone, and
  // the next warning comes at 60 + 60 = 120 s.
  watch.dialog()!.keepAlive();
  expect(watch.dialog()).toBeNull();
  vi.advanceTimersByTime(60_000);
  expect(watch.dialog()).not.toBeNull();
  vi.useRealTimers();
});
