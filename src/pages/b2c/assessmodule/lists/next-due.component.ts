/*
 * Puts the test that ends next on a card with a button to its page. `assessmentDue` picks it from
 * the rows that the host passes in, and `day` and `link` follow from that choice. Without such a
 * test nothing is drawn.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { EncryptedStorage } from '@/appservices';
import { LearningArtComponent } from '@/pages/shared/lists/lists.module';
import { assessmentDue, dueDay } from '../assess-rules';
import type { AssessmentRow } from '../assessment-record';

/** The test that most people have come for: the next one that ends. */
@Component({
  selector: 'app-next-due',
  imports: [LearningArtComponent, DatePipe, RouterLink, TranslatePipe],
  template: `
    @if (due(); as assessment) {
      <section class="card">
        <app-learning-art [picture]="assessment.thumbnailURL" of="assess" />
        <div>
          <p class="small quiet">
            {{ 'DUE_NEXT' | translate: { value: day(assessment) | date } }}
          </p>
          <h2>
            <bdi>{{ assessment.name }}</bdi>
          </h2>
        </div>
        <a class="btn main" [routerLink]="link()">{{ 'OPEN' | translate }}</a>
      </section>
    }
  `,
  styleUrl: '../../../shared/lists/lead-card.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NextDueComponent {
  readonly assessments = input.required<readonly AssessmentRow[]>();

  private readonly storage = inject(EncryptedStorage);
  protected readonly due = computed(() => assessmentDue(this.assessments()));
  /**
   * Held as a field because a template can call only members of its component.
   */
  protected readonly day = dueDay;
  protected readonly link = computed(() => {
    // With nothing due both ids fall back to empty text; the template doesn't draw the link then.
    const { id = '', Topic_ID = '' } = this.due() ?? {};
    // The ids are encrypted one by one, topic first, and must keep the order in which they are
    // unpacked.
    const [topic, assessment] = [Topic_ID, id].map((one) => this.storage.encrypt(String(one)));
    // Without a leading slash the link is resolved from the current route.
    return ['assesslist', topic, 'assessdetails', assessment];
  });
}
