/*
 * Drives `Latest` with promises that the test settles by hand, so that answers can overtake each
 * other. `asked` holds the questions in the order they were put, each with the means to answer it
 * or make it fail.
 */
import { Latest } from './latest';

/** Answers come when the test gives them, in any order. */
function start() {
  const asked: { question: string; answer: (text: string) => void; fail: () => void }[] = [];
  const latest = new Latest(
    (question: string) =>
      new Promise<string>((answer, reject) =>
        asked.push({ question, answer, fail: () => reject(new Error('down')) }),
      ),
  );
  // In this order: the answer, whether one is awaited, whether the latest question failed.
  const state = () => [latest.value(), latest.waiting(), latest.failed()];
  return { asked, latest, state };
}

it('shows the answer to the latest question, in whatever order answers come', async () => {
  const { asked, latest, state } = start();
  const loads = [latest.load('one'), latest.load('two'), latest.load('three')];
  // The third question is the latest, so neither the failure of the second nor the late "1" may
  // change anything.
  asked[1]!.fail();
  asked[2]!.answer('3');
  await loads[2];
  asked[0]!.answer('1');
  await Promise.all(loads);
  expect(state()).toEqual(['3', false, false]);
});

it('keeps what stands while the same question is asked again, and when that fails', async () => {
  const { asked, latest, state } = start();
  const first = latest.load('rows');
  expect(state()).toEqual([undefined, true, false]);
  asked[0]!.answer('old');
  await first;
  const second = latest.again();
  expect(state()).toEqual(['old', true, false]);
  asked[1]!.fail();
  await second;
  expect(state()).toEqual(['old', false, true]);
  // Never answered, so it isn't awaited. The old answer goes as soon as the question differs, and
  // the failure is cleared with it.
  void latest.load('other rows');
  expect(state()).toEqual([undefined, true, false]);
  expect(asked.map(({ question }) => question)).toEqual(['rows', 'rows', 'other rows']);
});
