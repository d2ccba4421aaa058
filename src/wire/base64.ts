const utf8 = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true });

export const bytesOf = (text: string): Uint8Array => new TextEncoder().encode(text);
/** Fails on bytes that are not UTF-8, so that a wrong key never passes for a text. */
export const textOf = (bytes: Uint8Array): string => utf8.decode(bytes);

export function toBase64(bytes: Uint8Array): string {
  let binary = '';
  // `apply` on small pieces: ten times faster than spreading large ones.
  for (let at = 0; at < bytes.length; at += 0x1000) {
    binary += String.fromCharCode.apply(null, bytes.subarray(at, at + 0x1000) as never);
  }
  return btoa(binary);
}

export function fromBase64(base64: string): Uint8Array {
  const binary = atob(base64);
  const bytes = new Uint8Array(binary.length);
  for (let at = 0; at < bytes.length; at++) bytes[at] = binary.charCodeAt(at);
  return bytes;
}

/**
 * A text as a header carries it. Browsers send no letter beyond Western Europe's; a text that has one goes as
 * the bytes of its UTF-8.
 */
export const headerText = (text: string): string =>
  /^[\0-\xFF]*$/.test(text) ? text : atob(toBase64(bytesOf(text)));

export const textToBase64 = (text: string): string => toBase64(bytesOf(text));
export const base64ToText = (base64: string): string => textOf(fromBase64(base64));
