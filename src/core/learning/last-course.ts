import { SharedKeys } from '@/wire/storage-keys';

/** Values that content has left for the app to send one by one. */
export const leftValues = 'pending_SCORM_data';

/** What the course in a phone's window has kept for the server, as the app saw it last. */
const leftInWindow = 'leftInWindow';

/** The window has a store of its own, and may be closed together with the app. */
export function noteLeft(results: string | null): void {
  try {
    localStorage.setItem(leftInWindow, results ?? '');
  } catch (error) {
    // The next visit to a course sends them.
    console.warn(error);
  }
}

export function takeLeft(): string | null {
  const left = localStorage.getItem(leftInWindow);
  localStorage.removeItem(leftInWindow);
  return left;
}

/** What the launch page and the course pages leave beside the results. */
const companions = [
  'courseId',
  SharedKeys.courseName,
  SharedKeys.APIError,
  SharedKeys.lesson_status,
  SharedKeys.lesson_score,
  SharedKeys.communicationid,
];

/** Nothing more is told of the last course, once none of its results waits. */
export function forgetLastCourse(): void {
  const waits = [SharedKeys.UserKeyValues, leftValues].some((key) => localStorage.getItem(key));
  if (waits) return;
  for (const key of companions) localStorage.setItem(key, '');
}
