// An LMS on one address: the built client, its content and the API behind it, for development and tests.
//
//   PORT=4300 node test-lms/server.ts
//
// How to add a call to the API: see router.ts. What tests can order: see control.ts.
import { consumerDemoData, demoData } from './demo/index.ts';
import { base64 } from './ciphers.ts';
import { addDomain, switchesOf, usersOf, type User } from './domain.ts';
import { createLms } from './lms.ts';

const port = Number(process.env['PORT'] ?? 4300);
/** The development server with live reload (npm run dev) stands in front of this one. */
const clientPort = process.env['CLIENT_PORT'] ?? port;

const demo = addDomain({ addresses: ['localhost', '127.0.0.1'], data: demoData() });
// The company's own sign-in server stands on this address too.
Object.assign(switchesOf(demo), {
  rbtADFSSSO: 'Yes',
  txtADFSButtonName: 'Company account',
  txtADFSHostUrl: `http://localhost:${port}/__company`,
  txtSSOAPPID: 'acme-academy',
});

/** Browsers find names that end in "localhost" on this machine. */
const consumers = addDomain({ addresses: ['consumers.localhost'], data: consumerDemoData() });
const consumerAddress = `http://consumers.localhost:${clientPort}`;

/** The same people as customers of a firm that has pages of its own. */
const firm = addDomain({
  addresses: ['firm.localhost'],
  data: { ...consumerDemoData(), files: {}, ownFolder: 'client-firm' },
});
switchesOf(firm)['ddlTemplates'] = 'Template5';

/** What a consumer types on the sign-in page of their kind. */
function signInData({ UserType, Email, UserCode, password, ...user }: User) {
  const pin = password ? `M-PIN ${password}` : 'no M-PIN yet';
  if (UserType === 'Investor') return `${Email}, ${pin}`;
  if (UserType === 'Distributor') {
    return `${String(user['ArnNumber'])}, EUIN ${String(user['EuinNumber'])}, ${pin}`;
  }
  return `${UserCode}, ${password}, at ${consumerAddress}/b2cthirdpartylogin/${String(user['partner'])}`;
}

/** The link that invites a distributor to register. */
const invitation = ['ARN-0061', 'ref-61', '0', 'E-120061'].map(base64).join('/');

createLms().listen(port, () => {
  // The others fill lists and teams.
  const people = usersOf(demo).filter(({ password }) => password);
  const accounts = people.map(
    ({ UserCode, password, FirstName, isManager, UserType }) =>
      `    ${UserCode.padEnd(10)}${password.padEnd(14)}` +
      `${FirstName}, ${isManager ? 'a manager' : UserType === 'Admin' ? 'a trainer' : 'a learner'}`,
  );
  console.log(
    [
      '',
      `  Acme Academy opens at  http://localhost:${clientPort}`,
      '',
      '  Sign in as:',
      ...accounts,
      '',
      `  Or come from the company's portal at  http://localhost:${clientPort}/__portal`,
      '  Or create an account there. Codes that people would be mailed are printed here.',
      '',
      `  Northlight Academy, for investors and distributors, opens at  ${consumerAddress}`,
      '',
      ...usersOf(consumers).map((user) => `    ${user.FirstName.padEnd(10)}${signInData(user)}`),
      '',
      `  Register as an investor:     ${consumerAddress}/b2cinvestorregistration`,
      `  Register as a distributor:   ${consumerAddress}/b2cdistributor/${invitation}`,
      '  A coupon for both: HARBOUR27',
      `  A client firm's portal, with the same people:  http://firm.localhost:${clientPort}`,
      '',
    ].join('\n'),
  );
});
