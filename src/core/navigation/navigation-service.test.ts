import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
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
      ]),
    ],
  });
  document.body.innerHTML = '<div class="bg_global"></div>';
  const tenancy = TestBed.inject(MultiTenancy);
  tenancy.currentDomainModel = 'b2b';
  const router = TestBed.inject(Router);
  const shows = (url: string) => vi.waitFor(() => expect(router.url).toBe(url));
  return { navigation: TestBed.inject(NavigationService), tenancy, shows };
}

const isCovered = () => document.querySelector('.bg_global')?.hasAttribute('inert');

it('opens pages in the area of the domain and remembers the one before', async () => {
  const { navigation, tenancy, shows } = start();
  navigation.navigate(['/elearn'], { from: 'menu' });
  await shows('/b2b/elearn?from=menu');
  tenancy.isCompleteVersion = 'no';
  tenancy.activeModuleName = 'assess';
  navigation.navigate(['index']);
  await shows('/b2b/assess');
  expect(navigation.getPreviousUrl()).toBe('/b2b/elearn?from=menu');
});

it('covers the frame until the next page is there, and uncovers it when there is none', async () => {
  const { navigation, shows } = start();
  navigation.navigateChild(['b2b', 'elearn', '7']);
  expect(isCovered()).toBe(true);
  await shows('/b2b/elearn/7');
  await vi.waitFor(() => expect(isCovered()).toBe(false));

  navigation.navigateChild(['nowhere']);
  expect(isCovered()).toBe(true);
  await vi.waitFor(() => expect(isCovered()).toBe(false));
});
