import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { Latest } from '@/core/latest';
import { TrainingCalenderService } from '../training-calender-service';
import { localDay } from '@/core/language/server-date';
import { activityLog } from '@/logging/activity-log';
import type { TrainingEvent, TrainingRole } from '../training-records';
import {
  agendaTypeOf,
  firstPage,
  listOf,
  listsIn,
  monthsFrom,
  pageBeside,
  pageSize,
  positionOf,
  type CalendarQuestion,
  type ListPage,
  type ListQuestion,
} from './list-pages';

export type CalendarView = 'list' | 'month' | 'week' | 'day';

/** Where failures happen, for the event log. */
const place = ['classroomtrainingmodule', 'trainingcalender'] as const;

/** "31-01-2027", as the server takes days. */
const dayFirst = (day: string): string => day.split('-').reverse().join('-');

/**
 * What the calendar shows: for whom, of what kind, in which view, and which page of the list. It
 * outlives the page, so that somebody who comes back from a class finds the place where they were.
 */
@Injectable()
export class CalendarState {
  private readonly _trainingCalender = inject(TrainingCalenderService);
  private readonly errors = inject(GlobalErrorHandler);
  private readonly log = activityLog({ section: 'CLASSROOMTRAINING' });
  private readonly session = inject(AppSessionObject);

  readonly tab = signal<TrainingRole>('USER');
  readonly classTraining = signal(true);
  readonly elearnCourses = signal(false);
  readonly view = signal<CalendarView>('list');
  private readonly page = signal<ListPage>(firstPage);
  /** Whose calendar this is: on a phone, the next learner goes on in the same page. */
  private owner = this.session.owner;
  /** The page has just opened, and the calendar comes for the first time. */
  private isOpening = true;
  /** The first day that month, week or day shows. */
  private around = new Date();
  /** The calendar is asked because it shows other days. What it has stays meanwhile. */
  private isTurned = false;

  /** Managers and trainers see classes alone. Null when the learner has switched off both kinds. */
  private readonly about = computed(() => {
    const role = this.tab();
    const isLearner = role === 'USER';
    const agendaType = isLearner
      ? agendaTypeOf(this.classTraining(), this.elearnCourses())
      : 'CLASSTRAINING';
    return agendaType && { role, agendaType };
  });
  readonly noRectoShowUser = computed(() => !this.about());

  readonly list = new Latest(async (question: ListQuestion) => {
    const { role, agendaType, page, day, byArrow } = question;
    const { forwardBackward, startIndex } = positionOf(page);
    const ask = firstValueFrom(
      this._trainingCalender.getListViewCalenderEventDetails(
        this.session.domainId,
        role,
        agendaType,
        forwardBackward,
        startIndex,
        pageSize,
        day && dayFirst(day),
      ),
    );
    const answer = await (byArrow
      ? this.errors.watched(ask, ...place, `getListDataOn${byArrow}Click`)
      : ask);
    if (!byArrow) {
      const action = day ? 'GETLISTDATAFROMCALENDER' : 'GETLISTDATA';
      this.log({ type: 'GETCLASSROOMDATA', action, message: 'GETCLASSROOMDATA' });
    }
    return listOf(answer, question, localDay());
  });

  /** Two months either way, so that the events of the next month are there when it shows. */
  readonly calendar = new Latest(async ({ role, agendaType }: CalendarQuestion) => {
    const { around, isTurned } = this;
    const day = (months: number) => dayFirst(localDay(monthsFrom(around, months)));
    const ask = firstValueFrom(
      this._trainingCalender.getFullCalenderEventDetails(
        this.session.domainId,
        role,
        agendaType,
        day(-2),
        day(2),
      ),
    );
    const operation = `getFullCalenderEventDetails in ${this.isOpening ? 'OnInit' : 'ngOnInitRef'}`;
    const answer = await this.errors.watched(
      ask,
      ...place,
      isTurned ? 'onPrevNextClickEvent' : operation,
    );
    if (!isTurned) {
      const action = this.isOpening ? 'GETCLASSROOMDATA' : 'GETCALENDERDATA';
      this.isOpening = false;
      this.log({ type: 'GETCLASSROOMDATA', action, message: 'GETCLASSROOMDATA' });
    }
    const kinds = ['Training', 'Elearn', 'Assess', 'Library'];
    const eventsIn = listsIn(answer, kinds);
    return kinds.flatMap((kind) => eventsIn<TrainingEvent>(kind));
  });

  readonly hasPrevious = computed(() => {
    const list = this.list.value();
    return !!list && !(list.isLast && this.page().page < 0);
  });
  readonly hasNext = computed(() => {
    const list = this.list.value();
    const { page, byArrow } = this.page();
    return !!list && !(list.isLast && page >= 0 && !(page === 0 && byArrow));
  });

  /** Whoever comes back from a class finds their place again; everybody else begins anew. */
  enter(comesBack: boolean, showAll: boolean): void {
    this.isOpening = true;
    if (!comesBack || this.owner !== this.session.owner) this.reset(showAll);
  }

  private reset(showAll: boolean): void {
    this.owner = this.session.owner;
    this.tab.set('USER');
    this.classTraining.set(true);
    this.elearnCourses.set(showAll);
    this.view.set('list');
    this.page.set(firstPage);
    this.around = new Date();
    this.list.value.set(undefined);
    this.calendar.value.set(undefined);
  }

  /** Asks for list and calendar at once: neither waits for the other. */
  async load(): Promise<void> {
    await Promise.all([this.loadList(), this.loadCalendar()]);
  }

  /** The tab links: another role begins with its first page. */
  async getCalenderData(role: TrainingRole): Promise<void> {
    this.tab.set(role);
    // Back among their own classes, learners begin with these alone.
    if (role !== 'USER') {
      this.classTraining.set(true);
      this.elearnCourses.set(false);
    }
    this.page.set(firstPage);
    await this.load();
  }

  async setFilter(kind: 'classTraining' | 'elearnCourses', isOn: boolean): Promise<void> {
    this[kind].set(isOn);
    this.page.set(firstPage);
    await this.load();
  }

  /** 0 leads back to today. */
  async turn(step: -1 | 0 | 1): Promise<void> {
    this.page.update((page) => (step === 0 ? firstPage : pageBeside(page, step)));
    await this.loadList();
  }

  async showDay(day: string): Promise<void> {
    this.view.set('list');
    this.page.set({ ...firstPage, day });
    await this.loadList();
  }

  async showRange(start: Date): Promise<void> {
    this.around = start;
    await this.loadCalendar(true);
  }

  private async loadCalendar(isTurned = false): Promise<void> {
    const about = this.about();
    this.isTurned = isTurned;
    if (about) await this.calendar.load(about);
  }

  private async loadList(): Promise<void> {
    const about = this.about();
    if (about) await this.list.load({ ...this.page(), ...about });
  }
}
