/*
 * Runs the course, path and tracking stores against a phone set up by `openPhone`, which takes the
 * files already kept and the answers of the server, keyed by a part of the call's path. Each test
 * asks a store for something and then checks three things: what the caller gets, what stands in
 * the files afterwards, and which calls went out. Answers can be replaced between two steps, and
 * one given as a function runs when its call is made, which lets a test change the session or the
 * server's state in the middle of a request.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { ApiService, enAppSession, EncryptedStorage } from '@/appservices';
import { LearningPathService } from '@/core/learning/paths/learning-path-service';
import { openPhone } from '../testing';
import { CourseStore } from './course-store';
import { PathLists } from './path-lists';
import { PathStore } from './path-store';
import type { LocalFiles } from './records';
import { TrackingStore } from './tracking-store';

/**
 * Tracking rows name the same learner as `userID: '7'`; a test that sets the account to '8' makes
 * all of these rows somebody else's.
 */
const own = { Ref_UserId: '7', Ref_Domain_ID: '1' };
/**
 * A course as the server sends it, without owner or `Active`. `more` is spread last, so it can
 * also replace a field set here.
 */
const course = (id: number, more = {}) => ({ id, topicId: 1, type: 'SCORM Course', ...more });
const topics = [{ Topic_ID: 1 }];
/**
 * The same course as the phone keeps it, with its owner. The status NOTSTARTED lets a test tell it
 * from an answer that says Completed.
 */
const stored = {
  topics: [{ Topic_ID: 1, ...own }],
  courses: [{ ...course(5), ...own, Active: '1', courseStatus: 'NOTSTARTED' }],
} as unknown as LocalFiles['courseList.json'];
const paths = ['v1/courses/Assigned', 'v1/courses/GetLatest', 'v1/courses/Synced'];

// The stores report failures they can live with, such as a write to a full phone, through
// `console.warn`; here they are provoked on purpose.
beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());
afterEach(() => vi.restoreAllMocks());

