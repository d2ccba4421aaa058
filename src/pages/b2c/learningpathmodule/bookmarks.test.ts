/*
 * Presses a bookmark quickly against a made-up server and compares what is shown with what that
 * server holds. press starts all presses before any answer, checks the display at once and again
 * at the end, and returns the number of calls followed by the messages. The table then covers
 * success, a lost answer and a refusal.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '@/appservices';
import { signIn } from '@/core/testing';
import { Bookmarks } from './bookmarks';
import { PathReader } from './path-reader';

/** The server turns the bookmark over with each call, and each call gets one of the answers. */
async function press(times: number, ...answers: ('comes' | 'gets lost' | 'says no')[]) {
  let held = false;
  const told: string[] = [];
  const { asked } = signIn({
    answers: {
      TrackUserObjectAction: () => {
        const answer = answers.shift();
        // A lost answer has still changed the bookmark, while a refusal leaves it as it was. To
        // the caller both look like the same kind of error.
        if (answer !== 'says no') held = !held;
        return answer === 'comes' ? 'Success' : new Error(answer);
      },
      // Lets the code read the true state after an error.
      LearningPathList: () => [{ REF_LP_ID: 7, isBookmarked: held ? 'Yes' : 'No' }],
    },
    providers: [Bookmarks, PathReader],
  });
  TestBed.inject(AlertService)
    .getMessage()
    .subscribe((message) => message && told.push(message.text));
  const bookmarks = TestBed.inject(Bookmarks);
  let shown = false;
  // Nothing is awaited between the presses. Each one reads shown after the press before has
  // already changed it, so two presses ask for true and then false.
  const presses = Array.from({ length: times }, () =>
    bookmarks.set('7', !shown, (isMarked) => (shown = isMarked)),
  );
  // From false, an odd number of presses ends marked and an even number unmarked, before any
  // answer is in.
  expect(shown, 'at once').toBe(times % 2 === 1);
  await Promise.all(presses);
  expect(shown, 'as the server holds it').toBe(held);
  // The count shows dropped presses: after a failed first change the second sends no call, so two
  // presses give 1.
  return [asked('TrackUserObjectAction').length, ...told];
}

it.each([
  ['a press', 1, ['comes'], [1, 'BOOKMARK_ADDED']],
  ['two quick presses', 2, ['comes', 'comes'], [2, 'BOOKMARK_ADDED', 'BOOKMARK_REMOVED']],
  ['a change whose answer gets lost', 1, ['gets lost'], [1, 'BOOKMARK_ADDED']],
  ['a change that fails', 1, ['says no'], [1, 'BOOKMARK_FAILED']],
  ['two presses whose first change fails', 2, ['says no', 'comes'], [1, 'BOOKMARK_FAILED']],
] as const)('the bookmark says what the server holds after %s', async (_, times, answers, told) =>
  expect(await press(times, ...answers)).toEqual(told),
);
