/*
 * Shows the average rating of a course and one bar for each star level. The `course` input goes
 * through ratingPopover() into `ratingData`, and `total` adds up its counts. The template renders
 * only when `total` is above 0, which also guarantees a first entry to read the average from and
 * keeps the bar widths from dividing by zero.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CourseRecord } from '@/core/learning/courses/course-record';
import { ratingPopover } from './ratings';

/** What other learners think of a course; nothing where nobody has rated it yet. */
@Component({
  selector: 'app-course-ratings',
  imports: [DecimalPipe, TranslatePipe],
  template: `
    @if (total() > 0) {
      <section class="card stack">
        <h2>{{ 'RATINGS' | translate }}</h2>
        <p class="average">
          <b>{{ ratingData()[0]!.AVGRating | number: '1.1-1' }}</b>
          <svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="star" /></svg>
          <span class="small quiet">{{ 'RATINGS_COUNT' | translate: { count: total() } }}</span>
        </p>
        <ul class="small quiet">
          @for (entry of ratingData(); track entry.Rating) {
            <li [attr.aria-label]="entry.Rating + ': ' + entry.Counts">
              {{ entry.Rating }}
              <span class="bar"><i [style.width.%]="(entry.Counts / total()) * 100"></i></span>
              <span>{{ entry.Counts }}</span>
            </li>
          }
        </ul>
      </section>
    }
  `,
  styles: `
    section {
      padding: var(--gap-l);
    }
    .average {
      display: flex;
      align-items: center;
      gap: 8px;
    }
    b {
      font-size: var(--title);
      line-height: 1;
    }
    svg {
      width: 24px;
      fill: #e8a317;
    }
    ul {
      display: grid;
      gap: 6px;
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: grid;
      grid-template-columns: 1ch minmax(0, 1fr) 4ch;
      align-items: center;
      gap: 10px;
    }
    li span:last-child {
      text-align: end;
    }
    i {
      background: #e8a317;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CourseRatingsComponent {
  readonly course = input.required<CourseRecord>();
  /**
   * Each entry repeats the average, so the template can take it from the first. A name followed by
   * the counts 6, 3, 1, 0, 0 becomes entries for 5, 4, 3, 2 and 1 stars.
   */
  protected readonly ratingData = computed(() =>
    ratingPopover(this.course().allRatings, this.course().avgRating),
  );
  /**
   * Counts of 6, 3, 1, 0 and 0 make 10, and the first bar is 60% wide. Without entries the start
   * value 0 remains and the section is hidden.
   */
  protected readonly total = computed(() =>
    this.ratingData().reduce((sum, { Counts }) => sum + Counts, 0),
  );
  /**
   * Drawn in the units of the template's 24 by 24 viewBox.
   */
  protected readonly star =
    'M12 3.5l2.6 5.4 5.9.8-4.3 4.1 1 5.9-5.2-2.8-5.2 2.8 1-5.9L3.5 9.7l5.9-.8z';
}
