/** Does the page's address hold one of these texts? */
export const addressHas = (...texts: string[]): boolean =>
  texts.some((text) => location.href.includes(text));

export const isLoopback = (host = location.hostname): boolean =>
  /^(localhost|127(\.\d+){3}|\[::1\])$/.test(host);

export const pause = (ms: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, ms));
