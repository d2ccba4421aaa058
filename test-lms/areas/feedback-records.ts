// Feedback forms with what learners have answered, and the ratings that they have given.
import { domainData, type Domain, type User } from '../domain.ts';

/** A form as a data file or a test gives it. */
interface Form {
  /** Whoever owes it must answer it. */
  isMandatory?: boolean;
  FeedbackForm: { Feedback_CategoryType?: string; [field: string]: unknown }[];
  FeedbackRating?: Record<string, unknown>[];
}

interface Submission {
  time: string;
  /** "" for a visitor. */
  user: string;
  body: Record<string, unknown>;
}

/** What a form is asked about. Further fields of the row go out as they are. */
export interface Asked {
  module_ID: number;
  feedback_FromID: number;
  FeedbackType?: string;
  trainerID?: number;
  venueID?: number;
  reporteeCode?: string;
  [field: string]: unknown;
}

export const formsOf = domainData<Record<string, Form>>('feedbackForms', () => ({}));
export const submissionsOf = domainData<Submission[]>('feedbackAnswers', () => []);

/** A form sent in parts answers what one of its parts is about. */
function isAbout(form: Form | undefined, { feedbackForID }: Record<string, unknown>, row: Asked) {
  const asksAbout = (type: string) =>
    form?.FeedbackForm.some(({ Feedback_CategoryType }) => Feedback_CategoryType === type);
  if (feedbackForID === undefined) return true;
  if (asksAbout('Trainer')) return Number(feedbackForID) === (row.trainerID ?? 0);
  return !asksAbout('Venue') || Number(feedbackForID) === (row.venueID ?? 0);
}

export const isAnswered = (domain: Domain, user: string, row: Asked) =>
  submissionsOf(domain).some(
    ({ user: sender, body }) =>
      sender === user &&
      Number(body['feedBackID']) === row.feedback_FromID &&
      Number(body['moduleID']) === row.module_ID &&
      (row.FeedbackType === 'MANAGER'
        ? body['feedbackType'] === 'MANAGER' && body['reporteeCode'] === row.reporteeCode
        : body['feedbackType'] !== 'MANAGER') &&
      isAbout(formsOf(domain)[row.feedback_FromID], body, row),
  );

interface Rating {
  user: string;
  /** "ELEARN|101" */
  object: string;
  value: number;
}

/** How many gave which rating before anybody did here. */
export type Counts = Record<`rating_${number}`, number>;

const ratingsOf = domainData<Rating[]>('ratings', () => []);
const nameOf = (type: string, id: number) => `${type.toUpperCase()}|${id}`;

export const ownRating = (domain: Domain, user: User | undefined, type: string, id: number) =>
  ratingsOf(domain).find((one) => one.user === user?.UserCode && one.object === nameOf(type, id))
    ?.value ?? 0;

/** Each learner rates a thing once. */
export function rate(domain: Domain, user: User, type: string, id: number, value: number) {
  if (ownRating(domain, user, type, id)) return 'Document already rated.';
  ratingsOf(domain).push({ user: user.UserCode, object: nameOf(type, id), value });
  return 'Success';
}

/** How many have given each of the values now, and what that makes on average. */
export function ratings(
  domain: Domain,
  type: string,
  id: number,
  before: Counts = {},
  values = [5, 4, 3, 2, 1],
) {
  const given = ratingsOf(domain).filter(({ object }) => object === nameOf(type, id));
  const counts = values.map(
    (value) => (before[`rating_${value}`] ?? 0) + given.filter((one) => one.value === value).length,
  );
  const users = counts.reduce((sum, count) => sum + count, 0);
  const sum = counts.reduce((total, count, at) => total + count * values[at]!, 0);
  return { values, counts, users, average: users ? Math.round((sum / users) * 10) / 10 : 0 };
}
