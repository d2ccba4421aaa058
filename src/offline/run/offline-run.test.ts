/*
 * Plays downloaded courses in the real component and checks what a run leaves in the phone's
 * files. `start` signs in, seeds the files, goes offline and puts the component on the page;
 * `open` begins a run, `tell` speaks to the run time as the course would, and `leave` presses back
 * and waits for `ended`. The tests then read four lists: tracking rows, courses, history and
 * current statuses. Sums of time and attempts build on the seeded hour and single attempt. Later
 * tests make the phone full, the server fail or the app close midway.
 */
import { TestBed } from '@angular/core/testing';
import { CommonService, ModalService } from '@/appservices';
import { Events } from '@/core/events';
import { IdleWatch } from '@/core/session/idle-watch';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import type { StandInDevice } from '@/device/stand-in/stand-in-device';
import { providePhone } from '@/device/testing';
import { LocalStore } from '../store/local-store';
import type { FileName, LocalFiles } from '../store/records';
import type { ScormLaunch } from './offline-run';
import { CourseStore } from '../store/course-store';
import { OfflineRunComponent } from './offline-run.component';
import type { scormApi } from './scorm-api';

const call = 'Synchronization/ScormCourse';

/**
 * The zero ids are replaced at the first write by the next free ones. `IsSyn` starts at '1', so a
 * '0' afterwards shows that the run has marked the row for sending.
 */
const row = {
  courseID: 5,
  userID: '7',
  AssignmentID: 0,
  cmiID: 0,
  communicationID: 0,
  LessonStatus: 'incomplete',
  TotalTime: '01:00:00',
  IsSyn: '1',
};
const course = {
  id: 5,
  Ref_UserId: '7',
  Ref_Domain_ID: '1',
  Active: '1',
  courseStatus: 'In Progress',
  Score: 40,
  assessmentAttempts: 1,
  newUpdatedPath: 'x',
};
const step = {
  Step: 'ELEARNING',
  ModuleID: 5,
  AssignmentID: 12,
  Ref_UserId: '7',
  Ref_Domain_ID: '1',
  ModuleStatus: 'NOTSTARTED',
  ModuleScore: '-',
};
const path = { Ref_LearningPath_ID: 9, Ref_UserId: '7', Ref_Domain_ID: '1' };

/**
 * Every list holds neighbours that differ in one respect, such as learner, course, assignment,
 * kind of step or path, so that a write reaching too far shows up.
 */
const stored = {
  'scormTable.json': [
    row,
    { ...row, AssignmentID: 12 },
    { ...row, userID: '8', cmiID: 30, communicationID: 40 },
  ],
  // Once for each of its topics.
  'courseList.json': { topics: [], courses: [course, { ...course, topicId: 2 }, { id: 6 }] },
  'LPWithCourseDetails.json': [
    { ...path, StepDetails: [step, { ...step, ModuleID: 6 }, { ...step, Step: 'ASSESSMENT' }] },
    { ...path, Ref_LearningPath_ID: 8, StepDetails: [step] },
  ],
  'UserCourseStatusDetailsHistory.json': [{ Ref_UserCSDetails_ID: 9, CourseID: 6, UserID: '7' }],
} as unknown as LocalFiles;

