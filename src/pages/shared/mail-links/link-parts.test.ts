/*
 * Pins down how the parts of mail links and the server's file answers are decoded, and what
 * happens to damaged ones. The inputs are encoded here with `textToBase64`, so each case shows the
 * form that the functions expect.
 */
import { textToBase64 } from '@/wire/base64';
import { decodedPart, fileAddress, reportOf, reviewAnswerOf } from './link-parts';

/**
 * Reminder ids are encoded twice in the link.
 */
const twice = (text: string) => textToBase64(textToBase64(text));
const guid = '3f2b8c1e-90ab-4cde-8f01-23456789abcd';

it('reads the ids of files and reports', () => {
  expect(decodedPart(textToBase64('417'))).toBe('417');
  expect(decodedPart('%%%')).toBe('');
  const newId = () => 'new';
  expect(reportOf(textToBase64('88'), newId)).toEqual({
    UniqueID: 'new',
    Ref_ReportDetails_ID: '88',
  });
  expect(reportOf(guid, newId)).toEqual({ UniqueID: guid, Ref_ReportDetails_ID: '0' });
});

// An empty wish must not pass for 0, although `Number('')` is 0. An id of 0, an empty id and an id
// encoded only once are refused too.
it.each([
  ['1', twice('51'), 'I want to Review'],
  ['0', twice('51'), 'No Change is Required'],
  ['2', twice('51'), undefined],
  ['', twice('51'), undefined],
  ['1', twice('0'), undefined],
  ['1', twice(''), undefined],
  ['1', textToBase64('51'), undefined],
])('answers a review reminder %s/%s with %s', (wish, reminder, answer) =>
  expect(reviewAnswerOf(wish, reminder)?.ReminderResponse).toBe(answer),
);

it('opens files of web sites alone', () => {
  // Leaves a path that has a scheme as it is, so that `javascript:` reaches the check in
  // `fileAddress` unchanged.
  const addressOf = (path: string) => (/^\w+:/.test(path) ? path : `https://acme.example${path}`);
  const open = (path: string) => fileAddress(textToBase64(encodeURIComponent(path)), addressOf);
  expect(open('/Exports/Łódź & more.xlsx')).toBe(
    'https://acme.example/Exports/%C5%81%C3%B3d%C5%BA%20&%20more.xlsx',
  );
  expect(open('javascript:alert(1)')).toBe('');
  expect(open('')).toBe('');
  expect(fileAddress('Something went wrong.', addressOf)).toBe('');
});
