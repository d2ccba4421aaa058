import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TrainingControlsComponent } from '../actions/training-controls.component';
import { stateOf, trainingOfRow } from '../training';
import { localDay } from '../training-dates';
import type { TrainingBatchRow, TrainingRole } from '../training-records';

/** One session in the list: what, when, how it stands, and what can be done. */
@Component({
  selector: 'app-training-row',
  imports: [TrainingControlsComponent, TranslatePipe],
  template: `
    <div class="what">
      <h3 [class]="'training_' + state().style + '_classroom'" [title]="row().BatchID">
        {{ row().TrainingName }} | {{ row().SessionName }}
      </h3>
      <p class="small quiet">{{ row().StartTime }} – {{ row().EndTime }}</p>
      <span class="tag" [class]="state().tone">{{ state().text | translate: state() }}</span>
    </div>
    <div class="row">
      <button type="button" class="btn" (click)="agenda.emit()">
        {{ 'VIEWAGENDA' | translate }}
      </button>
      <app-training-controls [training]="training()" [role]="role()" />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--gap);
      padding: var(--gap);
    }
    .what {
      display: grid;
      gap: 4px;
      justify-items: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrainingRowComponent {
  readonly row = input.required<TrainingBatchRow>();
  readonly role = input.required<TrainingRole>();
  readonly agenda = output();

  protected readonly training = computed(() => trainingOfRow(this.row()));
  protected readonly state = computed(() =>
    stateOf(this.role(), this.training().standing, localDay()),
  );
}
