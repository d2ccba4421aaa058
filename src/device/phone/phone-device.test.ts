/*
 * Starts push on a PhoneDevice with a faked Cordova bridge and checks what reaches the native
 * side.
 */
import { TestBed } from '@angular/core/testing';
import * as oneSignal from 'onesignal-cordova-plugin';
import { PhoneDevice } from './phone-device';
import type { PhoneFiles } from './phone-files';

it('reaches the push service where its plugin puts it on a phone', async () => {
  const exec = vi.fn();
  // The shell makes a global of the plugin's module, too.
  Object.assign(window, { cordova: { exec }, OneSignal: oneSignal });
  const { push } = TestBed.runInInjectionContext(() => new PhoneDevice({} as PhoneFiles, 'wifi'));
  await push.start('push app');
  // The first two arguments of exec are callbacks; service, action and arguments remain to
  // compare.
  expect(exec.mock.calls.map(([, , ...call]) => call)).toContainEqual([
    'OneSignalPush',
    'init',
    ['push app'],
  ]);
});
