/*
 * Serves what a client asks for around its start: switches, languages, version, access checks,
 * coupons and partners. Most handlers read a domain's data and return it as it is or filtered by a
 * name. The switches and coupons are enciphered under keys from the settings instead. The coupon
 * list and partnerOf also serve the sign-in routes, so a change to the coupon's form reaches those
 * answers too.
 */
import { encipher } from '../ciphers.ts';
import {
  domainByAddress,
  domainById,
  domainData,
  switchesOf,
  switchOf,
  type Domain,
  type Switches,
} from '../domain.ts';
import { childrenOf } from './organisations.ts';
import { fromBase64 } from '../ciphers.ts';
import { accept, everybody, type Calls } from '../call.ts';
import { settings } from '../settings.ts';

interface Coupon {
  /**
   * Compared exactly, including upper and lower case, whereas partner names are compared without
   * regard to case.
   */
  couponCode: string;
  /** Whose customers it is for; without one the coupon stands for itself. */
  partner?: string;
  couponBranding: { logo: string };
  couponObjects: { objectType: string; objectDataValue: string }[];
  isEmployeeCode: boolean;
}

const languagesOf = domainData('languages', () => [
  { Language_Name: 'English', Language_Code: 'en', Ref_Language_ID: 1 },
]);
export const couponsOf = domainData<Coupon[]>('coupons', () => []);
/** What somebody hears who signs in or registers with a coupon. */
export const partnerOf = ({ couponCode, partner, couponBranding: { logo } }: Coupon) => ({
  couponCode: partner ?? couponCode,
  logo,
});
const partnersOf = domainData<{ name: string; logoUrl: string }[]>('partners', () => []);
const appVersionOf = domainData('appVersion', () => ({
  isOldVersion: false,
  promptToUser: false,
  mandatoryUpdate: false,
  releaseNote: '',
}));
/** Whether the organisation's network check lets this visitor in. */
const accessOf = domainData('access', () => ({ allowed: true }));
const mobileAccessOf = domainData('mobileAccess', () => ({
  SingleMobileAppAccess: 'Yes',
  SingleMobileAppMessage: '',
  GroupMobileAppAccess: 'Yes',
  GroupMobileAppMessage: '',
}));

/** Which of the seven groups a switch travels in, told by its name. */
const groups = {
  TextBoxOptions: /^txt/,
  BrowseOptions: /^br/,
  CheckBoxOptions: /^chk/,
  DropDownOptions: /^ddl/,
  ListBoxOptions: /^lst/,
  RadioButtonOptions: /^rbt/,
  TextFieldOptions: /^(tf|Meta)/,
};

/**
 * A switch with several values gives a row for each: ["a", "b"] becomes two rows with the same
 * SwitchKey, a single value one row and an empty list none.
 */
function group(switches: Switches, prefix: RegExp) {
  const records = Object.entries(switches)
    .filter(([key]) => prefix.test(key))
    .flatMap(([SwitchKey, values]) =>
      [values].flat().map((SwitchValue) => ({ SwitchKey, SwitchName: SwitchKey, SwitchValue })),
    );
  // The rows travel as JSON text inside the outer JSON, and a group without rows is an empty text,
  // not "[]".
  return records.length > 0 ? JSON.stringify(records) : '';
}

/**
 * A switch whose name fits none of the prefixes is left out of the answer.
 */
const switchOptions = (domain: Domain) => ({
  DomainID: domain.id,
  LastUpdatedDateTime: domain.lastUpdated,
  ...Object.fromEntries(
    Object.entries(groups).map(([name, prefix]) => [name, group(switchesOf(domain), prefix)]),
  ),
});

export const startUp: Calls = {
  'GET v1/DomainSettings/SwitchOptions_v2?DomainURL=': accept(['build'], ({ text }) => {
    // The address arrives in base64. An unknown one still gets an enciphered answer, holding an
    // empty list.
    const domain = domainByAddress(fromBase64(text('DomainURL')));
    return encipher(
      settings.switchOptionsKey,
      JSON.stringify(domain ? [switchOptions(domain)] : []),
    );
  }),
  'GET v1/DomainSettings/GetLanguageDetails?DomainID=': accept(everybody, ({ domain }) =>
    languagesOf(domain),
  ),
  'GET v1/DomainSettings/ValidateClientAccess?DomainID=': accept(
    everybody,
    ({ domain }) => accessOf(domain).allowed,
  ),
  'GET v1/Appmanagement/version/validate?VersionCode=&BundleID=&PlatformName=&Ref_Domain_ID=any':
    accept(everybody, ({ domain }) => ({
      ...appVersionOf(domain),
      DomainChangeDate: domain.lastUpdated,
    })),
  'GET v2/Shared/GetCouponCode?DomainID=&CouponCode=': accept(everybody, ({ domain, text }) =>
    encipher(
      settings.couponKey,
      JSON.stringify(
        couponsOf(domain).filter(({ couponCode }) => couponCode === text('CouponCode')),
      ),
    ),
  ),
  'GET v1/B2CUser/thirdParty?DoaminID=&ThirdParty=': accept(everybody, ({ domain, text }) =>
    partnersOf(domain).filter(
      ({ name }) => name.toLowerCase() === text('ThirdParty').toLowerCase(),
    ),
  ),
  // The fingerprint of the certificate that a phone expects; the stand-in device accepts this one.
  'GET v1/DomainSettings/Certificate': accept(['open'], () =>
    Array.from({ length: 20 }, (_, index) => (index + 160).toString(16).toUpperCase()).join(''),
  ),
  // An organisation with others below it answers for those.
  'GET v1/DomainSettings/DomainStatus?DomainID=any': accept(everybody, ({ domain, number }) => {
    // The DomainID may name another domain than the caller's; if it is unknown, the caller's own
    // is used.
    const named = domainById(number('DomainID')) ?? domain;
    // Rows stand for the direct results of childrenOf, each with its first address and its logo.
    const below = childrenOf(named).map((child) => ({
      ...mobileAccessOf(child),
      DomainUrl: child.addresses[0],
      DomainLogoUrl: switchOf(child, 'brProjectLogo'),
    }));
    // With two children the answer has two rows and none for the parent. With no children it is a
    // single row without address and logo.
    return below.length > 0 ? below : [mobileAccessOf(named)];
  }),
};
