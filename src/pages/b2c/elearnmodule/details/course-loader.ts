import { inject, Injectable, type OnDestroy } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { onArrivals } from '@/core/learning/arrivals';
import { SharedKeys } from '@/wire/storage-keys';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import type { CourseStore } from '@/offline/store/course-store';
import { isSame } from '@/wire/answers';
import { CourseLists } from '../lists/course-lists';
import type { CourseReply } from '@/core/learning/courses/elearn-requests';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import * as StoredKeys from '@/core/session/stored-keys';
import { CourseDetailsState } from './course-details-state';

/** Finds the page's course and shows it. */
@Injectable()
export class CourseLoader implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly lists = inject(CourseLists);
  private readonly state = inject(CourseDetailsState);
  private isOpen = true;
  private turn = 0;
  /** The topic that the page's address names, and the address of its list and of the page itself. */
  place = { topicId: '', list: '', page: '' };
  /** Emits each time the course stands there as the server has it, or as well as a phone knows. */
  readonly shown = new Subject<void>();

  constructor() {
    onArrivals(() => this.state.course() && this.getCourseDetails());
  }

  /** Puts another course in the place of the page's own, without a change of address. */
  showCourse(topicId: string, courseId: string): Promise<void> {
    // Nobody may open one course in the name of the other.
    if (!isSame(this.state.course()?.id, courseId)) {
      this.state.course.set(null);
      this.state.view.set('loading');
    }
    this.state.topicId = topicId;
    this.state.courseId = courseId;
    localStorage.setItem(StoredKeys.coursePage, courseId);
    localStorage.setItem(StoredKeys.course, courseId);
    return this.getCourseDetails();
  }

  /** The next step of the learning path. Without a network it opens when the phone has it. */
  async showStep(topicId: string, courseId: string): Promise<void> {
    const { _commonService, _modalService } = this._base;
    if (!_commonService.isOnLine() && !(await this.lists.storeWith(courseId))) {
      _modalService.error('Please check Internet connection to proceed...');
      return;
    }
    await this.showCourse(topicId, courseId);
  }

  ngOnDestroy(): void {
    this.isOpen = false;
  }

  async getCourseDetails(): Promise<void> {
    const { courseId, domain_id } = this.state;
    const turn = ++this.turn;
    if (!courseId) return this.state.view.set('missing');
    try {
      const store = await this.lists.store();
      if (store) return await this.showStored(store, turn);
      const reply = await firstValueFrom(this.elearn.getCourseData(domain_id, courseId));
      this.showReply(reply, turn);
    } catch (error) {
      this._base._globalErrorHandler.logError(error, 'Elearn', 'elearncourses', 'getCourseList');
      if (turn === this.turn) this.state.view.set(this.state.course() ? 'old' : 'failed');
    }
  }

  private showReply(reply: CourseReply, turn: number): void {
    // An older answer would take back what a later one has shown.
    if (turn !== this.turn) return;
    const { topicId } = this.state;
    this.filterData(this.lists.ready(reply).rows.filter((row) => isSame(row.topicId, topicId)));
    if (this.state.course()) this.shown.next();
  }

  /** A phone shows at once what it holds, in whichever topic, and then how the server has it. */
  private async showStored(store: CourseStore, turn: number): Promise<void> {
    const { courseId } = this.state;
    const show = async () => {
      const { rows } = await this.lists.readStored(store);
      if (turn === this.turn) this.filterData(rows);
    };
    if (await store.has(courseId)) {
      await show();
      if (this._base._commonService.isOnLine()) await store.renew(courseId);
    } else {
      const reply = await store.fetchCourse(courseId, (course) => this.state.isOwn(course));
      if (!(await store.has(courseId))) return this.showReply(reply, turn);
    }
    await show();
    if (turn === this.turn && this.state.course()) this.shown.next();
  }

  private filterData(rows: readonly CourseRecord[]): void {
    const { courseId, topicId } = this.state;
    const course = rows.find(({ id }) => isSame(id, courseId)) ?? null;
    this.state.course.set(course);
    this.state.view.set(course ? 'shown' : 'missing');
    this._base._breadCrumbService.isGoback = true;
    if (!course) return;
    localStorage.setItem(
      SharedKeys.courseName,
      this._base._encryptedStorage.encrypt(String(course.name)),
    );
    void this.layTrail(topicId, course.name);
  }

  private async layTrail(topicId: string, label: string): Promise<void> {
    const { place, state } = this;
    const path = await this.lists.pathTo(topicId).catch(() => []);
    if (!this.isOpen || place !== this.place || topicId !== state.topicId) return;
    const list = { topicId: place.topicId, url: place.list };
    this.lists.trail.showPage(path, list, { label, url: place.page });
  }
}
