import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { Latest } from '@/core/latest';
import { onPageEnter } from '@/core/navigation/page-entry';
import { NoticeComponent } from '@/ui/notice.component';
import { TrainingActions } from '../actions/training-actions';
import { TrainingDialogsComponent } from '../actions/training-dialogs.component';
import { TrainingCalenderService } from '../training-calender-service';
import type { Id, TrainingBatchRow, TrainingRole } from '../training-records';
import { TrainingRowComponent } from './training-row.component';

const listNames = {
  USER: 'UserTraining',
  MANAGER: 'ManagerTraining',
  TRAINER: 'TrainerTraining',
} as const;

/** Classes as a learner, a manager or a trainer sees them. */
@Component({
  selector: 'app-trainingcalender',
  imports: [NoticeComponent, TrainingDialogsComponent, TrainingRowComponent, TranslatePipe],
  providers: [TrainingActions],
  template: `
    <section class="stack page">
      <h1>{{ titles[tab()] | translate }}</h1>
      <div class="row" role="group">
        @for (role of roles; track role) {
          <button
            type="button"
            class="btn"
            [attr.aria-pressed]="tab() === role"
            (click)="getCalenderData(role)"
          >
            {{ titles[role] | translate }}
          </button>
        }
      </div>
      @if (rows(); as list) {
        @for (row of list; track row.Timing_ID) {
          <app-training-row
            class="card"
            [row]="row"
            [role]="tab()"
            (agenda)="redirectToAgenda(row.TrainingBatch_ID)"
          />
        } @empty {
          <app-notice kind="empty" heading="NOEVENTTOSHOW" />
        }
      } @else {
        <app-notice [kind]="list.failed() ? 'failed' : 'waiting'" (act)="list.again()" />
      }
    </section>
    <app-training-dialogs />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrainingCalenderComponent extends BaseComponent {
  private readonly _trainingCalender = inject(TrainingCalenderService);

  protected readonly roles: TrainingRole[] = ['USER', 'MANAGER', 'TRAINER'];
  protected readonly titles = {
    USER: 'PERSONALVIEW',
    MANAGER: 'MANAGERVIEW',
    TRAINER: 'TRAINERVIEW',
  };
  protected readonly tab = signal<TrainingRole>('USER');

  protected readonly list = new Latest((role: TrainingRole) =>
    firstValueFrom(
      this._trainingCalender.getListViewCalenderEventDetails(
        this._base._appSessionObject.domainId,
        role,
        'CLASSTRAINING',
        1,
        0,
        10,
      ),
    ).then((answer): TrainingBatchRow[] => (answer && answer[listNames[role]]) || []),
  );
  protected readonly rows = this.list.value;

  constructor() {
    super();
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_CLASSROOMTRAINING_TRAININGCALENDER,
        view: 'evt_vpv_tracking_trainingcalander',
      },
      () => this.list.load(this.tab()),
    );
    inject(TrainingActions)
      .answered.pipe(takeUntilDestroyed())
      .subscribe(() => void this.list.again());
  }

  protected getCalenderData(role: TrainingRole): void {
    this.tab.set(role);
    void this.list.load(role);
  }

  protected redirectToAgenda(trainingBatchId: Id): void {
    const { _encryptedStorage, _navigation } = this._base;
    void _navigation.navigate([
      '/classroomtraining',
      'agenda',
      _encryptedStorage.encrypt(String(trainingBatchId)),
      _encryptedStorage.encrypt(this.tab()),
    ]);
  }
}
