/*
 * Opens a course for the learner of the session and keeps its visit in step with the server until
 * the window goes. open reads the session and leaves the rest to initLMS, whose failures end in a
 * notice. initLMS builds the objects around one CourseRun, delivers what earlier visits left,
 * begins the visit, fills the run and the upload from the answer, and only then puts the course
 * into the page. That order matters: the course needs window.API and the values in the run as soon
 * as it loads.
 */
import { watchInput } from '@/wire/activity';
import { askStanding } from '@/wire/course-standing';
import { escapeHtml } from '@/wire/html-text';
import type { LaunchData } from '@/wire/launch-data';
import { holdVisit } from '@/wire/open-visits';
import { type CourseResults, isUsable, waitingResults } from '@/wire/pending-results';
import { share, SharedKeys } from '@/wire/storage-keys';
import { isMissing } from '../shared/addresses';
import { course, courseFrame } from '../shared/course-frame';
import { Diagnostics } from '../shared/diagnostics';
import { deliverEarlier } from '../shared/earlier-results';
import { byId, removeLoader } from '../shared/elements';
import { initSuggestionParam } from '../shared/notes-panel';
import { closingNotice, retryNotice } from '../shared/notice';
import { NotSignedIn, Requests } from '../shared/requests';
import { launchParameter, readCourseName, readSession } from '../shared/session';
import { chkLogoutScenario, leaveContent, showErrorMsg } from '../shared/sign-out';
import { isStorageShared, tellApp } from '../shared/tell-app';
import { beginVisit } from '../shared/visit';
import { clAPIAdapter } from './api-adapter';
import { chooseWhere } from './choose-where';
import { courseAddress } from './course-address';
import { CourseRun } from './course-run';
import { CoursePages } from './course-pages';
import { Game } from './game';
import { panelHost } from './panel-host';
import { ResultsUpload } from './results-upload';

declare global {
  interface Window {
    API?: ReturnType<typeof clAPIAdapter>;
    getLogoURL?: () => string;
    getLeaderBoardData?: () => object;
  }
}

/**
 * Empty until the start of the visit names a logo; window.getLogoURL reads it anew at each call.
 */
let logoUrl = '';

/** The browser is asking this page and its content whether they can go. No timer runs in between. */
let isAsked = false;
addEventListener('beforeunload', () => {
  isAsked = true;
  // If the learner stays after all, this resets the flag.
  setTimeout(() => (isAsked = false));
});

const missing = 'The files of this course are missing. Please tell your training team.';

const replaceAll = (notice: HTMLElement) => document.body.replaceChildren(notice);

function showCourse(address: string): void {
  const frame = courseFrame(address, readCourseName() || 'Course');
  const holder = byId('url-wrapper');
  if (/iPod|iPhone|iPad/.test(navigator.userAgent)) holder.classList.add('ios');
  const look = () => {
    // Some servers have the app's own page for an address that names no file.
    if (course()?.document.querySelector('app-root')) replaceAll(closingNotice(missing));
  };
  // The load event of a frame doesn't bubble, so the holder catches it on the way down. It listens
  // before the frame is added, to miss no page.
  holder.addEventListener('load', look, { capture: true });
  holder.append(frame);
  frame.focus();
}

