/*
 * Pins down in two tables how an identity is picked from claims and how a server's message becomes
 * an outcome. Both functions are called directly, without Angular's injector.
 */
import { identityIn } from './adfs-sign-on';
import { outcomeOf } from './outcomes';

// An empty `sub` falls through to `Sub`, a list of one address becomes lower-case text, and `upn`
// is never looked at.
it.each([
  [{ sub: 'sam', email: 'sam@firm.example' }, 'sam'],
  [{ sub: '', Sub: 'Sam' }, 'Sam'],
  [{ 'E-Mail-Addresses': ['Sam@Firm.example'] }, 'sam@firm.example'],
  [{ upn: 'sam' }, ''],
])('knows %j as "%s"', (claims, identity) => expect(identityIn(claims)).toBe(identity));

// A message without a rule of its own reaches people unchanged, as in the last row.
it.each([
  [undefined, 'UNABLETOPROCESSREQUEST', 'FAILED', true],
  ['You are Locked at Login. Contact Your Reporting Authority.', 'USERLOCKED', 'SUCCESS', true],
  ['MAXCONCURRENCYREACH', 'MAXCONCURRENCYREACH', 'SUCCESS', false],
  ['User Login Failed. Please Check Username and Password.', 'ACCOUNTUNKNOWN', 'FAILED', true],
  ['Closed on Sundays', 'Closed on Sundays', 'FAILED', true],
])('tells people about "%s" by %s', (message, text, status, isError) =>
  expect(outcomeOf(message)).toEqual({ text, status, isError }),
);
