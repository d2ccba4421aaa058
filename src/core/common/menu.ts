import { inAdminArea } from '../navigation/page-address';

const closed = (address: string) => (address.endsWith('/') ? address : `${address}/`);

/** Does this entry of the side menu lead to the page at this path? */
export function isActiveEntry(
  page: string,
  model: string,
  path: string,
  activeAdminMenuUrl = '',
): boolean {
  const target = inAdminArea(page) ? path.replace('admin/', '') : `${model}/${path}`;
  const entry = closed(target.replace('//', '/'));
  const address = closed(page);
  return (
    (address.includes('chat') && entry.includes('chatscreen')) ||
    (address.includes('downloads') && entry.includes('feed')) ||
    address.includes(entry) ||
    activeAdminMenuUrl.includes(entry)
  );
}
