import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Training } from '../training';
import { localDay } from '@/core/language/server-date';
import type { TrainingRole } from '../training-records';
import { controlsOf, type Control } from './controls';
import { TrainingActions } from './training-actions';

/** What somebody can do with one class: `<app-training-controls [training]="row" [role]="role()" />`. */
@Component({
  selector: 'app-training-controls',
  imports: [TranslatePipe],
  template: `
    @for (button of controls().buttons; track button.control) {
      <button
        type="button"
        class="btn"
        [class.main]="isDue(button.control)"
        [disabled]="button.disabled"
        [attr.title]="button.disabled ? (whyNot(button.control) | translate) : null"
        (click)="open(button.control)"
      >
        {{ (button.control === 'CANCEL' ? 'CANCEL_CLASS' : button.control) | translate }}
        @if (button.control === 'REQUEST') {
          <span>+{{ training().standing.requests }}</span>
        }
      </button>
    }
    @if (controls().note; as note) {
      <p class="small quiet">* {{ note | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--gap-s);
    }
    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrainingControlsComponent {
  readonly training = input.required<Training>();
  readonly role = input.required<TrainingRole>();

  private readonly actions = inject(TrainingActions);
  protected readonly controls = computed(() => {
    const { page, standing } = this.training();
    const place = { page, hasQrCodes: this.actions.hasQrCodes() };
    return controlsOf(this.role(), standing, localDay(), place);
  });

  /** The answer that is due is the strong button; on the page of one class enrolling is, too. */
  protected isDue(control: Control): boolean {
    const { page, sessions } = this.training();
    if (control === 'ENROLL') return page === 'agenda';
    if (control === 'MARKATTENDANCE') return sessions.some(({ day }) => day === localDay());
    return control === 'ACCEPT' || control === 'REQUEST';
  }

  protected whyNot(control: Control): string {
    if (control === 'INITIATE_FEEDBACK') return 'FEEDBACKALREADYACTIVATED';
    return this.controls().note ?? 'NOT_OPEN_NOW';
  }

  protected open(control: Control): void {
    this.actions.open({ control, training: this.training(), role: this.role() });
  }
}
