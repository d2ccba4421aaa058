import { _ } from '@ngx-translate/core';
import type { WidgetCoursesService } from './widget-courses-service';

export type Tab = 'course' | 'assessment' | 'learningpath';

/** Its module, which is its heading as well, and how the organisation's switch names it. */
export const areas: Record<Tab, { module: string; setting: string }> = {
  course: { module: _('ELEARN'), setting: 'LMS' },
  assessment: { module: _('ASSESS'), setting: 'AMS' },
  learningpath: { module: _('LEARNINGPATH'), setting: 'LearningPath' },
};

/** What the organisation shows and the learner may open; no modules at all say nothing about that. */
export function visibleTabs(settings: readonly string[], modules: readonly string[]): Tab[] {
  const own = modules.map((name) => name.toUpperCase());
  return (Object.keys(areas) as Tab[]).filter((tab) => {
    const { module, setting } = areas[tab];
    return settings.includes(setting) && (own.length === 0 || own.includes(module));
  });
}

export interface ListRules {
  /** As "show more" names the list. */
  key: string;
  tab: Tab;
  heading: string;
  ask: Exclude<keyof WidgetCoursesService, `_${string}`>;
  /** How the error log names a load that fails, where that isn't `ask`. */
  operation?: string;
  /** How often such a load is repeated by itself. */
  repeats?: number;
}

const added = _('RECENTLY_ADDED');
export const expiring = _('EXPIRES_SOON');
const opened = _('RECENTLY_OPENED');

/** The short lists of each tab: first what learners were at. */
export const lists: readonly ListRules[] = [
  { key: 'recent_access_course', tab: 'course', heading: opened, ask: 'recentlyAccessedCourses' },
  {
    key: 'recent_added_course',
    tab: 'course',
    heading: added,
    ask: 'recentlyAddedCourses',
    operation: 'recentlyAddedCources',
    repeats: 2,
  },
  { key: 'upcoming_expiry_course', tab: 'course', heading: expiring, ask: 'upcomingExpiryCourses' },
  {
    key: 'recent_access_assessment',
    tab: 'assessment',
    heading: opened,
    ask: 'recentlyAccessedAssessment',
  },
  {
    key: 'recent_added_assessment',
    tab: 'assessment',
    heading: added,
    ask: 'recentlyAddedAssessment',
    repeats: 2,
  },
  {
    key: 'upcoming_expiry_assessment',
    tab: 'assessment',
    heading: expiring,
    ask: 'upcomingExpiryAssessment',
    operation: 'upcomingExpiryAssesmnt',
  },
  {
    key: 'recent_learning_path',
    tab: 'learningpath',
    heading: added,
    ask: 'recentlyAccessedlearningpath',
  },
];

/** The server sends a path beyond those asked for when there are more, and of all else a full list. */
export const hasMore = ({ tab }: ListRules, rows: number, count: number): boolean =>
  tab === 'learningpath' ? rows > count : rows >= count;
