/*
 * Shows one class session of the list as a row and tells its parent when somebody wants the
 * agenda. The row is first turned into a training, and both the tag with its state and the
 * controls beside it work from that one value, so they change together when another row comes in.
 * Nothing is kept here beyond what follows from the two inputs.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModuleIconComponent } from '@/ui/module-icon.component';
import { TrainingControlsComponent } from '../actions/training-controls.component';
import { type ListedSession, stateOf, trainingOfRow } from '../training';
import { localDay, ServerDatePipe, ServerTimePipe } from '@/core/language/server-date';
import type { TrainingRole } from '../training-records';

/** One session in the list: what and when it is, how it stands, and what can be done. */
@Component({
  selector: 'app-training-row',
  imports: [
    ModuleIconComponent,
    TrainingControlsComponent,
    ServerDatePipe,
    ServerTimePipe,
    TranslatePipe,
  ],
  template: `
    <div class="what">
      <h3 [class]="'training_' + state().style + '_classroom'" [title]="row().BatchID">
        <app-module-icon name="classroom" />
        <bdi>{{ row().TrainingName }} | {{ row().SessionName }}</bdi>
      </h3>
      <p class="small quiet">
        <bdi>{{ row().StartTime | serverTime }}</bdi> –
        @if (row().SessionEndDate !== row().SessionStartDate) {
          {{ row().SessionEndDate | serverDate }},
        }
        <bdi>{{ row().EndTime | serverTime }}</bdi>
      </p>
      <span class="tag" [class]="state().tone">{{ state().text | translate: state() }}</span>
    </div>
    <div class="actions">
      <button type="button" class="btn" (click)="agenda.emit()">
        {{ 'VIEWAGENDA' | translate }}<span class="sr-only">: {{ row().TrainingName }}</span>
      </button>
      <app-training-controls [training]="training()" [role]="role()" />
    </div>
  `,
  styleUrl: './row.css',
})
export class TrainingRowComponent {
  readonly row = input.required<ListedSession>();
  readonly role = input.required<TrainingRole>();
  /**
   * Carries no value: whoever listens has bound it to a row and so knows which class is meant.
   */
  readonly agenda = output();

  protected readonly training = computed(() => trainingOfRow(this.row()));
  /**
   * Takes the role as well as the training, so a change of either input works it out anew. The
   * template also hands the whole object to the translation, as its parameters.
   */
  protected readonly state = computed(() => stateOf(this.role(), this.training(), localDay()));
}
