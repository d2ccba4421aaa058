/*
 * Checks, as tables of input and result, which path leadOf puts on top, how progress is coloured
 * and how consumerBanner rewrites a banner's page and document. These are plain functions, so no
 * test bed is needed.
 */
import { consumerBanner } from './consumer-banner';
import { type Answers, type HomePanelRow, leadOf, progress } from './panels';

/**
 * Without a percentage the row counts as not begun, and without a day it has no end, so row('b')
 * is open.
 */
const row = (name: string, percentage?: number, expiryDate = ''): HomePanelRow => ({
  id: name,
  name,
  type: 'LEARNINGPATH',
  percentage,
  expiryDate,
});
const done = row('done', 100);
/**
 * Closed by its day alone: 40 percent would leave it open. `done` is the opposite case, closed by
 * its 100 percent.
 */
const over = row('over', 40, '2020-01-01T00:00:00');

describe('above all panels stands', () => {
  // The flag says whether answers are still on their way. Undefined expects "may still come", null
  // expects "there is none".
  it.each<[string, Answers, boolean, string | null | undefined]>([
    ['what was opened last', { RECENTACCESS: [row('a', 40), row('b', 10)] }, true, 'a: CARRY_ON'],
    [
      'of that what can go on',
      { RECENTACCESS: [done, over, row('c', 0)], RECENTASSIGNED: [row('d')] },
      true,
      'c: CARRY_ON',
    ],
    ['nothing yet, while that may come', { RECOMMENDED: [row('a')] }, true, undefined],
    [
      'for a newcomer what somebody has assigned',
      { RECENTACCESS: [], RECENTASSIGNED: [over, row('b')], RECOMMENDED: [row('c')] },
      true,
      'b: BEGIN_HERE',
    ],
    [
      'what is recommended to whoever is done with the rest',
      { RECENTACCESS: [done], RECENTASSIGNED: [done], RECOMMENDED: [row('c')] },
      true,
      'c: NEXT_FOR_YOU',
    ],
    ['what is there when the rest has failed', { RECOMMENDED: [row('c')] }, false, 'c: BEGIN_HERE'],
    ['nothing where there is nothing', {}, false, null],
  ])('%s', (_, answers, isLoading, expected) => {
    const lead = leadOf(answers, isLoading);
    // The && lets null and undefined through unchanged, and toBe tells them apart.
    expect(lead && `${lead.row.name}: ${lead.intro}`).toBe(expected);
  });
});

// 99.9 isn't rounded here, so it stays below 100. "none" becomes NaN, which fails both comparisons
// and ends with the look of a path not begun.
it.each([
  [-5, 'danger_progress'],
  [0, 'warning_progress'],
  [99.9, 'warning_progress'],
  ['100', 'success_progress'],
  ['none', 'danger_progress'],
])('a progress of %s looks like %s', (value, look) => expect(progress(value)).toBe(look));

// The addresses change shape: "/elearn" loses its middle part, "/classroomtraining" gains a 0. A
// page that isn't known, or null, gives an empty address.
it.each([
  ['/elearn/11/0/55', '/elearn/11/55'],
  ['/elearn', '/elearn'],
  ['/assess/11/88', '/assess/11/88'],
  ['/classroomtraining/31', '/classroomtraining/0/31'],
  ['/library', '/library'],
  ['/shop/1/2', ''],
  ['Not Assigned', ''],
  [null, ''],
])('a banner of the page %s leads to "%s"', (moduleURL, page) =>
  expect(consumerBanner({ bannerFilePath: '', moduleURL }).moduleURL).toBe(page),
);

// A document named in the text replaces the banner's own document path and leaves the text empty.
// A web address stays in the text, and the document path is kept.
it.each([
  ['docAttached/plan.pdf', '/docAttached/plan.pdf', ''],
  ['https://news.test/a', '..//docAttached/x.pdf', 'https://news.test/a'],
])('a banner of "%s" has the document %s', (bannerText, document, text) =>
  expect(
    consumerBanner({
      bannerFilePath: '',
      bannerText,
      Banner_DocumentPath: '..//docAttached/x.pdf',
    }),
  ).toMatchObject({ Banner_DocumentPath: document, bannerText: text }),
);
