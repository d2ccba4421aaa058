/*
 * Checks that the results a closed visit left behind lose whatever would undo progress made
 * elsewhere. `stillNews` compares the server's present place and score with those the visit heard
 * or sent, and `askStanding` builds that present state from two API answers, faked here by path.
 * `values` writes a state as the course reports it, `server` as the API tells it.
 */
import { alsoSent, askStanding, hear, isElsewhere, stillNews } from './course-standing';
import type { CourseResults } from './pending-results';

const values = (place: string, score = '', status = 'incomplete') => ({
  'cmi.core.lesson_location': place,
  'cmi.suspend_data': `at ${place}`,
  'cmi.core.score.raw': score,
  'cmi.core.lesson_status': status,
  'cmi.core.session_time': '00:03:00',
  'cmi.interactions.0.result': 'correct',
});
const results = (obj: object) => ({ userCode: 'sam', assessmentAttempts: 1, obj }) as CourseResults;
const server = (place: string, raw = '') => ({
  lesson_location: place,
  suspend_data: `at ${place}`,
  raw,
  assessmentAttempts: '2',
});
/**
 * These belong to one visit, so they go whatever the server has.
 */
const ofVisit = { 'cmi.core.session_time': '00:03:00', 'cmi.interactions.0.result': 'correct' };

/** The visit heard page 2 and sent page 3; its last words were page 4, nobody knows what has arrived. */
const heard = alsoSent(hear(0, server('2', '40')), results(values('3', '40')));

// The visit knows the places 2, 3 and 4, the score 40 and its own last one. Place 9 is unknown, so
// place, suspend data and an unfinished status drop out. Score 95 is unknown too, while a server
// still at 40 lets the 90 through. A passed status goes in either case.
it.each([
  ['nothing has arrived', server('2', '40'), values('4', '90'), values('4', '90')],
  ['an upload without an answer has', server('3', '40'), values('4', '90'), values('4', '90')],
  ['the last words have', server('4', '90'), values('4', '90'), values('4', '90')],
  ['the learner has gone on elsewhere', server('9', '95'), values('4', '90'), ofVisit],
  [
    'they were done here, and only looked around elsewhere',
    server('9', '40'),
    values('4', '90', 'passed'),
    { ...ofVisit, 'cmi.core.score.raw': '90', 'cmi.core.lesson_status': 'passed' },
  ],
  [
    'the course was begun anew elsewhere',
    { lesson_location: null, suspend_data: '', raw: null },
    values('4'),
    { ...ofVisit, 'cmi.core.score.raw': '' },
  ],
])('when %s, no more than what is still news goes', (_, now, obj, sent) => {
  const news = stillNews({ ...results(obj), heard }, now);
  expect(news.obj).toEqual(sent);
  expect(news).not.toHaveProperty('heard');
});

describe('where a course stands', () => {
  const row = { courseID: 5, LessonLocation: '4', SuspendData: 'null', RawScore: '40.0' };
  const ask = (tracked: object[], courses: object[]) =>
    askStanding(
      async (path) => (path.includes('OfflineInitialize') ? tracked : { courses }) as never,
      1,
      '5',
      3,
    );

  it('is told for the way that led to it', async () => {
    const other = { ...row, AssignmentID: 0, LessonLocation: '9' };
    // The row of assignment 3 wins over that of assignment 0 before it; course 6 is filtered out.
    const now = await ask([{ courseID: 6 }, other, { ...row, AssignmentID: '3' }], [{}]);
    expect(now.lesson_location).toBe('4');
    // "null" and "40.0" are other ways to write "" and "40".
    expect(isElsewhere(hear(3, { lesson_location: '4', suspend_data: '' }), now)).toBe(false);
  });

  it('is a score alone for content without a place', async () => {
    const now = await ask([], [{ Score: 70, assessmentAttempts: 2 }]);
    expect(now).toEqual({ raw: 70, assessmentAttempts: 2 });
    expect(isElsewhere(heard, now)).toBe(false);
    // The server's 70 is neither the empty score heard nor the 40 left here, so the 40 is dropped.
    const left = { ...results({ 'cmi.core.score.raw': 40 }), heard: hear(0, { raw: '' }) };
    expect(stillNews(left, now)).toMatchObject({ assessmentAttempts: 2, obj: {} });
    // Of a course that the server knows nothing of, nothing can be undone.
    expect(stillNews(left, await ask([], []))).toMatchObject({ obj: left.obj });
  });
});

it('attempts made elsewhere are not taken back', () => {
  // The higher count wins: 1 here against the server's '2'.
  expect(stillNews({ ...results({}), heard }, server('9')).assessmentAttempts).toBe(2);
});
