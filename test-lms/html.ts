// Plain pages of the servers that stand around the client.

export const escaped = (text: string) =>
  text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
/**
 * Escaping covers the double quote too, so an address can't end its attribute early.
 */
export const link = (address: string, text: string) =>
  `<li><a href="${escaped(address)}">${escaped(text)}</a></li>`;
/**
 * Title and content go in as they stand, so callers escape plain text first.
 */
export const page = (title: string, content: string) => `<!doctype html><html lang="en">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{font:16px/2 system-ui;max-width:40rem;margin:3rem auto;padding:0 1rem}</style>
<h1>${title}</h1>${content}</html>`;
