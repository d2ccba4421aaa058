import { environment } from '@/environments/environment';
import { type Caller, launchHeaders } from '@/wire/launch-request';

/** What browsers still send for a closed page: 64 KiB for all that is under way. */
const lastWords = 64 * 1024;

/**
 * Anybody can write a link to a launch page, which then signs with its learner's own secrets. So it asks
 * only an API that this build knows, whatever the link says.
 */
function atKnownApi(caller: Caller): Caller {
  const { apiurl, apiHosts, internalApiurl } = environment;
  const known = [apiurl, ...Object.values(apiHosts).map((host) => `${host}api`)];
  if (known.includes(caller.API_BaseURL)) return caller;
  return { ...caller, API_BaseURL: apiurl, hmacAPIUrl: internalApiurl || apiurl };
}

interface Sending {
  /** It gets there even when the window closes on it. */
  outlivesPage?: boolean;
  /** How many milliseconds it may take. */
  patience?: number;
}

/** The server doesn't take the learner for signed in. */
export class NotSignedIn extends Error {}

async function answerOf<T>(path: string, response: Response): Promise<T> {
  if (response.status === 401) throw new NotSignedIn(path);
  if (!response.ok) throw new Error(`${path}: ${response.status}`);
  const text = await response.text();
  return (text ? JSON.parse(text) : null) as T;
}

/** The LMS API as a launch page reaches it: signed with the learner's own credentials. */
export class Requests {
  /** The window is closing: what is sent now must get there without it. */
  isLeaving = false;
  private underWay = 0;
  private readonly caller: Caller;

  constructor(launch: Caller) {
    this.caller = atKnownApi(launch);
    addEventListener('pagehide', () => (this.isLeaving = true));
    addEventListener('pageshow', () => (this.isLeaving = false));
  }

  /** Sends a record, or JSON text and forms as they stand. Fails on an answer that is not JSON; an empty one is null. */
  post<T = unknown>(path: string, body: unknown, sending?: Sending): Promise<T> {
    const isReady = typeof body === 'string' || body instanceof FormData;
    return this.send('POST', path, true, isReady ? body : JSON.stringify(body), sending);
  }

  /** The same for calls that take the signature alone. */
  postBare<T = unknown>(path: string, body: unknown): Promise<T> {
    return this.send('POST', path, false, JSON.stringify(body));
  }

  getBare<T = unknown>(path: string): Promise<T> {
    return this.send('GET', path, false);
  }

  /** For calls that are the app's, and signed as it signs them. */
  async getAsApp<T = unknown>(path: string): Promise<T> {
    const { API_BaseURL } = this.caller;
    const hmacAPIUrl = environment.internalApiurl || API_BaseURL;
    const headers = {
      ...launchHeaders({ ...this.caller, hmacAPIUrl }, 'GET', `/${path}`),
      userdomainId: localStorage.getItem('userdomainId') ?? '',
    };
    return answerOf(path, await fetch(`${API_BaseURL}/${path}`, { headers }));
  }

  private async send<T>(
    method: string,
    path: string,
    hasDetails: boolean,
    body?: string | FormData,
    { outlivesPage = this.isLeaving, patience }: Sending = {},
  ): Promise<T> {
    const isForm = body instanceof FormData;
    const size = isForm ? Infinity : new Blob([body ?? '']).size;
    const keepalive = outlivesPage && this.underWay + size < lastWords;
    if (keepalive) this.underWay += size;
    try {
      const response = await fetch(this.caller.API_BaseURL + path, {
        method,
        headers: launchHeaders(this.caller, method, path, body, hasDetails),
        body,
        keepalive,
        signal: patience ? AbortSignal.timeout(patience) : null,
      });
      return await answerOf<T>(path, response);
    } finally {
      if (keepalive) this.underWay -= size;
    }
  }
}
