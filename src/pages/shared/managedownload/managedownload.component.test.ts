/*
 * Runs the downloads page against a store with two entries and holds the first deletion open, to
 * see that further clicks do nothing until it ends. The mocked `discard` waits for `gone`, so the
 * test decides when the deletion is over.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { DownloadQueue } from '@/offline/downloads/download-queue';
import type { DownloadManagerEntry } from '@/offline/store/records';
import { openPhone } from '@/offline/testing';
import { ManageDownloadComponent } from './managedownload.component';

afterEach(() => vi.restoreAllMocks());

/**
 * `Ref_UserId` has to match the signed-in learner, or the page would filter the entry out.
 */
const entry = (FolderName: string) =>
  ({ FolderName, FileName: FolderName, Module: 'Elearn', size: 5, Ref_UserId: 7 }) as unknown;

it('a download that is on its way out is deleted once, and no other one meanwhile', async () => {
  await openPhone({
    'downloadManager.json': [entry('fire-1'), entry('ice-1')] as DownloadManagerEntry[],
  });
  const asked = vi.spyOn(window, 'confirm').mockReturnValue(true);
  const gone = new Subject<void>();
  const discard = vi
    .spyOn(TestBed.inject(DownloadQueue), 'discard')
    .mockImplementation(() => firstValueFrom(gone));
  const page = TestBed.createComponent(ManageDownloadComponent);
  const buttons = () => page.nativeElement.querySelectorAll('li button') as HTMLButtonElement[];
  // The list is read asynchronously, so the buttons appear some time after the page is made.
  await vi.waitFor(async () => {
    await page.whenStable();
    expect(buttons()).toHaveLength(2);
  });

  buttons()[0]!.click();
  await vi.waitFor(() => expect(discard).toHaveBeenCalledTimes(1));
  buttons()[0]!.click();
  buttons()[1]!.click();
  await page.whenStable();
  // Still the one question from the first click: neither the same button nor the other one has
  // asked again.
  expect(asked).toHaveBeenCalledTimes(1);

  gone.next();
  await vi.waitFor(() => expect(page.nativeElement.querySelector('[aria-busy=true]')).toBeNull());
  await vi.waitFor(() => expect(document.activeElement?.tagName).toBe('H1'));
  // The mock removes nothing from the store, so both rows are still listed and the second button
  // can be used.
  buttons()[1]!.click();
  await vi.waitFor(() => expect(discard).toHaveBeenCalledTimes(2));
});
