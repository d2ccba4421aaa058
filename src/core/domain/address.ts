import { environment } from '@/environments/environment';
import * as StoredKeys from '../session/stored-keys';
import { queryValue } from '../common/addresses';

export interface Surroundings {
  /** A browser, and no tab of Microsoft Teams: its page lies at the domain's own address. */
  hasOwnAddress: boolean;
  origin: string;
  query: string;
}

/** The domain's address without scheme and "www.". An address from a link wins, and is kept. */
export function domainAddress(given: string, { hasOwnAddress, origin, query }: Surroundings) {
  let address = given || (hasOwnAddress ? origin : environment.appDomainbaseURL);
  if (address.indexOf('localhost') > 0) address = environment.appDomainbaseURL;

  const fromLink = linkedAddress(query);
  if (fromLink) localStorage.setItem(StoredKeys.domainAddress, fromLink);
  address = fromLink || localStorage.getItem(StoredKeys.domainAddress) || address;
  return plainAddress(address);
}

/** The organisation whose site this is, whichever one somebody has chosen on it. */
export const siteOwner = (): string =>
  domainAddress('', { hasOwnAddress: true, origin: location.origin, query: location.search });

/** Without scheme, "www." and a last "/". */
export const plainAddress = (address: string): string =>
  address.replace('https://', '').replace('http://', '').replace('www.', '').replace(/\/$/, '');

/** The server knows no domain at the address from the link. */
export const forgetLinkedAddress = (): void => localStorage.removeItem(StoredKeys.domainAddress);

function linkedAddress(query: string): string {
  try {
    return queryValue('domainurl', query);
  } catch {
    return ''; // badly encoded
  }
}
