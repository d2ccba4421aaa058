/*
 * Derives from one course record what a list card shows: the link to its page, its standing and
 * its assessments. The values are computed signals over the `course` input, so a new record from
 * the list renews them. The card doesn't enrol anyone itself: it has the output `enrol`, and what
 * may be done comes in through the inputs.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { CourseFactsComponent } from '../course-facts.component';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import {
  isPostAssessmentDone,
  isPreAssessmentDone,
  standingOfCourse,
} from '@/core/learning/courses/course-rules';
import { isOnPhone } from '../lists/on-phone';

/** A course in a list: what it is, and how far the learner has come. */
@Component({
  selector: 'app-course-card',
  imports: [LearningArtComponent, CourseFactsComponent, DatePipe, RouterLink, TranslatePipe],
  templateUrl: './course-card.component.html',
  styleUrls: ['../../../shared/lists/list-card.css', './course-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CourseCardComponent {
  readonly course = input.required<CourseRecord>();
  /** Whether the learner has it, or only sees it in the catalogue. */
  readonly isOwn = input(true);
  readonly canEnrol = input(false);
  readonly isBusy = input(false);
  readonly enrol = output();

  private readonly storage = inject(EncryptedStorage);
  /**
   * Without a leading slash the router resolves this against the current route, so the card fits
   * the list it stands in. The id goes into the address encrypted, as text.
   */
  protected readonly link = computed(() => [
    'details',
    this.storage.encrypt(String(this.course().id)),
  ]);

  /**
   * Inside the arrow function the bare name is the imported function, not this field.
   */
  protected readonly isOnPhone = computed(() => isOnPhone(this.course()));

  protected readonly standing = computed(() => standingOfCourse(this.course()));

  /**
   * An assessment exists for the card only if it has a name: a course with just a
   * `PostAssessmentName` gives one entry, and one without either name gives an empty list.
   */
  protected readonly assessments = computed(() => {
    const course = this.course();
    return [
      {
        name: course.PreAssessmentName,
        text: 'PREASSESSMENT',
        isDone: isPreAssessmentDone(course),
      },
      {
        name: course.PostAssessmentName,
        text: 'POSTASSESSMENT',
        isDone: isPostAssessmentDone(course),
      },
    ].filter(({ name }) => !!name);
  });
}
