import { readAddress } from './address';
import { isAppOpen, isAppSeen, personOf, signedIn } from './person';
import { SharedKeys } from './storage-keys';
import { decrypt, encrypt, readStored } from './stored-value';
import { youTubePlayer } from './video-sites';

/**
 * In the order in which they travel. A learning path sends the first 23, a course page 13. Other parts of the LMS
 * send all of them, and with `PanelNeed` ask for notes beside the content.
 */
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

/** "SCORM Course" and " Scorm course" are one type. */
export const courseType = (type: string | null | undefined): string =>
  (type ?? '').replace(/\s/g, '').toUpperCase();

/** Made with the LMS's own tools, whose engine runs them in a page of its own. */
export const isEngineType = (type: string): boolean =>
  ['PLOMTICCOURSE', 'WENDRIXCOURSE'].includes(courseType(type));

/** Courses that report back by themselves, and so run in the course player. */
export const isInteractive = (type: string): boolean =>
  ['SCORMCOURSE', 'MICROLEARNINGCOURSE'].includes(courseType(type)) || isEngineType(type);

/** Where an interactive course begins: the engine finds the way by itself. */
export const startAddress = (type: string, folder: string, file: unknown): string =>
  isEngineType(type) ? folder : `${folder}/${String(file)}`;

type LaunchValues = Partial<Record<Field, string | number | boolean | null>>;
type Sender = 'course page' | 'learning path';

/**
 * The page that plays a course, relative to the site. Pages in a frame look for "&data=" in their
 * address, so the time stands first.
 */
export function launchAddress(values: LaunchValues, sender: Sender): string {
  const page = isInteractive(String(values.coursetype)) ? 'Launch' : 'LaunchMedia';
  return `assets/SCORM/${page}?t=${Date.now()}&data=${writeLaunchData(values, sender)}`;
}

/** The `data` parameter of a launch address. */
export function writeLaunchData(values: LaunchValues, sender: Sender): string {
  const [count, end] = sender === 'course page' ? [13, ''] : [23, '||'];
  const texts = fields
    .slice(0, count)
    .map((field) => encodeURIComponent(String(values[field] ?? null)));
  return encrypt(texts.join('||') + end);
}

/** The texts that launch data is made of, or null for a value that is none. */
export function readLaunchTexts(data: string): string[] | null {
  try {
    const texts = decrypt(data).split('||').map(decodeURIComponent);
    return texts.length > 1 ? texts : null;
  } catch {
    return null;
  }
}

/** Null for a value that is no launch data. */
export function readLaunchData(data: string): LaunchData | null {
  const texts = readLaunchTexts(data);
  if (!texts) return null;

  const read = Object.fromEntries(fields.map((field, at) => [field, texts[at] ?? '']));
  const values = read as Record<Field, string>;
  // Without a panel there is nothing to refer to, and the client type stands in that place.
  const hasPanel = values.PanelNeed !== 'false';
  return {
    ...values,
    coursetype: courseType(values.coursetype),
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

/**
 * The launch data with the secrets that sign its requests: those of its learner's session where that is open here,
 * since an address may be older than their password. One without any, as a browser keeps it in its history, is worth
 * nothing to others: null.
 */
export function withSecrets(launch: LaunchData): LaunchData | null {
  const { apiSecretKey } = launch;
  // Whoever has opened a page that carries its own may have another storage.
  const isOpen = apiSecretKey ? isAppSeen() : isAppOpen();
  if (!isOpen || signedIn() !== personOf(launch)) return apiSecretKey ? launch : null;
  return {
    ...launch,
    pass: readStored(SharedKeys.UserPassWord),
    apiSecretKey: readStored(SharedKeys.apiSecretKey),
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

/** The player of a YouTube address. One that is the player already stays as it is. */
export function youTubeAddress(address: string): string {
  const url = readAddress(address) ?? readAddress(address.replace(/^(\/\/)?/, 'https://'));
  const player = url && youTubePlayer(url);
  return player && !address.includes('/embed/') ? player.href : address;
}
