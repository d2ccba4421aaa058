/*
 * Feeds deviceSpecOf whole user agents and compares six fields of its answer at once, in the order
 * of the list below.
 */
import { deviceSpecOf } from './device-spec';

const webkit = 'AppleWebKit/537.36 (KHTML, like Gecko)';

describe('the device behind a user agent', () => {
  // The Edge agent also holds Chrome and Safari, and the iPhone's also Mac OS X, so these rows
  // guard the order of the tables in device-spec.ts. Haiku is in no table: the last word,
  // Reader/3.2, gives name and version.
  it.each([
    [
      `(Windows NT 10.0; Win64; x64) ${webkit} Chrome/120.0.0.0 Safari/537.36 Edg/121.0.2277.83`,
      ['MicrosoftEdge', '121.0.2277.83', 121, 'Windows', '10', false],
    ],
    [
      `(Linux; Android 14; Pixel 8) ${webkit} Chrome/120.0.6099.144 Mobile Safari/537.36`,
      ['Chrome', '120.0.6099.144', 120, 'Android', '14', true],
    ],
    [
      '(iPhone; CPU iPhone OS 17_2 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.2 Mobile/15E148 Safari/604.1',
      ['Safari', '17.2', 17, 'iOS', '17.2.0', true],
    ],
    [
      '(Macintosh; Intel Mac OS X 10.15; rv:121.0) Gecko/20100101 Firefox/121.0',
      ['Firefox', '121.0', 121, 'Mac OS X', '10.15', false],
    ],
    [
      '(Windows NT 6.1; Trident/7.0; rv:11.0) like Gecko',
      ['MicrosoftInternetExplorer', '11.0', 11, 'Windows', '7', false],
    ],
    ['(Haiku) Reader/3.2', ['Reader', '3.2', 3, '-', '-', false]],
  ])('%s', (text, expected) => {
    // appVersion repeats the agent's text, since mobile and the iOS version are read from there.
    const spec = deviceSpecOf(
      {
        userAgent: `Mozilla/5.0 ${text}`,
        appVersion: `5.0 ${text}`,
        appName: 'Netscape',
        cookieEnabled: true,
      },
      { width: 390, height: 844 },
    );
    expect([
      spec.browser,
      spec.browserVersion,
      spec.browserMajorVersion,
      spec.os,
      spec.osVersion,
      spec.mobile,
    ]).toEqual(expected);
    expect(spec.screen).toBe('390 x 844');
  });
});
