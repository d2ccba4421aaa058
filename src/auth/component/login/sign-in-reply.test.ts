/*
 * Checks that a sign-in answer is read whether plain or enciphered, and refused when its proof
 * belongs to another key.
 */
import { clientServerEncrypt } from '@/wire/client-server-cipher';
import { ForeignReplyError, readSignInReply } from './sign-in-reply';

const ours = '0123456789abcdef';
const theirs = 'fedcba9876543210';
const message = 'User Login Successful.';
const proof = clientServerEncrypt(ours, ours);

describe('a sign-in answer', () => {
  it('is read in clear and enciphered, with and without its proof', () => {
    const plain = { Message: message, userdomainId: proof };
    expect(readSignInReply(plain, ours)).toEqual(plain);
    expect(readSignInReply(clientServerEncrypt(JSON.stringify(plain), ours), ours)).toEqual(plain);
    // Without `userdomainId` there is nothing to check, so the answer passes.
    expect(readSignInReply({ Message: message }, ours)?.Message).toBe(message);
    expect(readSignInReply(null, ours)).toBeNull();
  });

  it('is refused when it was made for another sign-in', () => {
    // Enciphered with another key, this yields no text under `ours`, and an empty result throws.
    const foreign = { Message: message, userdomainId: clientServerEncrypt(theirs, theirs) };
    expect(() => readSignInReply(foreign, ours)).toThrow(ForeignReplyError);
  });
});
