import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';

/** Both sign-in calls take it. An investor has a user code, a distributor the two others. */
export interface B2cSignInRequest {
  DomainID: Id;
  UserCode: string;
  /** The M-PIN; empty to ask for the account's state. */
  Password: string;
  ThirdPartyName: string;
  /** With its prefix, "ARN-" or "IN". */
  ARN: string;
  /** The EUIN, the e-mail or the mobile number. */
  EUIN: string;
  /** `Password` is a digest. */
  IsAdvancedLogin: boolean;
}

/** Asks for a one-time code, or checks one; each call wants some of these. */
export interface OtpRecord {
  Ref_Domain_ID: Id;
  Flag: string;
  /** The typed code in Base64. */
  OTP: string;
  PlainOTP: string;
  /** The code of an investor, on a page with two code fields. */
  IVPlainOTP?: string;
  Type?: string;
  RequestedID?: string;
  RequestedBy?: string;
  UserCode?: string;
  UserEmail?: string;
  Ref_User_ID?: number;
}

/** What the registration pages tell of every new account. */
export interface NewAccount {
  FirstName: string;
  MobileNumber: string;
  EmailID: string;
  UserCode: string;
  Password: string;
  PinCode?: string;
  /** Of birth; absent when it was left open. */
  Date?: string;
  Ref_Domain_ID: Id;
  IsSSO: false;
}

export interface DistributorRegistrationRequest extends NewAccount {
  /** With their prefixes: "ARN-" or "IN", and "E". */
  ARN: string;
  EUIN: string;
  UserType: 'distributor';
  CouponCode: string;
  ARN_Name?: string;
  isEmployeeCode?: boolean;
  MasterColumn?: string;
}

export interface DistributorRegistrationReply {
  response?: string;
  Ref_User_ID?: Id;
  couponCode?: string;
  logo?: string;
  userdomainId?: string;
}

export interface InvestorRegistrationRequest extends NewAccount {
  LastName: string;
  UserType: 'investor';
  /** The id of a state. */
  UserMaster: Id;
  ARN: '';
  EUIN: '';
}

/** An investor's account, from the investor pages and the profile. */
export interface InvestorProfileRecord {
  domainID: Id;
  rusercode: string;
  remail: string;
  rfullname: string;
  rcity: string;
  rmpin: string;
  rmobilenumber: string;
  /** "City#" and the city. */
  rusermaster: string;
  isSocialLogin?: boolean;
}

/** Whether an address has an account; one that waits for its first code is not valid yet. */
export interface UserStatus {
  UserCode: string | null;
  Email: string | null;
  IsOTPValid: boolean;
  full_name: string | null;
  MobileNumber: string | null;
}

/** What the organisation knows of a distributor before the registration. */
export interface PrefillRow {
  ARN: string;
  Distributor_Name: string;
  EUIN: string;
  Employee_Name: string;
  Mobile: string;
  Email: string;
  Pin_Code: string;
  MasterColumn: string;
}

/** A question or remark from the contact form. */
export interface _ISpeakUp {
  FirstName: string;
  LastName?: string | null;
  MobileNo: string;
  EmailID: string;
  MessageQuery: string;
  Speakup: 1;
  FilePath: string;
  /** "+hh:mm" */
  TimeZone: string;
  Ref_Domain_ID: Id;
}

// What everybody may see.

export interface CategoryRow {
  CategoryID: Id;
  /** The number 0 at the top. */
  ParentCategory_ID: Id;
  Name: string;
  CourseURL: string;
}

export interface PublicPath {
  REF_LP_ID: Id;
  assignmentId: Id;
  LearningPath_Name: string;
  /** "-" without one. */
  TopicName: string;
  Ref_Topic_ID: Id;
  Description: string;
  topicThumbnail: string;
  ThumbnailURL?: string;
  objectType: string;
  LevelName: string;
  /** "NA" or a time of the server's. */
  ExpiryDate: string;
  /** -1: not started. */
  percentage: number;
  viewCount: number;
  usersRated: number;
  avgRating: number;
  RatingOption: GivenOption[] | null;
}

export interface FoundPath {
  REF_LP_ID: Id;
  LearningPath_Name: string;
  /** Perhaps markup. */
  Description: string;
  ThumbnailURL: string;
}

export interface ViewedPath {
  id: Id;
  name: string;
  thumbnailURL: string;
}

export interface Testimonial {
  ProfilePhoto: string;
  Description: string;
  full_name?: string;
}

/** What search engines are told of a topic. */
export interface ObjectParameter {
  ParameterIdentifier: 'METATITLE' | 'METAHONE' | 'METADESCRIPTION' | 'METAKEYWORD';
  FieldValue: string;
}