describe('the course list of a phone', () => {
  it('comes whole the first time, then with what is new since', async () => {
    const all = { topics, courses: [course(5), course(6)] };
    const phone = await openPhone({}, { [paths[0]!]: all, OfflineInitialize: [{ courseID: 5 }] });
    const courses = TestBed.inject(CourseStore);
    expect((await courses.renewList()).courses).toHaveLength(2);
    // One row, as many as `OfflineInitialize` answered, and not one for each of the two courses.
    expect(await phone.store.read('scormTable.json')).toHaveLength(1);
    // With a date the store asks for news instead of the whole list. The call carries only the
    // day, with dashes: '03/07/2024 09:05' goes out as 03-07-2024.
    localStorage.setItem('LastSyncData', '03/07/2024 09:05');
    // `activeIds` names 7 alone, so 5 and 6, kept a moment ago, must drop out of the list.
    phone.answers[paths[1]!] = { topics, courses: [course(7)], activeIds: [{ courseID: 7 }] };
    expect((await courses.renewList()).courses.map(({ id }) => id)).toEqual([7]);
    const asked = phone.calls.map(({ path }) => path).filter((path) => /v1.courses/.test(path));
    expect(asked).toEqual([
      'v1/courses/Assigned?DomainID=1',
      'v1/courses/GetLatest?DomainID=1&CourseID=0&LastSyncDate=03-07-2024',
      'v1/courses/Synced?DomainID=1&CourseID=0',
    ]);
  });

  it('comes whole once more when the learner has a course that is no news', async () => {
    const all = { topics, courses: [course(5), course(6)] };
    const phone = await openPhone({ 'courseList.json': stored }, { [paths[0]!]: all });
    // The phone has 5 and the news brings nothing, so 6 and 7 are active but unknown here. That
    // gap is what makes the store ask for the whole list, which brings 6.
    phone.answers[paths[1]!] = {
      topics,
      courses: [],
      activeIds: [{ courseID: 5 }, { courseID: 6 }, { courseID: 7 }],
    };
    localStorage.setItem('LastSyncData', '03/07/2024 09:05');
    const courses = TestBed.inject(CourseStore);
    const ids = async () => (await courses.renewList()).courses.map(({ id }) => id);
    expect(await ids()).toEqual([5, 6]);
    expect(await ids()).toEqual([5, 6]);
    // The server has no seventh, and is not asked for it again.
    expect(phone.asked('v1/courses/Assigned')).toHaveLength(1);
    expect(phone.asked('v1/courses/Synced')).toEqual([]);
  });

  // The run with `IsSyn` '0' has to go out before the list is asked for, and `NEVER` leaves that
  // sending without an end. The list must stop waiting for it and still bring the news, course 6.
  it('is there while a result gets no answer', async () => {
    const run = { courseID: 5, userID: '7', AssignmentID: 0, IsSyn: '0' };
    const phone = await openPhone({ 'courseList.json': stored, 'scormTable.json': [run] });
    const api = TestBed.inject(ApiService);
    vi.spyOn(api, 'postAs').mockReturnValue(NEVER);
    phone.answers[paths[1]!] = { topics, courses: [course(6)], activeIds: [{ courseID: 6 }] };
    localStorage.setItem('LastSyncData', '03/07/2024 09:05');
    // Only these two are faked, so everything else that the stores wait for runs as usual while
    // the clock is moved on.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const list = TestBed.inject(CourseStore).renewList();
    await vi.advanceTimersByTimeAsync(3000);
    vi.useRealTimers();
    expect((await list).courses.map(({ id }) => id)).toEqual([6]);
  });

  it.each([
    ['a refusal in words', 'No.', ''],
    ['an error', new HttpErrorResponse({ status: 500 }), ''],
    ['no network', null, 'offline'],
  ])('stands as it was after %s, and says when there is none', async (_, answer, fault) => {
    const answers = { [paths[0]!]: answer, [paths[1]!]: answer, OfflineInitialize: 'No.' };
    // Each fault is tried with a kept list, which must come back unchanged, and without one, where
    // the call must reject. The second round needs a new injector, or it would get the stores of
    // the first.
    for (const file of [stored, undefined]) {
      TestBed.resetTestingModule();
      const phone = await openPhone(file && { 'courseList.json': file }, answers);
      localStorage.setItem('LastSyncData', '03/07/2024 09:05');
      if (fault === 'offline') phone.common.isOnline = false;
      const list = TestBed.inject(CourseStore).renewList();
      if (file) expect((await list).courses).toEqual(stored.courses);
      else await expect(list).rejects.toThrow('Please connect to Internet and try again.');
      // The date must not move after a failure: the next call for news starts from it, and
      // whatever changed in between would be left out.
      expect(localStorage.getItem('LastSyncData')).toBe('03/07/2024 09:05');
    }
  });

  it('shows what has come although the phone is full, and keeps it once there is room', async () => {
    const ids = async () => (await courses.list()).courses.map(({ id }) => id);
    const phone = await openPhone({}, { [paths[0]!]: { topics, courses: [course(5), course(6)] } });
    const courses = TestBed.inject(CourseStore);
    // A colleague's, who has the same phone.
    localStorage.setItem('LastSyncData', '03/07/2024 09:05');
    // From here on writes to the course list fail, until the returned function makes room again.
    const empty = phone.fill('courseList');
    // The second round shows that a list which could not be written is asked for whole again;
    // there is no answer for news here.
    for (let time = 1; time <= 2; time++) {
      expect(await courses.renewList()).toMatchObject({ topics, courses: [{ id: 5 }, { id: 6 }] });
      expect(await ids()).toEqual([5, 6]);
    }
    expect(localStorage.getItem('LastSyncData')).toBe('03/07/2024 09:05');
    empty();
    phone.answers['v1/courses/Details'] = { courses: [course(5, { name: 'New' })] };
    await courses.renew(5);
    // Only course 5 was renewed, yet 6 is in the file too: the list held back while the phone was
    // full is written along with it.
    expect((await phone.store.read('courseList.json')).courses).toMatchObject([
      { id: 5, name: 'New' },
      { id: 6 },
    ]);
  });

  // The server says NOTSTARTED until the run reaches it, so an answer fetched before that is out
  // of date as soon as the learner finishes the course here.
  it('never takes an answer for news that a result has overtaken', async () => {
    const run = { courseID: 5, userID: '7', AssignmentID: 0, IsSyn: '0' };
    const phone = await openPhone({ 'courseList.json': stored, 'scormTable.json': [] });
    let told = 'NOTSTARTED';
    phone.answers['ScormCourse'] = () => {
      told = 'Completed';
      return [{ ...run, IsSyn: '1' }];
    };
    phone.answers['v1/courses/Details'] = () => ({ courses: [course(5, { courseStatus: told })] });
    // Not awaited, so that the run and the new status are written while the renewal is under way.
    const renewing = TestBed.inject(CourseStore).renew(5);
    await phone.store.changeAll({
      'scormTable.json': () => [run as never],
      'courseList.json': (list) => ({
        ...list,
        courses: list.courses.map((one) => ({ ...one, courseStatus: 'Completed' })),
      }),
    });
    await renewing;
    const { courses } = await TestBed.inject(CourseStore).list();
    expect(courses[0]!.courseStatus).toBe('Completed');
  });

  it('takes over no answer for a learner who has signed out meanwhile', async () => {
    // The account changes while the request is being answered, so the answer belongs to learner 7
    // but arrives in the session of 8.
    const details = () => {
      TestBed.inject(EncryptedStorage).set(enAppSession.UserAccountID, '8');
      return { courses: [course(6)] };
    };
    const phone = await openPhone({ 'courseList.json': stored }, { 'courses/Details': details });
    await expect(TestBed.inject(CourseStore).fetchCourse(6)).rejects.toThrow('signed out');
    expect(await phone.store.read('courseList.json')).toEqual(stored);
  });

  it.each<[string, () => Promise<unknown>]>([
    ['a course', () => TestBed.inject(CourseStore).renew(5)],
    ['the courses', () => TestBed.inject(CourseStore).renewList()],
    ['a new course', () => TestBed.inject(CourseStore).fetchCourse(5)],
    [
      'the paths',
      () => TestBed.inject(PathLists).list(async () => [{ REF_LP_ID: 1, percentage: 0 }]),
    ],
    ['a path', () => TestBed.inject(PathStore).path(9)],
  ])('asks nothing of %s for somebody who signs in while results go out', async (_, ask) => {
    const run = { courseID: 5, userID: '7', AssignmentID: 0, IsSyn: '0' };
    // At 40 percent, while the answer for the paths says 0: had it been taken over, the file would
    // differ. The file is the only witness in that case, since its `ask` makes no call that the
    // phone records.
    const path = { REF_LP_ID: 1, percentage: 40, ...own };
    const phone = await openPhone({
      'courseList.json': stored,
      'learningpathList.json': [path],
      'scormTable.json': [run],
    });
    // The switch happens while the result is being sent. `PathLists` and `PathStore` note the
    // owner before they send and hand it to the fetch that follows, which must then not take
    // place.
    phone.answers['ScormCourse'] = () => {
      TestBed.inject(EncryptedStorage).set(enAppSession.UserAccountID, '8');
      return [{ ...run, IsSyn: '1' }];
    };
    // Would answer the further calls too, so that a missing call means it was not made, not that
    // it failed.
    phone.answers['v'] = { courses: [course(5, { courseStatus: 'Completed' })] };
    // Whether the request rejects or falls back to what is kept does not matter here, only what
    // was asked and written.
    await ask().catch(() => undefined);
    expect(phone.calls.map(({ path }) => path)).toEqual(['v1/Synchronization/ScormCourse']);
    expect(await phone.store.read('courseList.json')).toEqual(stored);
    expect(await phone.store.read('learningpathList.json')).toEqual([path]);
  });

  it('takes over how the server has a course, and keeps a package that is replaced', async () => {
    const [known] = stored.courses;
    // `IsPackageUpdate` 1 turns `IsDownloaded` from '1' to '0', but folder and path stay, because
    // the older package plays until the newer one has come.
    const here = { newUpdatedPath: 'here', localPath: 'downloadedpackeged/five' };
    const courses = [{ ...known!, ...here, IsDownloaded: '1' }];
    const phone = await openPhone(
      { 'courseList.json': { ...stored, courses } },
      { 'v1/courses/Details': { courses: [course(5, { name: 'New', IsPackageUpdate: 1 })] } },
    );
    await TestBed.inject(CourseStore).renew(5);
    expect((await phone.store.read('courseList.json')).courses).toMatchObject([
      { ...here, name: 'New', IsDownloaded: '0' },
    ]);
  });

  it('shows what the server says of a course also when the phone is full', async () => {
    const news = course(5, { courseStatus: 'Completed' });
    const phone = await openPhone(
      { 'courseList.json': stored },
      { 'v1/courses/Details': { courses: [news] } },
    );
    phone.fill('courseList');
    await TestBed.inject(CourseStore).renew(5);
    // The file still says NOTSTARTED, as it could not be written; Completed can only come from
    // what the store holds in memory.
    const { courses } = await TestBed.inject(CourseStore).list();
    expect(courses).toMatchObject([{ courseStatus: 'Completed' }]);
  });
});

