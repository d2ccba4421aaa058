import { webAddress } from '@/core/navigation/web-address';
import { base64ToText } from '@/wire/base64';

/** What a part of a mail's link says in Base64; empty when it says nothing. */
export function decodedPart(part: string | null): string {
  try {
    return base64ToText(part ?? '');
  } catch {
    return '';
  }
}

/** A prepared report goes by its id, enciphered in Base64, or by a unique id of its own. */
export function reportOf(part: string | null, newId: () => string) {
  const id = decodedPart(part);
  return id
    ? { UniqueID: newId(), Ref_ReportDetails_ID: id }
    : { UniqueID: part ?? '', Ref_ReportDetails_ID: '0' };
}

/** The answer to a review reminder, or undefined where the link is damaged. */
export function reviewAnswerOf(wish: string | null, reminder: string | null) {
  const ReviewReminderIDs = decodedPart(decodedPart(reminder));
  const ReminderResponse = { 1: 'I want to Review', 0: 'No Change is Required' }[
    Number(wish || NaN)
  ];
  if (!ReminderResponse || !ReviewReminderIDs || Number(ReviewReminderIDs) === 0) return undefined;
  return { ReviewReminderIDs, Action: 'ReminderResponse', ReminderResponse };
}

/** Whether the server has done what was asked, or doesn't know the link. Fails on any other answer. */
export function isDone(answer: string, done: string): boolean {
  if (answer === 'INVALID_LINK') return false;
  if (answer !== done) throw new Error(`The server has answered "${answer}".`);
  return true;
}

/**
 * Where a file lies that the server names in Base64; empty when no browser should open it.
 * `addressOf`: on the organisation's site.
 */
export function fileAddress(answer: string, addressOf: (path: string) => string): string {
  try {
    const path = decodeURIComponent(base64ToText(answer));
    return path && webAddress(addressOf(path));
  } catch {
    return '';
  }
}
