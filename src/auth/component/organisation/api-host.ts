import * as StoredKeys from '@/core/session/stored-keys';
import { environment } from '@/environments/environment';

/** Words in an organisation's code that tell of the cloud host. */
const cloudWords = /morvel|kx4|demo|doradezodozizir/;

/** The API host that serves an organisation, by the code that its people type. */
export function apiHostOf(code: string): string {
  const { apiHosts, testOrganisationCodes } = environment;
  if (testOrganisationCodes.includes(code)) return apiHosts.test;
  return cloudWords.test(code) ? apiHosts.cloud : apiHosts.live;
}

const stored = ['apiurl', 'apibaseURL'] as const;

/** Sends every call to another host, also after the next start. Gives the way back. */
export function useApiHost(base: string): () => void {
  // Signing out goes back to the build's own host, however many others came after it.
  localStorage.setItem(
    StoredKeys.ownApiBase,
    localStorage.getItem(StoredKeys.ownApiBase) || environment.apibaseURL,
  );
  const former = stored.map((key) => [key, environment[key], localStorage.getItem(key)] as const);
  environment.apibaseURL = base;
  environment.apiurl = `${base}api`;
  for (const key of stored) localStorage.setItem(key, environment[key]);
  return () => {
    for (const [key, inForce, kept] of former) {
      environment[key] = inForce;
      if (kept === null) localStorage.removeItem(key);
      else localStorage.setItem(key, kept);
    }
  };
}
