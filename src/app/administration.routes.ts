/*
 * Turns a plain list of page paths into redirect routes that lead under /approot. The addresses
 * text is cut at its white space, each piece goes through toAdministration, and three routes
 * written out by hand follow, because their target differs from their own path. The router gets
 * the result from app.routes.ts, which loads it under an empty path after its named routes and
 * just before '**'. A path that an earlier route there already matches therefore doesn't get as
 * far as this list, and one that is missing here ends at /404.
 */
import type { Route, Routes } from '@angular/router';

/** Pages of the administration area, which older links and e-mails address without its prefix. */
const addresses = `
  listcatalogue shoppingcart schedulerlist addmodifyscheduler/:schedularcode provider
  launchscorm launchscorm/:courseId/:Offline/:offlineCourseURL badgemanagement/ruleconfig
  launchmedia classroomtraining/addmodifytraining
  classroomtraining/tmsadminview/:trainingBatchID classroomtraining/admintemplate/:templateId
  classroomtraining/templatelist bulkcourseimport bulkfeedbackimport bulkfaqimport
  addmodifycourse/:Ref_Course_ID coursesearch addmodifytopic modifycoursestatus/:courseListData
  audiencemanagement ruleconditionmanagement adminsupport updatecoursestatusdetails
  registrationcontactusreport addmodifybanner/:refBannerID modifydeletebanner
  addmodifysplash/:Ref_Splash_ID modifydeletesplash splashreport splashindividualreport
  splashorgreport addmodifycategory addmodifyvenue/:venueDetailID venuelist
  addmodifytrainingname venueuploadexcel assignaudiencerule assigncouponrule lnatrainingadd
  lnaroletraining lnauploadexcel annualdeclaration learningpath/addmodify/:lpId lnareport
  feedbackadmin learningpath/list surveyquestionbank annualreport learningpath/searchuser
  learningpath/assignlp/:param tmsuploadexcel faqadmin/addmodifyquestion/:faqID faqadmin/faqlist
  faqadmin/faqlist/:status faqadmin/importexcel importfeedback importdata assessmentcategory
  assessmentcomplexity unlockassessment addmodifyfaq addmodifylibrary/:Ref_Document_ID
  modifylibrarystatus modifylibrarystatus/:status addmodifylibrarytopic documentlist
  menustructure learningpathreport/filter/:type learningpathreport/orgreport
  learningpathreport/summaryreport learningpathreport/usertypewisereport searchtraining
  usersearch tmsassign/:params newsandannouncement/:newsAnnouncIDs newsandannouncementlist
  updatecoursestatus updatecoursestatusforconsistency assignbyimport searchassess
  assess/searchuser assess/assign/:params assess/assignbyexcel searchlp assignlpbyexcel
  comm/apidetails comm/businessrequirement comm/category comm/genevents comm/genmodule
  comm/gentestcases comm/modes comm/senderemails comm/signatures comm/temcatmapp comm/templates
  comm/mailqueues comm/templatekeys comm/audience comm/unsubscription comm/templatelayout
  comm/templateversion comm/templateapproval comm/services comm/servicemanager
  attendanceupload/:batch_Id coursecompliancereport assignmoduletype apprevision
  assigncoursebyexcel searchtrainingattend searchcourse searchlibrary downloadcoursepackage
  kmsassignbyexcel competancytypemanagement competancymanagement proficiencymanagement
  competancyproficiencymapping modulefeedbackimport ojtform ojtexcel
  blendedlearningpath/addmodify/:lpId blendedlearningpath/list
  masterlearningpath/addmodify/:lpId masterlearningpath/list assessment/add
  assessment/edit/:assessid userimport userrelation doorweightcalculator
  elearnorganizationreport mailSummaryReport mailIndividualReport mailDetailReport
  mailDetailSummaryReport courseindividualreport systemlogreport elearnmandatoryreport
  elearnfeedbackreport assessmentindividualreport assessmentorganizationreport
  assessmentquestionwisereport addlearningintervention showmodifydeleteligroup
  questionbankimport equtest ligroupuserassign assignliusers modifyassignliusers
  modifyassignmentlist addmodifyusermaster addmodifyusermasterdata tmsindividualreport/:type
  managescheduler report/:reportName assessment/list liusersreport advancedashboardreports
  individualpointsreport calculator tmsnewrequestreport demoreport libraryindividaulreport
  libraryorganisationreport pointorganisationreport comm/minischeduler rankingmanagement
  pointmanagement imsgeneralreport complaintunsubscription suppressions whitelist
  portalaccessibility deassignmentmanagement audiencerulereport authority/list authority/add
  authority/edit/:authId/:copy addmodifyorgmaster addmodifyorgmasterdata equivalence/:flag
  equivalencelist competencyimport competencyroleimport competencymastermapping forummanagement
  domainmoduleassignment addmodifyuser splashindividual splashorganization
  splashindividualsummary elearnuserfeedbackreport userdetails uploaddesigncenter
  managedesigncenter bomcaldataimport useraccessreport packagelist referencedocument
  addmodifyorganization viewusers createfromscratch/:formcode wishlistreport articlepsreport
  addmodifyswitch calendar/holidays calendar/domainyearmapping calendar/calendarmanagement
  calendar/calendarholidaymapping calendar/calendarshiftmapping calendar/calendarusermapping
  calendar/calendarweekdays calendar/dates calendar/hours calendar/minutes calendar/months
  calendar/seconds calendar/shifts calendar/useravailability calendar/weekdays calendar/years
  usertemptabledata addmodifymastertype addmodifymastercategory addmodifyrating
  addmodifydomaincategory addmodifyfieldIdentifier addmodifyvideoconferencing trainingvenuelist
  comm/useraudianceunsubscription authoritynv/list authoritynv/add
  authoritynv/edit/:authId/:copy bulkattendanceupload trainerimport usertrainerview
  domainpackage parantdomainlimap logindevice attributelp recommendedlp AttributeReport
  tmsfeedbackreportreport classroomtraining/addmodify/:trainingBatchID
  classroomtraining/traininglist audienceimport addmodifycoupon mergeusermasterdata
  managefeedback managefeedbacktype managefeedbackcategory managefeedbackquetion
  managefeedbackrating comm/errorqueue
`;

