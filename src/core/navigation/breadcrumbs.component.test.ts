/*
 * Lays out a small module of nested pages under the real bar and router, on a phone, and walks
 * through it by crumbs, by the arrow and by the phone's back button. Pages add their entries to
 * the trail's service as they are entered, the bar follows that service, and the tests read the
 * result from the page as one line of address and crumbs. The visit function has to prepare
 * storage and services before the first address is opened.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import type { StandInDevice } from '@/device/stand-in/stand-in-device';
import { enAppSession } from '../session/app-session';
import { BreadCrumbService } from './breadcrumb-service';
import { BreadcrumbsComponent } from './breadcrumbs.component';
import { EncryptedStorage } from '../session/encrypted-storage';
import { MultiTenancy } from '../domain/multi-tenancy';
import { onPageEnter } from './page-entry';
import { WayBack } from './way-back';

/**
 * The bar stands before the outlet, so it is listening by the time a page adds its entry. The
 * service announces changes through a Subject, which repeats nothing for those who come late.
 */
@Component({
  selector: 'app-body',
  imports: [BreadcrumbsComponent, RouterOutlet],
  template: '<app-base-breadcrumbs /><router-outlet />',
})
class Body {}

@Component({ selector: 'app-some-page', imports: [RouterOutlet], template: '<router-outlet />' })
class Page {
  constructor() {
    const trail = inject(BreadCrumbService);
    const { label, url } = inject(ActivatedRoute).snapshot.data as { label: string; url: string };
    onPageEnter(() => {
      // The module's entry page starts the trail anew and brings the icon. The pages below pass an
      // empty icon, for which the bar keeps the one it has.
      const isRoot = url === '/elearn';
      trail.add(label, url, 'Courses', 'elearn', isRoot ? 'elearn' : '', isRoot, isRoot);
    });
  }
}

@Component({ selector: 'app-blank', template: '' })
class Blank {}

/**
 * The url is what the page hands to the trail, not its route. It has to occur within the router's
 * address, as "topic/fire" does in "/b2b/elearn/topic/fire", or the service drops the entry.
 */
const page = (path: string, label: string, url: string) => ({
  path,
  component: Page,
  data: { label, url },
});

/**
 * Opens the addresses in order and gives back the means to read the bar and to move on from there.
 * The modules are stored as those of the signed-in learner.
 */
async function visit(addresses: string[], modules: { path: string }[] = []) {
  localStorage.clear();
  // The route "b2b/clearhistory" is the empty page that openAfresh passes through; without it such
  // a jump would find no route.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      providePhone(),
      provideRouter([
        { path: 'b2b/clearhistory', component: Blank },
        { path: 'b2b/index', component: Blank },
        {
          path: 'b2b/elearn',
          component: Body,
          children: [
            {
              ...page('', 'Courses', '/elearn'),
              children: [
                {
                  ...page('topic', 'Safety', 'topic'),
                  children: [page('fire', 'Fire', 'topic/fire')],
                },
              ],
            },
          ],
        },
      ]),
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.hasLoggedIn, true);
  storage.set(enAppSession.userModule, JSON.stringify(modules));
  // Asked for here so that it exists before the first navigation.
  TestBed.inject(WayBack);
  const browser = await RouterTestingHarness.create();
  const router = TestBed.inject(Router);
  // A step back may take several promises and navigations in a row. Each turn waits for Angular to
  // come to rest and then lets the timers run, so that work begun by one turn is seen by the next.
  const settle = async () => {
    for (let turn = 0; turn < 4; turn++) {
      await browser.fixture.whenStable();
      await new Promise((resolve) => setTimeout(resolve));
    }
  };
  for (const address of addresses) {
    await browser.navigateByUrl(address);
    await settle();
  }
  return {
    trail: () => {
      // There may be no bar at all, as on "/b2b/index"; the line then ends after the colon.
      const bar = browser.fixture.nativeElement.querySelector('#divbreadcum') as HTMLElement | null;
      const crumbs = [...(bar?.querySelectorAll('.crumb') ?? [])];
      return `${router.url}: ${crumbs.map((crumb) => crumb.textContent?.trim()).join(' / ')}`;
    },
    click: async (label: string) => {
      const buttons: HTMLElement[] = [...browser.fixture.nativeElement.querySelectorAll('button')];
      // A button is found by its label for screen readers or by its text, so "BACK" finds the
      // arrow and "Safety" a crumb. Without a match nothing is clicked, and the trail that is
      // expected next tells.
      buttons
        .find(
          (one) =>
            (one.ariaLabel ?? one.textContent?.trim()) === label ||
            one.textContent?.trim() === label,
        )
        ?.click();
      await settle();
    },
    open: async (address: string) => {
      await router.navigateByUrl(address);
      await settle();
    },
    arrow: () => browser.fixture.nativeElement.querySelector('[aria-label=BACK]') !== null,
    pressBack: async () => {
      // The cast reaches the controls of the device that providePhone has put in place, which play
      // the person's part.
      (TestBed.inject(Device) as StandInDevice).control.pressBack();
      await settle();
    },
  };
}