async function start({
  system = 'android' as 'android' | 'ios',
  files = stored as Partial<LocalFiles>,
  answers = {} as Record<string, unknown>,
} = {}) {
  const { asked } = signIn({
    session: { UserAccountID: '7', UserCode: 'sam', full_name: 'Sam Rivers' },
    answers,
    providers: [providePhone({ system })],
  });
  const device = TestBed.inject(Device) as StandInDevice;
  const store = TestBed.inject(LocalStore);
  for (const [name, value] of Object.entries(files)) {
    // A copy, since the tests share `stored` and later compare against it.
    await store.change(name as keyof LocalFiles, () => structuredClone(value));
  }
  const common = TestBed.inject(CommonService);
  common.isOnline = false;
  const told = vi.spyOn(TestBed.inject(ModalService), 'error').mockReturnValue();

  const page = TestBed.createComponent(OfflineRunComponent);
  // An iframe has a `contentWindow` only while it is in the document, and `frame` looks for it
  // there.
  document.body.append(page.nativeElement as HTMLElement);
  await page.whenStable();
  const ended = vi.fn();
  page.componentInstance.ended.subscribe(ended);

  const frame = () => document.querySelector<HTMLIFrameElement>('#offlinecourseHolder');
  const read = async () => {
    const [tracking, list, history, statuses] = await Promise.all([
      store.read('scormTable.json'),
      store.read('courseList.json'),
      store.read('UserCourseStatusDetailsHistory.json'),
      store.read('UserCourseStatusDetails.json'),
    ]);
    return { tracking, courses: list.courses, history, statuses };
  };
  return {
    answers,
    asked,
    common,
    device,
    ended,
    frame,
    page,
    read,
    store,
    told,
    // The folder ends in '#', so what follows it is a mere fragment and the frame shows a blank
    // page without needing any file.
    open: (launch: Partial<ScormLaunch> = {}) =>
      page.componentInstance.initOffline({
        host: 'course page',
        id: 5,
        name: 'Fire safety',
        folder: 'about:blank#',
        startFile: 'index.html',
        ...launch,
      }),
    /** What the content says to its run time. */
    tell: (values: Record<string, unknown>) => {
      // SCORM content looks for its run time under this name on a window above it. With no values,
      // `tell` just hands over that object.
      const { API } = window as unknown as { API: ReturnType<typeof scormApi> };
      for (const [element, value] of Object.entries(values)) {
        expect(API.LMSSetValue(`cmi.core.${element}`, value)).toBe('true');
      }
      return API;
    },
    // Waits for any call of `ended`, so a test that leaves twice has to clear the mock in between.
    leave: async () => {
      device.control.pressBack();
      await vi.waitFor(() => expect(ended).toHaveBeenCalled());
    },
  };
}

// The host elements were added to the body by hand; one left behind would give the next test's
// `frame` an old iframe.
afterEach(() => document.querySelectorAll('app-offline-run').forEach((run) => run.remove()));

