import { TestBed } from '@angular/core/testing';
import { signIn } from '../../testing';
import { PendingValues } from './pending-values';

const time = { 'cmi.core.session_time': '00:12:05' };
const both = { ...time, 'cmi.comments': '<b>good</b>' };
const down = new Error('503');

/** What a course has left, with the answers of the server and of its mail. */
function leave(run: string, values: object, server: unknown, mail: unknown) {
  const { asked } = signIn({ answers: { 'Scorm/Parameter': server, sendException: mail } });
  localStorage.setItem('communicationid', run);
  localStorage.setItem('courseId', '55');
  localStorage.setItem('pending_SCORM_data', JSON.stringify(values));
  return asked;
}

it.each([
  ['a server that takes it', '12', both, true, null, 2, 0, ''],
  ['a server that fails, by mail', '12', time, down, 'sent', 3, 1, ''],
  ['nobody, and waits', '12', time, down, down, 3, 1, JSON.stringify(time)],
  ['nobody, and waits, while its run is "0"', '0', time, true, true, 0, 0, JSON.stringify(time)],
  ['nobody, and goes, since nobody knows its run', '', time, true, true, 0, 0, ''],
])(
  'what a course has left reaches %s',
  async (_, run, values, server, mail, posts, mails, left) => {
    const asked = leave(run, values, server, mail);
    const pending = TestBed.inject(PendingValues);
    // Two pages, one after the other, before the server has answered.
    await Promise.all([pending.deliver(), pending.deliver()]);
    expect(asked('Scorm/Parameter')).toHaveLength(posts);
    expect(asked('sendException')).toHaveLength(mails);
    expect(localStorage.getItem('pending_SCORM_data')).toBe(left);
    expect(localStorage.getItem('courseId')).toBe(left ? '55' : '');
  },
);

it('support reads what was left as text, with its run', async () => {
  const asked = leave('12', both, down, 'sent');
  await TestBed.inject(PendingValues).deliver();
  const body = asked('sendException')[0]?.body as Record<string, string>;
  expect(body['subject']).toBe('Error saving course data');
  expect(body['messageDescription']).toMatch(
    /Communicationid = 12<br>.*cmi\.core\.session_time = 00:12:05<br>cmi\.comments = &#60;b&#62;good&#60;\/b&#62;<br>/s,
  );
});

it('what comes while the rest is on its way stays', async () => {
  leave('12', time, down, 'sent');
  const delivered = TestBed.inject(PendingValues).deliver();
  const later = { 'cmi.core.score.raw': '80' };
  localStorage.setItem('pending_SCORM_data', JSON.stringify({ ...time, ...later }));
  await delivered;
  expect(localStorage.getItem('pending_SCORM_data')).toBe(JSON.stringify(later));
  expect(localStorage.getItem('communicationid')).toBe('12');
});
