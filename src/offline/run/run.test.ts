/*
 * Plays one run of a course and checks what it reads, what is kept of it and what that makes of
 * the course. `play` joins a real `RunValues` to the API from `scormApi`, with spies for `changed`
 * and `finish`, so most cases speak through the LMS calls and then look at `told`. The last block
 * leaves the API aside and hands `rollUp` plain values: how the course stood, and what the run
 * reported.
 */
import type { ScormTrackingRow } from '../store/records';
import { rollUp } from './roll-up';
import { RunValues } from './run-values';
import { scormApi } from './scorm-api';

/**
 * The nulls make `RunValues` fall back on its own defaults; `play` lays the fields of a case over
 * them.
 */
const newRow = {
  courseID: 5,
  userID: 3,
  AssignmentID: 0,
  cmiID: 0,
  communicationID: 0,
  LessonStatus: null,
  LessonLocation: null,
  SuspendData: null,
  SessionTime: null,
  TotalTime: null,
  RawScore: null,
} as unknown as ScormTrackingRow;

function play(row: Partial<ScormTrackingRow> = {}, readsDurations = false) {
  const learner = { id: '3', name: 'Sam Rivers' };
  const values = new RunValues({ ...newRow, ...row }, learner, readsDurations);
  const changed = vi.fn();
  const finish = vi.fn();
  const api = scormApi({ values, changed, finish, showPDF: () => undefined });
  // `told` is the very object that `RunValues` goes on changing, so a case sees the effect of
  // later calls in it.
  return { api, told: values.told, changed, finish };
}

describe('what a downloaded course reads', () => {
  // `constructor` is a name that plain objects inherit; the values sit in a Map, so it reads as ''
  // like other unknown elements.
  it.each<[string, Partial<ScormTrackingRow>, Record<string, string>]>([
    [
      'never started',
      {},
      {
        'cmi.core.lesson_status': 'InProgress',
        'cmi.core.lesson_location': '',
        'cmi.suspend_data': '',
        'cmi.core.session_time': '00:00:00.00',
        'cmi.core.score.raw': '',
        'cmi.core.student_id': '3',
        'cmi.core.student_name': 'Sam Rivers',
        'cmi.core.entry': '',
        'cmi.core.lesson_mode': '',
        'cmi.core.total_time': '',
        constructor: '',
      },
    ],
    [
      'left half way',
      { LessonStatus: 'failed', LessonLocation: '7', SuspendData: 'p7', RawScore: 40 },
      {
        'cmi.core.lesson_status': 'failed',
        'cmi.core.lesson_location': '7',
        'cmi.suspend_data': 'p7',
        'cmi.core.score.raw': '40',
      },
    ],
  ])('when it was %s', (_, row, expected) => {
    const { api } = play(row);
    const read = Object.keys(expected).map((element) => [element, api.LMSGetValue(element)]);
    expect(Object.fromEntries(read)).toEqual(expected);
  });

  it('is what it has set, and never an error', () => {
    const { api, finish } = play();
    expect([api.LMSInitialize(), api.LMSSetValue('cmi.comments', 'a'), api.LMSCommit()]).toEqual([
      'true',
      'true',
      'true',
    ]);
    expect(api.LMSGetValue('cmi.comments')).toBe('a');
    expect([api.LMSGetLastError(), api.LMSGetErrorString(), api.LMSGetDiagnostic()]).toEqual([
      '0',
      '',
      '',
    ]);
    expect(api.LMSFinish()).toBe('true');
    expect(finish).toHaveBeenCalledOnce();
  });
});

