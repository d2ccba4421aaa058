const features =
  'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=yes,resizable=yes,width=700,height=700,top=0,left=0';

/**
 * An empty window; its address may come later. The browser opens one only within a click, and null
 * where it blocks them all. Attempts with the same `name` share theirs.
 */
export function openWindow(name = '_blank'): Window | null {
  const opened = window.open('', name, name === '_blank' ? features : 'popup');
  opened?.focus();
  return opened;
}
