import { isSame, rowsOf } from '@/wire/answers';
import { withQuery } from '../../server/query';
import { learningpath } from '../../server/tables/api-constant';
import type { Id } from '../courses/course-record';
import type { LearningPathRow } from './learning-path-service';
import { isExpired } from './path-end';

/**
 * Leaves out the learner's paths that have ended: what is done today must not complete them any more. As long as
 * the server doesn't say which those are, none is left out.
 */
export async function withoutEnded(
  paths: readonly string[],
  get: (path: string) => Promise<unknown>,
  domainId: Id,
): Promise<string[]> {
  if (paths.length === 0) return [];
  const list = get(withQuery(learningpath.b2clearningpath, { Ref_Domain_ID: domainId }));
  const rows = await list.then(rowsOf<LearningPathRow>).catch(() => []);
  const ended = rows.filter(({ ExpiryDate }) => isExpired(ExpiryDate));
  return paths.filter((path) => !ended.some(({ REF_LP_ID }) => isSame(REF_LP_ID, path)));
}
