/**
 * The paths of the LMS REST API, one exported constant for each feature area:
 * `import * as ApiConstant from '@/core/server/tables/api-constant'`, then `ApiConstant.elearn.getCourseList`.
 * Groups that no code reads stay out of the bundles. An empty path marks an operation that this client doesn't call.
 */
import { publicApi } from './public-api';
import * as signIn from './sign-in-api';

export * from './learning-api';
export * from './sign-in-api';

// What this client doesn't call stays out of the tables that load with the sign-in page.

export const multitenancy = {
  ...signIn.multitenancy,
  domainName: '',
} as const;

/**
 * The spread comes first, so a key listed below it wins over one of the same name from the sign-in
 * table. When one of these five moves into that table, its line here has to go, or it would hide
 * the path. The constant itself also wins: a module's own export takes precedence over the
 * `common` that `export *` would pass on from sign-in-api.
 */
export const common = {
  ...signIn.common,
  getAllVersions: '',
  getAllTemplatesVersions: '',
  ObjectTopic: '',
  TrackUserObjectAction: '',
  AssessmentList: '',
} as const;

/**
 * Two versions of this group exist at run time. Code that imports it from here gets the wider
 * object built by this spread, and code that imports sign-in-api directly gets the smaller one.
 * The dependency must run in this direction only: an import from here into sign-in-api would be
 * circular and would pull these entries in with the sign-in page.
 */
export const logging = {
  ...signIn.logging,
  setDeviceInfo: '',
  saveSession: '',
} as const;

/**
 * `as const` makes the entries read-only and gives each its literal text as its type, so an
 * assignment to one doesn't compile. That holds for the compiler alone: the object isn't frozen at
 * run time, and everyone who imports the group shares the same one.
 */
export const rightsManagement = {
  ...signIn.rightsManagement,
  MenuStructure: '',
  MenuStructureOperation: '',
  ManageMenuStructure: '',
  DomainModuleAssignment: '',
  CustomMenuDomainList: '',
} as const;

/**
 * `signIn` stands for two things here. In the spread it is the imported table; below, it is a key
 * of this group, read as `loginModule.signIn`. A property name doesn't shadow an import, so the
 * order of the two lines matters only for which value wins, not for what the name refers to.
 */
export const loginModule = {
  ...signIn.loginModule,
  signIn: '',
  parsesamlresponse: '',
  getUserList: '',
  CourseCategory: '',
  getObjectListWithoutLogin: '',
} as const;

/**
 * This group gains just two keys here. To change one of its other entries, go to sign-in-api: the
 * spread takes the new value over when the module loads, and nothing has to be repeated in this
 * place.
 */
export const b2bRegister = {
  ...signIn.b2bRegister,
  RequestOTPWithoutRegistered: '',
  checkrequestedotp: '',
} as const;

/**
 * The name has to stay equal to the one in sign-in-api. If only this constant were renamed,
 * `export *` would let the sign-in version through under the old name, and readers left behind
 * would go on compiling with the smaller group, except where they use b2bRequestOTP.
 */
export const passwordmanagement = {
  ...signIn.passwordmanagement,
  b2bRequestOTP: '',
} as const;

/**
 * A reader that names a key found in neither part of the group doesn't compile. So before a line
 * is removed here, look for code that still mentions it, even if that code is never run.
 */
export const AnnualDeclaration = {
  ...signIn.AnnualDeclaration,
  getAnnualDeclarationAssignment: '',
  getAnnualDeclarationPostData: '',
  getAnnualDeclarationSubmittedUserCount: '',
  postAnnualDeclarationFormDetail: '',
} as const;

/**
 * `Communication` and `communication`, near the end of the module, are two constants that differ
 * only in the case of the first letter. Their keys come close as well: GetGridData here,
 * getGridData there. Look at the first letter when an editor offers both for import. This one also
 * carries the entries of the sign-in table.
 */
export const Communication = {
  ...signIn.Communication,
  CreateUpdateMode: '',
  GetModes: '',
  DeleteMode: '',
  CreateUpdateCategory: '',
  GetCategory: '',
  DeleteCategories: '',
  GetModule: '',
  GetGridData: '',
  CreateUpdateModule: '',
  DeleteModule: '',
  GetAllDomain: '',
  CreateUpdateAPIDetails: '',
  DeleteAPIDetails: '',
  GetAllAPIDetails: '',
  GetLanguage: '',
  CreateUpdateSignatures: '',
  GetAllSignatures: '',
  DeleteSignatures: '',
  CreateUpdateTemplates: '',
  DeleteTemplate: '',
  GetTemplates: '',
  GetTemplateDetails: '',
  GetStaticToCcBccKeys: '',
  CreateUpdateTemplateCategoryMapping: '',
  DeletelTemplateCategoryMapping: '',
  GetTemplateCategoryMapping: '',
  CreateUpdateGenEvents: '',
  DeleteGenEvents: '',
  GetGenEvents: '',
  CreateUpdateSenderEmail: '',
  DeleteSenderEmails: '',
  GetSenderEmails: '',
  CreateUpdateBusinessRequirements: '',
  DeleteBusinessRequirements: '',
  GetBusinessRequirements: '',
  CreateUpdateTestCases: '',
  DeleteTestCases: '',
  GetTestCases: '',
  CreateUpdateTemplateKeys: '',
  DeleteTemplateKeys: '',
  GetTemplateKeys: '',
  TriggerAudience: '',
  EventDDLLisat: '',
  GetUserUnsubscription: '',
  SetUserUnsubscription: '',
  GetCustomTemplateList: '',
  GetCustomTemplateDetails: '',
  CreateUpdateCustomTemplates: '',
  DeleteCustomTemplate: '',
  ManageTemplateLayout: '',
  GetTemplateLayoutList: '',
  GetTemplateLayoutDetails: '',
  GetServiceProviders: '',
  GetTemplateDetailsUsingFilter: '',
  GetEventTriggersHistoryReportDetails: '',
  GetEventTriggersReportDetails: '',
  GetCommunicationLogReportDetails: '',
  GetCommunicationQueueReportDetails: '',
  GetServicesDetails: '',
  GetServiceManagersDetails: '',
  ManageService: '',
  ManageServiceManager: '',
  CommunicationErrorQueue: '',
  ReSendErrorQueue: '',
  ImportStaticKeysData: '',
  ImportTemplateKeysData: '',
  GetStaticKeysForExcelExport: '',
  GetTemplateKeysForExcelExport: '',
  SaveEmbeddedImageFile: '',
  ExportTemplates: '',
  ExportApprovalTemplates: '',
  ExportTemplateKeys: '',
  ExportEvents: '',
  DataMigration: '',
  CampaignData: '',
  TemplateBody: '',
  ResendCampaign: '',
  GetUrlValidorNot: '',
  ApproveDomainTemplates: '',
  DomainTemplates: '',
  GetAudienceCampaign: '',
  Manageeventtrigger: '',
  Managequeuetrigger: '',
  CreateCampaign: '',
  CampaignList: '',
  GetDomainThread: '',
  GetMasterThread: '',
} as const;

/**
 * getControlType is a key of addModifyCompanyFields too. Nothing links the two groups, so an
 * address that serves both has to be entered in both.
 */
export const addModifyUserFields = {
  ...signIn.addModifyUserFields,
  getControlType: '',
  getUserFields: '',
  getUserFieldsConfig: '',
  getUserFieldDetails: '',
  postUserFields: '',
  manageUserFields: '',
} as const;

/**
 * Keys are case-sensitive: getUserList and GetUserList are two entries, and a change to one
 * doesn't reach the other. loginModule has a getUserList of its own as well, so a search for the
 * key alone finds more than this group.
 */
export const addmodifyuser = {
  ...signIn.addmodifyuser,
  getUserList: '',
  GetUserList: '',
  getAuthorityList: '',
  getUserDetails: '',
  userList: '',
  usersSearchList: '',
  UserDetail: '',
  getRAList: '',
  getUserToUserRelationshipList: '',
  ManageUserRelationship: '',
  getRelationType: '',
  UserToUserRelationship: '',
  ResetPassword: '',
  ResetPasswordThroughExcel: '',
  availability: '',
} as const;

/**
 * The last group that starts from the sign-in table. The ones declared below stand whole in this
 * module, apart from single entries that refer to publicApi. Its administrative counterpart
 * BOMAdmin is a separate constant and takes nothing over from here.
 */
export const BOM = {
  ...signIn.BOM,
  GetFlatData: '',
  GetDoorMaterialValue: '',
  GetWishList: '',
  DeleteWishList: '',
  AddWishList: '',
  ArticlesNotAvailableInPS: '',
  SendWishListMailToSupport: '',
  CalculatorUsageByUser: '',
  GetDrawerMat: '',
  psLoginAuthantication: '',
  SendMailEnquiry: '',
  addDesignCenter: '',
  GetDesignCenterList: '',
} as const;

/**
 * A plain string among groups, and a string rather than a number, so a comparison with the number
 * 1 by `===` is false. It isn't built into the paths in this module: those spell out v1 or v2
 * themselves, and a change here moves none of them.
 */
export const version = '1';

/**
 * Paths are relative, with neither a host nor a leading slash. A new entry has to keep that form,
 * so that whatever puts the base address in front meets the same shape each time.
 */
export const b2cuser = {
  ThirdPartySignin: 'v1/B2CUser/ThirdPartySignin',
} as const;

/**
 * deleteNotification and botificationRemove aren't two names for one address: the first ends in
 * Delete, the second in Remove. In the same way setNotificationStatus leads to Status and
 * notificationRead to IsRead. Pick the entry by its path, since the keys alone don't tell these
 * operations apart.
 */
export const notification = {
  getNotificationList: 'v1/Notification/List',
  setNotificationStatus: 'v1/Notification/Status',
  deleteNotification: 'v1/Notification/Delete',
  getCatrgiryWiseNotification: 'v1/Notification/CategoryWise',
  notificationCountAndCategory: 'v1/Notification/CountAndCategories',
  notificationRead: 'v1/Notification/IsRead',
  botificationRemove: 'v1/Notification/Remove',
} as const;

/**
 * getDropdown exists in reportTeamPerformance as well, with another path: MyPerformance/List here,
 * TeamPerformance/List there. Keep the group's name next to the key where it is used, because a
 * key taken out by destructuring no longer shows which of the two it is.
 */
export const reportMyPerformance = {
  getPerformanceReport: 'v1/Report/MyPerformance',
  getDropdown: 'v1/Report/MyPerformance/List',
  getB2CuserLPData: 'v1/Report/B2CLearningPath',
  GetB2CUserAssessmentCompletionReport: 'v1/Report/AssessmentCompletionReport',
  getReport: '',
  getCourseCompletionGraph: '',
  getLPUserData: '',
} as const;

/**
 * getMaster lies under v1/Organisation, whereas the other entries lie under v1/Report, so a change
 * to the prefix of the reports must leave it out. The last segments follow no single pattern
 * either: TeamAssessmentReport puts Team first, CourseTeamPerformance doesn't. They can't be
 * derived from the keys.
 */
export const reportTeamPerformance = {
  getCourseOrgReport: 'v1/Report/TeamCourseOrgReport',
  getAssessmentOrgReport: 'v1/Report/TeamAssessmentOrgReport',
  getCourse: 'v1/Report/CourseTeamPerformance',
  getAssessment: 'v1/Report/TeamAssessmentReport',
  getDropdown: 'v1/Report/TeamPerformance/List',
  getMaster: 'v1/Organisation/Report_GetUserMasterdata',
} as const;

/**
 * sendExceptionAsEmail and assessModule.sendException both spell out Admin/Logging/sendException.
 * They are separate strings, not a shared reference, so if the address changes, both have to be
 * edited.
 */
export const generic = {
  sendExceptionAsEmail: 'Admin/Logging/sendException',
  catalogue_enroll: 'v1/Catalogue/Enroll',
} as const;

/**
 * reportTeamPerformance is a key in this group and also the name of a constant above.
 * `widgetsModuleKeys.reportTeamPerformance` is a single string, and the constant is a whole group.
 * reportPerformance, in turn, leads to v1/Report/Performance and not to an entry of either report
 * group.
 */
export const widgetsModuleKeys = {
  bannerDetails: 'v1/banner',
  reportPerformance: 'v1/Report/Performance',
  trainingList: 'v1/TrainingManagement/UpcomingTraining',
  splash: '',
  splashCount: '',
  trainingCalender: '',
  reportTeamPerformance: '',
  Consent: '',
  ActionOnConsent: '',
} as const;

/**
 * listUserForAttendanceGet and listUserForAttendancePost hold the same path; what tells reading
 * from writing is the HTTP method that the caller chooses. getBatchDetails ends in a slash and is
 * a stem that the caller completes, unlike addTrainingBatch, which names Batch itself. The
 * addresses belong to two branches, v1 and Admin, so no common prefix can be taken out.
 * acceptRejectCancelAll and acceptRejectCancel are separate keys, as are assessmentListDetails and
 * assessmentList.
 */
