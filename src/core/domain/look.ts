import { environment } from '@/environments/environment';
import { Helpers } from '../helpers';
import { webAddress } from '../navigation/web-address';

type Sheet = 'responsive' | 'style';

/** Style sheets come fresh with every start: "Tue20Dec2022050102GMT". */
const stamp = () => `?timestamp=${new Date().toUTCString().replace(/[:, ]/g, '')}`;

/** Builds made for one client, or for any, keep the domain's files in a folder of the phone. */
export const unpacksDomainFiles = (): boolean =>
  environment.isDynamicBinding || environment.isClientBinding;

const sheetOf = (folder: string, domainID: string, sheet: Sheet) =>
  `${folder}assets/${domainID}/CSS/custom/${sheet}.css`;

/** Each change of page asks for it; it is there once. */
export function addEarlySheet(domainID: string, folder = './'): void {
  const sheet = sheetOf(folder, domainID, 'responsive');
  if (!document.querySelector(`link[href="${sheet}"]`)) Helpers.loadStyles('Head', sheet);
}

/** Takes off the sheets of any domain before. */
export function changeSheets(domainID: string, folder = './'): void {
  for (const link of document.querySelectorAll('[domaincss="yes"]')) link.remove();
  const time = stamp();
  const sheets = (['responsive', 'style'] as const).map(
    (sheet) => sheetOf(folder, domainID, sheet) + time,
  );
  Helpers.loadStyles('Head', sheets);
}

/** The responsive rules have the last word. */
export function addLastSheet(domainID: string): void {
  Helpers.loadStyles('Head', sheetOf('./', domainID, 'responsive') + stamp());
}

export interface Logos {
  brProjectLogo: string;
  brProjectLogoForTp: string;
}

/** Whose logos a page shows that a partner may brand, by the switch `rbtShowProjectLogo`. */
export function shownLogos(own: string, partner: string | null, choice: string): Logos {
  const hidesOwn = partner !== null && choice === 'Only Third Party Logo';
  // The organisation is a partner of its own to its employees.
  const isOther = webAddress(partner ?? '') !== webAddress(own);
  const showsPartner = hidesOwn || (isOther && choice === 'Third Party With Project Logo');
  return {
    brProjectLogo: hidesOwn ? '' : own,
    brProjectLogoForTp: showsPartner ? (partner ?? '') : '',
  };
}
