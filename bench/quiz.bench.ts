// A quiz of 200 questions with five options each: what the learner waits for at each step.
import CryptoJS from 'crypto-js';
import type { Quiz } from '@/pages/b2c/assessmodule/quizplayer/quiz';
import { answered } from '@/pages/b2c/assessmodule/quizplayer/run/answers';
import { encipherAttempt } from '@/pages/b2c/assessmodule/quizplayer/run/quiz-source';
import { attemptOf } from '@/pages/b2c/assessmodule/quizplayer/run/score';
import { question, quiz } from '@/pages/b2c/assessmodule/quizplayer/run/testing';
import { compare, heading } from './compare';

const text = 'Which of these is the first thing to do, and why? '.repeat(4);
/**
 * Each option text has about 200 characters, so the options alone bring some 200,000 characters
 * into the quiz.
 */
const long = quiz(
  Array.from({ length: 200 }, (_, id) => question(id, 2, [`+${text}`, text, text, text, text])),
);

/**
 * Makes a new quiz in which only the question with this id is new; the other 199 are the same
 * objects as before. The quiz handed in stays unanswered, so each round starts alike.
 */
const choose = (from: Quiz, id: number): Quiz => ({
  ...from,
  questions: from.questions.map((one) => (one.id === id ? answered(one, id * 10, true) : one)),
});
const run = { domainID: '1', totalDuration: '00:10:00', submitStatus: '' } as const;
const record = {
  pager: { index: 100, size: 1, count: 200 },
  quiz: long,
  durationRemain: 60,
  timeElapsed: 600,
};
/**
 * CryptoJS takes parsed bytes as the key itself. A plain string would count as a passphrase, and
 * deriving a key from it would be timed too.
 */
const key = CryptoJS.enc.Utf8.parse('test-assessment-');

heading('a quiz of 200 questions', 'the plain way');
// The plain way copies all 200 questions to change one of them.
compare(
  'choose an answer',
  () => choose(long, 100),
  () => answered(structuredClone(long).questions[100]!, 1000, true),
);
compare(
  'tell how the attempt stands',
  () => attemptOf(long, run),
  () => JSON.stringify(long),
);
compare(
  'encipher it for the save',
  () => encipherAttempt(record),
  () => CryptoJS.AES.encrypt(JSON.stringify(record), key, { iv: key }).toString(),
);