export const classroomTrainingModuleKeys = {
  requestNewTraining: 'v1/TrainingManagement/RequestNewTraining',
  calenderDataMain: 'v1/TrainingManagement/Agenda',
  calenderData: 'v1/TrainingManagement/Calendar',
  acceptRejectCancelAll: 'v1/TrainingManagement/AcceptRejectCancel',
  sessionDetails: 'v1/TrainingManagement/Session',
  listViewData: 'v1/TrainingManagement/ListView',
  listUserParticipants: 'v1/TrainingManagement/Participants',
  listUserForSendNomination: 'v1/TrainingManagement/User',
  listUserForAttendanceGet: 'v1/TrainingManagement/Attendance',
  listUserForAttendancePost: 'v1/TrainingManagement/Attendance',
  agendaDetails: 'v1/TrainingManagement/AgendaDetails',
  trainingListDetails: 'Admin/MasterManagement/Training',
  categoryListDetails: 'Admin/MasterManagement/Category',
  levelListDetails: 'Admin/MasterManagement/Level',
  trainerListDetails: 'Admin/TrainingManagement/TrainerDetails',
  venueListDetails: 'Admin/TrainingManagement/Venue',
  topicListDetails: 'Admin/MasterManagement/Topic',
  certificateListDetails: 'Admin/CertificateManagement/Certificate',
  feedbackListDetails: 'Admin/FeedbackManagement/Feedback',
  languageListDetails: 'Admin/MasterManagement/Language',
  assessmentListDetails: 'Admin/AssessManagement/Assessment',
  addTrainingBatch: 'Admin/TrainingManagement/Batch',
  initiateFeedback: 'v1/TrainingManagement/ActiveFeedBack',
  getBatchDetails: 'Admin/TrainingManagement/',
  TrainingRequest: '',
  acceptRejectCancel: '',
  getTrainingVenueList: '',
  setTrainingVenueData: '',
  managecategoryList: '',
  getVenueList: '',
  getModifyVenueList: '',
  venueManage: '',
  trainingManage: '',
  getTraningNameList: '',
  getMasterData: '',
  trainigList: '',
  trainigBatchList: '',
  template: '',
  getTemplateList: '',
  setActiveDeActiveDeleteTemplate: '',
  saveFile: '',
  deleteActiveDeactive: '',
  manageTopic: '',
  assignBatchToUser: '',
  checkUser: '',
  getExcelTemplate: '',
  assessmentList: '',
  attendanceUpload: '',
  filtersTrainingList: '',
  TrainerUsingExcel: '',
  UploadHistoricalData: '',
  BatchExcel: '',
  bulkAttendanceUpload: '',
  participantsPdf: '',
  getAssignedBatch: '',
  acceptRejectByAdmin: '',
  trainingNameWithAgenda: '',
  trainingNameWithBatchList: '',
  TrainerList: '',
  GetLoggingEvent: '',
  GetCommunicationTriggerEvent: '',
  GetUserActivity: '',
  GetBatchWiseTrainingDetails: '',
} as const;

/**
 * The version doesn't have a fixed place in a path. In showAllCertificateListData it is the second
 * segment, after Admin, and written V2; in getBadgeData it comes first, as v1. Code that splits at
 * the slashes and takes the first part would get Admin for one and v1 for the other.
 */
export const ShowCertificateList = {
  showAllCertificateListData: 'Admin/V2/CertificateFile/UserCertificateList',
  getBadgeData: 'v1/Accomplishment/Badges',
  getMyJourey: 'v1/leaderboard/Journey',
  getADLPNameList: 'v1/Report/ADLPNameList',
  quizRankingList: 'v1/Report/B2CQuizRanking',
  masterQuizRanking: 'v1/Report/QuizMasterRankingReport',
  ModuleObjectList: '',
  SaveFile: '',
  ExternalFileUrl: '',
} as const;

/**
 * lpStatus and b2cinvestorlearningpath are read from publicApi, so those two addresses are edited
 * there. lpStatusV2 is an entry of its own and doesn't follow lpStatus. getDetails and lpAssigned
 * end in a slash and are stems: 'v1/LearningPath/' + '42' gives 'v1/LearningPath/42', and a slash
 * in front of the added part would double it. Text that may hold reserved characters has to be
 * encoded before it is added.
 */
export const learningpath = {
  assigned: 'v1/LearningPath/Assigned',
  b2clearningpath: 'v1/B2CLearningPath/LearningPathList',
  getDetails: 'v1/LearningPath/',
  getMasterLPDetails: 'v1/LearningPath/Steps',
  getLPWithCourseDetails: 'v1/LearningPath/StepDetails',
  getCertificate: 'v1/CertificatesDetails/ShowCertificateList',
  lpStatus: publicApi.lpStatus,
  lpStatusV2: 'v2/LearningPath/Status',
  DocumentViewCount: 'v1/LearningPath/DocumentViewCount',
  GameData: 'v2/Game/Status',
  lpAssigned: 'v2/LearningPath/',
  TrainerActivity: 'v2/LearningPath/TrainerActivity',
  LearningPathListWithTopic: 'v2/LearningPath/LearningPathListWithTopic',
  TrainerLearningPath: 'v2/LearningPath/TrainerLearningPath',
  LearningPathInfo: 'v2/LearningPath/LearningPathInfo',
  ObjectStatus: 'v2/LearningPath/ObjectStatus',
  b2cinvestorlearningpath: publicApi.b2cinvestorlearningpath,
  TrainerActivityDetails: 'v2/LearningPath/TrainerActivityDetails',
  TrainerActivityStatus: 'v2/LearningPath/TrainerActivityStatus',
  StepExtension: 'v2/LearningPath/StepExtension',
  LearningAssignmentTrainer: 'v2/LearningPath/LearningAssignmentTrainer',
  getStepStatus: '',
  AddTriggerEvent: '',
  getLearningObjectImages: '',
} as const;

/**
 * saveFile ends in an open `DomainID=`, so the domain must be the very next thing appended;
 * anything else would be read as its value. FileStore adds the encoded domain, and withQuery,
 * seeing the question mark, continues with an ampersand. For domain 7, user 12 and 'Support' this
 * gives Admin/V2/SaveFile/File?DomainID=7&Ref_User_Id=12&ModuleName=Support. Without the `?` in
 * this string, withQuery would start the query a second time.
 */
export const userProfile = {
  saveFile: 'Admin/V2/SaveFile/File?DomainID=',
  removeProfilePic: 'v1/User/RemoveUserProfilePicture',
  editProfile: 'v1/User/EditProfile',
  sendRequest: 'v1/User/SendRequest',
  timeZoneDetails: '',
  UpdateUserProfile: '',
} as const;

/**
 * The keys accessed, assigned and upcomingExpiry recur in assessWidgets, so code that needs just
 * these three strings can be handed either group. The other keys have no partner there.
 */
export const courseWidgets = {
  accessed: 'v1/courses/RecentAccessed',
  assigned: 'v1/courses/RecentAssigned',
  upcomingExpiry: 'v1/courses/upcomingexpiry',
  mandatoryccourses: '',
  mandatoryassessment: '',
  recentAddedObjectsCatalogue: '',
} as const;

/**
 * The segments stand in a different order from those in courseWidgets: accessed/recent here,
 * RecentAccessed there. Putting `assessment` in place of `courses` in a path of that group would
 * therefore give the wrong address; read the entry from this one.
 */
export const assessWidgets = {
  accessed: 'v1/assessment/accessed/recent',
  assigned: 'v1/assessment/assigned/recent',
  upcomingExpiry: 'v1/assessment/upcomingexpiry',
} as const;

/**
 * This group can't stand in for the two widget groups above. Its keys are accessedLP and names in
 * capitals, not accessed, assigned and upcomingExpiry, so code shared between the three has to map
 * them itself.
 */
export const learningpathWidgets = {
  accessedLP: 'v1/LearningPath/QuickRedirection',
  RECENTLYACCESSED: '',
  RECENTASSIGNED: '',
  UPCOMINGEXPIRE: '',
} as const;

/**
 * `rating.post` is a string, not a function: it has to be handed to whatever sends the request.
 * The key does say which HTTP method the address is meant for.
 */
export const rating = {
  post: 'v1/User/Rating',
} as const;

/**
 * The first path has `calender` as a segment, whereas classroomTrainingModuleKeys.calenderData
 * leads to `Calendar`. Both are sent letter for letter, so a correction of spelling in the string
 * would be a change of address.
 */
export const homeCalendar = {
  trainingYears: 'v1/TrainingManagement/calender/years',
  downloadCalendar: 'v1/TrainingManagement/EXCEL_AND_PDF',
} as const;

/**
 * The constant and one of its keys share a name, and neither is a function. `getTopRanks` is the
 * group, `getTopRanks.getTopRanks` a single entry in it, and the path for the overall ranking
 * stands under getOverAllRanks.
 */
export const getTopRanks = {
  getOverAllRanks: 'v1/leaderboard/OverallRanker',
  getTopRanks: '',
} as const;

/**
 * Several entries share an address. postTicketFullSupport and getTicketTypePendingClose are both
 * v1/Ticket and differ by HTTP method; getTicketDetails is the same text with a slash at the end,
 * as a stem to complete. postTicketManageClosed and postTicketConversation are equal too, so the
 * request itself has to tell closing from replying. Both end in `DomainID=`, and the domain has to
 * follow at once, before further parameters are joined with an ampersand.
 */
export const supportModule = {
  getDepartmentList: 'v1/Department',
  postTicketMiniSupport: 'v1/Ticket/Request',
  postTicketFullSupport: 'v1/Ticket',
  postTicketManageClosed: 'v1/Ticket/Manage?DomainID=',
  postTicketConversation: 'v1/Ticket/Manage?DomainID=',
  getTicketTypePendingClose: 'v1/Ticket',
  getTicketDetails: 'v1/Ticket/',
  postmobileBackendDta: 'v1/User/APIResponse',
  postSupportDepartment: '',
  getSupportManagerList: '',
  supportManagerDelete: '',
  getSupportManagerDetailsById: '',
  getIMSReportData: '',
} as const;

/**
 * Each key repeats the last segment of its path, so a new entry is easy to check against its
 * neighbours. The part before it still has to be looked at: the first two lie under v1/Suggestion,
 * the folders and notes under v1/Note.
 */
export const SuggestionModule = {
  SaveSuggestion: 'v1/Suggestion/SaveSuggestion',
  GetUserSuggestions: 'v1/Suggestion/GetUserSuggestions',
  SaveNote: 'v1/Note/SaveNote',
  GetUserNotes: 'v1/Note/GetUserNotes',
  SaveNoteUserFlag: 'v1/Note/SaveNoteUserFlag',
  SaveFolder: 'v1/Note/SaveFolder',
  GetFolders: 'v1/Note/GetFolders',
  SaveFolderUserFlag: 'v1/Note/SaveFolderUserFlag',
  DeleteNote: 'v1/Note/DeleteNote',
  DeleteFolder: 'v1/Note/DeleteFolder',
} as const;

/**
 * Addresses under v1/leaderboard are spread over three groups in this module: this one,
 * getTopRanks and ShowCertificateList with its getMyJourey. When that part of the API moves,
 * search for the segment and not for the word Rankers.
 */
export const RankersModuleKeys = {
  GetMasterRankers: 'v1/leaderboard/MasterWiseRankers',
  GetOverallRankers: '',
  GetDepartmentWiseRankers: '',
  GetRankers: '',
} as const;

/**
 * Two of the paths are references to publicApi, and a correction to them belongs there.
 * getLearningPathGlobalSearch isn't below v1/GlobalSearch, although getGlobalSearchResultList is:
 * LearningPathGlobalSearch is a segment of its own directly after v1.
 */
export const GlobalSearchModuleKeys = {
  getLearningPathGlobalSearch: 'v1/LearningPathGlobalSearch',
  getGlobalSearchResultList: 'v1/GlobalSearch/ObjectsList',
  getGlobalSearchVisibleInCatalogue: publicApi.getGlobalSearchVisibleInCatalogue,
  objectParameterData: publicApi.objectParameterData,
  getGlobalSearchResult: '',
  getGlobalSearcAdminhResult: '',
} as const;

/**
 * The two halves of this group lie on different branches, v1/Synchronization and v1/Scorm.
 * UserLibrary.points is the other address under v1/Synchronization in this module, so a change to
 * that branch touches both groups.
 */
export const SynchronizationModule = {
  SynchronizationScormData: 'v1/Synchronization/ScormCourse',
  getScormData: 'v1/Scorm/OfflineInitialize',
} as const;

/**
 * getUserTestimonials, the first key, and userTestimonials, the last, are two entries. The first
 * takes its path from publicApi, so that the address is written down once; replacing the reference
 * by a copy of the text would let the two drift apart.
 */
export const AdminCourse = {
  getUserTestimonials: publicApi.getUserTestimonials,
  courseCategory: '',
  saveFile: '',
  feedbackListDetails: '',
  feedbacktypeandname: '',
  feedbackimport: '',
  languageListDetails: '',
  topicListDetails: '',
  addAdminCourse: '',
  courseSearch: '',
  courseStatus: '',
  singleFile: '',
  modifyCourse: '',
  coursehistoricalcaldata: '',
  getCoursecompliancereport: '',
  getCoursePackage: '',
  getCourseSearch: '',
  Author: '',
  searchCourse: '',
  userTestimonials: '',
} as const;

