/*
 * Pins down how addresses are sorted into kinds, and how those of video sites are rewritten for a
 * frame.
 */
import { fileKind, mediaOf } from './media';

// Capitals make no difference and a query counts like a path, but the host does not: ".mp4" in a
// host name leaves a docx file as "other".
it.each([
  ['https://lms.example/a/Plan.PDF', 'pdf'],
  ['https://lms.example/file?name=break.mp3', 'sound'],
  ['https://my.mp4.example/plan.docx', 'other'],
  ['https://lms.example/a.JPG', 'picture'],
])('%s is a file of the kind "%s"', (address, kind) => expect(fileKind(address)).toBe(kind));

// Vimeo addresses are raised to https, and the YouTube forms end in one embed address, without the
// starting time. What has no known ending counts as a picture.
it.each([
  ['https://lms.example/a.mov', 'film', 'https://lms.example/a.mov'],
  ['https://lms.example/picture/7', 'picture', 'https://lms.example/picture/7'],
  ['http://player.vimeo.com/video/7?h=a', 'vimeo', 'https://player.vimeo.com/video/7?h=a'],
  ['https://youtu.be/abc-1', 'youtube', 'https://www.youtube.com/embed/abc-1?enablejsapi=1&rel=0'],
  [
    'https://www.youtube.com/watch?v=abc-1&t=9',
    'youtube',
    'https://www.youtube.com/embed/abc-1?enablejsapi=1&rel=0',
  ],
  [
    'https://www.youtube.com/embed/abc-1',
    'youtube',
    'https://www.youtube.com/embed/abc-1?enablejsapi=1&rel=0',
  ],
  // A page of somebody else gets no frame, whatever its address holds.
  ['https://evil.example/player.vimeo.com/a', 'picture', 'https://evil.example/player.vimeo.com/a'],
])('%s is shown as %s', (text, kind, address) => expect(mediaOf(text)).toEqual({ kind, address }));

it.each(['', null, undefined, '-', 'javascript:alert(1)'])('%s shows nothing', (text) =>
  expect(mediaOf(text)).toBeNull(),
);
