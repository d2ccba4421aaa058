import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { dueDay, isOpen, isPassed, standingOfTest } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

/** An assessment in a list: how the learner stands, and until when it is open. */
@Component({
  selector: 'app-assess-card',
  imports: [LearningArtComponent, DatePipe, RouterLink, TranslatePipe],
  templateUrl: './assess-card.component.html',
  styleUrls: ['../../../shared/lists/list-card.css', './assess-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssessCardComponent {
  readonly assessment = input.required<AssessmentRow>();
  /** Whether the learner has it, or only sees it in the catalogue. */
  readonly isOwn = input(true);
  readonly canEnrol = input(false);
  readonly isBusy = input(false);
  readonly enrol = output();

  private readonly storage = inject(EncryptedStorage);
  protected readonly link = computed(() => [
    'assessdetails',
    this.storage.encrypt(String(this.assessment().id)),
  ]);
  protected readonly standing = computed(() => standingOfTest(this.assessment()));
  /** Nobody has to hurry with what is done, or over. */
  protected readonly due = computed(() => {
    const row = this.assessment();
    return isOpen(row) && !isPassed(row) ? dueDay(row) : null;
  });
}
