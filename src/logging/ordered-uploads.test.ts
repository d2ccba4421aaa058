import { startLogging } from './testing';

// Fetched on demand, which takes longer than the tests' clock.
beforeAll(() => import('./ordered-uploads'));

const mine = { Ref_UserId: 5, Ref_Domain_ID: '7' };
const colleague = { Ref_UserId: 6, Ref_Domain_ID: '7' };
/** The same account number in another organisation. */
const namesake = { Ref_UserId: 5, Ref_Domain_ID: '8' };
const everybody = [colleague, mine, namesake];

const start = (files: Record<string, unknown>) => {
  const session = { UserAccountID: '5', UserCode: 'ann', domainID: '7' };
  const test = startLogging({ machine: { isPhone: true }, session });
  for (const [name, value] of Object.entries(files)) {
    test.files.set(`data/LocalDB/${name}`, test.storage.encrypt(JSON.stringify(value)));
  }
  const upload = async () => {
    const { request } = await vi.waitFor(() =>
      test.http.expectOne(({ url }) => url.includes('/v1/User/APIResponse')),
    );
    const data = (request.body as FormData).get('UserResponseData') as string;
    return { request, content: JSON.parse(data) as unknown };
  };
  return { ...test, upload };
};

const event = (UserCode: string | null, CurrentDomainID: string) => ({ UserCode, CurrentDomainID });

it.each([
  ['CourseData', 'courseList.json', { topics: everybody, courses: [namesake] }],
  ['LibraryData', 'libraryList.json', { topics: everybody, courses: [namesake] }],
  ['LPData', 'LPWithCourseDetails.json', everybody],
  [
    'OfflineLoggedData',
    'localLogData.json',
    [event('ann', '7'), event('bob', '7'), event('ann', '8'), event(null, '7')],
  ],
] as const)('%s brings the server only what is the learner’s', async (kind, name, stored) => {
  const { logging, upload } = start({ [name]: stored });
  void logging.SendJSONData(kind);
  const left = {
    CourseData: { topics: [mine], courses: [] },
    LibraryData: { topics: [mine], courses: [] },
    LPData: [mine],
    OfflineLoggedData: [event('ann', '7'), event(null, '7')],
  };
  expect((await upload()).content).toEqual(left[kind]);
});

it('runs go with their own status, signed for their learner, who has signed out by then', async () => {
  const run = { courseID: 1, userID: 5, Ref_Domain_ID: 7 };
  const status = { CourseID: 1, UserID: 5, DomainID: 7, Course_Status: 'Completed' };
  const { files, logging, storage, upload } = start({
    'scormTable.json': [{ ...run, Ref_Domain_ID: 8 }, { ...run, userID: 6 }, run],
    'UserCourseStatusDetails.json': [{ ...status, DomainID: 8, Course_Status: 'Failed' }, status],
    'UserCourseStatusDetailsHistory.json': [],
  });
  const { readText } = files;
  files.readText = (address) => {
    storage.clear();
    return readText(address);
  };
  void logging.SendScormData();
  const { request, content } = await upload();
  expect(content).toMatchObject([
    { UserID: 5, DomainID: 7, CourseDetails: [{ Course_Status: 'Completed' }] },
  ]);
  expect(request.url).toContain('?DomainID=7&UserCode=ann&');
  expect(request.headers.get('authorization')).toMatch(/^amx ann:/);
});
