import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import {
  AppSessionObject,
  CommonService,
  EncryptedStorage,
  enAppSession,
  ModalService,
} from '@/appservices';
import { Events } from '@/core/events';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { CourseStore } from '../store/course-store';
import { LocalStore } from '../store/local-store';
import type { LocalCourse, LocalPath } from '../store/records';
import { OfflineLaunch } from './offline-launch';
import type { OfflineRunComponent } from './offline-run.component';

/**
 * The three options shape the server: offline, refusing, or online but never answering. Besides
 * returning the results, each call checks that the row of learner 8 is untouched and that both
 * rows of the course changed alike.
 */
async function launch(
  given: Partial<LocalCourse>,
  { isOnline = false, refuses = false, isSilent = false } = {},
) {
  signIn({ providers: [providePhone()] });
  const { files, windows } = TestBed.inject(Device);
  // The plus sign is there for the media player's address, where it has to arrive as %2B.
  const path = `${files.dataDirectory}downloads/a+b.mp4`;
  await files.write(path, 'film');
  const course = {
    id: 5,
    Ref_UserId: '7',
    Ref_Domain_ID: '1',
    type: 'Video Course',
    Course_Time: 90,
    courseStatus: 'NOTSTARTED',
    Active: '1',
    IsDownloaded: '1',
    newUpdatedPath: path,
    IsSyn: '1',
    ...given,
  } as LocalCourse;
  const other = { ...course, Ref_UserId: '8', newUpdatedPath: 'elsewhere' };
  const store = TestBed.inject(LocalStore);
  // A course is listed once for each of its topics, so a change that reached only the first match
  // would leave the second row behind.
  await store.change('courseList.json', () => ({
    topics: [],
    courses: [course, { ...course, topicId: 2 }, other],
  }));
  TestBed.inject(CommonService).isOnline = isOnline;
  const told = vi.spyOn(TestBed.inject(ModalService), 'error').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  const openInApp = vi
    .spyOn(windows, 'openInApp')
    .mockReturnValue({ exit: of(undefined) } as never);
  const openWith = vi.spyOn(files, 'openWith').mockResolvedValue();
  const initOffline = vi.fn();
  // When silent, the promise never settles, because `isSilent ||` skips the call of `answer`.
  const setCompletion = vi.fn(() =>
    refuses
      ? Promise.reject(new Error('late'))
      : new Promise<void>((answer) => isSilent || answer()),
  );
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const launched = TestBed.inject(OfflineLaunch).OfflinelaunchCourse(5, {
    player: { initOffline } as unknown as OfflineRunComponent,
    p_LastAccessedDate: '1/1/2027 9:00:00 AM',
    setCompletion,
    reload: vi.fn(),
  });
  // A launch gives the server 2000 ms to answer, so 3000 ms is enough to end the wait for a silent
  // one.
  await vi.advanceTimersByTimeAsync(3000);
  vi.useRealTimers();
  await launched;
  const { courses } = await store.read('courseList.json');
  expect(courses[2]).toEqual(other);
  expect(courses[1]).toEqual({ ...courses[0], topicId: 2 });
  return { course: courses[0]!, told, openInApp, openWith, initOffline, setCompletion };
}

/**
 * The planned 90 minutes become '01:30:00', whatever time the learner really spent. `AccessedTime`
 * is the moment the page was opened, as passed in `p_LastAccessedDate`.
 */
const done = {
  courseStatus: 'Completed',
  IsSyn: '0',
  TotalAccessTime: '01:30:00',
  AccessedTime: '1/1/2027 9:00:00 AM',
  // Day first, as pages read it.
  lastAccessedDate: expect.stringMatching(/^\d\d\/\d\d\/\d{4} \d\d:\d\d [AP]M$/),
};
/**
 * Also the right outcome when the server has taken the completion: `setDone` is then not called,
 * and the phone's row stays as it was.
 */
const asBefore = { courseStatus: 'NOTSTARTED', IsSyn: '1' };

// The last column counts calls of `setCompletion`: none offline, and one online even if the phone
// has to take over afterwards.
it.each([
  ['without a network is done on the phone', {}, done, 0],
  ['with one is done at the server', { isOnline: true }, asBefore, 1],
  [
    'that the server can not hear of is done on the phone',
    { isOnline: true, refuses: true },
    done,
    1,
  ],
  ['whose server says nothing is done on the phone', { isOnline: true, isSilent: true }, done, 1],
])('a film %s', async (_, way, expected, posts) => {
  const { course, openInApp, setCompletion } = await launch({}, way);
  expect(course).toMatchObject(expected);
  expect(setCompletion).toHaveBeenCalledTimes(posts);
  expect(openInApp.mock.calls[0]![0]).toMatch(
    /^assets\/LaunchMedia\/Launch\.html\?_coursetype=VIDEOCOURSE&_url=http.*\/downloads\/a%2Bb\.mp4$/,
  );
});