describe('a run of a downloaded course', () => {
  it('fills the rows of the course and leaves all others', async () => {
    const { frame, leave, open, read, tell } = await start();
    expect(await open()).toBe(true);
    tell({ lesson_status: 'passed', 'score.raw': 80, session_time: '00:20:30', exit: 'suspend' });
    await leave();
    expect(frame()).toBeNull();
    const { tracking, courses, history, statuses } = await read();
    // The run adds its 20:30 to the stored hour. Its ids follow the highest in the whole file,
    // learner 8's 30 and 40, which gives 31 and 41.
    const own = {
      LessonStatus: 'passed',
      RawScore: '80',
      SessionTime: '00:20:30',
      TotalTime: '01:20:30',
      ExitType: 'suspend',
      cmiID: 31,
      communicationID: 41,
      IsSyn: '0',
    };
    // Opened from the course page without an assignment, the run fills both of the learner's rows
    // for course 5.
    expect(tracking).toMatchObject([own, own, stored['scormTable.json'][2]!]);
    const done = {
      courseStatus: 'Completed',
      Score: '80',
      assessmentAttempts: 2,
      assessmentStatus: 'Passed',
      TotalAccessTime: '01:20:30',
      updatedPersentage: true,
      newUpdatedPath: 'x',
    };
    expect(courses).toMatchObject([done, { ...done, topicId: 2 }, { id: 6 }]);
    const status = { CourseID: 5, UserID: '7', DomainID: '1', AssessmentAttempts: 2, IsSyn: '0' };
    // The history gets a record for this run alone, numbered 10 after the 9 in the file and
    // holding just its 20:30. The status below holds the total instead.
    expect(history).toMatchObject([
      { CourseID: 6 },
      { ...status, Ref_UserCSDetails_ID: 10, Course_Status: 'passed', TotalTime: '00:20:30' },
    ]);
    expect(statuses).toMatchObject([
      { ...status, Course_Status: 'Passed', TotalTime: '01:20:30', RawScore: '80' },
    ]);
  });

  it('of a step belongs to its assignment and its path', async () => {
    const { leave, open, read, store, tell } = await start();
    await open({ host: 'path player', assignmentId: 12, learningPathId: 9 });
    // The time is an ISO 8601 duration here, and five minutes turn the hour into 01:05:00 in the
    // row of assignment 12 alone.
    tell({ lesson_status: 'incomplete', session_time: 'PT5M' });
    expect(tell({}).LMSGetValue('cmi.core.student_id')).toBe('sam');
    await leave();
    const { tracking, courses, statuses } = await read();
    expect(tracking.map(({ TotalTime }) => TotalTime)).toEqual([
      '01:00:00',
      '01:05:00',
      '01:00:00',
    ]);
    expect(statuses).toMatchObject([{ AssignmentID: 12, Course_Status: 'Inprogress' }]);
    // A step's result goes to its path; the course in the list stays as it was.
    expect(courses).toEqual(stored['courseList.json'].courses);
    const paths = await store.read('LPWithCourseDetails.json');
    // Of four steps one changes: module 5, of kind ELEARNING, in path 9. Path 8 holds the same
    // module and keeps its state.
    expect(paths.map(({ StepDetails }) => StepDetails.map((one) => one.ModuleStatus))).toEqual([
      ['Inprogress', 'NOTSTARTED', 'NOTSTARTED'],
      ['NOTSTARTED'],
    ]);
  });

  it('counts its time and its attempt once, however often it is written', async () => {
    const { device, leave, open, read, store, tell } = await start();
    await open();
    tell({ 'score.raw': 80, session_time: '00:10:00' });
    // Pausing writes the results so far while the run goes on.
    device.control.pause();
    await vi.waitFor(async () => expect((await read()).statuses).toHaveLength(1));
    // An app that is closed now has all of it.
    expect(await read()).toMatchObject({
      tracking: [{ TotalTime: '01:10:00', IsSyn: '0' }, {}, {}],
      statuses: [{ AssessmentAttempts: 2, RawScore: '80' }],
      history: [{}, { TotalTime: '00:10:00' }],
    });
    // The long list is written at the end alone, and says it all the same.
    expect((await read()).courses).toEqual(stored['courseList.json'].courses);
    // The list read through `CourseStore` already shows the new score, although the file behind it
    // still has the old one.
    expect((await TestBed.inject(CourseStore).list()).courses[0]).toMatchObject({ Score: '80' });
    // Meanwhile the server takes it, and a download ends.
    await store.change('scormTable.json', (rows) => rows.map((one) => ({ ...one, IsSyn: '1' })));
    // The download mark has to survive the end of the run, which therefore may change only its own
    // fields in the row as it then stands.
    await store.change('courseList.json', (list) => ({
      ...list,
      courses: list.courses.map((one) => ({ ...one, IsDownloaded: '1' })),
    }));
    tell({ 'score.raw': 70, session_time: '00:15:00' });
    await leave();
    const { tracking, courses, history, statuses } = await read();
    // Both writes start from the hour found at the opening: 01:00 plus 15 minutes. Adding to the
    // row written at the pause would give 01:25:00.
    expect(tracking[0]).toMatchObject({ TotalTime: '01:15:00', IsSyn: '0' });
    expect(courses[0]).toMatchObject({ assessmentAttempts: 2, Score: '70', IsDownloaded: '1' });
    // The second write replaces the run's history record and status, so the attempt stays at 2.
    expect([history.length, statuses.length]).toEqual([2, 1]);
    expect(history[1]).toMatchObject({ TotalTime: '00:15:00', AssessmentAttempts: 2 });
  });

  it('has its minutes also when the app is closed before the course has told them', async () => {
    const { device, open, read } = await start();
    // The phone has its date from the network, and may set it right meanwhile.
    const date = vi.spyOn(Date, 'now').mockReturnValue(0);
    const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
    await open();
    const pass = (minutes: number) => clock.mockReturnValue(performance.now() + minutes * 60_000);
    pass(5);
    device.control.pause();
    // Ten hours in the background do not count: 5 minutes before the pause and 2 after the resume
    // make 01:07:00.
    pass(600);
    device.control.resume();
    pass(2);
    device.control.pause();
    clock.mockRestore();
    date.mockRestore();
    await vi.waitFor(async () => expect((await read()).tracking[0]!.TotalTime).toBe('01:07:00'));
  });

  it('goes on from one that ended with the app', async () => {
    const closed = await start();
    await closed.open();
    closed.tell({ lesson_status: 'passed', 'score.raw': 80 });
    closed.device.control.pause();
    await vi.waitFor(async () => expect((await closed.read()).statuses).toHaveLength(1));
    // The seeds have no status file, as the run itself creates it. It has to go along, because the
    // pause put the score there and not in the course list.
    const names = Object.keys(stored).concat('UserCourseStatusDetails.json') as FileName[];
    const files = await Promise.all(
      names.map(async (name) => [name, await closed.store.read(name)] as const),
    );
    TestBed.resetTestingModule();

    const { leave, open, read, tell } = await start({ files: Object.fromEntries(files) });
    await open();
    // A worse result does not take back a better one: the course stays completed with 80, while
    // the attempts go from 2 to 3.
    tell({ lesson_status: 'failed', 'score.raw': 30 });
    await leave();
    const { courses, statuses } = await read();
    expect(courses[0]).toMatchObject({
      courseStatus: 'Completed',
      Score: '80',
      assessmentAttempts: 3,
    });
    expect(statuses).toMatchObject([
      { Course_Status: 'Passed', RawScore: '80', AssessmentAttempts: 3 },
    ]);
  });

  it('hears the last words of its content, also when the page is left', async () => {
    const { ended, frame, open, page, read, tell } = await start();
    await open();
    const content = frame()!.contentWindow!;
    // Many courses report their time only as they unload, so the run has to hear this before it
    // takes its final values.
    content.onbeforeunload = () => void tell({ session_time: '00:30:00' });
    page.destroy();
    await vi.waitFor(async () => expect((await read()).statuses).toHaveLength(1));
    expect((await read()).tracking[0]!.TotalTime).toBe('01:30:00');
    // The component is destroyed, and its output has no listener left; the results are stored
    // nonetheless.
    expect(ended).not.toHaveBeenCalled();
  });

  it('keeps the day on which the course was completed', async () => {
    const first = await start();
    await first.open();
    first.tell({ lesson_status: 'completed' });
    await first.leave();
    const { CourseCompletion_Date } = (await first.read()).statuses[0]!;
    expect(CourseCompletion_Date).not.toBe('');
    // Without this the second `leave` would be satisfied by the first run's call and read the
    // files too early.
    first.ended.mockClear();
    await first.open();
    await first.leave();
    const { history, statuses } = await first.read();
    // Three records carry the date: the history of both runs, without the seeded one of course 6,
    // and the one current status.
    expect([...history.slice(1), ...statuses].map((one) => one.CourseCompletion_Date)).toEqual(
      Array(3).fill(CourseCompletion_Date),
    );
  });

  it('keeps the session awake while the learner works in it', async () => {
    const { frame, open } = await start();
    const noticed = vi.spyOn(TestBed.inject(IdleWatch), 'noticed');
    await open();
    frame()!.dispatchEvent(new Event('load'));
    // Drops what opening and loading may have reported, so that the single call counted is the
    // touch inside the content.
    noticed.mockClear();
    frame()!.contentWindow!.dispatchEvent(new Event('pointerdown'));
    expect(noticed).toHaveBeenCalledOnce();
  });

  it('is not lost when other rows take the place of its own', async () => {
    const { leave, open, read, store, tell } = await start();
    await open();
    tell({ lesson_status: 'completed' });
    // Stands for a list that is replaced during the run. Both of the learner's own rows come back
    // from what the run holds; the row of learner 8 does not.
    await store.change('scormTable.json', () => []);
    await store.change('courseList.json', () => ({ topics: [], courses: [] }));
    await leave();
    const { tracking, statuses } = await read();
    expect(tracking).toMatchObject([{ LessonStatus: 'completed', IsSyn: '0' }, {}]);
    expect(statuses).toMatchObject([{ Course_Status: 'Completed' }]);
  });
});

