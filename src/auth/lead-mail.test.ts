/*
 * Parses the mail's body as HTML and expects the cells to show exactly what was typed.
 */
import { leadMail } from './lead-mail';

it('writes what a visitor typed as text into the mail', () => {
  const typed = ['"a"@b.example', 'Salt & <img src=x> Co'] as const;
  const { body } = new DOMParser().parseFromString(leadMail(...typed).Body, 'text/html');
  expect([...body.querySelectorAll('td')].map((cell) => cell.textContent)).toEqual(typed);
});
