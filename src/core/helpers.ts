import { plainText } from '@/wire/html-text';
import { nameTab } from './tab-title';

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];

function isShown(element: Element | null): boolean {
  for (let at = element; at; at = at.parentElement) {
    if (getComputedStyle(at).display === 'none') return false;
  }
  return element !== null;
}

/** Where the learner was in a region when it was blocked. */
const focusBefore = new WeakMap<Element, HTMLElement>();

/** What the services and screens do to the host page itself. */
export class Helpers {
  /** The page's loading mask. The full-page loader covers everything, so there is no mask under it. */
  static setLoading(on: boolean): void {
    const screens = all('.mainScreen');
    const show =
      on &&
      (screens.length === 0 || screens.some(isShown)) &&
      !isShown(document.getElementById('mainloader'));
    document.querySelector('app-root')?.classList.toggle('m-page--loading-non-block', show);
    if (show) document.body.classList.remove('scroll_off');
  }

  /** Covers parts of the page while something of theirs is under way. */
  static block(selector: string, on: boolean): void {
    for (const element of all(selector)) {
      const focused = document.activeElement;
      if (on && focused instanceof HTMLElement && element.contains(focused)) {
        focusBefore.set(element, focused);
      }
      element.classList.toggle('blocked', on);
      element.toggleAttribute('inert', on);
      element.setAttribute('aria-busy', String(on));
      if (!on) {
        if (document.activeElement === document.body) focusBefore.get(element)?.focus();
        focusBefore.delete(element);
      }
    }
  }

  static loadStyles(target: string, addresses: string | string[]): void {
    for (const parent of all(target)) {
      for (const address of [addresses].flat()) {
        const link = document.createElement('link');
        link.rel = 'stylesheet';
        link.type = 'text/css';
        link.href = address;
        link.setAttribute('domaincss', 'yes');
        parent.append(link);
      }
    }
  }

  static loadFavIcon(_target: string, address: string): void {
    for (const icon of all('.domainicon')) {
      icon.setAttribute('href', address);
      icon.setAttribute('src', address);
    }
  }

  /** The title comes as markup ("Smith &amp; Co"); what it says is shown, its tags are not run. */
  static setDomainTitle(markup: string): void {
    const title = plainText(markup);
    // An organisation without a title keeps the page's own: a page always has one.
    if (!title) return;
    nameTab({ owner: title });
    for (const element of all('.apptitle:not(title)')) element.textContent = title;
  }

  /** Puts the element and its siblings in the place of their parent. */
  static unwrapTag(element: Element): void {
    element.removeAttribute('appunwraptag');
    const parent = element.parentElement;
    parent?.replaceWith(...parent.childNodes);
  }

  static toggleMenu(): void {
    document.getElementById('menuIconNavBar')?.click();
  }

  /** Starts the host page's dialog that warns before the session runs out. */
  static InitSession(
    ...settings: [
      warnAfter: number,
      redirAfter: number,
      validUpTo: number,
      fourth: unknown,
      title: string,
      message: string,
      logoutButton: string,
      keepAliveButton: string,
    ]
  ): void {
    const page = globalThis as {
      SessionTimeoutService?: { init: (...given: typeof settings) => void };
    };
    page.SessionTimeoutService?.init(...settings);
  }
}