/**
 * Keys with the prefix V2 stand beside those without it, and switching isn't a matter of replacing
 * v1 by v2. From v1/assessment/AssessmentQuestionOption that would give
 * v2/assessment/AssessmentQuestionOption, but the entry is v2/Assessment/QuestionOption.
 * objectLastActionDetails is a v2 path whose key has no prefix. In both versions getUserActivity
 * and setUserActivity share one address and differ by HTTP method. `assessment` ends in a slash
 * and is a stem to complete.
 */
export const assessModule = {
  catalogueListWithTopic: publicApi.catalogueListWithTopic,
  assessmentlistwithtopic: 'v1/assessment/assessmentlistwithtopic',
  status: 'v1/assessment/Status',
  attempts: 'v1/assessment/Attempts',
  expiryComment: 'v1/assessment/ExpiryComment',
  assessment: 'v1/assessment/',
  learningPathAssessmentDetails: 'v1/assessment/learningpath/details',
  statusOnNext: 'v1/assessment/UserAttemptTrack',
  assessmentAttemptHistory: 'v1/assessment/GetAssessmentAttemptHistory',
  AssessmentQuestionOption: 'v1/assessment/AssessmentQuestionOption',
  objectLastActionDetails: 'v2/Shared/ObjectLastActionDetails',
  getUserActivity: 'v1/assessment/UserActivity',
  setUserActivity: 'v1/assessment/UserActivity',
  sendException: 'Admin/Logging/sendException',
  V2QuestionOption: 'v2/Assessment/QuestionOption',
  V2attempts: 'v2/Assessment/Attempts',
  V2statusOnNext: 'v2/Assessment/UserAttemptTrack',
  V2getUserActivity: 'v2/Assessment/UserActivity',
  V2setUserActivity: 'v2/Assessment/UserActivity',
  V2status: 'v2/Assessment/Status',
  CatalogueWithTopic: '',
  details: '',
} as const;

/**
 * Fileid holds the path of an operation, not the id of a file; the id has to come from the caller.
 * PasswordSent uses the same key for another address, so the group decides which of them is meant.
 */
export const downloadFile = {
  Fileid: 'Admin/User/downloadfile',
} as const;

/**
 * This Fileid leads to Admin/User/ImportPasswordMailSent. If the reader took the key from
 * downloadFile by mistake, the code would still find a string there, and only the request would
 * show the difference.
 */
export const PasswordSent = {
  Fileid: 'Admin/User/ImportPasswordMailSent',
} as const;

/**
 * As with Fileid above, userid names an address and not a value to send. Passing it on as the id
 * of a user would compile, since both can be strings.
 */
export const mailconfirmation = {
  userid: 'v1/B2BUser/RegistrationConfirmation',
} as const;

/**
 * Keys and last segments don't always agree: recentAssigned leads to Assigned, and recentAccessed
 * to RecentAccess. So a panel can't build its address from its key. mostViewed is taken from
 * publicApi and is edited there. bookmarked and bookmarkedModules are separate keys, as are
 * mostSearched and mostSeachedModules, and editors list them next to each other.
 */
export const b2cIndex = {
  recommended: 'v1/Home/Recommended',
  mostViewed: publicApi.mostViewed,
  mostRated: 'v1/Home/MostRated',
  recentAdded: 'v1/Home/RecentAdded',
  recentAccessed: 'v1/Home/RecentAccess',
  recentAssigned: 'v1/Home/Assigned',
  Related: 'v1/Home/Related',
  trackUserObjectAction: 'v1/Home/TrackUserObjectAction',
  bookmarked: 'v1/Home/Bookmarked',
  overDueModules: '',
  mostSeachedModules: '',
  mostSharedModules: '',
  bookmarkedModules: '',
  buyable: '',
  mostbuyable: '',
  mycourse: '',
  todayTop: '',
  PanelObjectList: '',
  mandatory: '',
  mostSearched: '',
  CompetencyRecommended: '',
} as const;

/**
 * This is one of two places with an address under v1/Synchronization; the other is
 * SynchronizationModule.SynchronizationScormData.
 */
export const UserLibrary = {
  points: 'v1/Synchronization/Points',
} as const;

/**
 * Both keys repeat their last segment in lower case, as the paths have it. Whether a server tells
 * upper from lower case in a path is its own affair, so keep the case of the strings as it is.
 */
export const identityProvider = {
  linkuser: 'v1/idp/linkuser',
  checkuserexist: 'v1/idp/checkuserexist',
} as const;

/**
 * The key userLearningPathIndividualDetail is in the singular, while its path ends in Details.
 * Addresses under Admin/AdminReport also stand in downloadReportFile and LearningStatus, which
 * have to be included when that branch changes. Some keys here recur elsewhere, such as
 * pointReport in PointOrganisationReport and LibraryReports in SPOCReview. They are entries of
 * their own, and editing one leaves the other as it was.
 */
export const AdminReport = {
  userLearningPathIndividualDetail: 'Admin/AdminReport/UserLearningPathIndividualDetails',
  DownloadFeedBackExcel: '',
  CourseIndividualReport: '',
  ReportHeader: '',
  GetSearchAbleData: '',
  GetMailGunReport: '',
  UserFilter: '',
  ElearnReports: '',
  SystemLog: '',
  UserDataReports: '',
  ElearnManadetory: '',
  ReportFilter: '',
  DeviceInfo: '',
  GetAttributeData: '',
  GetLearningPathName: '',
  LearningPathReports: '',
  AssessmentReports: '',
  AttributeReport: '',
  AttributeLearningObjectReport: '',
  UserRecommendedLPsReport: '',
  LearningInterventionsUserList: '',
  TMSIndividualReport: '',
  UsersLIReport: '',
  TrainingNewRequest: '',
  LibraryReports: '',
  userReport: '',
  TMSFeedbackReport: '',
  pointReport: '',
  masterManagement: '',
  ManageGenUserModules: '',
  IMSGeneralReport: '',
  LoginHistoryReports: '',
  OJTIndivisualReport: '',
  audienceRuleReport: '',
  SplashReports: '',
  couponCodeReport: '',
  LPReferenceReport: '',
  UserAccessReport: '',
  WishListReport: '',
  AddedArticleInPSReport: '',
  salesReport: '',
  packagesList: '',
  couponParentsList: '',
  audioVideoRecordingReport: '',
  getTrainerUtilizationReport: '',
  learningInterventionSales: '',
  getTrainerComparativeReport: '',
  SurveyQuestionWiseReport: '',
  SurveyStatusList: '',
  UserRegistrationIndividual: '',
  AssignmentReports: '',
  UserDataReview: '',
  NewTrainingNameRequest: '',
  ConsentPolicyReport: '',
  TrainerSessionWiseReport: '',
  ModuleEnrolment: '',
  InquiryDetailedReport: '',
  UserActivitiesReport: '',
  CommunicationLogReport: '',
  FreshdeskTicketsReport: '',
  ArchiveCommunicationLogReport: '',
  getDomainName: '',
  pendingReportQueue: '',
  reportList: '',
  ManageReportQueue: '',
  pendingAssignmentQueue: '',
  manageAssignmentQueue: '',
  pendingUserQueue: '',
  manageUserQueue: '',
  setReportFilters: '',
} as const;

/**
 * This download of a report is apart from downloadFile, whose address lies under Admin/User. The
 * two can't share a prefix.
 */
export const downloadReportFile = {
  ReportFilePathDownload: 'Admin/AdminReport/DownloadReport',
} as const;

/**
 * Order and OrderStatus are keys of RazorPay as well. The address v1/UserAuthentication/Order is
 * written down in this group, and an edit to it doesn't carry over to the entry with the same name
 * there.
 */
export const paymentgateway = {
  Order: 'v1/UserAuthentication/Order',
  OrderStatus: '',
  RemoveOrderObject: '',
} as const;

/**
 * In statusupdate the version comes after Admin and is written V2, as in userProfile.saveFile.
 * Code that looks for a path beginning with v2 passes over it.
 */
export const SPOCReview = {
  statusupdate: 'Admin/V2/Shared/ManageReviewReminder',
  AddSpocReview: '',
  searchCourse: '',
  GetSpocReminder: '',
  ModuleObjectList: '',
  getMasterTopicName: '',
  getCourseName: '',
  getCourseCondition: '',
  getUserEmail: '',
  getCourseDetails: '',
  LibraryTopic: '',
  documentList: '',
  LibraryReports: '',
  DocumentDetails: '',
} as const;

/**
 * ObjectList leads into the branch Admin/AdminReport, although the group isn't called a report.
 * ParameterMapping and EventManagement have an ObjectList too, each an entry of its own.
 */
export const LearningStatus = {
  ObjectList: 'Admin/AdminReport/ObjectList',
  getLearningStatus: '',
  manageLearningStatus: '',
} as const;

/**
 * Both written-out paths lie under v2/Communication. Whoever changes that branch of the API has to
 * look here as well as in the Communication group. NewsAnnouncement, further down, is another
 * constant and shares none of these keys.
 */
export const Announcements = {
  GetUserAnnouncements: 'v2/Communication/GetUserAnnouncements',
  UpdateUserAnnouncementsReadStatus: 'v2/Communication/UpdateUserAnnouncementsReadStatus',
  AnnouncementTriggerForAudience: '',
  GetAnnouncementTriggerNames: '',
  GetTemplateKeyCategory: '',
} as const;

/**
 * When the client starts to call an operation that so far is only named, its path goes in at the
 * existing key, in this group or the ones below. Code that already mentions the key then picks it
 * up without an edit. FAQAdmin holds the keys for managing these questions and isn't linked to
 * this group.
 */
export const faq = {
  getFaqWithTopic: '',
} as const;

export const reference = {
  getReferenceData: '',
} as const;

export const reportKPI = {
  ReportList: '',
} as const;

export const launchSCORM = {
  lmsinitialize: '',
  lmsgetvalue: '',
  lmssetvalue: '',
} as const;

/**
 * dashboardStatistics and dashboardStatisticsWithSchema are separate operations in name, not one
 * with an option. userDashboard, further down, is another group, and an import of the wrong one is
 * caught by the compiler, because the two have no key in common.
 */
export const Dashboard = {
  dashboardStatistics: '',
  dashboardTabs: '',
  dashboardStatisticsWithSchema: '',
  dashboardCourseOrgReport: '',
  advanceStatistics: '',
  ModuleObjectList: '',
  SaveFile: '',
  AnalyticsWidgets: '',
  AnalyticsWidgetData: '',
  AnalyticsWidgetModify: '',
  AvgTimeSpent: '',
} as const;

/**
 * Three constants have similar names: this one, ojt and qjt. The last two differ in a single
 * letter, so check which one an import brings in.
 */
export const ojtmodule = {
  assignedForms: '',
  pendingTaskGraph: '',
  completedFormsGraph: '',
  AssignedTask: '',
  submitTaskStatus: '',
} as const;

export const homeactivity = {
  getRecentActivity: '',
  getStatusDetails: '',
} as const;

/**
 * Five operations appear twice, with and without the suffix _V1: User_Competencies,
 * ManagerTeamList, GetUserHistoryList, AddUser_Competencies and UserCompetenciesSubmit. In
 * assessModule it is the V2 entry that is marked, by a prefix. A rule that finds the version from
 * the key would therefore have to know the group.
 */
export const User_Competency = {
  User_Competencies_V1: '',
  ManagerTeamList_V1: '',
  GetUserHistoryList_V1: '',
  AddUser_Competencies_V1: '',
  UserCompetenciesSubmit_V1: '',
  User_Competencies_AgreedDisagreed: '',
  User_Competencies: '',
  ManagerTeamList: '',
  GetUserHistoryList: '',
  AddUser_Competencies: '',
  UserCompetenciesSubmit: '',
  postagreeViewManagerFeedBack: '',
  GetUserCurrentStage: '',
  RequestMeeting: '',
  ImportUserCP: '',
} as const;

/**
 * RuleList and RulesList are two keys that differ by one letter, and AssignAudienceRule has a
 * RuleList of its own. EditRules and EditRuleCond, or DelRules and RmvRuleCond, show that the
 * verbs vary too. Take a key from this list instead of forming it by analogy.
 */
export const Rules = {
  RuleList: '',
  AddRules: '',
  EditRules: '',
  DelRules: '',
  ModTypes: '',
  ModNames: '',
  Activities: '',
  RulesList: '',
  RuleConds: '',
  RuleCondList: '',
  RuleCondDtls: '',
  RmvRuleCond: '',
  BadgesList: '',
  AssignedBadgeDetails: '',
  AssignBadge: '',
  RuleCondBSMap: '',
  BadgeStageList: '',
  RuleCondListForProg: '',
  RmvAssignedBadge: '',
  ManageTargetUsers: '',
  RmvTargetUsers: '',
  EditRuleCond: '',
  RmvBSfromRuleCond: '',
  ManadatoryMasterList: '',
  TargetUserList: '',
  SpecificUserList: '',
  AddBadges: '',
  BadgeType: '',
} as const;

/**
 * AddRules and EditRules also exist in Rules. Since both groups offer them as strings, the
 * compiler doesn't notice when code reaches for the wrong group; ListofModules, by contrast, is
 * found only here.
 */
export const UserRights = {
  ListofModules: '',
  ListofRuleModules: '',
  AddRules: '',
  EditRules: '',
  GetRules: '',
  AddUsers: '',
  ListofUserstoRules: '',
  ListofUserCodes: '',
} as const;

