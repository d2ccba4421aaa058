/**
 * The app's own keys of the browser's storage, beside the session (`enAppSession`) and what the launch pages
 * read, too (`SharedKeys`). The stored names never change: the next version reads what this one stored.
 */

// The organisation, and the look that somebody came with
export const partner = 'tp';
export const domainAddress = 'domainurl';
/** Chosen by its code, in an app for many. */
export const organisation = 'selected_org';
export const organisationLogo = 'organization_logo';
export const organisationPicture = 'organization_cover_img';
export const apiAddress = 'apiurl';
export const apiBase = 'apibaseURL';
export const ownApiBase = 'savedEnvironmentApibaseURL';
export const styleFolder = 'dynamicCSSFolderPath';
export const partnerLogoIsNew = 'thirdPartyLogoDownloadFirstTime';
export const logoIsNew = 'logoDownloadFirstTime';

// The app and its device
export const version = 'LMSver';
export const phoneVersion = 'currentVersion';
export const permissions = 'permissions';
export const language = 'lngCode';
/** "admin" in the administration. */
export const mode = 'mode';
export const teamsPage = 'MSTeamspage';
export const device = 'devicedetails';
export const deviceId = 'deviceId';
/** Dates of changed settings and passwords that have had their effect. */
export const followedChanges = 'followedChanges';
/** Deciphers the server's answers. */
export const replyKey = 'userdomainId';

// Where somebody goes once they are signed in, as other pages of the site say it. Ours say it by `askedPage`.
export const askedPage = 'redirectUrl';
export const askedConsumerPage = 'b2creturnurl';
export const linkedPage = 'deeplinkReturnURL';
export const pageAfterMasterData = 'returnUrl_';
export const pushedPage = 'notificationURL';
export const linkId = 'uniqueID_';
/** This browser has left for the company's sign-in server, and waits for it to send somebody back. */
export const adfsStart = 'adfsStart';
/** In a tab of Microsoft Teams: whoever has signed out there comes in when they ask for it. */
export const staysOut = 'staysOut';
/** "true" for whoever gave up a new password: the sign-in page opens. */
export const leftPasswordPage = 'IsForgotPasswordPage';

// What was shown to the learner, or typed
export const mobileReminder = 'QMYMobileNumberShowed';
export const formerMobile = 'oldmobnumber';
export const feedbackList = 'isFeedbackShown';
export const splash = 'SplashShowed';
export const newsSeenOn = 'notificationDateTime';
export const newsIsSeen = 'notificationFirstClick';
export const search = 'globalSearch';
export const searchedWords = 'searchKeyword';
export const administrationSearch = 'searchKey';
export const screenPicture = 'screen-shot';
export const picturedPage = 'currentpath';

// The way to what somebody learns
/** The learning path that somebody is on, for other pages of the site: ours go by their addresses. */
export const path = 'launchedFromLP';
export const course = 'courseId';
export const coursePage = 'coursedetailsID';
export const topic = 'currenttopicId';
export const trailMode = 'breadcrumUrlData';
/** "true" on a page that another module has led to, and that module's page. */
export const cameFromModule = 'islaunchfromextmodule';
export const modulePage = 'url_ext';
