import { SharedKeys } from '@/wire/storage-keys';
import { make } from './elements';

/** A message over the whole page, with nothing left to do but to close the window. */
export function closingNotice(...text: (Node | string)[]): HTMLElement {
  const close = make('button', { type: 'button', className: 'btn main' }, 'Close this window');
  close.addEventListener('click', () => {
    // A phone's app closes the window for the page.
    localStorage.setItem(SharedKeys.shouldClose, 'yes');
    window.close();
  });
  return make('main', { className: 'notice', role: 'alert' }, make('p', {}, ...text), close);
}
