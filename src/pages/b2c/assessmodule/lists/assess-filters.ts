/*
 * Tells the shared topic lists what to read from an assessment: status, whether it has expired,
 * and start date.
 */
import { availabilityFilter, statusFilter, topicRules } from '@/pages/shared/lists/lists.module';
import { isExpired } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

export const assessFilters = topicRules<AssessmentRow>(
  statusFilter('test', ({ status }) => status),
  [availabilityFilter(isExpired)],
  ({ startDate }) => startDate,
);
