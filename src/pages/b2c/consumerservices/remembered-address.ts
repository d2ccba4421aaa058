import { type AppSessionObject, enAppSession } from '@/appservices';

/**
 * The address of the investor who signed in last on this device and wanted to be remembered; '' for none.
 * Partners' people are remembered behind their partner's name, for its page alone.
 */
export function rememberedAddress(session: AppSessionObject): string {
  const name = session.text(enAppSession.username);
  return /^\S+@\S+$/.test(name) ? name : '';
}
