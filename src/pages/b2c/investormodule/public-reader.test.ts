/*
 * Loads the categories and the public paths for one organisation, then for another whose calls
 * fail, and expects nothing of the first to remain.
 */
import { TestBed } from '@angular/core/testing';
import { enAppSession, EncryptedStorage } from '@/appservices';
import { of, throwError } from 'rxjs';
import { signIn } from '@/core/testing';
import { PublicCalls } from '@/pages/b2c/consumerservices/public-calls.exports';
import { Categories } from './header/categories';
import { PublicReader } from './public-reader';

it('nothing of an organisation is shown for the next one, also when that gives no answer', async () => {
  signIn();
  const rows = [{ CategoryID: 3, ParentCategory_ID: 0, Name: 'Funds' }];
  // Only domain '1' gets rows; any other one gets an error.
  const answer = (domainId: unknown) =>
    domainId === '1' ? of(rows) : throwError(() => new Error('down'));
  const calls = TestBed.inject(PublicCalls);
  vi.spyOn(calls, 'getCategory').mockImplementation(answer as never);
  vi.spyOn(calls, 'extenalgetLPListing').mockImplementation(answer as never);
  const categories = TestBed.inject(Categories);
  const reader = TestBed.inject(PublicReader);
  const load = () => Promise.all([categories.load(), reader.loadPaths()]);
  const shown = () => [categories.tree()?.length, reader.paths.value()?.length];

  await load();
  expect(shown()).toEqual([1, 1]);
  // Only the stored domain changes. The services stay the same instances, so rows left over from
  // the first load would show.
  TestBed.inject(EncryptedStorage).set(enAppSession.domainID, '2');
  await load();
  // Undefined, not 0: the values are gone rather than empty lists. The second load must also
  // settle without rejecting, or the test would end before this line.
  expect(shown()).toEqual([undefined, undefined]);
});
