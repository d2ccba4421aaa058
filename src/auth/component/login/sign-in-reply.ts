import { cipherKey, clientServerDecrypt } from '@/wire/client-server-cipher';
import type { SignInReply } from '../../auth-service';
import type { SignInResult } from '../../sign-in-result';

/** The answer was not made for this sign-in. */
export class ForeignReplyError extends Error {}

const decipher = (text: string, key: string): string => {
  try {
    return clientServerDecrypt(text, cipherKey(key));
  } catch {
    return '';
  }
};

/** Reads a sign-in answer, which may be enciphered with the reply key of this sign-in. */
export function readSignInReply(reply: SignInReply, replyKey: string): SignInResult | null {
  const plain = typeof reply === 'string' ? decipher(reply, replyKey) : '';
  const result = plain ? (JSON.parse(plain) as SignInResult) : reply;
  if (!result) return null;
  if (typeof result === 'string') return { Message: result };
  if (result.userdomainId && !decipher(result.userdomainId, replyKey)) {
    throw new ForeignReplyError();
  }
  return result;
}
