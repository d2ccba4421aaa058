import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import {
  AppSessionObject,
  BreadCrumbService,
  CommonService,
  enAppSession,
  ModalService,
} from '@/appservices';
import { Helpers } from '@/core/helpers';
import type { Id } from '@/core/learning/courses/course-record';
import { IdleWatch } from '@/core/session/idle-watch';
import { Device } from '@/device/device';
import { watchInput } from '@/wire/activity';
import { numberRun } from '@/wire/course-runs';
import { DownloadQueue } from '../downloads/download-queue';
import { inTime } from '../in-time';
import { knownCourses } from '../store/known-courses';
import { LocalStore } from '../store/local-store';
import type { ScormTrackingRow } from '../store/records';
import { TrackingStore } from '../store/tracking-store';
import { Sender } from '../sync/sender';
import { OpenTime } from './open-time';
import { contentFrame, removeFrame } from './run-frame';
import { type RunHost, runHosts, type RunSubject } from './run-hosts';
import { isOfRun, RunRecords } from './run-records';
import { RunResults } from './run-results';
import { RunValues } from './run-values';
import { scormApi } from './scorm-api';
import { WriteClock } from './write-clock';

export interface ScormLaunch {
  host: keyof typeof runHosts;
  /** The course, or the `ModuleID` of a step. */
  id: Id;
  name: string;
  /** Where its package lies (`newUpdatedPath`), and its first page there. */
  folder: string;
  startFile: string;
  /** "Landscape", "Portrait" or free. */
  orientation?: string | null;
  /** The assignment and the path of a step. */
  assignmentId?: Id | null;
  learningPathId?: Id;
}

/** How soon a new status or score is written, and how soon anything else. */
const [soon, later] = [1000, 30_000];

/** Plays a downloaded SCORM course, and writes what the learner does there: meanwhile and at the end. */
@Injectable()
export class OfflineRun {
  /** The name of what plays, or null. */
  readonly playing = signal<string | null>(null);
  /** Whether a button ends the run; elsewhere the phone has one for going back. */
  readonly iframeDoneBtn = computed(() => this.device.isIos && this.playing() !== null);
  /** The phone has the results. */
  readonly ended = new Subject<void>();

