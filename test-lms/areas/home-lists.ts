import type { Calls } from '../call.ts';

/** The lists of the home pages: how somebody stands, courses, banners and ranks. */
export const homeLists: Calls = {};
