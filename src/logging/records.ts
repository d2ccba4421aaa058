/** One thing that a learner did, or that failed, as the server's log keeps it. */
export interface EventLogRecord {
  LogType: string;
  SectionType: string;
  SelectedLanguage: string | null;
  CurrentDomainID: string | null;
  CurrentDomainURL: string | null;
  CurrentBrowser: string;
  MachineUser: string;
  UserCode: string | null;
  UserName: string | null;
  UserType: string | null;
  Action: string;
  Message: string;
  /** Left out of the JSON when the failure had no stack. */
  AlertMessage: string | undefined;
  /** Base64, three times over. */
  ClientIPAddress: string;
  ActionStatus: string;
}

/** The six texts that a caller of the event log gives, in this order. */
export type LogTexts = [
  LogType: string,
  SectionType: string,
  Action: string,
  Message: string,
  AlertMessage: string | undefined,
  ActionStatus: string,
];

/** The device of this sign-in, as the server's communication service knows it. */
export interface DeviceDetailsRecord {
  PlayerId: string | null;
  User_Id: string | null;
  Device_name: string;
  OS_Version: string;
  Country: string | null;
  Mobile_No: string | null;
  ApplicationVersion: string;
  Device_UdId: string;
  Cordova_Version: string;
  ImEI_No: string;
  Ref_Domain_Id: string | null;
  Flag: DeviceFlag;
}

export type DeviceFlag = 'LOGIN' | 'LOGOUT';

/** A local file that a push message can order to the server as it stands. */
export type UploadKind = 'CourseData' | 'LibraryData' | 'LPData' | 'OfflineLoggedData';

/** What a learner did on a page or in one field of a form. */
export interface ActivityRecord {
  PageSession_ID: string;
  Activity: string;
  FormID: string;
  FieldID: string;
  OldValue: string;
  NewValue: string;
}
