/*
 * Follows news of a finished course or test from the stored list to the status calls its paths
 * receive. The set-up answers the two lookups that name the paths, and told() shortens each status
 * call to path and action. What is left in localStorage under stepNews shows whether something
 * still waits.
 */
import { TestBed } from '@angular/core/testing';
import { enAppSession } from '../../session/app-session';
import { signIn } from '../../testing';
import { StepNews } from './step-news';

const course = { kind: 'ELEARNING', id: 5 } as const;
const test = { kind: 'ASSESSMENT', id: 5 } as const;

function setUp(answers: Record<string, unknown> = {}) {
  vi.spyOn(console, 'warn').mockReturnValue();
  const session = signIn({
    answers: {
      'courses/Details': { courses: [{ LearningPathIDs: '7, 8,' }] },
      'v1/assessment/5/': [{ LearningPathIDs: '9,' }],
      ...answers,
    },
  });
  const told = () =>
    session.asked('v1/LearningPath/Status').map(({ path }) => {
      const query = new URLSearchParams(path.split('?')[1]);
      return `${query.get('Ref_LP_ID')} ${query.get('Action')}`;
    });
  return { ...session, news: TestBed.inject(StepNews), told };
}

// The last column counts every request: one lookup plus two calls for each path, so 1 + 2 × 2 = 5
// for the course. Known paths save the lookup, and an empty list isn't even kept.
it.each([
  [course, '7 LastAccessedDate, 7 Percentage, 8 LastAccessedDate, 8 Percentage', 5],
  [test, '9 LastAccessedDate, 9 Percentage', 3],
  [{ ...course, paths: ['7'] }, '7 LastAccessedDate, 7 Percentage', 2],
  [{ ...course, paths: [] }, '', 0],
])('the paths of %j hear of it: %s', async (step, expected, all) => {
  const { calls, news, told } = setUp();
  await news.tell(step);
  expect(told().join(', ')).toBe(expected);
  expect(calls).toHaveLength(all);
  expect(localStorage.getItem('stepNews')).toBeNull();
});

it('a path whose page is open tells the server itself, or hears of it at the next page', async () => {
  const { news, told } = setUp();
  // An open path is skipped but stays stored as the only one left, so the later delivery tells 7
  // and not 8 again.
  news.openPaths.add('7');
  await news.tell(course);
  expect(told()).toEqual(['8 LastAccessedDate', '8 Percentage']);
  news.openPaths.clear();
  await news.deliver();
  expect(told().slice(2)).toEqual(['7 LastAccessedDate', '7 Percentage']);
  expect(localStorage.getItem('stepNews')).toBeNull();
});

it('what could not be told goes with the learner’s next page, and with nobody else’s', async () => {
  const answers: Record<string, unknown> = { 'LearningPath/Status': new Error('offline') };
  const { news, storage, told } = setUp(answers);
  news.keep(course);
  await news.tell({ ...course, paths: ['7'] });
  // Keeping the same course twice leaves one entry, and the first failed call ends its turn before
  // Percentage is sent. An error that is no refusal by the server leaves the entry waiting.
  expect(told()).toHaveLength(1);

  storage.set(enAppSession.UserCode, 'somebody else');
  await news.deliver();
  expect(told()).toHaveLength(1);
  storage.set(enAppSession.UserCode, 'jdoe');
  await news.deliver();
  expect(told()).toHaveLength(2);
});

it('what is done while paths hear of the time before is told once more', async () => {
  let isAgain = false;
  const { news, told } = setUp({
    'LearningPath/Status': () => {
      // Without this guard each status call would bring fresh news and the delivery would never
      // end.
      if (isAgain) return;
      isAgain = true;
      // The new entry replaces the one being sent but has another mark, so finishing the old one
      // doesn't remove it and the running loop picks it up. Waiting for this promise would block,
      // as it is the very delivery that waits for this answer.
      void news.tell(course);
    },
  });
  await news.tell(course);
  expect(told().filter((one) => one === '7 Percentage')).toHaveLength(2);
  expect(localStorage.getItem('stepNews')).toBeNull();
});
