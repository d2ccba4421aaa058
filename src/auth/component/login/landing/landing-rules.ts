export interface ModuleEntry {
  path: string;
}

export interface LandingFacts {
  /** The learner's modules as stored at sign-in, and as the server gives them now. */
  stored: ModuleEntry[];
  fresh: ModuleEntry[];
  /** The route that a deep link left for this sign-in; null when there was no link. */
  deepLink: string[] | null;
  /** The address that the learner asked for before signing in. */
  asked: string;
  returnUrl: string;
  /** Where a visitor of the experience interface was before signing in, with its area. */
  shoppingPage: string;
}

export interface LandingChoice {
  route: string[];
  used?: 'deeplinkReturnURL' | 'redirectUrl';
}

/** Which page a learner sees first. */
export function chooseLanding(facts: LandingFacts): LandingChoice {
  const { stored, fresh, deepLink, asked, returnUrl, shoppingPage } = facts;
  if (fresh.length && deepLink?.length) return { route: deepLink, used: 'deeplinkReturnURL' };
  const first = fresh[0]?.path ?? stored[0]?.path ?? returnUrl;
  const target = stored.length ? first : shoppingPage || first;
  if (fresh.length && deepLink) return { route: [target] };
  return asked ? { route: asked.split('/'), used: 'redirectUrl' } : { route: [target] };
}
