import { textToBase64 } from '@/wire/base64';
import { clientServerEncrypt, domainCipherKey } from '@/wire/client-server-cipher';
import { maskedAddress } from '../../codes/codes.exports';
import { roadOf } from './road';
import { welcomedUser } from './welcome-link';

it.each([
  ['/passwordmanagement', 'forgotten', false],
  ['/b2b/passwordmanagement', 'forgotten', true],
  ['/b2b/passwordmanagement/changepassword', 'change', true],
  ['/b2c/passwordmanagement/changepassword', 'change', true],
  ['/changepassword', 'change', false],
  ['/setnewpassword/QUJD', 'welcome mail', false],
])('%s is for a password that is: %s', (path, reason, inside) =>
  expect(roadOf(path)).toEqual({ reason, inside }),
);

it.each(['short', 'a secret of more than sixteen characters'])(
  'reads whom a welcome mail is for (%s)',
  (secret) => {
    const link = textToBase64(clientServerEncrypt('sam@test.example', domainCipherKey(secret)));
    expect(welcomedUser(link, secret)).toBe('sam@test.example');
    expect(welcomedUser(link, 'another organisation')).toBe('');
    expect(welcomedUser(link.slice(0, -5), secret)).toBe('');
  },
);

it.each([
  ['sanjay@test.example', 'sa**ay@test.example'],
  ['sam@test.example', 'sam@test.example'],
  ['sanjay', 'sanjay'],
])('shows %s as %s', (address, masked) => expect(maskedAddress(address)).toBe(masked));
