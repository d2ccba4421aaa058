// Rules of the contract that the client doesn't keep yet. An organisation asks for one by its name
// (`data: { rules: { ... } }`); once its cure has landed, "true" stands here, and then no line at all.
import { domainData } from './domain.ts';

export const rulesOf = domainData('rules', () => ({}) as Partial<typeof rules>);

const rules = {
  /** The switches are asked for with the build's credentials alone, at all times. */
  switchesByBuild: false,
  /** A device record names the organisation, also after a sign-out. */
  devicesNameDomain: false,
  /** Nobody asks for open feedback before the organisation is known. */
  feedbackWaits: false,
};

export const holds = (rule: keyof typeof rules, domain: Parameters<typeof rulesOf>[0]): boolean =>
  rulesOf(domain)[rule] ?? rules[rule];
