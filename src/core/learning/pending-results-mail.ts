import { escapeHtml } from '@/wire/html-text';

export interface MailFacts {
  version: string;
  /** On phones. */
  appVersion?: string;
  domainUrl: string;
  domainID: string;
  userID: string;
  userCode: string;
  courseID: string;
  communicationID: string;
  courseName: string;
  reason: string;
  record: string;
  time: Date;
}

/** The mail to support, as HTML. */
export function errorMail(facts: MailFacts): string {
  const line = (name: string, value?: string) =>
    value === undefined ? '' : `${name} = ${escapeHtml(value)}<br>`;
  return [
    'Hello Team,<br><br>Following API data were not submitted properly due to server problem.<br><br>',
    line('Version', facts.version),
    line('isMobile', String(facts.appVersion !== undefined)),
    line('Mobile App Version', facts.appVersion),
    line('Domain Url', facts.domainUrl),
    line('DomainId', facts.domainID),
    line('UserId  ', facts.userID),
    line('UserCode', facts.userCode),
    line('CourseId', facts.courseID),
    line('Communicationid', facts.communicationID || undefined),
    line('Course', facts.courseName),
    line('API Error', facts.reason || undefined),
    `<u>Data not saved:</u><br><b>${escapeHtml(facts.record)}</b><br><br>`,
    'Please coordinate with tech team to solve this.<br>',
    `Log submitted at: ${facts.time.toUTCString()}`,
  ].join('');
}
