/*
 * Leads an investor through two views of one state: the form that asks for the e-mail address
 * while the step is 'who', and the M-PIN road for every later step. Each keystroke goes to the
 * state, which drops an earlier "not registered" at once. A mistake shows only after the form has
 * been tried.
 */
import { Component, inject, input, output } from '@angular/core';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { InvestorState } from './investor-state';
import { PinRoadComponent } from '../consumerservices/pin-road.exports';
import { WhoFormComponent } from './who-form.component';

@Component({
  selector: 'app-investor-panel',
  imports: [
    ControlDirective,
    FieldComponent,
    KeyboardDirective,
    PinRoadComponent,
    WhoFormComponent,
  ],
  providers: [InvestorState],
  template: `
    @if (state.step() === 'who') {
      <app-who-form
        heading="INVESTORSIGNIN"
        hint="INVESTORSIGNINHINT"
        [state]="state"
        [hasOthers]="hasOthers()"
        (others)="others.emit()"
      >
        <app-field label="EMAILID" [mistake]="state.tried() ? state.emailMistake() : ''">
          <input
            #typed
            appControl
            appKeyboard="email"
            name="email"
            autocomplete="username"
            [value]="state.email()"
            (input)="state.type(typed.value)"
          />
        </app-field>
      </app-who-form>
    } @else {
      <app-pin-road fieldId="MPIN1" [road]="state" />
    }
  `,
})
export class InvestorPanelComponent {
  /**
   * Provided by this component, so each panel starts with an address and a step of its own, and
   * they end with it.
   */
  protected readonly state = inject(InvestorState);
  readonly hasOthers = input.required<boolean>();
  readonly others = output();
}
