/*
 * Tests PlatformFeedback on fake timers, so its clock of one second moves when a test calls
 * seconds(). start() builds the component with a faked form service and, unless told otherwise, a
 * known organisation. The tests then let time pass, change the address or the sign-in state in
 * storage, and look at whether the forms show. The server's list is the shared variable remaining,
 * which beforeEach sets and a test may replace before or after start().
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, throwError } from 'rxjs';
import { CommonService, enAppSession, EncryptedStorage, GlobalErrorHandler } from '@/appservices';
import { FeedbackFormService } from '@/core/learning/feedback/feedback-form-service';
import { PlatformFeedback } from './platform-feedback';

/**
 * An entry the component will ask about: moduleType Platform and FeedbackType USER both have to
 * match. Delays go into more, in minutes.
 */
const entry = (id: number, more = {}) => ({
  moduleType: 'Platform',
  FeedbackType: 'USER',
  feedback_FromID: id,
  ManagerFeedBackID: 0,
  module_ID: 1,
  ...more,
});
/**
 * The single question is not mandatory, so a form can be sent without an answer.
 */
const form = [
  {
    FeedbackForm: [
      {
        Ref_FQ_ID: 1,
        Ref_CQM_ID: 1,
        Question: 'More?',
        QuestionType: 'Subjective',
        IsMandatory: false,
      },
    ],
  },
];

let remaining: object[];
let server: {
  getFeedbackData: ReturnType<typeof vi.fn>;
  postFormDetails: ReturnType<typeof vi.fn>;
};

function start(isLoaded = true) {
  // defer reads remaining at each request, not when the mock is built, so a list assigned later
  // counts.
  server = {
    getFeedbackData: vi.fn(() => defer(() => of(remaining))),
    postFormDetails: vi.fn(() => of(true)),
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideTranslateService(),
      { provide: FeedbackFormService, useValue: { ...server, getFormDetails: () => of(form) } },
      { provide: GlobalErrorHandler, useValue: { logError: vi.fn() } },
    ],
  });
  const storage = TestBed.inject(EncryptedStorage);
  const organisation = [[{ SwitchKey: 'rbtBusinessModel', SwitchName: '', SwitchValue: 'b2b' }]];
  // Until this has run, the component waits for the organisation's id and sends no request. A test
  // may call it late, or again after emptying the storage.
  const load = () => {
    storage.set(enAppSession.domainID, 7);
    storage.set(enAppSession.DomainObject, JSON.stringify(organisation));
    TestBed.inject(CommonService).announceDomain();
  };
  if (isLoaded) load();
  const page = TestBed.createComponent(PlatformFeedback).componentInstance;
  // The async variant also lets promises settle between the timers, which the component's chains
  // of awaits need.
  const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);
  return { page, seconds, load, isShown: page.isplatformFeedbackVisible };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  localStorage.clear();
  history.replaceState(null, '', '/b2b/index');
  // The ELEARN entry must be ignored: if it counted, its one minute would come first and the forms
  // would show after 60 seconds instead of 120.
  remaining = [
    { moduleType: 'ELEARN', appearAfter: 1 },
    entry(5, { appearAfter: 2, disappearAfter: 1 }),
  ];
});
afterEach(() => {
  vi.useRealTimers();
  document.body.className = '';
});

// Of 120 seconds, 60 pass, the 600 at /login do not count, and 59 more leave one. Once shown, the
// forms stay for 60 untouched ticks, as disappearAfter is 1 minute.
it('shows after two minutes on ordinary pages, and goes when nobody answers', async () => {
  const { seconds, isShown } = start();
  await seconds(60);
  history.replaceState(null, '', '/login');
  await seconds(600);
  history.replaceState(null, '', '/b2b/index');
  await seconds(59);
  expect(isShown()).toBe(false);
  await seconds(1);
  expect(isShown()).toBe(true);
  await seconds(59);
  expect(isShown()).toBe(true);
  await seconds(1);
  expect(isShown()).toBe(false);
});

