import { type LaunchData, readLaunchData, withSecrets } from '@/wire/launch-data';
import { SharedKeys } from '@/wire/storage-keys';
import { readStored } from '@/wire/stored-value';
import { getQueryStrings } from './query';

/** The `data` parameter that this page was launched with, or the empty text. */
export const launchParameter = (): string => getQueryStrings()['data'] ?? '';

/** Who learns what here, or null when the address does not tell or they have signed out since. */
export function readSession(): LaunchData | null {
  const launch = readLaunchData(launchParameter());
  return launch && withSecrets(launch);
}

export const readCourseName = (): string => readStored(SharedKeys.courseName);
