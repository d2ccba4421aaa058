/*
 * Ties the distributor form to the page around it. The component provides its own
 * DistributorRegistration, so each new instance of the page starts with a fresh state. Entering
 * the page hands its parameters to that state, which looks up what is known beforehand, while an
 * observer on the form's element reports whether a style sheet lets the form appear. Most
 * questions are passed on to the state; what stays here depends on whether the client firm's own
 * form is in use.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageKeys } from '@/appservices';
import { BaseComponent } from '@/core/base';
import { onEvent } from '@/core/events';
import { onPageEnter } from '@/core/navigation/page-entry';
import { clientFirm } from '@/environments/client-firm';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { NewPasswordComponent } from '@/ui/new-password.component';
import type { Mark } from '../form/existing-account';
import { unknownDistributor } from '../../consumerservices/public-calls.exports';
import { EntryComponent } from '../form/entry.component';
import { NoRegistrationComponent } from '../form/no-registration.component';
import { RegistrationComponent } from '../form/registration.component';
import { DistributorRegistration } from './distributor-registration';

/** Where distributors open an account. */
@Component({
  selector: 'app-register-template-1',
  imports: [
    ControlDirective,
    EntryComponent,
    FieldComponent,
    NewPasswordComponent,
    NoRegistrationComponent,
    RegistrationComponent,
    TranslatePipe,
  ],
  providers: [DistributorRegistration],
  templateUrl: './register-template-1.component.html',
  styleUrl: '../form/fields.css',
  styles: `
    /* Organisations offer the usual form by their own style sheet: "#distributor_template6". */
    .template6 {
      display: none;
    }
    .stranger {
      flex-wrap: wrap;
      justify-content: space-between;
      max-width: 1040px;
      margin: 0 auto var(--gap);
    }
    .stranger .btn {
      min-height: 24px;
      padding: 0;
    }
  `,
})
export class Register_Template_1Component extends BaseComponent {
  protected readonly state = inject(DistributorRegistration);
  /**
   * Read from `state` while the fields are set up, so it has to stand below it.
   */
  readonly canDeactivate = this.state.canDeactivate;
  /** Whom the sign-in, which has led here, asked about in vain. */
  protected readonly stranger = unknownDistributor;
  protected readonly kinds = ['ARN', 'RIA'];
  /**
   * Runs parallel to `kinds`: "ARN-" belongs to 'ARN' at 0, "IN" to 'RIA' at 1. Reorder both or
   * neither.
   */
  protected readonly prefixes = ['ARN-', 'IN'];
  protected readonly mailbox = clientFirm.mailboxes.distributorSupport;
  /**
   * Reading it before the view exists throws, so the constructor waits for the first rendering.
   */
  private readonly whole = viewChild.required('whole', { read: ElementRef<HTMLElement> });
  /** False where a style sheet hides the form. */
  protected readonly isShown = signal(false);
  protected readonly page = onPageEnter(
    { key: PageKeys.PG_B2C_USER_REGISTER1, view: 'evt_vpv_tracking_register_distributor' },
    async (params) => {
      // What is known beforehand may come while somebody types.
      void this.state.checkArn(params);
      // The handler ends without waiting for `checkArn`, whose answer may come much later.
      return true;
    },
  );

  constructor() {
    super();
    // Fetched here because `inject` needs an injection context, which the constructor has.
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      // The observer also reports once when it starts, so `isShown` is right without any resizing.
      // With `display: none` the width is 0 and gives false; a style sheet that arrives later
      // turns it to true.
      const size = new ResizeObserver(([form]) => this.isShown.set(form!.contentRect.width > 0));
      size.observe(this.whole().nativeElement as Element);
      destroyed.onDestroy(() => size.disconnect());
    });
    // 'b2chome' is logged as "event_distributor_header_login", whatever else comes as
    // "event_distributor_header_aboutus".
    onEvent('visitorHeader', (page) => {
      const name = page === 'b2chome' ? 'login' : 'aboutus';
      const event = `event_distributor_header_${name}`;
      void this._base._loggingService.setEventslog(event, 'Successful');
    });
  }

  /** To what somebody has typed at the sign-in. */
  protected goBack(page: string): void {
    void this._base._navigation.router.navigateByUrl(page);
  }

  /** The usual form leaves it to the registration to say so. */
  protected check(mark: Mark): void {
    if (this.state.isClientForm()) void this.state.getUserType(mark);
  }

  /** The organisation's own picture. */
  protected picture(): string {
    // With a domainId of 7 this gives "./assets/7/media/img/distribution_registration.png".
    const { domainId } = this._base._appSessionObject;
    return this.state.isClientForm()
      ? `./assets/${domainId}/media/img/distribution_registration.png`
      : '';
  }
}
