/**
 * The part of the address that no route took, as it stands in the address bar.
 * The router spells its complaint out in development builds and gives only its number in production.
 */
export function unmatchedAddress(error: unknown): string | undefined {
  const message = error instanceof Error ? error.message : '';
  const isUnmatched =
    message.indexOf('Cannot match any routes. URL Segment') > 0 || message.includes('NG04002');
  return isUnmatched ? /'(.+)'/.exec(message)?.[1] : undefined;
}
