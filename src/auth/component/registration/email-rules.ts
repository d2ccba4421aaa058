import { publicMailProviders } from './public-mail-providers';

export const isEmailRegexValid = (address: string): boolean =>
  /^[\w+']+([.-][\w+']+)*@\w+([.-]\w+)*\.\w{2,}$/.test(address);

/** False for an address with a public provider, where an organisation wants its people's own. */
export function isEmailValid(address: string): boolean {
  const plain = address.toLowerCase();
  return !publicMailProviders.some((provider) => plain.includes(provider));
}
