import { randomBytes } from 'node:crypto';
import type { PreparedAnswer } from './prepared-answers.ts';
import type { JournalEntry } from './journal.ts';

/** An organisation: its addresses, its credentials and all that its areas know, as plain JSON. */
export interface Domain {
  id: number;
  /** Host and port of each address that leads to it, or a host alone for all its ports. */
  addresses: string[];
  apiId: string;
  apiSecretKey: string;
  /** When its settings last changed; a client that knows another date loads them again. */
  lastUpdated: string;
  /** How far its clock is ahead of the machine's, in milliseconds. */
  clockOffset: number;
  /** Its clock before a test moved it counts a moment longer, for requests that are on their way. */
  earlierClocks: { offset: number; until: number }[];
  /** Each answer of the API takes a time of its own, up to so many milliseconds. */
  answerTime: number;
  /** What each area keeps, by the area's name; read it through `domainData`. */
  data: Record<string, unknown>;
  prepared: PreparedAnswer[];
  journal: JournalEntry[];
}

export interface User {
  id: number;
  UserCode: string;
  password: string;
  FirstName: string;
  LastName: string;
  Email: string;
  MobileNumber?: string;
  isManager?: boolean;
  UserType?: string;
  /** The key that signs in place of the password after a single sign-on. */
  ssoKey?: string;
  /** The server's answer to a right password, when it is not the usual welcome. */
  Message?: string;
  /** Further fields of the sign-in record. */
  [field: string]: unknown;
}

/** A switch's value; a check-box list has one for each box that is ticked. */
export type Switches = Record<string, string | string[]>;

export interface NewDomain {
  /** Those that begin with "https:" make an organisation whose pages come that way. */
  addresses: string[];
  apiSecretKey?: string;
  answerTime?: number;
  data: Record<string, unknown>;
}

/**
 * Gives an area its own part of a domain's data. The test or the demo organisation that made the
 * domain may have filled it under the same name; otherwise it begins as `empty` says.
 */
export const domainData =
  <T>(name: string, empty: () => T) =>
  (domain: Domain): T =>
    (domain.data[name] ??= empty()) as T;

export const usersOf = domainData<User[]>('users', () => []);
export const switchesOf = domainData<Switches>('switches', () => ({}));

/** The one value of a switch, or "" when the domain lacks it. */
export const switchOf = (domain: Domain, key: string) =>
  [switchesOf(domain)[key] ?? ''].flat()[0] ?? '';

export const nowAt = (domain: Domain) => new Date(Date.now() + domain.clockOffset);

export function moveClock(domain: Domain, offset: number) {
  domain.earlierClocks.push({ offset: domain.clockOffset, until: Date.now() + 10_000 });
  domain.clockOffset = offset;
}

/** How many seconds a request's time is off the domain's. */
export function driftAt(domain: Domain | undefined, seconds: number) {
  const { clockOffset = 0, earlierClocks = [] } = domain ?? {};
  const now = Date.now();
  const earlier = earlierClocks.filter(({ until }) => now < until).map(({ offset }) => offset);
  const drifts = [clockOffset, ...earlier].map((offset) => (now + offset) / 1000 - seconds);
  return Math.min(...drifts.map(Math.abs));
}

/** Where an organisation's pages lie, at its first address or at the one that was asked. */
export const siteOf = (domain: Domain, host = domain.addresses[0]) =>
  `${switchOf(domain, 'rbtRequestMode').toLowerCase()}://${host}`;

const leastSwitches: Switches = {
  rbtBusinessModel: 'b2b',
  rbtCompleteVersionOfLMS: 'Yes',
  rbtLoginJourney: 'With Login',
  rbtInterface: 'None',
  txtLandingPageDefaultURL: 'na',
  txtAuthenticationWebServiceUrl: '-',
  rbtCustomActiveDirectory: 'No',
  txtPasswordValidator: '^.{4,}$',
  txtSessionTimeout: '20',
  txtRetentionPeriodForOfflineApp: '30',
  ddlSignUpTemplate: 'None',
  ddlTemplates: 'None',
  ddlSelectDefaultLanguage: 'English',
  rbtAppRedirectVersion: 'V10',
  txtGoogleLoginClientID: 'NA',
  txt2FAwhitelistingforUM: 'NA',
};

const domains = new Map<number, Domain>();
let lastId = 100;

/** Host and port as the client may write them: in any case, perhaps with "www." or a last "/". */
const tidy = (address: string) =>
  address
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .replace(/^www\./, '')
    .replace(/\/+$/, '');

export function addDomain({ addresses, apiSecretKey, answerTime, data }: NewDomain): Domain {
  const domain: Domain = {
    id: ++lastId,
    addresses: addresses.map(tidy),
    apiId: randomBytes(16).toString('hex'),
    // Ten characters, so that the keys made of it need their suffixes.
    apiSecretKey: apiSecretKey ?? randomBytes(5).toString('hex'),
    lastUpdated: new Date().toISOString().slice(0, 19),
    clockOffset: 0,
    earlierClocks: [],
    answerTime: answerTime ?? 0,
    data: structuredClone(data),
    prepared: [],
    journal: [],
  };
  domain.data['switches'] = {
    ...leastSwitches,
    rbtRequestMode: /^https:/.test(addresses[0] ?? '') ? 'HTTPS' : 'HTTP',
    txtAPPID: domain.apiId,
    txtAPPKEY: domain.apiSecretKey,
    ...switchesOf(domain),
  };
  domains.set(domain.id, domain);
  return domain;
}

export const removeDomain = (domain: Domain) => domains.delete(domain.id);

const find = (test: (domain: Domain) => boolean) => [...domains.values()].find(test);
export const allDomains = () => [...domains.values()];
export const domainById = (id: unknown) => domains.get(Number(id));
export const domainByApiId = (apiId: string) => find((domain) => domain.apiId === apiId);
export const domainByAddress = (address = '') => {
  const [host = '', port] = tidy(address).split(':');
  return find(({ addresses }) => addresses.includes(`${host}:${port}`) || addresses.includes(host));
};
