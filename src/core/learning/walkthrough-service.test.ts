/*
 * Checks that a page decides about its tour by the learner's records of the same caption and
 * platform alone.
 */
import { tourState, type WalkthroughRecord } from './walkthrough-service';

const record = (caption: string, platform: 'WEB' | 'MOB', done: number): WalkthroughRecord => ({
  Walkthrough_Caption: caption,
  Platform: platform,
  IsWalkthroughDone: done,
});

describe('a guided tour', () => {
  // One finished record outweighs an unfinished one, in whatever order they come.
  it.each([
    ['has no record yet', [record('Other', 'WEB', 1), record('Home', 'MOB', 1)], 'unknown'],
    ['starts when it was never finished', [record('Home', 'WEB', 0)], 'start'],
    ['is over once finished', [record('Home', 'WEB', 0), record('Home', 'WEB', 1)], 'done'],
  ])('%s', (_, records, state) => expect(tourState(records, 'Home', 'WEB')).toBe(state));
});
