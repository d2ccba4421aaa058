import type { BreadcrumbEntry } from './breadcrumb-service';
import { moduleAddress } from './start-page';

/** What decides where the trail leads and whether it shows. */
export interface TrailSetting {
  admin: boolean;
  /** "b2b" or "b2c". */
  model: string;
  isCompleteVersion: string;
  topicStructure: string;
  /** The home page stands in for an address that is missing: "home" or "index". */
  home: string;
}

const segmentsOf = (path: string): string[] => path.split('/').filter(Boolean);

/** An organisation with one module and one topic has nowhere to go back to. */
export const hasNoTrail = (at: TrailSetting): boolean =>
  !at.admin &&
  at.isCompleteVersion === 'no' &&
  /^Single Topic Single (LI|Object)$/i.test(at.topicStructure);

export const isEndOfTrail = (trail: BreadcrumbEntry[], at: TrailSetting): boolean =>
  !at.admin &&
  at.isCompleteVersion === 'no' &&
  /^Single Topic Multiple (LI|Object)$/i.test(at.topicStructure) &&
  trail.length === 1;

export const areaOf = (at: TrailSetting): string => (at.admin ? 'admin' : at.model);

/** The address of a module's own page, as "b2b/elearn". */
export const rootAddress = (module: string, at: TrailSetting): string =>
  moduleAddress(areaOf(at), segmentsOf(module).length ? module : at.home);

/** The address of the trail's last page. Pages name theirs with or without the module's part. */
export function pageAddress(trail: BreadcrumbEntry[], at: TrailSetting): string[] {
  const page = trail.at(-1);
  if (!page?.url) return segmentsOf(rootAddress('', at));
  const module = at.admin ? '' : trail[0]?.rootmodule || page.rootmodule;
  return [...new Set([areaOf(at), ...segmentsOf(module), ...segmentsOf(page.url)])];
}