/**
 * All five keys recur in AdminLibrary, which has more of its own. Code written for this group
 * would compile with that one too, so the import is the only sign of which is meant.
 */
export const AdminDocument = {
  addDocument: '',
  saveFile: '',
  topicListData: '',
  documentTypeList: '',
  documentList: '',
} as const;

/**
 * getBannerList and bannerList are separate entries, and so are bannerAddModify and modifyBanner.
 * The address that delivers banners to a page, v1/banner, isn't in this group but in
 * widgetsModuleKeys.bannerDetails.
 */
export const bannerModule = {
  getUserMaster: '',
  getBannerMasterModule: '',
  getBannerLanguageList: '',
  getBannerList: '',
  bannerAddModify: '',
  bannerManagemeActiveDelete: '',
  bannerList: '',
  modifyBanner: '',
  modifyBannerListData: '',
  getBannerModuleList: '',
  getTMSBatchID: '',
  bannerMaster: '',
} as const;

/**
 * modifyStatusandDelete is one key for changing a status and for deleting, so the request has to
 * say which is wanted. consentModule and UserDataConfiguration use the same key for entries of
 * their own.
 */
export const splashModule = {
  saveFile: '',
  addModify: '',
  selectedSplashList: '',
  splashList: '',
  modifyStatusandDelete: '',
  getSplashIndividualReport: '',
  getSplashIndividualSummaryReport: '',
  getSplashOrgReport: '',
} as const;

/**
 * ManageTopic is a key of AdminLibrary as well. faqbtopic and faqbyId look alike at a glance, so
 * check the ending when choosing between them.
 */
export const FAQAdmin = {
  admintopicdetail: '',
  addmodifyfaq: '',
  faqList: '',
  faqActiveDeactive: '',
  faqbyId: '',
  tempSaveFile: '',
  faqbtopic: '',
  topicdetail: '',
  removefaqtopic: '',
  ManageTopic: '',
} as const;

/**
 * GetModTypes and GetModNames correspond in name to ModTypes and ModNames in Rules, but neither
 * pair refers to the other. A path entered for one has to be entered for the other too if both are
 * meant to lead to the same place.
 */
export const RuleConditionModule = {
  GetModTypes: '',
  GetModNames: '',
  GetEventList: '',
  GetModuleListForRuleCondition: '',
  GetModuleGridForRuleCondition: '',
  AddRuleCondition: '',
  DelRuleCondition: '',
  AddRuleConditionEventMapping: '',
  GetRuleConditionsDetails: '',
  InsertData_AssignmentModule_Objects: '',
  AssignmentSimulation: '',
} as const;

/**
 * The three keys that begin with filterMasterData end differently: nothing, Add with a capital and
 * update without one. CampaignData occurs in Communication too, as an entry of its own.
 */
export const audiencemanagementmodule = {
  getAudienceMaster: '',
  getAudienceList: '',
  getFilter: '',
  addAudienceMaster: '',
  deleteAudienceMaster: '',
  updateAudienceMaster: '',
  filterMasterData: '',
  filterMasterDataAdd: '',
  filterMasterDataupdate: '',
  getAudienceFilterList: '',
  getTargetAudience: '',
  getObjectMapping: '',
  getTargetAudienceList: '',
  get_TargetAudience_FilterList: '',
  getAudienceCreatorFilter: '',
  uploadAudienceImportExcel: '',
  exportAudienceUsers: '',
  CampaignData: '',
  AnalyticalData: '',
} as const;

/**
 * AssignAudienceRule is the whole group, whereas AddAudienceRule is an entry in it. The keys mix
 * singular and plural, as in AddAudienceRule and RemoveAudienceRules, so the opposite of a key
 * can't be had by swapping the verb.
 */
export const AssignAudienceRule = {
  AddAudienceRule: '',
  RemoveAudienceRules: '',
  AssignAudienceRuleList: '',
  AssignAudienceRulesCondition: '',
  RuleList: '',
  GetUserModuleList: '',
  AssignRuleTargetAudience: '',
  GetTargetedAudienceData: '',
  DeleteAssignment: '',
  AddPoints: '',
  AddOJTHours: '',
  ProgressiveFilterList: '',
  getUserTempTableData: '',
} as const;

export const CouponManagement = {
  CouponCode: '',
  DeleteCouponCode: '',
  CouponCodeList: '',
  feedbackList: '',
} as const;

/**
 * applyCouponCode and removeCouponCode belong to this group and not to CouponManagement. That one
 * has DeleteCouponCode, which is a different key: don't take it for the counterpart of
 * applyCouponCode.
 */
export const PackageManagement = {
  getPackageList: '',
  addPackage: '',
  managePackage: '',
  getModules: '',
  getCompanyFieldValue: '',
  getCategory: '',
  applyCouponCode: '',
  removeCouponCode: '',
  getUserPackageList: '',
} as const;

/**
 * requestNewTraining and PostRequestNewTraining stand here side by side.
 * classroomTrainingModuleKeys.requestNewTraining is the entry that spells out
 * v1/TrainingManagement/RequestNewTraining; the key of the same name in this group isn't a
 * reference to it.
 */
export const LNA = {
  GetCompetencyProficiencyTypeData: '',
  GetCategory: '',
  GetTrainingList: '',
  GetAccessCount: '',
  GettRole: '',
  getPosition: '',
  GetReporAssingedtData: '',
  InsertAccessCount: '',
  GetAccessCountData: '',
  GetReportRequestedData: '',
  GetUserDetails: '',
  GetAssignedTrainingList: '',
  GetRequestedTraining: '',
  PostTraining: '',
  PostRoleTraining: '',
  PostXlsxData: '',
  PostTrainingAcceptanceExcel: '',
  PostRequestNewTraining: '',
  DeleteTraining: '',
  saveFile: '',
  requestNewTraining: '',
} as const;

/**
 * Not to be mixed up with UpdateCourseStatus, a constant further down, or with the key of that
 * name in CourseAuthoring. The keys of the two constants don't overlap, so an exchange of the
 * groups shows at compile time.
 */
export const updatecoursestatusdetails = {
  getUserDetails: '',
  getCourseManagement: '',
  postInitializeCourseUser: '',
  posCourseManagement: '',
} as const;

export const EnquiryDetails = {
  getEnquiryDetails: '',
} as const;

/**
 * The one group in this module with a second level. `AdminLearningPath.report` and
 * `AdminLearningPath.master` are objects, so code that runs over the values of a group and takes
 * each for a string would fail on this one. `as const` reaches the inner objects too and makes
 * their entries read-only. Names don't cross the levels: getLearningPathData is read from the
 * group itself, getLearningPathDetails from `master`.
 */
export const AdminLearningPath = {
  getQuestionBank: '',
  getQuestionList: '',
  postAddLearningPath: '',
  getLearningPathData: '',
  getLearningPathList: '',
  ModuleObjectList: '',
  uploadFile: '',
  getUserList: '',
  assignLp: '',
  topicListDetails: '',
  getNewLearningPathList: '',
  report: {
    getOrgReport: '',
    getSummaryReport: '',
    getUserTypeWiseAssignmentReport: '',
  },
  master: {
    getLearningPathDetails: '',
    setLearningPathDetails: '',
    getLearningPathCondition: '',
    getAssessmentName: '',
    getCourseName: '',
    getBatchName: '',
    getLearningPathName: '',
    getSetRating: '',
    getSetFeedback: '',
    getMasterTopicName: '',
    getLearningInterventionGroup: '',
    languageListDetails: '',
    getGamifiedTemplate: '',
    actionLearningPath: '',
    lpListFilters: '',
    getAssignmentName: '',
    getLearningJourney: '',
    setLearningJourney: '',
  },
} as const;

/**
 * Here the keys of AdminDocument meet similar ones: documentList beside getDocumentList,
 * documentTypeList beside getDocumentType. Each is its own entry. If one address is to serve two
 * of them, it has to be entered for both.
 */
export const AdminLibrary = {
  getTopicList: '',
  getDocument: '',
  getDocumentType: '',
  addDocument: '',
  saveFile: '',
  topicListData: '',
  documentTypeList: '',
  documentList: '',
  modifyDocument: '',
  documentStatus: '',
  ManageTopic: '',
  getDocumentList: '',
} as const;

/**
 * Similar keys need a close look: getAssessmentList, getAssessmentsLists and
 * GetAssessmentlistAlertlog are three entries. getbatchName has a small b, whereas
 * AdminLearningPath.master writes getBatchName, so moving code from one to the other takes more
 * than a change of group. Complexity and Category each have a partner that begins with Manage.
 */
export const AdminAssessment = {
  Complexity: '',
  ManageComplexity: '',
  Category: '',
  ManageCategory: '',
  getMasterTopicName: '',
  getAssessmentList: '',
  assignAssessment: '',
  getTrainingCategory: '',
  getTrainingList: '',
  getCompetency: '',
  getAssessmentName: '',
  getCourseName: '',
  getbatchName: '',
  getbatchNameEquivalence: '',
  LearningPathName: '',
  saveAssessment: '',
  getAssessmentDetails: '',
  downloadQuestionImportExcel: '',
  uploadQuestionBank: '',
  categoryListDetails: '',
  complexityListDetails: '',
  downloadQuestionModifyExcel: '',
  getQuestionBankName: '',
  getObjectAssignment: '',
  getUserListByAssignmentDate: '',
  LearningInterventionsAssignment: '',
  getAssessmentsLists: '',
  getQuestions: '',
  getQuestionDetail: '',
  AssignedAssessments: '',
  GetQuestionOptionForReview: '',
  SaveReviewScore: '',
  Submitreview: '',
  SaveVimeoFile: '',
  GetAssessmentlistAlertlog: '',
  UploadQBTExtFile: '',
  ManageAssessment: '',
} as const;

export const ImportData = {
  historicaldata: '',
} as const;

/**
 * PanelConfiguration is a key here and also the name of a constant near the end, whose own key is
 * Panelconfiguration with a small c. PanelObjectList is shared by name with b2cIndex.
 */
export const homeModuleLXP = {
  PanelConfiguration: '',
  PanelObjectList: '',
} as const;

export const UnlockAssessment = {
  locked: '',
  allMasterData: '',
  unlockAssess: '',
} as const;

export const managerfeedback = {
  Users: '',
  Approve: '',
} as const;

export const NewsAnnouncement = {
  AddModifyNews: '',
  getNewsDetailsById: '',
  manageNewsDetails: '',
  getSearchNewsDetails: '',
  fileUploadImage: '',
  fileUploadAttachment: '',
} as const;

export const AppRevision = {
  GetAllDomainList: '',
  GetAppRevision: '',
  SetAppRevision: '',
} as const;

export const AssignModuleType = {
  GetModuleTypePurchase: '',
  AssignModuleTypePurchase: '',
  ModuleActivitiesPurchase: '',
} as const;

export const dillDownReport = {
  getDrillReportData: '',
} as const;

export const badgeAnimation = {
  getBadges: '',
} as const;

/**
 * Each change to a type, competency or proficiency has a key of its own here: Add, Modify and
 * Remove. competencyv9 has one Manage key in place of the last two. ManageProficiency and
 * CompetencyTypes are found in both groups, so their presence doesn't show which of the two a
 * piece of code was written for.
 */
export const competency = {
  CompetencyTypes: '',
  AddCompetencyType: '',
  ModifyCompetencyType: '',
  RemoveCompetencyType: '',
  Competencies: '',
  AddCompetency: '',
  ModifyCompetency: '',
  RemoveCompetency: '',
  GetProficiencies: '',
  AddProficiency: '',
  ModifyProficiency: '',
  RemoveProficiency: '',
  GetCompetencyProficiencyMappingData: '',
  SaveCompetencyProficiencyMappingData: '',
  RemoveCompetencyProficiencyMappingData: '',
  ModifyCompetencyProficiencyMappingData: '',
  CompetencyProficiencyMappingData: '',
  importCompetencyProficiency: '',
  importCompetencyProficiencyRoleMapping: '',
  competencyMasterMapping: '',
  ImportRoleCompetencyMapping: '',
  GetAssessmentYearList: '',
  ModifyAssessmentYear: '',
  RemoveAssessmentYear: '',
  AddAssessmentYear: '',
  GetAssessmentYearListByAssessmentCode: '',
  ManageProficiency: '',
  UserMasterData: '',
} as const;

/**
 * Three pairs, a plain key and its Manage partner. The number is part of the constant's name here,
 * not of the keys as in assessModule, so changing over means another import. Mind the plural:
 * CompetencyTypes goes with ManageCompetencyType.
 */
export const competencyv9 = {
  CompetencyTypes: '',
  ManageCompetencyType: '',
  Competency: '',
  ManageCompetency: '',
  Proficiency: '',
  ManageProficiency: '',
} as const;

export const ParameterFields = {
  addModifyParameterFields: '',
  getParameterMasterList: '',
  manageParameterMaster: '',
  getParameterMasterDetails: '',
} as const;

/**
 * ObjectParameterData has a capital O. objectParameterData, with a small one, is a key of
 * learningIntervention and of GlobalSearchModuleKeys, where it refers to publicApi.
 */
export const ParameterMapping = {
  ObjectParameterParameterMapping: '',
  addmodifyParameterMapping: '',
  ParameterFields: '',
  ObjectList: '',
  ObjectParameterData: '',
} as const;

