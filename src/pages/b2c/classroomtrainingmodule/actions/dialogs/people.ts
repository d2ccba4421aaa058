import type { TrainingUserRow } from '../../training-records';

export interface Candidate extends TrainingUserRow {
  /** A translation key that says why they can't be sent. */
  whyNot?: string;
}

const reasons: Record<string, string> = {
  Accepted: 'PERSON_ACCEPTED',
  Rejected: 'PERSON_DECLINED',
  Cancelled: 'PERSON_CANCELLED',
};

/** Whom a manager may send. Whoever the manager has taken back is not asked again. */
export function candidatesOf(people: readonly TrainingUserRow[]): Candidate[] {
  return people.flatMap((person) => {
    const { userStatus, managerStatus } = person;
    const whyNot =
      reasons[userStatus] ??
      { Accepted: 'PERSON_SENT', Rejected: 'PERSON_REFUSED' }[managerStatus as string];
    return whyNot || managerStatus === 'No Response' ? [{ ...person, whyNot }] : [];
  });
}

/** Those who want to go and wait for the manager. */
export const requestsOf = (people: readonly TrainingUserRow[]): Candidate[] =>
  people.filter(
    ({ userStatus, managerStatus }) => userStatus === 'Accepted' && managerStatus === 'No Response',
  );
