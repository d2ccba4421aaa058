/*
 * Each case hands KnownCourses files that hold one fact about course 5, then asks it for a bare
 * list row and a bare path step of that course. Both answers become short strings of status, score
 * and path, so one pair of texts tells whether the fact reached the list and the path alike.
 */
import { KnownCourses } from './known-courses';
import type { CourseStatusDetailsRow, LocalCourse, LocalPath, LocalStep } from './records';

const own = { Ref_UserId: 7, Ref_Domain_ID: 1 };
const list = (more: object = {}) =>
  ({
    id: 5,
    courseStatus: 'NOTSTARTED',
    Score: '-',
    IsDownloaded: '0',
    IsSyn: '1',
    ...own,
    ...more,
  }) as LocalCourse;
const step = (more: object = {}) =>
  ({
    Step: 'ELEARNING',
    ModuleID: 5,
    ModuleStatus: 'Not Started',
    ModuleScore: 0,
    IsDownloadedOffline: '0',
    IsSyn: '1',
    ...own,
    ...more,
  }) as unknown as LocalStep;
/**
 * A run is unsent unless a case says otherwise, while the rows of `list` and `step` count as sent.
 * Only what is unsent may change a standing.
 */
const ran = (more: object = {}) =>
  ({
    CourseID: 5,
    UserID: 7,
    DomainID: 1,
    Course_Status: 'Passed',
    RawScore: '80',
    IsSyn: '0',
    ...more,
  }) as CourseStatusDetailsRow;

/** How the course then stands in the learner's list, and in a path that has nothing of it. */
function shown(
  courses: LocalCourse[],
  steps: LocalStep[],
  statuses: CourseStatusDetailsRow[] = [],
) {
  const paths = [{ ...own, StepDetails: steps }] as LocalPath[];
  const known = new KnownCourses({ userId: '7', domainId: '1' }, { courses, paths, statuses });
  // These rows are made anew and aren't among the files, so whatever differs from their defaults
  // has come out of `known`.
  const [course, other] = [known.course(list()), known.step(step())];
  return [
    `${course.courseStatus} ${course.Score} ${course.newUpdatedPath ?? 'gone'}`,
    `${other.ModuleStatus} ${other.ModuleScore} ${other.newUpdatedPath ?? 'gone'}`,
  ];
}

/**
 * A film brings no score. The rows therefore keep their own, '-' in the list and 0 in the path,
 * while the status moves to Completed.
 */
const film = { ModuleStatus: 'Completed', IsSyn: '0' };
const here = { IsDownloadedOffline: '1', newUpdatedPath: '/5', localPath: '5' };
const nothing = ['NOTSTARTED - gone', 'Not Started 0 gone'];

it.each<[string, string[], ...Parameters<typeof shown>]>([
  ['a run that the server lacks', ['Completed 80 gone', 'Completed 80 gone'], [], [], [ran()]],
  ['one that the server has', nothing, [], [], [ran({ IsSyn: '1' })]],
  ["a colleague's", nothing, [], [], [ran({ UserID: 8 })]],
  ['a film in a path', ['Completed - gone', 'Completed 0 gone'], [], [step(film)]],
  ['a download in a path', ['NOTSTARTED - /5', 'Not Started 0 /5'], [], [step(here)]],
  [
    'a download in the list',
    ['NOTSTARTED - /5', 'Not Started 0 /5'],
    [list({ IsDownloaded: '1', newUpdatedPath: '/5' })],
    [],
  ],
  ['a test of the same number', nothing, [], [step({ ...film, Step: 'ASSESSMENT' })]],
])('%s shows in all rows of the course: %s', (_, expected, ...files) => {
  expect(shown(...files)).toEqual(expected);
});