describe('a run that a full phone can not take', () => {
  const fill = (device: StandInDevice) =>
    vi.spyOn(device.files, 'write').mockRejectedValue(new Error('The phone is full.'));
  beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

  it('goes to the server at once', async () => {
    const { asked, common, device, leave, open, tell, told } = await start({
      answers: { [call]: [] },
    });
    await open();
    tell({ lesson_status: 'completed' });
    common.isOnline = true;
    // Writing fails only from here on, after the run has opened on rows that were stored.
    fill(device);
    await leave();
    expect(told).not.toHaveBeenCalled();
    // Both tracking rows travel, and the history of the run is nested in the course details of the
    // first.
    expect(asked(call)[0]!.body).toMatchObject({
      Communication: [{ LessonStatus: 'completed', CourseDetails: [{ CourseHistory: [{}] }] }, {}],
    });
  });

  it('waits for room or a network, and the learner knows', async () => {
    const { device, leave, open, read, tell, told } = await start({ answers: { [call]: 'No.' } });
    await open();
    tell({ lesson_status: 'completed', session_time: '00:01:00' });
    const full = fill(device);
    await leave();
    expect(told).toHaveBeenCalledExactlyOnceWith('RESULT_NOT_STORED');
    full.mockRestore();
    // The app still counts as offline, so this event only prompts another try, and the result
    // lands on the phone now that it has room.
    TestBed.inject(Events).publish('network:online');
    await vi.waitFor(async () => expect((await read()).statuses).toHaveLength(1));
    expect((await read()).tracking[0]!.TotalTime).toBe('01:01:00');
  });
});

