/*
 * Pins down when a route gets the area in front, and how its segments are cleaned.
 */
import { decoded, routeTo } from './segments';

// An enciphered id that happens to contain "b2b" does not name the area, so the area is still
// added.
describe('the route to a page', () => {
  it.each([
    [['/elearn/courses/7'], 'b2b', ['b2b', 'elearn', 'courses', '7']],
    [['elearn/'], 'b2b', ['b2b', 'elearn']],
    [['/'], 'b2b', ['b2b', 'index']],
    [['b2c/index'], 'b2c', ['b2c', 'index']],
    [['b2b', 'details', '7', '7'], 'b2b', ['b2b', 'details', '7']],
    [['/login'], 'b2b', ['login']],
    [['sso', 'x'], 'b2b', ['sso', 'x']],
    [['changepassword'], 'b2b', ['changepassword']],
    [['passwordmanagement/changepassword'], 'b2b', ['b2b', 'passwordmanagement', 'changepassword']],
    [['elearn'], '', ['elearn']],
    [['elearn', 'VTJGc2RHVmtYMssob2b'], 'b2b', ['b2b', 'elearn', 'VTJGc2RHVmtYMssob2b']],
  ])('%j of %s', (segments, model, route) =>
    expect(routeTo(segments, model, '/b2b/index')).toEqual(route),
  );

  it('is taken as it is from pages outside the areas', () =>
    expect(routeTo(['elearn'], 'b2b', '/approot/shoppingcart')).toEqual(['elearn']));
});

// "a%252Fb" takes two rounds to become "a/b". "100%" throws, which ends the loop, so "c%20d" after
// it stays encoded.
it('decodes segments fully, as far as they can be', () =>
  expect(decoded(['a%252Fb', '100%', 'c%20d'])).toEqual(['a/b', '100%', 'c%20d']));
