/*
 * Checks the address rules, the choice of a media kind, the time format and the recording of
 * progress in a played video. The player is a set of mocks whose handlers the tests call by hand,
 * while fake timers move the clock. What MediaProgress writes to local storage is read back as the
 * result, so the order of events and clock steps within a test matters.
 */
import type { LaunchData } from '@/wire/launch-data';
import { hhmmssTOsec, secTOhhmmss } from '@/wire/times';
import type { Requests } from '../shared/requests';
import { lacksPart } from '../shared/addresses';
import { mediaKind } from '../shared/media';
import { initMediaEvents, type LibraryPlayer } from './library-player';
import { MediaProgress } from './media-progress';

// Only a whole part counts: a path segment that is exactly null, or a host that ends in it. The
// last two rows hold the same letters inside a longer name and must pass.
it.each([
  ['null', true],
  ['https://lms.example/Courses/null', true],
  ['https://lms.examplenull', true],
  ['/Courses/null/index.html', true],
  ['/Courses/null-tolerance/film.mp4', false],
  ['/Courses/Annullierung.mp4', false],
])('whether a part of "%s" lacks: %s', (address, lacks) => expect(lacksPart(address)).toBe(lacks));

// The host decides, not any text in the address: the third row has player.vimeo.com in its path
// and stays a plain video. File endings match in either case and before a query, and the .jp of a
// host is no image ending.
it.each([
  ['AUDIOCOURSE', 'https://lms.example/a.png', 'audio'],
  ['VIDEOCOURSE', 'https://player.vimeo.com/video/7', 'vimeo'],
  ['VIDEOCOURSE', 'https://lms.example/player.vimeo.com/a.mp4', 'video'],
  ['GLINTOR', 'https://lms.example/a.mp4', 'glintor'],
  ['SINGLEFILECOURSE', 'https://lms.example/a.jpeg', 'image'],
  ['SINGLEFILECOURSE', 'https://lms.example/a.PNG?v=2', 'image'],
  ['SINGLEFILECOURSE', 'https://lms.example.jp/a.pdf', 'nothing'],
  ['YOUTUBECOURSE', 'https://www.youtube.com/embed/7', 'youtube'],
])('a %s at %s is shown as %s', (type, address, kind) => {
  expect(mediaKind(type, address)).toBe(kind);
});

// Fractions are cut off, not rounded, so 12.9 comes back as 12. Hours may grow beyond two digits.
it.each([
  [12.9, '00:00:12'],
  [3599, '00:59:59'],
  [360_000, '100:00:00'],
])('%s seconds are %s', (seconds, text) => {
  expect(secTOhhmmss(seconds)).toBe(text);
  expect(hhmmssTOsec(text)).toBe(Math.floor(seconds));
});

it('the end of a video is told until the server has it, and never twice at a time', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockReturnValue();
  // Each request stays open until the test settles it here, which makes it possible to look while
  // one is under way.
  const answers: { resolve: () => void; reject: (error: Error) => void }[] = [];
  const post = vi.fn(
    () => new Promise<void>((resolve, reject) => answers.push({ resolve, reject })),
  );
  const progress = new MediaProgress({ oldStatus: '' } as LaunchData, { post } as never);
  const done = progress.setCompletion();
  expect(localStorage.getItem('UserKeyValues')).toContain('COMPLETED');
  // The pagehide comes while a request is open and must not add a second one. Each refusal is
  // followed by a new try within five minutes, so five refusals lead to a sixth request, which
  // succeeds.
  for (let tries = 1; tries <= 5; tries++) {
    dispatchEvent(new Event('pagehide'));
    expect(post).toHaveBeenCalledTimes(tries);
    answers.at(-1)?.reject(new Error('down'));
    await vi.advanceTimersByTimeAsync(5 * 60_000);
  }
  answers.at(-1)?.resolve();
  await expect(done).resolves.toBe(true);
  expect(localStorage.getItem('UserKeyValues')).toBe('');
  // Once the server has the result, leaving the page sends nothing more: the count stays at 6.
  dispatchEvent(new Event('pagehide'));
  expect(post).toHaveBeenCalledTimes(6);
  vi.useRealTimers();
});

describe('a video in a player', () => {
  type Handlers = Parameters<LibraryPlayer['listen']>[0];
  function play(resumeAt = 0) {
    let handlers!: Handlers;
    const player = {
      play: vi.fn(() => Promise.resolve()),
      pause: vi.fn(),
      seek: vi.fn(),
      listen: (given: Handlers) => (handlers = given),
    };
    const launch = { oldStatus: '' } as LaunchData;
    const progress = new MediaProgress(launch, {} as Requests);
    const holder = document.createElement('div');
    initMediaEvents({ player, progress, holder, resumeAt, completed: vi.fn() });
    // Every event reports a length of 59.6 seconds, which the resume cases below depend on: 25
    // leads to a seek, 59 and 60 do not.
    return { player, tell: (event: keyof Handlers, at = 0) => handlers[event](at, 59.6) };
  }
  const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('counts the time from its real start, without pauses', () => {
    const { tell } = play();
    pass(30);
    tell('play');
    tell('timeupdate');
    pass(10);
    tell('pause');
    pass(7.5);
    tell('play');
    // Playing lasts 10 and then 5 seconds. With the 30 seconds before the start and the 7.5 of the
    // pause, the session would come to 52.5.
    pass(5);
    tell('timeupdate', 15);
    expect(localStorage.getItem('CurrentSessionTime')).toBe('00:00:16');
    // This is the position that the last timeupdate gave, not the time spent.
    expect(localStorage.getItem('TotalAccessTime')).toBe('00:00:15');
  });

  it.each([
    [25, [[25]]],
    [0, []],
    [59, []],
    [60, []],
  ])('resumes at %s s when the video is longer', (resumeAt, seeks) => {
    const { player, tell } = play(resumeAt);
    tell('timeupdate');
    // A second timeupdate must not seek again, or the learner would be thrown back to the same
    // place.
    tell('timeupdate', 1);
    expect(player.seek.mock.calls).toEqual(seeks);
  });

  it('pauses while the learner looks away', () => {
    const { player, tell } = play();
    const away = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
    tell('play');
    tell('timeupdate');
    dispatchEvent(new Event('blur'));
    // A blur while the document still has the focus does not count as looking away.
    expect(player.pause).not.toHaveBeenCalled();
    away.mockReturnValue(false);
    dispatchEvent(new Event('blur'));
    expect(player.pause).toHaveBeenCalledOnce();
    player.play.mockClear();
    dispatchEvent(new Event('focus'));
    // Only the first focus starts the video again; the second finds nothing left to resume.
    dispatchEvent(new Event('focus'));
    expect(player.play).toHaveBeenCalledOnce();
  });
});

it("tells an app in another site's frame, which has a storage of its own, where a film was left", async () => {
  // The module registry is emptied so that the import below evaluates the module while the stubbed
  // opener is in place.
  vi.resetModules();
  const setItem = vi.fn();
  vi.stubGlobal('opener', { localStorage: { setItem } });
  const fresh = await import('./media-progress');
  new fresh.MediaProgress({} as LaunchData, {} as Requests).savePlayheadPosition(25);
  expect(setItem).toHaveBeenCalledWith('TotalAccessTime', '00:00:25');
  vi.unstubAllGlobals();
});
