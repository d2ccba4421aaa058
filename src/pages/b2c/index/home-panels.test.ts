/*
 * Runs HomePanels with the real HomeState against a server made of stubs. The first test follows
 * the order of the questions, the stop after a failure and the second attempt. The other loses the
 * answer to a bookmark and checks that the list of bookmarks decides what is shown and told.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { AlertService } from '@/appservices';
import { BaseComponentHelper } from '@/core/base';
import { HomePanels } from './home-panels';
import { HomeState } from './home-state';
import { IndexDataService } from './index-data-service';
import type { HomePanelRow } from './panels';

// Nobody moves the faked clock on, so the 300 ms of patience never run out and the loop advances
// by answers alone.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('asks a server that fails for nothing more until the learner wants it', async () => {
  const asked: string[] = [];
  let fails = true;
  // The name is noted and `fails` is read at the call, so changing `fails` later changes the next
  // answer.
  const answers = (name: string) => () => {
    asked.push(name);
    return name === 'viewed' && fails ? throwError(() => new Error('503')) : of([]);
  };
  TestBed.configureTestingModule({
    providers: [
      HomePanels,
      HomeState,
      {
        provide: BaseComponentHelper,
        useValue: {
          _appSessionObject: { domainId: '130' },
          _globalErrorHandler: { logError: () => undefined },
        },
      },
      {
        provide: IndexDataService,
        useValue: {
          getRecommendedCourseListData: answers('recommended'),
          getMostViewedCourseListData: answers('viewed'),
          getMostRatedCourseListData: answers('rated'),
          getRecentAccessedModuleListData: answers('opened'),
          getRecentAssignedModuleListData: answers('assigned'),
          getMyBookmarkedList: answers('bookmarks'),
        },
      },
    ],
  });
  const panels = TestBed.inject(HomePanels);
  await panels.getHomepageData();
  // The failure of "viewed" ends the loop before "rated" is asked for.
  expect(asked).toEqual(['recommended', 'viewed']);

  fails = false;
  await panels.getHomepageData();
  // "recommended" isn't asked for again: its empty array is an answer too. The failed list comes
  // first, then those never reached.
  expect(asked.slice(2)).toEqual(['viewed', 'rated', 'opened', 'assigned', 'bookmarks']);
});

it.each([
  ['arrived', true, 'BOOKMARK_ADDED'],
  ['got lost', false, 'BOOKMARK_FAILED'],
])('asks how a bookmark stands when the server gave no answer: it %s', async (_, arrives, told) => {
  const row = { id: 7, name: 'Calm', type: 'LEARNINGPATH' } as HomePanelRow;
  const texts: string[] = [];
  const tell = (text: string) => void texts.push(text);
  let held: HomePanelRow[] = [];
  const postBookmarkData = () => {
    // In this case the server has stored the bookmark and just its answer is lost.
    if (arrives) held = [row];
    return throwError(() => new Error('no connection'));
  };
  TestBed.configureTestingModule({
    providers: [
      HomePanels,
      HomeState,
      {
        provide: BaseComponentHelper,
        useValue: { _appSessionObject: { domainId: '130' } },
      },
      { provide: AlertService, useValue: { error: tell, success: tell } },
      {
        provide: IndexDataService,
        useValue: { postBookmarkData, getMyBookmarkedList: () => of(held) },
      },
    ],
  });
  await TestBed.inject(HomePanels).bookmarkObject(row);
  // With nothing held, 0 rows are fewer than the 6 that could hide a further one, so reading back
  // gives a definite false. The spread also proves that exactly one text was told.
  expect([TestBed.inject(HomeState).isBookmarked(row), ...texts]).toEqual([arrives, told]);
});
