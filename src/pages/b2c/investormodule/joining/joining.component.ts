import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { _, TranslatePipe } from '@ngx-translate/core';
import { AppSessionObject, CommonService } from '@/appservices';
import { isExpired } from '@/core/learning/paths/path-end';
import {
  rememberedAddress,
  type UserStatus,
} from '@/pages/b2c/consumerservices/public-calls.exports';
import { ControlDirective, FieldComponent } from '@/ui/field.component';
import { focusNext } from '@/ui/focus-next';
import { KeyboardDirective } from '@/ui/keyboard.directive';
import { InvestorFlowComponent } from '../flow/investor-flow.component';
import { PublicReader } from '../public-reader';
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
    <p [class]="hasEnded() ? 'alert alert-warning' : 'quiet'">{{ promise() | translate }}</p>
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
  private readonly reader = inject(PublicReader);
  protected readonly joining = inject(Joining);

  readonly place = input.required<'page' | 'dialog'>();
  /** The learning path that somebody wants to open; none on the investor home itself. */
  private readonly path = computed(() => (this.place() === 'dialog' ? this.joining.path() : null));
  /** No account opens it any more. */
  protected readonly hasEnded = computed(() => {
    const id = this.path()?.id;
    const path = this.reader.paths.value()?.find(({ REF_LP_ID }) => `${REF_LP_ID}` === `${id}`);
    return isExpired(path?.ExpiryDate);
  });
  /** What an account gives people, as a translation key. */
  protected readonly promise = computed(() => {
    if (this.hasEnded()) return _('PATHEXPIREDSTATUSDEFINITION');
    return this.path() ? _('JOIN_FOR_PATH_TEXT') : _('JOIN_TEXT');
  });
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

  constructor() {
    // A search finds learning paths, but not until when they are open.
    if (this.joining.path() && !this.reader.paths.value()) void this.reader.loadPaths();
  }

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
