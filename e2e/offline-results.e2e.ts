// What a phone has kept for the server, from the app's start to the server's own records.
import { expect, learner, test, type Domain } from './fixture';
import { keepLocalData } from './phone-files';

const stamp = '03/07/2027 09:05';
const colleague = { ...learner, id: 2, UserCode: 'kim' };

/** A run of course 5 in learning path 9, as the phone keeps it. */
const runOf = ({ id }: Domain, userID: number) => {
  // Both records need the same IDs, but under names that differ in spelling, so only the status
  // can spread this object. The assignment is 1009 for user 1 and 2009 for user 2.
  const common = { UserID: userID, DomainID: id, CourseID: 5, AssignmentID: userID * 1000 + 9 };
  const status = {
    ...common,
    Course_Status: 'Completed',
    Assessment_Status: 'Passed',
    AssessmentAttempts: 1,
    RawScore: '80',
    Suspend_Data: 'here',
    TotalTime: '00:05:00',
    CourseCompletion_Date: stamp,
    LastAccessed_Date: stamp,
    IsSyn: '0',
  };
  const tracking = {
    courseID: 5,
    userID,
    Ref_Domain_ID: id,
    AssignmentID: common.AssignmentID,
    cmiID: 1,
    communicationID: 1,
    scormItemID: 5,
    courseName: 'Fire',
    LessonStatus: 'passed',
    LessonLocation: '4',
    SuspendData: 'here',
    SessionTime: '00:05:00',
    TotalTime: '00:05:00',
    RawScore: '80',
    ExitType: 'suspend',
    LastAccessed_Date: stamp,
    IsSyn: '0',
  };
  // The two belong together: the tracking goes into scormTable, the status into the course status
  // tables.
  return { tracking, status };
};

test.use({
  phone: { system: 'android' },
  organisation: {
    users: [learner, colleague],
    data: {
      topics: [{ Topic_ID: 1, ParentID: 0, Topic_Name: 'Safety' }],
      courses: [
        {
          id: 5,
          topicId: 1,
          name: 'Fire',
          type: 'SCORM Course',
          launchURL: '/Courses/fire-safety',
        },
        { id: 6, topicId: 1, name: 'Film', type: 'Video Course' },
        { id: 7, topicId: 1, name: 'Plan', type: 'Single File Course' },
      ],
      learningPaths: [
        {
          REF_LP_ID: 9,
          LearningPath_Name: 'Path',
          steps: [5, 7].map((ModuleID) => ({ Step: 'ELEARNING', ModuleID })),
        },
      ],
    },
  },
});

test('all that waits on a phone reaches the server at the next start, and counts once', async ({
  page,
  domain,
  signIn,
}) => {
  await signIn();
  // Rows that wait for the server carry IsSyn "0". The row for course 5 in the course list spreads
  // this too, and sets its own "1" after it.
  const own = { Ref_UserId: learner.id, Ref_Domain_ID: domain.id, IsSyn: '0' };
  // Both learners have a run waiting, though only sam is signed in. Kim's must reach the server as
  // well.
  const runs = [learner, colleague].map(({ id }) => runOf(domain, id));
  await keepLocalData(page, {
    scormTable: runs.map(({ tracking }) => tracking),
    UserCourseStatusDetails: runs.map(({ status }) => status),
    UserCourseStatusDetailsHistory: runs.map(({ status }) => ({
      ...status,
      Ref_UserCSDetails_ID: 1,
    })),
    courseList: {
      topics: [],
      courses: [
        { ...own, id: 6, topicId: 1, courseStatus: 'Completed', TotalAccessTime: '00:02:00' },
        { ...own, id: 5, topicId: 1, IsSyn: '1', LearningPathIDs: '9,', updatedPersentage: true },
      ],
    },
    LPWithCourseDetails: [
      {
        ...own,
        Ref_LearningPath_ID: 9,
        StepDetails: [
          {
            ...own,
            ModuleID: 7,
            StepNo: 2,
            AssignmentID: 1009,
            Ref_LearningPath_ID: 9,
            Status: 'InProgress',
            ModuleStatus: 'Completed',
            AccessedTime: '7/3/2027 9:05:00 AM',
          },
        ],
      },
    ],
    OffileStoreLearningpathIDStatus: [
      {
        DomainID: domain.id,
        AssignmentID: 1009,
        LearningPathID: 9,
        Percentage: 100,
        Status: 'Completed',
        Ref_UserId: learner.id,
      },
    ],
    PointsTableList: [
      {
        Ref_User_ID: learner.id,
        Ref_Module_ID: 3,
        Ref_Domain_ID: domain.id,
        ModuleType: 'DOCUMENT DOWNLOAD',
        ModuleStatus: 'completed',
        CREATED_DATETIME: stamp,
        IsSyn: '0',
      },
    ],
  });

  // The server takes the results, but the app is closed before it hears of that.
  const call = 'POST v1/Synchronization/ScormCourse';
  await domain.answer(call, { lost: 'answer', times: 1 });
  await page.reload();
  // The reload must wait until the server has the call, or the lost answer wouldn't be put to the
  // test.
  await expect.poll(async () => (await domain.journal(call)).length).toBe(1);
  await page.reload();

  // Turns each run into one line, sorted so that the order of arrival doesn't matter. A missing
  // score joins as empty text, which is why "sam 6 Completed  00:02:00" has two spaces.
  const standing = async () => {
    const all = await domain.data<Record<string, unknown>[]>('runs');
    return (all ?? [])
      .map(({ user, course, courseStatus, raw, times }) =>
        [user, course, courseStatus, raw, Object.values(times as object).join()].join(' ').trim(),
      )
      .sort();
  };
  // Course 5 comes from the tracking and status tables, 6 from the course list and 7 from the
  // path's step. A second entry in a run's times would appear after a comma, so sending the
  // results twice mustn't add one.
  const expected = [
    'kim 5 Completed 80 00:05:00',
    'sam 5 Completed 80 00:05:00',
    'sam 6 Completed  00:02:00',
    'sam 7 Completed  7/3/2027 9:05:00 AM',
  ];
  await expect.poll(standing).toEqual(expected);
  // One waiting row of points must give one entry, even after two starts.
  await expect.poll(() => domain.data('earnedPoints')).toHaveLength(1);
  expect(await domain.data('pathProgress')).toMatchObject([
    { user: 'sam', path: 9, percentage: 100 },
  ]);

  // A third start shows that nothing is left to send. The call count stays at 2, one with its
  // answer lost and one answered, and the runs stay as they were.
  await page.reload();
  // The heading shows that the app has come up before the calls are counted.
  await expect(page.locator('h1').first()).toBeVisible();
  expect(await domain.journal(call)).toHaveLength(2);
  expect(await standing()).toEqual(expected);
});
