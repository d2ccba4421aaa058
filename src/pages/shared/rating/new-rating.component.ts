import { DecimalPipe, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppSessionObject, GlobalErrorHandler } from '@/appservices';
import { Latest } from '@/core/latest';
import type { Id } from '@/core/learning/courses/course-record';
import { RatingService } from '@/core/learning/feedback/rating-service';
import {
  type GivenOption,
  isOnRecord,
  type RatingRow,
  ratingSummary,
  wasRated,
} from '@/core/learning/feedback/ratings';
import { answerOf } from '@/core/server/answer-of';
import { isLit, RatingIconComponent } from '@/ui/rating-icon.component';
import { GiveRatingComponent } from './give-rating.component';

/** How the error log knows it, and what fails in the list of what is still to be rated. */
type Place = readonly [module: string, page: string, method: string];
const place: Place = ['Rating', 'GetRarting', 'giveRating'];
const placeInList: Place = ['feedbackList', 'feedbacklist', 'postRating'];

/**
 * Lets a learner rate a course or a learning path, and shows what others think of it:
 * `<app-new-rating-component moduleType="LEARNINGPATH" [objectId]="7" [myRating]="0" [options]="path.RatingOption" />`
 */
@Component({
  selector: 'app-new-rating-component',
  imports: [DecimalPipe, GiveRatingComponent, NgTemplateOutlet, RatingIconComponent, TranslatePipe],
  templateUrl: './new-rating.component.html',
  styleUrl: './new-rating.component.css',
  host: { class: 'card', '[class.brief]': 'brief()' },
})
export class NewRatingComponent {
  private readonly errors = inject(GlobalErrorHandler);
  private readonly server = inject(RatingService);
  private readonly session = inject(AppSessionObject);

  /** A translation key or a finished text. */
  readonly heading = input('RATINGS');
  readonly moduleType = input.required<string>();
  readonly objectId = input.required<Id>();
  /** What the learner has given before; 0 or nothing for none. */
  readonly myRating = input<Id | null>();
  /** What can be given, from the lowest up; nothing where it can't be rated. */
  readonly options = input<readonly GivenOption[] | null>([]);
  /** Why it can't be rated yet: a translation key. */
  readonly notYet = input('');
  /** Who gave what, where the page knows it; else the server is asked. */
  readonly allRatings = input<readonly RatingRow[] | null>(null);
  /** One line of a list: who gave what unfolds. */
  readonly brief = input(false);
  /** The server has the learner's rating. This is what all think now. */
  readonly rated = output<{ average: number; total: number }>();

  protected readonly isSending = signal(false);
  protected readonly hasFailed = signal(false);
  private readonly average = new Latest((asked: [type: string, id: Id]) =>
    this.getAvgRating(...asked),
  );
  /** Also without a network: nobody knows then whether somebody has rated it. */
  protected readonly isUnknown = computed(() => this.average.waiting() || this.average.failed());
  /** The answer to a rating, until the page brings newer rows; 0 when the server keeps an earlier one. */
  private readonly answer = signal<{ value: number; rows: readonly RatingRow[] } | null>(null);

  protected readonly own = computed(() => Number(this.myRating()) || this.answer()?.value || 0);
  protected readonly whyNot = computed(
    () => this.notYet() || (this.answer()?.value === 0 ? 'RATED_BEFORE' : ''),
  );
  protected readonly summary = computed(() => {
    const rows = this.answer()?.rows ?? this.allRatings();
    const average = this.average.value();
    return rows
      ? ratingSummary(rows, rows[0]?.AVGRating)
      : ratingSummary(average?.RatingOption ?? [], average?.AvgRating);
  });
  protected readonly shape = computed(
    () => this.options()?.[0]?.RatingShape || this.summary().counts[0]?.shape || 'Star',
  );
  /** Faces and thumbs have no "out of five". */
  protected readonly isStar = computed(() => !['Smiley', 'Thumbs'].includes(this.shape()));
  protected readonly isLit = isLit;

  constructor() {
    effect(() => {
      const asked: [string, Id] = [this.moduleType(), this.objectId()];
      const isKnown = this.allRatings() !== null;
      untracked(() => {
        this.answer.set(null);
        if (!isKnown) void this.average.load(asked);
      });
    });
  }

  protected async postRating(option: string): Promise<void> {
    if (this.isSending()) return;
    const id = this.objectId();
    this.isSending.set(true);
    this.hasFailed.set(false);
    try {
      const rows = await answerOf(
        this.server.lpRating(this.session.domainId, id, Number(option), this.moduleType()),
      );
      if (!rows || !isOnRecord(rows)) throw new Error('The server has not taken the rating.');
      const chosen = this.options()?.find(({ OptionID }) => String(OptionID) === option);
      if (id === this.objectId()) {
        const value = wasRated(rows) ? 0 : Number(chosen?.OptionValue ?? option);
        this.answer.set({ value, rows });
        this.rated.emit(this.summary());
      }
    } catch (error) {
      this.hasFailed.set(true);
      this.errors.logError(error, ...(this.brief() ? placeInList : place));
    }
    this.isSending.set(false);
  }

  private async getAvgRating(type: string, id: Id) {
    const { domainId, userId } = this.session;
    const answer = firstValueFrom(this.server.getAvgRating(domainId, userId, type, id));
    return (await this.errors.watched(answer, ...place))?.[0];
  }
}
