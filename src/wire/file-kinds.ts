/** An address tells by its path and query: a host may be called anything. */
export const behindHost = (address: string): string => address.replace(/^https?:\/\/[^/?#]*/i, '');

/** A picture that our media player shows. */
export const isPicture = (address: string): boolean =>
  /\.(jp\w*|png|gif|bmp)($|[?#&])/i.test(behindHost(address));

/**
 * Whether a file that somebody has uploaded may open. Only what browsers show without running anything in it: any
 * other could act as its reader, and is saved.
 */
export const mayOpen = (address: string): boolean =>
  /\.(png|jpe?g|gif|webp|bmp|pdf)$/i.test(new URL(address).pathname);
