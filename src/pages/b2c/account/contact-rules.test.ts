import { outcomeOf, wishMistakes } from './contact-rules';

it.each([
  ['EMAILSUCCESS MOBILESUCCESS', 'EMAILMOBILECHANGEDSUCCESS', { endsSession: true }],
  ['USERALREADYEXIST MOBILESUCCESS', 'EMAILEXISTMOBILESUCCESS', { takesMobile: true }],
  ['EMAILSUCCESS', 'EMAILCHANGEDSUCCESSFULLY', { endsSession: true }],
  ['MOBILESUCCESS', 'MOBILECHANGEDSUCCESSFULLY', { takesMobile: true }],
  ['USERALREADYEXIST', 'EMAILALREADYTAKEN', {}],
  [null, 'SOMETHING_WENT_WRONG', {}],
])('the answer "%s" says %s', (answer, text, effect) => {
  const { endsSession = false, takesMobile = false, ...outcome } = outcomeOf(answer);
  expect(outcome.text).toBe(text);
  expect({ endsSession, takesMobile }).toEqual({
    endsSession: false,
    takesMobile: false,
    ...effect,
  });
});

it('refuses a wish beside the field that is wrong', () => {
  const old = { email: 'ana@acme.example', mobile: '555' };
  const mistakes = (email: string, mobile: string) =>
    Object.values(wishMistakes(email, mobile, old, '^\\S+@\\S+$'));
  expect(mistakes('', '')).toEqual(['PLEASEFILLBELOWFIELD', '']);
  expect(mistakes(old.email, '777')).toEqual(['OLDNEWEMAILSHOULDNOTBESAME', '']);
  expect(mistakes('ana', old.mobile)).toEqual(['ENTERVALIDEMAIL', 'OLDNEWMOBILESHOULDNOTBESAME']);
  expect(mistakes('ana@else.example', '')).toEqual(['', '']);
});
