/*
 * Checks which texts count as a session's code: other keys are dropped, a numeric `Batch_ID`
 * becomes text, and an empty or object one, a link or a JSON `null` gives null.
 */
import { readCode } from './scanned-code';

it.each([
  ['{"trainingName":"x","Unique_ID":"u","Batch_ID":"7"}', { Unique_ID: 'u', Batch_ID: '7' }],
  ['{"QRID":3,"Unique_ID":"u","Batch_ID":"7"}', { QRID: 3, Unique_ID: 'u', Batch_ID: '7' }],
  ['{"Unique_ID":"u","Batch_ID":7}', { Unique_ID: 'u', Batch_ID: '7' }],
  ['{"Unique_ID":"u","Batch_ID":{}}', null],
  ['{"Unique_ID":"u","Batch_ID":""}', null],
  ['https://example.com', null],
  ['null', null],
])('reads %s as %o', (text, code) => {
  expect(readCode(text)).toEqual(code);
});
