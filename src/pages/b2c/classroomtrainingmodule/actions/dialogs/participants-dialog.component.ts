import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Latest } from '@/core/latest';
import { DialogComponent } from '@/ui/dialog.component';
import { NoticeComponent } from '@/ui/notice.component';
import { ActionDialog } from './action-dialog';
import { statusKeys } from '../../training';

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
                  <td>{{ statusKeys[one.userStatus] | translate }}</td>
                  <td>{{ statusKeys[one.managerStatus] | translate }}</td>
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
      padding: 10px 8px 10px 0;
      border-block-end: 1px solid var(--line);
      text-align: start;
    }
    th {
      font-size: var(--text-s);
      color: var(--ink-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ParticipantsDialogComponent extends ActionDialog {
  protected readonly statusKeys = statusKeys;
  protected readonly people = new Latest(() =>
    this.actions.getUserListDataforTrainerViewParticipants(this.action),
  );

  constructor() {
    super();
    void this.people.load();
  }
}
