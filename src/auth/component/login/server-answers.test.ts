/*
 * Checks how a server's refusal text becomes a translation key, and how an outside service's XML
 * reply becomes a verdict.
 */
import { outsideVerdict, refusalOf } from './server-answers';

const reply = (text: string) =>
  `<?xml version="1.0"?><string xmlns="http://tempuri.example/">${text}</string>`;
const saying = (strAlertMessage: string) => reply(JSON.stringify({ strAlertMessage }));

it('takes a text that the server never agreed on for wrong credentials', () => {
  expect(refusalOf('MAXCONCURRENCYREACH').alert).toBe('MAXCONCURRENCYREACH');
  expect(refusalOf('Something else').alert).toBeUndefined();
});

describe("an organisation's own sign-in service", () => {
  // Blanks and case don't count in the lookup. The "false" rows stop at different points: unknown
  // wording, unparsable JSON, empty text, no `string` element.
  it.each([
    [saying('Logged In Successfully'), 'true'],
    [saying('User Does not Exist. please check your login details.'), 'USERDOESNOTEXISTS'],
    [saying('Please enter Correct Password.'), 'INCORRECRPASSWORD'],
    [saying('Come back tomorrow'), 'false'],
    [reply('no JSON'), 'false'],
    [reply(''), 'false'],
    ['not XML', 'false'],
    [undefined, 'false'],
  ])('%s means %s', (content, verdict) => expect(outsideVerdict(content)).toBe(verdict));
});
