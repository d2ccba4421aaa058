import type { Calls } from '../call.ts';

/** What a word finds. */
export const search: Calls = {};
