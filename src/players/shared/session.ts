import { type LaunchData, readLaunchData, withSecrets } from '@/wire/launch-data';
import { personOf, signedIn } from '@/wire/person';
import { SharedKeys } from '@/wire/storage-keys';
import { readStored } from '@/wire/stored-value';
import { removeLoader } from './elements';
import { question } from './notice';
import { getQueryStrings } from './query';

/** The `data` parameter that this page was launched with, or the empty text. */
export const launchParameter = (): string => getQueryStrings()['data'] ?? '';

/** Who learns what here, or null when the address does not tell or they have signed out since. */
export async function readSession(): Promise<LaunchData | null> {
  const launch = readLaunchData(launchParameter());
  const whole = launch && withSecrets(launch);
  if (whole) await agreeOnPerson(whole);
  return whole;
}

type Named = Pick<LaunchData, 'userCode' | 'domain_id' | 'student_name'>;

/** What is done here counts for the person of the link. Somebody else who is signed in must want that. */
export async function agreeOnPerson(launch: Named): Promise<void> {
  if (['', personOf(launch)].includes(signedIn())) return;
  removeLoader();
  const name = launch.student_name || launch.userCode;
  const text = `This link was made for ${name}, but somebody else is signed in here. What you do in this window counts for ${name} alone.`;
  await new Promise<void>((agree) =>
    document.body.append(
      question(text, `Go on for ${name}`, (asked) => {
        asked.remove();
        agree();
      }),
    ),
  );
}

export const readCourseName = (): string => readStored(SharedKeys.courseName);
