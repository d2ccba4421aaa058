import { routeOf } from './app-link';

describe("an announcement's app link", () => {
  it.each([
    ['navigateLink/elearn/7/19', 'b2b/elearn/courses/<7>/details/<19>/<0>'],
    ['navigateLink/assess/3/4', 'b2b/assess/assesslist/<3>/assessdetails/<4>'],
    ['navigateLink/classroomtraining/5', 'b2b/classroomtraining/agenda/<5>/<USER>'],
    ['navigateLink/library', 'b2b/library'],
    ['navigateLink/payroll/1', undefined],
  ])('%s opens %s', (link, route) => {
    expect(routeOf(link, 'b2b', (id) => `<${id}>`)?.join('/')).toBe(route);
  });
});
