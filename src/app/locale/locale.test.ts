/*
 * Checks that provideLocale registers the stored language's data, so that Angular's formatDate can
 * name months in it, and that it provides nothing where English will do.
 */
import { formatDate } from '@angular/common';
import { provideLocale } from './locale';

it.each([
  ['de', 'März'],
  ['ua', 'березня'],
  ['pt-br', 'março'],
])('dates are written in the language of the last visit: %s', async (code, month) => {
  localStorage.setItem('lngCode', code);
  expect(await provideLocale()).toHaveLength(1);
  expect(formatDate('2027-03-09', 'd MMMM', code)).toContain(month);
});

it.each([null, 'en', 'ma'])('and in English for %s', async (code) => {
  localStorage.clear();
  if (code) localStorage.setItem('lngCode', code);
  expect(await provideLocale()).toEqual([]);
});