describe('a path of a phone', () => {
  const answer = [{ Ref_LearningPath_ID: 9, StepDetails: [{ ModuleID: 5, StepNo: 1 }] }];
  const calls = 'v2/LearningPath/';

  it('is kept when it is opened, and opens without a network', async () => {
    // Each call gets a copy of its own, so nothing done to one answer shows up in the next.
    const phone = await openPhone({}, { [calls]: () => structuredClone(answer) });
    const open = async () => (await TestBed.inject(PathStore).path(9, 12))?.StepDetails.length;
    expect(await open()).toBe(1);
    phone.common.isOnline = false;
    expect(await open()).toBe(1);
    const asked = phone.calls.length;
    // Path 8 was never opened here, so there is nothing to fall back on, and without a network no
    // call is even tried.
    await expect(TestBed.inject(PathStore).path(8)).rejects.toThrow('Please connect to Internet');
    expect(phone.calls).toHaveLength(asked);
  });

  it('opens as it stands while the server takes long', async () => {
    await openPhone({}, { [calls]: () => structuredClone(answer) });
    const paths = TestBed.inject(PathStore);
    await paths.path(9);
    const never = new Promise<never>(() => undefined);
    vi.spyOn(TestBed.inject(LearningPathService), 'getLPMergedData').mockReturnValue(never);
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const opened = paths.path(9);
    // `path` reads the kept path before it starts to wait for the server, so the timer does not
    // exist at once. Moving the clock earlier would not reach it.
    await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1));
    await vi.advanceTimersByTimeAsync(8000);
    vi.useRealTimers();
    expect((await opened)?.StepDetails).toHaveLength(1);
  });

  // An empty answer makes `renew` give false, and `path` resolves to undefined. A refusal is no
  // such statement; with nothing kept, it rejects.
  it.each([
    ['is none when the server knows none', [], undefined],
    ['stands as it was after a refusal', 'No.', 'Please connect'],
  ])('%s', async (_, said, problem) => {
    await openPhone({}, { [calls]: said });
    const path = TestBed.inject(PathStore).path(9);
    if (problem) await expect(path).rejects.toThrow(problem);
    else expect(await path).toBeUndefined();
  });
});

