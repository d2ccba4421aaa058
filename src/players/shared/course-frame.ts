import { byId, make } from './elements';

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

export const courseFrame = (src: string, title = 'Course') =>
  make('iframe', { id: 'courseHolder', title, allow: 'unload; fullscreen; autoplay', src });

/** The course in that frame, or null when it comes from another origin. */
export function course(): CourseWindow | null {
  const frame = document.getElementById('courseHolder') as HTMLIFrameElement | null;
  return (frame?.contentDocument?.defaultView ?? null) as CourseWindow | null;
}

/** Puts a copy of the course's page menu into this page; from then on it leads the course. */
export function copyPageMenu(holder: HTMLElement): void {
  const menu = course()?.document.getElementById('debug_menu_holder');
  if (menu) holder.append(document.importNode(menu, true));
  window.onDebugMenuSelect = () =>
    course()?.loadPageFromMenu?.(byId<HTMLSelectElement>('debug_menu').value);
}

/** Shows in the copied menu where the course is. */
export function showPageInMenu(page: number | string): void {
  const menu = document.getElementById('debug_menu') as HTMLSelectElement | null;
  if (!menu) return;
  // A page without a number is the assessment at the end.
  if (Number.isNaN(Number(page))) menu.selectedIndex = menu.length - 1;
  else menu.value = String(page);
}
