const page = globalThis as { loadPage?: (path: string, isSignedIn: boolean) => void };

/** Has a page's scripts loaded before a learner asks for it. index.html knows them (src/app/early). */
export const loadAhead = (path: string): void => page.loadPage?.(path, true);
