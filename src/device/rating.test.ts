import { TestBed } from '@angular/core/testing';
import { Device, type RatingPrompt } from './device';
import type { StandInDevice } from './stand-in/stand-in-device';
import { providePhone } from './testing';

const prompt: RatingPrompt = {
  appName: 'Learner',
  usesUntilPrompt: 2,
  storeId: 'app',
  title: 'Would you mind rating %@?',
  message: 'Thanks!',
  cancelButton: 'No, Thanks',
  laterButton: 'Remind Me Later',
  rateButton: 'Rate It Now',
  yesButton: 'Yes!',
  noButton: 'Not really',
  firstQuestion: 'Do you like using %@',
  feedbackQuestion: 'Mind giving us some feedback?',
  feedbackMail: 'team@test.example',
};

beforeAll(() => {
  // The test page knows the element but not how to show it.
  HTMLDialogElement.prototype.showModal ??= function (this: HTMLDialogElement) {
    this.open = true;
  };
  HTMLDialogElement.prototype.close ??= function (this: HTMLDialogElement, value = '') {
    // The value must be set before the event, because the close handler in rating.ts reads
    // returnValue.
    this.returnValue = value;
    this.dispatchEvent(new Event('close'));
  };
});

it.each([
  ['rates', ['Yes!', 'Rate It Now'], ['open store page app'], false],
  ['waits', ['Yes!', 'Remind Me Later'], [], true],
  ['refuses', ['Yes!', 'No, Thanks'], [], false],
  ['complains', ['Not really', 'Yes!'], ['open mailto:team@test.example'], false],
])('asks a person who %s no more often than that wants it', async (_, answers, opened, again) => {
  TestBed.configureTestingModule({ providers: [providePhone()] });
  const device = TestBed.inject(Device) as StandInDevice;
  const titles: (string | null)[] = [];
  const use = async () => {
    const left = [...answers];
    let done = false;
    void device.person.askForRating(prompt).then(() => (done = true));
    // waitFor repeats this until nothing throws. Each pass presses at most one button, then fails
    // on the last line until the questions are over; with no answers left, no button matches.
    await vi.waitFor(() => {
      const dialog = document.querySelector('dialog');
      const button = [...(dialog?.querySelectorAll('button') ?? [])].find(
        ({ textContent }) => textContent === left[0],
      );
      if (button) {
        titles.push(dialog!.querySelector('h2')!.textContent);
        left.shift();
        button.click();
      }
      expect(done).toBe(true);
    });
  };

  await use();
  expect(titles).toEqual([]);
  await use();
  expect(titles[0]).toBe('Do you like using Learner');
  expect(device.control.asked).toEqual(opened);

  // Only titles from the next two uses count now. After "Remind Me Later" the count restarts at 0,
  // so the fourth use is its second and asks again.
  titles.length = 0;
  await use();
  await use();
  expect(titles.length > 0).toBe(again);
});
