import type { LaunchData } from '@/wire/launch-data';
import { guid } from '@/wire/random';
import { getMicrotime, sign } from '@/wire/signing';

/** What browsers still send for a closed page: 64 KiB for all that is under way. */
const lastWords = 64 * 1024;

/** Who asks, and where. */
export type Caller = Pick<
  LaunchData,
  | 'userCode'
  | 'pass'
  | 'domain_id'
  | 'apiId'
  | 'apiSecretKey'
  | 'API_BaseURL'
  | 'hmacAPIUrl'
  | 'couponcode'
  | 'learningPathId'
  | 'deviceDetails'
>;

/** The LMS API as a launch page reaches it: signed with the learner's own credentials. */
export class Requests {
  /** The window is closing: what is sent now must get there without it. */
  isLeaving = false;
  private underWay = 0;

  constructor(private readonly launch: Caller) {
    addEventListener('pagehide', () => (this.isLeaving = true));
    addEventListener('pageshow', () => (this.isLeaving = false));
  }

  /**
   * Sends a record, or JSON text and forms as they stand. Fails on any answer that is not JSON.
   * `outlivesPage`: it gets there even when the window closes on it.
   */
  post<T = unknown>(path: string, body: unknown, outlivesPage = this.isLeaving): Promise<T> {
    const isReady = typeof body === 'string' || body instanceof FormData;
    return this.send('POST', path, true, isReady ? body : JSON.stringify(body), outlivesPage);
  }

  /** The same for calls that take the signature alone. */
  postBare<T = unknown>(path: string, body: unknown): Promise<T> {
    return this.send('POST', path, false, JSON.stringify(body));
  }

  getBare<T = unknown>(path: string): Promise<T> {
    return this.send('GET', path, false);
  }

  private async send<T>(
    method: string,
    path: string,
    hasDetails: boolean,
    body?: string | FormData,
    outlivesPage = this.isLeaving,
  ): Promise<T> {
    const { launch } = this;
    const nonce = guid();
    const signature = sign({
      user: launch.userCode,
      password: launch.pass,
      domainId: launch.domain_id,
      apiId: launch.apiId,
      apiSecretKey: launch.apiSecretKey,
      method,
      address: launch.hmacAPIUrl + path,
      time: getMicrotime(),
      nonce,
      body,
    });
    const details = {
      couponcode: launch.couponcode,
      LPID: launch.learningPathId,
      userdevice: launch.deviceDetails,
      'X-XSRF-TOKEN': nonce,
    };

    const isForm = body instanceof FormData;
    const size = isForm ? Infinity : new Blob([body ?? '']).size;
    const keepalive = outlivesPage && this.underWay + size < lastWords;
    if (keepalive) this.underWay += size;
    try {
      const response = await fetch(launch.API_BaseURL + path, {
        method,
        headers: {
          ...(!isForm && { 'Content-Type': 'application/json; charset=utf-8' }),
          authorization: `amx ${signature}`,
          ...(hasDetails && details),
        },
        body,
        keepalive,
      });
      if (!response.ok) throw new Error(`${path}: ${response.status}`);
      return (await response.json()) as T;
    } finally {
      if (keepalive) this.underWay -= size;
    }
  }
}
