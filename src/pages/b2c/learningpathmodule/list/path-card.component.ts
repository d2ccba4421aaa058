import { DatePipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { endDay, isExpired } from '@/core/learning/paths/path-end';
import {
  BookmarkButtonComponent,
  isBookmarked,
  PathArtComponent,
  type PathListRow,
  progressOf,
} from '@/pages/shared/paths/paths.module';
import { IconComponent } from '@/ui/icon.component';

/** A learning path in a list: how far the learner is, and until when it is open. */
@Component({
  selector: 'app-path-card',
  imports: [
    BookmarkButtonComponent,
    DatePipe,
    DecimalPipe,
    IconComponent,
    PathArtComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './path-card.component.html',
  styleUrls: ['../../../shared/lists/list-card.css', './path-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PathCardComponent {
  readonly path = input.required<PathListRow>();
  readonly link = input.required<string[]>();
  /** Whether somebody's own list, with its progress and bookmarks, or the catalogue. */
  readonly isOwn = input(true);
  readonly opened = output();
  readonly bookmark = output();

  protected readonly view = computed(() => {
    const path = this.path();
    const progress = progressOf(path);
    return {
      facts: [path.TopicName, path.objectType].filter((text) => text && text !== '-'),
      percent: Math.max(0, Math.round(Number(path.percentage) || 0)),
      isBegun: progress === 'inProgress',
      isDone: progress === 'completed',
      isExpired: isExpired(path.ExpiryDate),
      end: endDay(path.ExpiryDate),
      isBookmarked: isBookmarked(path),
      rating: path.RatingOption?.length ? Number(path.avgRating) : 0,
    };
  });
}
