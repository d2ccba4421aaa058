/*
 * Checks the texts, class names and sums that the downloads page shows, mainly at the edges:
 * unknown sizes, changes of unit and repeated packages.
 */
import type { DownloadManagerEntry } from '@/offline/store/records';
import { fileIcon, FileSize, ModuleType, totalSize } from './download-view';

// One byte below a megabyte is still counted in Kb and rounds up to 1024.00. From 1024 Gb on there
// is no unit left, so the text is empty.
it.each([
  ['', '0 Bytes'],
  ['soon', '0 Bytes'],
  [500, '500 Bytes'],
  [2048, '2.00 Kb'],
  [1024 ** 2 - 1, '1024.00 Kb'],
  [52_428_800, '50.00 Mb'],
  [1024 ** 3 * 1.5, '1.50 Gb'],
  [1024 ** 4, ''],
])('a size of "%s" is shown as "%s"', (size, text) => {
  expect(FileSize(size)).toBe(text);
});

it('files and modules have the classes that style sheets know', () => {
  expect(['pptx', 'PDF', 'docx', 'webm'].map(fileIcon)).toEqual([
    'ppt_download',
    'pdf_download',
    'word_download',
    '',
  ]);
  expect(ModuleType('Elearn')).toBe('course_down_icon breadCrumb_elearn');
  expect(ModuleType('other' as never)).toBe('');
});

it('a shared package counts once', () => {
  const entry = { FolderName: 'a-1', size: 10 } as DownloadManagerEntry;
  // The repeated a-1 counts 10 once, b-1 adds 10 and the empty size adds 0, which makes 20.
  expect(
    totalSize([
      entry,
      entry,
      { ...entry, FolderName: 'b-1' },
      { ...entry, FolderName: 'c', size: '' },
    ]),
  ).toBe(20);
});
