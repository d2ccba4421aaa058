import { registerLocaleData } from '@angular/common';
import { LOCALE_ID, type Provider } from '@angular/core';
import { languageTag } from '@/core/language/language-tag';
import * as StoredKeys from '@/core/session/stored-keys';

/**
 * Dates and numbers are written as in the language that the last visit ended in. A change of
 * language counts from the next start.
 */
export async function provideLocale(): Promise<Provider[]> {
  const code = languageTag(localStorage.getItem(StoredKeys.language));
  if (!code || code === 'en') return [];
  try {
    const { localeData } = await import('./locale-data');
    const data = await localeData[code]?.();
    if (!data) return [];
    registerLocaleData(data.default, code);
    return [{ provide: LOCALE_ID, useValue: code }];
  } catch {
    // Without a connection they are written as in English.
    return [];
  }
}
