/** What `URL.parse` does, which browsers have only since 2024: null for a text that is no address. */
export function readAddress(text: string, base?: string): URL | null {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}

/** A host as people name it: to the browser it is another site with "www.". */
export const withoutWww = (host = ''): string => host.replace(/^www\./, '');
