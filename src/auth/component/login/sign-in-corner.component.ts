/*
 * Shows the organisation's text and, unless the list of languages is empty, a language choice that
 * hands each pick to `Languages`.
 */
import { Component, inject } from '@angular/core';
import { LanguageChoiceComponent } from '../../door/language-choice.component';
import { Languages } from './languages';
import { LoginState } from './login-state';

/** Above a sign-in form: what the organisation wants to say there, and its languages. */
@Component({
  selector: 'header[appSignInCorner]',
  imports: [LanguageChoiceComponent],
  template: `
    <span class="quiet small">{{ state.topRightvalue }}</span>
    @if (state.languages.length) {
      <app-language-choice [choices]="state.languages" (choose)="languages.change($event)" />
    }
  `,
  styles: `
    :host {
      grid-row: 1;
      justify-self: end;
    }
    @media (max-width: 760px) {
      :host {
        display: contents;
      }
      .quiet:empty {
        display: none;
      }
    }
  `,
  host: { class: 'row' },
})
export class SignInCornerComponent {
  /**
   * `signInServices` lists both this and `Languages`, so a corner and a form below the same
   * provider share one state.
   */
  protected readonly state = inject(LoginState);
  protected readonly languages = inject(Languages);
}
