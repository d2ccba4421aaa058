/** An answer to a comment. */
export interface CourseReply {
  ReplyBy?: string | null;
  RepliedOn: string;
  ReplyDescription: string;
  UserProfile?: string | null;
}

export interface CourseComment {
  CommentCode: string;
  CourseCode: string;
  /** The content page that it belongs to. */
  CommentReference: string;
  CommentDescription: string;
  /** True once it is resolved. */
  CommentStatus?: boolean | null;
  /** The screen size at which it was made. */
  DeviceTypeId: number;
  CommentBy?: string | null;
  /**
   * Sorting compares these as text, so all stamps need one format in which text order is time
   * order, as in "2026-01-02" before "2026-01-03".
   */
  CommentedOn: string;
  AttachmentPath?: string | null;
  UserProfile?: string | null;
  objCourseReplyInfo?: CourseReply[] | null;
}

export interface Filters {
  /** Newest first. */
  latestDateFilter: boolean;
  showResolvedComments: boolean;
  showOnlyYourComments: boolean;
}

/**
 * Upper and lower case count as the same. A comment without an author belongs to nobody, even if
 * the given name is empty too.
 */
export const isOwn = ({ CommentBy }: Pick<CourseComment, 'CommentBy'>, name: string): boolean =>
  !!CommentBy && CommentBy.toLowerCase() === name.toLowerCase();

/**
 * Gives a new list and leaves the given one alone. Equal stamps compare as 0 and the sort is
 * stable, so their order stays as it was in both directions.
 */
export function sortComments(comments: CourseComment[], newestFirst: boolean): CourseComment[] {
  const sign = newestFirst ? -1 : 1;
  return comments.toSorted(({ CommentedOn: one }, { CommentedOn: other }) =>
    one === other ? 0 : sign * (one > other ? 1 : -1),
  );
}

export type PageComments = ReturnType<typeof commentsOfPage>;

/**
 * Counts before any filter applies, so the totals do not depend on what the list shows. A missing
 * status counts as open.
 */
export function commentsOfPage(all: CourseComment[], pageId: string) {
  const comments = all.filter(({ CommentReference }) => CommentReference === pageId);
  const openComments = comments.filter(({ CommentStatus }) => !CommentStatus).length;
  return { comments, totalComments: comments.length, openComments };
}

/** Those that the list shows. */
export const filterComments = (comments: CourseComment[], filters: Filters, name: string) =>
  comments.filter(
    (comment) =>
      (filters.showResolvedComments || !comment.CommentStatus) &&
      (!filters.showOnlyYourComments || isOwn(comment, name)),
  );
