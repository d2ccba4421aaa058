/*
 * Serves two tasks with one list: nominating people for a class, or answering their requests to
 * go. The control decides at construction which texts, which server list and which filter apply.
 * Ticks and answers share one map from user id to yes or no, which outlives a reload of the list.
 * What is counted and sent is that map narrowed to the people who are still open.
 */
import { Component, computed, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import type { Id } from '@/core/learning/courses/course-record';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ActionDialog } from './action-dialog';
import { candidatesOf, requestsOf } from './people';

/**
 * The keys pass through the marker function so that extraction tools find them, as the template
 * names them just by variable.
 */
const nomination = {
  heading: _('LISTOFEMPLOYEESREPORTING'),
  count: _('CHOSEN_COUNT'),
  chosen: _('CHOSEN_COUNT'),
  send: _('NOMINATE'),
};
/**
 * With nobody answered the footer shows count; from the first answer on it shows chosen, which
 * tells the manager that something is still unsent.
 */
const requests = {
  heading: _('NOMINATIONREQUESTRECEIVED'),
  count: _('ANSWERED_COUNT'),
  chosen: _('NOT_SENT_COUNT'),
  send: _('SUBMIT'),
};

/** The manager chooses whom to send to a class, or answers those who want to go. */
@Component({
  selector: 'app-training-people',
  imports: [DialogComponent, NoticeComponent, TranslatePipe],
  template: `
    <app-dialog [heading]="texts.heading | translate" [open]="true" (closed)="close()">
      <p class="quiet">
        {{ training.TrainingName }} ·
        {{ 'CLASS_SEATS_FREE' | translate: { count: training.standing.freeSeats } }}
      </p>
      @if (list.value()) {
        <ul>
          @for (one of people(); track one.userID) {
            <li>
              @if (isRequest) {
                <div class="person" role="radiogroup" [attr.aria-label]="one.userName">
                  <span>{{ one.userName }}</span>
                  @for (answer of ['ACCEPT', 'REJECT']; track answer) {
                    <label class="answer">
                      <input
                        type="radio"
                        [name]="'request-' + one.userID"
                        [checked]="checkedUsersID().get(one.userID) === (answer === 'ACCEPT')"
                        (change)="onRadioChange(one.userID, answer === 'ACCEPT')"
                      />
                      {{ answer | translate }}
                    </label>
                  }
                </div>
              } @else {
                <label class="person" [class.off]="one.whyNot">
                  <span>
                    {{ one.userName }}
                    @if (one.whyNot) {
                      <br /><span class="small quiet">{{ one.whyNot | translate }}</span>
                    }
                  </span>
                  <input
                    type="checkbox"
                    [checked]="checkedUsersID().has(one.userID)"
                    [disabled]="!!one.whyNot"
                    (change)="onChange(one.userID, $any($event.target).checked)"
                  />
                </label>
              }
            </li>
          } @empty {
            <li class="person quiet">{{ 'NORECORDFOUND' | translate }}</li>
          }
        </ul>
      } @else {
        <app-notice [of]="list" [expected]="1" />
      }
      <span dialogAction class="count small" role="status">
        {{
          (chosen().size ? texts.chosen : texts.count)
            | translate: { count: chosen().size, all: people().length }
        }}
      </span>
      <button
        dialogAction
        type="button"
        class="btn main"
        [disabled]="!list.value()"
        [attr.aria-busy]="isBusy()"
        (click)="submit()"
      >
        {{ (isBusy() ? 'Please wait' : texts.send) | translate }}
      </button>
    </app-dialog>
  `,
  styleUrl: './people.css',
  styles: `
    [role='radiogroup'] {
      gap: 0 var(--gap-s);
    }
    .answer {
      display: inline-flex;
      align-items: center;
      min-height: var(--touch);
      cursor: pointer;
    }
  `,
})
export class PeopleDialogComponent extends ActionDialog {
  /**
   * Must come before texts and list, which read it. Any control other than REQUEST means
   * nomination.
   */
  protected readonly isRequest = this.action.control === 'REQUEST';
  protected readonly texts = this.isRequest ? requests : nomination;
  protected readonly list = this.asked(() =>
    this.actions.getUserListforAcceptorSendNomination(
      this.action,
      this.isRequest ? 'USERREQUESTS' : 'USERNOMINATION',
    ),
  );
  /**
   * Picks the filter first and then applies it. Requests come back without a whyNot, so all of
   * them are open; candidates may carry one and are then disabled.
   */
  protected readonly people = computed(() =>
    (this.isRequest ? requestsOf : candidatesOf)(this.list.value() ?? []),
  );
  /** Whom the manager has ticked or answered, and whether they may go. */
  protected readonly checkedUsersID = signal<ReadonlyMap<Id, boolean>>(
    new Map((this.action.unsent ?? []) as [Id, boolean][]),
  );

  /** Without those whom somebody has answered or sent from elsewhere by now. */
  protected readonly chosen = computed(() => {
    // Ids of those without a whyNot. If 7 and 9 were ticked and 9 has been accepted since, open
    // holds 7 but not 9, and the result keeps 7 alone with its mark.
    const open = new Set(this.people().flatMap((one) => (one.whyNot ? [] : one.userID)));
    return new Map([...this.checkedUsersID()].filter(([id]) => open.has(id)));
  });

  /**
   * Hands out the whole map as pairs of id and mark, the shape from which checkedUsersID is built
   * again. It is not narrowed to chosen, which does that anew against whatever list is loaded
   * then.
   */
  protected override unsent(): readonly unknown[] {
    return [...this.checkedUsersID()];
  }

  /**
   * Unticking removes the entry instead of storing false, because false means a rejected request
   * and the box tests just whether the id is there.
   */
  protected onChange(userID: Id, isChecked: boolean): void {
    if (isChecked) this.onRadioChange(userID, true);
    else this.checkedUsersID.update((all) => new Map([...all].filter(([id]) => id !== userID)));
  }

  /**
   * Somebody without an entry has neither radio button checked: undefined equals neither true nor
   * false. A second answer replaces the first.
   */
  protected onRadioChange(userID: Id, mayGo: boolean): void {
    this.checkedUsersID.update((before) => new Map(before).set(userID, mayGo));
  }

  protected async submit(): Promise<void> {
    // Also true for an empty list. It is used for nominations alone; requests go out whatever it
    // says.
    const isNobodyLeft = this.people().every(({ whyNot }) => whyNot);
    const result = await this.send(() => {
      if (this.isRequest) {
        // Acceptances and rejections go out together, as true and false by user id.
        return this.actions.acceptRejectTrainingBatchbyManager(this.action, this.chosen());
      }
      return isNobodyLeft
        ? this.actions.refuse('NOUSERFORSENDNOMINATION')
        : this.actions.sendNominations(this.action, [...this.chosen().keys()]);
    });
    // It can have arrived although the answer got lost.
    if (result === 'failed') await this.list.again();
  }
}
