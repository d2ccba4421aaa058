/*
 * Keeps the comments of the whole course and draws those of the page that shows. Loading, turning
 * a page and flipping a filter all end in updateCommentList, which builds the list anew from
 * allComments, pageId and the filters. Adding, editing, replying, resolving and deleting all pass
 * through change, which judges the server's answer and loads the comments again, so the list is
 * never patched by hand. The one form at the panel serves both new comments and edits, and editObj
 * tells which.
 */
import { byId, make, textButton } from '../shared/elements';
import { iconButton } from '@/notes/icons';
import { setScreenSize } from '../shared/screen-sizes';
import { commentView } from './comment-view';
import {
  type CourseComment,
  commentsOfPage,
  filterComments,
  type Filters,
  isOwn,
  type PageComments,
  sortComments,
} from './comments';
import type { ReviewLaunch } from './launch';
import { menu } from './menu';
import type { Answer, ReviewRequests } from './review-requests';
import { fileName } from './texts';

/** How the server spells it, whatever it has done. */
const isDone = (message: string) => message.endsWith('_SUCESSFULLY');

const notSent = 'This did not reach the server. Your text is still here: try again in a while.';

/** The comments on the page of the course that shows, and the field for new ones. */
export class ReviewPanel {
  private readonly form = byId<HTMLFormElement>('commentForm');
  private readonly input = byId<HTMLTextAreaElement>('userAddComment');
  private readonly upload = byId<HTMLInputElement>('file-upload');
  private readonly chosen = byId('file-chosen');
  private readonly problem = byId('problem');
  private readonly holder = byId('commentsHolder');
  /** An answer that somebody is writing outlives a new list. */
  private readonly replyForms = new Map<string, HTMLFormElement>();

  /**
   * Undefined until a load has succeeded. That is not the same as an empty list, for which the
   * panel does draw a note.
   */
  private allComments?: CourseComment[];
  private pageId?: string;
  /**
   * The comment being edited. While it is set, submitting changes that comment instead of adding
   * one.
   */
  private editObj?: CourseComment;
  private readonly filters: Filters = {
    latestDateFilter: true,
    showResolvedComments: false,
    showOnlyYourComments: false,
  };

  constructor(
    private readonly launch: ReviewLaunch,
    private readonly server: ReviewRequests,
  ) {
    this.upload.addEventListener('change', () => this.showFile());
    // When onCommentSubmit calls reset(), the event comes before the fields are cleared. The
    // microtask waits until that script is through, so showFile finds the file field already
    // empty.
    this.form.addEventListener('reset', () => queueMicrotask(() => this.onResetComment()));
    this.form.addEventListener('submit', (event) => {
      event.preventDefault();
      void this.onCommentSubmit();
    });
  }

  /**
   * A failed load is caught here and offers another try, so callers need not handle it. The
   * comments from an earlier load stay, also when the answer holds no list.
   */
  async getComments(): Promise<void> {
    try {
      this.allComments = (await this.server.getComments()) ?? this.allComments ?? [];
      this.say('');
    } catch (error) {
      console.warn('Error getting getComments :: ', error);
      const again = { className: 'btn plain', onclick: () => void this.getComments() };
      this.say('The comments could not be loaded.', textButton('Try again', again));
      // Without any earlier comments updateCommentList returns at once, so the holder has to be
      // emptied here.
      if (!this.allComments) this.holder.replaceChildren();
    }
    this.updateCommentList();
  }

  showPage(pageId: string): void {
    this.pageId = pageId;
    this.updateCommentList();
  }

  /**
   * Does nothing until both the comments and the page are known, whichever comes last.
   */
  private updateCommentList(): void {
    if (!this.allComments || this.pageId === undefined) return;
    this.allComments = sortComments(this.allComments, this.filters.latestDateFilter);
    this.markDevices(this.allComments);
    this.getStatusCountForMenu(this.allComments);

    const page = commentsOfPage(this.allComments, this.pageId);
    const listed = filterComments(page.comments, this.filters, this.launch.student_name);
    // Has to be read before the children are replaced, because an element that leaves the document
    // loses the focus.
    const focused = document.activeElement;
    const hasFocus = this.holder.contains(focused);
    this.holder.replaceChildren(
      this.countBar(page),
      ...listed.map((comment) => this.viewOf(comment)),
      ...(listed.length > 0 ? [] : [this.emptyNote(page)]),
      ...(this.launch.IsReviewer ? [this.approval(listed)] : []),
    );
    // Who works by keyboard goes on from the same place.
    if (!hasFocus || !focused) return;
    // A reply form is the same element in the new list, so its field is connected again and only
    // needs the focus back. Buttons are built anew and are found by their id. If neither works, as
    // when the comment is gone, the holder gets the focus.
    const same = focused.isConnected ? focused : document.getElementById(focused.id);
    ((same as HTMLElement | null) ?? this.holder).focus();
  }

