import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { startQuery } from '../navigation/page-address';
import { EncryptedStorage } from '../session/encrypted-storage';

/**
 * The coupon of the link with which somebody came, '' for none. One that can't be deciphered comes as it
 * stands there, and `isRead` is false. Call it while something is built.
 */
export function linkedCoupon(): { code: string; isRead: boolean } {
  const { queryParamMap } = inject(ActivatedRoute).snapshot;
  const enciphered = queryParamMap.get('couponcode') ?? startQuery('couponcode') ?? '';
  try {
    return { code: enciphered && inject(EncryptedStorage).decrypt(enciphered), isRead: true };
  } catch {
    return { code: enciphered, isRead: false };
  }
}
