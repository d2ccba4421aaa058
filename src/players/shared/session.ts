import { type LaunchData, readLaunchData } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import { decrypt } from '@/wire/stored-value';

/** The `data` parameter of this page, or of the page around it, which may have been launched itself. */
export function launchParameter(): string {
  let query = location.search;
  if (query && !query.includes('&data=')) {
    try {
      query = parent.location.search;
    } catch {
      // The page around this one belongs to somebody else.
    }
  }
  return new URLSearchParams(query).getAll('data').at(-1) ?? '';
}

/** Who learns what here, or null when the address does not tell. */
export const readSession = (): LaunchData | null => readLaunchData(launchParameter());

export function readCourseName(): string {
  try {
    return decrypt(localStorage.getItem(SharedKeys.courseName) ?? '');
  } catch {
    return '';
  }
}
