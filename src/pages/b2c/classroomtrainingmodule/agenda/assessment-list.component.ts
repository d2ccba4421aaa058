/*
 * Lists the linked assessments, those of `pre` before those of `post`, each with a button. A press
 * hands the row to the parent through `launch`; where it leads is the parent's choice. With no
 * rows the host is empty and its style hides it.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Assessment, Linked } from './agenda-rules';

/** The assessments before and after a session, or the whole class. */
@Component({
  selector: 'app-assessment-list',
  imports: [TranslatePipe],
  template: `
    @for (group of groups; track group.heading) {
      @for (one of linked()[group.of]; track one.ID) {
        <div class="row spread">
          <p>
            <span class="small quiet">{{ group.heading | translate }}</span>
            <br />
            <bdi>{{ one.Name }}</bdi>
          </p>
          <button type="button" class="btn" [disabled]="!one.isActive" (click)="launch.emit(one)">
            {{ one.Availibility | translate }}
          </button>
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--gap-s);
    }
    :host:empty {
      display: none;
    }
  `,
})
export class AssessmentListComponent {
  readonly linked = input.required<Linked>();
  readonly launch = output<Assessment>();
  /**
   * The order here is the order on the page. `as const` keeps `of` to the exact keys by which the
   * template reads `linked`.
   */
  protected readonly groups = [
    { heading: 'PREASSESSMENTNAME', of: 'pre' },
    { heading: 'POSTASSESSMENTNAME', of: 'post' },
  ] as const;
}
