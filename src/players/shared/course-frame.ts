import { pageFrame } from './frame';

/** What courses of the LMS's own engine offer to the page around them. */
interface CourseWindow {
  document: Document;
  /** Not set before the first page shows. */
  currentPageNo?: number | string;
  currentPageObj?: { PageId: string; markarea?: unknown };
  loadPageFromMenu?: (page: string) => void;
  MarkDiv?: (holders: HTMLCollectionOf<Element>, isResized: boolean, area: unknown) => void;
}

declare global {
  interface Window {
    /** The copied page menu calls it by this name. */
    onDebugMenuSelect?: () => void;
  }
}

export const courseFrame = (src: string, title = 'Course'): HTMLElement =>
  pageFrame({ id: 'courseHolder', title, allow: 'unload; fullscreen; autoplay', src });

/** The course in that frame, or null when it comes from another origin. */
export function course(): CourseWindow | null {
  const frame = document.getElementById('courseHolder') as HTMLIFrameElement | null;
  return (frame?.contentDocument?.defaultView ?? null) as CourseWindow | null;
}

/**
 * Tells each page that the course comes to, from its first one on. `menuHolder` gets a copy of the
 * course's page menu, which from then on leads the course.
 */
export function followPages(menuHolder: HTMLElement, tell: (course: CourseWindow) => void): void {
  let shown: string | undefined;
  setInterval(() => {
    const content = course();
    const page = content?.currentPageNo;
    if (!page || String(page) === shown) return;
    if (shown === undefined) copyPageMenu(content, menuHolder);
    shown = String(page);
    showPageInMenu(shown);
    tell(content);
  }, 1000);
}

const pageMenu = () => document.getElementById('debug_menu') as HTMLSelectElement | null;

function copyPageMenu(content: CourseWindow, holder: HTMLElement): void {
  window.onDebugMenuSelect = () => course()?.loadPageFromMenu?.(pageMenu()?.value ?? '');
  const menu = content.document.getElementById('debug_menu_holder')?.cloneNode(true) as HTMLElement;
  if (!menu) return;
  // The call stands in the course's markup, and none may run from there in this page.
  for (const list of menu.querySelectorAll('[onchange]')) list.removeAttribute('onchange');
  menu.addEventListener('change', () => window.onDebugMenuSelect?.());
  holder.append(menu);
}

function showPageInMenu(page: string): void {
  const menu = pageMenu();
  if (!menu) return;
  // A page without a number is the assessment at the end.
  if (Number.isNaN(Number(page))) menu.selectedIndex = menu.length - 1;
  else menu.value = page;
}
