import { share } from '@/wire/storage-keys';
import { make, removeLoader, textButton } from './elements';

const closeButton = () =>
  textButton('Close this window', { className: 'btn main', onclick: () => window.close() });

const message = (...text: (Node | string)[]) => make('p', { role: 'alert' }, ...text);

/** A message over the whole page, with nothing left to do but to close the window. */
export const notice = (...text: (Node | string)[]): HTMLElement =>
  make('main', { className: 'notice' }, message(...text), closeButton());

/** Asks about what a stranger may have brought about. Whoever didn't expect it closes the window. */
export function question(
  text: string,
  yes: string,
  goOn: (asked: HTMLElement) => void,
): HTMLElement {
  const agree = textButton(yes, { onclick: () => goOn(asked) });
  const asked = make('div', { className: 'notice' }, message(text), closeButton(), agree);
  return asked;
}

/** Opens a page once its markup is there, or says what to do about one that can't be opened. */
export function openPage(open: () => unknown, help: string): void {
  const begin = async () => {
    try {
      await open();
    } catch (error) {
      console.warn(error);
      document.body.append(notice(help));
    }
    removeLoader();
  };
  document.addEventListener('DOMContentLoaded', () => void begin());
}

/** The same notice in a window that the app has opened: on a phone the app closes it for the page. */
export function closingNotice(...text: (Node | string)[]): HTMLElement {
  const shown = notice(...text);
  shown.querySelector('button')?.addEventListener('click', () => share('shouldClose', 'yes'));
  return shown;
}

/** For what may work the next time. */
export function retryNotice(text: string): HTMLElement {
  const shown = closingNotice(text);
  const close = shown.querySelector('button')!;
  close.className = 'btn';
  const again = { className: 'btn main', onclick: () => location.reload() };
  close.before(textButton('Try again', again));
  return shown;
}
