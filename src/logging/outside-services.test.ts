import { hostFunctions } from './host-functions';
import { startLogging } from './testing';

/** Each service that an organisation can use, as the page offers them. */
const services = Object.keys(hostFunctions)
  .filter((name) => name.startsWith('load'))
  .sort();

// Fetched on demand, which takes longer than the test's clock.
beforeAll(() => import('./push-messages'));
beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  history.replaceState(null, '', '/');
});

it.each([
  ['at the address of the organisation', location.origin, '/login', services],
  ['where only a link has named it', 'https://other.example', '/login', []],
  ['while the address signs somebody in', location.origin, '/b2b/assess;crunch=secret', []],
])('%s (%s) outside services start as they may', async (_, domainUrl, address, expected) => {
  history.replaceState(null, '', address);
  const started: string[] = [];
  for (const name of services) {
    Object.assign(window, { [name]: () => Promise.resolve(void started.push(name)) });
  }
  const { logging } = startLogging({
    session: { domainUrl },
    switches: {
      txtGoogleTrackingID: 'G-1',
      txtGoogleTagManagerID: 'GTM-1',
      rbtMatomoAnalytics: 'Yes',
      txtMatomoSiteID: '4',
      txtHotJarID: '9',
      rbtOneSignal: 'YES',
      txtOneSignalAppID: 'push app',
    },
  });
  logging.initOneSignal();
  logging.initializeGoogleAnalytics();
  await vi.advanceTimersByTimeAsync(1000);
  expect(started.sort()).toEqual(expected);
});
