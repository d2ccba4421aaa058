import { inject, Injectable } from '@angular/core';
import { AppSessionObject } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
import { newestOf } from '../in-time';
import { isStatusOf } from '../sync/paths';
import { Sender } from '../sync/sender';
import { type KnownCourses, knownCourses } from './known-courses';
import { LocalStore } from './local-store';
import { isOf, type Owner, ownerFields, ownerNow } from './owner';
import { PathStore } from './path-store';
import type { KeptRow, LocalPath, LPStatusQueueRow } from './records';

interface PathRow {
  REF_LP_ID: Id;
  /** Below 0: not started. */
  percentage: number;
  /** Some of it opens without a network. */
  isOnPhone?: boolean;
}

interface Kept<Row> {
  file: 'learningpathList.json' | 'learningpathDetails.json';
  /** What tells these rows from the learner's others. */
  mark: Record<string, Id>;
  ask: () => Promise<Row[]>;
}

/** What pages list of the learner's paths, kept for the time without a network. `ask` brings the server's rows. */
@Injectable({ providedIn: 'root' })
export class PathLists {
  private readonly paths = inject(PathStore);
  private readonly sender = inject(Sender);
  private readonly session = inject(AppSessionObject);
  private readonly store = inject(LocalStore);

  /** All of the learner's paths, none of them less far than the learner has come on this phone. */
  async list<Row extends PathRow>(ask: () => Promise<Row[]>): Promise<Row[]> {
    return this.asFarAsHere(await this.rows({ file: 'learningpathList.json', mark: {}, ask }));
  }

  /** The same at once, as the phone has kept it. */
  async stored<Row extends PathRow>(): Promise<Row[]> {
    const rows = (await this.store.read('learningpathList.json')).filter(isOf(this.session));
    return this.asFarAsHere(rows as unknown[] as Row[]);
  }

  private async asFarAsHere<Row extends PathRow>(rows: Row[]): Promise<Row[]> {
    const [queue, paths, known] = await Promise.all([
      this.store.read('OffileStoreLearningpathIDStatus.json'),
      this.store.read('LPWithCourseDetails.json'),
      knownCourses(this.store, this.session),
    ]);
    const waiting = queue.filter(isStatusOf(this.session));
    const own = paths.filter(isOf(this.session));
    return rows.map((row) => ({
      ...waiting.reduce(raised, row),
      isOnPhone: holdsDownload(own, known, row.REF_LP_ID),
    }));
  }

  /** The steps of one path in one line. */
  steps<Row extends object>(learningPathId: Id, ask: () => Promise<Row[]>): Promise<Row[]> {
    const mark = { Ref_LearningPath_ID: learningPathId };
    return this.rows({ file: 'learningpathDetails.json', mark, ask });
  }

  /** Keeps how far the learner has come in a path, and for the server, too, when it `isWaiting` to hear of it. */
  async keepStatus(
    status: Omit<LPStatusQueueRow, 'Ref_UserId'>,
    isWaiting: boolean,
  ): Promise<void> {
    if (isWaiting) await this.paths.keepStatus(status);
    const isOwn = isOf(this.session);
    await this.store.change('learningpathList.json', (rows) =>
      rows.map((row) => (isOwn(row) ? raised(row as KeptRow & PathRow, status) : row)),
    );
  }

  private async rows<Row extends object>(kept: Kept<Row>): Promise<Row[]> {
    const owner = ownerNow(this.session);
    const isMeant = this.isMeant(kept, owner);
    const stored = (await this.store.read(kept.file)).filter(isMeant) as unknown[] as Row[];
    return newestOf(stored.length > 0 ? stored : undefined, () => this.renew(kept, isMeant, owner));
  }

  private isMeant({ mark }: Kept<unknown>, owner: Owner): (row: KeptRow) => boolean {
    const isOwn = isOf(owner);
    return (row) =>
      isOwn(row) && Object.entries(mark).every(([name, value]) => isSame(row[name] as Id, value));
  }

  private async renew<Row extends object>(
    { file, mark, ask }: Kept<Row>,
    isMeant: (row: KeptRow) => boolean,
    owner: Owner,
  ): Promise<Row[]> {
    await this.sender.sendSoon(['scorm', 'steps', 'pathStatuses']);
    const keep = async (rows: Row[]) => {
      // A refusal is a text.
      if (!Array.isArray(rows)) throw new Error(String(rows));
      const whose = { ...mark, ...ownerFields(owner) };
      const news = rows.map((row) => ({ ...row, ...whose })) as unknown as never[];
      await this.store
        .change(file, (all: KeptRow[]) => [...all.filter((row) => !isMeant(row)), ...news] as never)
        // A full phone can still show them.
        .catch(console.warn);
      return rows;
    };
    return this.sender.fetch(ask, keep, owner);
  }
}

const raised = <Row extends PathRow>(
  row: Row,
  { LearningPathID, Percentage }: Pick<LPStatusQueueRow, 'LearningPathID' | 'Percentage'>,
): Row =>
  isSame(row.REF_LP_ID, LearningPathID) && row.percentage < Percentage
    ? { ...row, percentage: Percentage }
    : row;

/** In the path or, up to two levels down, in those inside it. */
function holdsDownload(paths: LocalPath[], known: KnownCourses, id: Id, level = 0): boolean {
  const steps = paths.find((path) => isSame(path.Ref_LearningPath_ID, id))?.StepDetails ?? [];
  return steps
    .filter(({ Active }) => Active === '1')
    .some(
      (step) =>
        step.IsDownloadedOffline === '1' ||
        (step['Step'] === 'ELEARNING' && known.isOnPhone(step.ModuleID)) ||
        (step['Step'] === 'LEARNINGPATH' &&
          level < 2 &&
          holdsDownload(paths, known, step.ModuleID, level + 1)),
    );
}
