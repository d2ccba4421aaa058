import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { readDay } from '@/wire/answers';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import type { PathListRow } from './path-list';

/** What its card shows of a path. */
export type LeadingPath = Pick<
  PathListRow,
  'ExpiryDate' | 'LearningPath_Name' | 'percentage' | 'topicThumbnail'
>;

/** The path that most learners have come for, such as one that they have begun and that ends first. */
@Component({
  selector: 'app-carry-on-path',
  imports: [DatePipe, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    <section class="card">
      <app-learning-art [picture]="path().topicThumbnail" of="learningpath" />
      <div class="what">
        <p class="small quiet">{{ intro() | translate }}</p>
        <h2>
          <bdi>{{ path().LearningPath_Name }}</bdi>
        </h2>
        @if (path().percentage >= 0) {
          <div class="bar"><i [style.width.%]="path().percentage"></i></div>
        }
        <p class="small quiet">
          @if (path().percentage >= 0) {
            {{ 'PERCENT_DONE' | translate: { percent: path().percentage } }}
            @if (end()) {
              ·
            }
          }
          @if (end(); as day) {
            <span>{{ 'UNTIL_DAY' | translate: { value: day | date } }}</span>
          }
        </p>
      </div>
      <a class="btn main" [routerLink]="link()" (click)="opened.emit()">{{
        action() | translate
      }}</a>
    </section>
  `,
  styleUrl: '../lists/lead-card.css',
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
  readonly path = input.required<LeadingPath>();
  readonly link = input.required<string[]>();
  /** These two are translation keys. */
  readonly intro = input('CARRY_ON');
  readonly action = input('CONTINUE');
  readonly opened = output();
  protected readonly end = computed(() => readDay(this.path().ExpiryDate));
}
