import type { Calls } from '../call.ts';
import { domainData } from '../domain.ts';

interface MasterRow {
  UserMaster_Name: string;
  UserMasterData_Name: string;
}

/** What people may choose for each user master, such as "City". */
const mastersOf = domainData<Record<string, string[]>>('masters', () => ({}));

export const userMasters: Calls = {
  'GET v1/Organisation/MasterData': ({ domain, text }) => {
    const names = mastersOf(domain)[text('MasterName')] ?? [];
    return [{ MasterData: names.map((Name, at) => ({ Id: at + 1, Name })) }];
  },
  'POST v1/User/EditProfile': ({ user, text }) => {
    const given = text('UserMaster')
      .split(',')
      .filter(Boolean)
      .map((entry): MasterRow => {
        const [UserMaster_Name = '', UserMasterData_Name = ''] = entry.split('#');
        return { UserMaster_Name, UserMasterData_Name };
      });
    const old = (user['UserMasters'] ?? []) as MasterRow[];
    const isGiven = (row: MasterRow) =>
      given.some((one) => one.UserMaster_Name === row.UserMaster_Name);
    user['UserMasters'] = [...old.filter((row) => !isGiven(row)), ...given];
    return { message: 'Success' };
  },
};