it('only the button ends a run on iOS, elsewhere the course can', async () => {
  const ios = await start({ system: 'ios' });
  await ios.open();
  // The course gets its 'true' either way, as content may take anything else for an error, but on
  // iOS the frame stays open.
  expect(ios.tell({}).LMSFinish()).toBe('true');
  await ios.page.whenStable();
  expect(ios.frame()).not.toBeNull();
  ios.page.nativeElement.querySelector('button').click();
  await vi.waitFor(() => expect(ios.ended).toHaveBeenCalledOnce());
  TestBed.resetTestingModule();

  const android = await start();
  await android.open();
  const api = android.tell({});
  api.LMSFinish();
  // Courses may finish more than once, on a button and again on unload; the page hears of one end.
  api.LMSFinish();
  await vi.waitFor(() => expect(android.ended).toHaveBeenCalledOnce());
  expect(android.page.nativeElement.querySelector('button')).toBeNull();
});

it('the page hears of the end although sending fails', async () => {
  const { asked, common, ended, leave, open, read } = await start({
    answers: { [call]: new Error('late') },
  });
  vi.spyOn(console, 'warn').mockReturnValue();
  await open();
  common.isOnline = true;
  await leave();
  expect(asked(call).length).toBeGreaterThan(0);
  expect(ended).toHaveBeenCalledOnce();
  // The results were stored before the sending failed, and '0' keeps them waiting for the next
  // time.
  expect((await read()).tracking[0]!.IsSyn).toBe('0');
});

it('a course without tracking rows fetches them first', async () => {
  const { common, open, told } = await start({
    files: {},
    answers: { OfflineInitialize: stored['scormTable.json'] },
  });
  // Offline with no rows there is nothing to start from, so the learner is told. Once online, the
  // same call fetches them and plays.
  expect(await open()).toBe(false);
  expect(told).toHaveBeenCalledWith('Please connect to Internet and try again.');
  common.isOnline = true;
  expect(await open()).toBe(true);
});
