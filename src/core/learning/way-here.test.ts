/*
 * Checks that a tab keeps the path and course that led to its page while others write to the same
 * local storage.
 */
import { signIn } from '../testing';
import { enAppSession } from '../session/app-session';
import { WayHere } from './way-here';

/** What this tab hears when another one writes. */
function writeElsewhere(key: string, newValue: string | null) {
  const oldValue = localStorage.getItem(key);
  if (newValue === null) localStorage.removeItem(key);
  else localStorage.setItem(key, newValue);
  // Browsers don't send this event to the window that writes, so it is sent by hand, with the
  // value from before the write.
  dispatchEvent(new StorageEvent('storage', { key, oldValue, newValue }));
}

it('each tab goes by what has led there, also when it is loaded again, and nobody by what led others', () => {
  const { storage } = signIn();
  const way = new WayHere();
  const here = ({ path, pathPage, foreignCourse } = new WayHere()) => [
    path,
    pathPage,
    foreignCourse,
  ];
  expect(here()).toEqual(['', 'details', '']);
  way.fromPath(7, 'masterdetails');
  way.toForeignCourse(5);
  // The first write sets 7 aside for this tab; the second finds it kept and leaves it.
  writeElsewhere('launchedFromLP', '9');
  writeElsewhere('launchedFromLP', null);
  writeElsewhere('AssingedCourse', 'true');
  expect(here()).toEqual(['7', 'masterdetails', '5']);

  way.fromPath(8);
  expect([way.path, localStorage.getItem('launchedFromLP')]).toEqual(['8', '8']);
  way.toOwnCourses();
  way.fromNoPath();
  expect(here()).toEqual(['', 'masterdetails', '']);

  writeElsewhere('launchedFromLP', '9');
  expect(way.path).toBe('');
  // What was set aside counts only within its session, so now the stored 9 shows.
  storage.set(enAppSession.hasLoggedIn, true);
  expect(way.path).toBe('9');
});
