import { enAppSession } from '@/appservices';
import { CommonService } from '@/core/common/common-service';
import { TestBed } from '@angular/core/testing';
import { decodedPath, fieldsOf, nameMistake, pictureMistake, recordOf } from './profile-record';

type Stored = Partial<Record<keyof typeof enAppSession, string>>;
const session = (stored: Stored) => (key: enAppSession) =>
  stored[enAppSession[key] as keyof Stored] ?? '';

it('keeps the whole name in one field, save after save', () => {
  const stored = { FirstName: 'Ana', MiddleName: 'NA', LastName: ' Íris ', DateFormatID: '0' };
  const fields = fieldsOf(session(stored));
  expect(fields).toMatchObject({ name: 'Ana Íris', dateFormat: '1' });
  const { FirstName, LastName } = recordOf(fields, session(stored), '');
  expect(fieldsOf(session({ FirstName, LastName }))).toMatchObject({ name: 'Ana Íris' });
});

it.each([
  ['E12', 'E12'],
  ['ana@acme.example', ''],
  ['5550100', ''],
  ['NA', ''],
])('an advisor’s code %s is sent as "%s"', (euin, sent) =>
  expect(recordOf(fieldsOf(session({})), session({ euin }), '').euin).toBe(sent),
);

it('takes names in every script, and whatever was saved before', () => {
  const { inputPattern } = TestBed.inject(CommonService);
  const mistake = (name: string, saved = '') => nameMistake(name, saved, inputPattern);
  const names = ['Łukasz O’Brien-Ng', 'محمد رضا', 'شیرین‌بانو', 'രാജൻ', 'ശ്രീജിത്ത്', '山田 太郎'];
  expect(names.map((name) => mistake(name))).toEqual(names.map(() => ''));
  expect([mistake(''), mistake('Ana 2'), mistake('Ana 2', 'Ana 2')]).toEqual([
    'NAME_MISSING',
    'NAME_WRONG',
    '',
  ]);
});

it.each([
  ['image/png', 2_999_999, ''],
  ['image/png', 3_000_000, 'VALIDATEIMAGESIZE'],
  ['image/gif', 10, 'VALIDATIONIMAGETYPE'],
])('a picture of type %s and %i bytes: "%s"', (type, size, mistake) =>
  expect(pictureMistake({ type, size })).toBe(mistake),
);

it('decodes a path as often as it was encoded', () => {
  const path = '/Uploads/User/1/Zoë.png';
  const encode = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)));
  expect(decodedPath(encode(encode(encode(path))))).toBe(path);
  expect(decodedPath(path)).toBe(path);
});
