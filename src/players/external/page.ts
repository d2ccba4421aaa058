import { environment } from '@/environments/environment';
import { make, removeLoader } from '../shared/elements';
import { notice } from '../shared/notice';
import { applicationAddress } from './application';

/** The last parameter of that name in any case, or the empty text. A "+" stays one. */
function getQueryStringValue(key: string): string {
  const name = encodeURIComponent(key).replace(/[.+*]/g, '\\$&');
  const last = new RegExp(`^.*[?&]${name}(?:=([^&]*))?(?=&|$)`, 'i').exec(location.search);
  return decodeURIComponent(last?.[1] ?? '');
}

/** Hands the learner over to an application elsewhere, which knows them by the token. */
function post(): void {
  // A link to another launch page may name this one, and whom that hands over to would fill our own window.
  if (window.top !== window) throw new Error('Only a window of its own leads to an application.');
  const action = applicationAddress(getQueryStringValue('url'), environment.externalHosts);
  if (!action) throw new Error('There is no application at this address.');
  const value = getQueryStringValue('token');
  const token = make('input', { type: 'hidden', name: 'KelmoraNavigatorToken', value });
  const form = make('form', { method: 'post', action, hidden: true }, token);
  document.body.append(form);
  form.submit();
}

document.addEventListener('DOMContentLoaded', () => {
  try {
    post();
  } catch (error) {
    console.warn(error);
    removeLoader();
    document.body.append(
      notice('This link is incomplete. Close this window and open the application again.'),
    );
  }
});
