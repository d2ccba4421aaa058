/*
 * Lets somebody look through their classes as a list or a calendar, and leads on to an agenda, a
 * course or the request for a new training. What is shown lives in the injected `CalendarState`;
 * the page itself keeps little more than the title of the range on show. On entry the state is
 * prepared, then the role is settled, and only then is anything loaded; each answer given through
 * `TrainingActions` loads again. The arrows turn either the state or the calendar widget,
 * depending on the view.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { MultiTenancy, PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import { ChoiceComponent } from '@/ui/choice.component';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { IconComponent } from '@/ui/icon.component';
import { NotRenewedComponent } from '@/ui/not-renewed.component';
import { NoticeComponent } from '@/ui/notice.component';
import { TrainingActions } from '../actions/training-actions';
import { TrainingDialogsComponent } from '../actions/training-dialogs.component';
import { ServerDatePipe } from '@/core/language/server-date';
import type { Id } from '@/core/learning/courses/course-record';
import { pageNames } from '@/core/navigation/page-names';
import { activityLog } from '@/logging/activity-log';
import type { TrainingRole } from '../training-records';
import { CalendarState, type CalendarView } from './calendar-state';
import { CourseRowComponent } from './course-row.component';
import { TrainingRowComponent } from './training-row.component';
import { TrainingViewsComponent } from './training-views.component';

const roles: readonly { value: TrainingRole; text: string }[] = [
  { value: 'USER', text: 'CLASSES_OWN' },
  { value: 'MANAGER', text: 'CLASSES_TEAM' },
  { value: 'TRAINER', text: 'CLASSES_TAUGHT' },
];

/** Classes as a learner, a manager or a trainer sees them: a list first, month, week and day beside it. */
@Component({
  selector: 'app-trainingcalender',
  imports: [
    ChoiceComponent,
    CourseRowComponent,
    IconButtonComponent,
    IconComponent,
    NotRenewedComponent,
    NoticeComponent,
    ServerDatePipe,
    TrainingDialogsComponent,
    TrainingRowComponent,
    TrainingViewsComponent,
    TranslatePipe,
  ],
  providers: [TrainingActions],
  templateUrl: './trainingcalender.component.html',
  styleUrl: './trainingcalender.component.css',
})
export class TrainingCalenderComponent extends BaseComponent {
  private readonly log = activityLog({ section: 'CLASSROOMTRAINING' });
  private readonly actions = inject(TrainingActions);
  /**
   * Provided by the module and not by this component, so it can outlive the page, for example
   * while somebody reads an agenda. `TrainingActions` stands among the component's own providers
   * and is made anew with each page.
   */
  protected readonly state = inject(CalendarState);
  protected readonly tenancy = inject(MultiTenancy);

  protected readonly titles = {
    USER: 'PERSONALVIEW',
    MANAGER: 'MANAGERVIEW',
    TRAINER: 'TRAINERVIEW',
  } as const;
  /** For everybody: somebody can have been made a trainer since they signed in. */
  protected readonly roles = roles;
  protected readonly views: { value: CalendarView; text: string }[] = [
    { value: 'list', text: 'VIEW_LIST' },
    { value: 'month', text: 'VIEW_MONTH' },
    { value: 'week', text: 'VIEW_WEEK' },
    { value: 'day', text: 'VIEW_DAY' },
  ];
  protected readonly kinds = [
    { name: 'classTraining', text: 'CLASSROOMTRAINING' },
    { name: 'elearnCourses', text: 'E-LEARNING' },
  ] as const;
  protected readonly isList = computed(() => this.state.view() === 'list');
  /** Of the month, week or day that shows. */
  protected readonly title = signal('');
  // By its name: naming its class here would load it with the page.
  private readonly widget = viewChild<{ turn(step: -1 | 0 | 1): void }>('widget');

  constructor() {
    super();
    // False also when there is no previous address. It is read once, at construction, and the
    // entry callback uses this value.
    const comesBack = !!this._base._navigation.getPreviousUrl()?.includes('/agenda/');
    onPageEnter(
      {
        key: PageKeys.PG_B2C_USER_CLASSROOMTRAINING_TRAININGCALENDER,
        view: 'evt_vpv_tracking_trainingcalander',
        name: pageNames.classes,
      },
      async (params) => {
        this.state.enter(comesBack, routeId(params, 'allData') === 'ALL');
        // Who was signed out over a pop-up finds it open, and their class beneath.
        this.state.tab.set(this.actions.opened()?.role ?? this.state.tab());
        // Comes after the two steps above, so that the view and the role are settled before the
        // server is asked.
        await this.state.load();
      },
    );
    // Without an argument `takeUntilDestroyed` works only in an injection context, so this belongs
    // in the constructor. It ends the subscription with the page.
    this.actions.answered.pipe(takeUntilDestroyed()).subscribe(() => void this.state.load());
  }

  /** The one pair of arrows, for pages of the list and for months, weeks and days; 0 leads to today. */
  protected turn(step: -1 | 0 | 1): void {
    // Outside the list the state isn't told from here: the widget moves by itself. As long as
    // there is no widget, a press of an arrow does nothing.
    if (!this.isList()) this.widget()?.turn(step);
    else void this.state.turn(step);
  }

  /**
   * Takes the range in the form in which the calendar widget emits it: the title is for this page,
   * the first day for the state.
   */
  protected showRange({ start, title }: { start: Date; title: string }): void {
    this.title.set(title);
    void this.state.showRange(start);
  }

  protected redirectToRequestNewTraining(): void {
    this.log({ type: 'CLASSROOMTRAINING', action: 'REDIRECTTOREQ' });
    this._base._navigation.navigate(['/classroomtraining', 'RequestNewTraining']);
  }

  protected redirectToAgenda(trainingBatchId: Id): void {
    this.log({ type: 'CLASSROOMTRAINING', action: 'REDIRECTTOAGENDA' });
    // The role goes along with the batch, so that the address also says as whom somebody looks.
    // Two arguments give exactly two texts in the same order, which is why the `!` below hold.
    const [batch, role] = this.encrypted(trainingBatchId, this.state.tab());
    this._base._navigation.navigate(['/classroomtraining', 'agenda', batch!, role!]);
  }

  protected redirectToCourseDatils(topicId: Id, courseId: Id): void {
    this.log({ type: 'CLASSROOMTRAINING', action: 'REDIRECTTOELEARN' });
    const [topic, course] = this.encrypted(topicId, courseId);
    this._base._navigation.navigate(['/elearn', 'courses', topic!, 'details', course!]);
  }

  /**
   * Gives one text for each part, in the order of the arguments; callers rely on that when they
   * take the result apart. Each part becomes a string first, so ids and role names go the same
   * way.
   */
  private encrypted(...parts: Id[]): string[] {
    return parts.map((part) => this._base._encryptedStorage.encrypt(String(part)));
  }
}
