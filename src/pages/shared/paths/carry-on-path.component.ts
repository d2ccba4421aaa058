/*
 * Shows one path as a card with its picture, name, progress and a link to go on. All of it comes
 * in through inputs, and the facts under the name are derived from the path, so they follow when
 * another path is passed in. A click on the link navigates and also tells the parent.
 */
import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { readDay } from '@/wire/answers';
import { type Fact, FactsComponent, LearningArtComponent } from '@/pages/shared/lists/lists.module';
import type { PathListRow } from './path-list';

/** What its card shows of a path. */
export type LeadingPath = Pick<
  PathListRow,
  'ExpiryDate' | 'LearningPath_Name' | 'percentage' | 'topicThumbnail'
>;

/** The path that most learners have come for, such as one that they have begun and that ends first. */
@Component({
  selector: 'app-carry-on-path',
  imports: [FactsComponent, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    <section class="card">
      <app-learning-art [picture]="path().topicThumbnail" of="learningpath" />
      <div>
        <app-facts [facts]="[{ text: intro() }]" />
        <h2>
          <bdi>{{ path().LearningPath_Name }}</bdi>
        </h2>
        @if (path().percentage >= 0) {
          <div class="bar"><i [style.width.%]="path().percentage"></i></div>
        }
        <app-facts [facts]="facts()" />
      </div>
      <a class="btn main" [routerLink]="link()" (click)="opened.emit()">{{
        action() | translate
      }}</a>
    </section>
  `,
  styleUrl: '../lists/lead-card.css',
  styles: `
    .bar {
      max-width: 420px;
      margin-block: 8px 4px;
    }
  `,
})
export class CarryOnPathComponent {
  readonly path = input.required<LeadingPath>();
  readonly link = input.required<string[]>();
  /** These two are translation keys. */
  readonly intro = input('NEXT_FOR_YOU');
  readonly action = input('CONTINUE');
  readonly opened = output();
  /**
   * A percentage below 0 means not started and gives no fact, just as the template then leaves out
   * the bar; 0 still gives both. With 40 and a readable end there are two facts, the percentage
   * first; with -1 and no end the list is empty.
   */
  protected readonly facts = computed((): Fact[] => {
    const { percentage: count, ExpiryDate } = this.path();
    const day = readDay(ExpiryDate);
    return [
      ...(count >= 0 ? [{ text: 'PERCENT_DONE', count }] : []),
      ...(day ? [{ text: 'UNTIL_DAY', day }] : []),
    ];
  });
}
