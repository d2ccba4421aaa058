import { activityLog } from '@/logging/activity-log';

/** Gives the function that records that a form was sent. Call it where `inject` works. */
export const submissionLog = (): (() => void) => {
  const log = activityLog({ section: 'FEEDBACK' });
  const sent = 'FEEDBACKFORMSUBMIT';
  return () =>
    log({ type: sent, action: sent, message: 'FEEDBACKFORMDATA', alert: `${sent}SUCCESS` });
};
