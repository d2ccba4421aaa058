/*
 * Checks that an organisation's switch decides both whether the download button is drawn and
 * whether the queue asks the network for anything. Each answer is signed in and loaded into
 * `CommonService` first, then the component is rendered, then the queue is called directly. The
 * expected number of buttons, 1 or 0, serves as the expected number of requests too.
 */
import { TestBed } from '@angular/core/testing';
import { CommonService } from '@/appservices';
import { signIn } from '@/core/testing';
import { providePhone } from '@/device/testing';
import type { Download } from '@/offline/downloads/download';
import { DownloadQueue } from '@/offline/downloads/download-queue';
import { TakeAlongComponent } from './take-along.component';

const download: Download = {
  kind: 'course',
  id: 5,
  name: 'Fire safety',
  type: 'SCORM Course',
  url: 'lms.example/Packages/5/package.zip',
  version: '1',
  Ref_UserId: 7,
  Ref_Domain_ID: 1,
};

it.each([
  ['Yes', 1],
  ['NO', 0],
])('an organisation that answers "%s" to downloads on phones', async (answer, buttons) => {
  signIn({
    switches: [['rbtAllowDataDownloadInMobileApp', answer]],
    providers: [providePhone({ appVersion: '7' })],
  });
  // The refused request ends the transfer at once, yet still counts as one that was asked for.
  const asked = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('down'));
  vi.spyOn(console, 'warn').mockReturnValue();
  const common = TestBed.inject(CommonService);
  common.init();
  // The component reads the flag from `CommonService`, so rendering has to wait until `init` has
  // brought it in.
  await vi.waitFor(() =>
    expect([common.version, common.DataDownloadOnMobile]).toEqual(['7', !!buttons]),
  );
  const fixture = TestBed.createComponent(TakeAlongComponent);
  fixture.componentRef.setInput('download', download);
  fixture.componentRef.setInput('isHere', false);
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelectorAll('button')).toHaveLength(buttons);
  // Called without the button, so with "NO" the queue itself must hold back.
  await TestBed.inject(DownloadQueue).downloadFileQueue(download);
  expect(asked).toHaveBeenCalledTimes(buttons);
});
