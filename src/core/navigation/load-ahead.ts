const page = globalThis as { loadPage?: (path: string, isSignedIn: boolean) => void };

/** Has a page's scripts loaded before somebody asks for it. index.html knows them (src/app/early). */
export const loadAhead = (path: string, isSignedIn = true): void =>
  page.loadPage?.(path, isSignedIn);