export const ParameterData = {
  addModifyObjectParameterData: '',
  getObjectParameterList: '',
  manageParameterData: '',
} as const;

/**
 * Most operations come in two forms that differ by the word Data: addModifyUserMaster and
 * addModifyUserMasterData, getUserMasterList and getUserMasterDataList, manageUserMaster and
 * manageUserMasterData. Leaving the word out gives another valid key, so no compiler error points
 * to the slip. The group has the same twelve operations as CompanyMaster and five more.
 */
export const UserMaster = {
  addModifyUserMaster: '',
  getUserMasterDetails: '',
  getUserMasterList: '',
  manageUserMaster: '',
  addModifyUserMasterData: '',
  getUserMasterDataList: '',
  getParentUserMasterList: '',
  getUserMasterDataDetails: '',
  manageUserMasterData: '',
  PointMasters: '',
  Point: '',
  addpoint: '',
  referenceMaster: '',
  fieldIdentifier: '',
  mergeUserMasterData: '',
  getEmployeeDetails: '',
  ObjectName: '',
} as const;

export const UserImport = {
  downloadUserImportExcel: '',
  uploadUserImportExcel: '',
  getUserType: '',
  LockUnlockUsers: '',
  detailedandsummaryreport: '',
  UploadMargeMasterData: '',
  DownloadUserImportExcelWithData: '',
  ImportUserDetails: '',
  UserImportLog: '',
} as const;

/**
 * Key for key the first twelve of UserMaster, with Company in place of User. PointMasters, Point
 * and addpoint don't contain that word and are therefore the same in both groups: for these three,
 * only the import tells the code for companies from the code for users.
 */
export const CompanyMaster = {
  addModifyCompanyMaster: '',
  getCompanyMasterDetails: '',
  getCompanyMasterList: '',
  manageCompanyMaster: '',
  addModifyCompanyMasterData: '',
  getCompanyMasterDataList: '',
  getParentCompanyMasterList: '',
  getCompanyMasterDataDetails: '',
  manageCompanyMasterData: '',
  PointMasters: '',
  Point: '',
  addpoint: '',
} as const;

/**
 * getFieldsConfig lacks the word that its counterpart getUserFieldsConfig carries in
 * addModifyUserFields. The two groups can't be exchanged by replacing User with Company. Some of
 * the keys for suppliers are here and others in integration, and the groups don't refer to each
 * other.
 */
export const addModifyCompanyFields = {
  getControlType: '',
  getCompanyFields: '',
  getCompanyFieldDetails: '',
  postCompanyFields: '',
  manageCompanyFields: '',
  getMasterType: '',
  masterCategories: '',
  getFieldsConfig: '',
  supplierSearchList: '',
  addmodifySupplier: '',
  getSupplierDetails: '',
  manageMasterTyepe: '',
  organizationMasters: '',
} as const;

export const ojt = {
  FormName: '',
  DownloadAaaignmentExcel: '',
  Forms: '',
  OJTTaskGroups: '',
} as const;

/**
 * Four keys form a ladder of similar names: objectParameter, objectParameterData,
 * objectParameterDataMapping and objectParameterFieldDataMapping. Each is complete in itself, so a
 * name cut short may still be valid. surveyAssigned and GetUserAssignedSurvey are separate entries
 * as well.
 */
export const learningIntervention = {
  addlearningInterventionGroup: '',
  assessmentIntervention: '',
  assignDeaasignInterventions: '',
  learningInterventionGroupList: '',
  learningInterventionActions: '',
  learningInterventionUserAssign: '',
  usersList: '',
  getUserAssignedCourses: '',
  getUserAssignedAssessment: '',
  getUserAssignedLearningPath: '',
  resetCourse: '',
  surveyAssigned: '',
  ModuleObjectList: '',
  objectParameter: '',
  objectParameterData: '',
  objectParameterDataMapping: '',
  objectParameterFieldDataMapping: '',
  manageObjectParameter: '',
  manageObjectParameterData: '',
  parameterConfiguration: '',
  GetUserAssignedForumList: '',
  GetUserAssignedSurvey: '',
  trainerAssignments: '',
  ObjectMappingCounts: '',
  ManageTrainerAssignment: '',
} as const;

export const pointIndividualReport = {
  userReport: '',
} as const;

export const PointOrganisationReport = {
  pointReport: '',
  pointMaster: '',
} as const;

/**
 * The entries are operations like those in the other groups; no host addresses are kept here.
 * UserMaster is a key in this place and doesn't refer to the constant UserMaster above.
 */
export const Servers = {
  UserMaster: '',
  RankConfiguration: '',
  addRank: '',
} as const;

/**
 * Singular and plural change between the keys: addSuppressions, but DeleteSuppression.
 */
export const mailManagement = {
  Suppressions: '',
  addSuppressions: '',
  GetDomains: '',
  DeleteSuppression: '',
} as const;

export const historicalDataImport = {
  uploadUserCourseHistoricalData: '',
  DistributorUserDump: '',
} as const;

export const equivalence = {
  addmodifyequivalence: '',
  getequivalence: '',
} as const;

/**
 * Calculators and design centers are split between two groups. addDesignCenter and
 * GetDesignCenterList are in BOM, importDesignCenter and managedesigncenter are here.
 * ExcelImportProcess and importProcess are two entries, not one with a default.
 */
export const BOMAdmin = {
  getCalculatorList: '',
  addModifyCalculatorCode: '',
  deleteCalculatorData: '',
  getCalculatorMasterList: '',
  deleteCalUserMasterData: '',
  addModifyCalUserMaster: '',
  getCalCodeList: '',
  getCalCodeNameList: '',
  ExcelImportProcess: '',
  importProcess: '',
  importDesignCenter: '',
  managedesigncenter: '',
  userAccessReport: '',
  latestExcelData: '',
} as const;

/**
 * CourseAuthoring has a key of the same name as this constant. `UpdateCourseStatus` alone is a
 * group of strings, and passing it where a path is expected doesn't compile.
 */
export const UpdateCourseStatus = {
  IncontinenceDataCount: '',
  IncontinenceData: '',
  FixIncontinenceData: '',
  UserAssignedCourses: '',
  SyncUserMissingData: '',
} as const;

/**
 * GetNote and SubmitNote have nothing to do with the notes in SuggestionModule, whose addresses
 * lie under v1/Note. GetResPerson is a key of DeActivation too, again as a separate entry.
 */
export const kestravcms = {
  getICTaskCount: '',
  strategyAndTacticsDetails: '',
  scheduleRemainder: '',
  active_Deactivate_Task: '',
  createActionPlanTask: '',
  updateActionPlanTask: '',
  loadBarometer: '',
  GetNote: '',
  SubmitNote: '',
  UpdateSlider_IC: '',
  GetResPerson: '',
} as const;

/**
 * The largest groups of look-alike keys are in here. SaveEquiryFormFieldValue and
 * SaveEnquiryFormFieldValue differ by one letter, SaveProductEnquirysStatus and
 * SaveProductEnquiryStatus too, and GetEnquiryFeedback, GetEnquiryFeedbacks and
 * GetUserEnquiryFeedback are three entries. Each of them is valid, so a typing slip can turn one
 * operation into another without an error. Copy a key from this list, and compare the whole word
 * when a call is moved. GetRoles exists in workflow as well.
 */
export const qjt = {
  CreateUpdateFormName: '',
  CreateUpdateFormSection: '',
  DeleteFormSection: '',
  ControlTypeList: '',
  GetControlTypeList: '',
  CreateUpdateControlType: '',
  SaveSectionQuestions: '',
  UpdateFormCreatorFieldValues: '',
  AddFormFieldOptions: '',
  UpdateFormFieldOptions: '',
  UpdateFieldSettingConfiguration: '',
  CheckEnquiyVariantAttributeModified: '',
  GetProductEnquiryByUser: '',
  GetEnquiryContributorByUser: '',
  SaveNewProductEnquiry: '',
  GetProductEnquiryFormFields: '',
  SaveProductEnquiry: '',
  SaveEquiryFormFieldValue: '',
  SaveProductEnquirysStatus: '',
  GetProductEnquiryStatusCount: '',
  GetUserProductEnquiryStatus: '',
  SaveEnquiryFlag: '',
  FormNameWithSectionList: '',
  FormNameWithSectionVersionList: '',
  FormVersionList: '',
  SaveEnquiryFormFieldValue: '',
  SaveEnquiryVariantFormFieldValue: '',
  SaveEnquiryVariantAttributeValue: '',
  SaveProductEnquiryStatus: '',
  ValidateArticleOfSamePH: '',
  SaveEnquiryAttributeValue: '',
  SaveEnquiryProductCharges: '',
  GetEnquiryProductCharges: '',
  DeleteEnquiryAttribute: '',
  SaveUserEnquiryAttribute: '',
  SaveArticleAttributeValue: '',
  GetEnquiryVariantFormDetails: '',
  GetAttributeVariantFlags: '',
  SaveVariantSelectFlag: '',
  DeleteArticleAttribute: '',
  SaveUserArticleAttribute: '',
  GetUserEnquiryFeedback: '',
  GetEnquiryStatusActionHistory: '',
  activedeactivedeleteform: '',
  FormSectionWithFieldList: '',
  GetEnquiryFeedbacks: '',
  RemoveFieldOptions: '',
  DeleteFieldSettingConfiguration: '',
  GetAttributeCategory: '',
  SaveAttributeCategory: '',
  ManageAttributeCategory: '',
  GetAttributeMaster: '',
  SaveAttributeMaster: '',
  ManageAttributeMaster: '',
  GetAttributeData: '',
  SaveAttributeData: '',
  ManageAttributeData: '',
  GetAttributeSet: '',
  SaveAttributeSet: '',
  ManageAttributeSet: '',
  SaveAttributeSetAttribute: '',
  GetAttributeSetAttribute: '',
  RemoveAttributeSetAttribute: '',
  GetMeasurementUnits: '',
  SaveMeasurementUnits: '',
  ManageMeasurementUnits: '',
  AttachProcessFormToEnquiry: '',
  SaveFeedback: '',
  GetEnquiryFeedback: '',
  GetVariantEnquiryFieldCompareView: '',
  GetUserProductEnquiryAllStatusCount: '',
  GetEnquiryAttachments: '',
  saveEnquiryFeedbackFile: '',
  UploadAttachement: '',
  DeleteAttachment: '',
  GetFormFieldDetails: '',
  TablesWithColumnsList: '',
  SaveModifyFormMapping: '',
  formArticleMappingList: '',
  GetFormProcess: '',
  GetFormFieldCategoryWithSubScales: '',
  manageFormArticleMapping: '',
  validateFormArticleMapping: '',
  SavEnquiryChecklistStatus: '',
  AddUpdateTree: '',
  DeleteTree: '',
  SaveModifyArticleAttributeMapping: '',
  ValidateArticleAttributeIdentifier: '',
  ValidateArticleAttributeMapping: '',
  GetArticleAttributeList: '',
  ManageArticleAttributeMapping: '',
  GetEnquiryFormFieldValue: '',
  SaveEnquirySession: '',
  CopyFormSection: '',
  GetSumVariantsValue: '',
  ValidateEnquiyVariantFields: '',
  DownloadCandidateSummaryReport: '',
  GetEnquiryStatusUserSetting: '',
  SaveEnquiryFormFieldsByMapping: '',
  ChangeFormCreatorSequence: '',
  AddModifyCategoryAttributeSequence: '',
  GetCategoryAttributeSequence: '',
  GenerateFormWorkflowJson: '',
  UpdateSectionFieldOptionSequences: '',
  GetDomianFormTypes: '',
  SaveOptionMediaFile: '',
  ValidateCategoryImport: '',
  CategoryImport: '',
  ValidateAttributeImport: '',
  ImportExportForms: '',
  ImportExportAttributes: '',
  AttributeImport: '',
  GetFormStatus: '',
  CopyFormModuleStatus: '',
  SaveFormStatus: '',
  ManageFormStatus: '',
  CopyAttributeSetAttributes: '',
  DropDownList: '',
  CheckDuplicateKeyName: '',
  GetLanguageTranslations: '',
  SaveKeylangMapping: '',
  GetAttributeReport: '',
  GetFormVersions: '',
  CreateFormVersion: '',
  UpdateLocalizatinKeys: '',
  PublishFormAndWorkflows: '',
  CopyFormSectionField: '',
  GetCompareVarientAttribute: '',
  GetEnquiryAttributeVariantFlag: '',
  GetRoles: '',
  DeleteRole: '',
  SaveRole: '',
  CopyEnquiryAttribute: '',
  GetFormType: '',
  SaveFormType: '',
  ManageFormType: '',
  GetRejectedReason: '',
  DownloadVariantTemplate: '',
  UploadVariantDataFile: '',
  GetVariantTemplateUploadHistory: '',
  GetEnquiryContributions: '',
  UploadPhoto: '',
  GetFormViewTypes: '',
  GetFormListByFormTypeCode: '',
  GetUserFormDasboardEnquiresStatusCount: '',
  SaveEnquiryAttachment: '',
  GetBouncebkReport: '',
  SaveUserResilienceAssessment: '',
  GetAnthemReport: '',
  GetThirdPartyServiceURL: '',
  GetAnthemPDFDownloadReport: '',
  UpdateAnthemPDFReportViewed: '',
  DownloadZipViewedAnthemPDFReport: '',
  ManageFormModule: '',
  SaveFormModule: '',
  GetFormModule: '',
  AddUserCoolingHistory: '',
  triggeruserdataqueue: '',
  checkIfDomainIsParentDomain: '',
  GetUserCodeByEnquiryCode: '',
} as const;