async function initLMS(launch: LaunchData): Promise<void> {
  const address = courseAddress(launch.url, launch.coursetype);
  if (!address) throw new Error('The launch data names no course.');

  const run = new CourseRun(launch);
  const requests = new Requests(launch);
  const diagnostics = new Diagnostics(launch, requests);
  diagnostics.courseName = readCourseName();
  const upload = new ResultsUpload(run, requests, diagnostics, {
    standing: () =>
      askStanding(
        (path) => requests.getAsApp(path),
        launch.domain_id,
        launch.course_id,
        launch.AssignmentID,
      ),
    choose: chooseWhere,
    hasApp: launch.mobileApp === 'web' && isStorageShared(),
  });
  window.API = clAPIAdapter({
    run,
    upload,
    diagnostics,
    game: new Game(launch, requests),
    pages: new CoursePages(),
    isLeaving: () => requests.isLeaving,
    isGoing: () => isAsked || requests.isLeaving,
    isPhone: launch.mobileApp === 'mobileapp',
  });

  initSuggestionParam(launch, requests, () => panelHost(launch.coursetype));
  // Has to come before beginVisit, so that the visit can start from results that the server has
  // just taken. What still waits after a few seconds goes to upload.resume below.
  const left = await deliverEarlier(launch, requests);
  const [replies, isGone] = await Promise.all([beginVisit(launch, requests), isMissing(address)]);
  if (isGone) return replaceAll(closingNotice(missing));
  const start = replies[0];
  if (typeof start?.lesson_status !== 'string') throw new Error('The answer tells no status.');

  run.begin(start);
  // The run has its ids only after begin; before that, results() would leave them undefined.
  holdVisit(run.results());
  const id = String(start.communicationid ?? '');
  diagnostics.communicationid = id;
  share('communicationid', id);
  if (!isUsable(start)) {
    diagnostics.sendLogAsEmail(
      `Error finding communicationid - ${escapeHtml(id)}`,
      `ScormInitialize response <br>${escapeHtml(JSON.stringify(replies))}`,
    );
  }
  upload.begin(launch.AssignmentID, start);
  // Results under another communicationid stay out of this run. The upload has to begin first, as
  // resume stores the results together with what begin has heard.
  const own = left.filter(({ communicationid }) => communicationid === start.communicationid);
  upload.resume(own, start);
  if (start.templateFileUrl) {
    logoUrl = `${location.protocol}//${location.hostname}${start.templateFileUrl}`;
  }

  watchInput(window, () => upload.seen());
  // The browser sends this event only to other windows, so what this one stores raises no doubt.
  // Another visit shows by the same communicationid with a different userCourseDetailsID.
  addEventListener('storage', ({ key }) => {
    const isOther = (one: CourseResults) =>
      one.communicationid === start.communicationid &&
      one.userCourseDetailsID !== start.userCourseDetailsID;
    if (key === SharedKeys.UserKeyValues && waitingResults().some(isOther)) upload.doubt();
  });
  addEventListener('pagehide', () => upload.leave());
  showCourse(address);
  // With isAsked set, an LMSFinish from the closing course doesn't ask the app to close the
  // window. leaveContent waits for the last upload, for which finish allows five seconds.
  const end = () => {
    // The course saves as its frame goes.
    isAsked = true;
    showErrorMsg();
    void upload.finish().then(leaveContent);
  };
  const opener = window.opener as Window | null;
  const needsApp = launch.MSTeamsclientType === 'web';
  // Unless MSTeamsclientType is 'web' this is true at once; otherwise only while the window that
  // opened this one is still there.
  chkLogoutScenario(end, launch, () => !needsApp || (!!opener && !opener.closed));
}

window.getLogoURL = () => logoUrl;
window.getLeaderBoardData = () => ({});

async function open(): Promise<void> {
  share('APIError', '');
  // An earlier course may have left 'yes' here, which would count for this one.
  share('shouldClose', 'no');
  tellApp();
  share('courseLaunchEnvironment', navigator.userAgent);

  const launch = await readSession();
  if (!launch) {
    removeLoader();
    showErrorMsg();
    // It has taken the place of content whose session is over.
    if (!launchParameter()) window.close();
    return;
  }
  initLMS(launch)
    .catch((error: unknown) => {
      console.warn(error);
      if (error instanceof NotSignedIn) showErrorMsg();
      else replaceAll(retryNotice('This course can’t be opened at the moment.'));
    })
    .finally(removeLoader);
}

document.addEventListener('DOMContentLoaded', () => void open());
