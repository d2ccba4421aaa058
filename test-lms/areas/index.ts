import type { Calls } from '../call.ts';
import { frame } from './frame.ts';
import { log } from './log.ts';
import { notifications } from './notifications.ts';
import { signIn } from './sign-in.ts';
import { startUp } from './start-up.ts';

/** Every area's calls. */
export const calls: Calls = {
  ...startUp,
  ...signIn,
  ...frame,
  ...notifications,
  ...log,
};
