// What authors and reviewers say about a course that is being written.
import { accept, type Call, type Calls, refuse } from '../call.ts';
import { domainData } from '../domain.ts';

interface Comment {
  CommentCode: string;
  CourseCode: string;
  CommentReference: string;
  CommentDescription: string;
  CommentStatus: boolean;
  DeviceTypeId: number;
  CommentBy: string;
  CommentedOn: string;
  AttachmentPath: string;
  UserProfile: string;
  objCourseReplyInfo: Reply[];
}

interface Reply {
  ReplyBy: string;
  RepliedOn: string;
  ReplyDescription: string;
  UserProfile: string;
}

const commentsOf = domainData<Comment[]>('courseComments', () => []);
/**
 * Keyed by CourseCode; a later status for the same course replaces the earlier one.
 */
const approvedOf = domainData<Record<string, string>>('courseStatuses', () => ({}));

const nameOf = ({ user }: Call) => `${user.FirstName} ${user.LastName}`;
/**
 * Keeps the first 19 characters, so "2026-03-04T09:05:07.123Z" becomes "2026-03-04T09:05:07": UTC,
 * without a zone mark.
 */
const stampOf = ({ now }: Call) => now.toISOString().slice(0, 19);

/**
 * Both codes must match, so a comment's code sent with another course finds nothing. What comes
 * back is the stored object itself: callers change it in place and need no check for a missing
 * one.
 */
function commentOf({ domain, text }: Call) {
  const found = commentsOf(domain).find(
    ({ CourseCode, CommentCode }) =>
      CourseCode === text('CourseCode') && CommentCode === text('CommentCode'),
  );
  return found ?? refuse(404, 'This comment is gone.');
}

/**
 * Only the exact text "true" counts; "True", "1" and an empty text give false.
 */
const isTrue = (text: string) => text === 'true';

/**
 * Serves adding and editing alike: an empty CommentCode adds a comment, a filled one edits the
 * comment that it names.
 */
function manage(call: Call) {
  const { domain, text, number } = call;
  // The fields that an edit may replace. Codes, author, time and replies stay out of it, so they
  // survive Object.assign below.
  const given = {
    CommentDescription: text('CommentDescription'),
    CommentReference: text('CommentReference'),
    CommentStatus: isTrue(text('CommentStatus')),
    DeviceTypeId: number('DeviceTypeId'),
    AttachmentPath: text('AttachmentPath'),
  };
  if (text('CommentCode')) {
    const comment = commentOf(call);
    // Must come before the assignment, so that a stranger's call leaves the comment as it was. The
    // answer is an ordinary message, not a refusal.
    if (comment.CommentBy !== nameOf(call)) return { Message: 'COMMENT_OF_ANOTHER_USER' };
    Object.assign(comment, given);
    return { Message: 'COMMENT_UPDATED_SUCESSFULLY' };
  }
  const comments = commentsOf(domain);
  // The code joins the time in milliseconds and the next position among the comments of the whole
  // domain: with two there at 1700000000000 it is "C1700000000000-3".
  comments.push({
    CommentCode: `C${call.now.getTime()}-${comments.length + 1}`,
    CourseCode: text('CourseCode'),
    ...given,
    CommentBy: nameOf(call),
    CommentedOn: stampOf(call),
    UserProfile: '',
    objCourseReplyInfo: [],
  });
  return { Message: 'COMMENT_ADDED_SUCESSFULLY' };
}

function reply(call: Call) {
  commentOf(call).objCourseReplyInfo.push({
    ReplyBy: nameOf(call),
    RepliedOn: stampOf(call),
    ReplyDescription: call.text('ReplyDescription'),
    UserProfile: '',
  });
  return { Message: 'REPLY_ADDED_SUCESSFULLY' };
}

function remove(call: Call) {
  // This is the very object in the list, so indexOf below finds it by identity.
  const comment = commentOf(call);
  if (comment.CommentBy !== nameOf(call)) return { Message: 'COMMENT_OF_ANOTHER_USER' };
  const comments = commentsOf(call.domain);
  comments.splice(comments.indexOf(comment), 1);
  return { Message: 'COMMENT_DELETED_SUCESSFULLY' };
}

const comment =
  '{CourseCode, CommentCode, CommentDescription, CommentReference, AttachmentPath, ' +
  'CommentStatus, DeviceTypeId, UserCode, Ref_Domain_ID}';

export const courseReviews: Calls = {
  'GET Admin/CourseAuthority/GetCourseCommentReplies?CourseCode=&Ref_Domain_Id=': accept(
    ['bare'],
    ({ domain, text }) => ({
      objCourseCommentList: commentsOf(domain).filter(
        ({ CourseCode }) => CourseCode === text('CourseCode'),
      ),
    }),
  ),
  [`POST Admin/CourseAuthority/ManageCourseComments ${comment}`]: accept(['launch'], manage),
  'POST Admin/CourseAuthority/ManageCourseCommentReplies {CourseCode, CommentCode, ReplyDescription, UserCode, Ref_Domain_ID}':
    accept(['launch'], reply),
  [`POST Admin/CourseAuthority/ApproveCourseComments ${comment}`]: accept(['launch'], (call) => {
    // The value sent decides, so the same route can also take an approval back.
    commentOf(call).CommentStatus = isTrue(call.text('CommentStatus'));
    return { Message: 'COMMENT_STATUS_CHANGED_SUCESSFULLY' };
  }),
  [`POST Admin/CourseAuthority/DeleteCourseComments ${comment}`]: accept(['launch'], remove),
  'POST Admin/CourseAuthority/UpdateCourseStatus {CourseCode, Status_Identifier, Event_Identifier, UserCode, Ref_Domain_ID}':
    accept(['launch'], ({ domain, text }) => {
      approvedOf(domain)[text('CourseCode')] = text('Status_Identifier');
      return { Message: 'The course is approved.' };
    }),
};
