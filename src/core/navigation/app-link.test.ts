import { linkedPage } from './app-link';

it.each([
  ['navigateLink/elearn/7/19', 2, 'elearn/courses/<7>/details/<19>/<0>'],
  ['navigateLink/assess/3/4', 2, 'assess/assesslist/<3>/assessdetails/<4>'],
  ['navigateLink/classroomtraining/5', 2, 'classroomtraining/agenda/<5>/<USER>'],
  ['/classroomtraining/7/42', 3, 'classroomtraining/agenda/<42>/<USER>'],
  ['navigateLink/library', 2, 'library'],
  ['navigateLink/payroll/1', 2, undefined],
] as const)('the link %s opens %s', (link, classAt, page) => {
  expect(linkedPage(link, (id) => `<${id}>`, classAt)?.join('/')).toBe(page);
});
