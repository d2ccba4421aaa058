import { type LaunchData, readLaunchData } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import { decrypt } from '@/wire/stored-value';
import { getQueryStrings } from './query';

/** The `data` parameter that this page was launched with, or the empty text. */
export function launchParameter(): string {
  try {
    return getQueryStrings()['data'] ?? '';
  } catch {
    return '';
  }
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
