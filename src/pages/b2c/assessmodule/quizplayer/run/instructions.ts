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

/** What the learner reads before they begin, as HTML. */
export function instructionsOf(quiz: Quiz): string {
  const minutes = minutesFor(quiz);
  const replacements = [
    ['{{assess_passing_percentage}}', String(quiz.config.passingScore)],
    ['{{assess_totalquestions}}', String(quiz.questions.length)],
    minutes > 0 ? ['{{assess_duration}}', String(minutes)] : [durationItem, ''],
    ...(quiz.IsCertificate ? [] : [[certificateItem, '']]),
  ] as [text: string, by: string][];
  return replacements.reduce(
    // As a function, since "$&" in a text would mean something else.
    (text, [part, by]) => text.replace(part, () => by),
    decoded(quiz.config.instruction ?? ''),
  );
}
