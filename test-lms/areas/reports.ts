// How a learner, and a manager's team, do.
import type { Calls } from '../call.ts';

export const reports: Calls = {};
