/*
 * Shows the form with which a distributor signs in, and leaves what is typed and every step to
 * `DistributorState`. The component provides that state itself, so each panel has its own, which
 * is destroyed with it.
 */
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { DistributorState } from './distributor-state';
import { PinRoadComponent } from '../consumerservices/pin-road.exports';
import { WhoFormComponent } from './who-form.component';

@Component({
  selector: 'app-distributor-panel',
  imports: [ControlDirective, FieldComponent, PinRoadComponent, TranslatePipe, WhoFormComponent],
  providers: [DistributorState],
  templateUrl: './distributor-panel.component.html',
  styles: `
    .pair {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: 8px;
    }
    .coupon {
      justify-self: start;
      min-height: 0;
      padding: 0;
    }
  `,
})
export class DistributorPanelComponent {
  protected readonly state = inject(DistributorState);
  readonly hasOthers = input.required<boolean>();
  readonly others = output();

  /** As the server numbers them. */
  protected readonly partnerKinds = ['ARN', 'RIA'];
  /**
   * The order is that of `PersonKind`, by which `DistributorState` also picks its event names: 2
   * is the mobile number.
   */
  protected readonly personKinds = ['EMAILID', 'EUIN', 'MOBILE'];
  /**
   * Runs parallel to `personKinds`, so a change of order there has to be made here too.
   */
  protected readonly keyboards = ['email', 'text', 'tel'];
}
