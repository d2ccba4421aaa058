import { activityLog } from '@/logging/activity-log';

/** Gives the function that records that somebody sees what they owe. Call it where `inject` works. */
export const listLog = (): (() => void) => {
  const got = 'FEEDBACKLISTGET';
  const log = activityLog({ type: 'FEEDBACKLIST', section: 'FEEDBACK', message: got });
  return () => {
    log({ action: got });
    log({ action: `${got}PENDING` });
  };
};

/** Gives the function that records that a form was sent. Call it where `inject` works. */
export const submissionLog = (): (() => void) => {
  const log = activityLog({ section: 'FEEDBACK' });
  const sent = 'FEEDBACKFORMSUBMIT';
  return () =>
    log({ type: sent, action: sent, message: 'FEEDBACKFORMDATA', alert: `${sent}SUCCESS` });
};
