/*
 * Signs real RS256 tokens through Web Crypto and feeds them to `checkedClaims`. One good token
 * sets the baseline, and most of the bad ones depart from it in a single respect, so a wrongly
 * accepted one points to the rule that let it through. `newKey` returns the published half of a
 * pair together with a signer bound to the private half.
 */
import { type Expected, checkedClaims, type PublishedKey } from './token-check';

const now = 1_800_000_000;
/**
 * The check takes milliseconds while claims count in seconds: 1_800_000_000 s goes in as
 * 1_800_000_000_000 ms.
 */
const expected: Expected = {
  issuers: ['https://fs.test.example/adfs/services/trust'],
  audience: 'https://learn.test.example/home',
  now: now * 1000,
};
/**
 * The cases below move a time by 3600 s, well past the 300 s of leeway, so the leeway can't hide a
 * wrong answer.
 */
const claims = {
  iss: expected.issuers[0],
  aud: expected.audience,
  nbf: now - 10,
  exp: now + 3600,
  sub: 'sam',
};

/**
 * Tokens use the URL form of base64: + becomes -, / becomes _, and the padding =, which has no
 * entry in the map, is dropped.
 */
const base64Url = (data: string | ArrayBuffer) =>
  btoa(typeof data === 'string' ? data : String.fromCharCode(...new Uint8Array(data))).replace(
    /[+/=]/g,
    (sign) => ({ '+': '-', '/': '_' })[sign] ?? '',
  );

/** The browser's own implementation makes what ours has to check. */
async function newKey(kid: string) {
  const algorithm = {
    name: 'RSASSA-PKCS1-v1_5',
    hash: 'SHA-256',
    modulusLength: 2048,
    publicExponent: new Uint8Array([1, 0, 1]),
  };
  const pair = await crypto.subtle.generateKey(algorithm, true, ['sign', 'verify']);
  const published = { ...(await crypto.subtle.exportKey('jwk', pair.publicKey)), kid };
  // A test can claim another algorithm or key in the header, yet the signature is still made with
  // this pair.
  const sign = async (payload: object, header: object = { alg: 'RS256', kid }) => {
    const text = [header, payload].map((part) => base64Url(JSON.stringify(part))).join('.');
    const signature = await crypto.subtle.sign(
      algorithm.name,
      pair.privateKey,
      new TextEncoder().encode(text),
    );
    return `${text}.${base64Url(signature)}`;
  };
  return { published: published as PublishedKey, sign };
}

describe("a sign-in server's token", () => {
  it('counts only when it is whole, from that server, for us, and of now', async () => {
    // Both are called 'a', so the foreign token gets past the choice of key by name and only the
    // signature can give it away.
    const [own, foreign] = await Promise.all([newKey('a'), newKey('a')]);
    const check = (token: string) => checkedClaims(token, [own.published], expected);
    const good = await own.sign(claims);
    expect(check(good)).toEqual(claims);
    expect(check(await own.sign({ ...claims, aud: ['other', expected.audience] }))).not.toBeNull();

    const [header, , signature] = good.split('.');
    const somebodyElse = base64Url(JSON.stringify({ ...claims, sub: 'noor' }));
    // JSON.stringify leaves out `exp: undefined`; the check then reads the end as 0, which is long
    // past.
    const bad: Record<string, string> = {
      'made by another key': await foreign.sign(claims),
      'changed on its way': [header, somebodyElse, signature].join('.'),
      'without a signature': await own
        .sign(claims, { alg: 'none' })
        .then((token) => token.replace(/[^.]*$/, '')),
      'another server': await own.sign({ ...claims, iss: 'https://fs.other.example' }),
      'another audience': await own.sign({ ...claims, aud: 'https://other.example/home' }),
      'not valid yet': await own.sign({ ...claims, nbf: now + 3600 }),
      'not valid any more': await own.sign({ ...claims, exp: now - 3600 }),
      'without an end': await own.sign({ ...claims, exp: undefined }),
      'of an unknown key': await own.sign(claims, { alg: 'RS256', kid: 'b' }),
      'no token': 'something',
    };
    // Gathers the accepted ones by name, so a failure lists all of them at once.
    const accepted = Object.entries(bad).filter(([, token]) => check(token));
    expect(accepted.map(([name]) => name)).toEqual([]);
  });
});
