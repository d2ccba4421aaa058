import { _ } from '@ngx-translate/core';
import type { Id } from '@/core/learning/courses/course-record';
import { isExpired } from '@/core/learning/paths/path-end';
import { readFlag } from '@/wire/answers';
import type { IndexDataService } from './index-data-service';

/** A learning path in one of the home's panels. */
export interface HomePanelRow {
  id: Id;
  name: string;
  /** "LEARNINGPATH" */
  type: string;
  assignmentId?: Id | null;
  /** "Yes" or "No" in any letter case; nothing: "No". */
  isBookmarked?: string | null;
  thumbnailURL?: string | null;
  /** Below 0: not started. */
  percentage?: number | string | null;
  /** "2027-02-28T00:00:00"; "1900-01-01", "NA" or "" for none. */
  expiryDate?: string | null;
}

export type PanelKey =
  'RECOMMENDED' | 'MOSTVIEWVED' | 'HIGHESTRATED' | 'RECENTACCESS' | 'RECENTASSIGNED' | 'BOOKMARKED';

export type Answers = Partial<Record<PanelKey, readonly HomePanelRow[]>>;

/** In the order in which the server is asked for them; `operation` is how the error log names a failure. */
export const panels = [
  { key: 'RECOMMENDED', ask: 'getRecommendedCourseListData', operation: 'Recommended' },
  { key: 'MOSTVIEWVED', ask: 'getMostViewedCourseListData', operation: 'MostViewed' },
  { key: 'HIGHESTRATED', ask: 'getMostRatedCourseListData', operation: 'MostRated' },
  { key: 'RECENTACCESS', ask: 'getRecentAccessedModuleListData', operation: 'recentAccessed' },
  { key: 'RECENTASSIGNED', ask: 'getRecentAssignedModuleListData', operation: 'recentAssigned' },
  { key: 'BOOKMARKED', ask: 'getMyBookmarkedList', operation: 'getMyBookmarkedList' },
] as const satisfies readonly { key: PanelKey; ask: keyof IndexDataService; operation: string }[];

/** In the order in which the page shows them: what is the learner's own comes before what is new. */
export const shownPanels: readonly { key: PanelKey; heading: string; event?: string }[] = [
  {
    key: 'RECENTACCESS',
    heading: _('RECENTLY_OPENED'),
    event: 'event_home_recentlyaccessed',
  },
  { key: 'RECENTASSIGNED', heading: _('ASSIGNED_TO_YOU') },
  { key: 'RECOMMENDED', heading: _('RECOMMENDED_FOR_YOU'), event: 'event_home_recommended' },
  { key: 'MOSTVIEWVED', heading: _('MOSTVIEWED'), event: 'event_home_mostviewed' },
  { key: 'HIGHESTRATED', heading: _('HIGHESTRATED'), event: 'event_home_highestrated' },
  { key: 'BOOKMARKED', heading: _('MY_BOOKMARKS') },
];

export const isMarked = ({ isBookmarked }: Pick<HomePanelRow, 'isBookmarked'>): boolean =>
  readFlag(isBookmarked);

/** How much of a path is done, in percent; -1 when it isn't begun. */
export const shareOf = ({ percentage }: HomePanelRow): number =>
  Math.min(100, Math.round(Number(percentage ?? -1))) || 0;

/** The class by which the organisation's style sheets colour a progress. */
export function progress(value: number | string): string {
  const share = Number(value);
  if (share >= 100) return 'success_progress';
  return share >= 0 ? 'warning_progress' : 'danger_progress';
}

const isOpen = (row: HomePanelRow) => shareOf(row) < 100 && !isExpired(row.expiryDate);

export interface Lead {
  row: HomePanelRow;
  key: PanelKey;
  /** Translation keys. */
  intro: string;
  action: string;
}

/**
 * The one path that stands above all panels: what was opened last and isn't finished, else what comes
 * next. Undefined as long as an answer that may bring it is on its way, null when there is none.
 */
export function leadOf(answers: Answers, isLoading: boolean): Lead | null | undefined {
  const { RECENTACCESS: opened, RECENTASSIGNED: assigned, RECOMMENDED: recommended } = answers;
  const begun = opened?.find(isOpen);
  if (begun) {
    return { row: begun, key: 'RECENTACCESS', intro: _('CARRY_ON'), action: _('CONTINUE') };
  }
  if (isLoading && !(opened && assigned && recommended)) return undefined;
  const intro = opened?.length ? _('NEXT_FOR_YOU') : _('BEGIN_HERE');
  for (const [key, rows] of [
    ['RECENTASSIGNED', assigned],
    ['RECOMMENDED', recommended],
  ] as const) {
    const row = rows?.find(isOpen);
    if (row) return { row, key, intro, action: _('START') };
  }
  return null;
}
