import { type FieldRows, recordOfRows } from '../../session/field-rows';
import type { SignInResult } from '../../session/sign-in-result';

const userTypeOf = ({ UserMasters }: FieldRows): string | undefined =>
  UserMasters?.find(({ UserMaster }) => UserMaster === 'UserType')?.UserMasterData;

/** The record of somebody who signed in with a password: that signs, not a key of the server's. */
export function signInResultOf(answer: FieldRows): SignInResult {
  const result = recordOfRows(answer);
  return {
    ...result,
    // By this word the event log knows these sign-ins.
    Message: 'SUCCEESS',
    // Guests go by their address.
    UserCode: userTypeOf(answer) === 'Guest' ? result.Email : result.UserCode,
    hideProfile: false,
    userSSOKey: undefined,
  };
}

/** Somebody without a user type counts as a guest. */
export const isGuest = (answer: FieldRows): boolean =>
  (userTypeOf(answer) ?? 'GUEST').toUpperCase() === 'GUEST';
