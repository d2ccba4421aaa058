/*
 * Picks one course out of the given list and shows it as a card with a link to continue.
 * Everything derives from the `courses` input: the chosen course gives the day it was last opened
 * and the ids in the link. When no course qualifies, the template renders nothing.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { courseToCarryOn } from '@/core/learning/courses/course-rules';
import { readDay } from '@/wire/answers';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';

/** The course that most people have come for: the one they were last at. */
@Component({
  selector: 'app-carry-on',
  imports: [LearningArtComponent, DatePipe, RouterLink, TranslatePipe],
  template: `
    @if (course(); as course) {
      <section class="card">
        <app-learning-art [picture]="course.thumbnailURL" [of]="course.type" />
        <div>
          <p class="small quiet">{{ 'CARRY_ON' | translate }}</p>
          <h2>
            <bdi>{{ course.name }}</bdi>
          </h2>
          @if (lastOpened(); as day) {
            <p class="small quiet">{{ 'LAST_OPENED' | translate: { value: day | date } }}</p>
          }
        </div>
        <a class="btn main" [routerLink]="link()">{{ 'CONTINUE' | translate }}</a>
      </section>
    }
  `,
  styleUrl: '../../../shared/lists/lead-card.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarryOnComponent {
  readonly courses = input.required<readonly CourseRecord[]>();
  /** From the calling page to its course list: empty on the list itself. */
  readonly fromTopics = input(false);

  private readonly storage = inject(EncryptedStorage);
  protected readonly course = computed(() => courseToCarryOn(this.courses()));
  /**
   * Without a readable date the card still shows, only without this line.
   */
  protected readonly lastOpened = computed(() => readDay(this.course()?.lastAccessedDate));
  protected readonly link = computed(() => {
    // The defaults cover the case of no course, where destructuring null or undefined would throw.
    const { id = '', topicId = '' } = this.course() ?? {};
    // The order matters: the topic comes first, as the names on the left expect.
    const [topic, course] = [topicId, id].map((one) => this.storage.encrypt(String(one)));
    // From the topics page the link is 'courses', topic, 'details', course; from the list just
    // 'details', course. Neither starts with a slash, so both are relative to the current route.
    return [...(this.fromTopics() ? ['courses', topic] : []), 'details', course];
  });
}