/**
 * With no page given, the target repeats the path, placeholders included, and the router fills
 * them from the matched address: /addmodifycourse/12 fits addmodifycourse/:Ref_Course_ID and
 * becomes /approot/addmodifycourse/12. A page of its own may only name parameters that its path
 * has too, or the router throws. The full match is needed because the list holds both short and
 * longer forms: by prefix, launchscorm would also answer for
 * launchscorm/:courseId/:Offline/:offlineCourseURL, which stands after it. The leading slash makes
 * the redirect start again from the root, whichever route has loaded this list.
 */
const toAdministration = (path: string, page = path): Route => ({
  path,
  redirectTo: `/approot/${page}`,
  pathMatch: 'full',
});

/**
 * Without trim the line break at either end of the text would leave an empty piece, and so a route
 * for the empty path. The arrow function passes the path alone, since map also hands over an
 * index, which would land in page. Of the three routes by hand, the first drops its parameter:
 * /comm/processlogs/mail leads to /approot/comm/processlogs. The other two add a 0 where the
 * address has no id, so /addmodifytrainingvenue leads to /approot/addmodifytrainingvenue/0, while
 * /classroomtraining/addmodify/7 fits the entry in the list and keeps its 7.
 */
export const administrationAddresses: Routes = [
  ...addresses
    .trim()
    .split(/\s+/)
    .map((path) => toAdministration(path)),
  toAdministration('comm/processlogs/:type', 'comm/processlogs'),
  toAdministration('addmodifytrainingvenue', 'addmodifytrainingvenue/0'),
  toAdministration('classroomtraining/addmodify', 'classroomtraining/addmodify/0'),
];
