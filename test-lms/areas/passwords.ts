// Forgotten, changed and first passwords.
import type { Calls } from '../call.ts';

export const passwords: Calls = {};
