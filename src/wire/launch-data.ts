import { decrypt, encrypt } from './stored-value';
import { SharedKeys } from './storage-keys';

/** In the order in which they travel. A learning path sends the first 23, a course page 13. */
const fields = [
  'userId',
  'student_name',
  'course_id',
  'userCode',
  'apiSecretKey',
  'apiId',
  'API_BaseURL',
  'pass',
  'url',
  'coursetype',
  'domain_id',
  'mobileApp',
  'SessionTimeSendByCourse',
  'p_TotalAccessTime',
  'learningPathId',
  'couponcode',
  'oldStatus',
  'deviceDetails',
  'isSCORMlogEnabled',
  'courseLaunchedFromModule',
  'AssignmentID',
  'internalApiurl',
  'userEmail',
  'PanelNeed',
  'ReferenceObject',
  'SubReferenceObject',
  'ReferenceModule',
  'MSTeamsclientType',
] as const;
type Field = (typeof fields)[number];

/** What the app hands to a launch page. A missing value reads as the empty text. */
export type LaunchData = Record<Exclude<Field, 'AssignmentID' | 'isSCORMlogEnabled'>, string> & {
  AssignmentID: number;
  isSCORMlogEnabled: boolean;
  /** The address that signatures are made over. */
  hmacAPIUrl: string;
};

/** The `data` parameter of a launch address. */
export function writeLaunchData(
  values: Partial<Record<Field, string | number | boolean | null>>,
  sender: 'course page' | 'learning path',
): string {
  const sent = sender === 'course page' ? fields.slice(0, 13) : fields.slice(0, 23);
  const texts = sent.map((field) => encodeURIComponent(String(values[field] ?? null)));
  return encrypt(texts.join('||') + (sender === 'course page' ? '' : '||'));
}

/** Null for a value that is no launch data. */
export function readLaunchData(data: string): LaunchData | null {
  let texts: string[];
  try {
    texts = decrypt(data).split('||').map(decodeURIComponent);
  } catch {
    return null;
  }
  if (texts.length < 2) return null;

  const read = Object.fromEntries(fields.map((field, at) => [field, texts[at] ?? '']));
  const values = read as Record<Field, string>;
  // Without a panel there is nothing to refer to, and the client type stands in that place.
  const hasPanel = values.PanelNeed !== 'false';
  return {
    ...values,
    coursetype: values.coursetype.replaceAll(' ', '').toUpperCase(),
    learningPathId: learningPath(texts[14]),
    couponcode: present(values.couponcode),
    deviceDetails: present(values.deviceDetails),
    isSCORMlogEnabled: values.isSCORMlogEnabled === 'true',
    AssignmentID: Number(values.AssignmentID) || 0,
    ReferenceObject: hasPanel ? values.ReferenceObject : '',
    MSTeamsclientType: present(hasPanel ? values.MSTeamsclientType : values.ReferenceObject),
    hmacAPIUrl: values.internalApiurl || values.API_BaseURL,
  };
}

const present = (text: string | null | undefined): string =>
  !text || text === 'undefined' || text === 'null' ? '' : text;

function learningPath(sent: string | undefined): string {
  if (sent === '') return '';
  const id = present(sent) || present(localStorage.getItem(SharedKeys.learningPathId));
  // Some senders put a time here.
  return id.includes(':') ? '' : id;
}