export const moduleStatus = {
  GetModules: '',
  GetModuleStatus: '',
} as const;

/**
 * Four keys have a twin for attributes: Actions and AttributeActions, GetWorkflowGroups and
 * GetAttributeWorkflowGroups, CreateNewWorkflowGroup and CreateNewAttributeWorkflowGroup,
 * CopyWorkflowVersionGroup and CopyAttributeWorkflowVersionGroup. Code that serves both kinds has
 * to choose between the twins at each of these steps, since the word stands in a different place
 * each time.
 */
export const workflow = {
  WorkflowList: '',
  WorkflowTypeList: '',
  AddModifyWorkflow: '',
  RemoveWorkflow: '',
  ActivateDeactivateWorkflow: '',
  WorkflowConditionTypeList: '',
  SaveWorkflowMapping: '',
  WorkflowMappingList: '',
  WorkflowActionTypeList: '',
  GetWorkflowActions: '',
  GetWorkflowConditions: '',
  GetWorkflowConditionLogics: '',
  SaveWorkflowAction: '',
  SaveCalculationRuleParamLogic: '',
  GetCalculationRuleParamLogic: '',
  GetWorkflowActionOnFields: '',
  SaveWorkflowActionOnFields: '',
  SaveWorkflowCondition: '',
  ManageWorkflowActionOnFields: '',
  RemoveWorkflowActionCondition: '',
  RemoveRuleLogicCondition: '',
  RemoveWorkflowAction: '',
  RemoveRuleLogic: '',
  GetRoles: '',
  Actions: '',
  AttributeActions: '',
  GetAssignmentActivity: '',
  GetWorkflowGroups: '',
  GetAttributeWorkflowGroups: '',
  CreateNewWorkflowGroup: '',
  CreateNewAttributeWorkflowGroup: '',
  CopyWorkflowVersionGroup: '',
  CopyAttributeWorkflowVersionGroup: '',
  GetReferencePoints: '',
  GetEvents: '',
  SaveEscalation: '',
  SaveCalculationRule: '',
  GetEscalations: '',
  GetCalculationRules: '',
  ManageEscalationActions: '',
  ManageCalculationRuleActions: '',
  GetCommunicationModes: '',
  GetEventCommunicationModeTemplates: '',
  CopyWorkflowAction: '',
  GetWorkflowUserSetting: '',
  AddModifyWorkflowUserSetting: '',
  ManageWorkflowUsersetting: '',
  CheckIsWorkflowActionCopied: '',
} as const;

/**
 * getKeysData and getKeysDataForExcel are separate entries, so an export has its own key and isn't
 * an option of the list. localizationVendor, the next group, shares no key with this one.
 */
export const localization = {
  getKeyCategoriesList: '',
  manageKeyCategory: '',
  getModulesList: '',
  getModuleMapPagesList: '',
  getDomainLanguageMapping: '',
  managePageMapping: '',
  getKeysData: '',
  getKeysDataForExcel: '',
  manageLocalization: '',
  getLocalization: '',
  importKeyLanguagesData: '',
  getPublishResourceFile: '',
  getLanguageSubscribers: '',
  getJsonDataForZipFile: '',
  getDomainHierarchy: '',
  deleteKeys: '',
  getExistingKeyNames: '',
  getSampleExcelFile: '',
  getAnalysisResponse: '',
} as const;

export const localizationVendor = {
  getKeysDashboard: '',
  getKeysTranslation: '',
  getLanguageAccessRights: '',
  updateCurrentKeyStatus: '',
  setKeysStatusToPublish: '',
  manageUserLocalziationAccountSettings: '',
  getUserLocalizationAccountSettings: '',
  deleteUserLocalizationAccountSettings: '',
  validateCurrentAction: '',
} as const;

/**
 * The keys look regular, with get, manage, delete and changeStatus in front, but the rest varies
 * in case and order. It is getCalendarHolidayMappingData but manageCalendarHolidaymapping, and
 * manageDomainYearMapping but changeStatusYearDomainMapping. A key put together from a verb and a
 * noun may therefore not exist. getYears and getYearsList, or getWeekDays and getWeekDaysList, are
 * separate entries as well.
 */
export const calendarManagement = {
  getYearsList: '',
  getMonthsList: '',
  getWeekDays: '',
  getWeekDaysList: '',
  getDaysList: '',
  getHolidaysList: '',
  getHolidaysData: '',
  manageHolidays: '',
  deleteHolidays: '',
  getDomainYearMapping: '',
  manageDomainYearMapping: '',
  deleteDomainYearMapping: '',
  getCalendarsList: '',
  getCalendars: '',
  manageCalendars: '',
  deleteCalendars: '',
  manageCalendarHolidaymapping: '',
  getCalendarHolidayMappingData: '',
  deleteCalendarHolidayMappingData: '',
  getShiftsList: '',
  getCalendarShiftMapping: '',
  manageCalendarShiftMapping: '',
  deleteCalendarShiftMapping: '',
  getYears: '',
  manageYear: '',
  deleteYears: '',
  getShits: '',
  manageShift: '',
  deleteShifts: '',
  getHoursList: '',
  getMinutesList: '',
  getSecondsList: '',
  getCalendarusermapping: '',
  manageCalendarusermapping: '',
  deleteCalendarusermapping: '',
  getUseravailability: '',
  manageUseravailability: '',
  deleteUseravailability: '',
  getMonths: '',
  manageMonth: '',
  deleteMonths: '',
  manageWeekDay: '',
  deleteWeekDays: '',
  getCalendarWeekDays: '',
  manageCalendarWeekDays: '',
  deleteCalendarWeekDays: '',
  changeStatusCalendarHolidaymapping: '',
  changeStatusCalendars: '',
  changeStatusCalendarShiftmapping: '',
  changeStatusCalendarUsermapping: '',
  changeStatusCalendarWeekDays: '',
  changeStatusHolidays: '',
  changeStatusShifts: '',
  changeStatusUseravailability: '',
  changeStatusYearDomainMapping: '',
} as const;

/**
 * Communication has GetUserUnsubscription and SetUserUnsubscription, which are other entries than
 * the ones for audiences here. Check which of the two lists a page works on before reusing a key.
 */
export const useraudianceunsubscription = {
  getUserDetails: '',
  getModulesList: '',
  getUserAudienceUnsubscriptionList: '',
  manageUserAudienceUnsubscription: '',
  deleteUserAudienceUnsubscription: '',
} as const;

export const DomainSettings = {
  Domain: '',
  Package: '',
  ParentDomainObject: '',
  BorrowParentDomainObject: '',
  DomainSwitchValue: '',
  SaveFile: '',
} as const;

/**
 * Switches and settings of a domain are divided between this group and DomainSettings:
 * DomainSwitchValue is a key there, AddModifyDomainSettings a key here. setGetVirtualClassRoom is
 * a single key for reading and writing, so the caller's request has to make the difference.
 */
export const domainSwitch = {
  getCategory: '',
  addModifyDomainSwitch: '',
  setDomainCategoryDetails: '',
  getFieldIdentifier: '',
  setFieldIdentifier: '',
  setGetVirtualClassRoom: '',
  getDomain: '',
  CategoryAndSwitch: '',
  ManageSwitch: '',
  ManageCategory: '',
  AddModifyDomainSettings: '',
  Themes: '',
  SwitchSequence: '',
  videoProviderDropDown: '',
} as const;

export const integration = {
  addModifyIntegration: '',
  getIntegrationList: '',
  deleteactivedeactiveintegration: '',
  getintegrationdetail: '',
  addmodifyintegrationfieldmapping: '',
  getFieldIntegrationDetail: '',
  getSupplierForArtical: '',
  getSupplierForEnquiry: '',
  getSupplierForProductHierarchy: '',
  getSupplierProducts: '',
  addSupplierEnquiryMapping: '',
  deleteRetriveSuppliers: '',
  UpdateFinalizedSupplier: '',
  getCompanyDetails: '',
  getCompanyMaster: '',
  saveCompanyMaster: '',
  GetCombinedSupplierInformation: '',
  getSupplierMasterData: '',
  ExitEmailContact: '',
  GetCombinedContributorInformation: '',
  GetExcelforCombinedContributor: '',
  copyDomainIntegrations: '',
} as const;

/**
 * `cmworkplace` and `CMWorkplace` are two constants that differ only in case; the other one has
 * just the two keys for notifications. Within this group the wording changes between header,
 * Header and Head, as in addmodifyheader, getHeaderMasterData and validateHeadMasterData, so take
 * the keys over letter by letter.
 */
export const cmworkplace = {
  addmodifycategory: '',
  getCategoryList: '',
  ActivateDeactivateCategory: '',
  addmodifyfolder: '',
  addmodifyuserfolder: '',
  getFolderList: '',
  getHeaderList: '',
  ActivateDeactivateHeader: '',
  getHeaderMasterData: '',
  addModifyHeaderMaster: '',
  manageHeaderMasterData: '',
  availableCMWorkplaceSequenceNumber: '',
  validateHeadMasterData: '',
  getMessageMasterData: '',
  addModifyMessageMasterData: '',
  manageMessageMasterData: '',
  validateMessageMasterData: '',
  getMessageMaster: '',
  GetAvailableSequence: '',
  CheckHeaderExists: '',
  CheckHeaderSequenceExists: '',
  addmodifyheader: '',
  ActivateDeactivateMessageMaster: '',
  validateCategory: '',
  CheckMessageMasterExists: '',
  CheckMessageMasterSequenceExists: '',
  addmodifymessagemaster: '',
  activateDeactivateFolder: '',
  manageCMCredential: '',
  saveCMCredential: '',
  getFolderTemplateMappingDetails: '',
  getCMCredentials: '',
  saveFolderTemplateMapping: '',
  manageFolderTemplateMapping: '',
  getUserList: '',
  validatefolder: '',
  getcmworkplacecategories: '',
  getcmworkplaceFolders: '',
  NotificationList: '',
  setTodo: '',
  deleteMessage: '',
  validateSequence: '',
  userList: '',
} as const;

/**
 * This group and checklist, below, run in parallel, with ChecklistGroup where the other has
 * Checklist. getGatewayDetails and getAvailableSequenceNumber are the same in both, and there the
 * compiler can't tell a mistaken import.
 */
export const checkListgroup = {
  getChecklistGroupDetails: '',
  saveChecklistGroup: '',
  deleteChecklistGroup: '',
  getGatewayDetails: '',
  activateDeactivateChecklistGroup: '',
  getAvailableSequenceNumber: '',
  validateChecklistGroupSequence: '',
  validateChecklistGroupIdentifier: '',
  manageChecklistGroup: '',
} as const;

export const gateway = {
  getGatewayList: '',
  deletegateway: '',
  addmodifygateway: '',
  GetAvailableGatewaySequence: '',
  CheckSequenceExists: '',
  ActivateDeactivateGateway: '',
  CheckGatewayNameExists: '',
  GatewayChecklistsData: '',
} as const;

/**
 * getchecklist is written in small letters, unlike getChecklistStatus beside it. Unlike
 * checkListgroup, this group also has keys for a status and for uploading a template.
 */
export const checklist = {
  getchecklist: '',
  saveChecklist: '',
  deleteChecklist: '',
  getGatewayDetails: '',
  activateDeactivateChecklist: '',
  getAvailableSequenceNumber: '',
  validateChecklistSequence: '',
  validateChecklistIdentifier: '',
  getChecklistStatus: '',
  uploadTemplate: '',
  manageChecklist: '',
} as const;

/**
 * Both keys also exist in UserMaster. They are repeated and not referred to, so a path for the
 * lists has to be entered in each group that needs it.
 */
export const MoveModifyUserMaster = {
  getUserMasterList: '',
  getUserMasterDataList: '',
} as const;

/**
 * The plain keys are in the plural and their partners with Data in the singular: attributes and
 * attributeData, enquiryAttributes and enquiryAttributeData, articleAttributes and
 * articleAttributeData. enquiryVariantAttributes has no such partner, so code that goes through
 * the kinds in pairs has to leave it out.
 */
export const attributemanagement = {
  getMappingList: '',
  addModifyMapping: '',
  manageMapping: '',
  validateSequence: '',
  getSequence: '',
  getLevelList: '',
  getTreeData: '',
  getAttributeSet: '',
  addModifyPHAttributeMeasurementUnit: '',
  getProductBasedAttributeList: '',
  validateProductMapping: '',
  attributes: '',
  attributeData: '',
  enquiryAttributes: '',
  enquiryAttributeData: '',
  articleAttributes: '',
  articleAttributeData: '',
  enquiryVariantAttributes: '',
  GetAttachedAttributeSetWorkflow: '',
} as const;

export const bulkCourseImport = {
  uploadCourseImportFile: '',
  uploadLPImportFile: '',
} as const;

export const bulkFeedbackImport = {
  uploadFeedbackImportFile: '',
} as const;

