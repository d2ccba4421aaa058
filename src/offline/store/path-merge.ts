import type { Id } from '@/core/learning/courses/course-record';
import type { PathRecord } from '@/core/learning/paths/merge-learning-path';
import { isSame } from '@/wire/answers';
import { isOf, isUnsent, type Merging, ownerFields, pick } from './owner';
import type { LocalPath, LocalStep } from './records';

/** What the phone knows better than any answer. */
const ownFields = [
  'IsSyn',
  'IsDownloadedOffline',
  'IsDownloaded',
  'newUpdatedPath',
  'fileName',
  'dUrl',
  'localPath',
  'ScormItemId',
  'Status',
  'AccessedTime',
  'pdfLessonLocation',
  'lastAccessedDate',
  'TotalAccessTime',
] as const;

/** How the learner stands: the phone's until the server has heard of it. */
const standing = ['ModuleStatus', 'ModuleScore', 'LastAccessedDate', 'CompletionDate'] as const;

/** The step that an answer's step was on the phone: at its place, or wherever an editor has moved it from. */
function takeKnown(left: LocalStep[], step: PathRecord, all: PathRecord[]): LocalStep | undefined {
  const isModule = (one: PathRecord) =>
    one['Step'] === step['Step'] && isSame(one['ModuleID'] as Id, step['ModuleID'] as Id);
  const isAt = (one: PathRecord, other: PathRecord) =>
    isSame(one['StepNo'] as Id, other['StepNo'] as Id);
  const same = left.filter(isModule);
  const twins = all.filter((one) => one !== step && isModule(one));
  const found =
    same.find((one) => isAt(one, step)) ??
    // One that stands in the path twice is not taken from its twin.
    same.find((one) => !twins.some((twin) => isAt(one, twin)));
  if (found) left.splice(left.indexOf(found), 1);
  return found;
}

/**
 * A path as the server has it now, its steps in their order, with what the phone knows of each. Steps that
 * an editor has taken out stay behind the others, inactive, with their downloads and results.
 */
export function mergePath(
  known: LocalPath | undefined,
  news: PathRecord,
  { owner, fullName, isWaiting }: Merging,
): LocalPath {
  const whose = ownerFields(owner);
  const Ref_LearningPath_ID = news['Ref_LearningPath_ID'] as Id;
  const left = [...(known?.StepDetails ?? [])];
  const told = news.StepDetails ?? [];
  const steps = told.map((step) => {
    const stored = takeKnown(left, step, told);
    const isKept =
      stored &&
      (isUnsent(stored) ||
        (stored['Step'] === 'ELEARNING' &&
          isWaiting(stored.ModuleID, stored.AssignmentID ?? null)));
    return {
      IsSyn: '1',
      IsDownloadedOffline: '0',
      IsDownloaded: '0',
      newUpdatedPath: '',
      ScormItemId: '',
      lastAccessedDate: '',
      ...stored,
      ...step,
      ...(stored && pick(stored, ownFields)),
      ...(isKept && pick(stored, standing)),
      ...whose,
      Ref_LearningPath_ID,
      parentLPID: step['learningPathId'],
      IsEnrolled: news['IsEnrolled'],
      student_name: fullName,
      Active: '1',
    } as LocalStep;
  });
  return {
    IsSyn: '1',
    ...known,
    ...news,
    ...(known && { IsSyn: known.IsSyn }),
    ...whose,
    Ref_LearningPath_ID,
    Active: '1',
    StepDetails: [...steps, ...left.map((step) => ({ ...step, Active: '0' as const }))],
  };
}

/** The list with the learner's path of that id renewed, or behind the others when it is new. */
export function mergePaths(paths: LocalPath[], news: PathRecord, merging: Merging): LocalPath[] {
  const isOwn = isOf(merging.owner);
  const isIt = (path: LocalPath) =>
    isOwn(path) && isSame(path.Ref_LearningPath_ID, news['Ref_LearningPath_ID'] as Id);
  const at = paths.findIndex(isIt);
  const merged = mergePath(paths[at], news, merging);
  return at < 0 ? [...paths, merged] : paths.with(at, merged);
}
