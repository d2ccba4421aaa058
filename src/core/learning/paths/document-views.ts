import { withQuery } from '../../server/query';
import { learningpath } from '../../server/tables/api-constant';
import type { Id } from '../courses/course-record';

/**
 * The call that counts that somebody has opened a reference document; its body is empty. `Ref_Step_ID` is the step's
 * module, 0 for the path's own.
 */
export const documentViewed = (
  Ref_Domain_ID: Id,
  Ref_LP_ID: Id,
  Ref_Step_ID: Id,
  Ref_Document_ID: Id,
  ReferenceUrl: string,
): string =>
  withQuery(learningpath.DocumentViewCount, {
    Ref_Domain_ID,
    Ref_LP_ID,
    Ref_Step_ID,
    Ref_Document_ID,
    ReferenceUrl,
  });
