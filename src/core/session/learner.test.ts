/*
 * Follows a learner's picture from the session's path to what a page draws. `read` makes the whole
 * address, which `face` and `picture` share while there is a network; without one, `face` leads to
 * the copy on the phone.
 */
import { TestBed } from '@angular/core/testing';
import { Device } from '@/device/device';
import { providePhone } from '@/device/testing';
import { CommonService } from '../common/common-service';
import { FileManagerService } from '../files/file-manager-service';
import { signIn } from '../testing';
import { Learner } from './learner';

it('has a face on a phone without a network, too', async () => {
  signIn({
    session: { UserPhoto: '/Uploads/my face.png', domainUrl: 'https://acme.test' },
    providers: [providePhone()],
  });
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('png'));
  const learner = TestBed.inject(Learner);
  learner.read();
  const address = 'https://acme.test/Uploads/my face.png';
  expect([learner.face(), learner.picture()]).toEqual([address, address]);
  // The copy has to be stored before the network goes. `face` was already computed above, so it
  // must also notice the change.
  await TestBed.inject(FileManagerService).offlineImagesStore(address, 'commonImages');
  TestBed.inject(CommonService).isOnline = false;
  expect(await TestBed.inject(Device).files.readText(learner.face())).toBe('png');
  expect(learner.picture()).toBe(address);
  // An empty path leaves no address, and `face` then stays empty without looking for a copy.
  learner.show('');
  expect(learner.face()).toBe('');
});