export const scoreCard = {
  uploadScoreCardImportFile: '',
  GetScoreCard: '',
  ScoreCardFile: '',
} as const;

export const bulkFaqImport = {
  uploadFaqImportFile: '',
} as const;

/**
 * ActivateMapping and DeActivateMapping are two keys, whereas gateway has one,
 * ActivateDeactivateGateway, for both directions. So here the direction lies in the choice of the
 * entry and not only in the request.
 */
export const costmanagement = {
  addModifyPriceType: '',
  addModifyProductOrService: '',
  addModifySKU: '',
  priceTypeList: '',
  productOrServiceList: '',
  sKUList: '',
  managePriceType: '',
  manageProductOrService: '',
  getCalculationParameter: '',
  saveCalculationParameter: '',
  saveCalculationParameterData: '',
  manageCalculationParameter: '',
  manageSKU: '',
  validateIdentifier: '',
  validateProductCost: '',
  productOrServiceHierarchy: '',
  managecostmapping: '',
  GetLISKUMapping: '',
  GetLISKUMappingbyId: '',
  DeleteMapping: '',
  ActivateMapping: '',
  DeActivateMapping: '',
  GetAudience: '',
} as const;

/**
 * Two families share this group: mappings of the user master and mappings of objects. Their keys
 * aren't formed alike. The first has ManageUserMasterAttributeMapping, the second plain
 * AttributeObjectMapping, and the word Usermaster loses its capital M in the keys that begin with
 * Delete and ActiveInactive.
 */
export const userMasterAttribute = {
  ManageUserMasterAttributeMapping: '',
  GetUserMasterAttributeMappingData: '',
  DeleteUsermasterAttributeMapping: '',
  ActiveInactiveUsermasterAttributeMapping: '',
  ModuleObjectList: '',
  AttributeObjectMapping: '',
  GetAttributeObjectMapping: '',
  DeleteAttributeObjectMapping: '',
  ActiveInactivAttributeObjectMapping: '',
  GetAttributeData: '',
} as const;

/**
 * Four kinds of data each have three keys: AddModify, Get and ActivateDeactivate. Three of the Get
 * keys end in List, but GetDataCategoryRuleMapping doesn't. ValidateIdentifier stands alone,
 * without a kind in its name.
 */
export const Recommendation = {
  AddModifyDataCategory: '',
  GetDataCategoryList: '',
  AddModifyRecommendationRule: '',
  GetRecommendationRuleList: '',
  AddModifyDataCategoryRuleMapping: '',
  GetDataCategoryRuleMapping: '',
  ActivateDeactivateDataCategory: '',
  ActivateDeactivateRecommendationRule: '',
  ActivateDeactivateDataCategoryRuleMapping: '',
  AddModifyUserRuleMapping: '',
  ActivateDeactivateUserRuleMapping: '',
  GetUserRuleMappingList: '',
  ValidateIdentifier: '',
} as const;

export const BadgeManagement = {
  BadgeCategory: '',
  DeleteBadgeCategory: '',
  BadgeType: '',
  DeleteBadgeType: '',
  Badge: '',
  DeleteBadge: '',
} as const;

/**
 * manageUserAssignmentSubmission and ManageAssignmentSubmissionDelete are separate keys, so
 * deleting a submission isn't a mode of the first. removeFile and deleteAssignmentAttachment are
 * likewise two entries.
 */
export const assessAssignmentModule = {
  getTopicHierarchies: '',
  getUserViewAssignments: '',
  saveFile: '',
  manageUserAssignmentSubmission: '',
  getAssignmentsCategory: '',
  manageAssessAssignment: '',
  getDocumentType: '',
  getReviewViewAssignment: '',
  manageUserAssignmentStatus: '',
  getAssignmentCount: '',
  getAssignment: '',
  documentType: '',
  topicListDetails: '',
  getMasterTopicName: '',
  getTrainingCategory: '',
  ManageAssignmentSubmissionDelete: '',
  manageUserAndAssignmentMapping: '',
  removeFile: '',
  deleteAssignmentAttachment: '',
  trainingListDetails: '',
  getCatalougeTopicHierarchies: '',
  SaveVimeoFile: '',
  VimeoDeleteVideo: '',
} as const;

export const Survey = {
  surveyList: '',
  updateEnquiryStatus: '',
} as const;

/**
 * The word in the middle is written in two ways: getAdditonalFieldMappingConfiguration and
 * manageAdditonalFieldMappingConfiguration, but deleteAdditionalFieldMappingConfiguration. A key
 * made from another by changing the verb would not exist. Tests of a connection have a general
 * key, testconnection, beside those for single kinds, and where two versions exist, V2 comes at
 * the end of the key and not at the start as in assessModule.
 */
export const UserImportConfiguration = {
  testconnection: '',
  testSqlConnection: '',
  testRestApiConnection: '',
  testSoapConnection: '',
  getRegExColumns: '',
  getMasterEntityColumns: '',
  getMasters: '',
  importBasicDetailsConfiguration: '',
  getBasicDetailsConfiguration: '',
  getUplaodTypeMasters: '',
  getFieldMappingConfiguration: '',
  getSystemColumns: '',
  manageFieldMappingConfiguration: '',
  getAdditonalFieldMappingConfiguration: '',
  manageAdditonalFieldMappingConfiguration: '',
  getFieldDependencyConfiguration: '',
  manageFieldDependencyConfiguration: '',
  deleteAdditionalFieldMappingConfiguration: '',
  deleteFileImportDetails: '',
  getUserDetailsExemptedUsers: '',
  manageUserDetailsExemptedUsers: '',
  deleteUserDetailsExemptedUsers: '',
  getAllDomains: '',
  manageUserDetailsImportConnectionDetails: '',
  getUserDetailsImportConnectionDetails: '',
  getUserDetailsImportConnectionTypes: '',
  deleteUserDetailsImportConnectionData: '',
  deleteFieldMappingConfiguration: '',
  getConfigurationSchedulers: '',
  getUserDetailsConfigurationList: '',
  manageUserImportConfiguration: '',
  getFileConfigurationScheduledTimeList: '',
  testDarwinboxApiConnection: '',
  testDarwinboxApiConnectionV2: '',
  getDateFormatList: '',
  testAdrenalinApiConnection: '',
  getDomainList: '',
} as const;

/**
 * Creating and changing have separate keys, saveScheduler and editScheduler, and so do switching
 * on and off. Other groups fold such pairs into one AddModify or ActivateDeactivate key, so code
 * taken over from them has to be split here.
 */
export const adminScheduler = {
  getListOfSchedulers: '',
  getRequiredData: '',
  getSchedulerData: '',
  saveScheduler: '',
  saveSchedulerCondition: '',
  removeSchedulerCondition: '',
  editScheduler: '',
  removeScheduler: '',
  activateScheduler: '',
  deactivateScheduler: '',
} as const;

export const CertificateManagement = {
  manageCertificate: '',
  saveFile: '',
  deleteCertificate: '',
} as const;

export const ActivateDeactivateUser = {
  userActiveDeActive: '',
  UpdateUserdetails: '',
  ActiveDeActiveUserBulkImport: '',
} as const;

export const ControlSetting = {
  controlSettingTypeList: '',
  addModifyControlSettingType: '',
  ManageControlTypeSetting: '',
  availableControlSettingSequence: '',
  validateControlSettingSequence: '',
  validateControlSettingIdentifier: '',
  controlSettingsList: '',
  allowDisallowSettings: '',
} as const;

/**
 * Two keys differ only in their ending: manageDatasourceAndConnectionType and
 * manageDatasourceAndConnectionTypeMapping. An editor that completes the shorter one gives a valid
 * entry, so read to the end of the word.
 */
export const DataSourceAndConnectionTypeMapping = {
  getConnectionTypeList: '',
  getDatasourceAndConnectionTypeMappingList: '',
  manageDatasourceAndConnectionTypeMapping: '',
  manageDatasourceAndConnectionType: '',
} as const;

export const budgetMangement = {
  ModuleObjectList: '',
  getBudgetDetails: '',
  addModifyBudget: '',
  getYearlyBudgetDetails: '',
  addModifyYearlyBudget: '',
} as const;

export const ExcelFile = {
  trainingCalender: '',
} as const;

/**
 * Feedback and Feedbacks are two entries, one letter apart. ManageAPTask and ManageActionPlan are
 * also separate, and DeActivateArticle isn't the same key as ApproveArticleDeActivation: a request
 * and its approval are kept apart.
 */
export const DeActivation = {
  DeActivationRequests: '',
  ImportArticle: '',
  DeActivateArticle: '',
  Articles: '',
  DeActivationRequestDetails: '',
  CheckArticleValidationImport: '',
  CheckArticleValidity: '',
  UpdateArticleDeActivationRequest: '',
  APDetails: '',
  ManageAPComment: '',
  ManageAPTask: '',
  ManageActionPlan: '',
  ApproveArticleDeActivation: '',
  RejectArticleDeActivation: '',
  Feedback: '',
  AddTactic: '',
  Feedbacks: '',
  GetResPerson: '',
  copyActionPlan: '',
  UserDetails: '',
  SubsidiaryDetailsReport: '',
  sendReportByMail: '',
} as const;

/**
 * The group and its first key have the same name, so that entry is read as
 * `Prerequisite.Prerequisite`. Without the second part it is an object and not a path.
 */
export const Prerequisite = {
  Prerequisite: '',
  PrerequisiteDetails: '',
  PrerequisiteObject: '',
  UserPrerequisite: '',
  ManagePrerequisites: '',
  PrerequisiteObjectDetails: '',
} as const;

/**
 * exportSAP belongs to this group; exportToSAP is a key of the group that is exported under the
 * name `export`. Neither refers to the other.
 */
export const userDashboard = {
  dashboardDetails: '',
  AccessRightForModule: '',
  ProposalRequestDetails: '',
  ProposalRequestReport: '',
  PHSubsidiaryWiseReport: '',
  UserTrackerDetails: '',
  exportSAP: '',
  GetActionPlanReport: '',
  ActiveSubsidiaries: '',
  GetNewArticleReport: '',
  GetArticleFlagReport: '',
  GetTrackUserDashboard: '',
  GetDashBoardQuickViewData: '',
  GetRegionDropdownList: '',
  PHForDashboard: '',
  GetSubsidiariesByUser: '',
  GetValidUserList: '',
  UpdateUserDashboardTracker: '',
  GetTotal_ArticleWithRegion: '',
  GetUserCurrencyBySubsidiary: '',
  GetYearMonthData: '',
} as const;

/**
 * An ending decides between a general key and one for a subsidiary: SubmitUserSelection and
 * SubmitUserSelectionForSubsidiary. It isn't simply appended everywhere, as
 * GlobalProductHierarchyTree and GlobalProductHierarchyForSubsidiary show.
 */
export const CMTree = {
  ProductHierarchyTree: '',
  GlobalProductHierarchyTree: '',
  ProductHierarchyOperation: '',
  LockUnlockLevel: '',
  NewProductHierarchyTree: '',
  SubmitUserSelection: '',
  SubmitProductHierarchyStatus: '',
  ProposedProductHierarchyTree: '',
  ProductHierarchyVersion: '',
  LocalProductHierarchyTree: '',
  CombineLevels: '',
  ProposedHierarchyForSubsidiary: '',
  GlobalProductHierarchyForSubsidiary: '',
  CombinedProductHierarchy: '',
  ProductHierarchyChangeRequest: '',
  UpdateUserTracker: '',
  SubmitUserSelectionForSubsidiary: '',
} as const;

export const CMWorkplace = {
  NotificationCount: '',
  Notification: '',
} as const;

export const createNewPH = {
  regionsData: '',
  GetSubsidiariesListForReport: '',
} as const;

/**
 * The group with the small c. It has three keys of its own and none of the sign-in entries that
 * `Communication` takes over.
 */
export const communication = {
  getGridData: '',
  opearations: '',
  postFile: '',
} as const;

/**
 * `export` is a reserved word, so no constant can be declared under that name. The group therefore
 * gets a local name, which is of use only inside this module.
 */
const exportGroup = {
  exportToExcel: '',
  exportToSAP: '',
} as const;
/**
 * An export list may give a reserved word as the outside name, which a declaration can't. Readers
 * with a namespace import write `ApiConstant.export.exportToExcel`, since a property may have such
 * a name. A named import has to rename it, as in `import { export as exportPaths }`. Searching for
 * exportGroup doesn't find these readers.
 */
export { exportGroup as export };

export const ReminderEmailLogReport = {
  ReminderLogReport: '',
} as const;

/**
 * addModify, modifyStatusandDelete and saveFile are also keys of splashModule, so for them only
 * the import tells consent from splash. The keys Consent and ActionOnConsent stand in
 * widgetsModuleKeys.
 */
export const consentModule = {
  addModify: '',
  consentList: '',
  modifyStatusandDelete: '',
  languageListDetails: '',
  saveFile: '',
} as const;

export const pointsAnimation = {
  getpoints: '',
} as const;

export const LearninghoursIndividualReport = {
  UserLearningHours: '',
} as const;

/**
 * RequestForAdmin and RequestForUser are two entries for the two sides of one matter, and
 * DataRequest and ManageDataRequest two more. Check the caller's role before choosing.
 */
