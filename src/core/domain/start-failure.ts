import type { TranslateService } from '@ngx-translate/core';
import { hide } from '../common/main-ui';
import { Helpers } from '../helpers';

export type StartFailure = 'DOMAIN_UNKNOWN' | 'DOMAIN_NOT_LOADED';

/** Stands where the loader was when there is no domain to work for. */
export function showStartFailure(reason: StartFailure, translate: TranslateService): void {
  translate.get([reason, `${reason}_TEXT`, 'LOAD_AGAIN']).subscribe((texts) => {
    Helpers.setLoading(false);
    hide('#mainloader, #mainloader_afterLogin');
    hideStartFailure();

    const box = element('section', '');
    const button = element('button', texts['LOAD_AGAIN'], 'btn main');
    box.id = 'startFailure';
    box.setAttribute('role', 'alert');
    button.addEventListener('click', () => {
      // A link can name an address that leads nowhere; the page's own may be right.
      if (reason === 'DOMAIN_UNKNOWN') location.search = '';
      else location.reload();
    });
    box.append(
      element('h1', texts[reason]),
      element('p', texts[`${reason}_TEXT`], 'quiet'),
      button,
    );
    document.body.append(box);
  });
}

/** A later attempt has found the domain. */
export const hideStartFailure = (): void => document.getElementById('startFailure')?.remove();

function element(tag: string, text: string, className = ''): HTMLElement {
  return Object.assign(document.createElement(tag), { textContent: text, className });
}
