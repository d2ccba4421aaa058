import { environment } from '@/environments/environment';
import { hostFunctions } from './host-functions';
import { startLogging } from './testing';
import { analyticsRecord } from './tracked-actions';

const outsideServices = { ...environment.outsideServices };
const scripts = () => [...document.querySelectorAll('script')].map(({ src }) => src);

beforeEach(() => {
  vi.useFakeTimers();
  document.head.innerHTML = '';
  for (const name of ['dataLayer', 'gtag', '_paq', '_mtm', 'isGTMInitialized'] as const) {
    Reflect.deleteProperty(window, name);
  }
  Object.assign(environment.outsideServices, {
    googleTags: 'https://tags.example',
    hotjar: 'https://hot.example',
    matomo: 'https://matomo.example/',
    engagementScripts: {
      Android: '',
      iOS: '',
      browser: 'https://engage.example/all.js',
      hosts: {},
    },
  });
  Object.assign(window, hostFunctions);
});
afterEach(() => {
  vi.useRealTimers();
  Object.assign(environment.outsideServices, outsideServices);
});

/** Commands that the Google tag got, without those of its own start. */
const googleCommands = () =>
  (window.dataLayer ?? []).map((entry) => [...(entry as unknown[])]).slice(2);

describe('an organisation', () => {
  it('without ids loads no outside script and pushes nothing', async () => {
    const { logging } = startLogging({
      session: { UserCode: 'ann' },
      switches: {
        txtGoogleTrackingID: 'NA',
        txtGoogleTagManagerID: '-',
        rbtMatomoAnalytics: 'no',
        txtMatomoSiteID: '4',
      },
    });
    logging.initializeGoogleAnalytics();
    logging.setGoogleAnalyticsScreenPageView('Learning', '/b2b/elearn', '/b2b/elearn');
    logging.setPageEventslog('evt_vpv_tracking_help');
    const sent = logging.setEventslog('event_help', 'Click');
    await vi.advanceTimersByTimeAsync(3000);
    expect(await sent).toBe(true);
    expect(scripts()).toEqual([]);
    expect([window.dataLayer, window._paq]).toEqual([undefined, undefined]);
  });

  it('with ids loads each service once and names the learner to it', async () => {
    const { logging } = startLogging({
      session: { UserCode: 'ann' },
      switches: {
        txtGoogleTrackingID: 'G-1',
        txtGoogleTagManagerID: 'GTM-1',
        rbtMatomoAnalytics: 'Yes',
        txtMatomoSiteID: '4',
        txtHotJarID: '9',
      },
    });
    logging.initializeGoogleAnalytics();
    logging.initializeGoogleAnalytics();
    await vi.advanceTimersByTimeAsync(1000);
    expect(scripts().sort()).toEqual([
      'https://engage.example/all.js',
      'https://hot.example/c/hotjar-9.js?sv=6',
      'https://matomo.example/matomo.js',
      'https://tags.example/gtag/js?id=G-1',
      'https://tags.example/gtm.js?id=GTM-1',
    ]);
    expect(window.dataLayer).toContainEqual(
      expect.objectContaining({ 0: 'config', 1: 'G-1', 2: { user_id: 'ann' } }),
    );

    logging.setEventlog('ELEARN', 'Courses', 'LAUNCH', 'Course 5', 'OPENED', 'SUCCESS');
    await vi.advanceTimersByTimeAsync(1000);
    expect(window._paq).toEqual([
      ['trackPageView'],
      ['enableLinkTracking'],
      ['setTrackerUrl', 'https://matomo.example/matomo.php'],
      ['setSiteId', '4'],
      ['setUserId', 'ann'],
      ['trackEvent', 'ELEARN', 'Course 5', 'Courses', 'SUCCESS'],
      ['trackPageView'],
    ]);
    expect(window.dataLayer!.at(-1)).toEqual(
      expect.objectContaining({
        0: 'event',
        1: 'elearn',
        2: { eventStatus: 'success', message: 'course 5', eventLabel: 'Courses' },
      }),
    );
  });

  it('gets page views of visitors too, without a name', async () => {
    const { logging } = startLogging({ switches: { txtGoogleTrackingID: 'G-1' } });
    logging.initializeGoogleAnalytics();
    await vi.advanceTimersByTimeAsync(1000);
    logging.setGoogleAnalyticsScreenPageView('Learning', '/B2C/Help', '/B2C/Help');
    await vi.advanceTimersByTimeAsync(0);
    expect(googleCommands()).toEqual([
      ['event', 'page_view', { page_path: '/b2c/help', title: 'learning', page: '/b2c/help' }],
    ]);
  });
});

