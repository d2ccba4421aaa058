/*
 * Builds the element for one comment, with its author, text, attachment, replies and reply form.
 * The parts that may be absent come from helpers that return lists, which are empty when there is
 * nothing to show, so they can be spread among the children. Nothing here changes a comment or
 * talks to the server: clicks run the actions that the caller hands in, and the reply form is the
 * caller's own element.
 */
import { mayOpen } from '@/wire/file-kinds';
import { contentAddress } from '../shared/addresses';
import { make } from '../shared/elements';
import { icon, iconButton } from '@/notes/icons';
import { screenSizes } from '../shared/screen-sizes';
import type { CourseComment } from './comments';
import { menu } from './menu';
import { fileName, shortName, timeSince } from './texts';

/** What a reader of a comment can do about it. */
interface Actions {
  /** Null for somebody else's comment. */
  change: { edit: () => void; delete: () => void } | null;
  resolve: () => void;
  /** Where an answer is written. */
  replyForm: HTMLElement;
}

/** `site` is where the LMS keeps pictures and attachments. */
export function commentView(comment: CourseComment, site: string, actions: Actions): HTMLElement {
  const { CommentCode, CommentDescription, objCourseReplyInfo } = comment;
  return make(
    'article',
    { className: 'card comment' },
    make(
      'header',
      {},
      ...author(comment.CommentBy, comment.CommentedOn, comment.UserProfile, site),
      ...deviceOf(comment),
      resolveTick(comment, actions.resolve),
      ...moreOf(CommentCode, actions.change),
    ),
    make('p', { className: 'text' }, CommentDescription),
    ...attachmentOf(comment, site),
    ...(objCourseReplyInfo ?? []).map((reply) =>
      make(
        'div',
        { className: 'reply' },
        make('header', {}, ...author(reply.ReplyBy, reply.RepliedOn, reply.UserProfile, site)),
        make('p', { className: 'text' }, reply.ReplyDescription),
      ),
    ),
    actions.replyForm,
  );
}

/** A file of the LMS's site, wherever else its path would like to lead. */
const fileAddress = (site: string, path: string) =>
  contentAddress(`${site}/${path.replace(/^\/+/, '')}`);

/**
 * A picture with "http" anywhere in it is used as it stands. Other values are paths below the
 * site, and null or an empty text leads to the stock icon. If no address comes out of that, src is
 * left empty.
 */
function getUserProfile(picture: string | null | undefined, site: string): string {
  if (picture?.includes('http')) return picture;
  return fileAddress(site, picture || 'assets/app/media/img/user_icon.svg') ?? '';
}

const author = (
  name: string | null | undefined,
  time: string,
  picture: string | null | undefined,
  site: string,
) => [
  make('img', { src: getUserProfile(picture, site), alt: '', width: 32, height: 32 }),
  make(
    'div',
    { className: 'author' },
    make('b', {}, name ?? ''),
    make('time', { className: 'small quiet' }, timeSince(time)),
  ),
];

/**
 * An id that screenSizes does not list gives no icon at all.
 */
function deviceOf({ DeviceTypeId }: CourseComment): HTMLElement[] {
  const size = screenSizes[DeviceTypeId];
  if (!size) return [];
  const { device: title } = size;
  return [
    make('span', { className: 'device', role: 'img', title, ariaLabel: title }, icon(size.icon)),
  ];
}

/**
 * The id stays the same from one drawing to the next, which lets the panel give the focus back
 * after a redraw. A status of null or undefined counts as not resolved, so ariaPressed is "false"
 * then.
 */
function resolveTick({ CommentCode, CommentStatus }: CourseComment, resolve: () => void) {
  const title = CommentStatus ? 'Resolved' : 'Mark as resolved';
  return iconButton('check', title, {
    id: `resolve_${CommentCode}`,
    className: 'icon tick',
    ariaPressed: String(!!CommentStatus),
    onclick: resolve,
  });
}

/**
 * For somebody else's comment the button is still there but disabled, and no menu is built for it.
 */
function moreOf(code: string, change: Actions['change']): HTMLElement[] {
  const more = iconButton('more', 'More', { id: `more_${code}`, disabled: !change });
  return change ? [more, menu(more, { Edit: change.edit, Delete: change.delete })] : [more];
}

/**
 * There is no link if the path is null or empty, or if fileAddress gives no address for it.
 */
function attachmentOf({ AttachmentPath }: CourseComment, site: string): HTMLElement[] {
  const href = AttachmentPath && fileAddress(site, AttachmentPath);
  if (!href) return [];
  const name = fileName(AttachmentPath);
  // What may open gets a tab of its own that has no hold on this window; other files are offered
  // for saving under their name.
  const use = mayOpen(href) ? { target: '_blank', rel: 'noopener' } : { download: name };
  const link = { href, ...use, title: name, className: 'attachment' };
  return [make('a', link, icon('attachment'), shortName(name))];
}