it('a film that a full phone can not note as done is told to the server later, for its learner alone', async () => {
  const full = new Error('The phone is full.');
  // With no network and no room, neither way of keeping the result works, so it stays in the app's
  // memory and the learner is told.
  vi.spyOn(CourseStore.prototype, 'setDone').mockRejectedValue(full);
  const { setCompletion, told } = await launch({});
  expect(told).toHaveBeenCalledExactlyOnceWith('RESULT_NOT_STORED');
  const events = TestBed.inject(Events);
  const storage = TestBed.inject(EncryptedStorage);
  TestBed.inject(CommonService).isOnline = true;
  const learner = TestBed.inject(AppSessionObject).text(enAppSession.UserCode);
  // Another learner signs in before the network returns. The owner is compared again at each try,
  // so the result is held back and not credited to the wrong person.
  storage.set(enAppSession.UserCode, 'another');
  events.publish('network:online');
  // One turn of the event loop gives a wrongly started delivery the chance to show itself.
  await new Promise((resolve) => setTimeout(resolve));
  expect(setCompletion).not.toHaveBeenCalled();
  storage.set(enAppSession.UserCode, learner);
  // The first event delivers the result; after the second the count is still one, since a
  // delivered result is not kept for another try.
  for (let count = 0; count < 2; count++) {
    events.publish('network:online');
    await vi.waitFor(() => expect(setCompletion).toHaveBeenCalledOnce());
  }
});

it('a document opens in the app that the phone has for it', async () => {
  const { openWith } = await launch({ type: 'Single File Course' });
  expect(openWith).toHaveBeenCalledOnce();
});

// The run reports its own results later, so `launch` hands the course to the page's player and
// skips `complete`.
it('an interactive course plays on the page, and is not done by that', async () => {
  const { course, initOffline } = await launch({
    type: 'SCORM Course',
    courseStartFile: 'index.html',
  });
  expect(initOffline.mock.calls[0]![0]).toMatchObject({ id: 5, startFile: 'index.html' });
  expect(course).toMatchObject(asBefore);
});

// No file exists at this path, so the row gives up its download mark and path, which makes the
// course downloadable again.
it('a download that is gone can be made again', async () => {
  const { course, told, openInApp } = await launch({ newUpdatedPath: 'http://localhost/none' });
  expect(course).toMatchObject({ ...asBefore, IsDownloaded: '0', newUpdatedPath: '' });
  expect(told).toHaveBeenCalledWith('DOWNLOAD_GONE');
  expect(openInApp).not.toHaveBeenCalled();
});

it('a film in a learning path plays in the player of the phone, and is done there', async () => {
  signIn({ providers: [providePhone()] });
  const { files, windows } = TestBed.inject(Device);
  const newUpdatedPath = `${files.dataDirectory}film.mp4`;
  await files.write(newUpdatedPath, 'film');
  const owner = { Ref_UserId: '7', Ref_Domain_ID: '1', IsSyn: '1' };
  const step = {
    ...owner,
    Ref_LearningPath_ID: 9,
    Step: 'ELEARNING',
    ModuleID: 5,
    ModuleType: 'Video Course',
    ModuleDuration: 90,
    IsDownloadedOffline: '1',
    newUpdatedPath,
  };
  const path = { ...owner, Ref_LearningPath_ID: 9, StepDetails: [step] };
  // The same module in another path. Matching by `ModuleID` alone would complete this step too.
  const other = {
    ...path,
    Ref_LearningPath_ID: 8,
    StepDetails: [{ ...step, Ref_LearningPath_ID: 8 }],
  };
  const store = TestBed.inject(LocalStore);
  await store.change('LPWithCourseDetails.json', () => [path, other] as unknown as LocalPath[]);
  TestBed.inject(CommonService).isOnline = false;
  const playMedia = vi.spyOn(windows, 'playMedia').mockResolvedValue();
  const page = { player: {} as OfflineRunComponent, setCompletion: vi.fn(), reload: vi.fn() };
  await TestBed.inject(OfflineLaunch).OfflinelaunchStep(
    'path player',
    { ModuleID: '5', learningPathId: '9' },
    page,
  );
  expect(playMedia.mock.calls[0]).toMatchObject([newUpdatedPath, { kind: 'video' }]);
  // `Status` becomes 'InProgress' only for the host 'path player'. A step without a lesson
  // location gets '1'.
  const done = { ModuleStatus: 'Completed', Status: 'InProgress', TotalAccessTime: '01:30:00' };
  expect(await store.read('LPWithCourseDetails.json')).toMatchObject([
    { IsSyn: '0', StepDetails: [{ ...done, IsSyn: '0', pdfLessonLocation: '1' }] },
    other,
  ]);
});
