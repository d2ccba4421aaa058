// People who have signed in elsewhere: in their company's portal, or with its own sign-in server.
import type { Calls, Pages } from '../call.ts';

export const signOn: Calls = {};

export const signOnPages: Pages = {};
