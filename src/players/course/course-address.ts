import { isEngineType } from '@/wire/launch-data';
import { contentAddress, engineAddress, type Place } from '../shared/addresses';

/** What the course frame opens, or null for an address that no course can have. */
export function courseAddress(url: string, type: string, place: Place = location): string | null {
  if (!url) return null;
  let address = url;
  // A course at another host than its page could not report back.
  if (place.host.startsWith('www.') && !url.includes('//www.')) {
    address = url.replace(/^([^/]*\/\/)/, '$1www.');
  }
  return isEngineType(type) ? engineAddress(address, place) : contentAddress(address);
}
