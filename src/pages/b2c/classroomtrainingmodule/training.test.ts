/*
 * Checks the style and text that `stateOf` gives a class for a learner, a trainer or a manager.
 * Each case changes a few fields of a plain standing, and the result is compared as style and text
 * joined by a space. The day of reading is passed in, so no result depends on the clock.
 */
import { stateOf } from './training';
import type { Standing } from './actions/controls';

/**
 * Days compare as strings, which works because "yyyy-MM-dd" sorts by time. "2027-03-09" in the
 * cases is therefore just past.
 */
const today = '2027-03-10';
/**
 * `isWaiting` and `wasThere` stay undefined unless a case sets them. That matters for `isWaiting`:
 * undefined gives CLASS_AGREED, and only false gives CLASS_PLACE.
 */
const of = (changes: Partial<Standing>) =>
  ({
    day: today,
    userStatus: 'No Response',
    managerStatus: 'No Response',
    trainerStatus: 'No Response',
    acceptanceOpen: true,
    freeSeats: 2,
    requests: 0,
    ...changes,
  }) as Standing;
const session = (day: string, lastDay = day) => ({ Timing_ID: 1, name: '', day, lastDay });
const enrolled = { userStatus: 'Accepted' } as const;
const sent = { managerStatus: 'Accepted' } as const;

it.each([
  ['USER', {}, 'noaction CLASS_NOT_ENROLLED'],
  ['USER', { wasThere: true }, 'accepted CLASS_WAS_THERE'],
  ['USER', { ...enrolled, ...sent }, 'accepted CLASS_AGREED'],
  ['USER', { ...enrolled, ...sent, isWaiting: false }, 'accepted CLASS_PLACE'],
  ['USER', { ...enrolled, ...sent, isWaiting: true }, 'noaction CLASS_ON_WAITING_LIST'],
  ['USER', { ...enrolled, acceptanceOpen: false }, 'noaction CLASS_WAITS_FOR_MANAGER'],
  ['USER', { ...enrolled, ...sent, day: '2027-03-09' }, 'accepted ENDED'],
  ['USER', { ...enrolled, ...sent, day: '2027-03-09', isWaiting: true }, 'accepted ENDED'],
  [
    'USER',
    { ...enrolled, ...sent, day: '2027-03-09', isWaiting: false },
    'accepted CLASS_PLACE_PAST',
  ],
  ['USER', { ...enrolled, ...sent, day: '2027-03-09', wasThere: true }, 'accepted CLASS_WAS_THERE'],
  ['USER', enrolled, 'noaction CLASS_WAITS_FOR_MANAGER'],
  ['USER', { ...enrolled, day: '2027-03-09' }, 'noaction CLASS_MANAGER_SILENT'],
  ['USER', { ...enrolled, managerStatus: 'Rejected' }, 'noaction CLASS_MANAGER_DECLINED'],
  ['USER', { ...enrolled, managerStatus: 'Cancelled' }, 'noaction CLASS_MANAGER_CANCELLED'],
  ['USER', sent, 'noaction CLASS_WAITS_FOR_YOU'],
  ['USER', { ...sent, acceptanceOpen: false }, 'noaction CLASS_UNANSWERED'],
  ['USER', { ...sent, userStatus: 'Rejected' }, 'rejected CLASS_DECLINED'],
  ['USER', { ...sent, userStatus: 'Cancelled' }, 'cancelled CLASS_CANCELLED'],
  ['TRAINER', {}, 'noaction CLASS_WAITS_FOR_YOU'],
  ['TRAINER', { trainerStatus: 'Accepted' }, 'accepted CLASS_TEACHING'],
  ['TRAINER', { trainerStatus: 'Rejected' }, 'rejected CLASS_DECLINED'],
  ['MANAGER', {}, 'noaction CLASS_SEATS_FREE'],
  ['MANAGER', { requests: 1 }, 'noaction CLASS_REQUESTS'],
  ['MANAGER', { requests: 1, day: '2027-03-09', freeSeats: 0 }, 'noaction CLASS_FULL'],
] as const)('tells a %s how %o stands', (role, changes, state) => {
  const standing = of(changes);
  // The one session lies on the standing's own day, so "first day past" and "class over" coincide
  // in this table.
  const { style, text } = stateOf(role, { standing, sessions: [session(standing.day)] }, today);
  expect(`${style} ${text}`).toBe(state);
});

// Here the two part: the first day, 2027-03-08, is past, but one session ends today or later, so
// the class isn't over.
it.each([
  ['one that lasts until today', [session('2027-03-08', today)]],
  ['one with another session', [session('2027-03-09'), session('2027-03-11')]],
])('keeps the place in a class that has begun: %s', (_, sessions) => {
  // `wasThere` is set to prove that attendance doesn't replace the place before the last session
  // has ended.
  const standing = of({
    ...enrolled,
    ...sent,
    day: '2027-03-08',
    isWaiting: false,
    wasThere: true,
  });
  expect(stateOf('USER', { standing, sessions }, today).text).toBe('CLASS_PLACE');
});
