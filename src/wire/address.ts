/** What `URL.parse` does, which browsers have only since 2024: null for a text that is no address. */
export function readAddress(text: string, base?: string): URL | null {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}
