/*
 * Checks that going back first cancels a navigation still under way, and only then leaves the
 * page.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { signIn } from '../testing';
import { WayBack } from './way-back';

const page = (path: string) => ({ path, children: [] });

it('leads to the page before, and stays on this one while the next still loads', async () => {
  // Its promise never settles, so the navigation stays current until goBack() aborts it.
  const neverThere = { path: 'b2b/course', loadChildren: () => new Promise<[]>(() => undefined) };
  signIn({ routes: [page('b2b/index'), page('b2b/elearn'), neverThere] });
  // WayBack listens to the router from its constructor on, so it must exist before the first
  // navigation.
  const [router, way] = [TestBed.inject(Router), TestBed.inject(WayBack)];
  await router.navigateByUrl('/b2b/index');
  await router.navigateByUrl('/b2b/elearn');

  const opened = router.navigateByUrl('/b2b/course');
  expect(await way.goBack()).toBe(true);
  expect(await opened).toBe(false);
  expect(router.url).toBe('/b2b/elearn');

  await way.goBack();
  expect(router.url).toBe('/b2b/index');
});
