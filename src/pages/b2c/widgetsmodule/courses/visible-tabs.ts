import type { Tab } from './learning-lists';

const tabs: readonly { tab: Tab; setting: string; module: string }[] = [
  { tab: 'course', setting: 'LMS', module: 'ELEARN' },
  { tab: 'assessment', setting: 'AMS', module: 'ASSESS' },
  { tab: 'learningpath', setting: 'LearningPath', module: 'LEARNINGPATH' },
];

/** What the organisation shows and the learner may open; no modules at all say nothing about that. */
export function visibleTabs(settings: readonly string[], modules: readonly string[]): Tab[] {
  const own = modules.map((name) => name.toUpperCase());
  return tabs
    .filter(({ setting }) => settings.includes(setting))
    .filter(({ module }) => own.length === 0 || own.includes(module))
    .map(({ tab }) => tab);
}
