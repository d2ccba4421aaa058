import { share } from '@/wire/storage-keys';
import { make, removeLoader, textButton } from './elements';

/** A message over the whole page, with nothing left to do but to close the window. */
export function notice(...text: (Node | string)[]): HTMLElement {
  const onclick = () => window.close();
  const close = textButton('Close this window', { className: 'btn main', onclick });
  return make('main', { className: 'notice' }, make('p', { role: 'alert' }, ...text), close);
}

/** Opens a page once its markup is there, or says what to do about one that can't be opened. */
export function openPage(open: () => void, help: string): void {
  document.addEventListener('DOMContentLoaded', () => {
    try {
      open();
    } catch (error) {
      console.warn(error);
      document.body.append(notice(help));
    }
    removeLoader();
  });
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
