/** Does the page's path hold one of these texts? A host ("sso.acme.com") or a query may hold any. */
export const pathHas = (...texts: string[]): boolean =>
  texts.some((text) => location.pathname.includes(text));

export const isLoopback = (host = location.hostname): boolean =>
  /^(localhost|127(\.\d+){3}|\[::1\])$/.test(host);