// The second column holds without `readsDurations`, the third with it, and a missing third means
// the same. 100 hours end as 00, while 25 become 23 and 75 minutes 59. Text without a colon is
// refused unless durations are read, which leaves the starting time.
it.each([
  ['01:75:30.5', '01:59:30'],
  ['25:10:10', '23:10:10'],
  ['123:04:05', '23:04:05'],
  ['100:00:00', '00:00:00'],
  ['5:3:9', '05:03:09'],
  ['ab:cd:ef', '00:00:00'],
  ['45', '00:00:00.00'],
  ['PT1H2M3S', '00:00:00.00', '01:02:03'],
])('the session time %s counts as %s', (given, onCoursePage, inPath = onCoursePage) => {
  const times = [false, true].map((readsDurations) => {
    const { api, told } = play({}, readsDurations);
    api.LMSSetValue('cmi.core.session_time', given);
    return told.SessionTime;
  });
  expect(times).toEqual([onCoursePage, inPath]);
});

// The row says 'completed' already, yet 'incomplete' still counts: only an end told in this same
// run locks the status. After that just a pass gets through, so 'completed', 'passed',
// 'completed', 'failed' stays 'passed'.
it.each<[string[], string]>([
  [['incomplete', ''], 'incomplete'],
  [['incomplete', 'failed', 'incomplete'], 'incomplete'],
  [['completed', 'incomplete'], 'completed'],
  [['completed', 'passed', 'completed', 'failed'], 'passed'],
])('a course that says %j in one run is %s', (given, status) => {
  const { api, told } = play({ LessonStatus: 'completed' });
  for (const one of given) api.LMSSetValue('cmi.core.lesson_status', one);
  expect(told.LessonStatus).toBe(status);
});

it('an empty score is none, and only results are urgent', () => {
  const { api, told, changed } = play({ RawScore: 60 });
  api.LMSSetValue('cmi.core.score.raw', '');
  // The 60 of the row can be read by the course but isn't in `told`, which has a score only once
  // this run sets one.
  expect(told).not.toHaveProperty('RawScore');
  api.LMSSetValue('cmi.core.score.raw', 0);
  api.LMSSetValue('cmi.core.score.raw', '0');
  api.LMSSetValue('cmi.suspend_data', 'x');
  expect(told.RawScore).toBe('0');
  // One call for each value set: '' is ignored, 0 is new, '0' is the same text again, and suspend
  // data is no result.
  expect(changed.mock.calls.flat()).toEqual([false, true, false, false]);
});

describe('a run makes of a course', () => {
  const now = '03/09/2025 14:07';
  it.each([
    ['Completed', 'failed', 'Completed', 'Passed', 'then'],
    ['passed', 'PASSED', 'Completed', 'Passed', 'then'],
    ['Completed', 'incomplete', 'Completed', 'Completed', 'then'],
    ['In Progress', 'passed', 'Completed', 'Passed', now],
    ['NOTSTARTED', 'completed', 'Completed', 'Completed', now],
    ['NOTSTARTED', 'Failed', 'InProgress', 'Failed', ''],
    [null, 'browsed', 'InProgress', 'InProgress', ''],
    [null, 'pAssed', 'InProgress', 'InProgress', ''],
  ])('that was %s and reports %s: %s', (before, reported, status, word, completedOn) => {
    const stood = { status: before, score: 50, attempts: 1, completedOn: 'then' };
    expect(rollUp(stood, { status: reported, score: undefined }, 'InProgress', now)).toEqual({
      status,
      word,
      completedOn,
      score: 50,
      attempts: 1,
      assessment: '-',
    });
  });

  // Scores compare as numbers: as texts, '9' would beat '10'. A lower score leaves the 80 but
  // still counts as an attempt.
  it.each([
    ['-', '-', 'completed', '100', '100', 1, 'Failed'],
    [null, null, 'passed', '0', '0', 1, 'Passed'],
    ['', '', 'failed', '30', '30', 1, 'Failed'],
    [80, 2, 'passed', '70', 80, 3, 'Passed'],
    ['9', '2', 'passed', '10', '10', 3, 'Passed'],
  ])('with score %s and %s attempts, %s with %s', (score, attempts, status, raw, ...expected) => {
    const stood = { status: '', score, attempts, completedOn: '' };
    const rolled = rollUp(stood, { status, score: raw }, 'InProgress', now);
    expect([rolled.score, rolled.attempts, rolled.assessment]).toEqual(expected);
  });
});
