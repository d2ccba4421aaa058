import type { Id } from '@/core/learning/courses/course-record';
import { readable } from '@/ui/markup/found-text';

/** A learning path with one of its steps that holds the word. */
export interface LearningPathHit {
  REF_LP_ID: Id;
  LearningPath_Name: string;
  LearningPathType?: string | null;
  Description?: string | null;
  ThumbnailURL?: string | null;
  /** The names of all its steps, with "," before each. */
  StepInfo?: string | null;
  Ref_Step_ID?: Id | null;
  /** JSON; "-" or null without a step. */
  StepDetails?: string | null;
}

interface Pictured {
  THUMBNAIL_URL?: string | null;
}

/** What a word finds. Only learning paths are shown. */
export interface GlobalSearchResult {
  ElearnObjects: (Pictured & { Course_Keyword?: string | null })[];
  AssessmentObjects: Pictured[];
  LibraryObjects: Pictured[];
  TrainingObjects: { start: string }[];
  FAQObjects: unknown[];
  LearningPathObjects: LearningPathHit[];
}

export interface StepHit extends Omit<LearningPathHit, 'StepDetails'> {
  StepDetails: unknown;
}

/** Whether any value within holds the word, in any letter case; the names of fields don't count. */
function holds(value: unknown, word: string): boolean {
  if (value && typeof value === 'object') {
    return Object.values(value).some((one) => holds(one, word));
  }
  return readable(value).toUpperCase().includes(word);
}

/** Undefined when there is none, or it can't be read. */
function stepDetails(text: string | null | undefined): unknown {
  if (!text || text === '-') return undefined;
  try {
    // The server breaks long texts into lines, which JSON doesn't allow.
    return JSON.parse(text.replace(/\r\n?\t?|\n/g, ''));
  } catch {
    return undefined;
  }
}

/** One entry for each learning path, in the order in which they appear. */
export function groupPaths(
  hits: readonly LearningPathHit[],
  keyword: string,
): LearningPathSearchEntry[] {
  const word = keyword.toUpperCase();
  const found = new Map<string, { entry: LearningPathSearchEntry; steps: Set<string> }>();
  for (const hit of hits) {
    const id = String(hit.REF_LP_ID);
    const known = found.get(id) ?? { entry: entryOf(hit), steps: new Set() };
    found.set(id, known);
    const step = String(hit.Ref_Step_ID);
    if (known.steps.has(step)) continue;
    const StepDetails = stepDetails(hit.StepDetails);
    if (StepDetails === undefined || !holds(StepDetails, word)) continue;
    known.steps.add(step);
    known.entry.StepData.push({ ...hit, StepDetails });
  }
  return [...found.values()].map(({ entry }) => entry);
}

export type LearningPathSearchEntry = ReturnType<typeof entryOf>;

const entryOf = (hit: LearningPathHit) => ({
  REF_LP_ID: hit.REF_LP_ID,
  LearningPath_Name: hit.LearningPath_Name,
  LearningPathType: hit.LearningPathType ?? '',
  Description: hit.Description ?? '',
  THUMBNAIL_URL: hit.ThumbnailURL ?? '',
  StepInfo: hit.StepInfo?.slice(1) ?? '',
  /** The steps that hold the word, each once. */
  StepData: [] as StepHit[],
});

// What other parts of the system make of the answer's other lists.

export const filterKeywords = (course: { Course_Keyword?: string | null }): string[] =>
  (course.Course_Keyword ?? '').split(',').filter(Boolean);

const documentIcons: [RegExp, string][] = [
  [/\.doc/, 'word'],
  [/\.ppt/, 'ppt'],
  [/\.xls/, 'excel'],
  [/\.pdf/, 'pdf'],
  [/\.mp|\.mov/, 'mp4'],
  [/\.jp|\.gif|\.png/, 'image'],
];

export const getDocIcon = (file: string): string =>
  documentIcons.find(([ending]) => ending.test(file))?.[1] ?? 'zip';
