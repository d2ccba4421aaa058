/** The height in a setting such as "300px*180px"; none unless both parts are there. */
export function thumbnailHeight(size: string): string | null {
  const parts = size.split('*').map((part) => part.trim());
  return parts.length === 2 && parts.every(Boolean) ? parts[1]! : null;
}