export const UserDataConfiguration = {
  IdentifierListDetails: '',
  addModifyUserDataConfig: '',
  UserDataConfigurationList: '',
  modifyStatusandDelete: '',
  RequestForAdmin: '',
  ApproveUserRequest: '',
  DataRequest: '',
  RequestForUser: '',
  ManageDataRequest: '',
} as const;

/**
 * Enroll is a key here, while the written-out address for enrolling from the catalogue is
 * generic.catalogue_enroll. The two aren't linked.
 */
export const Provider = {
  providerList: '',
  providerDropDown: '',
  ProviderContent: '',
  RequestList: '',
  Approve: '',
  Enroll: '',
  PrivacyAccept: '',
} as const;

export const UserFormDashboardSettings = {
  UserFormDashboardSettingsList: '',
  AllowDisallowUserFormDashboardSettings: '',
  GetUserFormData: '',
  UploadPhoto: '',
  SaveEnquiryScreeningData: '',
  GetUserFormDashboardSettingParamValue: '',
  SaveUserFormDashboardSettingParamValue: '',
  GetUserDashboardDateFilters: '',
} as const;

/**
 * Excel and PDF have separate keys: GetErrorDetailsDataExcel and GetErrorDetailsDataPdf,
 * getBusinessHierarchyExcel and getBusinessHierarchyPdf. homeCalendar.downloadCalendar, by
 * contrast, has one path for both formats. The first letter changes from get to Get between the
 * pairs, so a key can't be formed by exchanging only the middle part.
 */
export const preconfig = {
  LanguageDetails: '',
  GetProductHierarchyType: '',
  GetMetricPrefixType: '',
  GetTimeZoneList: '',
  GetDateFormateList: '',
  GetCurrencyCultureList: '',
  GetSubsidiaryList: '',
  GetErrorDetailsDataExcel: '',
  GetErrorDetailsDataPdf: '',
  UpdateConfigurationDetails: '',
  GetSubsidiaryConfigurationDetails: '',
  GetStatusforReports: '',
  DownloadExcelForBusinessHierarchy: '',
  ValidateBusinessHierarchy: '',
  getBusinessHierarchyExcel: '',
  getBusinessHierarchyPdf: '',
  SendErrorDetailsDataExcel: '',
  DownloadExcelForRefreat: '',
  LogConfigurationActivity: '',
  ImportReferateUser: '',
  getRefreatMappingExcel: '',
  getRefreatMappingPdf: '',
  ImportData: '',
} as const;

export const EventManagement = {
  EventMasterDetail: '',
  GetEventMasterList: '',
  getEvents: '',
  setEvent: '',
  getEventbyID: '',
  manageEvent: '',
  ObjectList: '',
  GetEventDownloadPath: '',
  UploadEventDetails: '',
} as const;

export const LIDefaultImage = {
  LIDefaultImage: '',
  ManageLIDefaultImage: '',
} as const;

export const DomainTemplate = {
  ApproveDoaminTemplate: '',
} as const;

/**
 * GetCourseTypes and getCourseTypes are both keys of this group and differ only in the first
 * letter. getCourseLayoutList and GetCourseLayouts are separate as well, and the keys for
 * templates are written Tempalate in manageCourseTempalate but Template in getCourseTemplateList.
 * Anything that compares keys without regard to case would merge the first pair into one. A key is
 * part of the code that reads it, so renaming one means changing its readers in the same step.
 */
export const CourseAuthoring = {
  GetCourseTypes: '',
  GetCourses: '',
  GetCourseTemplates: '',
  ManageCourses: '',
  SaveCourse: '',
  getCourseLayoutList: '',
  manageCourseLayout: '',
  saveCourseLayout: '',
  getCourseTypes: '',
  GetLayoutGroups: '',
  GetCourseSections: '',
  SaveCourseSection: '',
  GetCoursePages: '',
  GetCourseLayouts: '',
  SaveCoursePage: '',
  getCourseTemplateList: '',
  manageCourseTempalate: '',
  saveCourseTempalate: '',
  saveFile: '',
  UploadAttachment: '',
  manageCourseSection: '',
  manageCoursePage: '',
  DownloadCoursePackage: '',
  RequestCoursePackageZip: '',
  PackageFileUpload: '',
  LayoutImageFileUpload: '',
  ChangeCourseAuthoringSequence: '',
  DuplicateSectionPages: '',
  CopyCourse: '',
  GetCourseStatusCount: '',
  ConvertPDFPagetoCourse: '',
  GetAssignedDoaminLayouts: '',
  AssignDomainCourseLayout: '',
  GetAssignedDoaminTemplates: '',
  AssignDomainCourseTemplate: '',
  GetVideoOptions: '',
  GetCourseResumeOptions: '',
  SaveCourseLayoutGroup: '',
  GetCourseLayoutGroupList: '',
  ManageCourseLayoutGroup: '',
  ShowCoursePagePreview: '',
  GenerateCoursePackage: '',
  CopyDomainCourseLayouts: '',
  PublishCoursePackage: '',
  SaveAreaCoordinate: '',
  UploadEngine: '',
  GetH5PServiceURL: '',
  ValidateCoursePagesFormData: '',
  ManageCourseResourceAttachments: '',
  DownloadQuestionBulkTemplate: '',
  ImportQuestionBulk: '',
  UploadBulkQuestions: '',
  JsonFileList: '',
  JsonFileProperty: '',
  GetFieldPropertyMapping: '',
  ManageFieldPropertyMapping: '',
  InsertCourseReviewers: '',
  UpdateCourseStatus: '',
  ManageCourseButtons: '',
  GetCourseStatusActionHistory: '',
  GetJsonFileProperties: '',
  SaveJsonFileProperty: '',
  ManageJsonFileProperty: '',
  GetDataTypes: '',
  GetCourseEngineJSFiles: '',
  ManageCourseEngineJSFile: '',
  SaveCourseEngineJSFile: '',
  SaveCourseEngineJSONObject: '',
  ManageCourseEngineJSONObject: '',
  SaveCourseLanguage: '',
  CopyCourseLanguage: '',
  GetCourseLanguages: '',
  SaveLanguageData: '',
  SaveCoursePagesData: '',
  SaveCourseAudioSetting: '',
  GetCourseAudioSettings: '',
  GetCourseCommonSettings: '',
  SaveCourseCommonSetting: '',
  SavePageFormData: '',
  ManageCourseCommonSetting: '',
  ManageCourseAudioSetting: '',
  SaveCourseLanguageAudioSetting: '',
} as const;

export const AssetRepository = {
  AddModifyLIImageMapping: '',
  GetLIImageList: '',
  ManageLIImage: '',
  GetAssetRepositoryConfig: '',
  AddModifyAssetRepositoryMapping: '',
  ManageAssetRepositoryConfig: '',
  GetPixabayImages: '',
  GetShutterStockImages: '',
  GetPexelsImages: '',
  GetUnsplashImages: '',
  GetIntegrationPlatformFilters: '',
  AssetUploadFile: '',
} as const;

/**
 * GetForumList, GetForumLists and GetForumAdminLists are three entries, the first two a single
 * letter apart. ManageForumPosts, GetForumPostsList and GetPostsByForumId concern posts, so the
 * word Forum in a key doesn't mean that it deals with a forum itself.
 */
export const forum = {
  GetUserWithAccess: '',
  ManageUserWithAccess: '',
  GetForumFlagDetails: '',
  ManageForumActivity: '',
  GetForumDeleteDetails: '',
  ManageUserInterest: '',
  GetUserInterest: '',
  saveFile: '',
  ManageForumPosts: '',
  GetForumPostsList: '',
  DeletePostRequest: '',
  GetForumList: '',
  ManageForum: '',
  getAllFlags: '',
  PostAction: '',
  AnswerAction: '',
  ManageForumPostAnswers: '',
  GetPostsByForumId: '',
  ValidateForumPost: '',
  GetForumLists: '',
  GetForumAdminLists: '',
  GetForumPostsEditList: '',
  GetForumUserList: '',
  InviteMembers: '',
  GetDeleteFlagPostsList: '',
} as const;

/**
 * `Comment` is also the name of a type that browsers define for comment nodes. A module that
 * imports this constant by name can't reach the browser's one under the plain name any more; with
 * the namespace import, as `ApiConstant.Comment`, the two stay apart.
 */
export const Comment = {
  SaveComment: '',
  SaveCommentReference: '',
  SaveCommentAttachemnt: '',
  SaveCommentUserFlag: '',
  SaveCommentUserLike: '',
  GetUserComments: '',
  DeleteComment: '',
} as const;

/**
 * The key has a small c, unlike the constant and unlike the key PanelConfiguration in
 * homeModuleLXP.
 */
export const PanelConfiguration = {
  Panelconfiguration: '',
} as const;

/**
 * Order and OrderStatus recur from paymentgateway. Code that moves between the two groups goes on
 * compiling for these keys, so compare the paths and not only the names.
 */
export const RazorPay = {
  RazorpayOrder: '',
  PaymentLog: '',
  ObjectParameterValue: '',
  isPaymentDone: '',
  GetPaymentGatewayLog: '',
  Order: '',
  OrderStatus: '',
  RazorpayCapture: '',
} as const;

/**
 * Four keys have a partner with Manage in front: Scorecard, Information, Attendance and Feedback.
 * MileStone has one too, but there the capital S is lost: ManageMilestone. RoleMaster and SaveFile
 * have none.
 */
export const LPCreation = {
  MileStone: '',
  RoleMaster: '',
  ManageMilestone: '',
  Scorecard: '',
  ManageScorecard: '',
  Information: '',
  ManageInformation: '',
  SaveFile: '',
  Attendance: '',
  ManageAttendance: '',
  Feedback: '',
  ManageFeedback: '',
} as const;

export const TextToSpeech = {
  AvailableVoices: '',
  Synthesize: '',
  TextTranslate: '',
  SaveTranslateOptions: '',
  GetTranslateOptions: '',
} as const;

export const Simulator = {
  UserAttribute: '',
  UserAttributeCount: '',
  UserRecommendedLIs: '',
} as const;

/**
 * Many groups have a key saveFile. FileStore sends to the one in userProfile, so a change to this
 * entry has no effect on what goes out with a form.
 */
export const MediaUploader = {
  saveFile: '',
  CreateMediaUploader: '',
  GetMediaUploader: '',
} as const;

export const DigitalSignatureConfiguration = {
  GetDigitalSignatureConfList: '',
  ManageDigitalSignatureConf: '',
  SaveDigitalSignatureConfiguration: '',
} as const;

export const LearningRemark = {
  GetLearningRemark: '',
  ManageLearningRemark: '',
  AdminObjectLearningRemark: '',
} as const;

/**
 * Reading, writing and managing have a key each: get, set and manage. LearningScoring and
 * LearningTollGate follow the same pattern, whereas APIConfiguration says addModify where these
 * say set.
 */
export const SFTPConfigurations = {
  getSftpConfiguration: '',
  setSftpConfiguration: '',
  manageSftpConfiguration: '',
} as const;

/**
 * The entry is the place for an operation's path. A key itself must not be put here, because
 * constants that the client reads go into the bundle that browsers load.
 */
export const SecretKey = {
  AddModfiySecretKey: '',
} as const;

export const LearningScoring = {
  getLearningScoring: '',
  setLearningScoring: '',
  manageLearningScoring: '',
} as const;

/**
 * Unlike LearningScoring and LearningTollGate, this group has no key for reading, and its verbs
 * are add and manage. Code shared between the three can't count on the same set of operations.
 */
export const LearningStage = {
  addlearningstage: '',
  managelearningstage: '',
} as const;

export const LearningTollGate = {
  getLearningTollGate: '',
  setLearningTollGate: '',
  manageLearningTollGate: '',
} as const;

export const APIConfiguration = {
  getAPIConfiguration: '',
  addModifyAPIConfiguration: '',
  manageAPIConfiguration: '',
} as const;

export const GamifiedTemplate = {
  addModifyGamifiedTemplate: '',
  saveFile: '',
} as const;

export const DomainTheme = {
  getDomainTheme: '',
  getDomainList: '',
  saveFile: '',
} as const;

/**
 * The state of a game in a learning path isn't part of this group: its address stands in
 * learningpath.GameData.
 */
export const GameManagement = {
  GetGameQuestionList: '',
  AddModifyGameDetails: '',
  ManageGameDetails: '',
  AddModifyGameTemplate: '',
  ManageGameTemplate: '',
} as const;

export const userCertificateList = {
  setUserCertificateData: '',
} as const;

/**
 * The key repeats the spelling of the constant, and both have to be written that way by readers.
 * The entries of `notification`, with their paths under v1/Notification, are a separate group.
 */
export const ArchievedNotifications = {
  GetUserArchievedNotifications: '',
} as const;

/**
 * nodestatus and nodestatusData are two entries. Names that resemble those of b2cIndex are written
 * differently here: recentlyaccessed and bookmarks, against recentAccessed and bookmarked there.
 * So a panel made for one group can't read from the other without a mapping.
 */
export const BranchingModule = {
  GetFormDecisionTree: '',
  timeline: '',
  nodestatus: '',
  getcomment: '',
  nodestatusData: '',
  objectslist: '',
  recentlyaccessed: '',
  mostsearched: '',
  filters: '',
  bookmarks: '',
} as const;
