/*
 * Turns the panel's wishes into requests about one course. Changes to comments are filled up by
 * change to one full set of fields, and post adds the course, the user and the domain from the
 * launch data. Replies and the approval of the course go to post directly, while files go around
 * it, since they travel as form data. Errors are not caught here, so they reach the panel.
 */
import { base64ToText } from '@/wire/base64';
import { Requests } from '../shared/requests';
import { deviceId } from '../shared/screen-sizes';
import type { CourseComment } from './comments';
import type { ReviewLaunch } from './launch';

export interface Answer {
  Message: string;
}

/** Enough to find a comment. */
const bare = ({ CourseCode, CommentCode, CommentReference }: CourseComment) => ({
  CourseCode,
  CommentCode,
  CommentReference,
});

/** The comments on a course, on the server. Each change answers with a word for how it went. */
export class ReviewRequests {
  private readonly requests: Requests;

  constructor(private readonly launch: ReviewLaunch) {
    this.requests = new Requests(launch);
  }

  /**
   * Undefined when the answer holds no list, which lets the panel keep the comments it has.
   */
  async getComments(): Promise<CourseComment[] | undefined> {
    const { CourseCode, domain_id } = this.launch;
    const query = `CourseCode=${encodeURIComponent(CourseCode)}&Ref_Domain_Id=${domain_id}`;
    const answer = await this.requests.getBare<{ objCourseCommentList?: CourseComment[] | null }>(
      `/Admin/CourseAuthority/GetCourseCommentReplies?${query}`,
    );
    return answer.objCourseCommentList ?? undefined;
  }

  /**
   * The order of the spread matters: a body may name its own CourseCode, but UserCode and
   * Ref_Domain_ID come after it and are those of the launch in any case.
   */
  private post(name: string, body: object): Promise<Answer> {
    const whole = {
      CourseCode: this.launch.CourseCode,
      ...body,
      UserCode: this.launch.userCode,
      Ref_Domain_ID: this.launch.domain_id,
    };
    return this.requests.post(`/Admin/CourseAuthority/${name}`, whole, { patience: 30_000 });
  }

  /**
   * Passes on just the fields named here, so a whole comment can be given without its replies and
   * author going along. What is missing gets an empty text or false.
   */
  private change(name: string, comment: Partial<CourseComment>): Promise<Answer> {
    return this.post(name, {
      CourseCode: comment.CourseCode ?? this.launch.CourseCode,
      CommentCode: comment.CommentCode ?? '',
      CommentDescription: comment.CommentDescription ?? '',
      CommentReference: comment.CommentReference,
      AttachmentPath: comment.AttachmentPath ?? '',
      CommentStatus: comment.CommentStatus ?? false,
      DeviceTypeId: deviceId,
    });
  }

  /**
   * Goes to the same place as an edit; a new comment differs by its empty CommentCode.
   */
  addComment(text: string, pageId: string, AttachmentPath: string): Promise<Answer> {
    const comment = { CommentDescription: text, CommentReference: pageId, AttachmentPath };
    return this.change('ManageCourseComments', comment);
  }

  editComment(comment: CourseComment, text: string): Promise<Answer> {
    // The new text comes after the spread and so replaces the old one, while code, attachment and
    // status stay those of the comment.
    return this.change('ManageCourseComments', { ...comment, CommentDescription: text });
  }

  addReply({ CommentCode }: CourseComment, ReplyDescription: string): Promise<Answer> {
    return this.post('ManageCourseCommentReplies', { CommentCode, ReplyDescription });
  }

  approveComment(comment: CourseComment): Promise<Answer> {
    return this.change('ApproveCourseComments', { ...bare(comment), CommentStatus: true });
  }

  deleteComment(comment: CourseComment): Promise<Answer> {
    return this.change('DeleteCourseComments', bare(comment));
  }

  approveCourse(): Promise<Answer> {
    return this.post('UpdateCourseStatus', {
      Status_Identifier: 'Approved',
      Event_Identifier: 'EVT_Approved',
    });
  }

  /** Gives the path under which the server keeps the file. */
  async uploadFile(file: File): Promise<string> {
    const { domain_id, userId } = this.launch;
    const query = `DomainID=${domain_id}&Ref_User_Id=${userId}&ModuleName=ASSETREPOSITORY`;
    const form = new FormData();
    form.append('uploadFile', file);
    const { Key, Value } = await this.requests.post<{ Key: unknown; Value: string }>(
      `/Admin/V2/SaveFile/File?${query}`,
      form,
    );
    // Throwing here keeps the comment itself from being sent without its file, since the path is
    // awaited before addComment is called.
    if (!Key) throw new Error(`The server did not keep ${file.name}.`);
    // The path comes wrapped in base64 three times, so it takes three rounds to get it out.
    return base64ToText(base64ToText(base64ToText(Value)));
  }
}
