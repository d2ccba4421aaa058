/*
 * Checks at which address the router stands after a sign-in, for different things left waiting in
 * the browser. `landed` sets up the session, the server's answer and the stored addresses, calls
 * one method of `Landing` and returns the final address. The tables vary these facts, and the
 * second argument of `landed` picks the method under test.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MultiTenancy } from '@/appservices';
import { signIn } from '@/core/testing';
import { Landing } from './landing';

const elearn = [{ path: '/elearn' }];
const assess = [{ path: '/assess' }];

async function landed(
  {
    stored = elearn,
    fresh = elearn as unknown,
    waiting = {} as Record<string, string>,
    model = 'b2b',
  },
  open = (landing: Landing) => landing.redirectToModule(['/b2b/report']),
): Promise<string> {
  // `stored` is the module list that the sign-in has left in the session, `fresh` what the server
  // answers when asked for it. Tests set them apart to show which one was used.
  const { storage } = signIn({
    session: { userModule: JSON.stringify(stored) },
    answers: { 'DomainSettings/Module': fresh },
    routes: [{ path: '**', children: [] }],
  });
  TestBed.inject(MultiTenancy).currentDomainModel = model;
  // A deep link goes through the test's `storage`, because `Landing` reads it with `readStored`.
  // The other keys are read as plain text and so go straight into `localStorage`.
  const { deepLink, ...plain } = waiting;
  if (deepLink) storage.set('deeplinkReturnURL', deepLink);
  for (const [key, value] of Object.entries(plain)) localStorage.setItem(key, value);
  await open(TestBed.inject(Landing));
  const router = TestBed.inject(Router);
  // `open` doesn't await the navigation to a route, so the router may still be on its way. The
  // wait ends when it has left both `/` and `/b2chome`, where the consumers' cases begin.
  await vi.waitFor(() => expect(router.url).not.toMatch(/^\/(b2chome.*)?$/));
  return router.url;
}

describe('after signing in, a learner lands', () => {
  // Encoding turns `a%26b` into `a%2526b`. Decoded once it is `a%26b` again, so the "&" stays
  // inside the value of `name`; decoding twice would cut the query there.
  const asked = { redirectUrl: encodeURIComponent('b2b/report?tab=2&name=a%26b') };
  // In the last row "{" is no JSON, so the deep link counts as none, nothing was asked for, and
  // the first module is next in order.
  it.each<[string, Parameters<typeof landed>[0], string]>([
    ['on the first module', {}, '/b2b/elearn'],
    [
      'on the first module that the sign-in has missed',
      { stored: [], fresh: assess },
      '/b2b/assess',
    ],
    ['on the return address without any module', { stored: [], fresh: [] }, '/b2b/report'],
    ['there too when the list is none', { stored: [], fresh: {} }, '/b2b/report'],
    [
      'on the page that was asked for, with its query',
      { waiting: asked },
      '/b2b/report?tab=2&name=a%26b',
    ],
    [
      'on a deep link before all others',
      { waiting: { ...asked, deepLink: '["b2b","elearn"]' } },
      '/b2b/elearn',
    ],
    ['nowhere outside', { waiting: { redirectUrl: '%2F%2Fevil.example%2Fx' } }, '/evil.example/x'],
    ['somewhere, whatever is stored', { waiting: { deepLink: '{' } }, '/b2b/elearn'],
  ])('%s', async (_, facts, page) => expect(await landed(facts)).toBe(page));

  // A module is stored here too, yet `redirectToHome` doesn't have the first module in its order,
  // so without a waiting page the index is left.
  it.each<[string, Parameters<typeof landed>[0], string]>([
    ['at home', {}, '/b2b/index'],
    ['at the home of consumers', { model: 'b2c' }, '/b2c/index'],
    ['on the page that was asked for', { waiting: asked }, '/b2b/report?tab=2&name=a%26b'],
  ])('%s, when another site has signed them in', async (_, facts, page) =>
    expect(await landed(facts, (landing) => landing.redirectToHome())).toBe(page),
  );

  // With one module, a page that was asked for still wins, but `/b2b/index` is dropped as a home
  // page that such an organisation lacks. The module `assess` then follows.
  it.each([
    ['b2b/learningpath/3', '/b2b/learningpath/3'],
    ['b2b/index', '/b2b/assess'],
  ])('in a single module unless a link leads on: %s', async (redirectUrl, page) => {
    const open = (landing: Landing) => {
      Object.assign(TestBed.inject(MultiTenancy), {
        isCompleteVersion: 'no',
        activeModuleName: 'assess',
      });
      return landing.redirectToModule();
    };
    expect(await landed({ waiting: { redirectUrl } }, open)).toBe(page);
  });

  it('in the order that the page wants', async () => {
    // The notification is split at its comma into the route `b2c`, `learningpath`. It comes before
    // `asked` in the order, so the waiting page isn't opened.
    const waiting = { ...asked, notificationURL: 'b2c,learningpath' };
    const order = (landing: Landing) =>
      landing.open(['notification', 'deep link', 'asked', ['b2c', 'index']]);
    expect(await landed({ waiting, model: 'b2c' }, order)).toBe('/b2c/learningpath');
    // `landed` configures the test bed, which can't be done again once something has been injected
    // from it.
    TestBed.resetTestingModule();
    expect(await landed({ model: 'b2c' }, order)).toBe('/b2c/index');
  });

  // An address with `/404` is passed over, as it would lead back to an error page. Nothing else
  // waits in that row, so the consumers' index opens.
  it.each([
    ['%2Fb2c%2Freport%3Ftab%3D2', {}, '/b2c/report?tab=2'],
    ['%2Fb2c%2Freport', { notificationURL: 'b2c,learningpath' }, '/b2c/learningpath'],
    ['%2F%2Fevil.example', {}, '/evil.example'],
    ['/404', {}, '/b2c/index'],
    ['/', {}, '/b2c/index'],
  ])('as a consumer who asked for %s, with %o waiting, on %s', async (asked, waiting, page) => {
    const open = async (landing: Landing) => {
      const queryParams = { returnUrl: asked };
      // The asked page is taken from the router's own address, so the router must have arrived
      // there before `openForConsumer` runs.
      await TestBed.inject(Router).navigate(['/b2chome'], { queryParams });
      return landing.openForConsumer();
    };
    expect(await landed({ waiting, model: 'b2c' }, open)).toBe(page);
  });
});
