import { leadMail } from './lead-mail';

it('writes what a visitor typed as text into the mail', () => {
  const { Body } = leadMail('"a"@b.example', 'Salt & <img src=x> Co');
  expect(Body).toContain('<td>&quot;a&quot;@b.example</td>');
  expect(Body).toContain('<td>Salt &amp; &lt;img src=x&gt; Co</td>');
});