describe('a tracked action', () => {
  const row = { event: 'e', trigger: 't', module: 'm', category: 'c', action: 'a', label: '' };

  it.each([
    ['a visitor', {}, {}, {}],
    ['a visitor who typed an ARN', { arn: '1' }, {}, { arn: '1' }],
    ['the session wins', { arn: '1', euin: '2' }, { arn: '9' }, { arn: '9', euin: '2' }],
    [
      'a learner without a consumer account',
      { qmy_user_id: 'forged', dob: '1' },
      { qmy_user_id: '5' },
      { qmy_user_type: '', qmy_user_id: '5', dob: '1' },
    ],
  ])('of %s carries what is known', (_, extra, user, known) => {
    expect(analyticsRecord(row, extra, user)).toEqual({
      ...row,
      message: '',
      comments: '',
      ...known,
    });
  });

  it('is on the log and the data layer a second later, and a page view at the address it had', async () => {
    const { common, http, logging } = startLogging({
      switches: { txtGoogleTagManagerID: 'GTM-1' },
      session: { UserAccountID: '5', UserTypeMaster: 'Distributor' },
    });
    common.ipAddress = '10.0.0.7';
    window.dataLayer = [];
    const address = location.href;
    logging.setPageEventslog('evt_vpv_tracking_disclaimers');
    void logging.setEventslog('event_home_mostviewed', 'Click', 'Panel');
    history.replaceState(null, '', '/further');
    await vi.advanceTimersByTimeAsync(1000);
    history.replaceState(null, '', address);
    expect(window.dataLayer).toEqual([
      {
        event: 'evt_vpv_tracking',
        vpv: '/vpv/qmy/disclaimers',
        url: address,
        platform: 'browser',
      },
      {
        trigger: 'On click of Most Viewed',
        event: 'event_home_mostviewed',
        category: 'Home Distributor',
        action: 'Recommended',
        label: 'Panel',
        qmy_user_type: 'Distributor',
        qmy_user_id: '5',
        platform: 'browser',
      },
    ]);
    await vi.advanceTimersByTimeAsync(1500);
    expect(http.expectOne(({ url }) => url.endsWith('/Admin/Logging')).request.body).toMatchObject({
      LogType: 'Home Distributor',
      SectionType: 'Home',
      Action: 'event_home_mostviewed',
      ActionStatus: 'Click',
    });
  });
});

it('a phone starts its native tracker for each event', async () => {
  const tracker = {
    debugMode: vi.fn(),
    start: vi.fn(),
    setUserId: vi.fn(),
    reportUncaughtExceptions: vi.fn(),
    trackEvent: vi.fn(),
    trackTiming: vi.fn(),
  };
  const { common, logging } = startLogging({
    machine: { isPhone: true, tracker },
    session: { UserCode: 'ann' },
    switches: { txtGoogleTrackingID: 'UA-1' },
  });
  common.ipAddress = '-';
  logging.setEventlog('ELEARN', 'Courses', 'LAUNCH', '', '', 'SUCCESS');
  await vi.advanceTimersByTimeAsync(1999);
  expect(tracker.start).toHaveBeenCalledWith('UA-1');
  expect(tracker.setUserId).toHaveBeenCalledWith('ann');
  expect(tracker.trackEvent).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(tracker.trackEvent).toHaveBeenCalledWith('ELEARN', 'LAUNCH', 'Courses');
  expect(tracker.trackTiming).toHaveBeenCalledOnce();
});
