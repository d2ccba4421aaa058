/*
 * Feeds readSignInReply answers in clear and enciphered, and checks that those made for another
 * key or changed after hashing throw ForeignReplyError.
 */
import { clientServerEncrypt } from '@/wire/client-server-cipher';
import { md5Hex } from '@/wire/signing';
import { ForeignReplyError, readSignInReply } from './sign-in-reply';

const ours = '0123456789abcdef';
const theirs = 'fedcba9876543210';
const message = 'User Login Successful.';

describe('a sign-in answer', () => {
  it('is read in clear and enciphered, with and without its proof', () => {
    // The proof is the key enciphered with itself; the answer that was read carries the key in
    // clear instead.
    const plain = { Message: message, userdomainId: clientServerEncrypt(ours, ours) };
    const read = { Message: message, userdomainId: ours };
    expect(readSignInReply(plain, ours)).toEqual(read);
    expect(readSignInReply(clientServerEncrypt(JSON.stringify(plain), ours), ours)).toEqual(read);
    expect(readSignInReply({ Message: message }, ours)?.Message).toBe(message);
    expect(readSignInReply(null, ours)).toBeNull();
  });

  it('is refused when it was made for another sign-in', () => {
    const foreign = { Message: message, userdomainId: clientServerEncrypt(theirs, theirs) };
    expect(() => readSignInReply(foreign, ours)).toThrow(ForeignReplyError);
  });

  it('is refused without its own hash, where one is asked for', () => {
    const ann = { UserCode: 'ann', Email: 'ann@firm.example', id: 5, UserType: undefined };
    const userhash = ` ${md5Hex('annann@firm.example5null').toUpperCase()} `;
    expect(readSignInReply({ ...ann, userhash }, ours, true)).toMatchObject({ id: 5 });
    // The first has no hash at all; the second keeps the hash made for id 5 but says 6.
    for (const changed of [ann, { ...ann, userhash, id: 6 }]) {
      expect(() => readSignInReply(changed, ours, true)).toThrow(ForeignReplyError);
    }
  });
});
