/*
 * Checks the verdict and both answer lists that `reviewed` gives for each kind of question. The
 * fixtures are answered through the run's own helpers, then flattened by `shown` into short
 * strings to compare.
 */
import type { QuizQuestion } from '../quiz';
import { answered, dropped, handedIn } from '../run/answers';
import { question } from '../run/testing';
import { reviewed } from './reviewed';

const shown = (one: QuizQuestion) => {
  const { own, right, verdict } = reviewed(one, 1);
  // Gives "letter|text|field or target", with an empty part where there is none, so "|Water|+A
  // burn" is Water placed on that target.
  const said = (answers: typeof own) =>
    answers.map(({ letter, of, text }) => [letter, text, of?.name].join('|'));
  return [verdict, said(own), said(right)];
};

const choice = question(1, 1, ['red', '+green']);
const typed = question(2, 3, ['+Fire', '+Police']);
const essay = question(3, 5, ['Your answer']);
const pairs = question(4, 4, ['+A burn', 'Water']);
// A matching board needs targets: the right option becomes the left side, and the other stays to
// be dropped on it.
pairs.options = pairs.options.map(({ isAnswer, ...option }) =>
  isAnswer ? { ...option, isAnswer, isLeft: true } : option,
);

it.each<[string, QuizQuestion, unknown[]]>([
  ['a wrong choice', answered(choice, 10, true), ['ANSWER_WRONG', ['A|red|'], ['B|+green|']]],
  ['no choice', choice, ['ANSWER_WRONG', [], ['B|+green|']]],
  // What was typed is text, whatever it looks like.
  ['a typed field', answered(typed, 20, '<b>'), ['ANSWER_WRONG', ['|&#60;b&#62;|+Fire'], []]],
  ['own words', answered(essay, 30, '<b>Hi</b>'), ['ANSWER_TO_READ', ['|<b>Hi</b>|'], []]],
  ['no words', handedIn(essay), ['ANSWER_TO_READ', [], []]],
  ['pairs', dropped(pairs, 40, 41), ['ANSWER_RIGHT', ['|Water|+A burn'], []]],
])('the review shows %s', (_, one, expected) => expect(shown(one)).toEqual(expected));
