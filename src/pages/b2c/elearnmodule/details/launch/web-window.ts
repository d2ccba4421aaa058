import { SharedKeys } from '@/wire/storage-keys';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { windowFeatures } from './launch-rules';

/** A window that a course runs in. */
export interface CourseWindow {
  /** Stops following the window, which stays open. */
  leave(): void;
  close(): void;
}

/**
 * Opens a browser window and calls `ended` when it is gone or asks to be closed. A page of somebody
 * else (`isOutside`) can't reach back to the app. Null when the browser doesn't let a window open.
 */
export function openWebWindow(
  address: string,
  course: CourseRecord,
  isOutside: boolean,
  ended: () => void,
): CourseWindow | null {
  const opened = window.open(isOutside ? '' : address, 'Course', windowFeatures(course, screen));
  if (!opened) return null;
  if (isOutside) {
    opened.opener = null;
    opened.location.href = address;
  }
  opened.focus();

  const launch = address.replace(/^[^?]*/, '');
  let isOthers = false;
  const look = () => {
    const asksToClose = localStorage.getItem(SharedKeys.shouldClose) === 'yes' && !isOthers;
    if (!opened.closed && !asksToClose) return;
    stop();
    ended();
  };
  /** A course that another tab of the app has opened speaks through the same key. */
  const hear = ({ key, url }: StorageEvent) => {
    if (key === SharedKeys.shouldClose) isOthers = /\bdata=/.test(url) && !url.endsWith(launch);
    look();
  };
  const timer = setInterval(look, 1000);
  // The timers of a covered page are slow; these come at once.
  window.addEventListener('storage', hear);
  window.addEventListener('focus', look);
  document.addEventListener('visibilitychange', look);
  const stop = () => {
    clearInterval(timer);
    window.removeEventListener('storage', hear);
    window.removeEventListener('focus', look);
    document.removeEventListener('visibilitychange', look);
  };
  return {
    leave: stop,
    close: () => {
      stop();
      if (!opened.closed) opened.close();
    },
  };
}
