import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogComponent } from '@/ui/dialog.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { NoticeComponent } from '@/ui/notice.component';
import { isSame } from '@/wire/answers';
import { localDay, ServerDatePipe } from '@/core/language/server-date';
import { ActionDialog } from './action-dialog';
import { AttendanceMarks } from './attendance-marks';

/** The trainer marks who is there, session by session; days that are over only show it. */
@Component({
  selector: 'app-training-attendance',
  imports: [DialogComponent, IconButtonComponent, NoticeComponent, ServerDatePipe, TranslatePipe],
  templateUrl: './attendance-dialog.component.html',
  styleUrls: ['./people.css', './attendance-dialog.component.css'],
})
export class AttendanceDialogComponent extends ActionDialog {
  protected readonly marks = new AttendanceMarks();
  protected readonly sessions = this.training.sessions;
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
  protected readonly isOver = computed(() => this.session().lastDay < localDay());

  /** The field for somebody who is not on the list. */
  protected readonly tbActive = signal(false);
  protected readonly otherUserForAttendence = signal('');

  protected sessionChnage(step: -1 | 1): void {
    this.sessionIndex.update((index) => index + step);
    this.toggleTextField(false);
    void this.list.load();
  }

  protected onChangAttendence(userCode: string, isPresent: boolean): void {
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
    const result = await this.send(() =>
      this.actions.listofUsersForMarkingAttendance(this.action, this.marks.pending()),
    );
    if (result !== 'refused' || this.marks.isEmpty()) return;
    // All marks but that of an unknown code count: what the server has now shows.
    this.marks.clear();
    await this.list.again();
  }

  /** Today's session is the one to mark. */
  private firstIndex(): number {
    const today = localDay();
    const now = this.training.sessions.findIndex((one) => one.day <= today && today <= one.lastDay);
    return Math.max(0, now);
  }
}
