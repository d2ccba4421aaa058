/*
 * Checks that an opener which shares no storage is told of changes by message, while the text that
 * names the active person is held back.
 */
import { tellApp } from './tell-app';

it('an app at another address hears what is done here, and not by whom', () => {
  vi.useFakeTimers();
  const postMessage = vi.fn();
  vi.stubGlobal('opener', { postMessage });
  tellApp();
  localStorage.setItem('lastActivity', `${Date.now()} 1200000 7:ann`);
  localStorage.setItem('shouldClose', 'yes');
  // Three polls fit in here, at 300, 600 and 900 ms, yet each key is told once, since its value
  // changes once.
  vi.advanceTimersByTime(1000);
  expect(postMessage.mock.calls).toEqual([
    [{ key: 'lastActivity', value: '' }, '*'],
    [{ key: 'shouldClose', value: 'yes' }, '*'],
  ]);
  vi.unstubAllGlobals();
  vi.useRealTimers();
});
