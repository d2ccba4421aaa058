/** Has the browser keep a file among its downloads. It opens files of other sites all the same, in a tab of their own. */
export function saveFile(href: string, download: string): void {
  const link = document.createElement('a');
  Object.assign(link, { href, download, target: '_blank', rel: 'noopener' }).click();
}
