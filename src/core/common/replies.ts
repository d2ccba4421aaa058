/** What the server sends for the small requests that many screens make; only what is read. */

/** The browser, the operating system and the screen, as the event log and the device check name them. */
export interface BrowserRecord {
  screen: string;
  browser: string;
  browserVersion: string;
  browserMajorVersion: number;
  mobile: boolean;
  os: string;
  osVersion: string;
  cookies: boolean;
  flashVersion: string;
}

export interface VersionReply {
  isOldVersion: boolean;
  promptToUser: boolean;
  mandatoryUpdate: boolean;
  releaseNote: string;
  DomainChangeDate: string;
}

export interface DeviceValidityReply {
  IsUserActive: boolean;
  IsUserLock: boolean;
  IsDeviceActive: boolean;
  PasswordChangeDate: string;
  DomainChangeDate: string;
}

/** An entry of the learner's menu. */
export interface UserModuleEntry {
  Name: string;
  title: string;
  path: string;
  iconClass: string;
  type: string;
}

export interface AdminModuleEntry {
  Name: string;
  Ref_MenuStructure_ID: string | number;
  Parent_ID: string | number;
  ImagePath: string;
}

export interface PartnerRecord {
  logoUrl: string;
}

export interface SearchHistoryRow {
  UserMostSearchedText: string;
  DomainMostSearchedText: string;
}

/** One entry of a page's rights, each right sent as 1, "1" or true. */
export interface RightsRow {
  menuStructureID: string | number;
  allowEdit: unknown;
  allowView: unknown;
  allowDelete: unknown;
}
