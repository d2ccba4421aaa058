/*
 * Turns one row of the public path list into what its card shows. The row comes in through path,
 * and view derives the link, facts, end day and rating from it in one computed value. showsRating
 * starts as false, and rated has the same payload as the rating component's output, so that new
 * figures can travel on to the list.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { DatePipe, DecimalPipe } from '@angular/common';
import { TranslatePipe } from '@ngx-translate/core';
import { isExpired } from '@/core/learning/paths/path-end';
import { FactsComponent, LearningArtComponent, levelText } from '@/pages/shared/lists/lists.module';
import { type PathListRow, topicFacts } from '@/pages/shared/paths/paths.exports';
import { IconComponent } from '@/ui/icon.component';
import { PopoverComponent } from '@/ui/popover.component';
import { readDay } from '@/wire/answers';
import { Joining } from '../joining/joining';
import { PathLinkDirective } from '../joining/path-link.directive';
import { InvestorRatingComponent, type PathStanding } from './investor-rating.component';

/** A learning path that everybody may see: what it is, how hard, and what others think of it. */
@Component({
  selector: 'app-public-path-card',
  imports: [
    DatePipe,
    DecimalPipe,
    FactsComponent,
    IconComponent,
    InvestorRatingComponent,
    LearningArtComponent,
    PathLinkDirective,
    PopoverComponent,
    TranslatePipe,
  ],
  templateUrl: './public-path-card.component.html',
  styleUrls: ['../../../shared/lists/list-card.css', './public-path-card.component.css'],
})
export class PublicPathCardComponent {
  /**
   * An imported function is out of a template's reach, so it is made a member here.
   */
  protected readonly levelText = levelText;
  protected readonly joining = inject(Joining);
  readonly path = input.required<PathListRow>();
  readonly rated = output<PathStanding>();

  /** The ratings are asked for when somebody looks at them. */
  protected readonly showsRating = signal(false);
  /**
   * Computed again when path gets another row object; changing a field inside the same object
   * would not be noticed. A missing or empty RatingOption makes canBeRated false. An avgRating
   * that is no number counts as 0: '4.5' gives 4.5, while undefined becomes NaN and then 0.
   */
  protected readonly view = computed(() => {
    const path = this.path();
    return {
      link: {
        id: path.REF_LP_ID,
        assignmentId: path.assignmentId,
        name: path.LearningPath_Name,
      },
      facts: topicFacts(path),
      end: readDay(path.ExpiryDate),
      isExpired: isExpired(path.ExpiryDate),
      canBeRated: !!path.RatingOption?.length,
      rating: Number(path.avgRating) || 0,
    };
  });
}
