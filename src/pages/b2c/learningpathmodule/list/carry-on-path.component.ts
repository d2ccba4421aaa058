/*
 * Draws a single path as a large card with its progress and a link to go on. It does not choose
 * the path or check that it has begun: the parent hands in both the row and the finished link. The
 * name stands in a bdi element, so that a name in another writing direction does not disturb the
 * text around it.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { endDay } from '@/core/learning/paths/path-end';
import { PathArtComponent, type PathListRow } from '@/pages/shared/paths/paths.module';

/** The path that most learners have come for: begun, and the first one to end. */
@Component({
  selector: 'app-carry-on-path',
  imports: [DatePipe, PathArtComponent, RouterLink, TranslatePipe],
  template: `
    <section class="card">
      <app-path-art [picture]="path().topicThumbnail" />
      <div class="what">
        <p class="small quiet">{{ 'CARRY_ON' | translate }}</p>
        <h2>
          <bdi>{{ path().LearningPath_Name }}</bdi>
        </h2>
        <div class="bar"><i [style.width.%]="path().percentage"></i></div>
        <p class="small quiet">
          {{ 'PERCENT_DONE' | translate: { percent: path().percentage } }}
          @if (end(); as day) {
            <span>· {{ 'UNTIL_DAY' | translate: { value: day | date } }}</span>
          }
        </p>
      </div>
      <a class="btn main" [routerLink]="link()">{{ 'CONTINUE' | translate }}</a>
    </section>
  `,
  styleUrl: '../../../shared/lists/lead-card.css',
  styles: `
    .what {
      display: grid;
      gap: 4px;
    }
    .bar {
      max-width: 420px;
      margin-block-start: 4px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarryOnPathComponent {
  /**
   * Its percentage is both the width of the bar and the number in the text: 40 fills 40 percent of
   * the bar.
   */
  readonly path = input.required<PathListRow>();
  /**
   * The parts of a router address, passed to routerLink unchanged.
   */
  readonly link = input.required<string[]>();
  /**
   * Without a day the template leaves out the whole "until" part, its separating dot included.
   */
  protected readonly end = computed(() => endDay(this.path().ExpiryDate));
}
