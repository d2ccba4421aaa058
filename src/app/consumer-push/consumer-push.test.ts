import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { of, throwError } from 'rxjs';
import { ApiService, EncryptedStorage, MultiTenancy, NavigationService } from '@/appservices';
import { type CloudMessage, Device } from '@/device/device';
import type { StandInDevice } from '@/device/stand-in/stand-in-device';
import { providePhone } from '@/device/testing';
import { environment } from '@/environments/environment';
import { ConsumerPush } from './consumer-push';

let reports: unknown[];
let opened: string[][];

function start() {
  TestBed.configureTestingModule({
    providers: [provideRouter([]), provideTranslateService(), providePhone()],
  });
  // The mock counts its own calls through the length of `reports`, so a test can make the service
  // fail by lengthening the array beforehand.
  vi.spyOn(TestBed.inject(ApiService), 'postExternal').mockImplementation((address, body) => {
    reports.push([address, body]);
    return reports.length > 8 ? throwError(() => new Error('down')) : of({} as never);
  });
  vi.spyOn(TestBed.inject(NavigationService), 'navigate').mockImplementation((segments) => {
    opened.push(segments);
  });
  const page = TestBed.createComponent(ConsumerPush).componentInstance;
  const { control } = TestBed.inject(Device) as StandInDevice;
  // Without a payload the spread adds nothing, so the message has no `customPayload` key at all.
  const send = async (message: Partial<CloudMessage>, payload?: object) => {
    control.sendCloudMessage({
      messageType: 'notification',
      ...message,
      ...(payload && { customPayload: JSON.stringify(payload) }),
    });
    // A timer fires after the pending promise callbacks have run, so the mocked report and the
    // navigation behind it are done when `send` resolves.
    await new Promise((resolve) => setTimeout(resolve));
  };
  return { page, send };
}

beforeEach(() => {
  localStorage.clear();
  reports = [];
  opened = [];
  environment.outsideServices.engagement = 'https://engage.test';
});
// `environment` is one object for the whole run, so the address is taken out again.
afterEach(() => (environment.outsideServices.engagement = ''));

const screen = 'elearn/details/123';

it('opens the page of a tapped message, its record id enciphered, once the message is reported', async () => {
  const { page, send } = start();
  await send({ tap: 'background' }, { messageId: 'm1', screen });
  expect(reports).toEqual([
    ['https://engage.test/engage/mobile/trackNotification', 'authKey=&messageId=m1'],
  ]);
  const [first, second, id] = opened[0]!;
  expect([first, second]).toEqual(['elearn', 'details']);
  // The id is compared after deciphering, so the test doesn't depend on how the enciphered text
  // looks.
  expect(TestBed.inject(EncryptedStorage).decrypt(id!)).toBe('123');
  expect(localStorage.getItem('notificationURL')).toBe(opened[0]!.join(','));
  expect(page.notificationarray()).toEqual([]);
});

it.each([
  ['with a page: reported when the learner opens it', { messageId: 'm', screen }, 0],
  ['without one: reported at once', { messageId: 'm', screen: ' null ' }, 1],
  ['without a payload: never reported', undefined, 0],
])('lists what arrives while the app is open, %s', async (_, payload, reported) => {
  const { page, send } = start();
  await send({}, payload);
  // All three cases list the message and open the dialog. " null " is trimmed and counts as no
  // page, so that message is reported at once, while a real page waits for the button.
  expect(page.notificationarray()).toHaveLength(1);
  expect(page.isOpen()).toBe(true);
  expect(reports).toHaveLength(reported);
  expect(opened).toEqual([]);
  // A message type other than "notification" and "data" is dropped before it reaches the list.
  await send({ messageType: 'survey' });
  expect(page.notificationarray()).toHaveLength(1);
});

it('builds the learning paths afresh when a message leads there', async () => {
  const { page, send } = start();
  TestBed.inject(MultiTenancy).currentDomainModel = 'b2c';
  // The route of the detour isn't registered here, so the router's own `navigate` is replaced as
  // well.
  const passed = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  await send({}, { messageId: 'm', screen: 'learningpath' });
  await page.pageredirectionbyNotification(page.notificationarray()[0]!.customPayload);
  expect(passed).toHaveBeenCalledWith(['b2c', 'clearhistory']);
  expect(opened).toEqual([['learningpath']]);
  expect([page.isOpen(), page.notificationarray().length]).toEqual([false, 0]);
});

it('leaves a message listed whose report fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { page, send } = start();
  // The next report makes the length 9, which is more than 8, so the mocked service answers with
  // an error.
  reports.length = 8;
  await send({ tap: 'background' }, { messageId: 'm', screen });
  expect(opened).toEqual([]);
  expect(page.notificationarray()).toHaveLength(1);
});
