import { computed, Directive, effect, inject, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import type { CourseData, CourseRecord, Id } from '@/core/learning/courses/course-record';
import { inCatalogue } from '@/core/learning/courses/elearn-requests';
import { onPageEnter, type PageData } from '@/core/navigation/page-entry';
import { routeId } from '@/core/navigation/route-id';
import * as StoredKeys from '@/core/session/stored-keys';
import { pathTo } from '@/pages/shared/lists/lists.module';
import { ActionLog } from '../action-log';
import { CourseLists } from './course-lists';
import { CourseTrail } from './course-trail';

export const topicOf = ({ topicId }: CourseRecord): Id => topicId;

/** What the topics page and the course list have in common. */
@Directive()
export abstract class CoursePage extends BaseComponent {
  protected readonly lists = inject(CourseLists);
  protected readonly log = inject(ActionLog);
  protected readonly route = inject(ActivatedRoute);
  protected readonly trail = inject(CourseTrail);
  protected readonly translate = inject(TranslateService);

  readonly isCatalogue = inCatalogue();
  /** The topic that the page shows; 0 at the top. */
  readonly topicId: Id = routeId(this.route.snapshot.paramMap, 'topicID') || 0;

  protected abstract readonly data: PageData<CourseData>;
  /** What another page has just loaded shows until the answer is there. */
  protected readonly now = computed((): CourseData => {
    const onPhone = this.isCatalogue ? null : this.lists.onPhone;
    return onPhone ?? this.data.value() ?? this.lists.held ?? { topics: [], courses: [] };
  });
  protected readonly hasCome = computed(() => this.now().topics.length > 0);
  protected readonly path = computed(() => pathTo(this.now().topics, this.topicId));
  protected readonly heading = computed(
    () => this.path().at(-1)?.Topic_Name ?? (this.isCatalogue ? 'CATALOGUE' : 'ELEARN'),
  );
  protected readonly notices = {
    failed: { heading: 'COURSES_FAILED', text: 'COURSES_FAILED_TEXT' },
    empty: { heading: 'NO_COURSES', text: 'NO_COURSES_TEXT' },
  };

  constructor() {
    super();
    onPageEnter(() => {
      // Whichever course opens next, no learning path has led to it.
      localStorage.removeItem(StoredKeys.path);
      localStorage.setItem(StoredKeys.topic, String(this.topicId));
      this.entered();
    });
    effect(() => {
      // A page below this one lays its own trail.
      if (this.now().topics.length > 0 && !this.route.firstChild) untracked(() => this.shown());
    });
  }

  protected readonly encrypt = (id: string): string => this._base._encryptedStorage.encrypt(id);

  /** The learner asks for the newest list; what the phone holds stays without a network. */
  protected refresh(): void {
    this.lists.wantsNews = true;
    if (this._base._commonService.isOnLine()) return;
    this._base._modalService.error(this.translate.instant('Please check Internet'));
  }

  protected abstract entered(): void;
  /** The courses are there, or have come anew. */
  protected abstract shown(): void;
}
