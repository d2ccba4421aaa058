import type { TranslateService } from '@ngx-translate/core';
import { hide } from '../common/main-ui';
import { Helpers } from '../helpers';

export type StartFailure = 'DOMAIN_UNKNOWN' | 'DOMAIN_NOT_LOADED' | 'CLOCK_WRONG' | 'STORE_FULL';

/** Also when no language file has come. */
const english: Record<string, string> = {
  DOMAIN_NOT_LOADED: "Your learning site isn't answering",
  DOMAIN_NOT_LOADED_TEXT: 'Check your connection, then load the page again.',
  LOAD_AGAIN: 'Load again',
};

/** Stands where the loader was when there is no domain to work for. */
export function showStartFailure(reason: StartFailure, translate: TranslateService): void {
  translate.get([reason, `${reason}_TEXT`, 'LOAD_AGAIN']).subscribe((found) => {
    const textOf = (key: string) => (found[key] === key ? english[key] : found[key]) ?? key;
    Helpers.setLoading(false);
    hide('#mainloader, #mainloader_afterLogin');
    hideStartFailure();

    const box = element('section', '');
    const button = element('button', textOf('LOAD_AGAIN'), 'btn main');
    box.id = 'startFailure';
    box.setAttribute('role', 'alert');
    button.addEventListener('click', () => {
      // A link can name an address that leads nowhere; the page's own may be right.
      if (reason === 'DOMAIN_UNKNOWN') location.search = '';
      else location.reload();
    });
    box.append(
      element('h1', textOf(reason)),
      element('p', textOf(`${reason}_TEXT`), 'quiet'),
      button,
    );
    document.body.append(box);
    const loadAgain = () => box.isConnected && location.reload();
    if (reason === 'DOMAIN_NOT_LOADED') addEventListener('online', loadAgain, { once: true });
  });
}

/** A later attempt has found the domain. */
export const hideStartFailure = (): void => document.getElementById('startFailure')?.remove();

function element(tag: string, text: string, className = ''): HTMLElement {
  return Object.assign(document.createElement(tag), { textContent: text, className });
}
