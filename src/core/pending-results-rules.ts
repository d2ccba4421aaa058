/** What a launch page stores of one course run; the server wants it back unchanged. */
export interface CourseResults {
  userCode: string;
  communicationid?: string | number;
  /** SCORM element to value. */
  obj?: Record<string, unknown> | null;
}

/**
 * The record to send for this learner, or why there is none. A record of somebody else waits for
 * its owner; an unusable one can never be stored.
 */
export function readPending(
  text: string,
  userCode: string | null,
): CourseResults | 'none' | 'others' | 'unusable' | 'broken' {
  if (!text) return 'none';
  let record: CourseResults | null;
  try {
    record = JSON.parse(text) as CourseResults | null;
  } catch {
    return 'broken';
  }
  if (record === null) return 'none';
  if (!Number(record.communicationid)) return 'unusable';
  return record.userCode === userCode ? record : 'others';
}

export const isAccepted = (answer: unknown): boolean => String(answer).toLowerCase() === 'true';

/** Whether support must hear when the server refuses the record. */
export function carriesResult({ obj }: CourseResults): boolean {
  const value = (element: string) => String(obj?.[`cmi.core.${element}`] ?? '');
  return (
    ['completed', 'passed'].includes(value('lesson_status')) ||
    value('score.raw') !== '' ||
    value('session_time') !== ''
  );
}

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

const escape = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** The mail to support, as HTML. */
export function errorMail(facts: MailFacts): string {
  const line = (name: string, value?: string) =>
    value === undefined ? '' : `${name} = ${escape(value)}<br>`;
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
    `<u>Data not saved:</u><br><b>${escape(facts.record)}</b><br><br>`,
    'Please coordinate with tech team to solve this.<br>',
    `Log submitted at: ${facts.time.toUTCString()}`,
  ].join('');
}
