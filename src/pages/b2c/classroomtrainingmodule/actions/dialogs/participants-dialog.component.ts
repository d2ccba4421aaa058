/*
 * Shows a read-only table of the people in a class, with their own answer and their manager's. The
 * rows come through asked, and answerOf turns both statuses into translation keys as the table is
 * drawn. An empty list counts as loaded and shows the empty notice, while a missing value leaves
 * the notice that follows the request itself.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { answerOf } from '@/core/learning/standing';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ActionDialog } from './action-dialog';

/** Everybody who has enrolled or was sent, and what they and their managers have answered. */
@Component({
  selector: 'app-training-participants',
  imports: [DialogComponent, NoticeComponent, TranslatePipe],
  template: `
    <app-dialog
      [heading]="'LISTOFPARTICIPANTS' | translate"
      [wide]="true"
      [open]="true"
      (closed)="close()"
    >
      @if (people.value(); as rows) {
        @if (rows.length > 0) {
          <p class="quiet">{{ 'TRAININGNAME' | translate }}: {{ training.TrainingName }}</p>
          <table>
            <thead>
              <tr>
                <th scope="col">{{ 'USERNAMEE' | translate }}</th>
                <th scope="col">{{ 'USERSTATUS' | translate }}</th>
                <th scope="col">{{ 'CLASS_MANAGER' | translate }}</th>
              </tr>
            </thead>
            <tbody>
              @for (one of rows; track one.userID) {
                <tr>
                  <td>{{ one.userName }}</td>
                  <td>{{ answerOf(one.userStatus).text | translate }}</td>
                  <td>{{ answerOf(one.managerStatus).text | translate }}</td>
                </tr>
              }
            </tbody>
          </table>
        } @else {
          <app-notice kind="empty" />
        }
      } @else {
        <app-notice [of]="people" [expected]="1" />
      }
    </app-dialog>
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
    }
    :is(th, td) {
      padding-block: 10px;
      padding-inline: 0 8px;
      border-block-end: 1px solid var(--line);
      text-align: start;
    }
    /* A long name breaks before an answer does. */
    :is(th, td) + * {
      overflow-wrap: break-word;
    }
    th {
      font-size: var(--text-s);
      color: var(--ink-2);
    }
  `,
})
export class ParticipantsDialogComponent extends ActionDialog {
  /**
   * A template reaches just the members of its class, so the imported function is made one here.
   */
  protected readonly answerOf = answerOf;
  /**
   * The template tests the value for truth before it looks at the length. That works because an
   * empty array is truthy: no participants and no answer yet stay two different cases.
   */
  protected readonly people = this.asked(() =>
    this.actions.getUserListDataforTrainerViewParticipants(this.action),
  );
}
