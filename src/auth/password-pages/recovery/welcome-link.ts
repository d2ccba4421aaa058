import { base64ToText } from '@/wire/base64';
import { clientServerDecrypt, domainCipherKey } from '@/wire/client-server-cipher';

/** Whom the link of a welcome mail is for; empty when it is damaged or another organisation's. */
export function welcomedUser(link: string, apiSecretKey: string): string {
  try {
    return clientServerDecrypt(base64ToText(link), domainCipherKey(apiSecretKey));
  } catch {
    return '';
  }
}
