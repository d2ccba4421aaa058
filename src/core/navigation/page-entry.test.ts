/*
 * Real navigations show when `onPageEnter` calls back and what its data holds afterwards. In the
 * first test the pages record their entries in one shared array, emptied before each step. In the
 * second, the page hands its `PageData` out through a shared variable, and each load takes the
 * next prepared answer, so answers must stand in the order of the loads.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, RouterOutlet, type Routes } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { PageKeys } from '@/logging/tables/page-keys';
import { LoggingService } from '@/logging/logging-service';
import { signIn } from '../testing';
import { onPageEnter, type PageData } from './page-entry';

const entered: string[] = [];

@Component({ selector: 'app-frame', imports: [RouterOutlet], template: '<router-outlet />' })
class Frame {}

/**
 * Stays alive while details are nested in it, so here it enters on the end of a navigation, not
 * when it is built.
 */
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

// At "/courses/1" the nested details hide the list, so only they enter. "/courses" uncovers the
// list. A new query leaves the path "courses" unchanged, so nobody enters.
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

describe('a page with data', () => {
  let answers: (string | Error)[];
  let data: PageData<string>;

  @Component({ selector: 'app-topic', imports: [RouterOutlet], template: '<router-outlet />' })
  class Topic {
    constructor() {
      data = onPageEnter(
        { key: PageKeys.PG_B2B_USER_HOME, view: 'evt_vpv_tracking_home' },
        async (params) => {
          const answer = answers.shift()!;
          if (answer instanceof Error) throw answer;
          return `${answer} of ${params.get('id')}`;
        },
      );
    }
  }

  it('loads at each visit, and keeps what stands at its address when that fails', async () => {
    const children = [{ path: 'more', component: Details }];
    const [views, ignore] = [vi.fn(), () => undefined];
    const logging = { setPageEventslog: views, savePageSession: ignore, setEventlog: ignore };
    signIn({
      routes: [{ path: 'topic/:id', component: Topic, children }],
      providers: [{ provide: LoggingService, useValue: logging }],
    });
    const browser = await RouterTestingHarness.create();
    const visit = async (address: string, ...given: (string | Error)[]) => {
      answers = given;
      await browser.navigateByUrl(address);
      await vi.waitFor(() => expect(data.waiting()).toBe(false));
      return [data.value(), data.failed()];
    };
    expect(await visit('/topic/1', 'rows')).toEqual(['rows of 1', false]);
    // No answer is prepared: the covered topic must not load, and "rows of 1" stays for the next
    // step.
    await visit('/topic/1/more');
    expect(await visit('/topic/1', new Error('down'))).toEqual(['rows of 1', true]);
    answers = ['new rows'];
    await data.again();
    expect([data.value(), data.failed()]).toEqual(['new rows of 1', false]);
    // The id is read at each load, and the rows of topic 1 must not stand at another address.
    expect(await visit('/topic/2', new Error('down'))).toEqual([undefined, true]);
    // Three entries count: topic 1 twice and topic 2 once. Neither the nested page nor `again`
    // adds a view.
    expect(views).toHaveBeenCalledTimes(3);
  });
});
