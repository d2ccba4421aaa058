/*
 * Runs `CourseLaunch` with the services around it against a fake browser window, a fake clock and
 * canned server answers. `setUp` puts one course into the page's state, a test launches it, then
 * moves the clock on or plays the part of the course window through `opened` and local storage.
 * What counts is which window opened, what the server was asked and what the learner sees.
 * `opened` and `open` are shared by the tests and reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { ModalService } from '@/appservices';
import { Outbox } from '@/core/learning/outbox';
import { signIn } from '@/core/testing';
import { readLaunchData } from '@/wire/launch-data';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { CourseLists } from '../../lists/course-lists';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { PathSteps } from '@/pages/shared/path-steps/path-steps.exports';
import { CourseDetailsState } from '../course-details-state';
import { CourseLoader } from '../course-loader';
import { Enrolment } from '../enrolment';
import { CourseLaunch } from './course-launch';
import { LaunchWindow } from '@/core/learning/launch/launch-window';

const scorm = {
  id: 5,
  topicId: 1,
  name: 'Fire',
  type: 'SCORM Course',
  launchURL: '/Courses/5',
  courseStartFile: 'index.html',
  courseStartDate: '01/01/2020',
  Course_Time: 90,
} as CourseRecord;

function setUp(course: Partial<CourseRecord> = {}, answers: Record<string, unknown> = {}) {
  // A test names only the fields in which its course differs from the SCORM one.
  const row = { ...scorm, ...course };
  const snapshot = { queryParamMap: convertToParamMap({ path: '7', join: 'true' }) };
  const session = signIn({
    session: {
      domainUrl: 'https://acme.example',
      domainProtoCol: 'https://',
      full_name: 'Ann|| B',
    },
    answers: { 'courses/Details': { courses: [row] }, ...answers },
    providers: [
      CourseDetailsState,
      CourseLaunch,
      CourseLists,
      CourseLoader,
      ElearnSharedDataService,
      Enrolment,
      LaunchWindow,
      PathSteps,
      { provide: ActivatedRoute, useValue: { snapshot } },
    ],
  });
  const state = TestBed.inject(CourseDetailsState);
  state.courseId = '5';
  state.topicId = '1';
  // The course is put in place without a request, so the requests for 'courses/Details' that tests
  // count below are reloads.
  state.course.set(row);
  const steps = TestBed.inject(PathSteps);
  return { ...session, state, steps, launch: TestBed.inject(CourseLaunch) };
}

/**
 * One object plays the window throughout. It is changed and never replaced, so the code under test
 * and the assertions look at the same one.
 */
const opened = { closed: false, opener: {} as unknown, location: { href: '' } };
const open = vi.fn<typeof window.open>();

