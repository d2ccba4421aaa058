/*
 * Draws the step at which the given `PinRoad` stands, and turns submits and clicks into calls on
 * it. The road holds the step, the entries and whether it is busy; nothing of that is kept here. A
 * step of the page's own matches no case, so the template draws nothing for it. Each submit first
 * sets `tried`, which lets mistakes show, then goes on only without mistakes, and moves the focus
 * last. A change of step clears `tried` again.
 */
import { Component, effect, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AskAgainComponent, CodeStepComponent } from '@/auth/codes/codes.exports';
import { firstMistake, focusNext } from '@/ui/focus-next';
import { closesOnBack } from '@/ui/layers';
import { NewPasswordComponent } from '@/ui/new-password.component';
import { PasswordFieldComponent } from '@/ui/password-field.component';
import type { PinRoad } from './pin-road';

/** The steps of a `PinRoad`, one at a time. What stands inside belongs to the M-PIN. */
@Component({
  selector: 'app-pin-road',
  imports: [
    AskAgainComponent,
    CodeStepComponent,
    NewPasswordComponent,
    PasswordFieldComponent,
    TranslatePipe,
  ],
  template: `
    @let road = this.road();
    @switch (road.step()) {
      @case ('code') {
        <app-code-step
          [step]="road.code"
          [titled]="titled()"
          [back]="road.wayBack()"
          (check)="road.checkCode()"
          (resend)="road.code.ask()"
          (leave)="goBack()"
        />
        @if (road.isByCode()) {
          <button type="button" class="btn plain" (click)="road.usePin()">
            {{ 'SIGNINWITHMPIN' | translate }}
          </button>
        }
      }
      @case ('mpin') {
        <form class="stack" novalidate (submit)="enter($event)">
          <div>
            @if (titled()) {
              <h1>{{ 'ENTERMPIN' | translate }}</h1>
            }
            <p class="quiet">
              @if (road.owner(); as owner) {
                {{ owner }}<br />
              }
              {{ road.name() }}
            </p>
          </div>
          @if (road.isPinSet()) {
            <p class="alert alert-success" role="status">{{ 'MPIN_CHANGED' | translate }}</p>
          }
          <input hidden autocomplete="username" [value]="road.name()" />
          <app-password-field
            autocomplete="current-password"
            label="MPIN"
            [fieldId]="fieldId()"
            [digits]="true"
            [mistake]="road.tried() ? road.pinMistake() : ''"
            [(value)]="road.pin"
          />
          <ng-content />
          <button class="btn main" [attr.aria-disabled]="road.busy()">
            {{ (road.busy() ? 'SIGNINGIN' : 'SIGNIN') | translate }}
          </button>
          <app-ask-again [of]="road.questions" />
          @if (road.offersCode) {
            <button type="button" class="btn" [disabled]="road.busy()" (click)="road.useCode()">
              {{ 'SIGNINWITHCODE' | translate }}
            </button>
          }
          <button
            type="button"
            class="btn"
            [class.plain]="road.offersCode"
            [disabled]="road.busy()"
            (click)="road.forgot()"
          >
            {{ 'FORGOT_MPIN' | translate }}
          </button>
          <button type="button" class="btn plain" (click)="goBack()">
            {{ road.wayBack() | translate }}
          </button>
        </form>
      }
      @case ('new mpin') {
        <form class="stack" novalidate (submit)="setPin($event)">
          <div>
            @if (titled()) {
              <h1>{{ 'CHOOSEMPIN' | translate }}</h1>
            }
            <p class="quiet">{{ 'CHOOSEMPINHINT' | translate }}</p>
          </div>
          <!-- Password managers store the new M-PIN under this name. -->
          <input hidden autocomplete="username" [value]="road.name()" />
          <app-new-password [entries]="road" [fieldId]="'new-' + fieldId()" [pin]="true" />
          <button class="btn main" [attr.aria-disabled]="road.busy()">
            {{ 'SAVEANDSIGNIN' | translate }}
          </button>
          <app-ask-again [of]="road.questions" />
          <button type="button" class="btn plain" (click)="goBack()">
            {{ road.wayBack() | translate }}
          </button>
        </form>
      }
      @case ('entering') {
        <div class="spinner" role="status" [attr.aria-label]="'SIGNINGIN' | translate"></div>
        <app-ask-again [of]="road.questions" />
      }
    }
  `,
  host: { class: 'stack' },
})
export class PinRoadComponent<Start extends string> {
  readonly road = input.required<PinRoad<Start>>();
  /** False where the step stands under a heading already. */
  readonly titled = input(true);
  /**
   * The field for a new M-PIN puts 'new-' before it: by default the two ids are 'MPIN' and
   * 'new-MPIN'. Two of these components on one page need different values, or their ids clash.
   */
  readonly fieldId = input('MPIN');
  /** Something else lies over it for now, and keeps the focus. */
  readonly rests = input(false);
  /** Somebody is back at the start. */
  readonly left = output();
  private readonly focus = focusNext();

  constructor() {
    // The code step isn't counted here, as it tells of leaving through its own `leave`; while the
    // session opens, the template offers no way back either.
    const isAtPin = () => !this.rests() && ['mpin', 'new mpin'].includes(this.road().step());
    // Closing takes the same path as the buttons, so `left` is told here too.
    closesOnBack(isAtPin, { close: () => this.goBack(), isStep: true });
    effect(() => {
      // Read only so that the effect runs again with each new step.
      this.road().step();
      // Otherwise a step would open with its empty fields already marked as mistaken, because of a
      // submit on the step before.
      this.road().tried.set(false);
      // The hidden user name comes first in both forms and has to be passed over. Since `rests` is
      // read here, the effect also runs when the cover goes away, and the focus comes back.
      if (!this.rests()) this.focus('input:not([hidden])');
    });
  }

  /**
   * The road has to move before it is asked where it stands. From a new M-PIN after 'mpin', the
   * first call leads to 'mpin' and tells nobody; the second reaches the start and emits `left`.
   */
  protected goBack(): void {
    this.road().back();
    if (this.road().isAtStart()) this.left.emit();
  }

  protected async enter(event: Event): Promise<void> {
    event.preventDefault();
    // Read once, so that the checks and the call concern the same road even if the input changes
    // meanwhile.
    const road = this.road();
    road.tried.set(true);
    // `isReady` covers what a page sets beside the M-PIN through `ng-content`; the road's own
    // `enter` checks neither of the two.
    if (!road.pinMistake() && road.isReady()) await road.enter();
    this.focus(firstMistake);
  }

  /**
   * Both texts have to be empty, because the road's `setPin` takes the first entry without
   * comparing it to the second.
   */
  protected async setPin(event: Event): Promise<void> {
    event.preventDefault();
    const road = this.road();
    road.tried.set(true);
    const { first, second } = road.mistakes();
    if (!first && !second) await road.setPin();
    this.focus(firstMistake);
  }
}
