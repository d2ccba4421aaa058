/*
 * Drives the real form component against a mocked server, from loading the questions to sending
 * the answers. `show` wires the mocks, creates the component and waits until it has settled on a
 * form or a notice; `send` then clicks the submit button. Tests change what `read` or
 * `postFormDetails` gives before they call `show` or `send`.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, throwError } from 'rxjs';
import { CommonService, GlobalErrorHandler, LoggingService } from '@/appservices';
import { CourseCopy } from '@/offline/course-copy';
import { FeedbackFormService } from '@/core/learning/feedback/feedback-form-service';
import { FeedbackFormComponent } from './feedback-form.component';

const text = { Ref_FQ_ID: 1, Ref_CQM_ID: 10, Question: 'More?', QuestionType: 'Subjective' };
const form = [{ FeedbackForm: [{ ...text, IsMandatory: false }] }];
/**
 * A function, so it can serve as the mock implementation for reading as well as for posting.
 */
const offline = () => throwError(() => new Error('offline'));

const logError = vi.fn();
const renew = vi.fn(() => Promise.resolve());
const server = { getFormDetails: vi.fn(), postFormDetails: vi.fn() };
const read = vi.fn();

async function show(isFeedbackMandatory = '0') {
  // The component calls `getFormDetails` once and `retry` subscribes again to the same observable.
  // `defer` calls `read` at each subscription, which makes the tries countable.
  server.getFormDetails.mockReturnValue(defer(read));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideTranslateService(),
      { provide: FeedbackFormService, useValue: server },
      { provide: GlobalErrorHandler, useValue: { logError } },
      { provide: LoggingService, useValue: { setEventlog: vi.fn() } },
      { provide: CourseCopy, useValue: { renew } },
    ],
  });
  // Without a pending row, `load` asks the common service whether to split the form. Switched off,
  // the form goes out whole, in a single post.
  TestBed.inject(CommonService).setFeedbackSliptEnable(false);
  const fixture = TestBed.createComponent(FeedbackFormComponent);
  const complete = vi.fn();
  // Subscribed before the inputs are set, because a form without questions emits while it is still
  // loading.
  fixture.componentInstance.onFormSubmit.subscribe(complete);
  for (const [name, value] of Object.entries({ id: 5, feedbackFromID: 8, isFeedbackMandatory })) {
    fixture.componentRef.setInput(name, value);
  }
  const page = fixture.nativeElement as HTMLElement;
  const send = async () => {
    page.querySelector<HTMLElement>('.feedback_submit_btn')!.click();
    await fixture.whenStable();
  };
  // The three retries wait 100 ms each, so a failing load needs about 300 ms before its notice can
  // appear.
  await vi.waitFor(() => expect(page.querySelector('form, .none')).not.toBeNull());
  return { page, complete, send };
}

beforeEach(() => {
  // This empties the recorded calls only. `read` and `postFormDetails` are reset as well, since
  // tests give them behaviour of their own.
  vi.clearAllMocks();
  read.mockReset().mockReturnValue(of(form));
  server.postFormDetails.mockReset().mockReturnValue(of('Success'));
});

it('asks for the questions four times before it says that they did not come', async () => {
  read.mockImplementation(offline);
  const { page } = await show();
  expect(page.querySelector('[role=alert]')).not.toBeNull();
  // One first try and three retries make 4. The error is caught after the last of them, hence the
  // single log entry.
  expect(read).toHaveBeenCalledTimes(4);
  expect(logError).toHaveBeenCalledTimes(1);
});

it('a form without questions holds nobody up', async () => {
  read.mockReturnValue(of([]));
  // The "complete" comes from `load`, with nothing sent. It doesn't depend on the "1", which
  // matters only after sending.
  expect((await show('1')).complete).toHaveBeenCalledWith('complete');
});

it.each([
  ['a form that must be answered', '1', 1],
  ['any other', '0', 0],
])('after %s the page around it moves on or stays', async (_, mandatory, times) => {
  const { page, complete, send } = await show(mandatory);
  // The question is optional, so the empty form has no gap and goes out.
  await send();
  expect(page.querySelector('.thanks')).not.toBeNull();
  expect(complete).toHaveBeenCalledTimes(times);
  // A phone's stored course learns what the answers have opened.
  expect(renew).toHaveBeenCalledWith(5);
});

it('keeps what was typed when it could not be sent', async () => {
  // Only the first post fails; the second falls back to the "Success" set before each test.
  server.postFormDetails.mockImplementationOnce(offline);
  const { page, send } = await show();
  const field = page.querySelector('textarea')!;
  field.value = 'More films';
  field.dispatchEvent(new Event('input'));
  await send();
  // No translations are loaded, so the page shows the key itself.
  expect(page.querySelector('[role=alert]')!.textContent).toContain('ANSWERS_NOT_SENT');
  await send();
  expect(server.postFormDetails).toHaveBeenCalledTimes(2);
  const sent = server.postFormDetails.mock.lastCall as [{ answerText: string }];
  // `lastCall` is the second post, so the text has outlived the failure. The 10 is the question's
  // `Ref_CQM_ID`, not its `Ref_FQ_ID` of 1.
  expect(sent[0].answerText).toBe('10#More films#|');
});
