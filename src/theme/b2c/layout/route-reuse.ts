import type {
  ActivatedRouteSnapshot,
  DetachedRouteHandle,
  RouteReuseStrategy,
} from '@angular/router';

interface StoredRoute {
  handle: DetachedRouteHandle;
  snapshot: ActivatedRouteSnapshot;
}

/**
 * Keeps the pages of routes that ask for it (`data: { reuseRoute: true }`), each with its parameters. Other parts of
 * the system can provide it.
 */
export class B2cRouteReuseStrategy implements RouteReuseStrategy {
  readonly storedRoutes = new Map<string, StoredRoute>();

  shouldDetach(route: ActivatedRouteSnapshot): boolean {
    return route.data['reuseRoute'] === true;
  }

  store(route: ActivatedRouteSnapshot, handle: DetachedRouteHandle | null): void {
    const id = createIdentifier(route);
    if (!this.shouldDetach(route)) return;
    // The router takes a page out again by storing nothing.
    if (handle) this.storedRoutes.set(id, { handle, snapshot: route });
    else this.storedRoutes.delete(id);
  }

  shouldAttach(route: ActivatedRouteSnapshot): boolean {
    const stored = this.stored(route)?.snapshot;
    return (
      stored !== undefined &&
      compareObjects(route.params, stored.params) &&
      compareObjects(route.queryParams, stored.queryParams)
    );
  }

  retrieve(route: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    return this.stored(route)?.handle ?? null;
  }

  shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    return future.routeConfig === current.routeConfig;
  }

  private stored(route: ActivatedRouteSnapshot): StoredRoute | undefined {
    return route.routeConfig ? this.storedRoutes.get(createIdentifier(route)) : undefined;
  }
}

/** How deep the route lies, and its whole address. */
function createIdentifier({ pathFromRoot }: ActivatedRouteSnapshot): string {
  const segments = pathFromRoot.flatMap(({ url }) => url.map(({ path }) => path));
  return `${pathFromRoot.length}-${segments.join('/')}`;
}

type Values = Record<string, unknown>;

/** The same keys with the same values; a number is the same as its text. */
export function compareObjects(one: Values, other: Values): boolean {
  const keys = new Set([...Object.keys(one), ...Object.keys(other)]);
  return [...keys].every((key) => {
    const [value, match] = [one[key], other[key]];
    if (!(key in other)) return false;
    if (isObject(value)) return isObject(match) && compareObjects(value, match);
    if (typeof value === 'function') {
      return typeof match === 'function' && String(value) === String(match);
    }
    return value == match;
  });
}

const isObject = (value: unknown): value is Values => typeof value === 'object' && value !== null;
