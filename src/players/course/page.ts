import { readLaunchData, type LaunchData } from '@/wire/launch-data';
import { isUsable } from '@/wire/pending-results';
import { SharedKeys } from '@/wire/storage-keys';
import { decrypt } from '@/wire/stored-value';
import { escapeHtml } from '@/wire/html-text';
import { watchActivity } from '../shared/activity';
import { Diagnostics } from '../shared/diagnostics';
import { Requests } from '../shared/requests';
import { clAPIAdapter } from './api-adapter';
import { courseAddress } from './course-address';
import { CourseRun, type VisitStart } from './course-run';
import { Game } from './game';
import { ResultsUpload } from './results-upload';

declare global {
  interface Window {
    API?: ReturnType<typeof clAPIAdapter>;
    getLogoURL?: () => string;
    getLeaderBoardData?: () => object;
  }
}

const signedIn = localStorage.getItem(SharedKeys.hasLoggedIn);
let logoUrl = '';

const byId = (id: string) => document.getElementById(id)!;

function readCourseName(): string {
  try {
    return decrypt(localStorage.getItem(SharedKeys.courseName) ?? '');
  } catch {
    return '';
  }
}

function showCourse(address: string): void {
  const frame = document.createElement('iframe');
  frame.id = 'courseHolder';
  frame.title = readCourseName() || 'Course';
  frame.allow = 'unload; fullscreen; autoplay';
  frame.allowFullscreen = true;
  frame.src = address;
  frame.addEventListener('load', () => watchActivity(frame.contentWindow));
  const holder = byId('url-wrapper');
  if (/iPod|iPhone|iPad/.test(navigator.userAgent)) holder.classList.add('ios');
  holder.append(frame);
  frame.focus();
}

function showErrorMsg(): void {
  byId('url-wrapper').hidden = true;
  byId('errorMsg').hidden = false;
  const frame = document.getElementById('courseHolder') as HTMLIFrameElement | null;
  if (frame) frame.src = '';
  frame?.remove();
}

/** Takes the course away when the learner signs out in the app, or somebody else signs in. */
function chkLogoutScenario({ mobileApp, MSTeamsclientType }: LaunchData): void {
  if (mobileApp !== 'web' || MSTeamsclientType !== 'web' || window.parent !== window) return;
  const watch = setInterval(() => {
    const opener = window.opener as Window | null;
    if (opener && !opener.closed && localStorage.getItem(SharedKeys.hasLoggedIn) === signedIn) {
      return;
    }
    clearInterval(watch);
    showErrorMsg();
  }, 5000);
}

async function initLMS(launch: LaunchData): Promise<void> {
  const address = courseAddress(launch.url, launch.coursetype);
  if (!address) throw new Error('The launch data names no course.');

  const run = new CourseRun(launch);
  const requests = new Requests(launch);
  const diagnostics = new Diagnostics(launch, requests);
  diagnostics.courseName = readCourseName();
  const upload = new ResultsUpload(run, requests, diagnostics);
  window.API = clAPIAdapter({
    run,
    upload,
    diagnostics,
    game: new Game(launch, requests),
    isLeaving: () => requests.isLeaving,
    isPhone: launch.mobileApp === 'mobileapp',
  });

  const left = await upload.deliverEarlier(launch.userCode, launch.domain_id);
  const replies = await requests.post<VisitStart[]>('/v2/Elearning/ScormInitialize', {
    AssignmentID: launch.AssignmentID,
    DomainID: Number(launch.domain_id),
    UserID: Number(launch.userId),
    CourseID: Number(launch.course_id),
  });
  const start = replies[0];
  if (typeof start?.lesson_status !== 'string') throw new Error('The answer tells no status.');

  run.begin(start);
  const id = String(start.communicationid ?? '');
  diagnostics.communicationid = id;
  localStorage.setItem(SharedKeys.communicationid, id);
  if (!isUsable(start)) {
    diagnostics.sendLogAsEmail(
      `Error finding communicationid - ${escapeHtml(id)}`,
      `ScormInitialize response <br>${escapeHtml(JSON.stringify(replies))}`,
    );
  }
  upload.showAccepted();
  const unsent = left.findLast(({ communicationid }) => communicationid === start.communicationid);
  if (unsent) run.resume(unsent);
  if (start.templateFileUrl) {
    logoUrl = `${location.protocol}//${location.hostname}${start.templateFileUrl}`;
  }

  addEventListener('pagehide', () => {
    upload.saveUserKeyValuesInLocalStorage();
    upload.sendAnew();
  });
  showCourse(address);
  chkLogoutScenario(launch);
}

window.getLogoURL = () => logoUrl;
window.getLeaderBoardData = () => ({});

document.addEventListener('DOMContentLoaded', () => {
  localStorage.setItem(SharedKeys.APIError, '');
  localStorage.setItem(SharedKeys.shouldClose, 'no');
  localStorage.setItem(SharedKeys.courseLaunchEnvironment, navigator.userAgent);
  watchActivity(window);
  byId('closeWindow').addEventListener('click', () => {
    localStorage.setItem(SharedKeys.shouldClose, 'yes');
    window.close();
  });

  const launch = readLaunchData(new URLSearchParams(location.search).getAll('data').at(-1) ?? '');
  const started = launch ? initLMS(launch) : Promise.reject(new Error('No launch data.'));
  started
    .catch((error: unknown) => {
      console.warn(error);
      showErrorMsg();
    })
    .finally(() => document.querySelector('.loader_global')?.remove());
});
