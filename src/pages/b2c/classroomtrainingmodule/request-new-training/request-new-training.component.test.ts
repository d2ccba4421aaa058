/*
 * Uses the request form as a learner would, by typing, choosing files and submitting, with a
 * prepared file store and prepared answers. The tests then compare what was posted and what the
 * page shows after missing texts, a refused file, a success and two kinds of failure.
 */
import { TestBed } from '@angular/core/testing';
import { FileRefused, FileStore } from '@/core/server/file-store';
import { signIn } from '@/core/testing';
import { RequestNewTrainingComponent } from './request-new-training.component';
import { RequestNewTrainingService } from './request-new-training-service';

async function open(answers: Record<string, unknown> = {}) {
  // Without a file the path is empty, which is what the request then carries.
  const save = vi.fn((file: File | null) => Promise.resolve(file ? '/Uploads/plan.txt' : ''));
  const { asked } = signIn({
    session: { UserAccountID: '7' },
    answers,
    providers: [RequestNewTrainingService, { provide: FileStore, useValue: { save } }],
  });
  const fixture = TestBed.createComponent(RequestNewTrainingComponent);
  const page = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  const type = (selector: string, value: string) => {
    const field = page.querySelector<HTMLInputElement>(selector)!;
    field.value = value;
    // Setting a value from a script fires no event, so the form has to be told.
    field.dispatchEvent(new Event('input'));
  };
  const choose = (name: string, mime: string) => {
    const field = page.querySelector<HTMLInputElement>('[type=file]')!;
    const files = [new File(['x'], name, { type: mime })];
    // A plain array can't be assigned to the files of an input, so the property is defined anew;
    // `configurable` lets a second choice replace the first.
    Object.defineProperty(field, 'files', { value: files, configurable: true });
    field.dispatchEvent(new Event('change'));
  };
  const send = async () => {
    page.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
    // The timer lets the chain of upload and request finish before the page is awaited.
    await new Promise((resolve) => setTimeout(resolve));
    await fixture.whenStable();
  };
  const fill = async () => {
    type('app-field input', 'A class on pumps');
    // A single space counts as text: the form asks only that the field isn't empty, and sends it
    // untrimmed.
    type('textarea', ' ');
    await fixture.whenStable();
  };
  const sent = () =>
    asked('RequestNewTraining').map(({ body }) => body as { RequestFilePath: string });
  return { answers, choose, fill, page, save, send, sent };
}

it('asks for both texts before it sends anything', async () => {
  const { page, send, sent } = await open();
  await send();
  expect(page.querySelectorAll('.why')).toHaveLength(2);
  expect(sent()).toEqual([]);
});

it('sends the last file that was allowed, and the next request without it', async () => {
  const { choose, fill, page, save, send, sent } = await open();
  await fill();
  choose('plan.txt', 'text/plain');
  // The image is refused, and the refusal leaves the text file in place.
  choose('plan.bmp', 'image/bmp');
  await send();
  expect(save.mock.calls[0]![0]!.name).toBe('plan.txt');
  // Success has emptied the fields, so they are filled again; no file is chosen, hence the empty
  // path in the second request.
  await fill();
  await send();
  expect(sent()).toEqual([
    {
      RequestFilePath: '/Uploads/plan.txt',
      RequestMessage: 'A class on pumps',
      DescriptionMessage: ' ',
      DomainID: '1',
      Ref_User_ID: '7',
    },
    expect.objectContaining({ RequestFilePath: '' }),
  ]);
  expect(page.querySelector('textarea')!.value).toBe('');
});

it('keeps everything after a failure, so that one press sends it again', async () => {
  const { answers, choose, fill, page, save, send, sent } = await open({
    RequestNewTraining: new Error('offline'),
  });
  await fill();
  choose('plan.txt', 'text/plain');
  // Fails once only; later calls fall back to the store's usual answer.
  save.mockRejectedValueOnce(new FileRefused('The store is full.'));
  await send();
  expect(page.querySelector('[role=alert]')!.textContent).toContain('The store is full.');
  // A failed upload ends the attempt before anything is posted.
  expect(sent()).toEqual([]);
  await send();
  expect(page.querySelector('[role=alert]')!.textContent).toContain('REQUEST_NOT_SENT');
  answers['RequestNewTraining'] = 'Success';
  await send();
  // The failed request and the one that succeeded both count, and each carries the path of a fresh
  // upload.
  expect(sent().map(({ RequestFilePath }) => RequestFilePath)).toEqual([
    '/Uploads/plan.txt',
    '/Uploads/plan.txt',
  ]);
});
