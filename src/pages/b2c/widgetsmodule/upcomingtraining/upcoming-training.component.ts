/*
 * Reads the rows held by the common service and folds them into one entry for each class. The load
 * itself belongs to the injected service: this class reads its waiting and failed signals and
 * passes on its `again`. Entries and signals go to the widget box as one object. The two
 * navigation methods lead to the class pages.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { ServerDatePipe, ServerTimePipe } from '@/core/language/server-date';
import { activityLog } from '@/logging/activity-log';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { widgetClass, type WidgetData } from '../widget-data';
import { WidgetComponent } from '../widget.component';
import { batchEntries, type TrainingRow } from './batch-entries';
import { UpcomingTrainingService } from './upcoming-training-service';

/** The learner's next classes, from the list that the page has asked for. */
@Component({
  selector: 'app-widgets-upcomingtraining-component',
  imports: [
    IconButtonComponent,
    IconComponent,
    ServerDatePipe,
    ServerTimePipe,
    TranslatePipe,
    WidgetComponent,
  ],
  templateUrl: './upcoming-training.component.html',
  styleUrl: './upcoming-training.component.css',
})
export class UpcomingTrainingComponent extends BaseComponent {
  private readonly log = activityLog({});
  private readonly list = inject(UpcomingTrainingService).list;
  protected readonly rbtUpcomingTrainings = widgetClass('rbtUpcomingTrainings');

  /** Where the page asks for no classes, there are none. */
  protected readonly batches = computed(() => {
    const rows = this._base._commonService.getUpcomingTraining<TrainingRow>();
    // Rows already held win over the state of the list, so a later load that fails leaves the
    // classes in view.
    if (rows) return batchEntries(rows);
    // The box looks at the value before it looks at `failed`, and an empty array counts as an
    // answer. With [] after a failed first load, the button to try again would not appear.
    return this.list.waiting() || this.list.failed() ? undefined : [];
  });
  protected readonly data: WidgetData = {
    value: this.batches,
    waiting: this.list.waiting,
    failed: this.list.failed,
    again: () => this.list.again(),
  };

  constructor() {
    super();
    this._base._loggingService.savePageSession(PageKeys.PG_B2C_USER_HOME_UPCOMINGTRAINING);
    this.log({
      type: 'UPCOMINGDETAILS',
      section: 'WIDGETSMODULE',
      action: 'TRAININGLODE',
      message: 'TRAINGSUCCESS',
    });
  }

  protected goToClassroomtraining(): void {
    this._base._navigation.navigate(['/classroomtraining']);
  }

  protected redirectToAgenda(batch: TrainingRow['BatchID'], type = 'USER'): void {
    const message = `Redirect to Agenda BatchID ${batch} as Type${type}`;
    const place = 'UPCOMINGTRAININGS';
    this.log({ type: place, section: place, action: 'Redirect To Agenda', message, alert: '' });
    const { _encryptedStorage, _navigation } = this._base;
    // The batch may be a number, so it becomes text before encryption. The pair keeps its order,
    // which is that of the last two route segments.
    const [id, role] = [String(batch), type].map((text) => _encryptedStorage.encrypt(text));
    _navigation.navigate(['/classroomtraining', 'agenda', id!, role!]);
  }
}
