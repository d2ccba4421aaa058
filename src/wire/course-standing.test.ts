import { alsoSent, hear, stillNews } from './course-standing';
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
const ofVisit = { 'cmi.core.session_time': '00:03:00', 'cmi.interactions.0.result': 'correct' };

/** The visit heard page 2 and sent page 3; its last words were page 4, nobody knows what has arrived. */
const heard = alsoSent(hear(0, server('2', '40')), results(values('3', '40')));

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

it('attempts made elsewhere are not taken back', () => {
  expect(stillNews({ ...results({}), heard }, server('9')).assessmentAttempts).toBe(2);
});
