/*
 * Checks when failures reach support by mail and how the log in the browser survives a full store.
 * Both tests run on assessment 5 and read the results from outside: the mails from the recorded
 * server calls, the log from `localStorage`, where it is kept by assessment id.
 */
import { TestBed } from '@angular/core/testing';
import { signIn } from '@/core/testing';
import { QuizDiagnostics } from './quiz-diagnostics';
import { QuizRun } from './quiz-run';
import { quizServices } from './quiz-services';
import { question, quiz } from './testing';

const trackFailed = 'Error_Assessment_Quiz_Attempt_Track_Failed';

function open() {
  const { asked } = signIn({ providers: quizServices, answers: { sendException: 'sent' } });
  const run = TestBed.inject(QuizRun);
  run.request.set({ assessmentID: 5, type: 'blended' });
  run.quiz.set(quiz([question(1, 1, ['+yes'])]));
  const diagnostics = TestBed.inject(QuizDiagnostics);
  const mails = () =>
    asked('sendException').map(
      ({ body }) => (body as { messageDescription: string }).messageDescription,
    );
  return { diagnostics, mails };
}

const log = () => JSON.parse(localStorage.getItem('assess_log_Data')!) as Record<string, unknown[]>;

test('support hears at once of a lost test, and of reports on the way when 30 have failed', async () => {
  const { diagnostics, mails } = open();
  diagnostics.saveLog('UserCode', '<b>jdoe</b>');
  // Makes 29 failures, one after the other; the call after the loop is the 30th and sends the one
  // mail.
  for (let failure = 1; failure < 30; failure++) await diagnostics.sendEmail(trackFailed, null);
  expect(mails()).toEqual([]);
  await diagnostics.sendEmail(trackFailed, null);
  expect(mails()).toHaveLength(1);
  // Parsing the mail as HTML shows that logged values were escaped: "<b>jdoe</b>" comes back as
  // text, not as a bold element.
  const letter = new DOMParser().parseFromString(mails()[0]!, 'text/html').body.textContent;
  expect(letter).toContain('Assessment Name = Fire & smoke');
  expect(letter).toContain('<b>jdoe</b>');
  expect(letter).not.toContain('Mobile App Version');
  expect(log()['5']).toEqual([]);

  diagnostics.saveLog('Assessment_Submit', 'InProgress');
  await diagnostics.sendEmail('Error_Assessment_Quiz_Submit_Failed', { status: 500 });
  expect(mails()).toHaveLength(2);
});

test('a full store keeps the log of this assessment alone, and never stops the quiz', () => {
  const { diagnostics } = open();
  localStorage.setItem('assess_log_Data', JSON.stringify({ 7: [{ key: 'a', value: 1 }] }));
  // Only the first write fails. The next one reaches the real store, without the entries of
  // assessment 7.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce(() => {
    throw new Error('full');
  });
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  diagnostics.saveLog('b', 2);
  expect(log()).toEqual({ 5: [{ key: 'b', value: 2 }] });
  vi.restoreAllMocks();
});
