/*
 * Turns what the browser says of itself and the screen's size into one BrowserRecord. browserOf
 * and systemOf each walk an ordered table over the user agent, where the first hit wins, so a mark
 * that other browsers or systems carry too has to stand below theirs. browserOf hands on a version
 * with the rest of the agent still behind it, and deviceSpecOf cuts and checks it.
 */
import type { BrowserRecord } from '@/core/common/replies';

/** What the platform tells about itself. */
export interface Platform {
  userAgent: string;
  appVersion: string;
  appName: string;
  cookieEnabled: boolean;
}

/** The first match names the system. */
const systems: [string, RegExp][] = [
  ['Windows 10', /(Windows 10.0|Windows NT 10.0)/],
  ['Windows 8.1', /(Windows 8.1|Windows NT 6.3)/],
  ['Windows 8', /(Windows 8|Windows NT 6.2)/],
  ['Windows 7', /(Windows 7|Windows NT 6.1)/],
  ['Windows Vista', /Windows NT 6.0/],
  ['Windows Server 2003', /Windows NT 5.2/],
  ['Windows XP', /(Windows NT 5.1|Windows XP)/],
  ['Windows 2000', /(Windows NT 5.0|Windows 2000)/],
  ['Windows ME', /(Win 9x 4.90|Windows ME)/],
  ['Windows 98', /(Windows 98|Win98)/],
  ['Windows 95', /(Windows 95|Win95|Windows_95)/],
  ['Windows NT 4.0', /(Windows NT 4.0|WinNT4.0|WinNT|Windows NT)/],
  ['Windows CE', /Windows CE/],
  ['Windows 3.11', /Win16/],
  ['Android', /Android/],
  ['Open BSD', /OpenBSD/],
  ['Sun OS', /SunOS/],
  ['Linux', /(Linux|X11)/],
  ['iOS', /(iPhone|iPad|iPod)/],
  ['Mac OS X', /Mac OS X/],
  ['Mac OS', /(MacPPC|MacIntel|Mac_PowerPC|Macintosh)/],
  ['QNX', /QNX/],
  ['UNIX', /UNIX/],
  ['BeOS', /BeOS/],
  ['OS/2', /OS\/2/],
  ['Search Bot', /nuhk|Googlebot|Yammybot|Openbot|Slurp|MSNBot|Ask Jeeves\/Teoma|ia_archiver/],
];

/** A browser's mark in the user agent and its name; the first mark found counts. */
const browsers: [string, string][] = [
  ['OPR', 'Opera'],
  ['Edg', 'MicrosoftEdge'],
  ['MSIE', 'MicrosoftInternetExplorer'],
  ['Chrome', 'Chrome'],
  ['Safari', 'Safari'],
  ['Firefox', 'Firefox'],
  ['Trident/', 'MicrosoftInternetExplorer'],
];

function browserOf({ userAgent, appVersion, appName }: Platform): [string, string] {
  // The pattern also takes the rest of a longer mark: in "EdgA/120" the text after Edg is "A/120",
  // and 120 is left.
  const after = (mark: string) => {
    const found = userAgent.slice(userAgent.indexOf(mark) + mark.length);
    // "Edg/120", "Edge/18", "MSIE 10.0"
    return found.replace(/^\w*[/ ]/, '');
  };
  const [mark, name] = browsers.find(([each]) => userAgent.includes(each)) ?? [];
  // The version stands after "rv:". Without one the text is empty, and deviceSpecOf falls back to
  // appVersion.
  if (mark === 'Trident/') return [name!, userAgent.split('rv:')[1] ?? ''];
  // The number behind Safari is another one: Version/17.2 with Safari/604.1 has to give 17.2.
  if (mark === 'Safari' && userAgent.includes('Version')) return [name!, after('Version')];
  if (mark) return [name!, after(mark)];
  if (userAgent.includes('Opera')) {
    return ['Opera', after(userAgent.includes('Version') ? 'Version' : 'Opera')];
  }
  // No known mark: the last word is taken as name and version, such as Reader/3.2. When no slash
  // follows the last space there is nothing to split, and appName with appVersion's leading number
  // has to do.
  const [space, slash] = [userAgent.lastIndexOf(' ') + 1, userAgent.lastIndexOf('/')];
  if (space >= slash) return [appName, String(parseFloat(appVersion))];
  const last = userAgent.slice(space, slash);
  return [/[a-z]/i.test(last) ? last : appName, userAgent.slice(slash + 1)];
}

function systemOf({ userAgent, appVersion }: Platform): [string, string] {
  const os = systems.find(([, pattern]) => pattern.test(userAgent))?.[0] ?? '-';
  // "Windows 8.1" becomes Windows and 8.1: the prefix with its space is 8 characters long.
  if (os.startsWith('Windows ')) return ['Windows', os.slice(8)];
  if (os === 'Mac OS X') return [os, /Mac OS X (10[\d._]+)/.exec(userAgent)?.[1] ?? '-'];
  if (os === 'Android') return [os, /Android ([\d._]+)/.exec(userAgent)?.[1] ?? '-'];
  // 17_2 gives 17.2.0 and 17_2_1 gives 17.2.1; without a match the version is a dash.
  const ios = os === 'iOS' && /OS (\d+)_(\d+)_?(\d+)?/.exec(appVersion);
  return [os, ios ? `${ios[1]}.${ios[2]}.${ios[3] ?? 0}` : '-'];
}

export function deviceSpecOf(
  platform: Platform,
  screen: { width: number; height: number },
): BrowserRecord {
  const [browser, versionText] = browserOf(platform);
  const [os, osVersion] = systemOf(platform);
  // "11.0) like Gecko" ends at the bracket and gives 11.0.
  let browserVersion = versionText.split(/[; )]/)[0]!;
  if (Number.isNaN(parseInt(browserVersion))) {
    browserVersion = String(parseFloat(platform.appVersion));
  }
  return {
    screen: screen.width ? `${screen.width} x ${screen.height}` : '',
    browser,
    browserVersion,
    browserMajorVersion: parseInt(browserVersion),
    mobile: /Mobile|mini|Fennec|Android|iPad|iPod|iPhone/.test(platform.appVersion),
    os,
    osVersion,
    cookies: platform.cookieEnabled,
    flashVersion: 'no check',
  };
}
