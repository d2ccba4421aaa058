/*
 * Draws one row of a topic's list as a card. What depends on the kind of row comes from the
 * injected `TopicArea`: it supplies the card's contents and the way to the row's page. The card
 * doesn't enrol anyone itself; it only emits `enrol` and leaves the work to its parent. In the
 * catalogue the button takes the place of the test tags, and the standing appears only if it has a
 * day.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FactsComponent } from './facts.component';
import { LearningArtComponent } from './learning-art.component';
import { type LearningRow, TopicArea } from './topic-area';

/** A course or a test in the list of its topic: what it is, and how far the learner has come. */
@Component({
  selector: 'app-learning-card',
  imports: [DatePipe, FactsComponent, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    <app-learning-art class="art" [picture]="row().thumbnailURL" [of]="card().of" />
    <div class="what">
      <h2 class="m-widget24__title">
        <a [routerLink]="link()"
          ><bdi>{{ row().name }}</bdi></a
        >
      </h2>
      <app-facts [facts]="card().facts" />
      @if (card().about; as about) {
        <p class="m-widget19__body small quiet description">
          <bdi>{{ about }}</bdi>
        </p>
      }
    </div>
    <div class="row spread foot">
      @let standing = card().standing;
      @if (!canEnrol() || standing.day) {
        <span class="tag" [class]="standing.look">
          {{ standing.text | translate: { value: standing.value ?? (standing.day | date) } }}
        </span>
      }
      @if (area.isOnPhone?.(row())) {
        <span class="tag good">{{ 'ON_THIS_PHONE' | translate }}</span>
      }
      @if (canEnrol()) {
        <button type="button" class="btn small" [disabled]="isBusy()" (click)="enrol.emit()">
          {{ 'ENROLL' | translate }}
        </button>
      } @else if (card().tests?.length) {
        <span class="pre_post_assessment">
          @for (test of card().tests; track test.text) {
            <span class="tag" [class.good]="test.isDone" [title]="test.name">
              {{ test.text | translate }}
            </span>
          }
        </span>
      }
    </div>
  `,
  styleUrls: ['./list-card.css', './learning-card.component.css'],
})
export class LearningCardComponent {
  readonly row = input.required<LearningRow>();
  /** The learner only sees it in the catalogue, and may have it. */
  readonly canEnrol = input(false);
  /**
   * Disables the enrol button, so that a second click can't emit again while the parent is at
   * work.
   */
  readonly isBusy = input(false);
  /**
   * Carries no row: the parent has to know from its own binding which card was pressed.
   */
  readonly enrol = output();

  protected readonly area = inject(TopicArea);
  /**
   * The template reads this many times, but `cardOf` runs again only when the row or another
   * signal that it reads changes. In the standing's text a value goes before the day, and since
   * `??` passes over only null and undefined, a value of 0 is still shown.
   */
  protected readonly card = computed(() => this.area.cardOf(this.row()));
  protected readonly link = computed(() => this.area.wayTo(this.row()));
}
