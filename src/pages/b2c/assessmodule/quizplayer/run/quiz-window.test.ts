/*
 * Puts a quiz into a chosen stage by hand and checks how the page reacts to a reload, a phone's
 * back button, another tab and a full browser store. `open` signs in, catches the back button's
 * handler, sets the stage and creates QuizWindow, whose effect runs with the tick. The tests then
 * send browser events and read the stage, the alert and what `ended` emits.
 */
import { TestBed } from '@angular/core/testing';
import { enAppSession } from '@/appservices';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { QuizRun, type QuizStage } from './quiz-run';
import { quizServices } from './quiz-services';
import { QuizSubmission } from './quiz-submission';
import { QuizWindow } from './quiz-window';
import { question, quiz } from './testing';

function open(stage: QuizStage) {
  const { storage } = signIn({ providers: quizServices });
  let pressBack: () => void = () => undefined;
  // Has to stand before QuizWindow is injected, which registers its handler while its fields are
  // set up.
  vi.spyOn(TestBed.inject(Device).person, 'onBackButton').mockImplementation((_, handler) => {
    pressBack = handler;
    return () => undefined;
  });
  const run = TestBed.inject(QuizRun);
  run.request.set({ assessmentID: 5, type: 'blended' });
  run.quiz.set(quiz([question(1, 1, ['+yes'])]));
  run.stage.set(stage);
  TestBed.inject(QuizWindow);
  TestBed.tick();
  const ends: string[] = [];
  TestBed.inject(QuizSubmission).ended.subscribe((end) => ends.push(end));
  return { run, storage, ends, pressBack: () => pressBack() };
}

/**
 * `dispatchEvent` returns false once a listener has prevented the default, so true means that the
 * learner is asked.
 */
const asks = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }));

test.each<[QuizStage, boolean, string[]]>([
  ['instructions', false, ['close', 'finalclose']],
  ['quiz', true, []],
  ['submitting', true, []],
  ['unsent', false, []],
  ['result', false, ['close', 'finalclose']],
])('%s: a reload asks %s, and the back button ends it with %o', (stage, isAsked, expected) => {
  const { ends, pressBack } = open(stage);
  expect(asks()).toBe(isAsked);
  pressBack();
  expect(ends).toEqual(expected);
});

test('a quiz gives way to the same one in another tab, and to no other', () => {
  const { run } = open('quiz');
  const own = localStorage.getItem('runningQuiz')!;
  const hear = (newValue: string) =>
    dispatchEvent(new StorageEvent('storage', { key: 'runningQuiz', newValue }));
  // The value is the quiz's name, a space and the time. With 55 for 5 the name belongs to another
  // quiz, and the space in the compared prefix tells the two apart.
  hear(own.replace('5 ', '55 '));
  expect(run.stage()).toBe('quiz');
  hear(own);
  expect([run.stage(), run.alert()]).toEqual(['refused', 'QUIZ_ELSEWHERE']);
  expect(asks()).toBe(false);
});

test('nobody is asked to stay once another tab has ended their session', () => {
  const { storage } = open('quiz');
  storage.set(enAppSession.UserCode, 'somebody else');
  expect(asks()).toBe(false);
});

test('a quiz begins also when the store of the browser is full', () => {
  const { run } = open('instructions');
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  run.stage.set('quiz');
  // The effect that announces the running quiz writes to the store during this tick.
  expect(() => TestBed.tick()).not.toThrow();
  full.mockRestore();
});
