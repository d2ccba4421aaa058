/*
 * Checks how `AttendanceMarks` lays the trainer's unsent marks over what the server has for a
 * session. Marks come from the constructor or from `onChangAttendence`; `attendees` shows the
 * merged list, and `pending` gives what is still to be sent, by session and then by user code.
 */
import { AttendanceMarks } from './attendance-marks';
import type { AttendanceSessionRow } from '../../training-records';

const person = (userCode: string, userAttendance = '-', userFeedback = '-') => ({
  userCode,
  userName: userCode.toUpperCase(),
  userAttendance,
  userFeedback,
});
const session = {
  timing_ID: 1,
  attendances: [person('ann'), person('bob', 'PRESENT'), person('cem', 'ABSENT', 'DONE')],
} as AttendanceSessionRow;

/**
 * The server's row is the same for whichever session is asked; `timing` only chooses whose marks
 * are laid over it. An unsettled person leaves an empty part, hence the two spaces in "ann open
 * NA".
 */
const shown = (marks: AttendanceMarks, timing = 1) =>
  marks
    .attendees(timing, session)
    .map(({ userCode, isPresent, isSettled, feedback }) =>
      [userCode, isPresent ?? 'open', isSettled ? 'settled' : '', feedback].join(' ').trim(),
    );

it('shows what the server has beside what the trainer marks', () => {
  const marks = new AttendanceMarks();
  expect(shown(marks)).toEqual([
    'ann open  NA',
    'bob true settled NOTGIVEN',
    'cem false settled GIVEN',
  ]);
  marks.onChangAttendence(1, 'ann', true);
  marks.onChangAttendence(1, 'ann', false);
  expect(shown(marks)[0]).toBe('ann false  NA');
  expect([...marks.pending([session]).get(1)!]).toEqual([['ann', false]]);
});

// Bob is already present on the server, so the mark that says otherwise neither shows nor waits to
// be sent. Dora is in no row, yet her mark lists her.
it('takes back a mark that was never sent, and leaves alone whom somebody has marked from elsewhere', () => {
  const marks = new AttendanceMarks([
    [1, 'ann', true],
    [1, 'bob', false],
    [1, 'dora', true],
  ]);
  expect(shown(marks)).toEqual([
    'ann true  NA',
    'bob true settled NOTGIVEN',
    'cem false settled GIVEN',
    'dora true  NA',
  ]);
  const unsent = () => [...marks.pending([session])].map(([id, codes]) => [id, ...codes.keys()]);
  expect(unsent()).toEqual([[1, 'ann', 'dora']]);
  // Undefined removes a mark, and a session left without marks disappears from `pending` too.
  for (const code of ['ann', 'dora']) marks.onChangAttendence(1, code, undefined);
  expect(shown(marks)[0]).toBe('ann open  NA');
  expect(unsent()).toEqual([]);
});

it('keeps marks with their session, and lists a typed code once', () => {
  const marks = new AttendanceMarks();
  marks.onChangAttendence(1, 'ann', true);
  // Only the first "dora" adds somebody: the second repeats her, ann is in the row already, and an
  // empty code is ignored. She therefore stands fourth, and in session 2 alone.
  for (const code of ['dora', 'dora', 'ann', '']) marks.addOtherUserForAttendence(2, code, session);
  marks.onChangAttendence(2, 'dora', true);
  expect(shown(marks)).toHaveLength(3);
  expect(shown(marks, 2)[3]).toBe('dora true  NA');
  expect([...marks.pending([session])].map(([id, codes]) => [id, ...codes.keys()])).toEqual([
    [1, 'ann'],
    [2, 'dora'],
  ]);
});
