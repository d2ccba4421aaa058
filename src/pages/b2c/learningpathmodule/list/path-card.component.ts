import { DatePipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LearningOpener } from '@/core/learning/learning-opener';
import { statusAt } from '@/core/learning/standing';
import { FactsComponent, LearningArtComponent } from '@/pages/shared/lists/lists.module';
import {
  BookmarkButtonComponent,
  isBookmarked,
  type PathListRow,
  standingOfPath,
  topicFacts,
} from '@/pages/shared/paths/paths.exports';
import { NewRatingComponent } from '@/pages/shared/rating/rating.exports';
import { IconComponent } from '@/ui/icon.component';
import { readable } from '@/ui/markup/found-text';
import { PopoverComponent } from '@/ui/popover.component';

export const linkTo = (opener: LearningOpener, path: PathListRow): string[] =>
  opener.routeOfPath(path.REF_LP_ID, path.assignmentId).slice(1);

/** A learning path in a list: how far the learner is, and until when it is open. */
@Component({
  selector: 'app-path-card',
  imports: [
    BookmarkButtonComponent,
    DatePipe,
    DecimalPipe,
    FactsComponent,
    IconComponent,
    NewRatingComponent,
    LearningArtComponent,
    PopoverComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './path-card.component.html',
  styleUrls: ['../../../shared/lists/list-card.css', './path-card.component.css'],
})
export class PathCardComponent {
  readonly path = input.required<PathListRow>();
  /** Whether somebody's own list, with its progress and bookmarks, or the catalogue. */
  readonly isOwn = input(true);
  readonly opened = output();
  readonly bookmark = output();
  /** What all think of the path, now that the learner has rated it. */
  readonly rated = output<{ average: number; total: number }>();

  private readonly opener = inject(LearningOpener);
  /** From the list on. */
  protected readonly link = computed(() => linkTo(this.opener, this.path()));
  /** The ratings load when somebody looks at them. */
  protected readonly showsRating = signal(false);
  protected newRating: { average: number; total: number } | null = null;

  protected readonly view = computed(() => {
    const path = this.path();
    return {
      facts: [
        ...topicFacts(path),
        ...(path.viewCount ? [{ text: 'VIEWS_COUNT', count: path.viewCount }] : []),
      ],
      about: readable(path.Description),
      percent: Math.max(0, Math.round(Number(path.percentage) || 0)),
      isBegun: statusAt(path.percentage) === 'inprogress',
      standing: standingOfPath(path, this.isOwn()),
      isBookmarked: isBookmarked(path),
      rating: Number(path.avgRating) || 0,
    };
  });

  /** A list in the order of ratings may move the card, so that waits until the learner has looked. */
  protected showNewRating(): void {
    if (this.newRating) this.rated.emit(this.newRating);
    this.newRating = null;
  }
}
