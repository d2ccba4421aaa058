import {
  allChosen,
  availabilityFilter,
  compare,
  type ListRules,
  sortByName,
  statusFilter,
  StoredChoices,
} from '@/pages/shared/lists/lists.module';
import { isExpired } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

/** How the topics page and the list narrow and sort assessments. */
export const assessFilters: ListRules<AssessmentRow> = {
  status: statusFilter('test', ({ status }) => status),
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

/** The catalogue counts statuses, but shows all. */
export const assessCatalogueFilters: ListRules<AssessmentRow> = {
  ...assessFilters,
  onlyCounts: true,
};

/** Call it where `inject` works. */
export const storedAssessChoices = () => new StoredChoices('assessment_save_filter_obj');
