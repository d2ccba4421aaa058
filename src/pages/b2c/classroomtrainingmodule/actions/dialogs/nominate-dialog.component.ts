/*
 * Lets a manager tick people from a loaded list and nominate them for a class. The list starts
 * loading in the constructor; candidates derives the rows from it, and those with a reason against
 * them stay visible but disabled. Ticks gather in a set of user ids, which nominate sends as an
 * array.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Latest } from '@/core/latest';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import type { Id } from '../../training-records';
import { ActionDialog } from './action-dialog';
import { candidatesOf } from './people';

/** The manager chooses whom to send to a class. */
@Component({
  selector: 'app-training-nominate',
  imports: [DialogComponent, NoticeComponent, TranslatePipe],
  template: `
    <app-dialog [heading]="'LISTOFEMPLOYEESREPORTING' | translate" [open]="true" (closed)="close()">
      <p class="quiet">
        {{ training.TrainingName }} ·
        {{ 'CLASS_SEATS_FREE' | translate: { count: training.standing.freeSeats } }}
      </p>
      @if (people.value()) {
        <ul>
          @for (one of candidates(); track one.userID) {
            <li>
              <label class="person" [class.off]="one.whyNot">
                <span>
                  {{ one.userName }}
                  @if (one.whyNot) {
                    <br /><span class="small quiet">{{ one.whyNot | translate }}</span>
                  }
                </span>
                <input
                  type="checkbox"
                  [disabled]="!!one.whyNot"
                  [checked]="checkedUsersID().has(one.userID)"
                  (change)="onChange(one.userID, $any($event.target).checked)"
                />
              </label>
            </li>
          } @empty {
            <li class="person quiet">{{ 'NORECORDFOUND' | translate }}</li>
          }
        </ul>
      } @else {
        <app-notice [of]="people" [expected]="1" />
      }
      <span dialogAction class="count small" role="status">
        {{ 'CHOSEN_COUNT' | translate: { count: checkedUsersID().size } }}
      </span>
      <button
        dialogAction
        type="button"
        class="btn main"
        [disabled]="!people.value()"
        [attr.aria-busy]="isBusy()"
        (click)="nominate()"
      >
        {{ (isBusy() ? 'Please wait' : 'NOMINATE') | translate }}
      </button>
    </app-dialog>
  `,
  styleUrl: './people.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NominateDialogComponent extends ActionDialog {
  protected readonly people = new Latest(() =>
    this.actions.getUserListforAcceptorSendNomination(this.action, 'USERNOMINATION'),
  );
  /**
   * Reads as empty until the list has arrived. Somebody whose userStatus is Accepted comes back
   * with PERSON_ACCEPTED as whyNot; somebody without such a reason is kept if the manager's status
   * is No Response.
   */
  protected readonly candidates = computed(() => candidatesOf(this.people.value() ?? []));
  protected readonly checkedUsersID = signal<ReadonlySet<Id>>(new Set());

  /**
   * The list field is set once super() has returned, so loading can begin here.
   */
  constructor() {
    super();
    void this.people.load();
  }

  protected onChange(userID: Id, isChecked: boolean): void {
    this.checkedUsersID.update((before) => {
      // Works on a copy: a signal compares by identity, so changing the old set in place would not
      // update the count or the boxes.
      const ids = new Set(before);
      if (isChecked) ids.add(userID);
      else ids.delete(userID);
      return ids;
    });
  }

  protected async nominate(): Promise<void> {
    // True also for an empty list, since every() holds when there is nobody to test. In both cases
    // the manager gets a refusal with a message instead of a nomination being sent.
    const isNobodyLeft = this.candidates().every(({ whyNot }) => whyNot);
    await this.send(() =>
      isNobodyLeft
        ? this.actions.refuse('NOUSERFORSENDNOMINATION')
        : this.actions.sendNominations(this.action, [...this.checkedUsersID()]),
    );
  }
}
