import type { Id } from '@/core/learning/courses/course-record';
import { utcDateTime } from '@/wire/times';
import type { PointsRow } from './records';

/** Points that a learner has earned just now. */
export const pointsRow = (
  userId: Id,
  objectId: Id,
  domainId: Id,
  ModuleType: string,
  ModuleStatus: string,
): PointsRow => ({
  Ref_User_ID: Number(userId),
  Ref_Module_ID: Number(objectId),
  Ref_Domain_ID: Number(domainId),
  ModuleType,
  ModuleStatus,
  CREATED_DATETIME: utcDateTime(),
  IsSyn: '0',
});
