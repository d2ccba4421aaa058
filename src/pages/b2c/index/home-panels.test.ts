import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { HomePanels } from './home-panels';
import { HomeState } from './home-state';
import { IndexDataService } from './index-data-service';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it('asks a server that fails for nothing more until the learner wants it', async () => {
  const asked: string[] = [];
  let fails = true;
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
  expect(asked).toEqual(['recommended', 'viewed']);

  fails = false;
  await panels.getHomepageData();
  expect(asked.slice(2)).toEqual(['viewed', 'rated', 'opened', 'assigned', 'bookmarks']);
});
