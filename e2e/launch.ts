// Opens launch pages as the app and other parts of the LMS do, with launch data that a journey chooses.
import type { Page } from '@playwright/test';
import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { launchPages } from '../scripts/launch-pages.mjs';
import { settings } from '../test-lms/settings.ts';
import type { Domain } from './fixture';

const md5 = (...parts: Buffer[]) => createHash('md5').update(Buffer.concat(parts)).digest();

function keyAndIv(salt: Buffer): [Buffer, Buffer] {
  const secret = Buffer.concat([Buffer.from(settings.storagePassphrase), salt]);
  const first = md5(secret);
  const second = md5(first, secret);
  return [Buffer.concat([first, second]), md5(second, secret)];
}

/** A value as the launch pages read it from their address. */
export function enciphered(text: string): string {
  const salt = randomBytes(8);
  const cipher = createCipheriv('aes-256-cbc', ...keyAndIv(salt));
  const bytes = [Buffer.from('Salted__'), salt, cipher.update(text, 'utf8'), cipher.final()];
  return Buffer.from(Buffer.concat(bytes).toString('base64')).toString('base64');
}

/** What anybody can read in such a value: its passphrase is in the public scripts. */
export function deciphered(value: string): string {
  const bytes = Buffer.from(Buffer.from(value, 'base64').toString(), 'base64');
  const cipher = createDecipheriv('aes-256-cbc', ...keyAndIv(bytes.subarray(8, 16)));
  return Buffer.concat([cipher.update(bytes.subarray(16)), cipher.final()]).toString();
}

export interface Launch {
  course: number;
  /** The content, as a path of the organisation's site or a whole address. */
  url: string;
  type?: string;
  user?: string;
  /** Later fields by their number, such as 23 for the panels that are wanted. */
  fields?: Record<number, string>;
}

/** The fields of the launch data; it ends with the last one given. */
export async function launchFields(domain: Domain, launch: Launch): Promise<string[]> {
  const switches = await domain.data<Record<string, string>>('switches');
  const user = domain.user(launch.user);
  const fields = [
    String(user.id),
    `${user.FirstName} ${user.LastName}`,
    String(launch.course),
    user.UserCode,
    switches['txtAPPKEY'] ?? '',
    switches['txtAPPID'] ?? '',
    `${domain.url}/api`,
    user.password,
    new URL(launch.url, domain.url).href,
    launch.type ?? 'SCORMCOURSE',
    String(domain.id),
    'web',
    '00:15:00',
  ];
  for (const [at, value] of Object.entries(launch.fields ?? {})) fields[Number(at)] = value;
  return Array.from(fields, (field) => field ?? '');
}

export async function launchAddress(domain: Domain, page: string, launch: Launch): Promise<string> {
  const fields = await launchFields(domain, launch);
  const data = enciphered(fields.map(encodeURIComponent).join('||'));
  return `${domain.url}/assets/SCORM/${page}?t=${Date.now()}&data=${data}`;
}

/** Opens an address in a window of its own, as the app does. `page` stays behind as the app's window. */
export async function openWindow(page: Page, address: string): Promise<Page> {
  const opened = page.waitForEvent('popup');
  await page.evaluate((target) => void window.open(target, 'Course'), address);
  return opened;
}

/** Closes that window from the app's, so that it can still say its last words. */
export async function closeWindow(page: Page, window: Page): Promise<void> {
  const closed = window.waitForEvent('close');
  await page.evaluate(() => globalThis.open('', 'Course')?.close());
  await closed;
}

/** Leaves results in the browser, as a course does whose window closed before the server had them. */
export async function leaveResults(page: Page, domain: Domain, userCode: string): Promise<string> {
  const text = JSON.stringify({
    domainid: String(domain.id),
    userCode,
    courseID: '55',
    communicationid: 12,
    userCourseDetailsID: 120,
    score: '',
    assessmentAttempts: 0,
    oldCourseStatus: 'incomplete',
    obj: { 'cmi.core.lesson_status': 'completed' },
    interactionid: '',
  });
  await page.evaluate((value) => localStorage.setItem('UserKeyValues', value), text);
  return text;
}

/** What a reviewer's page is launched with. */
export async function reviewRecord(domain: Domain, url: string, CourseCode = 'C-1') {
  const switches = await domain.data<Record<string, string>>('switches');
  const user = domain.user();
  return {
    userId: user.id,
    student_name: `${user.FirstName} ${user.LastName}`,
    userCode: user.UserCode,
    pass: user.password,
    apiSecretKey: switches['txtAPPKEY'],
    apiId: switches['txtAPPID'],
    API_BaseURL: `${domain.url}/api`,
    appDomainbaseURL: `${domain.url}/`,
    url,
    domain_id: domain.id,
    CourseCode,
  };
}

/** Anybody can write such a link to any of the launch pages, by the name of its folder, for any content. */
export async function linkTo(folder: string, domain: Domain, url: string): Promise<string> {
  const encoded = encodeURIComponent(url);
  const data = (...texts: string[]) => `t=1&data=${enciphered(texts.join('||'))}`;
  const ofLearner = async (type: string) => {
    const fields = await launchFields(domain, { course: 1, url, type });
    return data(...fields.map(encodeURIComponent));
  };
  const queries: Record<string, () => string | Promise<string>> = {
    course: () => ofLearner('SCORMCOURSE'),
    media: () => ofLearner('YOUTUBECOURSE'),
    h5p: () => ofLearner(''),
    preview: () => data(encoded, 'SCORMCOURSE'),
    review: async () => data(JSON.stringify(await reviewRecord(domain, url))),
    'engine-preview': () => `url=${encoded}`,
    external: () => `token=1&url=${encoded}`,
    'offline-media': () => `_coursetype=YOUTUBECOURSE&_url=${encoded}`,
  };
  const query = queries[folder];
  if (!query) throw new Error(`Tell here how the launch page "${folder}" is told its content.`);
  return `${domain.url}/${launchPages[folder as keyof typeof launchPages]}?${await query()}`;
}
