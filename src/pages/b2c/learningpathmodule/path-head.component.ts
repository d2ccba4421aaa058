/*
 * Draws the head of a learning path from one `PathHead` record: name, description, progress bar,
 * count of steps and one tag for its state. The component works nothing out itself, so the caller
 * has to bring percentage, counts and dates in line with each other. The page can put content of
 * its own in the corner, marked `headCorner`, and after the tag.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Only one tag shows, and the first that fits wins: completion day, 100 percent, expired, last
 * day. A path with `percent` 100 and `isExpired` true but no `completedOn` therefore shows as
 * completed, not as expired.
 */
export interface PathHead {
  name: string;
  description: string | null | undefined;
  /**
   * Goes into the bar's width as it is; from 100 on the bar turns to the colour for done.
   */
  percent: number;
  /** Steps that count. */
  done: number;
  all: number;
  /**
   * Shows only while the path is neither complete nor expired.
   */
  endsOn: Date | null;
  /**
   * Null does not mean unfinished: with 100 percent the tag then says completed without a day.
   */
  completedOn: Date | null;
  isExpired: boolean;
}

/** At the top of a learning path: what it is, and how far the learner has come. */
@Component({
  selector: 'app-path-head',
  imports: [DatePipe, TranslatePipe],
  template: `
    @let path = head();
    <header class="card">
      <div class="row spread top">
        <h1>
          <bdi>{{ path.name }}</bdi>
        </h1>
        <ng-content select="[headCorner]" />
      </div>
      @if (path.description) {
        <p class="quiet">
          <bdi>{{ path.description }}</bdi>
        </p>
      }
      <div class="progress">
        <div class="bar" [class.good]="path.percent >= 100">
          <i [style.width.%]="path.percent"></i>
        </div>
        <p class="row spread small">
          <b>{{ 'PERCENT_DONE' | translate: { percent: path.percent } }}</b>
          <span class="quiet">
            {{ 'STEPS_DONE' | translate: { done: path.done, all: path.all } }}
          </span>
        </p>
      </div>
      <div class="row">
        @if (path.completedOn; as day) {
          <span class="tag good">{{ 'COMPLETED_ON' | translate: { value: day | date } }}</span>
        } @else if (path.percent >= 100) {
          <span class="tag good">{{ 'COMPLETED' | translate }}</span>
        } @else if (path.isExpired) {
          <span class="tag bad">{{ 'EXPIRED' | translate }}</span>
        } @else if (path.endsOn) {
          <span class="tag wait">{{ 'UNTIL_DAY' | translate: { value: path.endsOn | date } }}</span>
        }
        <ng-content />
      </div>
    </header>
  `,
  styles: `
    header {
      display: grid;
      gap: 12px;
      padding: var(--gap-l);
    }
    .top {
      flex-wrap: nowrap;
      align-items: start;
    }
    .progress {
      display: grid;
      gap: 6px;
    }
    @media (max-width: 639px) {
      header {
        padding: var(--gap);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PathHeadComponent {
  readonly head = input.required<PathHead>();
}