  private readonly breadcrumbs = inject(BreadCrumbService);
  private readonly common = inject(CommonService);
  private readonly device = inject(Device);
  private readonly downloads = inject(DownloadQueue);
  private readonly idle = inject(IdleWatch);
  private readonly modal = inject(ModalService);
  private readonly results = inject(RunResults);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);
  private readonly tracking = inject(TrackingStore);

  private isStarting = false;
  /** Ends the run that is open. */
  private end: (() => void) | null = null;
  /** What content has set on this page, where it may find that again. */
  private readonly elements = new Map<string, Map<string, string>>();

  constructor() {
    this.results.arrived.pipe(takeUntilDestroyed()).subscribe(() => this.ended.next());
  }

  /** False when there was nothing to play; the learner has been told. */
  async initOffline(launch: ScormLaunch, holder: HTMLElement): Promise<boolean> {
    if (this.isStarting || this.end) return true;
    this.isStarting = true;
    try {
      const host: RunHost = runHosts[launch.host];
      const { userId, domainId } = this.session;
      const subject = { ...launch, userId, domainId };
      // A run that ended with the app has left the course where it began: this one must not take that for its start.
      const known = await knownCourses(this.store, this.session);
      await this.store.changeAll(known.standingEdits()).catch(console.warn);
      const rows = await this.trackingRows(isOfRun(host, subject));
      if (rows.length === 0) {
        this.modal.error('Please connect to Internet and try again.');
        return false;
      }
      if (host.clearsCookies) await this.device.webView.clearCookies().catch(console.warn);
      // The learner may have gone on to another page.
      if (holder.isConnected) this.open(launch, host, subject, rows, holder);
      return true;
    } finally {
      this.isStarting = false;
    }
  }

  /** The learner leaves the course, or the page. */
  CallLMSFinish(): void {
    this.end?.();
  }

  private open(
    launch: ScormLaunch,
    host: RunHost,
    subject: RunSubject,
    rows: ScormTrackingRow[],
    holder: HTMLElement,
  ): void {
    const { isIos } = this.device;
    const learner = {
      id: this.session.text(host.learnerId),
      name: this.session.text(enAppSession.full_name),
    };
    const elements = host.keepsElements ? this.elementsOf(launch.id) : undefined;
    const values = new RunValues(rows[0]!, learner, host.readsDurations, elements);
    const records = new RunRecords(host, subject, values, rows);
    const openTime = new OpenTime();
    const save = () => void this.results.save(records, openTime.text());
    const clock = new WriteClock(save);
    const frame = contentFrame(`${launch.folder}/${launch.startFile}`, launch.name, !isIos);
    const letGo = this.downloads.hold(launch.folder);
    const release = this.takePhone(launch.orientation, host.backButtonPriority, openTime, save);

    this.end = () => {
      this.end = null;
      removeFrame(frame);
      clock.stop();
      release();
      letGo();
      focused?.focus();
      this.common.isPlayingDownload = false;
      this.playing.set(null);
      void this.finish(records);
    };
    const API = scormApi({
      values,
      changed: (isResult) => {
        this.idle.noticed();
        clock.writeIn(isResult ? soon : later);
      },
      // On iOS courses say so while the learner still reads their last page. Elsewhere the frame must
      // not go before this call is over.
      finish: () => !isIos && setTimeout(() => this.CallLMSFinish()),
      showPDF: (name) => this.showPDF(launch.folder, name),
    });
    // Where content looks for its run time.
    Object.assign(window, { API });
    frame.onload = () => watchInput(frame.contentWindow!, this.idle.noticed);
    const focused = document.activeElement as HTMLElement | null;
    holder.append(frame);
    frame.focus();
    this.common.isPlayingDownload = true;
    this.playing.set(launch.name);
  }

  /** The rows that the run goes on from, with numbers of their own. Empty when nobody has any. */
  private async trackingRows(
    isOwn: (row: ScormTrackingRow) => boolean,
  ): Promise<ScormTrackingRow[]> {
    const file = 'scormTable.json';
    let table = await this.store.read(file);
    if (!table.some(isOwn) && this.common.isOnLine()) {
      Helpers.setLoading(true);
      table = await this.tracking.renew().catch(() => table);
      Helpers.setLoading(false);
    }
    const numbered = numberRun(table, isOwn);
    if (numbered !== table) {
      table = await this.store
        .change(file, (rows) => numberRun(rows, isOwn))
        // A full phone can still play it.
        .catch(() => numbered);
    }
    return table.filter(isOwn);
  }

  /** Gives the function that gives all of it back. */
  private takePhone(
    orientation: unknown,
    priority: number,
    openTime: OpenTime,
    save: () => void,
  ): () => void {
    const { app, person, isIos } = this.device;
    const side = String(orientation).toLowerCase();
    if (side === 'landscape' || side === 'portrait') {
      person.lockOrientation(side).catch(console.warn);
    }
    const pauses = app.paused.subscribe(() => {
      openTime.pause();
      save();
    });
    pauses.add(app.resumed.subscribe(() => openTime.resume()));
    const leaveBackButton = isIos
      ? () => undefined
      : person.onBackButton(priority, () => this.CallLMSFinish());
    this.breadcrumbs.isGoback = false;
    return () => {
      pauses.unsubscribe();
      leaveBackButton();
      this.breadcrumbs.isGoback = true;
      person
        .lockOrientation('portrait')
        .then(() => person.unlockOrientation())
        .catch(console.warn);
    };
  }

  private async finish(records: RunRecords): Promise<void> {
    if (!(await this.results.keep(records))) {
      this.modal.error('RESULT_NOT_STORED');
    }
    if (this.common.isOnLine()) {
      const sending = this.sender.send(['scorm']);
      await inTime(sending, 1000).catch(() => this.ended.next());
      await sending;
    }
    this.ended.next();
  }

  private elementsOf(id: Id): Map<string, string> {
    const elements = this.elements.get(String(id)) ?? new Map<string, string>();
    this.elements.set(String(id), elements);
    return elements;
  }

  /** Opens a document of the course's package. */
  private showPDF(folder: string, name: unknown): void {
    if (!name) return;
    const type = this.common.getMIMEtype(String(name).split('.').at(-1)!) ?? '';
    this.device.files.openWith(`${folder}/${String(name)}`, type).catch(console.warn);
  }
}
