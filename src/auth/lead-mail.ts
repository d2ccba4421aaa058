/*
 * Builds subject and HTML body of a mail about a new lead; sending it is left to the caller.
 */
import { escapeHtml } from '@/wire/html-text';

/** Tells the sales team of somebody who came through Microsoft Teams and has no account. */
export function leadMail(email: string, company: string): { Subject: string; Body: string } {
  // Only `value` is escaped, since visitors type it. `name` goes in as markup, so pass fixed text
  // there.
  const row = (name: string, value: string) =>
    `<tr><th align="left">${name}</th><td>${escapeHtml(value)}</td></tr>`;
  return {
    Subject: 'New Lead Created from MS Teams App',
    Body: `<!doctype html>
<html>
  <head><title>New Lead Created</title></head>
  <body style="font-family: sans-serif">
    <h3>Hi Team,</h3>
    <h3>New Lead Created from MS Teams App</h3>
    <h4>This Lead is from MS Teams App of TarnelLMS.</h4>
    <table border="1" cellpadding="8" style="border-collapse: collapse">
      ${row('Business Email ID', email)}
      ${row('Company Name', company)}
    </table>
  </body>
</html>`,
  };
}