  /** Shows at which sizes something is still open, on any page. */
  private markDevices(all: CourseComment[]): void {
    const open = all.filter(({ CommentStatus }) => !CommentStatus);
    for (const button of document.querySelectorAll('[id^="deviceIcon_"]')) {
      const isMarked = open.some((comment) => button.id === `deviceIcon_${comment.DeviceTypeId}`);
      button.classList.toggle('marked', isMarked);
    }
  }

  /**
   * Each option has a page id as its id. The bare title is put aside the first time, because the
   * text is overwritten on each redraw: "Intro" becomes "Intro - 3/5" and later "Intro - 2/5",
   * instead of growing by one count each time.
   */
  private getStatusCountForMenu(all: CourseComment[]): void {
    for (const entry of document.querySelectorAll<HTMLOptionElement>('#debug_menu option')) {
      entry.dataset['title'] ??= entry.text;
      const { openComments, totalComments } = commentsOfPage(all, entry.id);
      const count = openComments > 0 ? ` - ${openComments}/${totalComments}` : '';
      entry.text = entry.dataset['title'] + count;
    }
  }

  private countBar({ openComments, totalComments }: PageComments): HTMLElement {
    const { filters } = this;
    const share = make('i');
    if (totalComments > 0) {
      // The bar shows the resolved share: with 5 comments of which 2 are open, 100 * 3 / 5 gives
      // 60%. A page without comments is kept out, as 0 / 0 is no number.
      share.style.width = `${Math.round((100 * (totalComments - openComments)) / totalComments)}%`;
    }
    const filter = iconButton('filter', 'Filter', { id: 'filter' });
    // The redraw also builds a new menu, which is how "Show resolved comments" turns into "Hide
    // resolved comments".
    const flip = (name: keyof Filters) => () => {
      filters[name] = !filters[name];
      this.updateCommentList();
    };
    return make(
      'div',
      { className: 'counts' },
      make('span', {}, make('b', {}, String(openComments)), `/${totalComments} open`),
      make('div', { className: 'bar good' }, share),
      filter,
      menu(filter, {
        'Sort by date': flip('latestDateFilter'),
        [`${filters.showResolvedComments ? 'Hide' : 'Show'} resolved comments`]:
          flip('showResolvedComments'),
        [`Show ${filters.showOnlyYourComments ? 'all' : 'only your'} comments`]:
          flip('showOnlyYourComments'),
      }),
    );
  }

  private emptyNote({ totalComments }: PageComments): HTMLElement {
    const text =
      totalComments > 0
        ? 'The filter hides all comments on this page.'
        : 'Nobody has commented on this page yet.';
    return make('p', { className: 'none quiet' }, text);
  }

  private viewOf(comment: CourseComment): HTMLElement {
    const change = { edit: () => this.edit(comment), delete: () => void this.delete(comment) };
    return commentView(comment, this.launch.appDomainbaseURL, {
      change: isOwn(comment, this.launch.student_name) ? change : null,
      resolve: () => void this.change(this.server.approveComment(comment)),
      replyForm: this.replyFormOf(comment),
    });
  }

  /**
   * One form for each comment code, kept over redraws, so that half-written text is not lost. Its
   * listener holds on to the comment object of the first drawing; that does no harm, as addReply
   * takes nothing but the code from it.
   */
  private replyFormOf(comment: CourseComment): HTMLElement {
    const known = this.replyForms.get(comment.CommentCode);
    if (known) return known;
    const input = make('input', { placeholder: 'Reply', ariaLabel: 'Reply' });
    const send = iconButton('send', 'Send', { type: 'submit' });
    const form = make('form', { className: 'field reply-form' }, input, send);
    form.addEventListener('submit', (event) => {
      event.preventDefault();
      if (!input.value.trim()) return;
      void this.send(send, () => this.server.addReply(comment, input.value)).then((isSent) => {
        if (!isSent) return;
        input.value = this.upload.value = '';
        this.showFile();
      });
    });
    this.replyForms.set(comment.CommentCode, form);
    return form;
  }

  private approval(listed: CourseComment[]): HTMLElement {
    const hasOpen = listed.some(({ CommentStatus }) => !CommentStatus);
    const button = textButton('Mark Approved', {
      id: 'approve',
      className: 'btn main',
      disabled: hasOpen,
      title: hasOpen ? 'Resolve the comments above first' : '',
      onclick: () => void this.sendforcompliance(button),
    });
    return button;
  }

