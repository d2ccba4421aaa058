/*
 * Connects the investor registration page to its state. The component holds no form logic: it
 * provides an InvestorRegistration of its own, so the entries live as long as the page does, and
 * passes it to the template. Entering the page starts loading the states.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onPageEnter } from '@/core/navigation/page-entry';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { NewPasswordComponent } from '@/ui/new-password.component';
import { EntryComponent } from '../form/entry.component';
import { RegistrationComponent } from '../form/registration.component';
import { InvestorRegistration } from './investor-registration';

/** Where investors open an account. */
@Component({
  selector: 'app-register-template-2',
  imports: [
    ControlDirective,
    EntryComponent,
    FieldComponent,
    NewPasswordComponent,
    RegistrationComponent,
    TranslatePipe,
  ],
  providers: [InvestorRegistration],
  templateUrl: './register-template-2.component.html',
  styleUrl: '../form/fields.css',
})
export class Register_Template_2Component extends BaseComponent {
  protected readonly state = inject(InvestorRegistration);
  /**
   * Copied from the state when the component is created, so the field above must be initialised
   * first.
   */
  readonly canDeactivate = this.state.canDeactivate;
  protected readonly page = onPageEnter(
    { key: PageKeys.PG_B2C_USER_REGISTER2, view: 'evt_vpv_tracking_register_investor' },
    async () => {
      // Its result is not awaited: entry is granted with true while the states may still be on
      // their way.
      this.state.loadStates();
      return true;
    },
  );
}
