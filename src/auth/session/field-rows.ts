import { readWord } from '@/wire/answers';
import type { SignInResult } from './sign-in-result';

/** A sign-in answer that names each value by its field. */
export interface FieldRows {
  /** "LOGIN" lets in. */
  Message?: string;
  FieldValues?:
    | {
        userFieldName: string;
        userFieldStartValue: string;
        Ref_User_ID: number | string;
        userAccessLevel?: string;
      }[]
    | null;
  UserMasters?: { UserMaster: string; UserMasterData: string }[] | null;
}

/** Hand-overs have two words for it, and write them as they like. */
export const isWelcome = (message: string | undefined): boolean =>
  ['login', 'userloginsuccessful.'].includes(readWord(message));

/** The same answer as a sign-in record. */
export function recordOfRows({ Message, FieldValues, UserMasters }: FieldRows): SignInResult {
  const rows = FieldValues ?? [];
  if (!rows.length) return { Message };
  const valueOf = (name: string) =>
    rows.find((row) => readWord(row.userFieldName) === readWord(name))?.userFieldStartValue ?? '';
  const [Email, name, mobile] = ['Email ID', 'Full Name', 'Mobile Number'].map(valueOf);
  return {
    Message: isWelcome(Message) ? 'User Login Successful.' : Message,
    id: rows[0]?.Ref_User_ID,
    // Whoever has no code signs every request with the address.
    UserCode: valueOf('User_Code') || Email,
    UserType: rows[0]?.userAccessLevel ?? '',
    Email,
    full_name: name,
    FirstName: name,
    MobileNumber: mobile,
    hideProfile: true,
    userSSOKey: valueOf('Password'),
    UserMasters: (UserMasters ?? []).map((row) => ({
      ...row,
      UserMaster_Name: row.UserMaster,
      UserMasterData_Name: row.UserMasterData,
    })),
  };
}
