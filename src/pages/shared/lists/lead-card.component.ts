import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { FactsComponent } from './facts.component';
import { LearningArtComponent } from './learning-art.component';
import { type LearningRow, TopicArea } from './topic-area';

/** What most people have come for, such as the course that they were last at. */
@Component({
  selector: 'app-lead-card',
  imports: [FactsComponent, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    @if (lead(); as lead) {
      <section class="card">
        <app-learning-art [picture]="lead.row.thumbnailURL" [of]="area.cardOf(lead.row).of" />
        <div>
          <app-facts [facts]="[lead.why]" />
          <h2>
            <bdi>{{ lead.row.name }}</bdi>
          </h2>
          <app-facts [facts]="lead.facts" />
        </div>
        <a class="btn main" [routerLink]="link()">{{ lead.action | translate }}</a>
      </section>
    }
  `,
  styleUrl: './lead-card.css',
})
export class LeadCardComponent {
  readonly rows = input.required<readonly LearningRow[]>();
  /** The calling page shows topics, not the list that the row is in. */
  readonly fromTopics = input(false);

  protected readonly area = inject(TopicArea);
  protected readonly lead = computed(() => this.area.leadOf(this.rows()));
  protected readonly link = computed(() => {
    const lead = this.lead();
    return lead && this.area.wayTo(lead.row, this.fromTopics());
  });
}
