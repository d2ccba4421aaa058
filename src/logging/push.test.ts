/*
 * Checks how the logging service registers a device at sign-in and sign-out and how it reacts to
 * push messages, with a mocked HTTP backend and a fake clock. The service posts from inside
 * promises and waits, so a test first advances the clock, then takes the open posts and answers
 * them by hand, which lets the next step run. The push service is played by a fake object on the
 * window or by two subjects that stand for the phone.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { Events } from '@/core/events';
import type { PushMessage } from '@/device/device';
import { clientServerDecrypt } from '@/wire/client-server-cipher';
import { startLogging } from './testing';
import type { WebPush } from './host-functions';

/**
 * These values come back in the assertions: 7 and U1 in the query of the registration, jdoe in its
 * authorization header, and the rest in the encrypted body.
 */
const session = {
  hasLoggedIn: 'true',
  id: '5',
  UserCode: 'jdoe',
  domainID: '7',
  UCMMCode: 'U1',
  MobileNumber: '0700',
  CountryName: 'Norway',
};

// Fetched on demand, which takes longer than the tests' clock.
beforeAll(() => Promise.all([import('./ordered-uploads'), import('./push-messages')]));
// Waits of several seconds pass at once, and steps that depend on exact milliseconds can be
// checked.
beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  // The fake clock and the global push object would otherwise leak into the next test.
  vi.useRealTimers();
  Reflect.deleteProperty(window, 'OneSignal');
});

type Test = ReturnType<typeof startLogging>;

/**
 * Matching also takes the requests off the controller's open list, so each call returns just the
 * posts made since the call before.
 */
const registrations = ({ http }: Test) =>
  http.match(({ url }) => url.includes('/ActivateCommunicationDeviceInfo_v2'));

describe('the device of a sign-in', () => {
  const browser = { browser: 'Mobile Safari', os: 'iOS', osVersion: '19' };
  const start = () => {
    const test = startLogging({ session });
    Object.assign(test.common, { browser });
    return test;
  };

  it('is registered once, under the key that the request names, and taken off at sign-out', async () => {
    const test = start();
    // Both sign-ins come before any answer, yet a single post may result.
    void test.logging.setDeviceInfo('LOGIN');
    void test.logging.setDeviceInfo('LOGIN');
    test.logging.initOneSignal();
    await vi.advanceTimersByTimeAsync(3000);
    const [post, ...more] = registrations(test);
    expect(more).toEqual([]);
    expect(post!.request.url).toMatch(/\?Ref_Domain_ID=7&UCMM_Code=U1$/);
    // The key for the body travels in a header of the same request, so the test decrypts with what
    // the server would receive.
    const key = post!.request.headers.get('userdomainId')!;
    const { devicedetails } = post!.request.body as { devicedetails: string };
    // Browser name without its space, then user id 5, domain id 7 and OS version 19.
    const id = 'MobileSafari5719';
    // Comparing the entries as a list checks the order of the fields as well as their values.
    expect(Object.entries(JSON.parse(clientServerDecrypt(devicedetails, key)) as object)).toEqual([
      ['PlayerId', null],
      ['User_Id', '5'],
      ['Device_name', 'Web'],
      ['OS_Version', 'iOS version: 19'],
      ['Country', 'Norway'],
      ['Mobile_No', '0700'],
      ['ApplicationVersion', test.common.version],
      ['Device_UdId', id],
      ['Cordova_Version', '19'],
      ['ImEI_No', id],
      ['Ref_Domain_Id', '7'],
      ['Flag', 'LOGIN'],
    ]);
    post!.flush(null);

    // A sign-out between two sign-ins lifts the "once" rule: the device has to be registered anew,
    // but again just once.
    void test.logging.setDeviceInfo('LOGOUT');
    void test.logging.setDeviceInfo('LOGIN');
    await vi.advanceTimersByTimeAsync(0);
    // The next post is counted only after this answer, because the requests go out one after
    // another.
    registrations(test)[0]!.flush(null);
    void test.logging.setDeviceInfo('LOGIN');
    await vi.advanceTimersByTimeAsync(0);
    expect(registrations(test)).toHaveLength(1);
  });

  it('is tried four times, and the sign-out still names the learner after the session is gone', async () => {
    // The failures end up on the console, which would clutter the test output.
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const test = start();
    void test.logging.setDeviceInfo('LOGOUT');
    // Cleared in the same tick as the call, so user 5 and jdoe can appear in the later attempts
    // only if they were read before the first wait.
    test.storage.clear();
    for (let attempt = 1; attempt <= 4; attempt++) {
      await vi.advanceTimersByTimeAsync(0);
      const [post] = registrations(test);
      const { devicedetails } = post!.request.body as { devicedetails: string };
      const key = post!.request.headers.get('userdomainId')!;
      expect(JSON.parse(clientServerDecrypt(devicedetails, key))).toMatchObject({ User_Id: '5' });
      expect(post!.request.headers.get('authorization')).toMatch(/^amx jdoe:/);
      // Each failed answer sets off the next attempt, which the next round finds without any time
      // having passed on the clock.
      post!.flush('', { status: 500, statusText: 'down' });
    }
    // A whole second after the fourth failure there is still no fifth attempt.
    await vi.advanceTimersByTimeAsync(1000);
    expect(registrations(test)).toEqual([]);
    log.mockRestore();
  });

  it('gets the id of the web push service when the learner allows messages', async () => {
    // Collects the callbacks that the service hands over, so that the test decides when the push
    // script counts as loaded.
    const ready: (() => unknown)[] = [];
    const webPush: WebPush = {
      push: (whenReady) => void ready.push(whenReady),
      init: vi.fn(async () => undefined),
      showNativePrompt: async () => undefined,
      isPushNotificationsEnabled: async () => true,
      getUserId: async () => 'player 1',
      on: () => undefined,
    };
    window.OneSignal = webPush;
    const test = startLogging({
      session,
      switches: { rbtOneSignal: 'YES', txtOneSignalAppID: 'push app' },
    });
    test.logging.initOneSignal();
    await vi.advanceTimersByTimeAsync(1000);
    // Run a second after the set-up; the post is then looked for two seconds later and must carry
    // the player id instead of null.
    for (const whenReady of ready) whenReady();
    await vi.advanceTimersByTimeAsync(2000);
    expect(webPush.init).toHaveBeenCalledWith(expect.objectContaining({ appId: 'push app' }));
    const [post, ...more] = registrations(test);
    expect(more).toEqual([]);
    const { devicedetails } = post!.request.body as { devicedetails: string };
    const key = post!.request.headers.get('userdomainId')!;
    expect(clientServerDecrypt(devicedetails, key)).toContain('"PlayerId":"player 1"');
  });
});

