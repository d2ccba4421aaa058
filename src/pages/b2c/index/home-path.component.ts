/*
 * Draws one learning path as a card with its picture, its link, its state and a bookmark button.
 * Everything shown derives from the two inputs, so a new row from the parent redraws it. The card
 * changes nothing itself: opening and bookmarking go out as events, and a changed mark comes back
 * in through the input.
 */
import { DatePipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LearningOpener } from '@/core/learning/learning-opener';
import { isExpired } from '@/core/learning/paths/path-end';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { BookmarkButtonComponent } from '@/pages/shared/paths/paths.exports';
import { readDay } from '@/wire/answers';
import { type HomePanelRow, progress, shareOf } from './panels';

/** A learning path in a panel of the home. */
@Component({
  selector: 'app-home-path',
  imports: [BookmarkButtonComponent, DatePipe, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    <app-learning-art class="art" [picture]="path().thumbnailURL" of="learningpath" />
    <div class="what">
      <h3>
        <a [routerLink]="link()" (click)="opened.emit()"
          ><bdi>{{ path().name }}</bdi></a
        >
      </h3>
    </div>
    <div class="foot">
      <span class="small quiet">
        @if (share() >= 0) {
          <span class="bar" [class]="colour()"><i [style.width.%]="share()"></i></span>
          {{ 'PERCENT_DONE' | translate: { percent: share() } }}
        } @else if (hasEnded()) {
          {{ 'EXPIRED' | translate }}
        } @else if (end()) {
          {{ 'UNTIL_DAY' | translate: { value: end() | date } }}
        }
      </span>
      <app-bookmark-button
        [isMarked]="isMarked()"
        [name]="path().name"
        (pressed)="bookmark.emit()"
      />
    </div>
  `,
  styleUrls: ['../../shared/lists/list-card.css', './home-path.component.css'],
})
export class HomePathComponent {
  private readonly opener = inject(LearningOpener);
  readonly path = input.required<HomePanelRow>();
  /**
   * Kept apart from the row, since a mark set in one panel holds for the same path in the others.
   */
  readonly isMarked = input.required<boolean>();
  readonly opened = output();
  readonly bookmark = output();

  /**
   * The leading ".." makes the route relative to the parent of the present one.
   */
  protected readonly link = computed(() => {
    const { id, assignmentId } = this.path();
    return ['..', ...this.opener.routeOfPath(id, assignmentId)];
  });
  /**
   * A missing percentage gives -1 and hides the bar, while 0 shows an empty one. Progress comes
   * before the day in the template, so a path begun and expired still shows its percentage.
   */
  protected readonly share = computed(() => shareOf(this.path()));
  /**
   * Works on the rounded share: 99.6 becomes 100 and gets "success_progress".
   */
  protected readonly colour = computed(() => progress(this.share()));
  protected readonly end = computed(() => readDay(this.path().expiryDate));
  protected readonly hasEnded = computed(() => isExpired(this.path().expiryDate));
}
