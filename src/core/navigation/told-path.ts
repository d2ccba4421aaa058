import * as StoredKeys from '../session/stored-keys';
import { readableAddress } from './page-address';

/** The learning path that the page with this address shows, or that has led to it. */
export function pathOf(address: string): string {
  const [, own] = /\/learningpath\/\w*details\/([^/]+)/.exec(readableAddress(address)) ?? [];
  return own ?? new URLSearchParams(address.split('?')[1]).get('path') ?? '';
}

/** Tells other pages of the site which learning path somebody is on. Ours go by their own addresses. */
export function tellPath(address: string): void {
  const path = pathOf(address);
  if (path) localStorage.setItem(StoredKeys.path, path);
  else localStorage.removeItem(StoredKeys.path);
}
