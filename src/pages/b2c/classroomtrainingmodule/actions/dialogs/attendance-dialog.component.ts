import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { NoticeComponent } from '@/ui/notice.component';
import { isSame } from '@/wire/answers';
import { localDay, ServerDatePipe } from '@/core/language/server-date';
import { ActionDialog } from './action-dialog';
import { AttendanceMarks, type Mark } from './attendance-marks';

/** The trainer marks who is there, session by session; days that are over only show it. */
@Component({
  selector: 'app-training-attendance',
  imports: [DialogComponent, IconButtonComponent, NoticeComponent, ServerDatePipe, TranslatePipe],
  templateUrl: './attendance-dialog.component.html',
  styleUrls: ['./people.css', './attendance-dialog.component.css'],
})
export class AttendanceDialogComponent extends ActionDialog {
  protected readonly sessions = this.training.sessions;
  protected readonly marks = new AttendanceMarks(this.marksLeft());
  protected readonly sessionIndex = signal(this.firstIndex());
  protected readonly session = computed(() => this.sessions[this.sessionIndex()]!);
  protected readonly list = this.asked(() =>
    this.actions.getUserListForMarkingAttendance(this.action, this.session().Timing_ID),
  );

  /** The session's place among all of the class, which the list's row doesn't know. */
  protected readonly place = computed(() => {
    const all = this.list.value() ?? [];
    const index = all.findIndex(({ timing_ID }) => isSame(timing_ID, this.session().Timing_ID));
    return { number: index + 1, all: all.length, row: all[index] };
  });
  protected readonly attendees = computed(() =>
    this.marks.attendees(this.session().Timing_ID, this.place().row),
  );
  protected readonly markedCount = computed(
    () => this.attendees().filter(({ isPresent }) => isPresent !== undefined).length,
  );
  /** Of all sessions: they go out together. */
  private readonly pending = computed(() => this.marks.pending(this.list.value() ?? []));
  protected readonly unsentMarks = computed(() =>
    [...this.pending()].flatMap(([timingId, ofSession]) =>
      [...ofSession].map(([code, isPresent]): Mark => [timingId, code, isPresent]),
    ),
  );
  protected readonly isOver = computed(() => this.session().lastDay < localDay());

  /** The field for somebody who is not on the list. */
  protected readonly tbActive = signal(false);
  protected readonly otherUserForAttendence = signal('');

  protected override unsent(): readonly Mark[] {
    return this.unsentMarks();
  }

  protected sessionChnage(step: -1 | 1): void {
    this.sessionIndex.update((index) => index + step);
    this.toggleTextField(false);
    void this.list.load();
  }

  /** Undefined for somebody who was marked by mistake. */
  protected onChangAttendence(userCode: string, isPresent: boolean | undefined): void {
    this.toggleTextField(false);
    this.marks.onChangAttendence(this.session().Timing_ID, userCode, isPresent);
  }

  protected toggleTextField(isOpen = !this.tbActive()): void {
    this.tbActive.set(isOpen);
    this.otherUserForAttendence.set('');
  }

  protected addOtherUserForAttendence(): void {
    const code = this.otherUserForAttendence().trim();
    this.marks.addOtherUserForAttendence(this.session().Timing_ID, code, this.place().row);
    this.otherUserForAttendence.set('');
  }

  protected async save(): Promise<void> {
    const result = await this.send(async () => {
      const isMarked = this.unsentMarks().length > 0;
      // What was marked from elsewhere meanwhile stays.
      if (isMarked) await this.list.again();
      if (isMarked && this.unsentMarks().length === 0) return 'refused';
      return this.actions.listofUsersForMarkingAttendance(this.action, this.pending());
    });
    if (this.unsentMarks().length === 0 || !['refused', 'failed'].includes(result)) return;
    // All marks but that of an unknown code count.
    if (result === 'refused') this.marks.clear();
    // What the server has now shows, also when only its answer got lost.
    await this.list.again();
  }

  /** After a time-out. A day that is over by then can't be marked any more. */
  private marksLeft(): Mark[] {
    const open = this.sessions.filter(({ lastDay }) => lastDay >= localDay());
    return ((this.action.unsent ?? []) as Mark[]).filter(([timingId]) =>
      open.some(({ Timing_ID }) => isSame(Timing_ID, timingId)),
    );
  }

  /** Today's session is the one to mark. */
  private firstIndex(): number {
    const today = localDay();
    const now = this.training.sessions.findIndex((one) => one.day <= today && today <= one.lastDay);
    return Math.max(0, now);
  }
}
