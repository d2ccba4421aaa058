/*
 * Tests the older player's services together, as olderServices provides them, through the tokens
 * that the page itself injects. The first tests sign in against canned answers and look at the
 * calls made, the error log and the launch address. The phone tests store a path and its file, run
 * OfflineLaunch, and compare the stored step with what the server heard.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { GlobalErrorHandler } from '@/appservices';
import { LaunchWindow } from '@/core/learning/launch/launch-window';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { Device } from '@/device/device';
import { OfflineLaunch } from '@/offline/run/offline-launch';
import type { OfflineRunComponent } from '@/offline/run/offline-run.component';
import type { LocalPath } from '@/offline/store/records';
import { openPhone } from '@/offline/testing';
import { signIn } from '@/core/testing';
import { readLaunchTexts } from '@/wire/launch-data';
import { StepLaunch } from '../master/launch/step-launch';
import { StepProgress } from '../master/launch/step-progress';
import { MasterState } from '../master/master-state';
import { PathLoading } from '../master/path-loading';
import { PATH_PLAYER } from '../master/path-player';
import { PathReader } from '../path-reader';
import type { StepDetails } from '../rules/path-records';
import { olderServices } from './learningpath-with-course-details.component';

/**
 * The duration of 90 minutes comes back below as 01:30:00, and the two addresses differ so that a
 * test can see which one was opened.
 */
const film = {
  StepNo: 1,
  Step: 'ELEARNING',
  Condition: 'Completed',
  ModuleID: 5,
  ModuleName: 'Film',
  ModuleType: 'Video Course',
  ModuleStatus: 'Not Started',
  ModuleDuration: 90,
  ModuleDownloadUrl: 'http://files.acme.example/film.mp4',
  ModuleLaunchUrl: '/elsewhere',
} as StepDetails;
/**
 * StepDetails is spread last, so fields can replace any value except the steps.
 */
const path = (fields: object, ...StepDetails: StepDetails[]) => ({
  Ref_LearningPath_ID: 9,
  AssignmentID: 77,
  IsEnrolled: 'YES',
  IsManagerApprove: 'YES',
  ...fields,
  StepDetails,
});
const providers = [LearningPathService, PathReader, ...olderServices];

/** What the server has heard of steps, in its order. */
const heard = (calls: { path: string }[]) =>
  calls
    .filter(({ path }) => path.includes('Status'))
    .map(({ path }) => {
      // Each call becomes one line of path, action and module. The post to v1/courses/Status has
      // no query, so trim takes off the blanks that its empty places leave.
      const query = new URLSearchParams(path.split('?')[1]);
      return [path.split('?')[0], query.get('Action'), query.get('Module_ID')].join(' ').trim();
    });

it('the server counts a step that is done when it hears of it, and the page shows that', async () => {
  const done = { ...film, ModuleStatus: 'Completed' };
  // The status answer raises this from 0 to 50, and the path's answer reads it anew each time.
  // Steps are copied for each answer because openSteps writes into those it gets.
  let Percentage = 0;
  const { asked, calls } = signIn({
    answers: {
      'v1/LearningPath/Status': () => (Percentage = 50),
      'v2/LearningPath/': () => [path({ Percentage }, { ...done }, { ...film, StepNo: 2 })],
    },
    providers,
  });
  const loading = TestBed.inject(PathLoading);
  // One of two steps is done, a share of 50 against a percentage of 0, so ask reports the step and
  // reads the path again.
  await loading.openPath('9', '0');
  expect(TestBed.inject(MasterState).percent()).toBe(50);
  // Now 50 is not more than 50, so this reading reports nothing and the one call below stays the
  // only one.
  await loading.readAll();
  expect(heard(calls)).toEqual(['v1/LearningPath/Status Percentage 5']);
  // The path has an AssignmentID of 77, but this player doesn't ask for assignments.
  expect(asked('v2/LearningPath/77')).toEqual([]);
});

it('a path that does not come stands in the error log under the name of this player', async () => {
  signIn({ answers: { 'v2/LearningPath/': new Error('503') }, providers });
  const log = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError').mockReturnValue();
  await TestBed.inject(PathLoading).openPath('9', '0');
  // The first argument is the error itself; the rest is the failure tuple of OlderLoading.
  expect(log.mock.lastCall!.slice(1).join()).toBe(
    'Learning Path With Course Details,Learning Path Details,getLearrningPathDetails',
  );
});

