import type { TicketConversationRow } from './support-service';

const kinds: [RegExp, string][] = [
  [/\.doc|\.rtf|\.txt/, 'word'],
  [/\.ppt|\.pps/, 'ppt'],
  [/\.xls/, 'excel'],
  [/\.pdf/, 'pdf'],
  [/\.mov|\.wma/, 'mp4'],
  [/\.mp3/, 'mp3'],
  [/\.jpg|\.GIF|\.png|\.jpeg/, 'image'],
];

/** The style class of an attached file's icon; empty for files without one. */
export const getDocIcon = (path: string): string =>
  kinds.find(([ending]) => ending.test(path))?.[1] ?? '';

/** A translation key for the status that the server writes as one word, else the server's own text. */
export const statusText = (status: string): string =>
  status === 'InProgress' ? 'INPROGRESS' : status;

/** What a row says: a message of the learner's own or of the support side's, and that the ticket was closed. */
export function shownIn({
  Department_Name,
  Description,
  Identiifer,
  Status,
  User_FullName,
}: TicketConversationRow) {
  const saysClosed = Description === 'User has closed ticket.';
  const isOwn = Identiifer === 'U';
  const hasMessage = Identiifer === 'E' || (isOwn && !saysClosed);
  return {
    message: hasMessage ? { isOwn, sender: isOwn ? User_FullName : Department_Name } : null,
    closes: saysClosed && Status === 'Closed',
  };
}