const way = ['/b2b/elearn', '/b2b/elearn/topic', '/b2b/elearn/topic/fire'];

describe('the way to a page', () => {
  it('grows with each page and leads back along its crumbs', async () => {
    const { trail, click } = await visit(way);
    expect(trail()).toBe('/b2b/elearn/topic/fire: Courses / Safety / Fire');
    await click('Safety');
    expect(trail()).toBe('/b2b/elearn/topic: Courses / Safety');
    await click('Courses');
    expect(trail()).toBe('/b2b/elearn: Courses');
  });

  it('leads back to where the page was opened from, and on to where that was', async () => {
    // The last page is opened straight from the index, without a stop at the topic.
    const { trail, click, open } = await visit(['/b2b/index', way[2]!]);
    await click('BACK');
    expect(trail()).toBe('/b2b/index: ');

    // From the index the pages are now opened from the deepest up: Fire, Safety, Courses. Going
    // back therefore leads down to Safety and Fire before it reaches the index, which shows that
    // the arrow follows the order of visits and not the trail.
    for (const address of way.toReversed()) await open(address);
    await click('BACK');
    expect(trail()).toBe('/b2b/elearn/topic: Courses / Safety');
    await click('BACK');
    expect(trail()).toBe('/b2b/elearn/topic/fire: Courses / Fire');
    await click('BACK');
    expect(trail()).toBe('/b2b/index: ');
  });

  it('leads up the trail where nobody knows of a page before, and never back down', async () => {
    // With a single address visited there is no page before, so the arrow goes up to the module's
    // entry. There it disappears, or it would lead down to Fire again.
    const { trail, click, arrow } = await visit(['/b2b/elearn/topic/fire'], [{ path: '/elearn' }]);
    expect([trail(), arrow()]).toEqual(['/b2b/elearn/topic/fire: Courses / Fire', true]);
    await click('BACK');
    expect([trail(), arrow()]).toEqual(['/b2b/elearn: Courses', false]);
  });

  it("is what the phone's back button walks, until it asks whether to leave the app", async () => {
    const { trail, pressBack } = await visit(way, [{ path: '/elearn' }]);
    const device = TestBed.inject(Device) as StandInDevice;
    // This refusal waits in the queue until the app first asks, which is at the module's entry
    // further down.
    const confirm = vi.spyOn(device.person, 'confirm').mockResolvedValueOnce(false);
    await pressBack();
    expect(trail()).toBe('/b2b/elearn/topic: Courses / Safety');

    // A page that takes the button over sets this to false, and the press then leaves the trail
    // where it is.
    TestBed.inject(BreadCrumbService).isGoback = false;
    await pressBack();
    expect(trail()).toContain('/topic');
    TestBed.inject(BreadCrumbService).isGoback = true;
    await pressBack();
    expect([trail(), confirm.mock.calls]).toEqual(['/b2b/elearn: Courses', []]);

    // Nothing is left to go back to, so this press uses up the refusal and the app stays open. The
    // next press is confirmed and asks the device to exit.
    await pressBack();
    expect(device.control.asked).toEqual([]);
    confirm.mockResolvedValueOnce(true);
    await pressBack();
    expect([trail(), device.control.asked]).toEqual(['/b2b/elearn: Courses', ['exit']]);
  });

  it('ends at the only module of an organisation that has one', async () => {
    const { trail, pressBack } = await visit(way.slice(0, 1));
    const tenancy = TestBed.inject(MultiTenancy);
    // These two values describe an organisation for which isEndOfTrail holds once the trail is
    // down to one entry.
    tenancy.isCompleteVersion = 'no';
    tenancy.topicStructure = 'Single Topic Multiple Object';
    // Nobody has to choose the one topic, so its page takes the place of the topics'.
    await TestBed.inject(Router).navigateByUrl('/b2b/elearn/topic', { replaceUrl: true });
    // The topic has replaced the module's entry in the history, and the button must not bring that
    // entry back.
    await pressBack();
    expect(trail()).toBe('/b2b/elearn/topic: Courses / Safety');
  });
});
