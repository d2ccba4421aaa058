/*
 * Runs the download queue on a test phone whose requests are answered when a test says so, and
 * compares the local lists, the download manager's entries and the folders at each stage. open()
 * stores one course in three rows and a learning path's step with the same package; its helpers
 * read the states back as short texts. A typical test starts a download without awaiting it, waits
 * for the request, answers it and then awaits the result; awaiting first would hang, as no request
 * is answered by itself. The last two tests check which courses can be taken along and how an
 * address becomes a folder and a file name.
 */
import { TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { Subject } from 'rxjs';
import { ApiService, CommonService } from '@/appservices';
import { Events } from '@/core/events';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { LocalStore } from '../store/local-store';
import type {
  DownloadManagerEntry,
  LibraryDocumentRow,
  LocalCourse,
  LocalPath,
  LocalStep,
} from '../store/records';
import { canTakeAlong, courseDownload, documentDownload, placeOf, stepDownload } from './download';
import { DownloadQueue } from './download-queue';

/**
 * Spread into the rows below, which makes learner 7 their owner; the rows of learner 8 override
 * the user id.
 */
const own = { Ref_UserId: 7, Ref_Domain_ID: 1 };
/**
 * The address has no protocol here, while that of the step below has one. With the same date, both
 * must still count as one package.
 */
const fireSafety = {
  ...own,
  id: 5,
  name: 'Fire safety',
  type: 'SCORM Course',
  downloadURL: 'lms.example/Packages/Fire safety/package.zip',
  courseUpdatedDate: '2026-05-01',
  IsDownloaded: '0',
  newUpdatedPath: '',
  courseStatus: 'In Progress',
} as LocalCourse;
const step = {
  ...own,
  ModuleID: 5,
  ModuleName: 'Fire safety',
  ModuleType: 'SCORM Course',
  ModuleDownloadUrl: 'http://lms.example/Packages/Fire safety/package.zip',
  ModuleUpdatedDate: '2026-05-01',
  Ref_LearningPath_ID: 30,
  IsDownloadedOffline: '0',
  newUpdatedPath: '',
} as unknown as LocalStep;
const document = (id: number, downloadurl: string) =>
  ({
    ...own,
    id,
    name: 'Plan',
    type: 'pdf',
    downloadurl,
    LastVersionDate: '1',
  }) as LibraryDocumentRow;

/**
 * Has a file at the top and one in a subfolder. The folder lists that the tests expect name
 * index.html alone.
 */
const packed = zipSync({ 'index.html': strToU8('Hello'), 'js/run.js': strToU8('run()') });

/** A phone with a course, the same as a step, and a second learner's row; the server answers when told. */
async function open(records: unknown = [7, 8].map((userID) => ({ courseID: 5, userID }))) {
  // What the server tells about where learners stand in the course: by default one record each for
  // learners 7 and 8. An empty list makes a course that cannot be opened offline.
  const answers = { OfflineInitialize: records };
  const { asked } = signIn({ providers: [providePhone()], answers });
  const site = { domainUrl: 'http://lms.example', domainProtoCol: 'http://' };
  Object.assign(TestBed.inject(CommonService), site);
  const requests: { url: string; answer: (body: BodyInit | null, status?: number) => void }[] = [];
  // Each request stays open until its test calls answer, so that the states during a transfer can
  // be looked at. The status is 200 unless the test gives another.
  vi.stubGlobal('fetch', (url: string) => {
    return new Promise<Response>((resolve) =>
      requests.push({
        url,
        answer: (body, status = 200) => resolve(new Response(body, { status })),
      }),
    );
  });
  const store = TestBed.inject(LocalStore);
  // The three course rows are learner 7's, the same course under another topic, and learner 8's.
  // The texts of states() have them in this order: "1,1,0" means that learner 7 has the course and
  // learner 8 has not.
  await store.changeAll({
    'courseList.json': () => ({
      topics: [],
      courses: [fireSafety, { ...fireSafety, topicId: 2 }, { ...fireSafety, Ref_UserId: 8 }],
    }),
    'LPWithCourseDetails.json': () => [{ StepDetails: [step] } as unknown as LocalPath],
  });
  const { files } = TestBed.inject(Device);
  return {
    asked,
    requests,
    store,
    queue: TestBed.inject(DownloadQueue),
    // Counts the requests since open(), not the further ones: a second transfer is awaited with 2.
    next: (count = 1) => vi.waitFor(() => expect(requests).toHaveLength(count)),
    // Gives one item for each entry of the download manager: the names in its folder, or null when
    // the folder does not exist. Two entries that share a folder list it twice.
    folders: async () => {
      const found = [];
      for (const { FolderName } of await store.read('downloadManager.json')) {
        const address = `${files.dataDirectory}downloadedpackeged/${FolderName}`;
        found.push(
          (await files.kindOf(address)) && (await files.list(address)).map(({ name }) => name),
        );
      }
      return found;
    },
    // Each entry reads as status, downloaded, deleted: "Done 1 0" is complete, and " 0 1" begins
    // with a space because its status is empty.
    states: async () => ({
      courses: (await store.read('courseList.json')).courses.map((row) => row.IsDownloaded).join(),
      step: (await store.read('LPWithCourseDetails.json'))[0]?.StepDetails[0]?.IsDownloadedOffline,
      list: (await store.read('downloadManager.json'))
        .map((entry) => `${entry.DownloadStatus} ${entry.IsDownloaded} ${entry.IsDeleted}`)
        .join(),
    }),
  };
}

afterEach(() => vi.unstubAllGlobals());

describe('a download', () => {
  beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());

  it('of a course that nobody could open in a tunnel is none', async () => {
    // The package itself arrives whole; what lacks is any record of the learner's standing, and so
    // the rows stay at "0".
    const { next, queue, requests, states } = await open([]);
    const done = queue.downloadFileQueue(courseDownload(fireSafety));
    await next();
    requests[0]!.answer(packed);
    expect(await done).toBe(false);
    expect((await states()).courses).toBe('0,0,0');
  });

  it.each([
    ['takes long', (late: Subject<unknown>, rows: unknown) => late.next(rows), 2],
    ['fails', (late: Subject<unknown>) => late.error(new Error('The server is busy.')), 0],
  ])(
    'stands when the server %s to tell where its learner stands, and that comes, too',
    async (_, answer, known) => {
      const rows = [7, 8].map((userID) => ({ courseID: 5, userID }));
      const { folders, next, queue, requests, states, store } = await open(rows);
      const late = new Subject<unknown>();
      // Holds back the first answer alone. A later request gets the usual records again, which the
      // second try below relies on.
      const ask = vi.spyOn(TestBed.inject(ApiService), 'get').mockReturnValueOnce(late);
      // Just the timeouts are faked, so that the long wait passes at once while everything else
      // runs as usual.
      vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
      const done = queue.downloadFileQueue(courseDownload(fireSafety));
      await next();
      requests[0]!.answer(packed);
      await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce());
      // Twelve seconds go by without an answer. It comes after that, as records or as an error,
      // and the download has to succeed in both cases.
      await vi.advanceTimersByTimeAsync(12_000);
      vi.useRealTimers();
      answer(late, rows);
      expect(await done).toBe(true);
      expect(await states()).toEqual({ courses: '1,1,0', step: '0', list: 'Done 1 0' });
      expect(await folders()).toEqual([['index.html']]);
      // The late records are still stored, both of them; after the error there are none yet.
      expect(await store.read('scormTable.json')).toHaveLength(known);

      // Being online again makes up for the failed question, which is then asked a second time.
      // Records that came late are not asked for again, and the package is not fetched twice in
      // either case.
      TestBed.inject(Events).publish('network:online');
      await vi.waitFor(async () => expect(await store.read('scormTable.json')).toHaveLength(2));
      expect(ask).toHaveBeenCalledTimes(known ? 1 : 2);
      expect(requests).toHaveLength(1);
    },
  );

  it('stays while it plays, whatever has replaced it', async () => {
    const { folders, next, queue, requests, store } = await open();
    const done = queue.downloadFileQueue(courseDownload(fireSafety));
    await next();
    requests[0]!.answer(packed);
    await done;
    const [{ localPath, newUpdatedPath }] = (await store.read('courseList.json')).courses as [
      LocalCourse,
    ];
    // Playing holds the folder until the returned function is called. The deletion that starts
    // meanwhile has to wait for it, so its promise is awaited after close().
    const close = queue.hold(newUpdatedPath);
    const gone = queue.discard(localPath!);
    expect(await folders()).toEqual([['index.html']]);
    close();
    await gone;
    expect(await folders()).toEqual([null]);
  });

  it('plays until a newer version has come, for all who have it', async () => {
    const { folders, next, queue, requests, states, store } = await open();
    // Fetches a row's package and gives the result with the states just before the answer, which
    // show what can be played during the transfer. Without a body the server answers 500.
    const fetched = async (row: LocalCourse, answer: BodyInit | null) => {
      const done = queue.downloadFileQueue(courseDownload(row));
      await next(requests.length + 1);
      const before = await states();
      requests.at(-1)!.answer(answer, answer ? 200 : 500);
      return [await done, before.courses, before.step];
    };
    await fetched(fireSafety, packed);
    // Nobody answers a request for these two: the step and the second learner must take the
    // package that is there already, or the test would hang.
    await queue.downloadFileQueue(stepDownload(step));
    await queue.downloadFileQueue(courseDownload({ ...fireSafety, Ref_UserId: 8 }));

    // All three rows learn of a newer version, but the one of the first learner is reported as
    // outdated below.
    const { courses } = await store.change('courseList.json', (list) => ({
      ...list,
      courses: list.courses.map((row) => ({ ...row, courseUpdatedDate: '2027-01-01' })),
    }));
    await queue.outdate(courses[0]!);
    // Learner 7's rows and the step ask for the new version, while learner 8's still counts as
    // downloaded. The files stay for everybody.
    const older = { courses: '0,0,1', step: '0' };
    expect(await states()).toMatchObject(older);
    // A failed transfer changes nothing: the states are the same before and after it, and the
    // older files can still be played.
    expect(await fetched(courses[0]!, null)).toEqual([false, ...Object.values(older)]);
    expect(await states()).toMatchObject(older);
    const files = async () => (await folders()).filter(Boolean);
    expect(await files()).toEqual([['index.html'], ['index.html']]);

    // Somebody is playing the older version while the newer one arrives.
    const close = queue.hold(courses[0]!.newUpdatedPath);
    const newer = zipSync({ 'new.html': strToU8('Hello') });
    expect(await fetched(courses[0]!, newer)).toEqual([true, ...Object.values(older)]);
    expect(await states()).toMatchObject({ courses: '1,1,1', step: '1' });
    const places = (await store.read('courseList.json')).courses.map((row) => row.newUpdatedPath);
    // All rows point to one new folder, also that of learner 8, who did not ask for it.
    expect(new Set(places).size).toBe(1);
    expect(places).not.toContain(courses[0]!.newUpdatedPath);
    // The older folder outlives its replacement until close() is called, and what is left then is
    // the new one, listed once for each learner.
    expect(await files()).toContainEqual(['index.html']);
    close();
    await vi.waitFor(async () => expect(await files()).toHaveLength(2));
    expect(await files()).toEqual([['new.html'], ['new.html']]);

    // Without a new date the next version needs the folder of this one.
    await queue.outdate((await store.read('courseList.json')).courses[0]!);
    await vi.waitFor(async () => expect(await files()).toEqual([]));
    expect(await states()).toMatchObject({ courses: '0,0,0', step: '0' });
  });

  it('gives way to the newer version also when a learning path has brought that', async () => {
    const { folders, next, queue, requests, states } = await open();
    // Same address, later date: this has to be a package of its own, so a second request is
    // expected.
    const newer = { ...step, ModuleUpdatedDate: '2027-01-01' };
    for (const [at, one] of [courseDownload(fireSafety), stepDownload(newer)].entries()) {
      const done = queue.downloadFileQueue(one);
      await next(at + 1);
      requests[at]!.answer(packed);
      await done;
    }
    // The older folder goes by itself once the newer package is there, and the course rows remain
    // downloaded although it was the step that fetched it.
    await vi.waitFor(async () => expect((await folders()).filter(Boolean)).toHaveLength(1));
    expect(await states()).toMatchObject({ courses: '1,1,0', step: '1' });
  });

  it('fills its rows, also those of the step that wants the same file meanwhile', async () => {
    const { asked, queue, requests, next, states, store, folders } = await open();
    const done = [queue.downloadFileQueue(courseDownload(fireSafety))];
    await next();
    // Both rows of learner 7 wait, whatever their topic. The step is not marked, as nobody has
    // asked for it yet.
    expect(await states()).toEqual({
      courses: 'pending,pending,0',
      step: '0',
      list: 'pending 0 0',
    });
    // The id may be a text or a number. A percentage belongs to the kind of row that was asked
    // for, so the step has none though its package is the same.
    expect(queue.percent('5', 'course')).toBe(0);
    expect(queue.percent(5, 'step')).toBeUndefined();
    // The step and a repeated press join the transfer on its way: one answer has to settle all
    // three promises.
    done.push(queue.downloadFileQueue(stepDownload(step)));
    done.push(queue.downloadFileQueue(courseDownload(fireSafety)));
    requests[0]!.answer(packed);
    expect(await Promise.all(done)).toEqual([true, true, true]);
    await vi.waitFor(() => expect(asked('v2/Game/Status')).toHaveLength(1));

    // The one request has the protocol added and the space encoded.
    expect(requests.map(({ url }) => url)).toEqual([
      'http://lms.example/Packages/Fire%20safety/package.zip',
    ]);
    expect(await states()).toEqual({ courses: '1,1,0', step: '1', list: 'Done 1 0' });
    expect(await folders()).toEqual([['index.html']]);
    const { courses } = await store.read('courseList.json');
    // The folder's name leaves out the space and gets an ending that keeps it apart from others.
    expect(courses[0]!.newUpdatedPath).toMatch(/\/downloadedpackeged\/Firesafety-\w+$/);
    expect(courses[0]!.courseStatus).toBe('In Progress');
    expect(queue.percent(5, 'course')).toBeUndefined();

    // The second learner needs no second transfer, and a deletion is for everybody.
    const other = { ...fireSafety, Ref_UserId: 8 };
    expect(await queue.downloadFileQueue(courseDownload(other))).toBe(true);
    expect(requests).toHaveLength(1);
    expect(await states()).toEqual({ courses: '1,1,1', step: '1', list: 'Done 1 0,Done 1 0' });
    // Deletes by folder, not by learner, so the rows and the entries of both are reset.
    await queue.discard(courses[0]!.localPath!);
    expect(await states()).toEqual({ courses: '0,0,0', step: '0', list: ' 0 1, 0 1' });
    expect(await folders()).toEqual([null, null]);
  });

  it.each([
    ['a refusal', (answer: (body: null, status: number) => void) => answer(null, 404)],
    ['a damaged package', (answer: (body: string) => void) => answer('PK, or rather not')],
  ])('that ends with %s can be asked for again at once', async (_, respond) => {
    // Failures are reported on the console; this keeps the test's output readable.
    vi.spyOn(console, 'error').mockReturnValue();
    const { queue, requests, next, states, folders } = await open();
    const first = queue.downloadFileQueue(courseDownload(fireSafety));
    await next();
    // The damaged package comes with status 200, so its content alone gives it away.
    respond(requests[0]!.answer as never);
    expect(await first).toBe(false);
    expect(await states()).toEqual({ courses: '0,0,0', step: '0', list: ' 0 1' });
    expect(await folders()).toEqual([null]);
    const second = queue.downloadFileQueue(courseDownload(fireSafety));
    await next(2);
    requests[1]!.answer(packed);
    expect(await second).toBe(true);
    // There is one entry, not two: the second attempt takes the place of the failed one.
    expect(await states()).toEqual({ courses: '1,1,0', step: '0', list: 'Done 1 0' });
  });

  it('that was deleted on its way leaves nothing when it arrives, unless it is wanted again', async () => {
    const { queue, requests, next, states, folders } = await open();
    // Works out the same folder as the queue does from address and date, so the download can be
    // deleted before it has finished.
    const { localPath } = placeOf(`http://${fireSafety.downloadURL}`, '2026-05-01');
    // Each round has the number of requests so far, whether the course is wanted again, and the
    // states expected at the end. The second round goes on with what the first left behind.
    for (const [count, again, courses, list] of [
      [1, false, '0,0,0', ' 0 1'],
      [2, true, '1,1,0', 'Done 1 0'],
    ] as const) {
      const done = [queue.downloadFileQueue(courseDownload(fireSafety))];
      await next(count);
      await queue.discard(localPath);
      expect(queue.percent(5, 'course')).toBeUndefined();
      // The rows are free at once, but the entry keeps "pending" beside its deletion mark as long
      // as the transfer runs.
      expect(await states()).toEqual({ courses: '0,0,0', step: '0', list: 'pending 0 1' });
      // Asking again needs no new request: the answer to the one on its way fulfils it. The last
      // promise is the one that counts, false in the first round and true in the second.
      if (again) done.push(queue.downloadFileQueue(courseDownload(fireSafety)));
      requests[count - 1]!.answer(packed);
      expect(await done.at(-1)).toBe(again);
      expect(await states()).toEqual({ courses, step: '0', list });
      expect(await folders()).toEqual([again ? ['index.html'] : null]);
    }
  });

  it.each([
    ['Android phones', 'downloadedpackeged/'],
    ['iPhones', ''],
  ])(
    'of an earlier version of the app on %s goes with its files, and no other',
    async (_, above) => {
      const { queue, states, store } = await open();
      const { files } = TestBed.inject(Device);
      // One name is the beginning of the other, so a search by the start of a path would hit the
      // wrong folder. "Fire 2" is deleted, and "Fire" must stay with its files.
      const names = ['Fire 2', 'Fire'];
      // The folders lie under the common one or directly in the data directory, and the space of
      // the name is missing from the path.
      const paths = names.map((name) => `${above}${name.replace(' ', '')}`);
      const folders = paths.map((path) => files.dataDirectory + path);
      for (const folder of folders) await files.write(`${folder}/a`, '');
      await store.changeAll({
        'courseList.json': () => ({
          topics: [],
          courses: paths.map((localPath) => ({ ...fireSafety, localPath, IsDownloaded: '1' })),
        }),
        'downloadManager.json': () =>
          names.map(
            (FolderName) =>
              ({ FolderName, DownloadStatus: 'Done', IsDeleted: 0 }) as DownloadManagerEntry,
          ),
      });
      const [entry] = await store.read('downloadManager.json');
      // The entry has a name but no path; the finder works out which folder belongs to it.
      await queue.discard((await queue.finder())(entry!));
      expect(await states()).toMatchObject({ courses: '0,1', list: ' 0 1,Done undefined 0' });
      expect(await Promise.all(folders.map((folder) => files.kindOf(folder)))).toEqual([
        null,
        'folder',
      ]);
    },
  );

  it('comes from the host that the server names, or from the organisation’s own', async () => {
    const { queue, requests, next } = await open();
    // The first names another host and keeps it, the second has a path alone and gets the
    // organisation's, the third names that host without a protocol.
    const places = ['files.example/Packages/5/a.zip', '/Packages/5/b.zip', 'lms.example/5/c.zip'];
    for (const ModuleDownloadUrl of places) {
      void queue.downloadFileQueue(stepDownload({ ...step, ModuleDownloadUrl } as LocalStep));
    }
    await next(3);
    // Sorted, because the order in which the three requests start does not matter.
    expect(requests.map(({ url }) => url).sort()).toEqual([
      'http://files.example/Packages/5/a.zip',
      'http://lms.example/5/c.zip',
      'http://lms.example/Packages/5/b.zip',
    ]);
  });

  it('that the app did not live to see has failed', async () => {
    const before = await open();
    // Stays unanswered, so the store is left with rows that say "pending", as when the app ends
    // during a transfer.
    void before.queue.downloadFileQueue(courseDownload(fireSafety));
    await before.next();
    const { queue, store, states } = before;
    // The next start of the app: the same files, and nothing on its way.
    const restarted = TestBed.runInInjectionContext(() => new DownloadQueue());
    expect(restarted).not.toBe(queue);
    // The new queue tidies up in the background, so the states are polled until the abandoned
    // download reads as failed.
    await vi.waitFor(async () => {
      expect(await states()).toEqual({ courses: '0,0,0', step: '0', list: ' 0 1' });
    });
    // Resetting the rows must not drop any, those of the other learner included.
    expect((await store.read('courseList.json')).courses).toHaveLength(3);
  });

  it('that was being deleted when the app was closed is gone after the next start', async () => {
    const { queue, requests, next, states, folders } = await open();
    const done = queue.downloadFileQueue(courseDownload(fireSafety));
    await next();
    requests[0]!.answer(packed);
    await done;
    const { files } = TestBed.inject(Device);
    // A removal that does not finish stands for the app being closed in the middle of it. The real
    // one is restored before the next start, which has to complete the work.
    const closed = vi.spyOn(files, 'removeTree').mockReturnValue(new Promise(() => undefined));
    void queue.discard(placeOf(`http://${fireSafety.downloadURL}`, '2026-05-01').localPath);
    await vi.waitFor(() => expect(closed).toHaveBeenCalled());
    closed.mockRestore();
    // Settles when the leftovers of the last run are dealt with, so the states can be compared
    // without polling.
    await TestBed.runInInjectionContext(() => new DownloadQueue()).tidied;
    expect(await states()).toEqual({ courses: '0,0,0', step: '0', list: ' 0 1' });
    expect(await folders()).toEqual([null]);
  });

  it('keeps documents of one name apart, and earns points for each', async () => {
    const { queue, requests, next, store } = await open();
    const documents = [document(1, '/Library/a/plan.pdf'), document(2, '/Library/b/plan.pdf')];
    await store.change('libraryList.json', () => ({ topicList: [], documentList: documents }));
    const done = documents.map((row) => queue.downloadFileQueue(documentDownload(row)));
    await next(2);
    // Each document's content is its own address, which shows below whether one file has
    // overwritten the other.
    for (const { url, answer } of requests) answer(url);
    await Promise.all(done);
    const { documentList } = await store.read('libraryList.json');
    const texts = documentList.map((row) =>
      TestBed.inject(Device).files.readText(row.newUpdatedPath),
    );
    expect(await Promise.all(texts)).toEqual([
      'http://lms.example/Library/a/plan.pdf',
      'http://lms.example/Library/b/plan.pdf',
    ]);
    // Exactly two rows are expected, one for each document, though both have the same name.
    const points = await store.read('PointsTableList.json');
    expect(points).toMatchObject([
      { Ref_User_ID: 7, Ref_Module_ID: 1, Ref_Domain_ID: 1, IsSyn: '0' },
      { Ref_Module_ID: 2, ModuleType: 'DOCUMENT DOWNLOAD', ModuleStatus: 'completed' },
    ]);
  });
});

// A course needs an address and a type that comes as a file: players, linked pages and an empty
// address are refused.
it.each([
  ['SCORM Course', 'lms.example/a.zip', true],
  ['Single File Course', 'lms.example/a.pdf', true],
  ['Video Course', 'player.vimeo.com/video/7', false],
  ['Youtube Course', 'www.youtube.com/watch?v=7', false],
  ['Directlinked Course', 'lms.example/a', false],
  ['SCORM Course', '', false],
])('a %s at "%s" can be taken along: %s', (type, url, can) => {
  expect(canTakeAlong(type, url)).toBe(can);
});

it('a place has no name that leads elsewhere or that an address reads differently', () => {
  const { fileName, FolderName, localPath } = placeOf(
    'http://a.example/../100%25 & more/a+b%2Fc#1.pdf?x=/y',
    '',
  );
  // Traced through: ".." is gone, "100%25 & more" loses its spaces and has "_" for "%" and for
  // "&", and "a+b%2Fc" becomes "a_b_c". What follows "#" is not part of the name, and the slash in
  // the query does not split it.
  expect(`${FolderName} ${fileName}`).toMatch(/^100__more-\w{12} a_b_c$/);
  expect(localPath).toBe(`downloadedpackeged/${FolderName}`);
});
