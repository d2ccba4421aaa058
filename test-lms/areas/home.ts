import type { Calls } from '../call.ts';

/** What the home page asks for. */
export const home: Calls = {};
