import { signal } from '@angular/core';
import type { Id } from '@/core/learning/courses/course-record';
import { isSame } from '@/wire/answers';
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

/** Who was there or not: the session, the user code, and the mark. */
export type Mark = readonly [timingId: Id, userCode: string, isPresent: boolean];

/** What a trainer has marked and not sent yet, for each session of a class by itself. */
export class AttendanceMarks {
  private readonly marks = signal<Marks>(new Map());
  /** Codes typed for people who are not on the list. */
  private readonly others = signal<ReadonlyMap<Id, readonly string[]>>(new Map());

  constructor(unsent: readonly Mark[] = []) {
    for (const [timingId, userCode, isPresent] of unsent) {
      this.addOtherUserForAttendence(timingId, userCode, undefined);
      this.onChangAttendence(timingId, userCode, isPresent);
    }
  }

  /**
   * By session and user code, the marks that the server lacks: somebody may have marked the same people from
   * elsewhere meanwhile.
   */
  pending(sessions: readonly AttendanceSessionRow[]): Marks {
    const hasServer = (timingId: Id, code: string) =>
      sessions
        .find(({ timing_ID }) => isSame(timing_ID, timingId))
        ?.attendances?.some((row) => row.userCode === code && isSettled(row));
    const open = [...this.marks()].map(([timingId, ofSession]): [Id, Map<string, boolean>] => [
      timingId,
      new Map([...ofSession].filter(([code]) => !hasServer(timingId, code))),
    ]);
    return new Map(open.filter(([, ofSession]) => ofSession.size > 0));
  }

  /** Undefined takes a mark back. */
  onChangAttendence(timingId: Id, userCode: string, isPresent: boolean | undefined): void {
    this.marks.update((before) => {
      const ofSession = new Map(before.get(timingId));
      if (isPresent === undefined) ofSession.delete(userCode);
      else ofSession.set(userCode, isPresent);
      return new Map(before).set(timingId, ofSession);
    });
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

const isSettled = ({ userAttendance }: AttendeeRow): boolean =>
  userAttendance === 'PRESENT' || userAttendance === 'ABSENT';

function attendeeOf(row: AttendeeRow, mark: boolean | undefined): Attendee {
  const { userCode, userName, userAttendance, userFeedback } = row;
  const isFinal = isSettled(row);
  const notGiven = userAttendance === 'PRESENT' ? 'NOTGIVEN' : 'NA';
  return {
    userCode,
    userName,
    isPresent: isFinal ? userAttendance === 'PRESENT' : mark,
    isSettled: isFinal,
    feedback: userFeedback === 'DONE' ? 'GIVEN' : notGiven,
  };
}
