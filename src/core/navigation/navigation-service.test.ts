/*
 * Runs NavigationService against a real router with a few routes under "b2b", and watches what it
 * leaves behind: the router's address, an entry in localStorage, the covered frame and the tab it
 * opens. Navigation isn't awaited by the callers here, so the tests wait until the expected state
 * appears. The tests for tabs put their own object in the place of the window that the browser
 * would return.
 */
import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { encrypt } from '@/wire/stored-value';
import { MultiTenancy } from '../domain/multi-tenancy';
import { NavigationService } from './navigation-service';

@Component({ template: '' })
class Page {}

function start() {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideTranslateService(),
      provideRouter([
        { path: 'b2b/:page', component: Page },
        { path: 'b2b/:page/:id', component: Page },
        { path: 'b2b/learningpath/masterdetails/:id', component: Page },
      ]),
    ],
  });
  // The frame that gets covered is looked up by this class, so it has to be in the document.
  document.body.innerHTML = '<div class="bg_global"></div>';
  const tenancy = TestBed.inject(MultiTenancy);
  tenancy.currentDomainModel = 'b2b';
  const router = TestBed.inject(Router);
  const shows = (url: string) => vi.waitFor(() => expect(router.url).toBe(url));
  return { navigation: TestBed.inject(NavigationService), tenancy, shows };
}

/**
 * Covered means inert: the frame is there but takes neither clicks nor focus. Without a frame the
 * answer is undefined.
 */
const isCovered = () => document.querySelector('.bg_global')?.hasAttribute('inert');

it('opens pages in the area of the domain and remembers the one before', async () => {
  const { navigation, tenancy, shows } = start();
  navigation.navigate(['/elearn'], { from: 'menu' });
  await shows('/b2b/elearn?from=menu');
  navigation.navigate(['support?x=1&y=a b']);
  // The query stands within the path here, and its space arrives encoded.
  await shows('/b2b/support?x=1&y=a%20b');
  navigation.navigate(['/elearn'], { from: 'menu' });
  await shows('/b2b/elearn?from=menu');
  // For such an organisation the index gives way to the active module, so "index" ends at
  // "/b2b/assess".
  tenancy.isCompleteVersion = 'no';
  tenancy.activeModuleName = 'assess';
  navigation.navigate(['index']);
  await shows('/b2b/assess');
  expect(navigation.getPreviousUrl()).toBe('/b2b/elearn?from=menu');
});

it('tells other pages of the site which learning path somebody is on', async () => {
  const { navigation } = start();
  // A missing entry reads as null, so told(null) waits until the entry is gone.
  const told = async (path: string | null) =>
    vi.waitFor(() => expect(localStorage.getItem('launchedFromLP')).toBe(path));
  navigation.navigate(['elearn', '5'], { path: 7 });
  await told('7');
  navigation.navigate(['elearn']);
  await told(null);
  // The address carries the id enciphered, while the entry is expected in plain text.
  navigation.navigate(['learningpath', 'masterdetails', encrypt('21')]);
  await told('21');
});

it('covers the frame until the next page is there, and uncovers it when there is none', async () => {
  const { navigation, shows } = start();
  navigation.navigateChild(['b2b', 'elearn', '7']);
  // Checked without waiting: the cover has to be there as soon as the call returns.
  expect(isCovered()).toBe(true);
  await shows('/b2b/elearn/7');
  await vi.waitFor(() => expect(isCovered()).toBe(false));

  // No route matches, so the next page doesn't come and the cover must go all the same.
  navigation.navigateChild(['nowhere']);
  expect(isCovered()).toBe(true);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
});

describe('a tab of its own', () => {
  // The opener is set at first so that a test can see it being cut. The object is shared between
  // tests, which is why its mocks are cleared before they are counted again.
  const tab = {
    opener: window as Window | null,
    document: document.implementation.createHTMLDocument(),
    location: { replace: vi.fn() },
    close: vi.fn(),
  };
  // Spying on window.open a second time gives the same spy, so its earlier calls and answers are
  // reset first.
  const opens = (opened: unknown) =>
    vi
      .spyOn(window, 'open')
      .mockReset()
      .mockReturnValue(opened as Window);
  afterEach(() => vi.restoreAllMocks());

  it('opens within the click and goes to the address once that is there', async () => {
    const { navigation } = start();
    const open = opens(tab);
    let arrive!: (address: string) => void;
    // The address is held back until arrive is called, which leaves time to look at the waiting
    // tab.
    const opened = navigation.openTab(new Promise((resolve) => (arrive = resolve)));
    // Browsers tie the permission to open a tab to the click, so the tab has to open before the
    // address is known.
    expect(open).toHaveBeenCalledOnce();
    expect([tab.opener, tab.document.body.textContent]).toEqual([null, 'Please wait']);
    arrive('https://lms.example/file.pdf');
    expect(await opened).toBe(true);
    expect(tab.location.replace.mock.calls).toEqual([['https://lms.example/file.pdf']]);
    expect(tab.document.body.textContent).toBe('');
  });

  // In both cases the tab is open already when the address turns out to be useless, so it has to
  // be closed and the caller told by a rejection.
  it.each([
    ['a script', () => Promise.resolve('javascript:alert(1)')],
    ['no answer', () => Promise.reject(new Error('down'))],
  ])('closes when the address is %s', async (_, address) => {
    const { navigation } = start();
    opens(tab);
    tab.location.replace.mockClear();
    tab.close.mockClear();
    await expect(navigation.openTab(address())).rejects.toThrow();
    expect(tab.close).toHaveBeenCalledOnce();
    expect(tab.location.replace).not.toHaveBeenCalled();
  });

  it('opens with an address that is known, and tells when the browser lets none open', async () => {
    const { navigation } = start();
    // The copy gets its opener back, since the first test has left null in the shared object.
    const open = opens({ ...tab, opener: window });
    expect(await navigation.openTab('https://lms.example/')).toBe(true);
    expect(open.mock.calls[0]?.[0]).toBe('https://lms.example/');
    expect(open.mock.results[0]?.value).toMatchObject({ opener: null });
    opens(null);
    expect(await navigation.openTab('https://lms.example/')).toBe(false);
  });

  it('has opened a known address also where the browser gives no hold on the tab', async () => {
    const { navigation } = start();
    const userActivation = { isActive: true };
    vi.stubGlobal('navigator', { userActivation });
    // The browser uses up the click's activation while it opens the tab, yet returns null. That
    // change from true to false is what sets this case apart from a tab that was refused, for
    // which the test above expects false.
    opens(null).mockImplementation(() => {
      userActivation.isActive = false;
      return null;
    });
    expect(await navigation.openTab('https://lms.example/')).toBe(true);
    vi.unstubAllGlobals();
  });
});
