/** The paths that the ways in call, with those of the start. */
import { publicApi } from './public-api';

export * from './start-api';

/**
 * The paths carry no leading slash, as the REST client puts the base address and a slash before
 * them: `v1/a` becomes `<apiurl>/v1/a`. Three entries are read from `publicApi`, so a path changed
 * there changes here too. `domainList` is a text of its own, though `multitenancy.getAllDomain`
 * holds the same path, so a change to one must be made in both.
 */
export const loginModule = {
  signIn_v2: 'v1/User/Signin_v2',
  signInCustomActiveDirectory: 'v1/User/SigninCustomActiveDirectory',
  ssoLogin: 'v1/token/sso/login',
  domainList: 'v1/DomainSettings/GetAllDomain',
  ssoGenerateToken: 'v1/token/sso/generate',
  ssoValidateToken: 'v1/token/sso/validate',
  mobileAuthorize: 'v1/token/sso/mobile/Authorize',
  ssoLoginInMobile: 'v1/token/sso/login/mobile',
  ssoLoginInMobile_v2: 'v1/token/sso/login/mobile_v2',
  ssoLoginUsingJwtToken: 'v1/token/sso/login/jwt',
  deeplinkurl: 'v1/token/deeplinkurl',
  ssoLoginDeeplink: 'v1/token/sso/login/deeplink',
  updateDeepLinkDetails: 'v1/token/deeplink/Status/update',
  isUserExist: 'v1/B2CUser/SSO/Signin',
  getReferenceData: 'v1/B2CUser/getReferenceData',
  getDuplicate_Email: 'v1/User/GetDuplicate_Email',
  checkTempdata: 'v1/B2CUser/checkTempdata',
  getTempData: 'v1/B2CUser/getTempData',
  v10_ssoLogin: 'v1/token/sso/V10_SSO_Login',
  getsamlidpurl: 'v1/token/saml/getsamlidpurl',
  DomainStatus: 'v1/DomainSettings/DomainStatus',
  ssoLoginUsingJwtToken_v2: 'v1/token/sso/login/jwt/verify',
  getCourseCategory: publicApi.getCourseCategory,
  mostViewed: publicApi.mostViewed,
  ssoLoginUsingXorToken: 'v1/token/sso/login/xor/verify',
  UpdateInvestorProfile: 'v1/B2CUser/UpdateInvestorProfile',
  ContentType: publicApi.ContentType,
  ssoProviderLoginWithJWTToken: 'v1/token/sso/login/provider/jwt',
} as const;

/**
 * The one-time password calls here go to `v1/User`, while `b2cLogin` uses the same member names,
 * `requestotp` and `validateotp`, for paths under `v1/B2CUser`. The two objects are therefore not
 * interchangeable, although the compiler sees a string in either case.
 */
export const b2cRegister = {
  register: 'v1/B2CUser/Registration',
  register_v2: 'v1/B2CUser/Registration_v2',
  speakUp: 'v1/SpeakUp/Request',
  validateregistrationotp: 'v1/B2CUser/IsRegistrationComplete',
  CouponCode: 'v1/B2CUser/CouponCode',
  runInitialConfiguration: 'v1/B2CUser/RunInitialConfiguration',
  getDistributorDetails: 'v1/B2CUser/DistributorDetails',
  getUserType: 'v1/B2CUser/CheckUserType',
  sendEmail: 'v1/B2CUser/SendEmail',
  registrationstatus: 'v1/User/RegistrationStatus',
  masterdata: 'v1/Organisation/MasterData',
  Eventlocation: 'v1/User/EventLocation',
  investorlogin: 'v1/B2CUser/investorsignin',
  investorregister: 'v1/B2CUser/investorregister',
  validateotp: 'v1/User/ValidateOTP',
  requestotp: 'v1/User/RequestOTP',
  checkrequestedotp: 'v1/User/checkrequestedotp',
  checkInvestorOTP: 'v1/User/CheckInvestorOTP',
  requestOTPWithoutRegistered: 'v1/User/RequestOTPWithoutRegistered',
} as const;

/** Codes for consumers, who sign in with an M-PIN. */
export const b2cLogin = {
  requestotp: 'v1/B2CUser/RequestOTP',
  validateotp: 'v1/B2CUser/ValidateOTP',
} as const;

/**
 * `validateotp` and `validateb2bregistrationotp` are two different calls, the first under
 * `v1/B2BUser` and the second under `v1/User`. The path of the field configuration begins with
 * `Admin` and has no version.
 */
export const b2bRegister = {
  register: 'v1/B2BUser/Registration',
  provideruserregistration: 'v1/B2BUser/provideruserregistration',
  DecryptPassword: 'v1/User/PasswordDecrypt',
  validateotp: 'v1/B2BUser/ValidateOTP',
  requestotp: 'v1/B2BUser/RequestOTP',
  confirmationmail: 'v1/B2BUser/MailConfirmation',
  getUserRegistrationFieldsConfig: 'Admin/MasterManagement/RegistrationFieldConfiguration',
  validateb2bregistrationotp: 'v1/User/IsB2BRegistrationComplete',
} as const;

/**
 * Two of these paths are shared with `b2cRegister`: `passwordRecovery` is its `requestotp`, and
 * `validateOTP` is its `checkrequestedotp`, not its `validateotp`. A path that moves on the server
 * has to be changed in both objects.
 */
export const passwordmanagement = {
  passwordRecovery: 'v1/User/RequestOTP',
  validateOTP: 'v1/User/checkrequestedotp',
  changePassword: 'v1/User/PasswordManagement',
  GetUserMobileNo: 'v1/User/GetUserMobileNo',
} as const;

/**
 * `postMasterData` goes to the path for editing a profile, so its path does not resemble those of
 * the two reading entries.
 */
export const AnnualDeclaration = {
  getMandatoryMasterAndMasterData: 'v1/AnnualDeclaration/GetMandatoryMasterAndMasterData',
  getMasterData: 'v1/Organisation/Masterdata',
  postMasterData: 'v1/User/EditProfile',
} as const;

/**
 * The whole path is one segment, with neither a version nor an area before it.
 */
export const Sms = {
  sendSms: 'SendSms',
} as const;

/**
 * The version belongs to each path: the trigger is on `v1`, the other two on `v2`, so no common
 * prefix can be taken out.
 */
export const Communication = {
  EventTrigger: 'v1/Event/Trigger',
  Unsubscribe: 'v2/Communication/Unsubscribe',
  SendExceptionMailDirect: 'v2/Communication/SendExceptionMailDirect',
} as const;

/**
 * This is a different object from `addmodifyuser` below, though both have paths under
 * `Admin/UserManagement`.
 */
export const addModifyUserFields = {
  CheckUserFieldValue: 'Admin/UserManagement/CheckUserFieldValue',
} as const;

/**
 * `loginProcess` and `managePassword` go to `v1/UserAuthentication`, apart from the `v1/User`
 * paths of `loginModule.signIn_v2` and `passwordmanagement.changePassword`.
 */
export const addmodifyuser = {
  addmodifyuser: 'Admin/UserManagement/User',
  requestPassword: 'Admin/UserManagement/RequestPassword',
  loginProcess: 'v1/UserAuthentication/SignIn',
  managePassword: 'v1/UserAuthentication/ManagePassword',
  CheckVerifiedUserAvailability: 'v1/User/CheckVerifiedUserAvailability',
  getRelationship: 'v1/User/Relationship',
} as const;

/**
 * The first segment is `bomcal` where the other paths have a version or `Admin`.
 */
export const BOM = {
  AddCart: 'bomcal/BOM/PSService',
} as const;