beforeEach(() => {
  vi.useFakeTimers();
  // `location` needs a new object each time, or the address set by one test would still be there
  // in the next.
  Object.assign(opened, { closed: false, opener: {}, location: { href: '' } });
  // Closing has to set `closed`, as in a browser, because that is how a test sees that the app has
  // shut the window.
  Object.assign(opened, { focus: vi.fn(), close: vi.fn(() => (opened.closed = true)) });
  open.mockReset().mockReturnValue(opened as unknown as Window);
  vi.stubGlobal('open', open);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('an interactive course opens in the player, which learns who takes it', async () => {
  const { launch, asked } = setUp();
  await launch.launchCourse();
  const [address, name] = open.mock.calls[0]!;
  expect([address, name]).toEqual([
    expect.stringMatching(/^assets\/SCORM\/Launch\?t=\d+&data=/),
    'Course',
  ]);
  // The address carries the launch data after 'data='. The site, the launch folder and the start
  // file make up `url`, and the planned 90 minutes become '01:30:00'.
  expect(readLaunchData(String(address).split('data=')[1]!)).toMatchObject({
    student_name: 'Ann|| B',
    course_id: '5',
    url: 'https://acme.example/Courses/5/index.html',
    coursetype: 'SCORMCOURSE',
    SessionTimeSendByCourse: '01:30:00',
  });
  // Two seconds outlast the one-second timer that marks other people's pages. An interactive
  // course has nothing to mark, since `markAtLaunch` gives null for it.
  await vi.advanceTimersByTimeAsync(2000);
  expect(asked('courses/Status')).toEqual([]);
});

/** The media player has something to show. */
const showContent = (newValue = '5') =>
  dispatchEvent(new StorageEvent('storage', { key: 'shownContent', newValue }));

// The last row expects no request at all: a video that is already completed must not fall back to
// 'InProgress'.
it.each([
  ['Single File Course', 'https://acme.example/a.png', '', 'Completed'],
  ['Video Course', 'https://acme.example/a.mp4', '', 'InProgress'],
  ['Video Course', 'https://acme.example/a.mp4', 'Completed', undefined],
])('a %s (%s, %s) counts as %s', async (type, downloadURL, courseStatus, expected) => {
  const { launch, asked } = setUp({ type, downloadURL, courseStatus });
  await launch.launchCourse();
  expect(open.mock.calls[0]![0]).toMatch(/^assets\/SCORM\/LaunchMedia\?/);
  // Neither an empty value nor the id of another course, 6 instead of 5, may count as this course
  // being shown.
  showContent('');
  showContent('6');
  // A whole minute without the right signal shows that no timer marks content that the app's own
  // player shows.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked('courses/Status')).toEqual([]);
  showContent();
  // The second signal must change nothing: `shown` drops what it had to mark after the first.
  showContent();
  // Moving the clock by nothing still lets the waiting promises run.
  await vi.advanceTimersByTimeAsync(0);
  expect(asked('courses/Status').length).toBeLessThan(2);
  const [mark] = asked('courses/Status');
  expect((mark?.body as { Course_Status: string } | undefined)?.Course_Status).toBe(expected);
});

it("somebody else's page gets no way back to the app", async () => {
  const { launch } = setUp({
    type: 'Single File Course',
    downloadURL: 'https://acme.example/a.docx',
  });
  // The document opens at its own address and not inside the app's player page. The fake window
  // starts with an `opener`, so null proves that the launch has cut the tie.
  await launch.launchCourse();
  expect(open.mock.calls[0]![0]).toBe('https://acme.example/a.docx');
  expect(opened.opener).toBeNull();
});

it('a course that the browser does not open is not marked, and the learner is told', async () => {
  const { launch, asked } = setUp({ type: 'Single File Course', downloadURL: 'https://a/b.png' });
  const error = vi.spyOn(TestBed.inject(ModalService), 'error');
  // Browsers return null from `window.open` when they block a window. `launchCourse` then stops at
  // the problem, before it sets the timer for marking.
  open.mockReturnValue(null);
  await launch.launchCourse();
  await vi.advanceTimersByTimeAsync(2000);
  expect(error).toHaveBeenCalledWith('WINDOW_BLOCKED');
  expect(asked('courses/Status')).toEqual([]);
});

it('a document that the server could not take as read waits in the browser, and the page says so', async () => {
  // With both addresses failing, neither the first report nor the renewed sending gets through, so
  // the result has to stay in local storage.
  const { launch, state, steps } = setUp(
    { type: 'Single File Course', downloadURL: 'https://a/b.png' },
    { 'courses/Status': new Error('503'), 'Elearning/Status': new Error('503') },
  );
  await launch.launchCourse();
  showContent();
  await vi.advanceTimersByTimeAsync(0);
  expect(JSON.parse(localStorage.getItem('UserKeyValues')!)).toMatchObject({
    ended: { CourseID: 5, Status: 'COMPLETED', AccessedTime: '01:30:00' },
  });
  expect(state.results()).toBe('unsent');
  // Its learner is reading: the next step of the path must not take its place.
  expect(steps.showLPPopup_onReload).toBe(false);
});

it('a course of the future stays closed', async () => {
  const { launch } = setUp({ courseStartDate: '01/01/2999' });
  const alert = vi.fn();
  vi.stubGlobal('alert', alert);
  // The date check comes before everything else in `launchCourse`, so not even an empty window may
  // appear.
  await launch.launchCourse();
  expect(alert).toHaveBeenCalledWith(
    expect.stringContaining('The course start date is 01/01/2999 .'),
  );
  expect(open).not.toHaveBeenCalled();
});

describe('a learning path that is not the learner’s own', () => {
  it('takes them in while the window, which only the click can open, waits', async () => {
    const { launch, steps, asked } = setUp({}, { 'Catalogue/Enroll': 'MODULEENROLLED' });
    steps.enter();
    // Not awaited on purpose: the window must be there before the first answer of the server, as
    // browsers tie the right to open one to the click. It opens with an empty address for now.
    const launched = launch.launchCourse();
    expect(open.mock.calls).toEqual([['', 'Course', expect.anything()]]);
    await launched;
    // The path, 7 from the page's query, goes before the course, 5. `enrollcourse` asks for the
    // course only when the path has reported no problem.
    expect(asked('Catalogue/Enroll').map(({ body }) => body)).toEqual([
      { DomainID: '1', Module_ID: '7', ModuleType: 'LearningPath' },
      { DomainID: '1', Module_ID: '5', ModuleType: 'Elearn' },
    ]);
    // The waiting window gets its address through `location`, once the learner is in.
    expect(opened.location.href).toMatch(/assets\/SCORM\/Launch\?/);
  });

  it.each([
    [new Error('503'), 'ENROL_FAILED'],
    ['NO SEATS', 'ENROLLATTEMPTSEXCEEDED'],
  ])('closes the window again when the answer is "%s"', async (answer, text) => {
    const { launch, steps, asked } = setUp({}, { 'Catalogue/Enroll': answer });
    const error = vi.spyOn(TestBed.inject(ModalService), 'error');
    steps.enter();
    await launch.launchCourse();
    await vi.advanceTimersByTimeAsync(2000);
    expect(opened).toMatchObject({ closed: true, location: { href: '' } });
    // Exactly one message: `Enrolment` has told the learner, and `launchCourse` returns without
    // adding a problem of its own.
    expect(error.mock.calls).toEqual([[text]]);
    expect([...asked('courses/Status'), ...asked('Elearn')]).toEqual([]);
  });
});

describe('when the course window ends', () => {
  it('because the course asks for it, the window is closed and the course read again', async () => {
    const { launch, asked } = setUp();
    await launch.launchCourse();
    // The test speaks for the course here, which asks to be closed through the local storage that
    // it shares with the app.
    localStorage.setItem('shouldClose', 'yes');
    await vi.advanceTimersByTimeAsync(1500);
    expect(opened.closed).toBe(true);
    expect(asked('courses/Details')).toHaveLength(1);
    expect(localStorage.getItem('shouldClose')).toBe('no');
  });

  it('results that are slow to arrive show as soon as they have', async () => {
    const { launch, state, asked } = setUp();
    // Runs on the fake clock: the results arrive at 5 seconds. The first look, at 3, finds the
    // page read once and the results under way; the second, at 6, finds it read again.
    const late = new Promise<void>((resolve) => setTimeout(resolve, 5000));
    vi.spyOn(TestBed.inject(Outbox), 'send').mockReturnValue(late);
    await launch.launchCourse();
    opened.closed = true;
    await vi.advanceTimersByTimeAsync(3000);
    expect(asked('courses/Details')).toHaveLength(1);
    expect(state.results()).toBe('on their way');
    await vi.advanceTimersByTimeAsync(3000);
    expect(asked('courses/Details')).toHaveLength(2);
    expect(state.results()).toBe('sent');
  });

  it('values that it left behind go one by one, and those that fail stay', async () => {
    const { launch, asked } = setUp({}, { 'Scorm/Parameter': new Error('offline') });
    await launch.launchCourse();
    // One value of the course, a session of 12 minutes and 5 seconds, is still unsent when the
    // window closes.
    localStorage.setItem('pending_SCORM_data', '{"cmi.core.session_time":"00:12:05"}');
    opened.closed = true;
    await vi.advanceTimersByTimeAsync(1500);
    expect(asked('Scorm/Parameter')).toHaveLength(3);
    expect(asked('Scorm/Parameter')[0]!.body).toMatchObject({
      parameter: 'cmi.core.session_time',
      value: '00:12:05',
    });
    // A value may leave this store only when the server has taken it, or the learner's time would
    // be lost.
    expect(localStorage.getItem('pending_SCORM_data')).toContain('00:12:05');
    expect(localStorage.getItem('APIError')).toBe('net::ERR_INTERNET_DISCONNECTED - from app');
  });
});
