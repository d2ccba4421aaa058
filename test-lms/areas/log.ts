// Event log, error mails, device registration and the check of account and device.
import { decipher } from '../ciphers.ts';
import { domainData } from '../domain.ts';
import { accept, everybodyOrBuild, type Call, type Calls } from '../call.ts';
import { firstPasswordChange } from './sign-in.ts';

/** What the client reported, by the name of the call; the oldest first. */
const reportsOf = domainData<{ call: string; time: string; record: unknown }[]>(
  'reports',
  () => [],
);
/**
 * Registration only appends, so a device that registers twice stands here twice.
 */
const devicesOf = domainData<unknown[]>('devices', () => []);
/**
 * The starting state lets the account and the device pass. CheckDeviceValidity spreads these three
 * flags into its answer, beside the two dates.
 */
const deviceCheckOf = domainData('deviceCheck', () => ({
  IsUserActive: true,
  IsUserLock: false,
  IsDeviceActive: true,
}));

/**
 * Binds the name of a call and returns its handler, so that one function serves events, exceptions
 * and uploads. The body is kept as it came, without a check of its fields, and the client hears
 * 'Success' in each case.
 */
const keep =
  (call: string) =>
  ({ domain, now, body }: Call) => {
    const reports = reportsOf(domain);
    reports.push({ call, time: now.toISOString(), record: body });
    // One entry comes in per call, so taking one out is enough to hold the limit: the 1001st
    // report pushes out the oldest.
    if (reports.length > 1000) reports.shift();
    return 'Success';
  };

/** Null stands for what the client doesn't know. */
const event = [
  'LogType',
  'SectionType',
  'SelectedLanguage',
  'CurrentDomainID',
  'CurrentDomainURL',
  'CurrentBrowser',
  'MachineUser',
  'UserCode',
  'UserName',
  'UserType',
  'Action',
  'Message',
  'AlertMessage?',
  'ClientIPAddress',
  'ActionStatus',
].map((field) => `${field}: null`);

export const log: Calls = {
  'GET v1/apilog/getipaddress': accept(everybodyOrBuild, () => '127.0.0.1'),
  [`POST Admin/Logging {${event.join()}} in this order`]: accept(
    [...everybodyOrBuild, 'bare'],
    keep('event'),
  ),
  'POST Admin/Logging/sendException {domainID, subject, messageDescription, domainAbbrevation, moduleName, logType, errorSeverity}':
    accept([...everybodyOrBuild, 'launch'], keep('exception')),
  'POST v1/User/APIResponse?DomainID=&UserCode=&ModuleCode=': keep('upload'),

  'POST v1/Communication/ActivateCommunicationDeviceInfo_v2?Ref_Domain_ID=&UCMM_Code= {devicedetails}':
    accept(everybodyOrBuild, ({ domain, headers, text }) => {
      // The key comes from the userdomainid header, not from the address. A text that doesn't
      // decipher to JSON makes JSON.parse throw before anything is pushed.
      const details = decipher(String(headers['userdomainid']), text('devicedetails'));
      devicesOf(domain).push(JSON.parse(details));
      return 'Success';
    }),
  'GET v1/User/CheckDeviceValidity?deviceID=&domainID=&userCode=': ({ domain, user }) => ({
    ...deviceCheckOf(domain),
    PasswordChangeDate: user['PasswordChangeDate'] ?? firstPasswordChange,
    DomainChangeDate: domain.lastUpdated,
  }),
};
