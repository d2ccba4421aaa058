/*
 * Draws the login screen and starts its work whenever the page is entered. The services in
 * `providers` are created for this component and end with it, so a new login screen begins with
 * fresh ones. On entry LoginStart runs first; a landing page's visitor is greeted only after that,
 * with the inputs as they stand by then. The constructor only registers what happens later: the
 * entry, the early loading of pages and the cleanup of the body class.
 */
import { Component, computed, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '@/core/base';
import { MultilingualDirective } from '@/core/language/multilingual.directive';
import { askedPage } from '@/core/navigation/asked-page';
import { loadAhead } from '@/core/navigation/load-ahead';
import { onPageEnter } from '@/core/navigation/page-entry';
import { Device } from '@/device/device';
import { AlertComponent } from '@/ui/alert.component';
import { DoorComponent } from '../../door/door.component';
import { HostedVisitor } from './hosted-visitor';
import { Languages } from './languages';
import { LaterPartComponent } from './later-part.component';
import { LoginStart } from './login-start';
import { LoginState } from './login-state';
import { OpenPages } from './open-pages';
import { OtherWaysInComponent } from './identity/other-ways-in.component';
import { PasswordSignIn } from './password-sign-in';
import { SignInCodeComponent } from './codes/sign-in-code.component';
import { SignInCornerComponent } from './sign-in-corner.component';
import { SignInFormComponent } from './sign-in-form.component';
import { signInServices } from './sign-in-services';

/** The login screen. Its topics are services that work on one `LoginState`. */
@Component({
  selector: 'Auth-Component',
  imports: [
    AlertComponent,
    DoorComponent,
    LaterPartComponent,
    MultilingualDirective,
    OtherWaysInComponent,
    SignInCodeComponent,
    SignInCornerComponent,
    SignInFormComponent,
    TranslatePipe,
  ],
  providers: [...signInServices, PasswordSignIn, LoginStart, HostedVisitor, OpenPages],
  templateUrl: './auth.component.html',
  styleUrl: './auth.component.css',
})
export class AuthComponent extends BaseComponent {
  /** Set by a landing page that holds this screen, with what it knows of its visitor. */
  readonly isLandingPage = input(false);
  /**
   * This input and the two below reach the visitor's greeting only when `isLandingPage` is true.
   */
  readonly isUserAvailable = input(false);
  readonly isOTPValid = input(false);
  readonly UserEmail = input('');

  protected readonly state = inject(LoginState);
  private readonly visitor = inject(HostedVisitor);
  private readonly device = inject(Device);
  protected readonly start = inject(LoginStart);
  protected readonly languages = inject(Languages);
  protected readonly openPages = inject(OpenPages);

  /**
   * A link without an address is dropped, so the list is empty when the organisation has set
   * neither.
   */
  protected readonly legal = computed(() =>
    [
      { text: 'PRIVACYPOLICY', address: this.state.txtPrivacyPolicyURL },
      { text: 'TERMSANDCONDITIONS', address: this.state.txtTNCURL },
    ].filter(({ address }) => address),
  );

  constructor() {
    super();
    // Inputs still hold their defaults while the constructor runs, so they are read in enter() and
    // not here.
    onPageEnter(() => void this.enter());
    // While somebody types, the first pages behind the sign-in load.
    const ahead = () => loadAhead(askedPage(this._base._navigation.router) || '/b2b/elearn');
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Input events bubble, so one listener on the host hears every field; `once` removes it after
    // the first keystroke.
    host.addEventListener('input', ahead, { once: true });
    // Organisations style the page by this class.
    document.body.classList.add('Login_specific');
    // The body outlives this component: without the removal, the pages after the sign-in would
    // keep the login styling.
    inject(DestroyRef).onDestroy(() => document.body.classList.remove('Login_specific'));
  }

  private async enter(): Promise<void> {
    await this.start.enter();
    if (this.isLandingPage()) {
      await this.visitor.greet({
        UserEmail: this.UserEmail(),
        isUserAvailable: this.isUserAvailable(),
        isOTPValid: this.isOTPValid(),
      });
    }
  }

  /** A phone app has no other tab: the address opens in the system's browser. */
  protected openOutside(event: Event, address: string): void {
    // In a browser the link's own default action goes on untouched; on a phone it is cancelled
    // first, so the address isn't opened twice.
    if (!this._base._commonService.isMobile()) return;
    event.preventDefault();
    this.device.windows.openOutside(address);
  }
}
