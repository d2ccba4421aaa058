/*
 * Draws one of four states of a sign-on attempt, the first that applies: a failure, the question
 * whether to end somebody else's session, the parent's own content, or a spinner. The signals of
 * `SignOn` and the `asks` input choose the state, and the buttons call back into `SignOn` or agree
 * to the change, which moves those signals on. `waits` folds the first three states into one flag,
 * and an effect uses it to time the spinner and offer a reload when it turns too long.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OwnerComponent } from '@/core/domain/owner.component';
import { CreditComponent } from '../door/door.exports';
import { SignOn } from './sign-on';

/**
 * The moment between two systems: whose page this is, that it signs somebody in, and when that fails
 * why, with a way on. What stands inside shows instead while the page `asks` something.
 */
@Component({
  selector: 'app-sign-on',
  imports: [CreditComponent, OwnerComponent, TranslatePipe],
  template: `
    <main class="stack" [attr.aria-busy]="!waits()">
      <app-owner />
      @if (signOn.failure(); as reason) {
        <section class="card stack" role="alert">
          <h1>{{ (signOn.isStillSignedIn() ? 'ACKNOWLEDGEMENT' : 'NOTSIGNEDIN') | translate }}</h1>
          <p>{{ reason | translate }}</p>
          @if (signOn.quotation(); as said) {
            <figure class="small quiet">
              <figcaption>{{ 'SENDERSAYS' | translate }}</figcaption>
              <blockquote dir="auto">{{ said }}</blockquote>
            </figure>
          }
          <div class="row">
            @if (signOn.canRetry()) {
              <button type="button" class="btn main" (click)="signOn.again()">
                {{ 'TRY_AGAIN' | translate }}
              </button>
            }
            <button
              type="button"
              class="btn"
              [class.main]="!signOn.canRetry()"
              (click)="signOn.leave()"
            >
              {{ (signOn.isStillSignedIn() ? 'GO_TO_START_PAGE' : 'BACKTOSIGNIN') | translate }}
            </button>
          </div>
        </section>
      } @else if (signOn.change(); as change) {
        <section class="card stack">
          <h1>{{ 'LINKOFANOTHER' | translate: change }}</h1>
          <p>{{ 'LINKOFANOTHER_HINT' | translate: change }}</p>
          <div class="row">
            <button type="button" class="btn main" (click)="change.agree()">
              {{ 'SIGNINAS' | translate: change }}
            </button>
            <button type="button" class="btn" (click)="signOn.leave()">
              {{ 'STAY_SIGNED_IN' | translate }}
            </button>
          </div>
        </section>
      } @else if (asks()) {
        <section class="card stack"><ng-content /></section>
      } @else {
        <div class="spinner" aria-hidden="true"></div>
        <h1 role="status">{{ progress() | translate }}</h1>
        @if (isLate()) {
          <p role="status">{{ 'SIGNONISLATE' | translate }}</p>
          <button type="button" class="btn" (click)="signOn.loadAgain()">
            {{ 'LOAD_AGAIN' | translate }}
          </button>
        }
      }
      <footer class="small quiet"><app-credit /></footer>
    </main>
  `,
  styles: `
    main {
      min-height: 100dvh;
      max-width: 460px;
      margin: auto;
      padding: var(--gap);
      align-content: center;
      justify-items: center;
      text-align: center;
      gap: var(--gap-l);
    }
    h1 {
      font-size: var(--text-l);
    }
    .card {
      width: 100%;
      padding: var(--gap-l);
      text-align: start;
    }
    p,
    blockquote {
      text-wrap: pretty;
      overflow-wrap: anywhere;
    }
    figure {
      margin: 0;
    }
    blockquote {
      margin: 4px 0 0;
      padding-inline-start: 12px;
      border-inline-start: 3px solid var(--line);
    }
  `,
})
export class SignOnComponent {
  /**
   * `SignOn` isn't provided in root, so an injector above this component has to supply it. It must
   * be the instance on which the page calls `begin`; with another one the signals read here would
   * never change.
   */
  protected readonly signOn = inject(SignOn);

  /**
   * A translation key, as the template sends it through `translate`.
   */
  readonly progress = input('SINGLESIGNONINPROGRESS');
  /**
   * Ranks below a failure and a change of person: while either is set, the projected content stays
   * hidden even if this is true.
   */
  readonly asks = input(false);

  /** For the person, not for a server. */
  protected readonly waits = computed(
    () => !!this.signOn.failure() || !!this.signOn.change() || this.asks(),
  );

  /** An answer may never come. */
  protected readonly isLate = signal(false);

  constructor() {
    // Runs again only when `waits` flips, because a computed signal passes on changed values
    // alone. A failure after 10 seconds ends the first wait, and another try gets its full 15
    // seconds.
    effect((onCleanup) => {
      // Comes before the early return, so that a spinner shown after a question or a failure
      // starts without the late notice.
      this.isLate.set(false);
      if (this.waits()) return;
      const patience = setTimeout(() => this.isLate.set(true), 15_000);
      // Runs before the next run of the effect and when the component is destroyed, so no old
      // timer marks a later wait as late.
      onCleanup(() => clearTimeout(patience));
    });
  }
}
