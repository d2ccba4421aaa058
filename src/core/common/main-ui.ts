import { Helpers } from '../helpers';
import { inAdminArea } from '../navigation/page-address';

const fadeMs = 800;
let fading: ReturnType<typeof setTimeout> | undefined;

const all = (selector: string) => document.querySelectorAll<HTMLElement>(selector);

export function hide(selector: string): void {
  for (const element of all(selector)) element.style.display = 'none';
}

export function show(selector: string): void {
  for (const element of all(selector)) reveal(element);
}

/** Lifts the inline hiding; where a style sheet hides the element, that is overruled. */
function reveal(element: HTMLElement): void {
  element.style.display = '';
  if (getComputedStyle(element).display === 'none') element.style.display = 'block';
}

/** Covers the page with the loader, the start-up one for a visitor. */
export function coverWithLoader(signedIn: boolean): void {
  Helpers.setLoading(false);
  if (!signedIn) stopFading('#mainloader');
  show(signedIn ? '#mainloader_afterLogin' : '#mainloader');
  document.body.classList.add('scroll_off');
  hide('.mainScreen, .parent');
}

export function hideFrameLoader(): void {
  document.querySelector('app-root')?.classList.remove('m-page--loading-non-block');
  hide('#mainloader_afterLogin');
}

export function revealScreen(withSideMenu: boolean): void {
  show('.app-root');
  fadeOut('#mainloader');
  document.body.classList.remove('scroll_off');
  show('.mainScreen');
  const pages = [...all('.parent')];
  const admin = inAdminArea() || location.pathname.includes('admin_home');
  // Pages can be open one inside another: the last one is the page that was asked for.
  for (const page of pages) {
    if (admin || page === pages.at(-1)) reveal(page);
    else page.style.display = 'none';
  }
  if (!withSideMenu && !inAdminArea()) hide('app-aside-nav');
}

function fadeOut(selector: string): void {
  clearTimeout(fading);
  for (const { style } of all(selector)) {
    style.transition = `opacity ${fadeMs}ms linear`;
    style.opacity = '0';
    // The page below can be used from now on.
    style.pointerEvents = 'none';
  }
  fading = setTimeout(() => hide(selector), fadeMs);
}

function stopFading(selector: string): void {
  clearTimeout(fading);
  for (const { style } of all(selector))
    style.transition = style.opacity = style.pointerEvents = '';
}

/** Brings an element to the top of the window, smoothly. */
export function scrollToElement(id: string, offset: number, duration: number): void {
  const element = document.getElementById(id);
  if (!element) return;
  const from = window.scrollY;
  const distance = element.getBoundingClientRect().top + offset;
  const start = performance.now();
  const step = (now: number) => {
    const part = duration > 0 ? Math.min((now - start) / duration, 1) : 1;
    window.scrollTo(0, from + distance * part * (2 - part));
    if (part < 1) requestAnimationFrame(step);
  };
  requestAnimationFrame(step);
}
