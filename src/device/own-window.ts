import { Subject } from 'rxjs';
import type { InAppWindow, InAppWindowEvent, MediaOptions } from './device';

/** Fills the screen above the app until it is closed. */
function openScreen(content: HTMLElement, closeText: string, onClose: () => void): () => void {
  const screen = document.createElement('dialog');
  screen.className = 'device-window';
  const button = document.createElement('button');
  button.type = 'button';
  button.className = 'btn';
  button.textContent = closeText;
  button.onclick = () => screen.close();
  screen.onclose = () => {
    screen.remove();
    onClose();
  };
  screen.append(button, content);
  document.body.append(screen);
  screen.showModal();
  return () => screen.close();
}

/**
 * A window of the in-app browser for pages of the app's own origin: the phone's separate browser
 * can't reach those, since only the app's web view serves them. `isApart` gives it a storage of its own.
 */
export function openOwnWindow(
  url: string,
  target: string,
  closeText: string,
  isApart = false,
): InAppWindow {
  const loadstart = new Subject<InAppWindowEvent>();
  const loadstop = new Subject<InAppWindowEvent>();
  const loaderror = new Subject<InAppWindowEvent>();
  const exit = new Subject<void>();
  const frame = document.createElement('iframe');
  frame.name = target;
  frame.allow = 'autoplay; fullscreen; encrypted-media';
  frame.toggleAttribute('credentialless', isApart);
  frame.src = url;

  let loads = 0;
  frame.onload = () => {
    loads++;
    let shown = url;
    try {
      // A page from elsewhere keeps its address to itself, and so does the browser's error page.
      shown = frame.contentWindow!.location.href;
      frame.contentWindow!.close = () => close();
    } catch {
      if (loads === 1) {
        loaderror.next({ url, message: 'The page could not be loaded.' });
        return;
      }
    }
    if (loads > 1) loadstart.next({ url: shown });
    loadstop.next({ url: shown });
  };
  queueMicrotask(() => loadstart.next({ url: frame.src }));

  const close = openScreen(frame, closeText, () => {
    exit.next();
    for (const stream of [loadstart, loadstop, loaderror, exit]) stream.complete();
  });

  return {
    loadstart,
    loadstop,
    loaderror,
    exit,
    close,
    // The result travels as JSON, as it does from the separate browser.
    executeScript: async (code) => {
      const { eval: run } = frame.contentWindow as unknown as { eval: (code: string) => unknown };
      return JSON.parse(JSON.stringify(run(code)) ?? 'null') as unknown;
    },
  };
}

export function playMedia(
  address: string,
  options: MediaOptions,
  closeText: string,
): Promise<void> {
  const player = document.createElement(options.kind);
  player.src = address;
  player.controls = true;
  player.autoplay = true;
  player.style.background = [
    options.picture && `center / contain no-repeat url("${encodeURI(options.picture)}")`,
    options.background,
  ]
    .filter(Boolean)
    .join(' ');
  return new Promise((resolve) => openScreen(player, closeText, resolve));
}
