/*
 * Tests how parameters are compared, and then the strategy that relies on this to decide whether a
 * kept page may be shown again.
 */
import type { ActivatedRouteSnapshot } from '@angular/router';
import { B2cRouteReuseStrategy, compareObjects } from './route-reuse';

// A missing key equals null only when the second object has that key: undefined == null holds, but
// a key of the first that the second lacks fails at once. Functions are compared by their source
// text.
it.each([
  [{}, {}, true],
  [{ id: 5 }, { id: '5' }, true],
  [{ id: '5' }, { id: '5', tab: 'a' }, false],
  [{ id: '5', tab: 'a' }, { id: '5' }, false],
  [{ id: '5' }, { id: '5', tab: null }, true],
  [{ in: { id: 1 } }, { in: { id: 1 } }, true],
  [{ in: { id: 1 } }, { in: 1 }, false],
  [{ do: () => 1 }, { do: () => 1 }, true],
])('%o and %o are the same parameters: %s', (one, other, same) => {
  expect(compareObjects(one, other)).toBe(same);
});

it('keeps a page only for a route that asks for it, and gives it back for the same parameters', () => {
  const routes = new B2cRouteReuseStrategy();
  const route = (reuseRoute: boolean, id: string) => {
    const made = { data: { reuseRoute }, routeConfig: {}, params: { id }, queryParams: {} };
    // Both ids get the identifier "2-course", so they share one place in the map and only the
    // parameters tell them apart.
    const pathFromRoot = [{ url: [] }, { url: [{ path: 'course' }] }];
    return { ...made, pathFromRoot } as unknown as ActivatedRouteSnapshot;
  };
  const page = {};
  routes.store(route(false, '1'), page);
  expect(routes.shouldAttach(route(true, '1'))).toBe(false);
  routes.store(route(true, '1'), page);
  expect(routes.shouldAttach(route(true, '2'))).toBe(false);
  expect(routes.shouldAttach(route(true, '1'))).toBe(true);
  expect(routes.retrieve(route(true, '1'))).toBe(page);
});
