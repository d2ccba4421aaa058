/*
 * Checks that courseAddress moves a course to the www host of its page, wraps the address of an
 * engine course without its trailing slash, and gives null for an empty address or a script or
 * data one.
 */
import { courseAddress } from './course-address';

const place = { origin: 'https://www.lms.example', protocol: 'https:', host: 'www.lms.example' };
const engine = 'https://www.lms.example/Plomtic_Engine/index.html?resolvePath=';

it.each([
  ['https://lms.example/C/5/a.html', 'SCORMCOURSE', 'https://www.lms.example/C/5/a.html'],
  ['https://www.lms.example/C/5/a.html', 'SCORMCOURSE', 'https://www.lms.example/C/5/a.html'],
  ['Courses/game/', 'PLOMTICCOURSE', `${engine}https://www.lms.example/Courses/game`],
  ['www.lms.example/game', 'WENDRIXCOURSE', `${engine}https://www.lms.example/game`],
  ['https://www.lms.example/game/', 'WENDRIXCOURSE', `${engine}https://www.lms.example/game`],
  ['javascript:alert(1)', 'SCORMCOURSE', null],
  ['data:text/html,hello', 'SCORMCOURSE', null],
  ['', 'SCORMCOURSE', null],
  ['', 'PLOMTICCOURSE', null],
])('"%s" of a %s opens %s', (url, type, address) => {
  expect(courseAddress(url, type, place)).toBe(address);
});