it('the tracking table ignores a refusal', async () => {
  const phone = await openPhone({ 'scormTable.json': [{ courseID: 5 }] }, { Offline: 'No.' });
  await expect(TestBed.inject(TrackingStore).renew()).rejects.toThrow('No.');
  expect(await phone.store.read('scormTable.json')).toEqual([{ courseID: 5 }]);
});

it('the tracking table of a course that came while an older answer was on its way is asked for anew', async () => {
  const phone = await openPhone({}, { Offline: [] });
  const tracking = TestBed.inject(TrackingStore);
  const older = tracking.renew();
  // The first request has to be out with its empty answer before the answer is replaced. `find`
  // must then ask again instead of sharing that request, and the late empty answer must not wipe
  // out the new row.
  await vi.waitFor(() => expect(phone.asked('Offline')).toHaveLength(1));
  phone.answers['Offline'] = [{ courseID: 5, userID: '7', domainID: '1' }];
  await tracking.find(5, own);
  expect(await older).toEqual([]);
  expect(await phone.store.read('scormTable.json')).toHaveLength(1);
});

// For the learner who is signed in, an unknown course is an error. For '8', who is not, the result
// is undefined without one.
it.each([
  ['no such course', own, 'Nobody knows'],
  ['nothing of somebody who has signed out meanwhile', { ...own, Ref_UserId: '8' }, undefined],
])('the tracking table tells %s', async (_, learner, problem) => {
  await openPhone({}, { Offline: [] });
  const found = TestBed.inject(TrackingStore).find(5, learner);
  if (problem) await expect(found).rejects.toThrow(problem);
  else await expect(found).resolves.toBeUndefined();
});
