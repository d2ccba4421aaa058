import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AskAgainComponent } from '@/auth/codes/codes.module';
import { firstMistake, focusNext } from '@/ui/focus-next';
import type { PanelState } from './panel-state';

/** Asks who somebody is. The fields stand inside. */
@Component({
  selector: 'app-who-form',
  imports: [AskAgainComponent, TranslatePipe],
  template: `
    <form class="stack login_box" novalidate (submit)="check($event)">
      <div>
        <h1>{{ heading() | translate }}</h1>
        <p class="quiet">{{ hint() | translate }}</p>
      </div>
      <ng-content />
      <label class="row tick">
        <input
          #remember
          type="checkbox"
          [checked]="state().remember()"
          (change)="state().remember.set(remember.checked)"
        />
        {{ 'REMEMBERME' | translate }}
      </label>
      <button class="btn main" [attr.aria-disabled]="state().busy()">
        {{ 'CONTINUE' | translate }}
      </button>
      <app-ask-again [of]="state().questions" />
      <p class="new_user">
        {{ 'NEWHERE' | translate }}
        <button type="button" class="btn plain" (click)="state().register()">
          {{ 'SIGNUP' | translate }}
        </button>
      </p>
      @if (hasOthers()) {
        <button type="button" class="btn plain" (click)="others.emit()">
          {{ 'SIGNINASSOMEBODYELSE' | translate }}
        </button>
      }
    </form>
  `,
  styles: `
    .new_user {
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WhoFormComponent {
  readonly state = input.required<PanelState>();
  /** Translation keys. */
  readonly heading = input.required<string>();
  readonly hint = input.required<string>();
  /** The organisation lets in others, too. */
  readonly hasOthers = input.required<boolean>();
  readonly others = output();
  private readonly focus = focusNext();

  protected async check(event: Event): Promise<void> {
    event.preventDefault();
    this.state().tried.set(true);
    if (this.state().isNamed()) await this.state().check();
    // The server may object to a field, too.
    this.focus(firstMistake);
  }
}
