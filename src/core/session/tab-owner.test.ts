/*
 * Walks the tab through a run of owners: takeTab answers true only where another owner, or the "?"
 * of expectOwner, was kept before.
 */
import { expectOwner, takeTab } from './tab-owner';

beforeEach(() => sessionStorage.clear());

it('a tab knows when its session has become another’s', () => {
  expect(takeTab('1:ann')).toBe(false);
  expect(takeTab('1:ann')).toBe(false);
  expect(takeTab('1:bert')).toBe(true);
  expect(takeTab('')).toBe(false);
  expect(takeTab('1:ann')).toBe(false);
});

it('whoever was about to sign in hears who has come before them', () => {
  expectOwner();
  expect(takeTab('1:bert')).toBe(true);
});
