/*
 * Covers the places where report files easily go wrong: phones that get a message instead of a
 * file, byte offsets inside a PDF, the types of spreadsheet cells and repeated column headings.
 * Only the phone test needs injected services; the others call plain functions.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { CommonService, ModalService } from '@/appservices';
import { pdfOf } from './pdf';
import { headingsOf, ReportFiles, valueOf } from './report-files';

test('a phone makes no files, and says where to go instead', async () => {
  const success = vi.fn();
  // Both ways out, a clicked link and a new window, are replaced, so that nothing opens and each
  // use is counted.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  TestBed.configureTestingModule({
    providers: [
      ReportFiles,
      provideTranslateService(),
      { provide: CommonService, useValue: { isMobile: () => true } },
      { provide: ModalService, useValue: { success } },
    ],
  });
  const files = TestBed.inject(ReportFiles);
  const chart = Promise.resolve(document.createElement('canvas'));
  await files.savePicture(chart, 'Courses');
  await files.savePDF(chart, 'Courses');
  await files.saveTable('pdf', 'Courses', { columns: [], rows: [] });
  await files.saveTable('xlsx', 'Courses', { columns: [], rows: [] });
  files.print(document.body, 'Courses', true);
  // Five calls, five messages. Flattening also shows that each message came as the only argument.
  expect(success.mock.calls.flat()).toEqual(
    Array(5).fill('To download and view the reports, visit web portal.'),
  );
  expect([click, open].map((spy) => spy.mock.calls.length)).toEqual([0, 0]);
});

test('every part of a PDF lies where its table says', async () => {
  // Holds bytes above 127 and line breaks. Written as UTF-8 text, 0xff would take two bytes and
  // push everything behind it away from its offset.
  const jpeg = new Uint8Array([0xff, 0xd8, 10, 13]);
  const picture = { jpeg, width: 100, height: 50, lines: [] };
  // The first picture is limited by the page's width (538.593 / 100 is less than 785.2119 / 50),
  // the second by its height.
  const file = pdfOf([picture, { ...picture, height: 1000 }]);
  const bytes = new Uint8Array(await file.arrayBuffer());
  // One character for each byte, so a position in this text is an offset in the file.
  const text = String.fromCharCode(...bytes);
  const start = Number(/startxref\n(\d+)/.exec(text)?.[1]);
  expect(text.slice(start, start + 4)).toBe('xref');
  // Entry 0 ends in "f" and does not match, so the first offset found belongs to object 1.
  const offsets = [...text.matchAll(/^(\d{10}) 00000 n/gm)].map(([, offset]) => Number(offset));
  expect(offsets.map((offset) => text.slice(offset).split(' obj')[0])).toEqual(
    offsets.map((_, at) => `${at + 1} 0`),
  );
  expect(text).toContain('/Count 2');
});

// What does not fit its column stays text, as "-" does among numbers. Days are read day first, and
// a column without a type keeps its leading zeros.
test.each([
  ['number', '85', 85],
  ['number', '-', '-'],
  ['day', '13/1/2027', new Date(Date.UTC(2027, 0, 13))],
  ['day', '01/01/1900', '01/01/1900'],
  [undefined, '0085', '0085'],
] as const)('a spreadsheet takes a %s "%s" for what it is', (holds, text, value) => {
  expect(valueOf(text, { field: '', heading: '', holds })).toEqual(value);
});

test('columns of one name keep a heading each', () => {
  // The number counts earlier columns of that name, not positions: the fourth column is the third
  // "Name". A group is put in front of its heading.
  const columns = ['Name', 'Name', 'Hard', 'Name'].map((heading, at) => ({
    field: String(at),
    heading,
    ...(heading === 'Hard' && { group: 'Marks' }),
  }));
  expect(headingsOf(columns, (key) => key)).toEqual([
    'Name',
    'Name (2)',
    'Marks: Hard',
    'Name (3)',
  ]);
});
