/*
 * Presses a path's bookmark several times in quick succession against a pretend server, and checks
 * that the page ends up showing what that server holds. `press` plays the server, the page and the
 * learner in one: `held` is the server's mark, `shown` the page's. It returns the number of calls
 * and the messages that the learner got, which the table below compares.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '@/appservices';
import { signIn } from '@/core/testing';
import { PathBookmarks } from './path-bookmarks';
import { PathReader } from './path-reader';

/** The server turns the bookmark over with each call, and each call gets one of the answers. */
async function press(times: number, ...answers: ('comes' | 'gets lost' | 'says no')[]) {
  let held = false;
  const told: string[] = [];
  const { asked } = signIn({
    answers: {
      TrackUserObjectAction: () => {
        const answer = answers.shift();
        // With "gets lost" the mark changes although the caller sees an error; with "says no" it
        // stays. Only reading the list back can tell the two apart.
        if (answer !== 'says no') held = !held;
        return answer === 'comes' ? 'Success' : new Error(answer);
      },
      LearningPathList: () => [{ REF_LP_ID: 7, isBookmarked: held ? 'Yes' : 'No' }],
    },
    providers: [PathBookmarks, PathReader],
  });
  TestBed.inject(AlertService)
    .getMessage()
    .subscribe((message) => message && told.push(message.text));
  const bookmarks = TestBed.inject(PathBookmarks);
  let shown = false;
  const presses: Promise<void>[] = [];
  for (let time = 1; time <= times; time += 1) {
    presses.push(bookmarks.press('7', shown, (isMarked) => (shown = isMarked)));
    // The page must not wait for the server: presses 1 and 3 show the mark at once, press 2 takes
    // it away.
    expect(shown, 'at once').toBe(time % 2 === 1);
    // By the next press the first change is on its way.
    await Promise.resolve();
  }
  // The page's list was asked for before, and comes only now.
  shown = false;
  await Promise.all(presses);
  expect(shown, 'as the server holds it').toBe(held);
  return [asked('TrackUserObjectAction').length, ...told];
}

// Three presses that get by with one call end where the first one led: marked, unmarked, marked.
it.each([
  ['a press', 1, ['comes'], [1, 'BOOKMARK_ADDED']],
  ['two quick presses', 2, ['comes', 'comes'], [2, 'BOOKMARK_REMOVED']],
  ['three quick presses', 3, ['comes'], [1, 'BOOKMARK_ADDED']],
  ['a change whose answer gets lost', 1, ['gets lost'], [1, 'BOOKMARK_ADDED']],
  ['a change that fails', 1, ['says no'], [1, 'BOOKMARK_FAILED']],
  ['two presses whose first change fails', 2, ['says no', 'comes'], [1, 'BOOKMARK_REMOVED']],
] as const)('the bookmark says what the server holds after %s', async (_, times, answers, told) =>
  expect(await press(times, ...answers)).toEqual(told),
);
