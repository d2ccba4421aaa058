/*
 * Checks, row by row, which icon class a path gets and what a conversation row shows.
 */
import type { TicketConversationRow } from './support-service';
import { getDocIcon, shownIn } from './ticket-rules';

it.each([
  ['/Support/1/report.docx', 'word'],
  ['/Support/1/notes.pdf.txt', 'word'],
  ['/Support/1/plan.pdf', 'pdf'],
  ['/Support/1/clip.mp4', ''],
  ['/Support/1/photo.PNG', ''],
  ['', ''],
])('draws %s as "%s"', (path, icon) => expect(getDocIcon(path)).toBe(icon));

// An isOwn of undefined stands for a row without a message.
it.each([
  ['U', 'Hello', 'InProgress', true, false],
  ['E', 'Hello', 'InProgress', false, false],
  ['U', 'User has closed ticket.', 'Closed', undefined, true],
  ['E', 'User has closed ticket.', 'Closed', false, true],
  ['X', 'Hello', 'Closed', undefined, false],
])('shows what "%s" wrote: "%s" (%s)', (Identiifer, Description, Status, isOwn, closes) => {
  const shown = shownIn({ Identiifer, Description, Status } as TicketConversationRow);
  expect([shown.message?.isOwn, shown.closes]).toEqual([isOwn, closes]);
});
