/*
 * Renders up to three facts about a course as spans in one row: its kind, its minutes and its
 * level. A missing time or an empty level leaves its whole span out. The dots come from the
 * stylesheet, after each span but the last, so a fact left out leaves no stray dot.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { getCourseType } from '@/core/learning/courses/course-rules';
import { levelText } from '@/pages/shared/lists/lists.module';

/** What kind of course it is, how long it takes and for whom, in one line. */
@Component({
  selector: 'app-course-facts',
  imports: [TranslatePipe],
  template: `
    <span>{{ type() | translate }}</span>
    @if (course().Course_Time) {
      <span>{{ 'MINUTES' | translate: { count: course().Course_Time } }}</span>
    }
    @if (level(); as level) {
      <span>{{ level | translate }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      color: var(--ink-2);
      font-size: var(--text-s);
    }
    span:not(:last-child)::after {
      content: '·';
      margin-inline: 0.4em;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CourseFactsComponent {
  readonly course = input.required<CourseRecord>();
  /**
   * The template tests this text, so an empty one drops the span.
   */
  protected readonly level = computed(() => levelText(this.course().courseLevel));
  protected readonly type = computed(() => getCourseType(this.course().type));
}
