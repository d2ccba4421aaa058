/** Is the page one of the back office? Only the path tells: a query is whatever somebody typed. */
export const inAdminArea = (path = location.pathname): boolean => path.includes('/admin');

/** Entry pages hand over to another page at once and load no more than that takes. */
export const onEntryPage = (path = location.pathname): boolean =>
  ['/sso', '/launchscorm', '/launchmedia', '/redirect'].some((page) => path.includes(page));
