// The script with which any page can have texts read out. The services that it asks are played here.
import { expect, test } from './fixture';

/** The script's own, in the page. */
declare function initPolly(region: string, pool: string): void;
/**
 * As the tests below use it, the order is sample rate, voice, format, a value such as 'neural',
 * language, text, bucket, key prefix and text type.
 */
declare function speakText(...values: unknown[]): Promise<unknown>;

const pool = 'eu-west-1:0f1e2d3c-4b5a-6978-8796-a5b4c3d2e1f0';
/**
 * The page has another origin than these services, so without this header the browser would keep
 * their answers from the script.
 */
const answerable = { 'Access-Control-Allow-Origin': '*' };

// The address must be answerable before the page goes there. The paragraph in it is where the last
// test looks for the error.
test.beforeEach(async ({ page, domain }) => {
  const body = '<!doctype html><p id="result"></p><script src="/assets/dist/main.js"></script>';
  await domain.answer('/reader.html', { type: 'text/html', body });
  await page.goto('/reader.html');
});

test.describe('with an identity pool', () => {
  test.beforeEach(async ({ page, context }) => {
    await context.route('https://cognito-identity.eu-west-1.amazonaws.com/', (route) => {
      // Both questions go to the same address and differ in this header. GetId gets the identity
      // alone; the other one gets credentials too, which expire an hour from now, counted in
      // seconds.
      const isId = route.request().headers()['x-amz-target']?.endsWith('GetId');
      const Credentials = {
        AccessKeyId: 'AKTEST',
        SecretKey: 'secret',
        SessionToken: 'token',
        Expiration: Date.now() / 1000 + 3600,
      };
      const json = { IdentityId: 'eu-west-1:me', ...(!isId && { Credentials }) };
      return route.fulfill({ headers: answerable, json });
    });
    // Comes after the route, so that whatever the script asks from here on is answered by it.
    await page.evaluate((id) => initPolly('eu-west-1', id), pool);
  });

  test('a text becomes an address that speaks for an hour', async ({ page }) => {
    const address = await page.evaluate(() =>
      speakText(0, 'Aditi', 'mp3', '', 'English (Indian) (en-IN)', 'Hello & welcome'),
    );
    const url = new URL(String(address));
    expect(url.origin + url.pathname).toBe('https://polly.eu-west-1.amazonaws.com/v1/speech');
    const query = Object.fromEntries(url.searchParams);
    expect(query).toMatchObject({ 'X-Amz-Expires': '3600', 'X-Amz-Security-Token': 'token' });
    expect(query['X-Amz-Signature']).toMatch(/^[0-9a-f]{64}$/);
    // With the signing parameters gone, toEqual shows that nothing else was sent: the sample rate
    // of 0 left no parameter, and the language came down to the code in its last brackets.
    const own = Object.entries(query).filter(([name]) => !/^x-/i.test(name));
    expect(Object.fromEntries(own)).toEqual({
      Text: 'Hello & welcome',
      TextType: 'text',
      VoiceId: 'Aditi',
      OutputFormat: 'mp3',
      LanguageCode: 'en-IN',
    });
  });

  test('a text goes into a bucket, also while an address is made', async ({ page, context }) => {
    const bodies: unknown[] = [];
    await context.route('https://polly.eu-west-1.amazonaws.com/v1/synthesisTasks', (route) => {
      // The body is stored before the answer is chosen, so the first request sees a length of 1
      // and gets a task, while later ones get an empty object.
      bodies.push(route.request().postDataJSON());
      const json = {
        SynthesisTask: bodies.length === 1 ? { TaskId: '7', OutputFormat: 'mp3' } : {},
      };
      return route.fulfill({ headers: answerable, json });
    });
    // Both calls run at the same time, to show that the values of one don't slip into the other.
    const speak = () =>
      page.evaluate(() =>
        Promise.all([
          speakText('', 'Amy', 'mp3', 'neural', undefined, 'One'),
          speakText(8000, 'Amy', 'mp3', '', undefined, '<speak/>', 'box', 'calls', 'ssml'),
        ]),
      );
    const [address, file] = await speak();
    expect(address).not.toContain('box');
    expect(file).toBe('calls.7.mp3');
    // Two calls but one body: the call without a bucket makes its address without asking for a
    // task.
    expect(bodies).toEqual([
      {
        Text: '<speak/>',
        TextType: 'ssml',
        VoiceId: 'Amy',
        OutputFormat: 'mp3',
        SampleRate: '8000',
        OutputS3BucketName: 'box',
        OutputS3KeyPrefix: 'calls',
      },
    ]);
    // The service has taken no task.
    expect((await speak())[1]).toBe('');
  });
});

test('without a pool the error is the answer, and stands on the page', async ({
  page,
  context,
  expectProblem,
}) => {
  expectProblem(/400/);
  await context.route('https://cognito-identity.*.amazonaws.com/', (route) =>
    route.fulfill({ status: 400, headers: answerable, json: { __type: 'ValidationException' } }),
  );
  // The error is a returned value; a rejected promise would make evaluate throw. The comparison
  // happens in the page, against the page's own Error class.
  const isError = await page.evaluate(
    async () => (await speakText('', 'Amy', 'mp3', '', '', 'Hello')) instanceof Error,
  );
  expect(isError).toBe(true);
  await expect(page.locator('#result')).toContainText('ValidationException');
});
