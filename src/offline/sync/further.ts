/*
 * Sends three queues of the phone, spent time, points and game results, and keeps the server's
 * view of a game. Each sender reads its file, picks the unsent rows of the owner or of their
 * domain, posts them and marks each row by itself once it is through. Times and games go via
 * sendEach, points side by side. A sent game is followed by a question to the server, whose answer
 * replaces the learner's record in GameData.json.
 */
import { elearn, learningpath, UserLibrary } from '@/core/server/tables/api-constant';
import { withQuery } from '@/core/server/query';
import { isSame } from '@/wire/answers';
import { isOf, isUnsent, ownerFields } from '../store/owner';
import type { GameDataRow } from '../store/records';
import { noteSent, type Outcome, sendEach, type Trip } from './trip';

export async function sendTimes({ owner, post, store }: Trip): Promise<Outcome> {
  const name = 'UserCourseTimeSpendHistory.json';
  const waiting = (await store.read(name)).filter(
    (row) =>
      isUnsent(row) && isSame(row.UserID, owner.userId) && isSame(row.DomainID, owner.domainId),
  );
  return sendEach(waiting, async (row) => {
    // The flag is the phone's own; JSON leaves out a key that is undefined.
    await post(elearn.TimeSpent, { ...row, IsSyn: undefined });
    await noteSent(store, name, [row]);
  });
}

/** All at once. What has been sent leaves the file in the next round. */
export async function sendPoints({ owner, post, store }: Trip): Promise<Outcome> {
  const name = 'PointsTableList.json';
  // Only the domain is compared, so points of colleagues on the same phone go too.
  const waiting = (await store.read(name)).filter(
    (row) => isUnsent(row) && isSame(row.Ref_Domain_ID, owner.domainId),
  );
  if (waiting.length === 0) return 'none';
  await store.change(name, (rows) => rows.filter(isUnsent));
  const answers = await Promise.allSettled(
    waiting.map(async (row) => {
      await post(UserLibrary.points, { ...row, IsSyn: undefined, Massage: 'string' });
      // The app may be closed before the others are answered, and points that go twice count twice.
      await noteSent(store, name, [row]);
    }),
  );
  return answers.every(({ status }) => status === 'fulfilled') ? 'sent' : 'failed';
}

export async function sendGames(trip: Trip): Promise<Outcome> {
  const { owner, post, store } = trip;
  const name = 'savedGameData.json';
  const waiting = (await store.read(name)).filter(
    (row) =>
      isUnsent(row) && isSame(row.Ref_UserId, owner.userId) && isSame(row.DomainID, owner.domainId),
  );
  return sendEach(waiting, async (row) => {
    const { DomainID, GameID, GameStatus, GameScore, QuizData, TotalAccessTime, LastAccessedDate } =
      row;
    await post(learningpath.GameData, {
      DomainID,
      GameID,
      GameStatus,
      GameScore,
      QuizData,
      TotalAccessTime,
      LastAccessedDate,
    });
    // Marked before the question below, so that a failing question doesn't make the score go
    // twice.
    await noteSent(store, name, [row]);
    await renewGame(trip, GameID);
  });
}

/** Keeps where the server says that a game stands. */
export async function renewGame(
  { get, owner, store }: Pick<Trip, 'get' | 'owner' | 'store'>,
  courseID: GameDataRow['courseID'],
): Promise<GameDataRow[]> {
  const query = { DomainID: owner.domainId, GameID: courseID };
  const answer = (await get(withQuery(learningpath.GameData, query))) as GameDataRow[] | null;
  // An answer of null and an empty list both end as undefined, and the stored record then stays.
  const record = Array.isArray(answer) ? answer[0] : undefined;
  if (!record) return store.read('GameData.json');
  // The owner's fields and courseID come last and win over the server's, as the filter below finds
  // the record by them.
  const row = { ...record, ...ownerFields(owner), courseID };
  const isOwn = isOf(owner);
  const isIt = (one: GameDataRow) => isSame(one.courseID, courseID) && isOwn(one);
  return store.change('GameData.json', (rows) => [...rows.filter((one) => !isIt(one)), row]);
}
