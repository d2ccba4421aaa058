// A client for this server's own tests: signs by the contract, with whatever a test wants changed.
import assert from 'node:assert/strict';
import { createHash, createHmac, randomUUID } from 'node:crypto';
import { after } from 'node:test';
import { addDomain, usersOf } from './domain.ts';
import { createLms } from './lms.ts';
import { settings } from './settings.ts';

/**
 * A field left out takes the value of a right call by the organisation's first user.
 */
export interface Signing {
  method?: string;
  path?: string;
  /** The path that is signed, when it is not the one asked for. */
  signedPath?: string;
  user?: string;
  password?: string;
  apiId?: string;
  secret?: string;
  domainId?: string;
  time?: number;
  nonce?: string;
  body?: string;
  /**
   * The text whose hash goes into the header, when it is not the body sent.
   */
  signedBody?: string;
  /** Headers that are left out. */
  without?: string[];
  signingAddress?: string;
}

/** Runs the server with one organisation until the test file ends. */
export async function openLms(data: Record<string, unknown>) {
  // Port 0 lets the system pick a free port, which is known only once the server listens. The
  // organisation is therefore added afterwards, under the very host and port that requests will
  // name.
  const lms = createLms();
  await new Promise<void>((resolve) => lms.listen(0, '127.0.0.1', resolve));
  after(() => lms.close());
  const address = lms.address();
  assert(address && typeof address === 'object');
  const base = `127.0.0.1:${address.port}`;
  const domain = addDomain({ addresses: [base], data });
  const [first] = usersOf(domain);

  async function call(changes: Signing) {
    // The changes come last so that they win over the defaults; a body alone already turns the
    // call into a POST.
    const one = {
      method: changes.body === undefined ? 'GET' : 'POST',
      path: '',
      user: first?.UserCode ?? '',
      password: first?.password ?? '',
      apiId: domain.apiId,
      secret: domain.apiSecretKey,
      domainId: String(domain.id),
      time: Math.floor(Date.now() / 1000),
      nonce: randomUUID(),
      signingAddress: settings.internalApiurl,
      ...changes,
    };
    // Must match the server's canonical form: `Caf%25C3%25A9+One` is decoded twice to `Café+One`,
    // then encoded once and lowercased to `caf%c3%a9%2bone`.
    const signed = decodeURIComponent(
      decodeURIComponent(`${one.signingAddress}/${one.signedPath ?? one.path}`),
    );
    const parts = [one.user, one.password, one.domainId, one.apiId, one.method];
    // The order of the joined parts is fixed, as the server joins its own the same way. The body's
    // hash is not among them.
    const signature = createHmac('sha256', one.secret)
      .update(parts.join('') + encodeURIComponent(signed).toLowerCase() + one.time + one.nonce)
      .digest('base64');
    const signedBody = one.signedBody ?? one.body;
    // An absent or empty body has an empty hash, as the server expects.
    const bodyHash = signedBody ? createHash('md5').update(signedBody).digest('base64') : '';
    const fields = [one.user, one.domainId, one.apiId, signature, one.time, bodyHash, one.nonce];
    const headers = Object.entries({
      // UTF-8, a byte a letter.
      authorization: Buffer.from(`amx ${fields.join(':')}`).toString('latin1'),
      'X-XSRF-TOKEN': one.nonce,
      CouponCode: '',
      LPID: '',
      userdomainId: '',
      userdevice: '',
    });
    // Names in `without` must be spelled exactly as in the list above, capitals included.
    const answer = await fetch(`http://${base}/api/${one.path}`, {
      method: one.method,
      headers: Object.fromEntries(headers.filter(([name]) => !one.without?.includes(name))),
      body: one.body,
    });
    return { status: answer.status, body: (await answer.json()) as unknown };
  }

  return { domain, call };
}
