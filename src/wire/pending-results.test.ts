/*
 * Checks the store of results that wait for the server, through its public functions and the text
 * in localStorage. A visit is known by learner, communication id and visit id, while dropping a
 * record compares all of it.
 */
import {
  type CourseResults,
  dropResults,
  keepLeft,
  keepResults,
  waitingResults,
} from './pending-results';

const visit = (communicationid: number, visited: number, values: object = {}): CourseResults => ({
  domainid: '1',
  userCode: 'sam',
  courseID: '55',
  communicationid,
  userCourseDetailsID: visited,
  score: '',
  assessmentAttempts: 0,
  oldCourseStatus: 'incomplete',
  obj: { 'cmi.suspend_data': 'page 3', 'cmi.core.session_time': '00:03:00' },
  interactionid: '',
  ...values,
});

beforeEach(() => localStorage.clear());

it("keeps a visit's newest results as one plain record, until the server has them", () => {
  const [first, second] = [visit(7, 71), visit(7, 71, { assessmentAttempts: 1 })];
  keepResults(first);
  keepResults(second);
  expect(localStorage.getItem('UserKeyValues')).toBe(JSON.stringify(second));
  // Drops nothing: the first record differs from the stored one in its attempts, so the newer
  // results stay.
  dropResults(first);
  expect(waitingResults()).toEqual([second]);
  dropResults(second);
  expect(localStorage.getItem('UserKeyValues')).toBe('');
});

it('loses nothing of other visits that still wait', () => {
  const own = { 'cmi.core.session_time': '00:03:00', 'cmi.interactions.0.result': 'correct' };
  const earlier = visit(7, 71, { obj: { 'cmi.suspend_data': 'page 3', ...own } });
  // A second window of the same course, another course and another learner.
  const others = [visit(7, 70), visit(8, 81), visit(7, 71, { userCode: 'ann' })];
  const present = visit(7, 72);
  for (const results of [...others, earlier]) keepResults(results);
  // The new visit 72 goes on from 71, so 71 keeps its time and answers but loses its suspend data,
  // which would undo the newer. The others stay whole.
  keepResults(present, [earlier]);
  expect(waitingResults()).toEqual([...others, { ...earlier, obj: own }, present]);
});

it('lets results without an id replace none that have one', () => {
  keepResults(visit(7, 71));
  // An id of 0 is not usable, and such results are kept only while nothing else waits.
  keepResults(visit(0, 0));
  expect(waitingResults()).toEqual([visit(7, 71)]);
});

it("takes over what another browser's store holds, but nothing older of the same visit", () => {
  const newer = visit(7, 71, { assessmentAttempts: 1 });
  keepResults(newer);
  keepLeft(JSON.stringify([visit(7, 71), visit(8, 81)]));
  // A single record is read like a list of one; visit 81 already waits, so it is not added again.
  keepLeft(JSON.stringify(visit(8, 81)));
  for (const nothing of ['', null, '{"userC']) keepLeft(nothing);
  expect(waitingResults()).toEqual([newer, visit(8, 81)]);
});

it('starts afresh over a damaged text', () => {
  localStorage.setItem('UserKeyValues', '{"userC');
  keepResults(visit(7, 71));
  expect(waitingResults()).toEqual([visit(7, 71)]);
});