it('a film opens from where it is downloaded, with the shorter launch data', async () => {
  signIn({ providers });
  const open = vi.spyOn(TestBed.inject(LaunchWindow), 'open').mockReturnValue(true);
  TestBed.inject(StepLaunch).launch(film);
  const address = await open.mock.calls[0]![0].address;
  const texts = readLaunchTexts(new URLSearchParams(address.split('?')[1]).get('data')!)!;
  expect(texts).toHaveLength(13);
  expect([texts[8], texts[12]]).toEqual([film.ModuleDownloadUrl, '01:30:00']);
});

describe('on a phone', () => {
  // Stores a path with one downloaded step, launches it offline, and gives back what the server,
  // the log and the store then hold. The file is written first, since the step points to it by
  // newUpdatedPath.
  async function play(answer: unknown, isOnline: boolean, fields = {}) {
    const owner = { Ref_UserId: '7', Ref_Domain_ID: '1', IsSyn: '1' };
    const { calls, common, store } = await openPhone(
      {},
      { 'v1/courses/Status': answer },
      providers,
    );
    common.isOnline = isOnline;
    const log = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError');
    TestBed.inject(MasterState).mainLPId = '9';
    const { files, windows } = TestBed.inject(Device);
    const newUpdatedPath = `${files.dataDirectory}film.mp4`;
    await files.write(newUpdatedPath, 'film');
    const there = { Ref_LearningPath_ID: 9, IsDownloadedOffline: '1', newUpdatedPath };
    const step = { ...film, ...owner, ...there, ...fields };
    const paths = [path(owner, step)] as unknown as LocalPath[];
    await store.change('LPWithCourseDetails.json', () => paths);
    const openInApp = vi.spyOn(windows, 'openInApp').mockReturnValue({ exit: of(1) } as never);
    const initOffline = vi.fn();
    await TestBed.inject(OfflineLaunch).OfflinelaunchStep(
      TestBed.inject(PATH_PLAYER).host,
      { ModuleID: 5, learningPathId: 9 },
      {
        player: { initOffline } as unknown as OfflineRunComponent,
        // save tells a refusal by false, but the launch learns of it by a rejection, so false is
        // turned into an error here.
        setCompletion: async () => {
          if (!(await TestBed.inject(StepProgress).save(film, 'Completed', '1'))) throw new Error();
        },
        reload: vi.fn(),
      },
    );
    const [stored] = await store.read('LPWithCourseDetails.json');
    const failures = log.mock.calls.map(([, ...place]) => place.join());
    return { calls, failures, initOffline, openInApp, step: stored!.StepDetails[0]! };
  }
  // What the store holds when the server hasn't taken the completion: the step is done on the
  // phone, with its time, and IsSyn is 0. Once the server has it, the stored step stays as it was.
  const waiting = { ModuleStatus: 'Completed', IsSyn: '0', TotalAccessTime: '01:30:00' };
  const asBefore = { ModuleStatus: 'Not Started', IsSyn: '1' };
  // The order is that of OlderProgress.save, which awaits the percentage before the date.
  const told = ['Percentage', 'LastAccessedDate'].map((one) => `v1/LearningPath/Status ${one} 5`);

  it.each([
    ['with a network is done at the server', {}, true, asBefore, ['v1/courses/Status', ...told]],
    ['that the server refuses', new Error('503'), true, waiting, ['v1/courses/Status']],
    ['without a network', {}, false, waiting, []],
  ])('a downloaded film %s', async (_, answer, isOnline, expected, posts) => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const { calls, failures, openInApp, step } = await play(answer, isOnline);
    expect(step).toMatchObject(expected);
    // After a refusal only the first post is there, because save returns before it reaches
    // PathStatus. Without a network there is none.
    expect(heard(calls)).toEqual(posts);
    expect(failures).toEqual(answer instanceof Error ? ['Elearn,launchmedia,setCompletion'] : []);
    expect(openInApp.mock.calls[0]![0]).toMatch(/^assets\/LaunchMedia\/Launch\.html\?.*film\.mp4$/);
  });

  // Unlike a film, a course is handed to the offline player on the page. Nothing has been
  // completed yet, so the step is unchanged and no status goes out.
  it('a downloaded course plays on the page, as this player does it', async () => {
    const { calls, initOffline, step } = await play({}, true, { ModuleType: 'SCORM Course' });
    expect(initOffline.mock.calls[0]![0]).toMatchObject({ host: 'older path player', id: 5 });
    expect(step).toMatchObject(asBefore);
    expect(heard(calls)).toEqual([]);
  });
});
