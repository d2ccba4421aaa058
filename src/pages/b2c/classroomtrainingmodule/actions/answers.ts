import type { TrainingActionAnswer } from '../training-records';

/** Who did what: each has answers of its own. */
export type Operation = 'user' | 'trainer' | 'nomination' | 'request' | 'attendance' | 'feedback';

export interface Outcome {
  isTaken: boolean;
  text: string;
}

/** What the server says when it has taken an action, and how people are told. */
const taken: Partial<Record<Operation, Record<string, string>>> = {
  user: {
    SELFNOMINATE: 'SELFNOMINATEBYUSER',
    'ACCEPT BY USER': 'ACCEPTBYUSER',
    'REJECT BY USER': 'REJECTBYUSER',
    'CANCEL BY USER': 'CANCELBYUSER',
  },
  trainer: {
    'ACCEPT BY TRAINER': 'ACCEPTBYTRAINER',
    'REJECT BY TRAINER': 'REJECTBYTRAINER',
    'CANCEL BY TRAINER': 'CANCELBYTRAINER',
  },
  nomination: { SENDNOMINATION: 'SENDNOMINATIONBYMANAGER' },
  request: { 'ACCEPT REJECT BY MANAGER': 'MANAGERRESPONSE' },
};

/** Attendance and feedback answer in words of their own; any other answer that we don't know refuses. */
export function outcomeOf(
  operation: Operation,
  answer: TrainingActionAnswer,
  translate: (key: string) => string,
): Outcome {
  const { message = '', Operation: unknownCode } = answer?.[0] ?? {};
  if (!message) return { isTaken: false, text: translate('TECHNICALISSUE') };
  const known = taken[operation];
  if (!known) {
    return unknownCode
      ? { isTaken: false, text: `The User Code ${unknownCode} is Invalid. ${message}` }
      : { isTaken: true, text: message };
  }
  const key = known[message];
  if (key) return { isTaken: true, text: translate(key) };
  const isFull = message === 'CAPACITY EXCEED' && operation !== 'trainer';
  return { isTaken: false, text: isFull ? translate('BATCHCAPACITYEXCEED') : message };
}
