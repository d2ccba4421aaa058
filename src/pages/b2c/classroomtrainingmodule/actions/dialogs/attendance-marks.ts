import { computed, signal } from '@angular/core';
import type { Id } from '@/core/learning/courses/course-record';
import type { AttendanceSessionRow, AttendeeRow } from '../../training-records';

type Marks = ReadonlyMap<Id, ReadonlyMap<string, boolean>>;

export interface Attendee {
  userCode: string;
  userName: string;
  /** Undefined for somebody not marked yet. */
  isPresent: boolean | undefined;
  /** The server has it: it stays as it is. */
  isSettled: boolean;
  /** A translation key. */
  feedback: 'GIVEN' | 'NOTGIVEN' | 'NA';
}

/** What a trainer has marked and not sent yet, for each session of a class by itself. */
export class AttendanceMarks {
  private readonly marks = signal<Marks>(new Map());
  /** Codes typed for people who are not on the list. */
  private readonly others = signal<ReadonlyMap<Id, readonly string[]>>(new Map());
  /** By session and user code, whether they were there. */
  readonly pending = this.marks.asReadonly();
  readonly isEmpty = computed(() => this.marks().size === 0);

  onChangAttendence(timingId: Id, userCode: string, isPresent: boolean): void {
    this.marks.update((before) =>
      new Map(before).set(timingId, new Map(before.get(timingId)).set(userCode, isPresent)),
    );
  }

  /** Somebody who is listed already, or a code that was typed twice, makes no second line. */
  addOtherUserForAttendence(
    timingId: Id,
    userCode: string,
    session: AttendanceSessionRow | undefined,
  ): void {
    const known = this.attendees(timingId, session).some((one) => one.userCode === userCode);
    if (known || !userCode) return;
    this.others.update((before) =>
      new Map(before).set(timingId, [...(before.get(timingId) ?? []), userCode]),
    );
  }

  attendees(timingId: Id, session: AttendanceSessionRow | undefined): Attendee[] {
    const marks = this.marks().get(timingId);
    const listed = session?.attendances ?? [];
    const codes = new Set(listed.map(({ userCode }) => userCode));
    const typed = (this.others().get(timingId) ?? []).filter((code) => !codes.has(code));
    return [
      ...listed.map((row) => attendeeOf(row, marks?.get(row.userCode))),
      ...typed.map((userCode) => ({
        userCode,
        userName: userCode,
        isPresent: marks?.get(userCode),
        isSettled: false,
        feedback: 'NA' as const,
      })),
    ];
  }

  /** The server has them. */
  clear(): void {
    this.marks.set(new Map());
    this.others.set(new Map());
  }
}

function attendeeOf(row: AttendeeRow, mark: boolean | undefined): Attendee {
  const { userCode, userName, userAttendance, userFeedback } = row;
  const isSettled = userAttendance === 'PRESENT' || userAttendance === 'ABSENT';
  const notGiven = userAttendance === 'PRESENT' ? 'NOTGIVEN' : 'NA';
  return {
    userCode,
    userName,
    isPresent: isSettled ? userAttendance === 'PRESENT' : mark,
    isSettled,
    feedback: userFeedback === 'DONE' ? 'GIVEN' : notGiven,
  };
}
