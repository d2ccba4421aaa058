/*
 * Checks how the panel's data helpers turn server records and recording positions into what is
 * shown, and how entries sort by a day-first time.
 */
import { noteEntry, secondsToHms, sortByTime } from './panel-entries';

const note = (NoteId: number, Note: string, NoteOn: string) =>
  noteEntry({ NoteId, Note, NoteOn, ReferenceObjectName: 'A', SubReferenceObjectName: 'B' }, '#@)');

it.each([
  [0, '0:'],
  [5, '0:5'],
  [60, '1:'],
  [65.4, '1:5'],
  [3600, '1:0:'],
  [3725, '1:2:5'],
])('%s s of a recording are "%s"', (seconds, text) => expect(secondsToHms(seconds)).toBe(text));

it('a note is its text, the place behind it and a time that can be read', () => {
  // The text splits at each separator into three parts: the first two become text and place,
  // "more" is dropped.
  expect(note(1, ' Look up #@)7#@)more', '20/12/2026 10:15AM')).toMatchObject({
    text: ' Look up ',
    place: '7',
    time: '20/12/2026 10:15 AM',
    about: 'A | B',
    isBookmarked: false,
  });
  expect(note(1, 'Look up', '').place).toBe('');
});

it.each([
  ['newerFirst', [3, 1, 4, 2, 5]],
  ['oldestFirst', [2, 1, 4, 3, 5]],
] as const)(
  'sorted %s, those of one time keep their order and unknown times come last',
  (order, ids) => {
    // With the day first, 13 November is the newest, then 1 and 4 at the same time, then 1
    // November.
    const notes = [
      note(5, '', 'a while ago'),
      note(1, '', '02/11/2026 09:00AM'),
      note(2, '', '01/11/2026 11:00PM'),
      note(3, '', '13/11/2026 01:00AM'),
      note(4, '', '02/11/2026 09:00AM'),
    ];
    expect(sortByTime(notes, order).map(({ id }) => id)).toEqual(ids);
  },
);
