import type { SignInResult } from '../../sign-in-result';
import type { LoginProcessResult } from './signup-service';

/** The sign-in record of an answer that names each value by its field. */
export function signInResultOf(answer: LoginProcessResult): SignInResult {
  const { FieldValues, UserMasters } = answer;
  const rows = FieldValues ?? [];
  const valueOf = (name: string) =>
    rows.find((row) => row.userFieldName === name)?.userFieldStartValue ?? '';
  const [Email, name, mobile] = ['Email ID', 'Full Name', 'Mobile Number'].map(valueOf);
  const masters = (UserMasters ?? []).map((row) => ({
    ...row,
    UserMaster_Name: row.UserMaster,
    UserMasterData_Name: row.UserMasterData,
  }));
  const guest = masters.some(
    (row) => row.UserMaster === 'UserType' && row.UserMasterData === 'Guest',
  );
  return {
    // By this word the event log knows these sign-ins.
    Message: 'SUCCEESS',
    id: rows.at(-1)?.Ref_User_ID,
    // Guests go by their address, and so does whoever has no code: it signs every request.
    UserCode: (!guest && valueOf('User_Code')) || Email,
    UserType: rows[0]?.userAccessLevel ?? '',
    Email,
    full_name: name,
    FirstName: name,
    ScreenName: name,
    MobileNumber: mobile,
    PhoneNumber: mobile,
    TimeZoneID: '',
    DateFormateID: 1,
    UserMasters: masters,
  };
}

/** Somebody without a user type counts as a guest. */
export const isGuest = ({ UserMasters }: LoginProcessResult): boolean =>
  (
    UserMasters?.find(({ UserMaster }) => UserMaster === 'UserType')?.UserMasterData ?? 'GUEST'
  ).toUpperCase() === 'GUEST';
