import type { ParamMap } from '@angular/router';
import { decrypt } from '@/wire/stored-value';

/** The id of a record as an address names it, enciphered; empty for an address that is damaged. */
export function routeId(params: ParamMap, name: string): string {
  try {
    return decrypt(params.get(name) ?? '');
  } catch {
    return '';
  }
}
