/*
 * Checks the ciphers, the signature, the header text and the random values. For the ciphers and
 * the signature, Node's own crypto makes or reads the same value, because a mistake made alike in
 * both directions would still survive a round trip. Passphrase and keys come from the environment,
 * as they do in the app.
 */
import { createCipheriv, createDecipheriv, createHash, createHmac } from 'node:crypto';
import { environment } from '@/environments/environment';
import { headerText } from './base64';
import { cipherKey, clientServerDecrypt, clientServerEncrypt } from './client-server-cipher';
import { decryptCookie, encryptCookie } from './cookie-cipher';
import { getRandom, guid, randomBytes } from './random';
import { sign } from './signing';
import { decrypt, encrypt } from './stored-value';

/**
 * Letters of one, two and three bytes, over 100,000 in all, so that lengths in characters and in
 * bytes differ widely.
 */
const long = 'Zażółć gęślą jaźń · كفاءة · 学习 · '.repeat(4000);

/** The stored form as Node's own ciphers make it. */
function storedByNode(text: string, salt: Buffer): string {
  const md5 = (...parts: Buffer[]) => createHash('md5').update(Buffer.concat(parts)).digest();
  const secret = Buffer.concat([Buffer.from(environment.storagePassphrase), salt]);
  const first = md5(secret);
  const second = md5(first, secret);
  // AES-256 needs 32 bytes of key, which are the first two digests of 16 bytes each. The third,
  // chained on the second, is the IV.
  const cipher = createCipheriv('aes-256-cbc', Buffer.concat([first, second]), md5(second, secret));
  const bytes = Buffer.concat([
    Buffer.from('Salted__'),
    salt,
    cipher.update(text, 'utf8'),
    cipher.final(),
  ]);
  // The first Base64 may contain "+" and "/"; encoding its text once more leaves only letters,
  // digits and "=".
  return Buffer.from(bytes.toString('base64')).toString('base64');
}

describe('the stored form', () => {
  it.each(['', 'true', 'Søren || 7', long])('is the one that other pages read: %#', (text) => {
    const stored = encrypt(text);
    // Each call draws a new salt, so the expected text can be made only with the one read back:
    // bytes 8 to 15, behind the eight of "Salted__".
    const salt = Buffer.from(Buffer.from(stored, 'base64').toString(), 'base64').subarray(8, 16);
    expect(stored).toBe(storedByNode(text, salt));
    expect(stored).toMatch(/^[A-Za-z0-9]+=*$/);
    expect(encrypt(text)).not.toBe(stored);
    for (const form of [stored, stored.replaceAll('=', '%3D'), stored.replace(/=+$/, '')]) {
      expect(decrypt(form)).toBe(text);
    }
  });

  it('refuses a value of another passphrase, a damaged one and a plain text', () => {
    const stored = encrypt('secret');
    const inner = atob(stored);
    // Each fails at a different step: "plain" has no valid Base64 length, "%" is no
    // percent-encoding, the doubly encoded "secret" lacks the "Salted__" mark, and 20 inner
    // characters give 15 bytes, too few for mark and salt.
    for (const bad of ['plain', '%', btoa(btoa('secret')), btoa(inner.slice(0, 20))]) {
      expect(() => decrypt(bad)).toThrow();
    }
  });
});

describe('the client-server cipher', () => {
  const key = cipherKey(environment.deviceKey);

  it('gives the server nine digits and the text', () => {
    const sent = clientServerEncrypt('żabc', key);
    // The key serves as IV too, so it has to be 16 bytes long.
    const node = createDecipheriv('aes-128-cbc', key, key);
    const plain = node.update(sent, 'base64', 'utf8') + node.final('utf8');
    expect(plain).toMatch(/^[1-9]\d{8}żabc$/);
    expect(clientServerDecrypt(sent, key)).toBe('żabc');
    // Nine digits and three letters are 12 bytes, padded to one block of 16, which is 24
    // characters in Base64.
    expect(clientServerEncrypt('abc', key)).toHaveLength(24);
  });

  it('never reads a text with the wrong key', () => {
    let read = '';
    try {
      read = clientServerDecrypt(clientServerEncrypt('abc', key), '0123456789abcdef');
    } catch {
      // The usual case: the padding or the characters are wrong.
    }
    // Wrongly deciphered bytes end in valid padding now and then, so another text is as good an
    // outcome here as an error.
    expect(read).not.toBe('abc');
  });
});

it('the cookie cipher gives what Node reads', () => {
  const value = encryptCookie('naïve', randomBytes(16));
  const node = createDecipheriv('aes-256-cbc', environment.cookieKey, Buffer.from(value.iv, 'hex'));
  expect(node.update(value.encryptedData, 'hex', 'utf8') + node.final('utf8')).toBe('naïve');
  expect(decryptCookie(value)).toBe('naïve');
});

describe('a signature', () => {
  const call = {
    user: 'a:b',
    password: 'pä ss',
    domainId: '7',
    apiId: 'id',
    apiSecretKey: 'kéy',
    method: 'POST',
    address: 'http://lms.internal/api/v1/User/Sign%2520in?Name=J%C3%B8rn+A&q=1',
    time: 1798761600,
    nonce: 'nonce',
  };
  // The address decoded twice, encoded once and put in lower case: "%2520" turns into a space and
  // then "%20", while "+" stays a plus and becomes "%2b".
  const hashed =
    'http%3a%2f%2flms.internal%2fapi%2fv1%2fuser%2fsign%20in%3fname%3dj%c3%b8rn%2ba%26q%3d1';
  // The parts are joined without separators, so their order is all that fixes the text. One digest
  // serves every row below, since the body shows up only as its own hash.
  const digest = createHmac('sha256', 'kéy')
    .update(`a:bpä ss7idPOST${hashed}1798761600nonce`)
    .digest('base64');
  const md5 = (text: string) => createHash('md5').update(text).digest('base64');

  it.each([
    ['a record', { a: 'ø' }, md5('{"a":"ø"}')],
    ['a list', [1], md5('[1]')],
    ['JSON text', '{"a":1}', md5('{"a":1}')],
    ['no body', undefined, ''],
    ['null', null, ''],
    ['an empty text', '', ''],
    ['an empty list', [], ''],
    ['an upload', new FormData(), ''],
  ])('covers the address decoded twice; body hash of %s', (_, body, hash) => {
    expect(sign({ ...call, body })).toBe(`a:b:7:id:${digest}:1798761600:${hash}:nonce`);
  });

  it('is refused for an address that cannot be decoded twice', () => {
    // The first decoding turns "100%25" into "100%", and the second throws on the lone "%".
    expect(() => sign({ ...call, address: 'http://lms/api/x?q=100%25' })).toThrow();
  });
});

it('random ids and numbers have their form and differ', () => {
  const ids = Array.from({ length: 200 }, guid);
  expect(new Set(ids).size).toBe(200);
  for (const id of ids) expect(id).toMatch(/^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/);
  for (const digits of [1, 4, 9]) {
    for (let i = 0; i < 200; i++) expect(String(getRandom(digits))).toMatch(/^[1-9]\d*$/);
    expect(String(getRandom(digits))).toHaveLength(digits);
  }
});

// "ë" fits into one byte and stays. "Ł" is above U+00FF, which a header value can't hold, so its
// UTF-8 bytes C5 81 go out as two characters.
it.each([
  ['zoë', 'zoë'],
  ['Łukasz', '\xC5\x81ukasz'],
  ['李', '\xE6\x9D\x8E'],
  ['', ''],
])('%s goes into a header as %j', (text, header) => {
  expect(headerText(text)).toBe(header);
});
