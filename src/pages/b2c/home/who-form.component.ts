/*
 * Frames the question who somebody is: the parent puts the fields inside, and the state knows
 * whether they are filled in well enough. On submit the form is marked as tried, the state asks
 * the server if somebody is named, and the focus then goes to the first mistake. Ticking "remember
 * me" writes straight into the state.
 */
import { Component, contentChild, ElementRef, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AskAgainComponent } from '@/auth/codes/codes.exports';
import { ControlDirective } from '@/ui/field.component';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { readyToType } from '@/ui/ready-to-type';
import { TickComponent } from '@/ui/tick.component';
import type { PanelState } from './panel-state';

/** Asks who somebody is. The fields stand inside. */
@Component({
  selector: 'app-who-form',
  imports: [AskAgainComponent, TickComponent, TranslatePipe],
  template: `
    <form class="stack login_box" novalidate (submit)="check($event)">
      <div>
        <h1>{{ heading() | translate }}</h1>
        <p class="quiet">{{ hint() | translate }}</p>
      </div>
      <ng-content />
      <app-tick text="REMEMBERME" [(ticked)]="state().remember" />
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
  /**
   * The control stands within a field component, not directly in this form's content, so the
   * search goes deeper. It reads the element, since the directive itself can't be focused.
   */
  private readonly field = contentChild(ControlDirective, {
    descendants: true,
    read: ElementRef<HTMLElement>,
  });

  constructor() {
    readyToType(this.field);
  }

  protected async check(event: Event): Promise<void> {
    event.preventDefault();
    // Without this the fields keep quiet about their mistakes, and the focus below would find none
    // to go to.
    this.state().tried.set(true);
    // An investor's empty address leaves `isNamed` false: no question goes to the server, and the
    // field shows ENTEREMAIL. A well-formed address that was refused before is asked about again.
    if (this.state().isNamed()) await this.state().check();
    // The server may object to a field, too.
    this.focus(firstMistake);
  }
}
