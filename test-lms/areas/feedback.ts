// What learners think: feedback forms and ratings.
import { accept, type Calls, everybody } from '../call.ts';
import { domainData } from '../domain.ts';

const platformFeedbackOf = domainData<Record<string, unknown>[]>('platformFeedback', () => []);
const formsOf = domainData<Record<string, unknown>>('feedbackForms', () => ({}));
const submissionsOf = domainData<unknown[]>('feedbackAnswers', () => []);

export const feedback: Calls = {
  'GET v1/FeedBack/Remaining': accept(everybody, ({ domain }) => platformFeedbackOf(domain)),
  'GET v1/FeedBack/Form': accept(everybody, ({ domain, text }) =>
    [formsOf(domain)[text('FeedbackID')]].filter(Boolean),
  ),
  'POST v1/FeedBack/Form': accept(everybody, ({ domain, body, now }) => {
    submissionsOf(domain).push({ time: now.toISOString(), body });
    return 'Success';
  }),
};
