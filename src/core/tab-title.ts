const names = { page: '', owner: '', own: '' };

/**
 * Names the browser's tab by the page and whose it is: "Evacuating a building - Acme Academy". `own` is
 * what an organisation has written for search engines, which stands alone.
 */
export function nameTab(changes: Partial<typeof names>): void {
  const { page, owner, own } = Object.assign(names, changes);
  // A page always has a title: before the organisation is known, the one that it came with.
  const title = own || [...new Set([page, owner])].filter(Boolean).join(' - ');
  if (title) document.title = title;
}
