/*
 * Checks the parts of the review that need no page: sorting, counting and filtering comments,
 * reading the launch data, and the texts for times and file names. One small list of four comments
 * serves the sorting, counting and filtering tests, and results are compared as a string of
 * comment codes. None of the tests changes that list, so their order does not matter.
 */
import { encrypt } from '@/wire/stored-value';
import { type CourseComment, commentsOfPage, filterComments, sortComments } from './comments';
import { readReviewLaunch } from './launch';
import { shortName, timeSince } from './texts';

/**
 * The cast lets a test leave out required fields that it does not use.
 */
const comment = (CommentCode: string, values: Partial<CourseComment> = {}) =>
  ({ CommentCode, CommentReference: 'p1', CommentBy: 'Ann', ...values }) as CourseComment;
const codes = (comments: CourseComment[]) => comments.map((one) => one.CommentCode).join('');

/**
 * Made to differ in one thing at a time: a and c share a time, b is resolved, c has another
 * author, and d lies on another page.
 */
const all = [
  comment('a', { CommentedOn: '2026-01-02' }),
  comment('b', { CommentedOn: '2026-01-03', CommentStatus: true }),
  comment('c', { CommentedOn: '2026-01-02', CommentBy: 'ben' }),
  comment('d', { CommentedOn: '2026-01-01', CommentReference: 'assessment' }),
];

it('sorts comments by time, and keeps the order of those of one time', () => {
  // Newest first puts b before a and c, which share a day, and then d. The other direction gives
  // "dacb", not "dcab": it is no plain reversal, because a stays before c.
  expect(codes(sortComments(all, true))).toBe('bacd');
  expect(codes(sortComments(all, false))).toBe('dacb');
});

it('counts the comments of one page', () => {
  // Page p1 holds a, b and c, and b is resolved, which leaves 2 of 3 open.
  expect(commentsOfPage(all, 'p1')).toMatchObject({ totalComments: 3, openComments: 2 });
  expect(commentsOfPage([], 'p1')).toMatchObject({ totalComments: 0, openComments: 0 });
});

it("a comment without an author shows, as nobody's own", () => {
  const nobodys = comment('a', { CommentBy: null });
  const filters = { latestDateFilter: true, showResolvedComments: true };
  const list = (showOnlyYourComments: boolean) =>
    codes(filterComments([nobodys], { ...filters, showOnlyYourComments }, 'Ben'));
  expect([list(false), list(true)]).toEqual(['a', '']);
});

it.each([
  [false, false, 'acd'],
  [true, false, 'abcd'],
  [false, true, 'c'],
])('lists with resolved ones (%s), only own ones (%s): %s', (resolved, own, listed) => {
  const filters = {
    latestDateFilter: true,
    showResolvedComments: resolved,
    showOnlyYourComments: own,
  };
  // The filter does not look at the page, so d is listed too. The author "ben" counts as the
  // reader "Ben", which makes c the only own comment.
  expect(codes(filterComments(all, filters, 'Ben'))).toBe(listed);
});

it.each([
  [true, true],
  [1, true],
  ['1', true],
  ['true', false],
  [undefined, false],
])('takes %j for a reviewer: %s', (IsReviewer, isReviewer) => {
  // Fields left out of the record, such as userCode, have to come out as empty texts, and without
  // internalApiurl the address is API_BaseURL.
  const record = { IsReviewer, appDomainbaseURL: 'https://lms.example/', API_BaseURL: 'api' };
  expect(readReviewLaunch(encrypt(JSON.stringify(record)))).toMatchObject({
    IsReviewer: isReviewer,
    appDomainbaseURL: 'https://lms.example',
    hmacAPIUrl: 'api',
    userCode: '',
  });
});

// The offset is negative east of Greenwich: -330 adds 5 hours 30 minutes, so 15:07 shows as
// 08:37PM, and 300 takes 5 hours off. A text that is no time comes back unchanged.
it.each([
  ['2023-06-05T15:07:00', 0, '05 June 2023, 03:07PM'],
  ['2023-06-05T15:07:00', -330, '05 June 2023, 08:37PM'],
  ['2023-06-05T15:07:00', 300, '05 June 2023, 10:07AM'],
  ['2023-09-30T00:00:00', 0, '30 Sept 2023, 12:00AM'],
  ['2023-01-01T12:59:00', 0, '01 Jan 2023, 12:59PM'],
  ['yesterday', 0, 'yesterday'],
])('shows %s of a reader %i minutes west of Greenwich as %s', (stamp, offset, text) => {
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(offset);
  expect(timeSince(stamp)).toBe(text);
  vi.restoreAllMocks();
});

// A name of 26 characters stays whole. One of 27 keeps its first 20, followed by three dots and
// the ending, which makes 26 again.
it.each([
  ['a'.repeat(22) + '.txt', 'a'.repeat(22) + '.txt'],
  ['b'.repeat(23) + '.txt', 'b'.repeat(20) + '...txt'],
])('fits %s into %s', (name, short) => expect(shortName(name)).toBe(short));