  private async onCommentSubmit(): Promise<void> {
    // Taken before anything is awaited: if the reader turns the page during an upload, the comment
    // still goes to the page it was written on.
    const { editObj, pageId = '', server } = this;
    const text = this.input.value;
    const file = this.upload.files?.[0];
    if (!text.trim()) return;
    const button = this.form.querySelector<HTMLButtonElement>('[type=submit]')!;
    // The upload is part of the work handed over, so the button is already disabled while it runs,
    // and a failed upload is treated like a failed comment.
    const isSent = await this.send(button, async () =>
      editObj
        ? server.editComment(editObj, text)
        : server.addComment(text, pageId, file ? await server.uploadFile(file) : ''),
    );
    // After a refusal or failure the form keeps its text and file for another try.
    if (isSent) this.form.reset();
  }

  /** Keeps a text from being sent twice. */
  private async send(button: HTMLButtonElement, work: () => Promise<Answer>): Promise<boolean> {
    // Comes before work() starts the request. A disabled submit button also stops Enter from
    // submitting the form. A rejected request is caught in change, so the button gets enabled
    // again.
    button.disabled = true;
    const isSent = await this.change(work());
    button.disabled = false;
    return isSent;
  }

  /** Resolves with true once the server has taken the change; it refuses in words of its own. */
  private async change(work: Promise<Answer>, isTaken = isDone): Promise<boolean> {
    // Remembered in case the answer gets lost, to compare with what the server has afterwards.
    const before = this.ownWords();
    try {
      const { Message } = await work;
      if (!isTaken(Message)) {
        alert(Message);
        return false;
      }
      // Not awaited, so the form can be cleared without waiting for the new list.
      void this.getComments();
      return true;
    } catch (error) {
      console.warn(error);
      // Awaited, because the comparison below needs the fresh list. If ownWords went from ["Ok"]
      // to ["Ok","Typo"], the text did arrive and counts as sent. If this load fails too, the old
      // list gives equal words and the change counts as not sent.
      await this.getComments();
      // It can have arrived although the answer got lost.
      if (before && before !== this.ownWords()) return true;
      // Has to follow the reload, which clears the message line when it succeeds.
      this.say(notSent);
      return false;
    }
  }

  /** All that this person has written, as the server has it; undefined as long as nobody knows. */
  private ownWords(): string | undefined {
    const name = this.launch.student_name;
    const words = this.allComments?.flatMap((comment) => [
      ...(isOwn(comment, name) ? [comment.CommentDescription] : []),
      ...(comment.objCourseReplyInfo ?? [])
        .filter((reply) => isOwn({ CommentBy: reply.ReplyBy }, name))
        .map((reply) => reply.ReplyDescription),
    ]);
    // Sorted, so that a different order of comments makes no difference; made into one text, so
    // that two lists compare by content. Equal texts stay in the list twice, so sending the same
    // words again is noticed too.
    return words && JSON.stringify(words.toSorted());
  }

  private onResetComment(): void {
    // Cleared first, since showFile reads it to decide whether a file may be chosen.
    this.editObj = undefined;
    this.showFile();
  }

  private showFile(): void {
    const { editObj, upload } = this;
    // The server takes a file with a new comment alone.
    upload.disabled = !!editObj;
    this.chosen.textContent = editObj
      ? fileName(editObj.AttachmentPath ?? '')
      : (upload.files?.[0]?.name ?? '');
  }

  /**
   * A file chosen for a new comment is dropped, as an edit cannot take one along; showFile then
   * names the attachment that the comment already has.
   */
  private edit(comment: CourseComment): void {
    this.editObj = comment;
    this.upload.value = '';
    this.showFile();
    this.input.value = comment.CommentDescription;
    setScreenSize(comment.DeviceTypeId);
    this.input.focus();
    this.form.scrollIntoView();
  }

  /**
   * With a test that is true for any message, only a request that fails counts as not done.
   */
  private async delete(comment: CourseComment): Promise<void> {
    if (!confirm('Are you sure you want to delete this comment?')) return;
    // Servers confirm this in any words.
    await this.change(this.server.deleteComment(comment), () => true);
  }

  private async sendforcompliance(button: HTMLButtonElement): Promise<void> {
    button.disabled = true;
    try {
      // The alert holds the script until it is dismissed, so the message can be read before the
      // window closes.
      alert((await this.server.approveCourse()).Message);
      window.top?.close();
    } catch (error) {
      console.warn('sendforcompliance errorMessage = ', error);
      this.say('The course could not be approved. Try again in a while.');
      button.disabled = false;
    }
  }

  /**
   * Replaces the earlier message; an empty text hides the line.
   */
  private say(...text: (Node | string)[]): void {
    this.problem.replaceChildren(...text);
    this.problem.hidden = !this.problem.textContent;
  }
}
