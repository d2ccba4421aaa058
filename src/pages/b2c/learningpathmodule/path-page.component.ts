import { DatePipe } from '@angular/common';
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '@/appservices';
import type { Id } from '@/core/learning/courses/course-record';
import type { GivenOption } from '@/core/learning/feedback/ratings';
import { NewRatingComponent } from '@/pages/shared/rating/rating.exports';
import { AlertComponent } from '@/ui/alert.component';
import { IconComponent } from '@/ui/icon.component';
import { MarkupComponent } from '@/ui/markup/markup.component';
import { NoticeComponent } from '@/ui/notice.component';
import { PathCertificates } from './path-certificates';
import { PathFeedback, type PathPage } from './path-feedback';

/** A learning path without its steps: what it is, and how far the learner has come. */
export interface PathHead {
  id: Id;
  name: string;
  percent: number;
  /** Steps that count. */
  done: number;
  all: number;
  endsOn: Date | null;
  completedOn: Date | null;
  isExpired: boolean;
  hasCertificate: boolean;
  /** What shows as the server has it. */
  record: {
    Description?: string | null;
    /** The path's feedback form. */
    Ref_FF_ID?: Id | null;
    /** The learner's own rating, and what can be given. */
    Rating?: Id | null;
    RatingOption?: GivenOption[] | null;
  };
}

/** Why there is no path to show. */
export type NoPath = 'loading' | 'missing' | 'failed' | 'not on this phone';

/** What all pages of a learning path have around its steps, which stand inside it. */
@Component({
  selector: 'app-path-page',
  imports: [
    AlertComponent,
    DatePipe,
    IconComponent,
    MarkupComponent,
    NewRatingComponent,
    NoticeComponent,
    TranslatePipe,
  ],
  templateUrl: './path-page.component.html',
  styleUrl: './path-page.component.css',
})
export class PathPageComponent {
  readonly path = input.required<PathHead | null>();
  readonly noPath = input.required<NoPath>();
  /** To which a feedback form leads back. */
  readonly page = input.required<PathPage>();
  readonly again = output();

  protected readonly certificates = inject(PathCertificates);
  protected readonly feedback = inject(PathFeedback);
  private readonly navigation = inject(NavigationService);

  protected readonly hasForm = ({ record }: PathHead) => Number(record.Ref_FF_ID) > 0;

  protected giveFeedback({ id, name, record }: PathHead): void {
    this.feedback.loadFeedbackForm(
      { page: this.page(), path: id },
      id,
      record.Ref_FF_ID ?? 0,
      name,
    );
  }

  protected goToList(): void {
    this.navigation.navigate(['learningpath']);
  }
}
