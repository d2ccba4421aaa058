/*
 * Tables for how content opens and how a time is written. The kind of a file is looked for behind
 * the host only, and a course opens on the launch page whatever its path contains.
 */
import { msToHMS, openingOf } from './launch-rules';

it.each([
  ['DIRECTLINKEDCOURSE', '', 'link'],
  ['SINGLEFILECOURSE', 'https://a.example/Plan.DOCX', 'document viewer'],
  ['SINGLEFILECOURSE', 'https://a.example/plan.pdf', 'pdf'],
  ['SINGLEFILECOURSE', 'https://a.example/get?file=plan.pdf', 'pdf'],
  ['SINGLEFILECOURSE', 'https://www.docs.pdf.example/plan.png', 'launch page'],
  ['SINGLEFILECOURSE', '/Courses/media/IMG_0042.JPG', 'launch page'],
  ['SINGLEFILECOURSE', '/Courses/media/plan.bmp', 'launch page'],
  ['SINGLEFILECOURSE', 'https://a.png.example/read-me.txt', 'link'],
  ['SINGLEFILECOURSE', '', 'launch page'],
  ['SCORMCOURSE', 'https://a.example/slides.pptx/index.html', 'launch page'],
  ['VIDEOCOURSE', 'https://a.example/a.mp4', 'launch page'],
])('%s %s opens as %s', (type, address, opening) => expect(openingOf(type, address)).toBe(opening));

// Parts of a second are dropped, and hours run on past 99 instead of turning into days.
it.each([
  [0, '00:00:00'],
  [13_900, '00:00:13'],
  [61 * 60_000, '01:01:00'],
  [6000 * 60_000, '100:00:00'],
])('%s ms are %s', (time, text) => expect(msToHMS(time)).toBe(text));
