import { domainAddress } from '@/core/domain/address';
import { multitenancy } from '@/core/server/tables/start-api';
import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';
import { bytesOf, textToBase64, toBase64 } from '@/wire/base64';
import { keepEarly } from '@/wire/early-answers';
import { credentials, getMicrotime, signedText } from '@/wire/signed-text';

/**
 * Asks for the organisation's switches, as `MultiTenancy` does when it has come: at the first visit, and
 * after a sign-out. Only a browser on a safe site can sign without our own ciphers. Resolves when the
 * question is on its way.
 */
export async function firstQuestion(): Promise<void> {
  const isPhone = 'Capacitor' in globalThis || 'standInDevice' in globalThis;
  // The organisation is known, or the question must carry what stands enciphered here.
  const isKnown = ['1', '13', 'devicedetails'].some((key) => localStorage.getItem(key));
  if (isPhone || isKnown || !isSecureContext || self !== top) return;

  const { origin, search } = location;
  const domain = domainAddress('', { hasOwnAddress: true, origin, query: search });
  const path = `${multitenancy.switchOptions}?DomainURL=${textToBase64(domain)}`;
  const question = sign(path);
  const answer = question.then((headers) => ask(path, headers));
  // Whoever takes it asks again when it has failed.
  answer.catch(() => undefined);
  keepEarly(`${environment.apiurl}/${path}`, answer);
  await question;
}

async function sign(path: string): Promise<Record<string, string>> {
  const { domainID: domainId, apiId, apiSecretKey, apiurl, internalApiurl } = environment;
  const call = {
    user: '',
    password: '',
    domainId,
    apiId,
    apiSecretKey,
    method: 'GET',
    address: `${internalApiurl || apiurl}/${path}`,
    time: getMicrotime(),
    nonce: crypto.randomUUID(),
  };
  const signature = await hmac(apiSecretKey, signedText(call));
  return {
    authorization: `amx ${credentials(call, signature, '')}`,
    'X-XSRF-TOKEN': call.nonce,
    CouponCode: '',
    LPID: '',
    userdomainId: localStorage.getItem(StoredKeys.replyKey) ?? '',
    userdevice: '',
  };
}

async function ask(path: string, headers: Record<string, string>): Promise<unknown> {
  const reply = await fetch(`${environment.apiurl}/${path}`, { headers });
  if (!reply.ok) throw new Error(reply.statusText);
  return reply.json();
}

async function hmac(key: string, text: string): Promise<string> {
  const bytes = (part: string) => bytesOf(part) as Uint8Array<ArrayBuffer>;
  const how = { name: 'HMAC', hash: 'SHA-256' };
  const secret = await crypto.subtle.importKey('raw', bytes(key), how, false, ['sign']);
  return toBase64(new Uint8Array(await crypto.subtle.sign(how, secret, bytes(text))));
}
