/*
 * Pins how `routeOf` fills placeholders, trims slashes and leaves misnumbered ones alone.
 */
import { routeOf } from './deep-link';

/**
 * As a replacement pattern `$&` would paste the matched placeholder; its survival shows that
 * values go in literally.
 */
const encrypt = (text: string) => `<${text}$&>`;
const link = { ResponseType: 'Success', UserCode: 'sam', Param1: '7', Param2: '42' };

it.each([
  ['elearn/courses/{{Param1}}/details/{{Param2}}', 'elearn/courses/<7$&>/details/<42$&>'],
  ['learningpath', 'learningpath'],
  ['/learningpath/', 'learningpath'],
  ['', ''],
  // Another number than its place says.
  ['elearn/{{Param2}}/{{Param1}}', 'elearn/{{Param2}}/{{Param1}}'],
])('leads from %s to %s', (URL, route) =>
  expect(routeOf({ ...link, URL }, encrypt).join('/')).toBe(route),
);
