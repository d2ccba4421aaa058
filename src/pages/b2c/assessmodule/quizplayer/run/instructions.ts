import { decoded } from '@/core/navigation/web-address';
import type { Quiz } from '../quiz';

const durationItem =
  '<li>The total duration of the Assessment is {{assess_duration}} minutes.</li>';
const certificateItem = '<li>You will be awarded with certificate on passing the Assessment.</li>';

function minutesFor({ config, questions }: Quiz): number {
  const { TimeBaseAssessment: rule, assessmentQuestiontime, duration } = config;
  if (!rule || rule === 'no') return Number(duration) || 0;
  return rule === 'fixed' ? (Number(assessmentQuestiontime) * questions.length) / 60 || 0 : 0;
}

/** In seconds where the minutes would be a long fraction, and the text names them in the usual words. */
function durationIn(text: string, minutes: number): [part: string, by: string] {
  const usual = '{{assess_duration}} minutes';
  return Number.isInteger(minutes * 2) || !text.includes(usual)
    ? ['{{assess_duration}}', String(Math.round(minutes * 100) / 100)]
    : [usual, `${Math.round(minutes * 60)} seconds`];
}

/** What the learner reads before they begin, as HTML. */
export function instructionsOf(quiz: Quiz): string {
  const minutes = minutesFor(quiz);
  const instruction = decoded(quiz.config.instruction ?? '');
  const replacements = [
    ['{{assess_passing_percentage}}', String(quiz.config.passingScore)],
    ['{{assess_totalquestions}}', String(quiz.questions.length)],
    minutes > 0 ? durationIn(instruction, minutes) : [durationItem, ''],
    ...(quiz.IsCertificate ? [] : [[certificateItem, '']]),
  ] as [text: string, by: string][];
  return (
    replacements
      // As a function, since "$&" in a text would mean something else.
      .reduce((text, [part, by]) => text.replace(part, () => by), instruction)
      // The usual words are for several.
      .replace(/(?<![\d.,])1 (question|minute|second)s\b/g, '1 $1')
  );
}