describe('a push message', () => {
  // The switch reads 'yes' here and 'YES' in the web push test, so both spellings are covered. The
  // user code holds an ampersand to test the escaping in the upload address.
  const start = () => {
    const arrived = new Subject<PushMessage>();
    const tapped = new Subject<PushMessage>();
    const openStorePage = vi.fn(async () => undefined);
    const test = startLogging({
      machine: {
        isPhone: true,
        push: {
          start: async () => undefined,
          askPermission: async () => true,
          userId: async () => 'player 1',
          arrived,
          tapped,
        },
        person: { openStorePage },
      },
      session: { ...session, hasLoggedIn: 'false', UserCode: 'a&b' },
      switches: { rbtOneSignal: 'yes', txtOneSignalAppID: 'a', txtGoogleProjectNumber: '1' },
    });
    // Signing out shows itself to the rest of the app as this event, so counting its calls counts
    // the sign-outs.
    const cleared = vi.fn();
    TestBed.inject(Events).subscribe('clearUserData', cleared);
    return { ...test, arrived, tapped, openStorePage, cleared };
  };

  it('signs out at once while the app is open, and sends the files that it asks for', async () => {
    const { arrived, cleared, files, http, logging, storage } = start();
    const course = { topics: [], courses: [] };
    // The local files are stored encrypted with the storage's own cipher; the upload is expected
    // to hold the plain JSON.
    files.set('data/LocalDB/courseList.json', storage.encrypt(JSON.stringify(course)));
    files.set('data/LocalDB/LPWithCourseDetails.json', storage.encrypt('[]'));
    // Set up twice, as at start and after sign-in.
    logging.initOneSignal();
    // If the second set-up subscribed again, the message below would clear the user data twice.
    logging.initOneSignal();
    await vi.advanceTimersByTimeAsync(0);
    arrived.next({
      body: 'Bye',
      additionalData: {
        ForceLogout: 'true',
        CourseData: 'true',
        LPData: 'true',
        LibraryData: true,
      },
    });
    // Checked before the clock moves: the sign-out happens while the message is being delivered.
    expect(cleared).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(0);
    // The message orders three files, yet exactly one upload may be open now, and it is the course
    // list. The & of the user code must arrive as %26, or it would end the parameter early.
    const upload = http.expectOne(({ url }) => url.includes('/v1/User/APIResponse')).request;
    expect(upload.url).toMatch(/\?DomainID=7&UserCode=a%26b&ModuleCode=Elearn$/);
    expect((upload.body as FormData).get('UserResponseData')).toBe(JSON.stringify(course));
  });

  it('that opened the app for an update clears it after 4 s and opens the store 6 s later', async () => {
    const { cleared, http, logging, openStorePage, tapped } = start();
    logging.initOneSignal();
    await vi.advanceTimersByTimeAsync(0);
    tapped.next({ title: 'Mandatory Update', body: 'New' });
    // One millisecond short of 4 s nothing may have happened; the next one triggers the clearing.
    // The same pair of steps, 5999 and 1, pins the store page to 10 s after the tap.
    await vi.advanceTimersByTimeAsync(3999);
    expect(cleared).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(cleared).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(5999);
    expect(openStorePage).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    // Apple's store knows the app by a number.
    http.expectOne(({ url }) => url.includes('bundleId')).flush({ results: [{ trackId: 99 }] });
    // Lets the promise that waits for the lookup continue; the numeric trackId 99 must reach the
    // device as text.
    await vi.advanceTimersByTimeAsync(0);
    expect(openStorePage).toHaveBeenCalledExactlyOnceWith('99');
  });
});
