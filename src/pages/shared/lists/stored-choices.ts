import { inject } from '@angular/core';
import { EncryptedStorage } from '@/appservices';
import type { Choices, ChoiceStore } from './list-view';

/** As topic and list pages store what the learner has chosen. */
interface StoredRecord {
  /** The status to show, or empty: one for each of the three boxes. */
  notAttempt: string;
  failed: string;
  passed: string;
  beginner_level_filter: boolean;
  intermediate_level_filter: boolean;
  advanced_level_filter: boolean;
  availability_filter: boolean;
  expired_filter: boolean;
  sortby_filter: string;
  isNotStarted?: boolean;
  isfailed?: boolean;
  isCompleted?: boolean;
}

const levels = [
  ['Beginner', 'beginner_level_filter'],
  ['Intermediate', 'intermediate_level_filter'],
  ['Advanced', 'advanced_level_filter'],
] as const;
const dates = [
  ['available', 'availability_filter'],
  ['expired', 'expired_filter'],
] as const;

/**
 * Hands the choices of the filters "status", "level" and "availability" from a topics page down to
 * the list below it. `statuses` are the area's three, in the order of the record. Made where
 * `inject` works.
 */
export class StoredChoices implements ChoiceStore {
  private readonly storage = inject(EncryptedStorage);

  constructor(
    private readonly key: string,
    private readonly statuses: Pick<StoredRecord, 'notAttempt' | 'failed' | 'passed'>,
  ) {}

  read(): Choices | null {
    const stored = JSON.parse(this.storage.read(this.key) || 'null') as StoredRecord | null;
    if (!stored) return null;
    const on = <V>(choices: readonly (readonly [V, keyof StoredRecord])[]) =>
      choices.filter(([, name]) => stored[name]).map(([value]) => value);
    return {
      values: {
        status: [stored.notAttempt, stored.failed, stored.passed].filter(Boolean),
        level: on(levels),
        availability: on(dates),
      },
      order: stored.sortby_filter,
    };
  }

  write({ values, order }: Choices): void {
    const { notAttempt, failed, passed } = this.statuses;
    const isOn = (filter: string, value: string) => values[filter]?.includes(value) ?? true;
    const isWanted = (status: string) => !!values['status']?.includes(status);
    const record: StoredRecord = {
      notAttempt: isWanted(notAttempt) ? notAttempt : '',
      failed: isWanted(failed) ? failed : '',
      passed: isWanted(passed) ? passed : '',
      beginner_level_filter: isOn('level', 'Beginner'),
      intermediate_level_filter: isOn('level', 'Intermediate'),
      advanced_level_filter: isOn('level', 'Advanced'),
      availability_filter: isOn('availability', 'available'),
      expired_filter: isOn('availability', 'expired'),
      sortby_filter: order,
      isNotStarted: isWanted(notAttempt),
      isfailed: isWanted(failed),
      isCompleted: isWanted(passed),
    };
    this.storage.set(this.key, JSON.stringify(record));
  }
}
