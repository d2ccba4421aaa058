/*
 * Shows the form that belongs to the state's current step and passes what is entered back to that
 * state, which talks to the server and sets the next step. Both submit handlers mark the form as
 * tried, go on only without mistakes, and then point to whatever is wrong. A step without a case
 * of its own gets the code entry, even 'who', so the parent must show its own form for that one.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CodeEntryComponent } from '@/ui/code-entry.component';
import { focusFirstMistake } from '@/ui/first-mistake';
import { NewPasswordComponent } from '@/ui/new-password.component';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import type { PanelState } from './panel-state';

/**
 * From a known account to its session: the M-PIN, or a code and a new one. What stands inside belongs
 * to the M-PIN.
 */
@Component({
  selector: 'app-mpin-steps',
  imports: [CodeEntryComponent, NewPasswordComponent, PasswordFieldComponent, TranslatePipe],
  template: `
    @let state = this.state();
    @switch (state.step()) {
      @case ('mpin') {
        <form class="stack" novalidate (submit)="enter($event)">
          <div>
            <h1>{{ 'ENTERMPIN' | translate }}</h1>
            <p class="quiet who">
              @if (state.owner(); as owner) {
                {{ owner }}<br />
              }
              {{ state.name() }}
            </p>
          </div>
          <input hidden autocomplete="username" [value]="state.name()" />
          <app-password-field
            fieldId="MPIN"
            autocomplete="current-password"
            label="MPIN"
            [digits]="true"
            [mistake]="state.tried() ? state.pinMistake() : ''"
            [(value)]="state.pin"
          />
          <ng-content />
          <button class="btn main" [attr.aria-disabled]="state.busy()">
            {{ (state.busy() ? 'SIGNINGIN' : 'SIGNIN') | translate }}
          </button>
          <button type="button" class="btn" [disabled]="state.busy()" (click)="state.forgot()">
            {{ 'FORGOT_MPIN' | translate }}
          </button>
          <button type="button" class="btn plain" (click)="state.leave()">
            {{ 'BACK' | translate }}
          </button>
        </form>
      }
      @case ('new mpin') {
        <form class="stack" novalidate (submit)="setPin($event)">
          <div>
            <h1>{{ 'CHOOSEMPIN' | translate }}</h1>
            <p class="quiet">{{ 'CHOOSEMPINHINT' | translate }}</p>
          </div>
          <!-- Password managers store the new M-PIN under this name. -->
          <input hidden autocomplete="username" [value]="state.name()" />
          <app-new-password [entries]="state" [pin]="true" />
          <button class="btn main" [attr.aria-disabled]="state.busy()">
            {{ 'SAVEANDSIGNIN' | translate }}
          </button>
          <button type="button" class="btn plain" (click)="state.leave()">
            {{ 'BACK' | translate }}
          </button>
        </form>
      }
      @case ('entering') {
        <div class="spinner" role="status" [attr.aria-label]="'SIGNINGIN' | translate"></div>
      }
      @default {
        <app-code-entry
          back="BACK"
          [(code)]="state.code"
          [hint]="state.codeHint()"
          [busy]="state.busy()"
          (check)="state.checkCode()"
          (resend)="state.sendCode()"
          (leave)="state.leave()"
        />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    .who {
      overflow-wrap: anywhere;
    }
    .spinner {
      justify-self: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MpinStepsComponent {
  readonly state = input.required<PanelState>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Signing in may lead away from this page, so the component can be gone when an awaited call
   * returns.
   */
  private readonly destroyed = inject(DestroyRef);
  /**
   * Effects and handlers run outside an injection context, so render callbacks need the injector
   * handed to them.
   */
  private readonly injector = inject(Injector);

  constructor() {
    effect(() => {
      // Read only to make the effect depend on it: each change of step runs the lines below again.
      this.state().step();
      // A new step starts without mistakes on show; otherwise its empty fields would be marked
      // before anybody has typed.
      this.state().tried.set(false);
      // The new step's form isn't in the page until the next render. Its first input may be the
      // hidden user name for password managers, which can't take the focus and is passed over.
      // While 'entering' there is no input, and nothing happens.
      afterNextRender(() => this.host.querySelector<HTMLElement>('input:not([hidden])')?.focus(), {
        injector: this.injector,
      });
    });
  }

  protected async enter(event: Event): Promise<void> {
    event.preventDefault();
    const state = this.state();
    // Comes before the check, because the template shows the M-PIN's mistake only once this is
    // set.
    state.tried.set(true);
    // The coupon's mistake counts here as well, though the M-PIN is the only field that this
    // template itself puts into the form.
    if (!state.pinMistake() && !state.couponMistake()) await state.enter();
    this.showMistake();
  }

  protected async setPin(event: Event): Promise<void> {
    event.preventDefault();
    const state = this.state();
    state.tried.set(true);
    const { first, second } = state.mistakes();
    if (!first && !second) await state.setPin();
    // Runs after a server's refusal, too, not just when the two entries were wrong from the start.
    this.showMistake();
  }

  /**
   * Does nothing once the component is destroyed, as its form and injector are then of no more
   * use.
   */
  private showMistake(): void {
    if (!this.destroyed.destroyed) focusFirstMistake(this.host, this.injector);
  }
}
