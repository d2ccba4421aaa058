import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, CommonService } from '@/appservices';
import {
  rememberedAddress,
  type UserStatus,
} from '@/pages/b2c/consumerservices/public-calls.exports';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { InvestorFlowComponent } from '../flow/investor-flow.component';
import { Joining } from './joining';

/**
 * Where strangers sign in or open an account, and what that gives them: in the investor home, and as a
 * dialog over any public page. It asks for the e-mail address; what follows loads meanwhile.
 */
@Component({
  selector: 'app-joining',
  imports: [
    ControlDirective,
    FieldComponent,
    InvestorFlowComponent,
    KeyboardDirective,
    TranslatePipe,
  ],
  template: `
    <p class="quiet">
      {{
        (place() === 'dialog' && joining.path() ? 'JOIN_FOR_PATH_TEXT' : 'JOIN_TEXT') | translate
      }}
    </p>
    @if (!email()) {
      <form class="stack" novalidate (submit)="name($event)" (focusin)="aims.set(true)">
        <app-field label="EMAILID" [mistake]="isWrong() ? 'ENTEREMAIL' : ''">
          <input
            #field
            appControl
            cdkFocusInitial
            appKeyboard="email"
            name="email"
            autocomplete="username"
            [value]="typed()"
            (input)="typed.set(field.value)"
          />
        </app-field>
        <button class="btn main">{{ 'CONTINUE' | translate }}</button>
      </form>
    }
    @defer (when email(); prefetch when aims()) {
      @if (email(); as email) {
        <app-investor-flow
          [email]="email"
          [place]="place()"
          [path]="joining.path()"
          [person]="person()"
          (checked)="meet($event)"
          (left)="leave()"
        />
      }
    } @loading {
      <div class="spinner" role="status" [attr.aria-label]="'Please wait' | translate"></div>
    } @error {
      <a class="btn" href="/b2chome">{{ 'LOAD_AGAIN' | translate }}</a>
    }
  `,
  host: { class: 'stack' },
})
export class JoiningComponent {
  private readonly common = inject(CommonService);
  private readonly focus = focusNext();
  private readonly session = inject(AppSessionObject);
  protected readonly joining = inject(Joining);

  readonly place = input.required<'page' | 'dialog'>();
  /** Whom the investor home has asked the server about already. */
  protected readonly person = linkedSignal(() =>
    this.place() === 'dialog' ? this.joining.person() : null,
  );
  /** The address that somebody goes on with; empty while they type it. */
  protected readonly email = linkedSignal(() => this.person()?.typed ?? '');
  protected readonly typed = linkedSignal(
    () => this.person()?.typed ?? rememberedAddress(this.session),
  );
  protected readonly isWrong = signal(false);
  /** Somebody is about to name it: what follows loads. */
  protected readonly aims = signal(false);

  protected name(event: Event): void {
    event.preventDefault();
    const email = this.typed().trim();
    const isAddress = new RegExp(this.common.patternEmail).test(email);
    this.isWrong.set(!isAddress);
    if (isAddress) this.email.set(email);
    else this.focus('input');
  }

  /** The dialog goes on from the investor home, and leaves its next step behind when it is closed. */
  protected meet(status: UserStatus): void {
    if (this.place() === 'page') this.joining.choose(null, { ...status, typed: this.email() });
  }

  protected leave(): void {
    this.person.set(null);
    this.email.set('');
    this.focus('input');
  }
}
