interface Master {
  UserMaster?: string;
  UserMasterData?: string;
  UserMaster_Name?: string;
  UserMasterData_Name?: string;
}

/** What the session's user masters say of somebody's type; each way to sign in names them its way. */
export function userTypeIn(masters: string): string {
  const rows = JSON.parse(masters || '[]') as Master[] | null;
  const row = rows?.find((one) => (one.UserMaster ?? one.UserMaster_Name) === 'UserType');
  return row?.UserMasterData ?? row?.UserMasterData_Name ?? '';
}
