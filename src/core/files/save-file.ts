/**
 * Has the browser keep a file among its downloads. It opens files of other sites all the same: in a tab of their own,
 * which browsers allow within a click.
 */
export function saveFile(href: string, download: string): void {
  const target = navigator.userActivation?.isActive === false ? '' : '_blank';
  Object.assign(document.createElement('a'), { href, download, target, rel: 'noopener' }).click();
}
