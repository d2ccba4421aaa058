// The panels of the consumers' home: learning paths, each time chosen and sorted in another way.
import { accept, refuse, type Call, type Calls } from '../call.ts';
import { runsOf } from './courses.ts';
import { ratings, type Counts } from './feedback-records.ts';
import {
  bookmarksOf,
  listRow,
  ownPaths,
  pathsOf,
  pictureOf,
  progressOf,
  type LearningPath,
} from './path-records.ts';

/** A stranger's rows tell of nobody's progress. */
export function homeRow(call: Call, path: LearningPath) {
  // The visitor flag goes to listRow too. Below, it decides whether the bookmark, percentage and
  // expiry date are there at all: spreading false adds no keys, so a visitor's row lacks them
  // instead of holding empty values.
  const row = listRow(call, path, call.visitor);
  return {
    id: path.REF_LP_ID,
    name: path.LearningPath_Name,
    type: 'LEARNINGPATH',
    assignmentId: row.assignmentId,
    thumbnailURL: pictureOf(call, path),
    ...(!call.visitor && {
      // Only what is marked says so.
      ...(row.isBookmarked === 'Yes' && { isBookmarked: 'Yes' }),
      percentage: row.percentage,
      expiryDate: row.ExpiryDate,
    }),
  };
}

/** Empty for a path that the learner hasn't opened yet. */
function lastOpened({ domain, user }: Call, { REF_LP_ID, steps }: LearningPath): string {
  // A path without ELEARNING steps can't match any run, so whether it counts as opened hangs on
  // progressOf alone.
  const courses = steps.filter(({ Step }) => Step === 'ELEARNING').map((step) => step.ModuleID);
  const times = runsOf(domain)
    .filter((run) => run.user === user.UserCode && courses.includes(run.course))
    .map((run) => run.lastAccessed ?? '');
  // The stamps are sorted as text, so they must share a form whose text order is their time order.
  // No runs give undefined and runs without a time give '', and both fall through to the progress
  // check. Its '-' keeps an opened path truthy for the filters.
  return times.sort().at(-1) || (progressOf(domain, user, REF_LP_ID) ? '-' : '');
}

const opened = (call: Call) =>
  ownPaths(call)
    .filter((path) => lastOpened(call, path))
    .sort((one, other) => lastOpened(call, other).localeCompare(lastOpened(call, one)));

const averageOf = ({ domain }: Call, path: LearningPath) =>
  ratings(domain, 'LEARNINGPATH', path.REF_LP_ID, path['allRatings'] as Counts).average;

/** Newest first. */
function bookmarked({ domain, user }: Call) {
  // The filter and the map make new arrays, so turning the list round in place leaves the stored
  // bookmarks in their order.
  const marked = bookmarksOf(domain)
    .filter((one) => one.user === user.UserCode)
    .map(({ object }) => object)
    .reverse();
  // Path 7 is sought as "7|LEARNINGPATH". A path without a bookmark gets -1 and is dropped before
  // the sort.
  const place = ({ REF_LP_ID }: LearningPath) => marked.indexOf(`${REF_LP_ID}|LEARNINGPATH`);
  return pathsOf(domain)
    .filter((path) => place(path) >= 0)
    .sort((one, other) => place(one) - place(other));
}

const panel = (choose: (call: Call) => LearningPath[]) =>
  accept(['plain'], (call) => {
    // Only the header's presence counts; an empty value passes.
    if (!('couponcode' in call.headers)) refuse(400, 'The header couponcode is missing.');
    // StartIndex counts paths, not pages: 10 with a Count of 5 gives the paths at indexes 10 to
    // 14, and a start beyond the end gives an empty list. The cut comes after choosing and
    // sorting, and rows are built just for what remains.
    const start = call.number('StartIndex');
    return choose(call)
      .slice(start, start + call.number('Count'))
      .map((path) => homeRow(call, path));
  });

const terms = '?DomainID=&Module=&StartIndex=&Count=';

/**
 * Recommended, MostRated and Bookmarked choose from all the domain's paths, RecentAccess and
 * Assigned from ownPaths.
 */
export const consumerHome: Calls = {
  [`GET v1/Home/Recommended${terms}`]: panel((call) =>
    pathsOf(call.domain).filter((path) => !lastOpened(call, path)),
  ),
  [`GET v1/Home/MostRated${terms}`]: panel((call) =>
    pathsOf(call.domain)
      .filter((path) => averageOf(call, path) > 0)
      .sort((one, other) => averageOf(call, other) - averageOf(call, one)),
  ),
  [`GET v1/Home/RecentAccess${terms}`]: panel(opened),
  [`GET v1/Home/Assigned${terms}`]: panel(ownPaths),
  [`GET v1/Home/Bookmarked${terms}`]: panel(bookmarked),
};
