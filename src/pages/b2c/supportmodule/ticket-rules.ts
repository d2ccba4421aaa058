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

/** A message as the conversation shows it. */
export interface Message {
  row: TicketConversationRow;
  side: 'own' | 'support';
  sender: string;
}

/** What a row says: a message, that the ticket was closed, both, or nothing. */
export function shownIn(row: TicketConversationRow): { message?: Message; closes: boolean } {
  const saysClosed = row.Description === 'User has closed ticket.';
  const closes = saysClosed && row.Status === 'Closed';
  if (row.Identiifer === 'E') {
    return { message: { row, side: 'support', sender: row.Department_Name }, closes };
  }
  if (row.Identiifer === 'U' && !saysClosed) {
    return { message: { row, side: 'own', sender: row.User_FullName }, closes };
  }
  return { closes };
}
