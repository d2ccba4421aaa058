/*
 * Checks which assessment is due next, how status and availability become a label, and what
 * filters and orders leave of a list. The cases share row(), which builds a test that is open and
 * not started, and override only the fields they are about.
 */
import { standingOfTest } from '@/core/learning/test-standing';
import { ListView } from '@/pages/shared/lists/lists.module';
import { assessmentDue } from './assess-rules';
import type { AssessmentRow } from './assessment-record';
import { assessFilters } from './lists/assess-filters';

const row = (name: string, more: Partial<AssessmentRow> = {}): AssessmentRow => ({
  id: name,
  Topic_ID: 1,
  name,
  type: 'Blended',
  status: 'Not Started',
  availability: 'Launch',
  percentage: 0,
  ...more,
});

it('the test that ends first is due, unless it is passed or closed', () => {
  // Days come before months: 20/01/2027 is 20 January and ends before 05/02/2027, though as text
  // it would sort after it. A failed test can still be due; one without a last day is passed over.
  const rows = [
    row('later', { dueDateTime: '05/02/2027' }),
    row('passed', { dueDateTime: '01/01/2027', status: 'Passed' }),
    row('locked', { dueDateTime: '01/01/2027', availability: 'Locked' }),
    row('first', { dueDateTime: '20/01/2027', status: 'Failed' }),
    row('open for ever', { dueDateTime: '' }),
  ];
  expect(assessmentDue(rows)?.name).toBe('first');
  expect(assessmentDue(rows.slice(1, 3))).toBeNull();
});

// Passed outlasts expired, but failed does not. An unknown word is shown as it stands, and a null
// percentage turns PASSED_WITH into PASSED.
it.each<[Partial<AssessmentRow>, string]>([
  [{}, 'NOTSTARTED'],
  [{ status: 'Failed' }, 'NOT_PASSED_YET'],
  [{ status: 'Failed', availability: 'Expired' }, 'EXPIRED'],
  [{ status: 'Passed', availability: 'Expired' }, 'PASSED_WITH'],
  [{ availability: 'Under review' }, 'Under review'],
  [{ status: 'PASSED ', percentage: null! }, 'PASSED'],
  [{ status: 'Paused', availability: null! }, 'Paused'],
])('an assessment with %o is shown as %s', (more, expected) => {
  expect(standingOfTest(row('a', more)).text).toBe(expected);
});

it.each<[string, Record<string, string[]>, string, string]>([
  ['by name', {}, '', 'Alpha beta gamma'],
  ['the latest first', {}, 'LATESTADDEDCOURSE', 'beta gamma Alpha'],
  ['that are over', { availability: ['expired'] }, '', 'gamma'],
  ['of two statuses', { status: ['failed', 'passed'] }, '', 'beta gamma'],
])('assessments are listed %s', (_, choices, order, expected) => {
  // The rows are neither in name order nor in date order, so a list left unsorted would fail.
  const rows = [
    row('gamma', { status: 'Failed', availability: 'Expired', startDate: '2026-02-01' }),
    row('Alpha', { startDate: '2026-01-01' }),
    row('beta', { status: 'Passed', startDate: '2026-03-01' }),
  ];
  const list = new ListView(
    () => rows,
    () => assessFilters,
  );
  // The status filter is kept apart from the others, so it is added here to be chosen in the same
  // way.
  for (const filter of [assessFilters.status!, ...assessFilters.filters]) {
    const values = choices[filter.name];
    if (values) list.choose(filter, values);
  }
  if (order) list.sortBy(order);
  expect(
    list
      .shown()
      .map(({ name }) => name)
      .join(' '),
  ).toBe(expected);
});
