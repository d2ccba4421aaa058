export { make, textButton } from '@/notes/elements';

/**
 * The id must exist in the page, since the cast hides a null.
 */
export const byId = <T extends HTMLElement = HTMLElement>(id: string): T =>
  document.getElementById(id) as T;

/** The page's wait is over. */
export const removeLoader = (): void => document.querySelector('.loader_global')?.remove();
