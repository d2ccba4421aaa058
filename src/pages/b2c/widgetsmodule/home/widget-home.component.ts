/*
 * Prepares the start page and decides which parts of it apply. The constructor clears the upcoming
 * classes held by the common service, marks the list as waiting and registers start() for entering
 * the page. From there a sandbox is sent on to the courses, a b2c tenant keeps the page without
 * classes, and others load their list once the environment has been switched.
 */
import { Component, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { environment } from '@/environments/environment';
import { InlineCalenderComponent } from '@/pages/b2c/classroomtrainingmodule/month/inline-calender.module';
import { PerformanceGraphComponent } from '../performancegraph/performance-graph.component';
import { TeamAchievementsComponent } from '../teamachievements/team-achievements.component';
import { UpcomingTrainingService } from '../upcomingtraining/upcoming-training-service';
import { UpcomingTrainingComponent } from '../upcomingtraining/upcoming-training.component';
import { widgetClass } from '../widget-data';
import { CalendarFileComponent } from './calendar-file.component';
import { OwedFeedbackComponent } from './owed-feedback.component';

/** The learner's start: the next classes, the month, and how they stand. */
@Component({
  selector: 'app-widgets-home',
  imports: [
    CalendarFileComponent,
    InlineCalenderComponent,
    OwedFeedbackComponent,
    PerformanceGraphComponent,
    TeamAchievementsComponent,
    TranslatePipe,
    UpcomingTrainingComponent,
  ],
  providers: [UpcomingTrainingService],
  templateUrl: './widget-home.component.html',
  styleUrl: './widget-home.component.css',
})
export class WidgetHomeComponent extends BaseComponent {
  private readonly trainings = inject(UpcomingTrainingService).list;
  protected readonly tenancy = inject(MultiTenancy);

  protected readonly rbtCalendar = widgetClass('rbtCalendar');
  protected readonly rbtPerformanceReport = widgetClass('rbtPerformanceReport');
  /** Consumers have no classes: their organisations get the widgets alone. */
  protected readonly hasClasses = signal(false);

  constructor() {
    super();
    // Nobody sees the classes of whoever was here before.
    this._base._commonService.setUpcomingTraining(undefined);
    // Set by hand because load() comes late, after page entry and the switch of environment. Until
    // then the list would look finished and empty.
    this.trainings.waiting.set(true);
    onPageEnter({ key: PageKeys.PG_B2C_USER_HOME, view: 'evt_vpv_tracking_home' }, () =>
      this.start(),
    );
  }

  private async start(): Promise<void> {
    const { _commonService, _navigation } = this._base;
    if (environment.isSandbox) return void _navigation.navigate(['/elearn']);
    // No load follows on this path, so the waiting mark from the constructor has to be taken back
    // here.
    if (this.tenancy.currentDomainModel === 'b2c') return this.trainings.waiting.set(false);
    // Has to end before the classes are shown and asked for. If it fails, hasClasses stays false
    // and nothing is loaded.
    await _commonService.switchEnvoirement();
    this.hasClasses.set(true);
    await this.getUpcomingtraining();
  }

  private getUpcomingtraining(): Promise<void> {
    return this.trainings.load();
  }
}
