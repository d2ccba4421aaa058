/*
 * Checks `wayThrough` and `ratingPopover` with partial course records, cast to the full type. The
 * tables flatten each station into a short string, so one comparison covers which stations there
 * are, their order and their standing.
 */
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { wayThrough } from './course-way';
import { ratingPopover } from './ratings';

// Once a course has ended nothing is next: the same course moves from 'next' to 'later', while the
// test already passed stays done.
it.each([
  ['no', 'next'],
  ['yes', 'later'],
])('the way through a course that has ended (%s) shows it as %s', (IsCourseExpired, standing) => {
  // No `PostAssessmentName` is given, so the way has no station for a last test.
  const way = wayThrough({
    PreAssessmentName: 'What you know',
    PreAssessmentstatus: 'passed',
    courseStatus: 'In Progress',
    IsCertificate: 'Yes',
    IsCourseExpired,
  } as CourseRecord);
  expect(way.map((station) => `${station.text} ${station.standing}`)).toEqual([
    'PREASSESSMENT done',
    `COURSE ${standing}`,
    'CERTIFICATE later',
  ]);
});

it.each<[string, Partial<CourseRecord>, string[]]>([
  [
    'the first test comes first',
    {},
    ['PREASSESSMENT next 3', 'COURSE later', 'POSTASSESSMENT later 4'],
  ],
  [
    'the course does not wait for a first test that is locked',
    { PreAssess_Availibility: 'Locked' },
    ['PREASSESSMENT later', 'COURSE next', 'POSTASSESSMENT later 4'],
  ],
  [
    'the last test comes after the course, however the first one went',
    { PreAssessmentstatus: 'Passed', courseStatus: 'Completed', PostAssessmentStatus: 'Failed' },
    ['PREASSESSMENT done 3', 'COURSE done', 'POSTASSESSMENT next 4'],
  ],
  [
    'tests that are lacking in the end say why they are closed',
    {
      PreAssess_Availibility: 'Expired',
      courseStatus: 'Completed',
      PostAssess_Availibility: 'LOCKED',
    },
    ['PREASSESSMENT later TEST_ENDED_NOTE', 'COURSE done', 'POSTASSESSMENT next ASSESSMENT_LOCKED'],
  ],
])('%s', (_, more, expected) => {
  // `more` is spread last, so each case overrides this base. The empty availability of the last
  // test counts as open, which is why id 4 shows up in the first case.
  const way = wayThrough({
    PreAssessmentName: 'What you know',
    Pre_Assestment_ID: 3,
    PreAssess_Availibility: 'Launch',
    PostAssessmentName: 'What you have learnt',
    Post_Assestment_ID: 4,
    PostAssess_Availibility: '',
    courseStatus: 'NOTSTARTED',
    IsCourseExpired: 'no',
    IsCertificate: 'No',
    ...more,
  } as CourseRecord);
  // The tail is the id of a test that can be taken, else the reason why not, else nothing. A
  // locked first test reads just 'PREASSESSMENT later' as long as the course isn't done, because
  // the reason is held back until then.
  expect(
    way.map(({ text, standing, assessmentId, whyNot }) =>
      `${text} ${standing} ${assessmentId ?? whyNot ?? ''}`.trim(),
    ),
  ).toEqual(expected);
});

it.each([
  [[undefined, null, '', 'Yes', true, 1], 'COURSE CERTIFICATE'],
  [['No', false, 0, '0'], 'COURSE'],
])('a course whose certificate the server calls one of %j is %s', (words, stations) => {
  // Each value is tried by itself. Only a clear no, false or 0 removes the certificate; undefined,
  // null and the empty text keep it.
  for (const IsCertificate of words) {
    const way = wayThrough({ courseStatus: 'Completed', IsCertificate } as CourseRecord);
    expect(way.map(({ text }) => text).join(' ')).toBe(stations);
  }
});

it('ratings come from the best one down', () => {
  const given = { courseID: 5, rating_5: 7, rating_4: 3, rating_3: 0, rating_2: 0, rating_1: 1 };
  const breakdown = ratingPopover(given, '4.4');
  expect(breakdown).toHaveLength(5);
  // The first row is the one for five stars, and the average given as the text '4.4' comes out as
  // a number.
  expect(breakdown[0]).toEqual({ Rating: 5, Counts: 7, AVGRating: 4.4 });
  expect(breakdown[4]).toMatchObject({ Rating: 1, Counts: 1 });
  expect(ratingPopover(null, null)).toEqual([]);
});
