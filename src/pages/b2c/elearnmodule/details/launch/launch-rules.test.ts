/*
 * Checks, kind by kind, which address `contentAddress` makes from a course record. Each row gives
 * only the fields that its kind needs, and a kind that the function doesn't know must end in an
 * empty text.
 */
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { contentAddress } from './launch-rules';

describe('where the content of a course lies', () => {
  const absolute = (path: string) => `https://acme.example${path}`;
  const address = (course: Partial<CourseRecord>) =>
    contentAddress(course as CourseRecord, absolute);

  // The last row has a `downloadURL` and still expects nothing, because the type decides before
  // any address is looked at.
  it.each<[string, Partial<CourseRecord>, string]>([
    [
      'an interactive course',
      { type: 'SCORM Course', launchURL: '/Courses/5', courseStartFile: 'a.html' },
      'https://acme.example/Courses/5/a.html',
    ],
    [
      'a file',
      { type: 'Audio Course', downloadURL: 'http://cdn.example/a.mp3' },
      'http://cdn.example/a.mp3',
    ],
    [
      'a film of a video service',
      { type: 'YouTube Course', downloadURL: 'https://www.youtube.com/watch?v=abc' },
      'https://www.youtube.com/embed/abc',
    ],
    [
      'one that names no film',
      { type: 'YouTube Course', downloadURL: 'https://www.youtube.com/watch?x=1' },
      'https://www.youtube.com/embed/',
    ],
    [
      'a page of somebody else',
      { type: 'Direct Linked Course', launchURL: 'www.a.example/policy' },
      'https://www.a.example/policy',
    ],
    [
      'a course of the own engine, which finds its start itself',
      { type: 'Plomtic Course', launchURL: '/Courses/game', courseStartFile: 'index.html' },
      'https://acme.example/Courses/game',
    ],
    ['a file that nobody has named', { type: 'Video Course', downloadURL: '' }, ''],
    ['any other course', { type: 'Board Game', downloadURL: 'x' }, ''],
  ])('%s', (_, course, expected) => expect(address(course)).toBe(expected));
});
