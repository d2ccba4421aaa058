/*
 * Checks how a learner's answer changes a question and what the server and the marking then make
 * of it. Presses are folded over a starting question, each working on the copy the last one
 * returned, and the outcome is read as three facts: answered, chosen ids, right or wrong. Matching
 * questions go through `dropped` instead, and end in the same facts.
 */
import type { QuizQuestion } from '../quiz';
import { answered, dropped, handedIn, isCorrect, selectedIds } from './answers';
import { question } from './testing';

type Press = [optionId: number, value: boolean | string];
const after = (start: QuizQuestion, ...presses: Press[]) =>
  presses.reduce((now, [id, value]) => answered(now, id, value), start);

const facts = (one: QuizQuestion) => [!!one.answered, selectedIds(one), isCorrect(one)];

describe('an answer', () => {
  const single = question(1, 1, ['+yes', 'no']);
  const multiple = question(1, 2, ['+a', 'b', '+c']);
  const typed = question(1, 3, ['+name', 'leave empty']);

  // The options of question 1 have the ids 10, 11, 12 in their order, and a "+" marks one that
  // should be selected. Blank markup counts as right because an unselected option equals its
  // unmarked one; written free text counts as wrong for the same reason.
  test.each<[string, QuizQuestion, Press[], unknown[]]>([
    [
      'one choice takes the place of another',
      single,
      [
        [11, true],
        [10, true],
      ],
      [true, '10', true],
    ],
    [
      'all the right ones and no other',
      multiple,
      [
        [10, true],
        [12, true],
      ],
      [true, '10,12', true],
    ],
    ['one too few', multiple, [[10, true]], [true, '10', false]],
    [
      'unticking the last one opens the question',
      multiple,
      [
        [10, true],
        [10, false],
      ],
      [false, '0', false],
    ],
    ['a field that should hold something does', typed, [[10, 'Ann']], [true, '10', true]],
    ['blanks are nothing', typed, [[10, '  ']], [false, '0', false]],
    ['a typed bracket is a text', typed, [[10, '<p>']], [true, '10', true]],
    [
      'markup without a text is nothing',
      question(1, 5, ['text']),
      [[10, '<p>&nbsp;<br></p>']],
      [false, '0', true],
    ],
    ['free text', question(1, 6, ['text']), [[10, '<p>So.</p>']], [true, '10', false]],
  ])('%s', (_name, start, presses, expected) => {
    expect(facts(after(start, ...presses))).toEqual(expected);
  });

  test('a question that was never shown says so', () => {
    expect(selectedIds(single)).toBe('-1');
  });

  test('free text that nobody wrote is handed in as a blank', () => {
    const [option] = handedIn(question(1, 5, ['text'])).options;
    expect(option).toMatchObject({ selected: true, otherValue: ' ' });
    expect(handedIn(single)).toBe(single);
  });
});

test('a matching question is right once each target holds something, and open when all is taken back', () => {
  const start = question(1, 4, ['burn', 'bleeding', 'water', 'bandage']);
  const isTarget = (place: number) => place < 2;
  // `isCorrect` compares strictly, and options that are dropped never get a `selected`. Their
  // `isAnswer` must therefore be undefined, as false would make the full question wrong.
  start.options = start.options.map((option, place) => ({
    ...option,
    isLeft: isTarget(place),
    isAnswer: isTarget(place) || undefined,
  }));
  // The same drop twice leaves one entry on target 10, while target 11 is still empty.
  const half = dropped(dropped(start, 10, 12), 10, 12);
  expect(half.options[0]!.otherValue).toEqual([{ selectedId: 12 }]);
  expect(isCorrect(half)).toBe(false);
  const full = dropped(half, 11, 13);
  expect(facts(full)).toEqual([true, '10,11', true]);
  const open = dropped(dropped(full, 11, 13, false), 10, 12, false);
  expect(facts(open)).toEqual([false, '0', false]);
});
