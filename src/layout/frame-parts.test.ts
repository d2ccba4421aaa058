/*
 * Runs the parts of a page frame against a made-up session: the side menu, the work between pages,
 * the footer and the header. `signIn` comes first in each case, because answers, switches and
 * stored values must be in place before a part is created and reads them. The parts start work
 * that nobody awaits, so the tests let real time pass before they look. What a test changes in the
 * shared `environment` it puts back itself.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import {
  BreadCrumbService,
  CommonService,
  enAppSession,
  MultiTenancy,
  NavigationService,
} from '@/appservices';
import type { BreadcrumbEntry } from '@/core/navigation/breadcrumb-service';
import { signIn } from '@/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { environment } from '@/environments/environment';
import { AsideNavComponent } from './aside-nav/aside-nav.component';
import { BetweenPages } from './between-pages';
import { FooterComponent } from './footer/footer.component';
import { HeaderHelp } from './header/header-help';
import { HeaderNavigation } from './header/header-navigation';
import { HeaderState } from './header/header-state';

/**
 * Twenty milliseconds of real time let promises that were started on creation run on; `whenStable`
 * afterwards waits for the rendering.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

describe('the side menu', () => {
  it('asks five times for a list that does not come, and then says so', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    // An Error as the answer makes each request for the list fail, so the count below is that of
    // the attempts.
    const { asked } = signIn({ answers: { Module: new Error('down') } });
    const menu = TestBed.createComponent(AsideNavComponent);
    await settled();
    await menu.whenStable();
    expect(asked('DomainSettings/Module')).toHaveLength(5);
    expect(menu.nativeElement.textContent).toContain('MENU_FAILED');
  });

  it('keeps the list that it had to fetch', async () => {
    const modules = [{ Name: 'ELEARN', path: '/elearn', type: '' }];
    // An empty stored list counts as none: `entries` goes past it and fetches, and the fetched
    // list must then be in the storage.
    const { storage } = signIn({ answers: { Module: modules }, session: { userModule: '[]' } });
    const menu = TestBed.createComponent(AsideNavComponent);
    await settled();
    await menu.whenStable();
    expect(menu.nativeElement.querySelector('#MENU_ELEARN')).toBeTruthy();
    expect(storage.read('57')).toBe(JSON.stringify(modules));
  });

  it('of a sandbox build is the one that it has built in', async () => {
    environment.isSandbox = true;
    // The session holds another module on purpose. LIBRARY must not show up, as a sandbox build
    // returns the built-in list before it looks at the stored one.
    signIn({ session: { userModule: JSON.stringify([{ Name: 'LIBRARY', path: '/library' }]) } });
    const menu = TestBed.createComponent(AsideNavComponent);
    const courses = { Name: 'ELEARN', title: 'Elearn', path: '/elearn', iconClass: '', type: '' };
    menu.componentRef.setInput('builtIn', [courses]);
    await settled();
    await menu.whenStable();
    // Reset before the expectation, so that a failing comparison does not leave later tests in a
    // sandbox build.
    environment.isSandbox = false;
    const entries = [...menu.nativeElement.querySelectorAll('[id^="MENU_"]')] as HTMLElement[];
    expect(entries.map(({ id }) => id)).toEqual(['MENU_ELEARN']);
  });
});

it('whoever leaves a page at once is not led back to it', async () => {
  const { storage } = signIn({ routes: [{ path: '**', children: [] }], providers: [BetweenPages] });
  // With 'no', `checkDevice` ends early and starts no timer for the validation of the device.
  storage.set(enAppSession.isDeviceInfoSet, 'no');
  const trail = TestBed.inject(BreadCrumbService);
  const goToRoot = vi.spyOn(trail, 'goToRoot').mockReturnValue();
  const router = TestBed.inject(Router);
  TestBed.inject(BetweenPages);
  // The trail is at its root only if it has entries and the path equals '/' plus this value, here
  // '/b2b/support'.
  trail.rootmodule = 'b2b/support';
  trail.breadcrumbs = [{ label: 'SUPPORT' } as BreadcrumbEntry];
  // Longer than the 100 ms after which `enterPage` calls `showPage`.
  const aMoment = () => new Promise((resolve) => setTimeout(resolve, 150));

  await router.navigateByUrl('/b2b/support');
  // This navigation starts within the 100 ms of the first one and clears its timer. `showPage`
  // then runs for the ticket's address alone, which is not the root of the trail.
  await router.navigateByUrl('/b2b/support/ticketdetails/3');
  await aMoment();
  expect(goToRoot).not.toHaveBeenCalled();

  // The counterpart: whoever stays at the root for the whole moment does have the trail reset,
  // once.
  await router.navigateByUrl('/b2b/support');
  await aMoment();
  expect(goToRoot).toHaveBeenCalledOnce();
});

it('a home that leads back to the open page leaves no loader over it', async () => {
  const toCourses = () => TestBed.inject(Router).parseUrl('/b2c/elearn');
  const routes = [
    { path: 'b2c/index', canActivate: [toCourses], children: [] },
    { path: '**', children: [] },
  ];
  signIn({ routes, providers: [BetweenPages] });
  const show = vi.spyOn(TestBed.inject(CommonService), 'showMainUI').mockReturnValue();
  TestBed.inject(BetweenPages);
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/b2c/elearn');
  // The first page shows itself only after its 100 ms. Without this wait that late call could mix
  // with those of the second navigation.
  await vi.waitFor(() => expect(show).toHaveBeenLastCalledWith(true));
  // The guard's redirect cancels this navigation, which alone does not bring the page back. Its
  // successor leads to the open page and is skipped, and that calls `stay`. Hence one false from
  // the start and one true from the skip.
  await router.navigateByUrl('/b2c/index');
  expect(show.mock.calls.slice(-2)).toEqual([[false], [true]]);
});

describe('the footer', () => {
  // An empty text stands for no footer at all: the first row denies it outright, the second has
  // the short line in a consumers' organisation outside of the portal. The last row shows that a
  // footer needs no switch to be set.
  it.each([
    [{ rbtPoweredByTarnelInfo: 'No' }, ''],
    [{ rbtIsAdvancedFooter: 'no', rbtBusinessModel: 'B2C' }, ''],
    [{ rbtIsAdvancedFooter: 'no', txtCopyright: 'Acme' }, `COPYRIGHT © ${year()} Acme`],
    [{ rbtShowAboutUS: 'Yes', rbtShowDisclaimer: 'no' }, 'ABOUTUS'],
    [{}, `COPYRIGHT © ${year()}`],
  ])('with %j shows "%s"', async (switches, text) => {
    signIn({ switches: Object.entries(switches) });
    const footer = TestBed.createComponent(FooterComponent);
    await settled();
    await footer.whenStable();
    // Runs of white space shrink to one space, so line breaks in the template do not matter.
    // Nothing is trimmed: '' means that there is not even a space.
    const shown = (footer.nativeElement as HTMLElement).textContent!.replace(/\s+/g, ' ');
    if (text) expect(shown).toContain(text);
    else expect(shown).toBe('');
    expect(shown).not.toContain('DISCLAIMER');
  });

  it('leads to web pages alone', async () => {
    signIn({
      switches: [
        ['txtFacebookUrl', 'javascript:alert(1)'],
        ['txtYoutubeUrl', 'https://video.example/acme'],
        ['txtLinkedInLink', 'www.acme.example/people'],
      ],
    });
    const footer = TestBed.createComponent(FooterComponent);
    await settled();
    await footer.whenStable();
    const links = [...footer.nativeElement.querySelectorAll('.outside a')] as HTMLAnchorElement[];
    // The script address is gone, the address without a protocol has got https, and the order is
    // that of the list of networks in the footer, not that of the switches.
    expect(links.map(({ href }) => href)).toEqual([
      'https://video.example/acme',
      'https://www.acme.example/people',
    ]);
  });

  it("leads to the organisation's site by the product's logo, too", async () => {
    signIn({ switches: [['txtVisit', 'https://acme.example/']] });
    const footer = TestBed.createComponent(FooterComponent);
    // The logo was copied from the environment on creation, so it is replaced on the instance,
    // before the first rendering.
    Object.assign(footer.componentInstance, { productLogo: '/logo.svg' });
    await settled();
    await footer.whenStable();
    const logo = (footer.nativeElement as HTMLElement).querySelector('img[src="/logo.svg"]');
    expect(logo?.closest('a')?.href).toBe('https://acme.example/');
  });
});

describe('the header leads', () => {
  const modules = JSON.stringify([{ Name: 'ELEARN', path: '/elearn' }]);

  // Signs in on a phone with the given stored modules. Navigation is only recorded, so the tests
  // compare the path that was asked for.
  function open(rbtInterface: string, userModule: string) {
    signIn({
      session: { userModule },
      providers: [HeaderState, HeaderNavigation, providePhone()],
    });
    TestBed.inject(MultiTenancy).rbtInterface = rbtInterface;
    const navigate = vi.spyOn(TestBed.inject(NavigationService), 'navigate').mockReturnValue();
    return { go: TestBed.inject(HeaderNavigation), navigate };
  }

  // The first module's page is home, unless the interface is LXP, which has its own home whatever
  // the modules are. With neither, the index page is left.
  it.each([
    ['NA', modules, '/elearn'],
    ['LXP', modules, '/home'],
    ['NA', '[]', '/index'],
  ])('home, with the interface %s and the modules %s, to %s', async (name, list, page) => {
    const { go, navigate } = open(name, list);
    await go.redirectlogo();
    expect(navigate).toHaveBeenCalledWith([page]);
  });

  // The manual's 'zip' is asked for as 'pdf', and a path without a host is completed with the
  // session's domain. For '-' there is no address, so nothing is opened and the recorded call is
  // undefined.
  it.each([
    ['www.acme.example/manual.zip', 'http://www.acme.example/manual.pdf'],
    ['/Files/manual.pdf', 'http://learn.acme.example/Files/manual.pdf'],
    ['-', undefined],
  ])('a phone to the manual %s on its site', async (brUserHelpFile, address) => {
    signIn({
      switches: [['brUserHelpFile', brUserHelpFile]],
      session: { domainUrl: 'http://learn.acme.example' },
      providers: [HeaderState, HeaderHelp, providePhone()],
    });
    const open = vi.spyOn(TestBed.inject(Device).windows, 'openOutside').mockReturnValue();
    await TestBed.inject(HeaderHelp).user_Manual();
    expect(open.mock.calls[0]?.[0]).toBe(address);
  });

  it('a phone out by the logout page, and back to the organisation that was chosen', async () => {
    // `redirect` writes to the `environment` that all tests share; these two values are put back
    // at the end.
    const { apiurl, apibaseURL } = environment;
    const { go, navigate } = open('NA', modules);
    await go.redirect();
    expect(environment.apiurl).toBe(apiurl);
    localStorage.setItem('savedEnvironmentApibaseURL', 'https://acme.example/');
    await go.redirect();
    expect(environment.apiurl).toBe('https://acme.example/api');
    expect(navigate).toHaveBeenCalledWith(['logout']);
    Object.assign(environment, { apiurl, apibaseURL });
    expect(TestBed.inject(CommonService).isMobile()).toBe(true);
  });
});

/**
 * A function declaration, because the footer's table above calls it while the tests are still
 * being collected; a constant down here would not be ready by then.
 */
function year(): number {
  return new Date().getFullYear();
}
