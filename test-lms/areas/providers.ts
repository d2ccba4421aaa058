// Accounts with outside providers, and a page that stands for all of them.
import type { Calls, Pages } from '../call.ts';

export const providers: Calls = {};

export const providerPages: Pages = {};
