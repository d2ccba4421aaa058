import {
  compare,
  type ListRules,
  sortByName,
  StoredChoices,
} from '@/pages/shared/lists/lists.module';
import { isExpired } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

const statuses = { notAttempt: 'Not Started', failed: 'Failed', passed: 'Passed' };

/** How the topics page and the list narrow and sort assessments. */
export const assessFilters: ListRules<AssessmentRow> = {
  status: {
    name: 'status',
    text: 'STATUS',
    valueOf: ({ status }) => status,
    options: [
      { value: statuses.notAttempt, text: 'NOTSTARTED' },
      { value: statuses.failed, text: 'NOT_PASSED_YET' },
      { value: statuses.passed, text: 'PASSED' },
    ],
  },
  filters: [
    {
      name: 'availability',
      text: 'AVAILABILITY',
      valueOf: (row) => (isExpired(row) ? 'expired' : 'available'),
      options: [
        { value: 'available', text: 'AVAILABLE' },
        { value: 'expired', text: 'EXPIRED' },
      ],
      usual: ['available', 'expired'],
    },
  ],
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
export const storedAssessChoices = () => new StoredChoices('assessment_save_filter_obj', statuses);
