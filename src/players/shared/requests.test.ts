/*
 * Checks what `Requests` hands to `fetch`: address, headers and the `keepalive` flag, and which
 * answers it rejects. `serve` puts a fake `fetch` in place that records each call at once but
 * answers only after `release`, so a test can look at requests that are still under way.
 */
import { environment } from '@/environments/environment';
import type { LaunchData } from '@/wire/launch-data';
import { Requests } from './requests';

/**
 * `API_BaseURL` has the form that `Requests` builds from `apiHosts`, so it passes as known and is
 * kept. Any other would be replaced by the build's own.
 */
const launch = {
  userCode: 'sam',
  pass: 'secret',
  domain_id: '1',
  apiId: 'id',
  apiSecretKey: 'key',
  API_BaseURL: `${environment.apiHosts.cloud}api`,
  hmacAPIUrl: 'http://lms.internal/api',
  couponcode: '',
  learningPathId: '7',
  deviceDetails: '',
} as LaunchData;

/** Answers every request with the given text, once `release` is called. */
function serve(body = 'true', status = 200, named: Partial<LaunchData> = {}) {
  const sent: { address: string; options: RequestInit }[] = [];
  // The promise's callback runs at once, so `release` is set before `serve` returns it.
  let release!: () => void;
  const held = new Promise<void>((resolve) => (release = resolve));
  vi.stubGlobal('fetch', async (address: string, options: RequestInit) => {
    sent.push({ address, options });
    await held;
    return new Response(body, { status });
  });
  return { requests: new Requests({ ...launch, ...named }), sent, release };
}

afterEach(() => vi.unstubAllGlobals());

it('a request goes out signed, with all or none of the further headers', async () => {
  const { requests, sent, release } = serve('[1]');
  release();
  await requests.post('/v2/Game/UserPoints', { Points: 1 });
  await expect(requests.getBare('/v2/Game/Status?GameID=5')).resolves.toEqual([1]);
  const [post, get] = sent.map(({ options }) => options.headers as Record<string, string>);
  expect(sent[0]?.address).toBe(`${launch.API_BaseURL}/v2/Game/UserPoints`);
  expect(post).toMatchObject({ LPID: '7', couponcode: '', userdevice: '' });
  expect(post!['authorization']).toMatch(/^amx sam:1:id:/);
  expect(post!['authorization']).toContain(post!['X-XSRF-TOKEN']);
  expect(Object.keys(get!)).toEqual(['Content-Type', 'authorization']);
  expect(get!['authorization']).toMatch(/:\d+::[0-9a-f-]{36}$/);
});

it("an API that only the launch address knows gets none of the learner's signatures", async () => {
  const API_BaseURL = 'https://stranger.example/api';
  const { requests, sent, release } = serve('true', 200, { API_BaseURL });
  release();
  await requests.post('/v2/Game/UserPoints', {});
  expect(sent[0]?.address).toBe(`${environment.apiurl}/v2/Game/UserPoints`);
});

// The 500 carries valid JSON, so only its status can fail it; the 200 fails only in parsing.
it.each([
  ['an error', 'true', 500],
  ['no JSON', 'Service is starting', 200],
])('an answer that is %s is a failure', async (_, body, status) => {
  const { requests, release } = serve(body, status);
  release();
  await expect(requests.post('/v2/Elearning/ScormKeyValues', {})).rejects.toThrow();
});

it('of a closing page, 64 KiB at a time can outlive it; the rest goes as usual', async () => {
  const { requests, sent, release } = serve();
  // 'ü' takes two bytes in UTF-8, so 512 of them make 1 KiB. Counting characters instead of bytes
  // would give half the size.
  const post = (kilobytes: number) => requests.post('/x', 'ü'.repeat(kilobytes * 512));
  const posts = [post(1)];
  dispatchEvent(new Event('pagehide'));
  // The first 40 KiB fit. Another 40 would make 80, so they go without `keepalive` and aren't
  // counted; 20 make 60 and fit; 64 more don't.
  posts.push(post(40), post(40), post(20), post(64));
  expect(sent.map(({ options }) => options.keepalive)).toEqual([false, true, false, true, false]);
  release();
  await Promise.all(posts);
  // The answers have given their share back, so 60 KiB fit again.
  posts.push(post(60));
  expect(sent.at(-1)?.options.keepalive).toBe(true);
  dispatchEvent(new Event('pageshow'));
  posts.push(post(1));
  expect(sent.at(-1)?.options.keepalive).toBe(false);
  await Promise.all(posts);
});
