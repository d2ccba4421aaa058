/*
 * Runs linkedPage over a table of links, with an encrypt that just puts angle brackets round its
 * text, so the expected paths show which parts were enciphered.
 */
import { linkedPage } from './app-link';

it.each([
  ['navigateLink/elearn/7/19', 'announcement', 'elearn/courses/<7>/details/<19>/<0>'],
  ['/elearn/7/19', 'banner', 'elearn/courses/<7>/details/<19>'],
  ['navigateLink/assess/3/4', 'announcement', 'assess/assesslist/<3>/assessdetails/<4>'],
  ['navigateLink/classroomtraining/5', 'announcement', 'classroomtraining/agenda/<5>/<USER>'],
  ['/classroomtraining/7/42', 'banner', 'classroomtraining/agenda/<42>/<USER>'],
  ['navigateLink/library', 'announcement', 'library'],
  ['navigateLink/payroll/1', 'announcement', undefined],
] as const)('the link %s of a %s opens %s', (link, source, page) => {
  // An unknown module gives no page, so the join is optional and the payroll row expects
  // undefined.
  expect(linkedPage(link, (id) => `<${id}>`, source)?.join('/')).toBe(page);
});
