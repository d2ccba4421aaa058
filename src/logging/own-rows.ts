import { type AppSessionObject, enAppSession } from '@/core/session/app-session';
import type { LocalRow } from './scorm-entries';

/** Is a row of one of the phone's files that learner's? */
export type IsOwn = (row: object) => boolean;

/**
 * Tells the rows of the learner who is signed in now from those of others on the same phone. Each file
 * names the learner and the organisation in its own way; what a row doesn't say counts as theirs.
 */
export function ownRows(session: AppSessionObject): IsOwn {
  const { userId, domainId } = session;
  const userCode = session.text(enAppSession.UserCode);
  const fits = (value: unknown, own: string) => ['', own].includes(String(value ?? ''));
  return (row) => {
    const of = row as LocalRow;
    // An event of the log.
    if ('CurrentDomainID' in of) {
      return fits(of['UserCode'], userCode) && fits(of['CurrentDomainID'], domainId);
    }
    return (
      fits(of['Ref_UserId'] ?? of['userID'] ?? of['UserID'], userId) &&
      fits(of['Ref_Domain_ID'] ?? of['DomainID'], domainId)
    );
  };
}
