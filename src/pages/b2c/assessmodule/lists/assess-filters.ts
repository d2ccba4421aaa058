import {
  allChosen,
  availabilityFilter,
  compare,
  type ListRules,
  sortByName,
  statusFilter,
} from '@/pages/shared/lists/lists.module';
import { isExpired, statusOf } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

/** How the topics page and the list narrow and sort assessments. */
export const assessFilters: ListRules<AssessmentRow> = {
  idOf: ({ id }) => id,
  status: statusFilter('test', statusOf),
  filters: [allChosen(availabilityFilter(isExpired))],
  orders: [
    { name: 'ALHABETIC', text: 'ALPHABETIC', sort: (rows) => sortByName(rows, ({ name }) => name) },
    {
      name: 'LATESTADDEDCOURSE',
      text: 'LATESTADDEDCOURSE',
      sort: (rows) =>
        rows.sort((one, other) => compare(other.startDate ?? '', one.startDate ?? '')),
    },
  ],
};
