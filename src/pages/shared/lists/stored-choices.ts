import { inject } from '@angular/core';
import { EncryptedStorage } from '@/appservices';
import { readWord } from '@/wire/answers';
import type { Choices, ChoiceStore } from './list-view';

/** As topic and list pages store what the learner has chosen. */
interface StoredRecord {
  /** Which statuses to show, as the server writes them; empty for those that are not. */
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
  ['beginner', 'beginner_level_filter'],
  ['intermediate', 'intermediate_level_filter'],
  ['advanced', 'advanced_level_filter'],
] as const;
const dates = [
  ['available', 'availability_filter'],
  ['expired', 'expired_filter'],
] as const;

/**
 * Hands the choices of the filters "status", "level" and "availability" from a topics page down to
 * the list below it. `statuses`: not begun, begun and done, as the server writes them. Made where `inject` works.
 */
export class StoredChoices implements ChoiceStore {
  private readonly storage = inject(EncryptedStorage);

  constructor(
    private readonly key: string,
    private readonly statuses: readonly [string, string, string],
  ) {}

  read(): Choices | null {
    const stored = JSON.parse(this.storage.read(this.key) || 'null') as StoredRecord | null;
    if (!stored) return null;
    const on = <V>(choices: readonly (readonly [V, keyof StoredRecord])[]) =>
      choices.filter(([, name]) => stored[name]).map(([value]) => value);
    return {
      values: {
        status: [stored.notAttempt, stored.failed, stored.passed].map(readWord).filter(Boolean),
        level: on(levels),
        availability: on(dates),
      },
      order: stored.sortby_filter,
    };
  }

  write({ values, order }: Choices): void {
    const isOn = (filter: string, value: string) => values[filter]?.includes(value) ?? true;
    const [notAttempt, failed, passed] = this.statuses.map((status) =>
      values['status']?.includes(readWord(status)) ? status : '',
    ) as [string, string, string];
    const record: StoredRecord = {
      notAttempt,
      failed,
      passed,
      beginner_level_filter: isOn('level', 'beginner'),
      intermediate_level_filter: isOn('level', 'intermediate'),
      advanced_level_filter: isOn('level', 'advanced'),
      availability_filter: isOn('availability', 'available'),
      expired_filter: isOn('availability', 'expired'),
      sortby_filter: order,
      isNotStarted: !!notAttempt,
      isfailed: !!failed,
      isCompleted: !!passed,
    };
    this.storage.set(this.key, JSON.stringify(record));
  }
}
