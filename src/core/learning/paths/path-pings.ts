import { readText } from '@/wire/answers';
import { withQuery } from '../../server/query';
import { publicApi } from '../../server/tables/public-api';
import type { Id } from '../courses/course-record';

/** "LastAccessedDate": the learner was at the step. "Percentage": the server is to count the path anew. */
export type PathAction = 'LastAccessedDate' | 'Percentage';

/** The paths that lead through a course or a test, which come with commas between and behind them. */
export const pathsOf = ({ LearningPathIDs }: { LearningPathIDs?: unknown }): string[] =>
  readText(LearningPathIDs)
    .split(',')
    .map((id) => id.trim())
    .filter((id) => Number(id) > 0);

/** The call that tells a path of one of its steps; its body is empty. */
export const pathStatus = (
  domainId: Id,
  path: Id,
  Action: PathAction,
  ModuleName: string,
  Module_ID: Id,
): string =>
  withQuery(publicApi.lpStatus, {
    Ref_Domain_ID: domainId,
    Ref_LP_ID: path,
    Action,
    ModuleName,
    Module_ID,
  });

/** Lets paths know, wherever it was, that the learner was at one of their steps; the server counts it then. */
export async function tellPaths(
  post: (path: string, body: '') => Promise<unknown>,
  domainId: Id,
  paths: readonly Id[],
  ...step: [kind: string, id: Id]
): Promise<void> {
  for (const path of paths) {
    await post(pathStatus(domainId, path, 'LastAccessedDate', ...step), '');
    await post(pathStatus(domainId, path, 'Percentage', ...step), '');
  }
}
