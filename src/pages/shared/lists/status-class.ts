import { readWord } from '@/wire/answers';

/** Organisations' style sheets know these alone: whatever else the server says has no class. */
const classes: Record<string, string> = {
  completed: 'course_completed',
  passed: 'course_completed',
  notstarted: 'course_notstarted',
  inprogress: 'course_inprogress',
  failed: 'course_inprogress',
};

/** By which organisations' style sheets tell how a course or a test stands. */
export const statusClass = (status: unknown): string => classes[readWord(status)] ?? '';
