export interface SignedCall {
  /** Both empty before anybody has signed in. */
  user: string;
  password: string;
  domainId: string;
  apiId: string;
  apiSecretKey: string;
  method: string;
  /** The whole address as the server sees it. */
  address: string;
  time: number | string;
  nonce: string;
  /** A record or list, or the JSON text that will be sent. */
  body?: unknown;
}

/** Whole seconds since 1970, as signatures carry them. */
export const getMicrotime = (): number => Math.floor(Date.now() / 1000);

/** What a signature is made over, with the secret key. */
export function signedText(call: SignedCall): string {
  const address = encodeURIComponent(decodeURIComponent(decodeURIComponent(call.address)));
  return (
    [call.user, call.password, call.domainId, call.apiId, call.method].join('') +
    address.toLowerCase() +
    call.time +
    call.nonce
  );
}

export const credentials = (call: SignedCall, signature: string, bodyHash: string): string =>
  [call.user, call.domainId, call.apiId, signature, call.time, bodyHash, call.nonce].join(':');
