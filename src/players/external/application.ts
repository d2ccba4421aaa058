import { readAddress } from '@/wire/address';
import { contentAddress } from '../shared/addresses';

/** Where the learner is handed over to, or null for an address that leads nowhere or to a host that isn't listed. */
export function applicationAddress(url: string, hosts: readonly string[]): string | null {
  const address = contentAddress(url);
  const isKnown = hosts.length === 0 || hosts.includes(readAddress(address ?? '')?.host ?? '');
  return isKnown ? address : null;
}