it('stays for whoever begins to answer, and waits for another dialog to close', async () => {
  // With no appearAfter the wait is 0 seconds, so the open dialog alone holds the forms back.
  remaining = [entry(5, { disappearAfter: 1 })];
  document.body.className = 'modal-open';
  const { page, seconds, isShown } = start();
  await seconds(5);
  expect(isShown()).toBe(false);
  document.body.className = '';
  await seconds(1);
  expect(isShown()).toBe(true);
  page.touch();
  await seconds(600);
  expect(isShown()).toBe(true);
});

it('asks a visitor who signs in as a learner, by the list of their own', async () => {
  remaining = [entry(5)];
  const { seconds, isShown } = start();
  await seconds(1);
  expect(isShown()).toBe(true);
  // The next tick notices the sign-in, hides the forms and asks again. The empty list then leaves
  // nothing to show, hence two requests in all.
  remaining = [];
  TestBed.inject(EncryptedStorage).set(enAppSession.hasLoggedIn, true);
  await seconds(1);
  expect(isShown()).toBe(false);
  await seconds(60);
  expect(isShown()).toBe(false);
  expect(server.getFeedbackData).toHaveBeenCalledTimes(2);
});

it('forgets what a learner was to be asked when they sign out', async () => {
  remaining = [entry(5, { appearAfter: 1 })];
  const { seconds, isShown, load } = start();
  const storage = TestBed.inject(EncryptedStorage);
  storage.set(enAppSession.hasLoggedIn, true);
  await seconds(30);
  // This removes the organisation along with the sign-in, so load() has to put it back.
  storage.clear();
  load();
  await seconds(120);
  expect(isShown()).toBe(false);
  storage.set(enAppSession.hasLoggedIn, true);
  // The first of these ticks notices the sign-in and asks the server; the 60 seconds count from
  // the second tick, so two are still left after 59.
  await seconds(59);
  expect(isShown()).toBe(false);
  await seconds(2);
  expect(isShown()).toBe(true);
  expect(server.getFeedbackData).toHaveBeenCalledTimes(3);
});

it('keeps what could not be sent, and closes after the last form', async () => {
  remaining = [entry(5), entry(6)];
  const { page, seconds, isShown } = start();
  await seconds(1);
  // Fails one attempt; the next gets the mock's usual answer.
  server.postFormDetails.mockReturnValueOnce(throwError(() => new Error('offline')));
  const [first, second] = page.platFormFeedbackData();
  await page.submitFeedback(first!);
  expect(page.platFormFeedbackData()).toMatchObject([
    { problem: 'ANSWERS_NOT_SENT', isSending: false },
    { problem: null },
  ]);
  // The signal holds a newer object for this form by now. Sending the old one still works because
  // forms are matched by their source.
  await page.submitFeedback(first!);
  expect(page.platFormFeedbackData()).toHaveLength(1);
  await seconds(2);
  expect(isShown()).toBe(true);
  // Not awaited: the method waits 1.5 seconds before it closes the dialog, and the fake clock has
  // to be moved for that to end.
  void page.submitFeedback(second!);
  await seconds(2);
  expect(isShown()).toBe(false);
});

it('asks for an organisation that is known, and waits for it', async () => {
  const { seconds, load } = start(false);
  await seconds(5);
  expect(server.getFeedbackData).not.toHaveBeenCalled();
  load();
  // Moves no time but lets the pending promises settle. The request begun at the start goes on,
  // and the id stored as 7 arrives as text.
  await seconds(0);
  expect(server.getFeedbackData.mock.calls).toEqual([['7', 'ALL', 'REMAINING']]);
});

// The request stays due on such pages, so the first tick on an ordinary page sends it.
it.each(['/404', '/managepassword/changepassword'])('asks nothing while at %s', async (page) => {
  history.replaceState(null, '', page);
  const { seconds } = start();
  await seconds(5);
  expect(server.getFeedbackData).not.toHaveBeenCalled();
  history.replaceState(null, '', '/b2caboutus');
  await seconds(1);
  expect(server.getFeedbackData).toHaveBeenCalledOnce();
});

it('gives up after three more tries', async () => {
  const { page, seconds } = start();
  await seconds(0);
  server.getFeedbackData.mockReturnValue(throwError(() => new Error('down')));
  // Forgets the successful first request. The failing call and its three retries then make four.
  server.getFeedbackData.mockClear();
  void page.getPlatformRating();
  await seconds(60);
  expect(server.getFeedbackData).toHaveBeenCalledTimes(4);
});
