/** Why somebody needs a new password. */
export type Reason = 'forgotten' | 'change' | 'welcome mail';

export interface Road {
  reason: Reason;
  /** The page frame of a signed-in learner stands around the page. */
  inside: boolean;
}

/** The pages share their steps; the address tells them apart. */
export function roadOf(path: string): Road {
  const inside = /^\/b2[bc]\//.test(path);
  if (path.includes('/changepassword')) return { reason: 'change', inside };
  return { reason: path.includes('/setnewpassword/') ? 'welcome mail' : 'forgotten', inside };
}
