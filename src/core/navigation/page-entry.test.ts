import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, RouterOutlet, type Routes } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { onPageEnter } from './page-entry';

const entered: string[] = [];

@Component({ selector: 'app-frame', imports: [RouterOutlet], template: '<router-outlet />' })
class Frame {}

@Component({ selector: 'app-list', imports: [RouterOutlet], template: '<router-outlet />' })
class List {
  constructor() {
    onPageEnter(() => entered.push('list'));
  }
}

@Component({ selector: 'app-details', template: '' })
class Details {
  constructor() {
    onPageEnter(() => entered.push('details'));
  }
}

const routes: Routes = [
  {
    path: 'courses',
    component: Frame,
    children: [{ path: '', component: List, children: [{ path: ':id', component: Details }] }],
  },
];

it('a page is entered when it is the one on show', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const browser = await RouterTestingHarness.create();
  for (const [address, pages] of [
    ['/courses/1', ['details']],
    ['/courses', ['list']],
    ['/courses/2', ['details']],
    ['/courses', ['list']],
    ['/courses?sort=name', []],
  ] as const) {
    entered.length = 0;
    await browser.navigateByUrl(address);
    await browser.fixture.whenStable();
    expect(entered, address).toEqual(pages);
  }
});
