import { inject, Injectable, type OnDestroy } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { BaseComponentHelper } from '@/core/base';
import { SharedKeys } from '@/wire/storage-keys';
import { isSame } from '@/core/learning/courses/course-record';
import { CourseLists } from '../lists/course-lists';
import { CourseTrail } from '../lists/course-trail';
import { readyRows } from '../lists/server-rows';
import { ElearnSharedDataService } from '@/core/learning/courses/elearn-shared-data-service';
import { CourseDetailsState } from './course-details-state';

/** Finds the page's course and shows it. */
@Injectable()
export class CourseLoader implements OnDestroy {
  private readonly _base = inject(BaseComponentHelper);
  private readonly elearn = inject(ElearnSharedDataService);
  private readonly lists = inject(CourseLists);
  private readonly state = inject(CourseDetailsState);
  private readonly trail = inject(CourseTrail);
  private isOpen = true;
  private turn = 0;
  /** The topic that the page's address names, and the address of its list and of the page itself. */
  place = { topicId: '', list: '', page: '' };
  /** Emits each time the course's record has come from the server. */
  readonly shown = new Subject<void>();

  /** Puts another course in the place of the page's own, without a change of address. */
  showCourse(topicId: string, courseId: string): Promise<void> {
    // Nobody may open one course in the name of the other.
    if (!isSame(this.state.course()?.id, courseId)) {
      this.state.data.set([]);
      this.state.view.set('loading');
    }
    this.state.topicId = topicId;
    this.state.courseId = courseId;
    localStorage.setItem('coursedetailsID', courseId);
    localStorage.setItem('courseId', courseId);
    return this.getCourseDetails();
  }

  ngOnDestroy(): void {
    this.isOpen = false;
  }

  async getCourseDetails(): Promise<void> {
    const { courseId, domain_id, domainProtoCol } = this.state;
    const turn = ++this.turn;
    if (!courseId) return this.state.view.set('missing');
    try {
      const reply = await firstValueFrom(this.elearn.getCourseData(domain_id, courseId));
      // An older answer would take back what a later one has shown.
      if (turn !== this.turn) return;
      this.elearn.data = readyRows(reply, domainProtoCol);
      this.filterData(this.state.topicId);
    } catch (error) {
      this._base._globalErrorHandler.logError(error, 'Elearn', 'elearncourses', 'getCourseList');
      if (turn === this.turn && this.state.view() !== 'shown') this.state.view.set('failed');
    }
  }

  /** Shows the course as it stands in that topic. */
  filterData(topicId: string): void {
    const { courseId } = this.state;
    const rows = this.elearn.data.courses.filter(
      (course) => isSame(course.id, courseId) && isSame(course.topicId, topicId),
    );
    this.state.data.set(rows);
    this.state.view.set(rows.length > 0 ? 'shown' : 'missing');
    const [course] = rows;
    this._base._breadCrumbService.isGoback = true;
    if (!course) return;
    localStorage.setItem(SharedKeys.courseName, this._base._encryptedStorage.encrypt(course.name));
    void this.layTrail(topicId, course.name);
    this.shown.next();
  }

  private async layTrail(topicId: string, label: string): Promise<void> {
    const { place, state } = this;
    const path = await this.lists.pathTo(topicId).catch(() => []);
    if (!this.isOpen || place !== this.place || topicId !== state.topicId) return;
    const course = { label, url: place.page };
    const topic = path.at(-1);
    // A learning path can have put a course of another topic in the place of the page's own.
    if (!topic || topicId !== place.topicId) this.trail.show(path, course);
    else this.trail.show(path.slice(0, -1), { label: topic.Topic_Name, url: place.list }, course);
  }
}
