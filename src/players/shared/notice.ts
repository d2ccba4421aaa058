import { share } from '@/wire/storage-keys';
import { make } from './elements';

/** A message over the whole page, with nothing left to do but to close the window. */
export function notice(...text: (Node | string)[]): HTMLElement {
  const close = make('button', { type: 'button', className: 'btn main' }, 'Close this window');
  close.addEventListener('click', () => window.close());
  return make('main', { className: 'notice' }, make('p', { role: 'alert' }, ...text), close);
}

/** The same in a window that the app has opened: on a phone the app closes it for the page. */
export function closingNotice(...text: (Node | string)[]): HTMLElement {
  const shown = notice(...text);
  shown.querySelector('button')?.addEventListener('click', () => share('shouldClose', 'yes'));
  return shown;
}

/** For what may work the next time. */
export function retryNotice(text: string): HTMLElement {
  const shown = closingNotice(text);
  const again = make('button', { type: 'button', className: 'btn main' }, 'Try again');
  again.addEventListener('click', () => location.reload());
  const close = shown.querySelector('button')!;
  close.className = 'btn';
  close.before(again);
  return shown;
}
