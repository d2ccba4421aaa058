/**
 * Drives the offline adapter as a course would, through the API object that the script puts on the
 * window. Each host fills local storage with tables, loads the script afresh and calls setData,
 * which has to come before any value is read or set. The tests then compare the stored tables with
 * what the calls should have left there.
 */
interface Adapter {
  API: Record<
    'LMSGetValue' | 'LMSSetValue' | 'LMSFinish' | 'LMSGetLastError',
    (...given: unknown[]) => string
  >;
  setData: (courseId: unknown, userId: unknown, domainId: unknown) => void;
}

/**
 * The ids are numbers here but texts in the course and in setData, so rows have to match across
 * both types.
 */
const row = { courseID: 5, userID: 3, cmiID: 0, communicationID: 2, TotalTime: '00:00:00' };
const course = { id: '5', Ref_UserId: '3', courseStatus: 'InProgress', assessmentAttempts: 2 };

async function host(tables: Record<string, unknown> = {}) {
  localStorage.clear();
  const stored = {
    scormTable: [row, { courseID: 6, userID: 3, cmiID: 8, communicationID: 9 }],
    coursedata: { courses: [course, { id: 6, Ref_UserId: 3 }], topics: [1] },
    UserCourseStatusDetails: [],
    UserCourseStatusDetailsHistory: [{ Ref_UserCSDetails_ID: 9 }, { Ref_UserCSDetails_ID: 1 }],
    ...tables,
  };
  for (const [key, value] of Object.entries(stored)) {
    // A table given as null is left out of storage altogether, which is how a test makes one
    // missing.
    if (value) localStorage.setItem(key, JSON.stringify(value));
  }
  Object.assign(window, { getGameData: () => 1, saveGameData: () => 2 });
  // Without this the import would return the module already loaded, and its script would not run
  // again for the new tables.
  vi.resetModules();
  await import('./script');
  const { API, setData } = window as unknown as Adapter;
  setData('5', '3', '1');
  return {
    get: (element: string) => API.LMSGetValue(`cmi.core.${element}`),
    set: (element: string, value: unknown) => API.LMSSetValue(`cmi.core.${element}`, value),
    finish: () => API.LMSFinish(''),
    table: (name: string): unknown => JSON.parse(localStorage.getItem(name)!),
  };
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
});

it('a course finds where it stands, and each value is stored at once', async () => {
  const { get, set, table } = await host();
  const read = ['lesson_status', 'total_time', 'student_name', 'cmiID', 'communicationID'];
  // Both numbers follow the highest in the table, 8 and 9, although the row began with 0 and 2.
  // The name was never stored and reads as an empty text.
  expect(read.map(get)).toEqual(['incomplete', '00:00:00', '', '9', '10']);
  expect(table('UserCourseStatusDetails')).toMatchObject([{ Course_Status: 'incomplete' }]);
  // The new entry gets 10, one above the highest number, not one above the last row's 1.
  expect(table('UserCourseStatusDetailsHistory')).toMatchObject([
    {},
    {},
    { Ref_UserCSDetails_ID: 10, CourseID: '5' },
  ]);
  set('score.raw', 80);
  // The latest score replaces the earlier one even when it is lower.
  set('score.raw', 70);
  set('session_time', '01:75:30.5');
  expect(table('scormTable')).toMatchObject([
    { cmiID: 9, RawScore: 70, SessionTime: '01:75:30.5', IsSyn: '0' },
    { cmiID: 8 },
  ]);
  expect(table('coursedata')).toMatchObject({ courses: [{ Score: 70 }, {}], topics: [1] });
  expect(localStorage.getItem('getScore')).toBe('false');
});

// A course that was already passed stays completed after a failed run. The status is compared
// without regard to case.
it.each([
  ['failed', 'InProgress', 'Inprogress'],
  ['failed', 'passed', 'Completed'],
  ['PASSED', null, 'Completed'],
])('a run that ends %s on a course that was %s makes it %s, once', async (...statuses) => {
  const [status, courseStatus, expected] = statuses;
  const { finish, set, table } = await host({
    coursedata: { courses: [{ ...course, courseStatus }] },
  });
  set('lesson_status', status);
  set('session_time', '01:75:30.5');
  // The second finish must add nothing, or the total would be 04:31:00.
  for (let times = 0; times < 2; times++) expect(finish()).toBe('true');
  // The 75 minutes carry over into the hours and the half second is dropped.
  const total = '02:15:30';
  expect(table('scormTable')).toMatchObject([{ TotalTime: total, LessonStatus: status }, {}]);
  expect(table('coursedata')).toMatchObject({
    courses: [{ courseStatus: expected, TotalAccessTime: total }],
  });
  const result = { Course_Status: status, TotalTime: total, AssessmentAttempts: 2, IsSyn: '0' };
  expect(table('UserCourseStatusDetails')).toMatchObject([result]);
  expect(table('UserCourseStatusDetailsHistory')).toMatchObject([{}, {}, result]);
  expect(localStorage.getItem('shouldClose')).toBe('yes');
});

// The course still hears "true" from each call; only the shouldClose mark stays away. The first
// case lacks a table, the second the row that tracks the course.
it('a missing table or row stops nothing but the recording', async () => {
  const { finish, set } = await host({ UserCourseStatusDetails: null });
  expect([set('lesson_status', 'passed'), finish()]).toEqual(['true', 'true']);
  expect(localStorage.getItem('shouldClose')).toBeNull();
  const unknown = await host({ scormTable: [] });
  expect([unknown.set('lesson_status', 'passed'), unknown.finish()]).toEqual(['true', 'true']);
  expect(localStorage.getItem('shouldClose')).toBeNull();
});
