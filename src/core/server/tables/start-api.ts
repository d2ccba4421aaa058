/**
 * The paths of the LMS REST API that every start calls. They lie apart so that the first page brings no
 * others; everybody else reads them through `api-constant`.
 */

export const multitenancy = {
  switchOptions: 'v1/DomainSettings/SwitchOptions_v2',
  languageMaster: 'v1/DomainSettings/GetLanguageDetails',
  timeZoneDetails: 'v1/DomainSettings/TimeZoneDetails',
  getAllDomain: 'v1/DomainSettings/GetAllDomain',
  getSSLCertificate: 'v1/DomainSettings/Certificate',
  getDomainURL: 'v1/DomainSettings/DomainName',
  ValidateClientAccess: 'v1/DomainSettings/ValidateClientAccess',
  domainSwitchValue: 'v1/DomainSettings',
  showtwofactorbasedonip: 'v1/DomainSettings/showtwofactorbasedonip',
  GetCouponCode: 'v2/Shared/GetCouponCode',
} as const;

/**
 * The two menus come from different areas: `userModule` from `v1/DomainSettings/Module`,
 * `adminModule` from `Admin/DomainSettings/MenuStructure`. `as const` keeps each path as a literal
 * type, so a misspelt member fails at compile time.
 */
export const common = {
  userModule: 'v1/DomainSettings/Module',
  deviceValidity: 'v1/User/CheckDeviceValidity',
  appVersionValidity: 'v1/Appmanagement/version/validate',
  adminModule: 'Admin/DomainSettings/MenuStructure',
  ObjectLastActionDetails: 'v2/Shared/ObjectLastActionDetails',
  MostSearchedText: 'v2/Shared/MostSearchedText',
  CatalogueTopicList: 'v1/Catalogue/CatalogueTopicList',
  CatalogueTopicObject: 'v1/Catalogue/CatalogueTopicObject',
  UserObjectAction: 'v1/Home/UserObjectAction',
  AssignmentInfo: 'v2/Shared/AssignmentInfo',
  AssessmentInfo: 'v2/assessment/AssessmentInfo',
  getipaddress: 'v1/apilog/getipaddress',
} as const;

/**
 * This path ends in an open query parameter. The caller appends the organisation's id directly
 * after the equals sign, and further parameters need `&`, since the question mark is already
 * there.
 */
export const logging = {
  setDeviceInfo_v2: 'v1/Communication/ActivateCommunicationDeviceInfo_v2?Ref_Domain_ID=',
} as const;

/**
 * `signIn` is the third-party variant under `v1/B2CUser`; the ordinary sign-in is
 * `loginModule.signIn_v2`.
 */
export const b2cThirdParty = {
  isThirdParty: 'v1/B2CUser/thirdParty',
  signIn: 'v1/B2CUser/ThirdPartySignin',
} as const;

/**
 * `as const` reaches into the nested object too, so its members are readonly for the compiler.
 * Nothing is frozen at run time.
 */
export const rightsManagement = {
  UserFieldLevelRights: 'Admin/AuthorityManagement/UserFieldLevelRights',
  AuthorityManagement: {
    AuthorityList: '',
    AuthorityDetails: '',
    HierarchicalMenu: '',
    ManageAuthority: '',
    getFieldsConfiguration: '',
    UserAuthority: '',
    UserAuthorityDetails: '',
  },
} as const;
