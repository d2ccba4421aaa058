import { Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { type Fact, FactsComponent } from './facts.component';
import { LearningArtComponent } from './learning-art.component';

/** What most people have come for, such as the course that they were last at. */
export interface LeadCard {
  picture?: string | null;
  /** Whose sign stands in for a missing picture: see `app-learning-art`. */
  of: string;
  why: Fact;
  name: string;
  /** Below 0 where nobody has begun it. */
  percent?: number;
  facts: readonly Fact[];
  /** What the button says. */
  action: string;
  /** Without one there is a button, and the page opens it. */
  link?: readonly string[];
}

/** The one thing above a list that leads on with a strong button. */
@Component({
  selector: 'app-lead-card',
  imports: [FactsComponent, LearningArtComponent, RouterLink, TranslatePipe],
  template: `
    <section class="card">
      <app-learning-art [picture]="lead().picture" [of]="lead().of" />
      <div>
        <app-facts [facts]="[lead().why]" />
        <h2>
          <bdi>{{ lead().name }}</bdi>
        </h2>
        @if (lead().percent! >= 0) {
          <div class="bar"><i [style.width.%]="lead().percent"></i></div>
        }
        <app-facts [facts]="lead().facts" />
      </div>
      @if (lead().link; as link) {
        <a class="btn main" [routerLink]="link" (click)="opened.emit()">{{
          lead().action | translate
        }}</a>
      } @else {
        <button type="button" class="btn main" (click)="opened.emit()">
          {{ lead().action | translate }}
        </button>
      }
    </section>
  `,
  styles: `
    section {
      display: grid;
      grid-template-columns: 64px minmax(0, 1fr) auto;
      gap: var(--gap) 20px;
      align-items: center;
      padding: var(--gap-l);
    }

    app-learning-art {
      height: 64px;
    }

    .bar {
      max-width: 420px;
      margin-block: 8px 4px;
    }

    @media (max-width: 639px) {
      section {
        grid-template-columns: 64px minmax(0, 1fr);
        padding: var(--gap);
      }

      .btn {
        grid-column: 1 / -1;
      }
    }
  `,
})
export class LeadCardComponent {
  readonly lead = input.required<LeadCard>();
  readonly opened = output();
}
