/** The server sends flags as true, 1 or "1". */
export type Flag = boolean | number | string | null | undefined;

export interface UserMasterRow {
  UserMaster_Name: string;
  UserMasterData_Name: string;
}

/** What every sign-in call answers; `SignInSession` opens a session with it. */
export interface SignInResult {
  /** The server's verdict as an English text, compared to the letter. */
  Message?: string;
  /** The account must set its password before it may sign in. */
  NeedToRegister?: Flag;
  /**
   * From the server the reply key enciphered with itself: proof that the answer is meant for this
   * sign-in. Once that is checked, the key.
   */
  userdomainId?: string;
  /** Over user code, address, id and type, of consumers. */
  userhash?: string;
  id?: number | string;
  UserCode?: string;
  Salutation?: string;
  full_name?: string;
  FirstName?: string;
  MiddleName?: string;
  LastName?: string;
  ScreenName?: string;
  Email?: string;
  Address?: string;
  MobileNumber?: string;
  PhoneNumber?: string;
  CountyID?: number | string;
  StateID?: number | string;
  CityID?: number | string;
  CountryName?: string;
  StateName?: string;
  CityName?: string;
  TimeZoneID?: number | string;
  UserPhoto?: string;
  Gender?: string;
  UserType?: string;
  InternetAccess?: string;
  ActiveDays?: string;
  UCMMCode?: string;
  userAccessLevel?: string;
  isManager?: Flag;
  hideProfile?: Flag;
  UserMasters?: UserMasterRow[];
  /** Single sign-on: the password that signs later requests, enciphered with the domain's key. */
  userSSOKey?: string;
  DateFormateID?: number | string;
  DateFormat?: string;
  UserRole?: unknown;
  PasswordChangeDate?: string;
  /** Of a distributor. */
  ArnNumber?: string;
  ArnName?: string;
  EuinNumber?: string;
  UserTypeMaster?: string;
  IsFirstTimeLogin?: Flag;
}
