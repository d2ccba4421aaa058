import { publicMailProviders } from './public-mail-providers';

/** Any address that mail can reach. */
export const isMailAddress = (address: string): boolean =>
  /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d-]+(\.[a-z\d-]+)+$/i.test(address);

/** False for an address with a public provider, where an organisation wants its people's own. */
export function isEmailValid(address: string): boolean {
  const plain = address.toLowerCase();
  return !publicMailProviders.some((provider) => plain.includes(provider));
}
