/*
 * Opens the dialog of pending feedback over rows handed to the real common service, and checks
 * when it appears, what it logs and what closing it leaves behind. `open` returns the page
 * together with the spies and the service that the tests look at.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { CommonService, LoggingService, NavigationService } from '@/appservices';
import { FeedbackListComponent } from './feedback-list.component';

/**
 * The defaults make a learner's row; the tests vary just the module type and who is asked.
 */
const row = (moduleType: string, FeedbackType = 'USER') => ({
  moduleType,
  module_ID: 1,
  ModuleName: 'Fire',
  FeedbackType,
  feedback_FromID: 5,
  ManagerFeedBackID: 0,
});

async function open(rows?: object[]) {
  const navigate = vi.fn();
  const setEventlog = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideTranslateService(),
      { provide: NavigationService, useValue: { navigate } },
      { provide: LoggingService, useValue: { setEventlog } },
    ],
  });
  const common = TestBed.inject(CommonService);
  // Has to come before the component is created, since it reads the rows while it is constructed.
  // Without `rows` the setter isn't called at all, which is the first of the cases that stay
  // closed.
  if (rows) common.setFeedbackData(rows);
  const fixture = TestBed.createComponent(FeedbackListComponent);
  await fixture.whenStable();
  return { page: fixture.nativeElement as HTMLElement, common, navigate, setEventlog };
}

it.each([
  ['nothing was handed over', undefined],
  ['only the app itself is asked about', [row('Platform')]],
  ['only managers are, whom the organisation asks nothing', [row('ELEARN', 'MANAGER')]],
])('stays closed when %s', async (_, rows) => {
  expect((await open(rows)).page.querySelector('[role=dialog]')).toBeNull();
});

it('is noted in the event log when it opens', async () => {
  const { setEventlog } = await open([row('ELEARN')]);
  // Compares the first four arguments of each call, joined by commas, and the order of the two
  // entries. Further arguments are left out of the comparison.
  expect(setEventlog.mock.calls.map((texts) => texts.slice(0, 4).join())).toEqual([
    'FEEDBACKLIST,FEEDBACK,FEEDBACKLISTGET,FEEDBACKLISTGET',
    'FEEDBACKLIST,FEEDBACK,FEEDBACKLISTGETPENDING,FEEDBACKLISTGET',
  ]);
});

it('is closed until the next sign-in', async () => {
  const { page, common, navigate } = await open([row('ELEARN')]);
  expect(page.querySelector('#FBPendingList')!.textContent).toContain('Fire');
  page.querySelector<HTMLElement>('.close')!.click();
  // `ListExit` sets this flag first, then writes the storage and navigates in the same run, so the
  // two checks below need no waiting of their own.
  await vi.waitFor(() => expect(common.isFeedbackShown).toBe(true));
  expect(localStorage.getItem('isFeedbackShown')).toBe('true');
  expect(navigate).toHaveBeenCalledWith(['index']);
});
