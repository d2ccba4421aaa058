/*
 * Turns the calls of a course into changes of its CourseRun and tells the ResultsUpload when there
 * is something to store or send. LMSSetValue refuses missing values and makes the others text;
 * setValue then chooses by element whether to scale, skip or store the value and how soon it must
 * go out. The run has to change before the upload is told, because the upload reads its results
 * from the run. LMSFinish ends the visit, and a new LMSInitialize takes that back.
 */
import { escapeHtml } from '@/wire/html-text';
import { normaliseSessionTime } from '@/wire/session-time';
import { share } from '@/wire/storage-keys';
import { tellActivity } from '../shared/activity';
import type { Diagnostics } from '../shared/diagnostics';
import {
  checkIfValueCompletedOrPassed,
  type CourseRun,
  isSameScore,
  type Value,
} from './course-run';
import type { CoursePages } from './course-pages';
import type { Game } from './game';
import type { ResultsUpload } from './results-upload';

interface Parts {
  run: CourseRun;
  upload: ResultsUpload;
  diagnostics: Diagnostics;
  game: Game;
  pages: Pick<CoursePages, 'watch' | 'settled'>;
  /** The page is closing: what is said now is the last that anybody hears. */
  isLeaving: () => boolean;
  /** The page is closing or about to. */
  isGoing: () => boolean;
  isPhone: boolean;
}

/** The SCORM 1.2 run-time object, which courses look for in the windows around them. */
export function clAPIAdapter(parts: Parts) {
  const { run, upload, diagnostics, game, pages, isLeaving, isGoing, isPhone } = parts;
  let objectives_count = 0;
  let interactions_count = 0;
  let storedSuspendData: Value = '';
  /** A raw score that came before its maximum. */
  let unscaled: Value | undefined;
  const logged = new Map<string, Value>();

  function log(kind: 'status' | 'score' | 'session time', value: Value): void {
    const start = { status: run.oldCourseStatus, score: run.oldScore, 'session time': '' }[kind];
    // Until something is logged, the values from the start of the visit count as logged, so a
    // course that merely repeats them adds no line.
    const before = logged.get(kind) ?? start;
    if (value === before || (kind === 'score' && isSameScore(value, before))) return;
    logged.set(kind, value);
    diagnostics.saveSCORMLogCall(`${kind} = ${value}`);
  }

  /** Gives true when the server must hear of it at once. */
  function takeStatus(status: Value): boolean {
    if (status === run.lesson_status) return false;
    run.new_status = status;
    return true;
  }

  function percentage(raw: Value): Value {
    const most = Number(run.get('cmi.core.score.max'));
    // Number('') is 0, so blank text is ruled out separately. Without a maximum above 0 the raw
    // value comes back untouched; 15 of 20 gives 75, and 25 of 20 stops at 100.
    const isScore = String(raw).trim() !== '' && Number.isFinite(Number(raw));
    if (!(most > 0) || !isScore) return raw;
    return Math.min(100, Math.round((Number(raw) / most) * 100));
  }

  function SetValueInLMS(element: string, value: Value, atOnce: boolean): void {
    run.set(element, value);
    upload.changed(atOnce);
    upload.startTimer();
  }

  function setValue(element: string, value: Value): void {
    switch (element) {
      case 'cmi.core.lesson_status': {
        log('status', value);
        // A done status is final even before the server has accepted it: "incomplete" after
        // "passed" is logged but not stored.
        const isDone = [run.lesson_status, run.new_status].some(checkIfValueCompletedOrPassed);
        if (!isDone) SetValueInLMS(element, value, takeStatus(value));
        return;
      }
      case 'cmi.core.score.raw': {
        const score = percentage(value);
        // The same value back means that it was not scaled. A scaled score is a number and the
        // value is text, so '50' of 100 counts as scaled too.
        unscaled = score === value ? value : undefined;
        log('score', score);
        // A score that the server has, or that already waits for it, is no new attempt and need
        // not go at once.
        const isNew = !isSameScore(score, run.lesson_score) && !isSameScore(score, run.new_score);
        if (isNew) {
          run.new_score = score;
          run.assessmentAttempts += 1;
        }
        SetValueInLMS(element, score, isNew);
        return;
      }
      case 'cmi.core.score.max': {
        run.set(element, value);
        // The raw score was stored unscaled: 8 becomes 40 once a maximum of 20 arrives. An attempt
        // was counted when the score came, so assessmentAttempts stays as it is.
        const raw = unscaled;
        const score = raw === undefined ? undefined : percentage(raw);
        if (score === undefined || score === raw) break;
        unscaled = undefined;
        log('score', score);
        const isChanged = !isSameScore(score, raw);
        if (isChanged) run.new_score = score;
        SetValueInLMS('cmi.core.score.raw', score, isChanged);
        return;
      }
      case 'cmi.core.session_time': {
        if (value === '') break;
        log('session time', value);
        const time = normaliseSessionTime(String(value));
        if (time === null) diagnostics.sendLogAsEmail(element, escapeHtml(String(value)));
        else SetValueInLMS(element, time, false);
        return;
      }
      case 'cmi.suspend_data':
        // Both must match, since the start of a visit or the results of an earlier one can change
        // the run without passing here.
        if (value === storedSuspendData && value === run.get(element)) return;
        storedSuspendData = value;
        break;
    }
    SetValueInLMS(element, value, false);
  }

  return {
    LMSInitialize(): string {
      // Lets the upload timer start again after an LMSFinish, and keeps an `end` that still waits
      // from closing the window.
      upload.isFinished = false;
      pages.watch();
      return String(run.isInitialized);
    },
    LMSGetValue(element: unknown): string {
      if (element === 'cmi.objectives._count') return String(objectives_count);
      if (element === 'cmi.interactions._count') return String(++interactions_count);
      return run.get(String(element));
    },
    LMSSetValue(name: unknown, value: unknown): 'true' | 'false' {
      const element = String(name);
      if (element.includes('cmi.objectives') && element.includes('id')) objectives_count += 1;
      if (value === undefined || value === null || value === 'undefined') {
        diagnostics.sendLog(`${element}=${String(value)}`);
        return 'false';
      }
      tellActivity();
      setValue(element, String(value));
      return 'true';
    },
    LMSCommit(): 'true' {
      // Unless the page is closing, nothing is sent here: changed values go out at the end of the
      // task or with the timer.
      if (isLeaving()) upload.sendAnew();
      return 'true';
    },
    LMSFinish(): 'true' {
      pages.watch();
      const finished = upload.finish();
      // The app closes the window. One that makes way for the next course or for itself needs no closing, and the next
      // part of this one goes on in it.
      const end = async () => {
        await Promise.all([finished, pages.settled()]);
        if (!isGoing() && upload.isFinished) share('shouldClose', 'yes');
      };
      if (!isGoing()) void end();
      return 'true';
    },
    LMSGetLastError: () => '0',
    LMSGetErrorString: () => '',
    LMSGetDiagnostic: () => '',
    /** On a phone the app opens the document. */
    showPDF(address: string): void {
      if (isPhone) share('pdfurl', address);
      else window.open(address);
    },
    getGameData: game.getGameData,
    saveGameData: game.saveGameData,
    sendGamePoints: game.sendGamePoints,
  };
}
