/*
 * Checks the rules for names, pictures and encoded paths at their edges, with the application's
 * own name pattern.
 */
import { CommonService } from '@/core/common/common-service';
import { TestBed } from '@angular/core/testing';
import { decodedPath, nameMistake, pictureMistake } from './profile-record';

it('takes names in every script, and whatever was saved before', () => {
  const { inputPattern } = TestBed.inject(CommonService);
  const mistake = (name: string, saved = '') => nameMistake(name, saved, inputPattern);
  const names = ['Łukasz O’Brien-Ng', 'محمد رضا', 'شیرین‌بانو', 'രാജൻ', 'ശ്രീജിത്ത്', '山田 太郎'];
  expect(names.map((name) => mistake(name))).toEqual(names.map(() => ''));
  // "Ana 2" is wrong as a new name but passes when it is the saved one, so nobody is stuck with an
  // old name.
  expect([mistake(''), mistake('Ana 2'), mistake('Ana 2', 'Ana 2')]).toEqual([
    'NAME_MISSING',
    'NAME_WRONG',
    '',
  ]);
});

// The limit itself is already too much: 2,999,999 bytes pass and 3,000,000 don't.
it.each([
  ['image/png', 2_999_999, ''],
  ['image/png', 3_000_000, 'VALIDATEIMAGESIZE'],
  ['image/gif', 10, 'VALIDATIONIMAGETYPE'],
])('a picture of type %s and %i bytes: "%s"', (type, size, mistake) =>
  expect(pictureMistake({ type, size })).toBe(mistake),
);

it('decodes a path as often as it was encoded', () => {
  const path = '/Uploads/User/1/Zoë.png';
  // btoa takes only single bytes, so the text becomes UTF-8 first.
  const encode = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)));
  expect(decodedPath(encode(encode(encode(path))))).toBe(path);
  // A plain path comes back unchanged.
  expect(decodedPath(path)).toBe(path);
});
