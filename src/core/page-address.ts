/** Is the page one of the back office? Only the path tells: a query is whatever somebody typed. */
export const inAdminArea = (path = location.pathname): boolean => path.includes('/admin');
