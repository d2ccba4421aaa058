/*
 * Lets a manager accept or reject the people who ask to go to a class. The constructor starts
 * loading the list, waiting narrows it to the rows to be answered, and the radio buttons write
 * into a map of answers. Submitting passes that map on in a single call.
 */
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Latest } from '@/core/latest';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import type { Id } from '../../training-records';
import { ActionDialog } from './action-dialog';
import { isWaitingForManager } from './people';

/** The manager answers those who want to go to a class. */
@Component({
  selector: 'app-training-requests',
  imports: [DialogComponent, NoticeComponent, TranslatePipe],
  template: `
    <app-dialog
      [heading]="'NOMINATIONREQUESTRECEIVED' | translate"
      [open]="true"
      (closed)="close()"
    >
      <p class="quiet">
        {{ training.TrainingName }} ·
        {{ 'CLASS_SEATS_FREE' | translate: { count: training.standing.freeSeats } }}
      </p>
      @if (people.value()) {
        <ul>
          @for (one of waiting(); track one.userID) {
            <li>
              <div class="person" role="radiogroup" [attr.aria-label]="one.userName">
                <span>{{ one.userName }}</span>
                <label class="answer">
                  <input
                    type="radio"
                    [name]="'request-' + one.userID"
                    (change)="onRadioChange(one.userID, true)"
                  />
                  {{ 'ACCEPT' | translate }}
                </label>
                <label class="answer">
                  <input
                    type="radio"
                    [name]="'request-' + one.userID"
                    (change)="onRadioChange(one.userID, false)"
                  />
                  {{ 'REJECT' | translate }}
                </label>
              </div>
            </li>
          } @empty {
            <li class="person quiet">{{ 'NORECORDFOUND' | translate }}</li>
          }
        </ul>
      } @else {
        <app-notice [of]="people" [expected]="1" />
      }
      <span dialogAction class="count small" role="status">
        {{ 'ANSWERED_COUNT' | translate: { count: answers().size, all: waiting().length } }}
      </span>
      <button
        dialogAction
        type="button"
        class="btn main"
        [disabled]="!people.value()"
        [attr.aria-busy]="isBusy()"
        (click)="submit()"
      >
        {{ (isBusy() ? 'Please wait' : 'SUBMIT') | translate }}
      </button>
    </app-dialog>
  `,
  styleUrl: './people.css',
  styles: `
    .person {
      flex-wrap: wrap;
      gap: 0 var(--gap-s);
    }
    .answer {
      display: inline-flex;
      align-items: center;
      min-height: var(--touch);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestsDialogComponent extends ActionDialog {
  /**
   * The same call serves nominations too; the second argument selects the requests.
   */
  protected readonly people = new Latest(() =>
    this.actions.getUserListforAcceptorSendNomination(this.action, 'USERREQUESTS'),
  );
  /**
   * Gives an empty list before the answer is there. The footer takes its total from here, so rows
   * that are filtered out don't count as unanswered.
   */
  protected readonly waiting = computed(() =>
    (this.people.value() ?? []).filter(isWaitingForManager),
  );
  /** By user id, whether they may go. */
  protected readonly answers = signal<ReadonlyMap<Id, boolean>>(new Map());

  /**
   * Loading needs the field that is set up after super() returns, hence the order.
   */
  constructor() {
    super();
    void this.people.load();
  }

  /**
   * Copies the map so that the signal sees a new value and the footer counts again. Changing one's
   * mind overwrites the entry, so the count stays the same.
   */
  protected onRadioChange(userID: Id, mayGo: boolean): void {
    this.answers.update((before) => new Map(before).set(userID, mayGo));
  }

  /**
   * Whoever got no answer is missing from the map. With 7 accepted, 9 rejected and 12 untouched,
   * it holds 7 as true and 9 as false, and the footer counts 2 of 3. The button waits for the
   * list, not for an answer, so the map may be empty.
   */
  protected async submit(): Promise<void> {
    await this.send(() =>
      this.actions.acceptRejectTrainingBatchbyManager(this.action, this.answers()),
    );
  }
}
