import { queryValue } from '@/core/common/addresses';
import type { Device } from '@/device/device';
import { readAddress } from '@/wire/address';

/** What a provider hands over with the way back: a code, or Twitter's older token. */
export interface Grant {
  code: string;
  token?: string;
  verifier?: string;
}

/** Ends an attempt with a text for the person. */
export class SignInFailure extends Error {
  override name = 'SignInFailure';
}

/** The person has closed the window without an answer. */
export const windowClosed = 'PROVIDER_WINDOW_CLOSED';
export const windowBlocked = 'Please disable your pop-up blocker and try again.';

/** Some providers cut the window off, which then looks closed: only a person who is back has closed it. */
const isLeft = (opened: Window) => opened.closed && document.hasFocus();

/** Leads the window on and waits for the way back, where the redirect page calls `oAuthResponse`. */
export function askInWindow(opened: Window, address: string, end: AbortSignal): Promise<Grant> {
  return new Promise<Grant>((resolve, reject) => {
    const watch = setInterval(() => {
      if (isLeft(opened)) finish(() => reject(new SignInFailure(windowClosed)));
    }, 500);
    const finish = (tell: () => void) => {
      clearInterval(watch);
      tell();
    };
    end.addEventListener('abort', () => clearInterval(watch));
    const page = globalThis as {
      oAuthResponse?: (code: string, error: string, errorDescription: string) => void;
    };
    page.oAuthResponse = (code, error, errorDescription) => {
      opened.close();
      const failure = error ? errorDescription || error : windowClosed;
      finish(() => (code ? resolve({ code }) : reject(new SignInFailure(failure))));
    };
    opened.location.href = address;
  });
}

const waitingKey = 'oauthproivider';
const answerKey = 'oAuthResponseObject';

/** The same for Twitter, whose way back leaves its answer in local storage. */
export function askTwitter(opened: Window, address: string, end: AbortSignal): Promise<Grant> {
  // What an abandoned attempt has left is no answer to this one.
  localStorage.setItem(answerKey, '');
  localStorage.setItem(waitingKey, 'twitter');
  return new Promise<Grant>((resolve, reject) => {
    const finish = () => {
      clearInterval(watch);
      localStorage.setItem(waitingKey, '');
      localStorage.setItem(answerKey, '');
    };
    const watch = setInterval(() => {
      const answer = localStorage.getItem(answerKey);
      if (!answer && !isLeft(opened)) return;
      finish();
      opened.close();
      if (!answer) {
        reject(new SignInFailure(windowClosed));
        return;
      }
      try {
        const read = JSON.parse(answer) as Record<string, string | undefined>;
        const { code = '', oauth_token: token, oauth_verifier: verifier } = read;
        if (read['error_description']) throw new SignInFailure(read['error_description']);
        if (!code && !token) throw new Error('Twitter has granted nothing.');
        resolve({ code, token, verifier });
      } catch (failure) {
        reject(failure as Error);
      }
    }, 1000);
    end.addEventListener('abort', finish);
    opened.location.href = address;
  });
}

/**
 * What a page in the phone's window says. Only the redirect address may answer: whatever else the
 * window shows could make up a code. `state` is the one that was sent; null: there is no answer.
 */
export function grantOf(page: string, redirectUri: string, state: string): Grant | null {
  const [shown, own] = [readAddress(page), readAddress(redirectUri)];
  if (!shown || shown.origin !== own?.origin || shown.pathname !== own.pathname) return null;
  // Some providers answer behind "#".
  const answer = `${shown.search}${shown.hash.replace('#', shown.search ? '&' : '?')}`;
  const text = (name: string) => queryValue(name, answer);
  const refusal = text('error_description') || text('error');
  if (refusal) throw new SignInFailure(refusal);
  const [code, token, verifier] = [text('code'), text('oauth_token'), text('oauth_verifier')];
  if (!code && !(token && verifier)) return null;
  if (code && state && text('state') !== state) throw new Error('This answers another attempt.');
  return { code, token, verifier };
}

/** The same on a phone, in the in-app browser, whose address tells the answer. */
export async function askInApp(
  device: Device,
  asked: { address: string; page: string; redirectUri: string; state: string },
  end: AbortSignal,
): Promise<Grant> {
  await device.ready();
  const options = 'hardwareback=no,location=no,zoom=no';
  const browser = device.windows.openInApp(asked.address, '_blank', options);
  const close = () => browser.close();
  // After a refusal the window stays open, until the person or the next attempt closes it.
  end.addEventListener('abort', close);
  return new Promise<Grant>((resolve, reject) => {
    browser.exit.subscribe(() => {
      end.removeEventListener('abort', close);
      reject(new SignInFailure(windowClosed));
    });
    browser.loaderror.subscribe(
      () => void device.person.alert(`Error occured while opening the ${asked.page}`),
    );
    browser.loadstop.subscribe(({ url }) => {
      if (url.includes('/oauth2/authorize')) return;
      // The redirect page is another one for phones: it leaves the answer to the app.
      browser
        .executeScript(
          "localStorage.setItem('response', 'no'); localStorage.setItem('isMObile', 'yes');",
        )
        .catch(() => undefined);
      try {
        const grant = grantOf(url, asked.redirectUri, asked.state);
        if (!grant) return;
        resolve(grant);
        close();
      } catch (failure) {
        // An address that can't be read is no answer.
        if (!(failure instanceof URIError)) reject(failure as Error);
      }
    });
  });
}
