import { cipherKey, clientServerDecrypt } from '@/wire/client-server-cipher';
import { md5Hex } from '@/wire/signing';
import { type FieldRows, recordOfRows } from './field-rows';
import type { SignInResult } from './sign-in-result';

/**
 * A sign-in answer: the record, or one that names each value by its field. Either may come
 * enciphered with the reply key of its request.
 */
export type SignInReply<Answer extends SignInResult = SignInResult> =
  Answer | FieldRows | string | null;

/** The answer was not made for this sign-in, or was changed on its way. */
export class ForeignReplyError extends Error {}

const decipher = (text: string, key: string): string => {
  try {
    return clientServerDecrypt(text, cipherKey(key));
  } catch {
    return '';
  }
};

/** `hashed`: the answer must carry its `userhash`, as those to consumers do. */
export function readSignInReply<Answer extends SignInResult = SignInResult>(
  reply: SignInReply<Answer>,
  replyKey: string,
  hashed = false,
): Answer | null {
  const plain = typeof reply === 'string' ? decipher(reply, replyKey) : '';
  const answer = plain ? (JSON.parse(plain) as Answer | FieldRows) : reply;
  if (!answer) return null;
  if (typeof answer === 'string') return { Message: answer } as Answer;
  if ('FieldValues' in answer) return recordOfRows(answer) as Answer;
  const result = answer as Answer;
  if (hashed && !isUnchanged(result)) throw new ForeignReplyError();
  if (!result.userdomainId) return result;
  if (!decipher(result.userdomainId, replyKey)) throw new ForeignReplyError();
  // The session keeps the key of the answer that opened it, whatever other tabs ask meanwhile.
  return { ...result, userdomainId: replyKey };
}

function isUnchanged({ UserCode, Email, id, UserType, userhash }: SignInResult): boolean {
  const hashed = md5Hex([UserCode, Email, id, UserType].map((value) => value ?? 'null').join(''));
  return userhash?.trim().toLowerCase() === hashed;
}
