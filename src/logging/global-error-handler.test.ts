import { TestBed } from '@angular/core/testing';
import { Events } from '@/core/events';
import { LateAnswer } from '@/core/server/late-answer';
import { GlobalErrorHandler } from './global-error-handler';
import { startLogging } from './testing';

const setUp = () => {
  const test = startLogging();
  const asked = vi.fn();
  TestBed.inject(Events).subscribe('checkForThirdParty', asked);
  return { ...test, asked, handler: TestBed.inject(GlobalErrorHandler) };
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('an address that no route takes', () => {
  it.each([
    ["NG04002: 'acme'", 'acme'],
    ["NG04002: Cannot match any routes. URL Segment: 'acme/courses'", 'acme%2Fcourses'],
    ["NG04002: 'R&D'", 'R%26D'],
    ["NG04002: 'R%20D'", 'R%20D'],
    ["NG04002: '100%'", '100%25'],
  ])('%s may name a partner', async (message, name) => {
    const { asked, handler } = setUp();
    handler.handleError(new Error(message));
    expect(localStorage.getItem('tp')).toBe(name);
    expect(asked).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(0);
    expect(asked).toHaveBeenCalledExactlyOnceWith(name);
  });

  it.each(['404', 'approot/users', 'admin', 'Coaching/splash', ''])(
    'never takes "%s" for one',
    async (address) => {
      const { asked, handler } = setUp();
      expect(handler.checkForPartner(address)).toBe(false);
      await vi.advanceTimersByTimeAsync(0);
      expect(asked).not.toHaveBeenCalled();
      expect(localStorage.getItem('tp')).toBeNull();
    },
  );

  it('leaves the partner from before in place when the server knows no such one', () => {
    const { handler } = setUp();
    localStorage.setItem('tp', 'oakbank');
    handler.checkForPartner('typo');
    handler.checkForPartner('tpyo');
    handler.partnerChecked(false);
    expect(localStorage.getItem('tp')).toBe('oakbank');
    handler.checkForPartner('acme');
    handler.partnerChecked(true);
    handler.partnerChecked(false);
    expect(localStorage.getItem('tp')).toBe('acme');
  });
});

describe('a caught failure', () => {
  const failure = new Error('The list is missing');
  const address = location.href;
  afterEach(() => history.replaceState(null, '', address));

  it.each([
    ['/b2b/elearn', failure, true],
    ['/b2b/home', failure, false],
    ['/sso/7', failure, false],
    // Nothing has gone wrong: its learner has left.
    ['/b2b/elearn', new LateAnswer(), false],
  ])('on %s (%s) is recorded: %s', async (page, failure, isRecorded) => {
    const { common, handler, http } = setUp();
    common.ipAddress = '10.0.0.7';
    history.replaceState(null, '', page);
    handler.logError(failure, 'Elearn', 'elearntopic', 'getTopicData');
    await vi.advanceTimersByTimeAsync(1500);
    const posts = http.match(({ url }) => url.endsWith('/Admin/Logging'));
    expect(posts).toHaveLength(isRecorded ? 1 : 0);
    if (!isRecorded) return;
    expect(posts[0]!.request.body).toMatchObject({
      LogType: 'elearntopic',
      SectionType: 'Elearn',
      Action: 'getTopicData',
      Message: 'The list is missing',
      AlertMessage: failure.stack,
      ActionStatus: 'exception',
    });
  });
});
